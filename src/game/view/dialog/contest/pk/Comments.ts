import { call, moveBy, sequence } from '#engine/action';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import type { vPvpPlayerCommentNode } from '#game/view/node/contest/vPvpPlayerCommentNode';
import { Tools } from '#zuframework/utils/Tools';
import type { vPvpPkDialog } from '../vPvpPkDialog';

const AUTO_ADD_COMMENT_TIME_GAP = 3;
const COMMENT_ITEM_SPACE_Y = 6;
export const DEFAULT_SEND_CAMMUNICATE_WORD = '说点什么吧';
/** Seconds for each unit that the comments scroll. */
const PACE = 0.003;

export const phrases = (): Row<'pvp_offline_communicate_db'>[] =>
  Object.values(mgrCfg.getDb('pvp_offline_communicate_db') ?? {});

/** The comments of the viewers and the player. New ones come in at the foot, old ones leave at the top. */
export class Comments {
  /** Where the next comment begins, in the content. */
  commentStartY = 0;
  /** All comments in the order in which they were made; null for those that have left. */
  commentNodeArr: (vPvpPlayerCommentNode | null)[] = [];
  addedCommentNodeSerialNumber = 1;
  /** How many comments have been shown so far. */
  loadedCommentNodeSerialNumber = 0;
  lastAutoAddCommentTime: number | null = null;
  /** The upper edge of the area, in world coordinates. */
  worldPosOfMaxTalkLayout: number | null = null;

  readonly #home: number;

  constructor(readonly view: vPvpPkDialog) {
    this.#home = view.nodeTalkContent.y;
  }

  /** Called every frame while a contestant presents herself. */
  update(): void {
    this.lastAutoAddCommentTime ??= Tools.time();
    if (!Tools.hasPassed(this.lastAutoAddCommentTime, AUTO_ADD_COMMENT_TIME_GAP)) return;
    this.lastAutoAddCommentTime = Tools.time();
    this.addComment(Tools.randomGotOneArrayData(phrases())?.content || '自动添加', false);
  }

  addComment(text: string, bSelf: boolean): void {
    if (!text || text === DEFAULT_SEND_CAMMUNICATE_WORD) return;
    const comment = mgrDirector.createView('vPvpPlayerCommentNode')!;
    comment.opacity = 0;
    this.view.nodeTalkContent.addChild(comment);
    this.commentNodeArr.push(comment);
    comment.setContextData({
      name: (bSelf ? mgrPlayer.getName() : mgrPlayer.createRandomName()) || '神秘玩家',
      bSelf,
      commentStr: text,
      serialNumber: this.addedCommentNodeSerialNumber++,
      fOnLoadedHandler: (serialNumber) => this.onCommentNodeLoaded(serialNumber),
    });
  }

  /** Shows the comments that are ready. One that is ready before the one above it waits. */
  onCommentNodeLoaded(serialNumber: number): void {
    const { nodeTalkContent: content } = this.view;
    if (serialNumber - 1 !== this.loadedCommentNodeSerialNumber) return;
    content.stopAllActions();
    for (const comment of this.commentNodeArr.slice(this.loadedCommentNodeSerialNumber)) {
      if (!comment?.bCaculateCompleted) break;
      this.loadedCommentNodeSerialNumber++;
      comment.setPosition(0, this.commentStartY);
      comment.opacity = 255;
      this.commentStartY -= comment.height + COMMENT_ITEM_SPACE_Y;
    }
    const way = this.#home - this.commentStartY - content.y;
    if (!way) return;
    const clean = call(() => this.tryCleanDirtyComment());
    content.runAction(sequence(moveBy(PACE * way, { x: 0, y: way }), clean));
  }

  tryCleanDirtyComment(): void {
    const { nodeTalkContent: content, nodeTalkLayout: area } = this.view;
    this.worldPosOfMaxTalkLayout ??= area.toWorld({ x: 0, y: area.height }).y;
    for (const [i, comment] of this.commentNodeArr.entries()) {
      if (!comment) continue;
      if (!comment.bCaculateCompleted) break;
      const bottom = content.toWorld({ x: 0, y: comment.y - comment.height }).y;
      if (bottom <= this.worldPosOfMaxTalkLayout) continue;
      comment.destroy();
      this.commentNodeArr[i] = null;
    }
  }
}
