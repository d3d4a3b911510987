import { dataTools } from './tools/data';
import { nodeTools } from './tools/nodes';
import { pickTools } from './tools/picks';
import { platformTools } from './tools/platform';
import { tableTools } from './tools/tables';
import { timeTools } from './tools/time';

export type { SortKey } from '#engine/tools/lists';
export type { TouchLike } from './tools/nodes';

/** The small operations that everything else uses. */
export const Tools = {
  ...timeTools,
  ...pickTools,
  ...tableTools,
  ...nodeTools,
  ...dataTools,
  ...platformTools,
};
