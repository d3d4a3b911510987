import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrCollection } from '#game/manager/merge/mgrCollection';

const PIECES = { 501: 9, 502: 3, 503: 2, 504: 4, 505: 12 };

/** Some items are active, others wait for it. */
export default () => {
  for (const [id, pieces] of Object.entries(PIECES)) mgrPlayer._setItemAmount(id, pieces);
  Object.assign(mgrCollection.collectionLvDict, { 501: 1, 502: 1, 505: 2 });
};
