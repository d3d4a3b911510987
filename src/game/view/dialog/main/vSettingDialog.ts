/*
 * Mirrors sound and recording state in pairs of on and off nodes, and shows or hides optional
 * rows. Loading fills in everything once; after that each switch handler changes the state outside
 * the dialog and calls refreshSwitches to redraw from it, so the dialog keeps no copy that could
 * drift. Touches on the background go a separate way, through the wipe detector to a prompt and,
 * with the right code, to the debug dialog.
 */
import type { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { SecretWipe } from '#game/view/node/core/SecretWipe';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/** Sound and recording, and the rows that the host and the remote parameters switch on. */
export class vSettingDialog extends withPrefab(DialogBase, 'dialog/vSettingDialog') {
  /**
   * The detector holds the count of the gesture and calls back when it is complete; the dialog
   * only feeds it touches.
   */
  readonly #wipe = new SecretWipe(() => this.#askAccessCode());

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.refreshSwitches();
    this.labelVersion.string = Const.GAME_VERSION;
    // A missing or empty value becomes '0', the same mark the remote side can send to hide the
    // row.
    const service = String(mgrSdk.getCopByKey('s_kefu_text') || '0');
    this.labelKefu.string = service;
    // the panel grows with the rows that show
    this.nodeLayoutVideo.active = mgrSdk.isCopOpenVideoRecord();
    this.nodeLayoutCdk.active = mgrSdk.getCopNumberValueByKey('b_cdk') === 1;
    this.nodeAdvance.active = mgrSdk.getCopNumberValueByKey('b_advanced_setting') === 1;
    this.nodeLayoutKefu.active = service !== '0';
    this.buttonMoreGame.node.active = mgrChannel._isMoreGame;
    this.buttonAbout.node.active = mgrChannel._isAbout;
    // The shared row goes only when both of its buttons are hidden, so one available page is
    // enough to keep it.
    this.nodeLayoutCtcc.active = mgrChannel._isMoreGame || mgrChannel._isAbout;
    Tools.registerTouchHandler(this.nodeBg, (event) => this.onTouchNodeBg(event));
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    mgrTip.addJumpOtherGameBannerItem(this.nodeRoot!);
  }

  /**
   * Sets both nodes of each pair from the current state, so exactly one of the two is active. Call
   * it after any change to these values.
   */
  refreshSwitches(): void {
    const show = (on: boolean, nodeOn: Node, nodeOff: Node) => {
      nodeOn.active = on;
      nodeOff.active = !on;
    };
    show(mgrSound.getMusicVolmue() > 0, this.nodeBgmOn, this.nodeBgmOff);
    show(mgrSound.getEffectVolume() > 0, this.nodeSfxOn, this.nodeSfxOff);
    show(Const.IS_OPEN_VIDEO_RECORD, this.nodeVideoRecordOn, this.nodeVideoRecordOff);
  }

  onTouchButtonBgm(event: TouchLike): void {
    if (!event.isClick()) return;
    // Toggles between silence and full volume: 0.4 goes to 0, and the next click gives 1. The
    // earlier level is not remembered.
    mgrSound.setMusicVomue(mgrSound.getMusicVolmue() > 0 ? 0 : 1);
    this.refreshSwitches();
  }

  onTouchButtonSfx(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrSound.setEffectVolume(mgrSound.getEffectVolume() > 0 ? 0 : 1);
    this.refreshSwitches();
  }

  onTouchButtonVideoRecord(event: TouchLike): void {
    if (!event.isClick()) return;
    // The recorder is stopped only when going from on to off, so this has to look at the flag
    // before it is flipped. Switching on starts nothing here; it just sets the flag.
    if (Const.IS_OPEN_VIDEO_RECORD) mgrVideoRecorder.stopRecordGameVideo();
    Const.IS_OPEN_VIDEO_RECORD = !Const.IS_OPEN_VIDEO_RECORD;
    this.refreshSwitches();
  }

  onTouchButtonCdk(event: TouchLike): void {
    if (event.isClick()) mgrDirector.warpDialogWithSmallEffect('vCdkDialog');
  }

  onTouchButtonAdvance(event: TouchLike): void {
    if (event.isClick()) mgrSdk.openAdvancedSetting();
  }

  onTouchButtonMoreGame(event: TouchLike): void {
    if (event.isClick()) mgrSdk.openMoreGame();
  }

  onTouchButtonAbout(event: TouchLike): void {
    if (event.isClick()) mgrSdk.openAbout();
  }

  /** Wiping over the panel is the way to the testers' dialog on a device without a keyboard. */
  onTouchNodeBg(event: TouchLike): void {
    this.#wipe.feed(event);
  }

  /**
   * A wrong code calls again() on the detector, which lets the same unbroken gesture bring the
   * prompt back. The right code opens the debug dialog and leaves the detector as it is.
   */
  #askAccessCode(): void {
    mgrDirector.openDialog('vPromptInputConfirmDialog', {
      fOnConfirm: (text: string) => {
        if (text === Const.DEBUG_ACCESS_CODE) mgrDirector.openDialog('vDebugInfoDialog', null, true);
        else this.#wipe.again();
      },
    });
  }
}
