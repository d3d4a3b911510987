import { CPartType } from '../../../Const';
import { mergeRow } from '../../node/merge/vMergeItem';

export default () => ({ itemId: mergeRow(CPartType.DRESS, 6).partId, startWorldPos: { x: 180, y: 300 } });
