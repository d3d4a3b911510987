/*
 * Shows the lobby with the player's place on the road of levels and her points towards the prize.
 * It fills in the hooks of `DuelLobby`, and loading ends by calling `enter`. Points and readiness
 * follow the messages about changed items, while the badge on the reward button is compared with
 * the manager's answer in each update.
 */
import { Const } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { grantItems } from '#game/manager/core/player/grantItems';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { showHead } from '#game/view/node/contest/showHead';
import type { TouchLike } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import { withPrefab } from '#zuframework/view/withPrefab';
import { DuelLobby } from './lobby/DuelLobby';

/** The opacity of badges that the player has not reached. */
const AHEAD = 150;
/**
 * The last badge on the road. The prefab needs a `CC_nodeRoad` node for each level above the
 * player's up to this one, as they are looked up without a check.
 */
const LEVELS = 7;

/** The lobby of the duels, with the prize for five wins. */
export class vPkMirrorDialog extends withPrefab(DuelLobby, 'dialog/vPkMirrorDialog') {
  readonly NATIVE_AD_NAME = 'native_pkmirror_dialog';
  /**
   * Null differs from both answers, so the first comparison in `update` sets the badge either way.
   */
  #bRewardReady: boolean | null = null;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // The counterpart, `tryEndStatisPkMirrorSysTime`, is called when the back button is tapped.
    mgrStatics.tryStartStatisPkMirrorSysTime();
    this.enter();
  }

  protected override onEntered(): void {
    this.registerListeners({
      MSG_ITEM_AMOUNT_CHANGED: ({ itemId }) => {
        // Gold counts neither as points nor as a ticket, so it needs no refresh. `Number` also
        // lets an id that arrives as text match.
        if (Number(itemId) === Const.ITEM_ID_GOLD) return;
        this.#showPoints();
        // a new ticket may have come
        this.showReady();
      },
    });
  }

  protected override fillProgress(): void {
    this.showProgress(mgrPkMirror.currLevelWinCount);
    this.#showPoints();
    this.#showPlace();
  }

  protected override registerGuideNodes(): void {
    mgrGuide.registerGuideNode('vPkMirrorDialog.buttonReward', this.buttonReward.node);
  }

  override update(dt: number): void {
    super.update(dt);
    // A change behind the mask is not lost: `#bRewardReady` keeps its old value, so the comparison
    // catches it once the mask is gone.
    if (!this.isResourceLoaded() || this.nodeMask.active) return;
    const bReady = mgrPkMirror.canRewardStage();
    if (bReady === this.#bRewardReady) return;
    this.#bRewardReady = bReady;
    mgrTip.setBadgeEnabled(this.buttonReward.node, bReady);
    mgrTip.setBadgeParticleEnabled(this.buttonReward.node, bReady);
  }

  #showPoints(): void {
    const points = mgrPlayer.getItemAmount(Const.ITEM_ID_PKMIRROR_REWARD_PART_POINT);
    // The fallback of 1 prevents a division by zero. With 3 points and a price of 5 the bar stands
    // at 0.6 and the label reads `3/5`.
    const price = mgrCfg.get('pkmirror_config_db', 1).rewardSuccessCount || 1;
    this.progressBarReward.progress = points / price;
    this.labelProcessReward.string = zu.format('%s/%s', points, price);
    this.spriteIconReward.loadSpriteFrameAndKeepSize(
      mgrPlayer.getIcon(mgrPkMirror.getStageRewardData().itemId),
    );
  }

  /** Puts the player's portrait beside her badge on the road. */
  #showPlace(): void {
    const { level } = mgrPkMirror.getShowLevelTemplate();
    const seat = this.nodeRoad.find(`CC_nodeRoadSeat${level}`);
    // A level without a seat leaves the portrait, the marker and the dimming of later badges
    // untouched.
    if (!seat) return;
    showHead(this.spriteRoadHead, mgrPlayer.getHeadIconIndex());
    this.nodeRoadHere.active = true;
    this.nodeRoadHere.setPosition(seat.x, seat.y);
    // At level 5 this dims badges 6 and 7; at level 7 the loop does not run.
    for (let n = level + 1; n <= LEVELS; n++) this.nodeRoad.find(`CC_nodeRoad${n}`)!.opacity = AHEAD;
  }

  override onTouchButtonStart(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrStatics.statisCommonEvent(100404);
    this.meetOpponent();
  }

  onTouchButtonReward(event: TouchLike): void {
    if (!event.isClick()) return;
    this.guidePoint('buttonReward.click');
    // The manager decides and answers either with the reward to grant or with the text that tells
    // why there is none.
    const { rewardData, tip } = mgrPkMirror.tryRewardStage();
    if (rewardData) grantItems([rewardData], '对战胜利次数奖励', { bOfferVideo: true });
    else mgrTip.showMsgTip(tip);
  }

  override onTouchButtonBack(event: TouchLike): void {
    // Tied to the click, as the handler also receives touch events that are none.
    if (event.isClick()) mgrStatics.tryEndStatisPkMirrorSysTime();
    super.onTouchButtonBack(event);
  }
}
