/*
 * Shows a stage's title, theme, target score, rewards and the player's avatar, and lets her start
 * it directly or by way of a video. Loading settles the stage id in the context, fills the card
 * and tells the guide. Both start buttons end in startStage, which closes the dialog only if the
 * stage manager agrees to begin. From then on bStarted blocks the other buttons.
 */
import { Color } from '#engine/math';
import { Sprite } from '#engine/ui/Sprite';
import { Const } from '#game/Const';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import type { ItemId } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { mgrStage, PASSED } from '#game/manager/dress/mgrStage';
import { vStageItemIcon } from '#game/view/node/core/vStageItemIcon';
import { showAvatar } from '#game/view/node/dress/showAvatar';
import { vCommonTitleBarHorzental } from '#game/view/node/main/vCommonTitleBarHorzental';
import { Timer } from '#zuframework/utils/Timer';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

interface PreviewContext extends Context {
  stageId?: number | string;
  /**
   * Called for the close button only; refusing leaves without it.
   */
  fOnClickClose?: () => void;
}

const LIGHT = { delay: 0.3, color: new Color(255, 255, 255, 100), angle: 60, width: 0.25 };
const REWARD_SCALE = 0.86;
const REWARD_SPACE = 100;

/** Invites to a stage. */
export class vPreviewDialog extends withPrefab(DialogBase, 'dialog/vPreviewDialog') {
  declare context: PreviewContext;
  readonly VIDEO_ENERGY_AD_NAME = 'video_free_energy_name';
  /**
   * Set only after the stage has really begun, so a start that was turned down can be tried again.
   */
  bStarted = false;
  rewardItemIconArr: vStageItemIcon[] = [];

  // nothing happens when the video fails: the other buttons are still there
  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = this.VIDEO_ENERGY_AD_NAME;
    // Tells the offer whether the paid start took place, since startStage can return without
    // starting.
    video.onPaid = () => {
      this.startStage();
      return this.bStarted;
    };
  });

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.setClickShadowClose(false);
    // Written back to the context, because the preload and the start read the id from there later.
    this.context.stageId ??= 1;
    const { stageId } = this.context;
    this.nodeTitleBar.addChild(vCommonTitleBarHorzental.with({ bHideRmb: true, bHideGold: true }));
    this.#video.look = { mark: this.nodeAdButtonFlag };
    this.#video.dress();
    this.#fill(stageId);
    this.#fillRewards(stageId);

    mgrGuide.registerGuideNode('vPreviewDialog.buttonStart', this.buttonStart.node);
    this.sendMsg('MSG_GUIDE_POINT', { id: 'vPreviewDialog.enterCompleted' });
    this.sendMsg('MSG_GUIDE_POINT', {
      id: 'vPreviewDialog.onEnterTransitionFinish',
      stageId,
      stageProgress: mgrStage.getStageProgress(),
    });
    // The offer is reported only if its button is active once the dialog has been dressed and
    // filled.
    if (this.buttonStartAd.node.active) this.#video.report();
  }

  override onOpenDialogCompleted(): void {
    const { delay, color, angle, width } = LIGHT;
    Timer.callLater(delay, () => mgrEffect.flashLight(this.nodeCard, 1, 1, color, angle, width), this);
    mgrStage.preloadStory(this.context.stageId!);
  }

  #fill(stageId: number | string): void {
    // An unknown id gives no row. Title and theme are then empty, the target reads 0, and the card
    // keeps its picture.
    const stage = mgrCfg.get('stage_db', stageId);
    this.labelTitle.string = stage?.name ?? '';
    this.labelTheme.string = stage?.theme ?? '';
    this.labelTarget.string = String(stage?.targetScore || 0);
    if (stage?.background) this.nodeCard.getComponent(Sprite)!.loadSpriteFrameAndKeepSize(stage.background);
    mgrStage.addStageSubject(stageId, this.nodeSubject);
    showAvatar(this.nodeAvatar, mgrCosmetic.getLastAvatar(), { idle: ['mov_7', 'mov_9'] });
  }

  #fillRewards(stageId: number | string): void {
    const { firstRewardPartId, rewardGoldNum } = mgrCfg.get('stage_db', stageId) ?? {};
    // An earlier pass takes the diamonds off the list and makes the icons show what is owned.
    const bPaid = mgrStage.getStageRating(stageId) >= PASSED;
    // The part is listed whether or not it was won before, and always comes first.
    const rewards: [itemId: ItemId, amount: number][] = firstRewardPartId ? [[firstRewardPartId, 1]] : [];
    if (rewardGoldNum && !bPaid) rewards.push([Const.ITEM_ID_RMB, rewardGoldNum]);
    this.rewardItemIconArr = rewards.map(([itemId, amount], i) => {
      const item = vStageItemIcon.with({
        fOnClick: () => mgrTip.showItemDetailDialog(itemId, amount, { bCanBuy: false }),
        bShowOwn: bPaid,
      });
      item.setScale(REWARD_SCALE);
      // Centres the row around 0. Two rewards stand at -50 and 50, a single one at 0.
      item.setPosition((i - (rewards.length - 1) / 2) * REWARD_SPACE, 0);
      this.nodeReward.addChild(item);
      item.fillByItemId(itemId, amount);
      return item;
    });
  }

  // ---- buttons; after the start they do nothing ----

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick() || this.bStarted) return;
    // Runs before the dialog closes.
    this.context.fOnClickClose?.();
    this.closeDialog();
  }

  onTouchButtonRefuse(event: TouchLike): void {
    if (event.isClick() && !this.bStarted) this.closeDialog();
  }

  onTouchButtonStart(event: TouchLike): void {
    if (event.isClick()) this.startStage();
  }

  onTouchButtonStartAd(event: TouchLike): void {
    // The video is not even asked for after a start, as its reward could no longer be used.
    if (event.isClick() && !this.bStarted) this.#video.ask();
  }

  startStage(): void {
    // Can be reached by a tap, a paid video or a direct call, so the guard sits here and not only
    // in the button handlers.
    if (this.bStarted || this.bClosing) return;
    // The guide hears of the click even if the stage then does not begin.
    this.sendMsg('MSG_GUIDE_POINT', { id: 'vPreviewDialog.buttonStart.click' });
    // When the stage is turned down, nothing is reported or recorded and the dialog stays open.
    if (!mgrStage.beginStage(this.context.stageId!)) return;
    mgrStatics.statisCommonEvent(mgrStatics.ENTERED, [11]);
    mgrStatics.statisCommonEvent(7100);
    mgrVideoRecorder.tryStartRecordGameVideo();
    this.bStarted = true;
    this.closeDialog(true);
  }
}
