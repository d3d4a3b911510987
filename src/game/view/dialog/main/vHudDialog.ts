import { fadeIn } from '../../../../engine/action';
import { Node } from '../../../../engine/scene/Node';
import { ScleableButton } from '../../../../zuframework/component/ScleableButton';
import { Timer } from '../../../../zuframework/utils/Timer';
import { Tools, type TouchLike } from '../../../../zuframework/utils/Tools';
import { DialogBase } from '../../../../zuframework/view/DialogBase';
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { Const } from '../../../Const';
import { mgrConcert } from '../../../manager/activity/mgrConcert';
import { mgrDirector } from '../../../manager/core/mgrDirector';
import { mgrGuide } from '../../../manager/core/mgrGuide';
import { mgrSdk } from '../../../manager/core/mgrSdk';
import { mgrSound } from '../../../manager/core/mgrSound';
import { mgrStatics } from '../../../manager/core/mgrStatics';
import { mgrTip } from '../../../manager/core/mgrTip';
import { mgrCosmetic } from '../../../manager/dress/mgrCosmetic';
import { FREE_STAGE_ID, mgrStage } from '../../../manager/dress/mgrStage';
import type { sAvatar } from '../../../struct/dress/sAvatar';
import type { vAvatar } from '../../node/dress/vAvatar';
import { hideClosedDoors, layoutDoors, layStrip, spreadOverDock } from './hud/doors';

const AVATAR_SCALE = 0.93;
const ENTER_TIME = 0.5;
/** From there until the buttons answer. */
const MASK_TIME = 2;

