/*
 * Fills a cell of the duel from a row of the part table, for any view that has the four nodes of
 * PartCell. Whatever the cell showed before is replaced, so the same cell can be filled again and
 * again.
 */
import type { Node } from '#engine/scene/Node';
import type { Sprite } from '#engine/ui/Sprite';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { MAX_LEVEL, showLevel } from '../core/vLevelBar';
import { ringTag } from '../dress/ringTag';

interface PartCell {
  spriteBg: Sprite;
  spriteIcon: Sprite;
  nodeLevel: Node;
  nodeSubject: Node;
}

const STARS = { space: -18, scale: 0.6 };
const STARS_SCALE = 0.8;
const TAG_GAP = 10;
/** Tags that the stage doesn't ask for step back. */
const OTHER_TAG = { scale: 0.8, opacity: 140 };

/** Shows the picture, the stars and the best tags of a part in a cell of the duel. */
export const fillPartCell = (
  cell: PartCell,
  { id, icon, topSubjectIds }: Row<'cosmetic_part_db'>,
  wantedTagIds: readonly number[] = [],
): void => {
  // A missing level or 0 counts as 1; a level above MAX_LEVEL gets the slot picture of MAX_LEVEL.
  const level = mgrCfg.get('item_template_db', id, 'level') || 1;
  cell.spriteBg.loadSpriteFrame(`2d/ui/slot-${Math.min(level, MAX_LEVEL)}`);
  cell.spriteIcon.spriteFrame = null;
  cell.spriteIcon.loadSpriteFrameAndKeepSize(icon);
  cell.nodeLevel.active = true;
  cell.nodeLevel.scale = STARS_SCALE;
  showLevel(cell.nodeLevel, id, STARS);
  // Without this a refill would put the new tags beside the old ones.
  cell.nodeSubject.destroyAllChildren();
  const tags = mgrStage.addSubjectNodes(topSubjectIds, cell.nodeSubject, 1, TAG_GAP) ?? [];
  if (!wantedTagIds.length) return;
  // Tag i is taken to belong to topSubjectIds[i], so both lists must keep the same order.
  for (const [i, tag] of tags.entries())
    if (wantedTagIds.includes(topSubjectIds[i]!)) ringTag(tag);
    else Object.assign(tag, OTHER_TAG);
};
