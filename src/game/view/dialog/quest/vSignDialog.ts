/*
 * Shows the sign-in rewards and lets the player take the next one, either at once or by way of a
 * video offer; both ways lead through #sign and then fillSlots. The days, gaps and indexes are
 * read afresh from mgrSign, while the dialog keeps just its four circles and the offer. Once
 * opening is completed, the circles are created and filled before the entrance runs. The
 * half-second loop that keeps button and circles up to date starts when the entrance is over.
 */
import { call, delay, parallel, rotateBy, scaleTo, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { Const, SignState } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { pulse } from '#game/manager/core/effect/pulse';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { grantItems } from '#game/manager/core/player/grantItems';
import { mgrSign } from '#game/manager/quest/mgrSign';
import { showLevel } from '#game/view/node/core/vLevelBar';
import { showAvatar } from '#game/view/node/dress/showAvatar';
import { vSignItemCircle } from '#game/view/node/quest/vSignItemCircle';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

declare global {
  interface Messages {
    MSG_SIGN_SIGNED: void;
  }
}

export const AD_VIDEO_DOUBLE_SIGN_NAME = 'video_double_sign';

const SUIT_ID = 4005;
const AVATAR_SCALE = 0.36;
const REFRESH_TIME = 0.5;
const ENTER_TIME = 0.3;
const NEXT_SLOT = 0.1;
const BESIDE_GIVE_UP_X = 110;

/** The daily sign-in: four rewards, the suit they lead to, one button. */
export class vSignDialog extends withPrefab(DialogBase, 'dialog/vSignDialog', {
  CC_buttonAdClose: 'onTouchButtonClose',
}) {
  itemArr: vSignItemCircle[] = [];

  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = AD_VIDEO_DOUBLE_SIGN_NAME;
    // the day on which it was asked for: midnight may pass during the video
    video.pay = ({ day }) => this.#sign(day);
    video.onPaid = () => this.fillSlots();
  });

  override onLoad(): void {
    super.onLoad();
    mgrSdk.closeCrossRecommend();
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    mgrStatics.statisCommonEvent(mgrStatics.ENTERED, [7]);
    mgrStatics.statisCommonEvent(103000);
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    // This must be set before fillSlots, which shows the offer through refreshAdFlag.
    this.#video.look = {
      mark: this.nodeAdButtonFlag,
      button: this.buttonSign.node,
      close: this.buttonClose.node,
      giveUp: this.buttonAdClose.node,
      besideX: BESIDE_GIVE_UP_X,
    };
    const holders = [this.nodeItem1, this.nodeItem2, this.nodeItem3, this.nodeItem4];
    this.itemArr = holders.map((holder) => holder.addChild(new vSignItemCircle()));
    const suit = mgrCfg.get('suit_db', SUIT_ID, 'displayIds');
    showAvatar(this.nodeAvatar, suit, { bAvatar3D: true, scale: AVATAR_SCALE, idle: ['mov_9'] });
    this.#showLastPart();
    this.fillSlots();
    this.registerListeners({ MSG_DAY_CHANGED: this.fillSlots });
    this.#enter(holders);
  }

  #showLastPart(): void {
    const partId = mgrSign.getLastSignPartId();
    // Without a part the node is hidden and the method ends before it looks up an icon or a level.
    this.nodePartDay7.active = !!partId;
    if (!partId) return;
    this.spritePartDay7.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(partId));
    showLevel(this.nodePartLevelDay7, partId);
  }

  /** Shows the four rewards among which the next one is; when today's are all taken, the first four of the next day. */
  fillSlots(): void {
    this.nodeCollected.active = mgrPlayer.isSuitPartAllCollected(SUIT_ID);
    // the tips promise the suit
    this.nodeNotCollected.active = this.nodeTips.active = !this.nodeCollected.active;
    const bOver = mgrSign.getState() === SignState.signOver;
    // The index counts from 1. When the day is over it starts again at 1, so the first group of
    // four is shown, be it tomorrow's or, with no next day, today's.
    const next = bOver ? 1 : mgrSign.getSignIndex();
    // The offer is reported when it is really shown by a refill; the call to refreshAdFlag in
    // refresh does not report it.
    if (this.refreshAdFlag()) this.#video.report();
    const bTomorrow = bOver && mgrSign.hasNextDay();
    if (bOver && !bTomorrow) this.labelButtonSignOver.string = '全部领完啦';
    const rows = Tools.sortArrayByField(
      Object.values(mgrSign.getSignTemplateData(mgrSign.getSignDay() + (bTomorrow ? 1 : 0))),
      'index',
    );
    const slots = this.itemArr.length;
    // Finds the group of four that holds the next reward. With 8 rows and next at 6, (6 - 1) / 4
    // rounds down to 1, so first is 4 and the circles show rows 4 to 7. An index beyond the end,
    // say 9, is cut to 8 and stays in that last group.
    const first = Math.floor((Math.min(next, rows.length) - 1) / slots) * slots;
    // If the last group has fewer than four rows, fillData gets undefined for the circles left
    // over.
    for (const [i, item] of this.itemArr.entries()) item.fillData(rows[first + i]);
  }

  #enter(holders: Node[]): void {
    for (const [i, holder] of holders.entries()) {
      const turn = parallel(rotateBy(ENTER_TIME, 360), scaleTo(ENTER_TIME, 1));
      // The delays are 0, 0, 0.1 and 0.2 seconds: the first two circles turn together and the last
      // one is done at 0.5, shortly before the button.
      holder.runAction(sequence(delay(Math.max(0, i - 1) * NEXT_SLOT), turn));
    }
    // Runs at 0.6 seconds, when the button has grown to full size. The loop must not start
    // earlier, as refresh takes a running action on the button's node for the pulse and would stop
    // the entrance.
    const open = () => {
      this.nodeMask.active = false;
      this.refresh();
      Timer.callLoop(REFRESH_TIME, () => this.refresh(), this);
    };
    this.nodeButtonSign.runAction(sequence(delay(ENTER_TIME), scaleTo(ENTER_TIME, 1), call(open)));
  }

  /** The button and the rewards both count down: drawn apart, they could differ by a second. */
  refresh(): void {
    for (const item of this.itemArr) item.refresh();
    const state = mgrSign.getState();
    const root = this.nodeButtonSign;
    // There is no flag for the pulse; an action running on the node stands for it, so any other
    // action put on this node would be mistaken for it.
    const bPulsing = root.getNumberOfRunningActions() > 0;
    this.nodeButtonSignContent.active = state === SignState.canSign;
    this.nodeButtonSignTimingCount.active = state === SignState.waitGap;
    this.nodeButtonSignOver.active = state === SignState.signOver;
    if (state === SignState.waitGap)
      this.labelButtonSignTimingCount.string = Tools.formatTime(mgrSign.getRemainTime(), '%H:%M:%S');
    if (state !== SignState.canSign) {
      if (!bPulsing) return;
      root.stopAllActions();
      // Brings the button back from whatever size the pulse had reached. It takes 0.3 seconds, so
      // it has ended before the next turn of the 0.5 second loop looks for running actions.
      root.runAction(scaleTo(0.3, 1));
    } else if (!bPulsing) {
      root.runAction(pulse(0.5, 1.2, 0.9));
      // Reached when signing becomes possible while the dialog is open, such as at the end of a
      // gap, so the video mark is brought up to date without a refill.
      this.refreshAdFlag();
    }
  }

  refreshAdFlag(): boolean {
    const bAsks = mgrSign.getState() === SignState.canSign && mgrSign.isAdSign();
    // show is called with false too, so that an offer from an earlier state is taken back.
    const bShown = this.#video.show(bAsks);
    // the mark stays while the next video is not due yet, as a tap asks for one even then
    this.nodeAdButtonFlag.active = bAsks && mgrAd.isVideoAllowed(AD_VIDEO_DOUBLE_SIGN_NAME);
    // "give up" has taken the place of the close button: from now on the offer must not hide it, the only way out
    if (this.buttonAdClose.node.active) this.#video.look = { mark: this.nodeAdButtonFlag };
    return bShown;
  }

  onTouchButtonSign(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    const state = mgrSign.getState();
    // The state is read again at the tap, since the button may have been drawn up to half a second
    // ago.
    if (state === SignState.waitGap) mgrTip.showMsgTip('再等等');
    else if (state === SignState.signOver) mgrTip.showMsgTip('已经不能签到了');
    else if (mgrSign.isAdSign()) this.#video.askOrGive({ day: mgrSign.getSignDay() });
    else if (this.#sign()) this.fillSlots();
  }

  /** false: it was made already. */
  #sign(day?: number): boolean {
    const { bSuccessd, rewardItemId, rewardAmount } = mgrSign.sign(day);
    if (bSuccessd) {
      grantItems([{ itemId: rewardItemId!, amount: rewardAmount! }], '签到', { bOfferVideo: true });
      mgrPlayer.addItemAmount(Const.ITEM_ID_TASK_SIGN, 1, '签到成就');
    }
    // Sent after a failed sign-in as well, so a listener cannot take it as proof that something
    // was granted.
    this.sendMsg('MSG_SIGN_SIGNED');
    return bSuccessd;
  }
}
