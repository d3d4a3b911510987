import { fadeIn } from '../../../../engine/action';
import { host } from '../../../../engine/host/host';
import { Node } from '../../../../engine/scene/Node';
import { ScleableButton } from '../../../../zuframework/component/ScleableButton';
import { Timer } from '../../../../zuframework/utils/Timer';
import { Tools } from '../../../../zuframework/utils/Tools';
import { DialogBase } from '../../../../zuframework/view/DialogBase';
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { Const } from '../../../Const';
import { mgrConcert } from '../../../manager/activity/mgrConcert';
import { mgrChannel } from '../../../manager/core/mgrChannel';
import { mgrDirector } from '../../../manager/core/mgrDirector';
import { mgrGuide } from '../../../manager/core/mgrGuide';
import { mgrSdk } from '../../../manager/core/mgrSdk';
import { mgrSound } from '../../../manager/core/mgrSound';
import { mgrTip } from '../../../manager/core/mgrTip';
import { mgrCosmetic } from '../../../manager/dress/mgrCosmetic';
import { mgrStage } from '../../../manager/dress/mgrStage';
import type { sAvatar } from '../../../struct/dress/sAvatar';
import type { vAvatar } from '../../node/dress/vAvatar';
import { bindDoors, refreshDoors } from './hud/Door';
import { layoutGroups } from './hud/layout';
import { MergeMove } from './hud/MergeMove';

const AVATAR_SCALE = 0.93;
const ENTER_TIME = 0.5;
const LONGEST_WAIT_FOR_HER = 7;
/** From there until the buttons answer. */
const MASK_TIME = 2;

/** The main screen. */
export class vHudDialog extends withPrefab(DialogBase, 'dialog/vHudDialog', {
  CC_buttonCardLottery: ScleableButton,
  CC_buttonConcert: ScleableButton,
  CC_buttonDailyQuest: ScleableButton,
  CC_buttonFreeDress: ScleableButton,
  CC_buttonHalloween: ScleableButton,
  CC_buttonJigsaw: ScleableButton,
  CC_buttonPkMirror: ScleableButton,
  CC_buttonPkMirrorActivity: ScleableButton,
  CC_buttonPvp: ScleableButton,
  CC_buttonSmallGame: ScleableButton,
  CC_buttonSpeed: ScleableButton,
  CC_buttonSuit: ScleableButton,
  CC_nodeAvatar: Node,
  CC_nodeAvatarBase: Node,
  CC_nodeAvatarContent: Node,
  CC_nodeChannelRecommend: Node,
  CC_nodeFoldCard: Node,
  CC_nodeFoldLeft: Node,
  CC_nodeFoldRight: Node,
  CC_nodeFoldSeason: Node,
  CC_nodeHudUI: Node,
  CC_nodeLeftToRightTop2Content: Node,
  CC_nodeLeftToRightTopContent: Node,
  CC_nodeLeftTop: Node,
  CC_nodeMask: Node,
  CC_nodeRightDown: Node,
  CC_nodeRightTopContent: Node,
  CC_nodeStrip: Node,
  CC_nodeTitleBar: Node,
}) {
  structAvatar: sAvatar = null!;
  viewAvatar: vAvatar = null!;
  mergeMove: MergeMove = null!;

  override isShadowEnabled(): boolean {
    return false;
  }

  override onResourceLoaded(): void {
    this.registerListeners({ MSG_OPEN_STAGE_PRVIEW_DIALOG: this.onMsgOpenStagePreviewDialog });
    this.fillCanvas();
    bindDoors(this);
    this.layoutButtons();
    this.nodeTitleBar.addChild(mgrDirector.createView('vCommonTitleBarRmbGold', { bSetGoldNodePos: true })!);
    this.mergeMove = new MergeMove(this);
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

  /** A cover lifts when she stands there, or takes too long; the splash shows the room first. */
  override waitLoadingFinished(callback: () => void): void {
    super.waitLoadingFinished(() => {
      if (this.context.bFromSplash) {
        callback();
        return;
      }
      let bWaiting = true;
      const go = () => {
        if (bWaiting) callback();
        bWaiting = false;
      };
      this.monitorAsyncValue('bAvatarDrawn', true, go);
      Timer.callLater(LONGEST_WAIT_FOR_HER, go, this);
    });
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    Timer.callLater(ENTER_TIME, () => this.onEnterTransitionFinish(), this);
  }

  onEnterTransitionFinish(): void {
    this.mergeMove.showIncome();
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
    this.registerGuideNodes();
    this.sendMsg('MSG_GUIDE_POINT', {
      id: 'vHudDialog.onEnterTransitionFinish',
      stageProgress: mgrStage.getStageProgress(),
    });
  }

  /** Hidden ones are forgotten. */
  registerGuideNodes(): void {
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
  }

  onMsgOpenStagePreviewDialog({ stageId }: { stageId?: number } = {}): void {
    mgrDirector.warpDialogWithSmallEffect('vPreviewDialog', { stageId: stageId || 1 });
  }

  updateButtonState(): void {
    refreshDoors(this);
  }

  layoutButtons(): void {
    this.updateButtonState();
    layoutGroups(this);
  }

  /** The host shows other games at a place that is kept free for them. */
  _showCrossRecommend(): void {
    const node = this.nodeChannelRecommend;
    if (!this.isValid || !mgrChannel._isSupportRecommendationBtn || !node.activeInScene) return;
    const { x, y } = node.toWorld({ x: -node.width / 2, y: node.height / 2 });
    const { width, height } = host.screen;
    mgrSdk.openCrossRecommend(x + width - 50, height - ((y - 50) / mgrDirector.height) * height - 20);
  }

  override onDestroy(): void {
    super.onDestroy();
    // she stands on the stage, not in this dialog
    if (this.nodeAvatarBase?.isValid) this.nodeAvatarBase.destroy();
  }
}
