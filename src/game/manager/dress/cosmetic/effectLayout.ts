import { host } from '../../../../engine/host/host';
import type { Node } from '../../../../engine/scene/Node';
import { storage } from '../../../../engine/storage/storage';
import { Tools } from '../../../../zuframework/utils/Tools';
import type { ResourceType } from '../../../Const';
import { mgrCfg } from '../../core/mgrCfg';

export const EFFECT_LAYOUT_FILE = 'cfg/cpart/cpart_effect_layout.json';
const PAGE_NOTICE = '----浏览器【无法真保存】数据,请使用模拟器';

/** An effect of a part. Whatever is left out reads as 0, scales as 1. */
export interface EffectEntry {
  resType: ResourceType;
  id: string;
  name?: string;
  order?: number;
  posX?: number;
  posY?: number;
  scaleX?: number;
  scaleY?: number;
  rotate?: number;
}

/** Shows an effect while it is being placed. */
export type EffectHolder = Pick<EffectEntry, 'resType' | 'id'> &
  Pick<Node, 'name' | 'zIndex' | 'x' | 'y' | 'scaleX' | 'scaleY' | 'angle'>;

type EffectLayout = Record<string, EffectEntry[]>;

const entryOf = (holder: EffectHolder): Required<EffectEntry> => ({
  resType: holder.resType,
  id: holder.id,
  name: holder.name,
  order: holder.zIndex,
  posX: holder.x,
  posY: holder.y,
  scaleX: holder.scaleX,
  scaleY: holder.scaleY,
  rotate: holder.angle,
});

/** The file of the project itself; a page only keeps a copy. */
const projectFile = {
  read(): string | null {
    if (Tools.isPlatformH5()) return storage.get(EFFECT_LAYOUT_FILE);
    const path = Tools.getNativeFullpathByFileName(EFFECT_LAYOUT_FILE);
    const text = host.native!.readFile(path);
    if (text === null && host.native!.fileExists(path)) throw Error('it can’t be read');
    return text;
  },

  write(text: string): void {
    const done = Tools.isPlatformH5()
      ? storage.set(EFFECT_LAYOUT_FILE, text)
      : host.native!.writeFile(Tools.getNativeFullpathByFileName(EFFECT_LAYOUT_FILE), text);
    if (!done) throw Error('it can’t be written');
  },
};

const parse = (text: string | null): EffectLayout => {
  const layout = JSON.parse(text || 'null') ?? {};
  if (typeof layout !== 'object' || Array.isArray(layout)) throw Error('it is no layout');
  return layout;
};

/**
 * Keeps the effects of one part, in their order, for the file and for all dolls that are drawn from now on. The other parts
 * stay as they are stored. False: nothing has changed.
 */
export function saveEffects(partId: number | null | undefined, holders: readonly EffectHolder[]): boolean {
  // twice, so that nobody overlooks it
  if (Tools.isPlatformH5()) for (const notice of [PAGE_NOTICE, PAGE_NOTICE]) console.log(notice);
  if (!partId) return false;
  const entries = holders.map(entryOf);
  try {
    projectFile.write(JSON.stringify({ ...parse(projectFile.read()), [partId]: entries }));
  } catch (error) {
    console.warn(`${EFFECT_LAYOUT_FILE} stays as it was`, error);
    return false;
  }
  const part = mgrCfg.quietGet('cosmetic_part_db', partId);
  if (part) part.effectResources = entries;
  return true;
}
