/*
 * Gives the card a level 6 dress part and a starting point.
 */
import { CPartType } from '#game/Const';
import { mergeRow } from '#game/view/node/merge/vMergeItem';

export default () => ({ itemId: mergeRow(CPartType.DRESS, 6).partId, startWorldPos: { x: 180, y: 300 } });