/** The main screen. */
export class vHudDialog extends withPrefab(DialogBase, 'dialog/vHudDialog', {
  CC_buttonSetting: [ScleableButton, 'onTouchButtonSetting'],
  CC_buttoneExchange: [ScleableButton, 'onTouchButtoneExchange'],
  CC_buttonConcert: ScleableButton,
  CC_buttonDailyQuest: [ScleableButton, 'onTouchButtonDailyQuest'],
  CC_buttonFreeDress: [ScleableButton, 'onTouchButtonFreeDress'],
  CC_buttonPkMirror: ScleableButton,
  CC_buttonPvp: ScleableButton,
  CC_buttonSpeed: ScleableButton,
  CC_buttonSuit: ScleableButton,
  CC_nodeHudUI: Node,
  CC_nodeRightDown: Node,
  CC_nodeStrip: Node,
  CC_nodeLeftToRightTopContent: Node,
  CC_nodeAvatarBase: Node,
  CC_nodeAvatarContent: Node,
  CC_nodeAvatar: Node,
  CC_nodeMask: Node,
  CC_nodeTitleBar: Node,
}) {
  structAvatar: sAvatar = null!;
  viewAvatar: vAvatar = null!;

  override isShadowEnabled(): boolean {
    return false;
  }

  override onResourceLoaded(): void {
    this.registerListeners({ MSG_OPEN_STAGE_PRVIEW_DIALOG: this.onMsgOpenStagePreviewDialog });
    this.fillCanvas();
    hideClosedDoors(this.nodeHudUI);
    this.layoutButtons();
    this.nodeTitleBar.addChild(mgrDirector.createView('vCommonTitleBarRmbGold', { bSetGoldNodePos: true })!);
    this.structAvatar = mgrCosmetic.getLastAvatar();
    this.viewAvatar = mgrDirector.createView('vAvatar', {
      structAvatar: this.structAvatar,
      bAvatar3D: true,
    })!;
    this.viewAvatar.setScale(AVATAR_SCALE);
    this.nodeAvatar.addChild(this.viewAvatar);
    Const.globalStageContent3D?.getChildByName('CC_nodeAvatar3D')?.addChild(this.nodeAvatarBase);
    Tools.changeNodeTo3D(this.nodeAvatarBase);
    this.nodeAvatarBase.opacity = 255;
    this.viewAvatar.refreshAll(() => {
      this.nodeAvatarContent.runAction(fadeIn(0.2));
      this.registerAsyncValue('bAvatarDrawn', true);
    });
  }

  /** A cover lifts when she stands there; the splash shows the room first. */
  override waitLoadingFinished(callback: () => void): void {
    if (this.context.bFromSplash) super.waitLoadingFinished(callback);
    else this.monitorAsyncValue('bAvatarDrawn', true, callback);
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    Timer.callLater(ENTER_TIME, () => this.onEnterTransitionFinish(), this);
  }

  onEnterTransitionFinish(): void {
    mgrSound.play(mgrConcert.getBgSoundId());
    mgrTip.addScreenTouchEffect(this);
    mgrTip.preloadGotItemTips();
    mgrTip.showJumpDialog();
    const { gotoNextDialogName, gotoNextDialogContext } = this.context;
    if (gotoNextDialogName) mgrDirector.warpDialogWithSmallEffect(gotoNextDialogName, gotoNextDialogContext);
    else this._tryGuide();
    const open = () => {
      this.nodeMask.active = false;
    };
    Timer.callLater(MASK_TIME, open, this);
  }

  _tryGuide(): void {
    if (mgrGuide.isClosedGuide()) return;
    const targets = {
      buttonSpeed: this.buttonSpeed,
      buttonSpeed2: this.buttonSpeed,
      buttonPkMirror: this.buttonPkMirror,
      buttonPvp: this.buttonPvp,
      buttonSuit: this.buttonSuit,
      buttonDailyQuest: this.buttonDailyQuest,
    };
    for (const [name, { node }] of Object.entries(targets))
      mgrGuide.registerGuideNode(`vHudDialog.${name}`, node);
    this.sendMsg('MSG_GUIDE_POINT', {
      id: 'vHudDialog.onEnterTransitionFinish',
      stageProgress: mgrStage.getStageProgress(),
    });
  }

  onTouchButtonDailyQuest(event: TouchLike): void {
    if (!event.isClick()) return;
    this.sendMsg('MSG_GUIDE_POINT', { id: 'vHudDialog.buttonDailyQuest.click' });
    mgrDirector.warpDialogWithSmallEffect('vDailyQuestDialog');
  }

  onTouchButtonFreeDress(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrStatics.statisCommonEvent(47022, [6]);
    mgrStage.beginStage(FREE_STAGE_ID);
  }

  onMsgOpenStagePreviewDialog({ stageId }: { stageId?: number } = {}): void {
    mgrDirector.warpDialogWithSmallEffect('vPreviewDialog', { stageId: stageId || 1 });
  }

  onTouchButtonSetting(event: TouchLike): void {
    if (event.isClick()) mgrDirector.warpDialogWithSmallEffect('vSettingDialog');
  }

  onTouchButtoneExchange(event: TouchLike): void {
    if (event.isClick()) mgrDirector.openDialog('vOpCdkDialog');
  }

  updateButtonState(): void {
    this.buttoneExchange.node.active = mgrSdk.getCopNumberValueByKey('b_op_cdk') === 1;
    mgrTip.setBadgeEnabled(this.buttonDailyQuest.node, true, -40, -40);
    mgrTip.setBadgeParticleEnabled(this.buttonDailyQuest.node, true);
  }

  layoutButtons(): void {
    this.updateButtonState();
    layoutDoors(this.nodeRightDown, 'up', 2);
    layoutDoors(this.nodeLeftToRightTopContent, 'right', 2);
    layStrip(this.nodeStrip, this.nodeLeftToRightTopContent);
    const ways = [
      this.buttonDailyQuest,
      this.buttonPvp,
      this.buttonSuit,
      this.buttonPkMirror,
      this.buttonConcert,
    ];
    spreadOverDock(
      ways.map((button) => button.node),
      this.width,
    );
  }

  override onDestroy(): void {
    super.onDestroy();
    // she stands on the stage, not in this dialog
    if (this.nodeAvatarBase?.isValid) this.nodeAvatarBase.destroy();
  }
}
