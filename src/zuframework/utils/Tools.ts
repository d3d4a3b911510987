import { dataTools } from './tools/data';
import { nodeTools } from './tools/nodes';
import { pickTools } from './tools/picks';
import { platformTools } from './tools/platform';
import { tableTools } from './tools/tables';
import { timeTools } from './tools/time';

export type { TextureData } from './tools/data';
export type { TouchLike } from './tools/nodes';
export type { SortKey } from './tools/tables';
export type { TouchName } from './touchAdditions';

/** The small operations that everything else uses. */
export const Tools = {
  ...timeTools,
  ...pickTools,
  ...tableTools,
  ...nodeTools,
  ...dataTools,
  ...platformTools,
};
