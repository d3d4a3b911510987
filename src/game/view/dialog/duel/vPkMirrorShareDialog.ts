/*
 * Shows both outfits and the text for the player's level, and pays gold for a shared video. A tap
 * on share marks the request and calls the SDK; the answer comes back as a message to #onAnswer,
 * which pays or reports the failure and then closes the dialog.
 */
import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrTip } from '#game/manager/core/mgrTip';
import { grantItems } from '#game/manager/core/player/grantItems';
import { showAvatar } from '#game/view/node/dress/showAvatar';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

interface ShareContext extends Context {
  enemyName?: string;
  enemyPartIds?: number[];
  playerPartIds?: number[];
  /** The level after the duel. */
  level?: number;
  bLvUp?: boolean;
}

/**
 * Higher levels use the texts of this one: level 9 reads row 7.
 */
const MAX_LEVEL = 7;
const GOLD = 3500;
const DOLL = { scale: 0.5, bDisableSpine: true };

/** Offers to share the video of a duel, with both outfits as a foretaste. */
export class vPkMirrorShareDialog extends withPrefab(DialogBase, 'dialog/vPkMirrorShareDialog', {
  CC_buttonGiveUp: 'onTouchButtonClose',
}) {
  declare context: ShareContext;
  /**
   * True from the tap on share until its answer.
   */
  #bAsked = false;

  override onResourceLoaded(): void {
    const { enemyName, enemyPartIds = [], playerPartIds = [], level = 0, bLvUp } = this.context;
    showAvatar(this.nodeAvatarEnemy, enemyPartIds, { ...DOLL, whose: enemyName });
    showAvatar(this.nodeAvatarPlayer, playerPartIds, DOLL);
    const row = mgrCfg.get('pkmirror_level_db', Math.min(level, MAX_LEVEL));
    this.nodeLvUp.active = !!bLvUp;
    this.labelCommon.node.active = !bLvUp;
    // A level without a row leaves both texts empty instead of failing.
    this.labelDesc.string = row?.desc ?? '';
    this.labelDesc2.string = row?.desc2 ?? '';
    const hear = ({ bSuccessful }: { bSuccessful: boolean }) => this.#onAnswer(bSuccessful);
    this.registerListeners({ MSG_SDK_SHARE_VIDEO_RESULT: hear, MSG_SDK_SHARE_RESULT: hear });
  }

  onTouchButtonShare(event: TouchLike): void {
    if (!event.isClick()) return;
    this.#bAsked = true;
    mgrSdk.shareGameVideo('', '活动镜像pk分享');
  }

  /** The same message also answers shares from elsewhere, so only one that was asked for here counts. */
  #onAnswer(bSuccessful: boolean): void {
    if (!this.#bAsked || this.bClosing) return;
    // Cleared before paying, so a second message for the same share brings no second reward.
    this.#bAsked = false;
    if (bSuccessful) {
      const reward = { itemId: Const.ITEM_ID_GOLD, amount: GOLD };
      // The dialog stays until the reward has been shown, and closes in its onEnd.
      grantItems([reward], '分享pk视屏', { onEnd: () => this.closeDialog() });
    } else {
      mgrTip.showMsgTip('分享失败！');
      this.closeDialog();
    }
  }
}
