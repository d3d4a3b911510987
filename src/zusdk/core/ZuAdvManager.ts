import { ZuTools } from '../utils/ZuTools';
import { ZuConfig } from './ZuConfig';

/** Which ads there are. A channel module shows them. */
export class ZuAdvManager {
  init(): void {}

  /** null when no type has the ad. */
  static searchAdvTypeByAdvId(advId: string | number): string | null {
    const found = find(advId);
    if (!found) console.warn('ZuAdvBase.searchAdvTypeByAdvId advType not found! advId: ', advId);
    return found?.[1].type ?? null;
  }

  static searchAdvGroupIdByAdvId(advId: string | number): string | number {
    const found = find(advId);
    if (!found) console.warn('ZuAdvBase.searchAdvGroupIdByAdvId group not found! advId: ', advId);
    return found?.[0] ?? advId;
  }
}

interface AdvGroup {
  type: string;
  group: string[];
}

const find = (advId: string | number): [groupId: string, group: AdvGroup] | undefined =>
  Object.entries<AdvGroup>(ZuConfig.get('s_sdk_adv_info') ?? {}).find(([, entry]) =>
    ZuTools.toArray(entry?.group).includes(String(advId)),
  );
