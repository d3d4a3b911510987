import { fadeOut, hide, sequence } from '#engine/action';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import type { sAvatar } from '#game/manager/dress/sAvatar';
import type { vAvatar } from '#game/view/node/dress/vAvatar';
import { ScleableButton } from '#zuframework/component/ScleableButton';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { vHudDialog } from '../vHudDialog';
import { onStage } from './Room';

const SCALE = 0.93;
const PICTURE_SCALE = 2;
const FADE_TIME = 0.2;
const ACTION_TIME = 30;

/** Which row of `hud_avatar_action_db` answers a touch, by the buttons that lie over the heroine. */
const TOUCHED: Readonly<Record<string, number>> = {
  CC_buttonHead: 1,
  CC_buttonHandLeft: 2,
  CC_buttonHandRight: 2,
  CC_buttonBodyTop: 3,
  CC_buttonBodyBtm: 3,
};
const ACTIONS = [1, 2, 3];

/** 苏小汐 on the main screen: she stands on the 3D stage, moves now and then, and answers when she is touched. */
export class Heroine {
  readonly structAvatar: sAvatar = mgrCosmetic.getLastAvatar();
  readonly viewAvatar: vAvatar;
  #actionTimer: Timer;

  constructor(
    readonly hud: vHudDialog,
    onDrawn: () => void,
  ) {
    this.#actionTimer = new Timer(ACTION_TIME, -1, () =>
      this.playActionAndSound(Tools.random(1, ACTIONS.length)),
    );
    this.#showPicture();
    this.viewAvatar = mgrDirector.createView('vAvatar', {
      structAvatar: this.structAvatar,
      bAvatar3D: true,
    })!;
    this.viewAvatar.setScale(SCALE);
    hud.nodeAvatar.addChild(this.viewAvatar);
    onStage('CC_nodeAvatar3D')?.addChild(hud.nodeAvatarBase);
    Tools.changeNodeTo3D(hud.nodeAvatarBase);
    this.viewAvatar.refreshAll(() => {
      // shown at once: half-transparent clothes would let through what lies below them
      hud.nodeAvatarContent.opacity = 255;
      hud.nodeAvatarPictureBase.runAction(sequence(fadeOut(FADE_TIME), hide()));
      onDrawn();
    });
    for (const button of hud.nodeTouchAvatar.getComponentsInChildren(ScleableButton)) {
      button.setActionEnable(false);
      button.registerOnTouchCallback(
        (event) => event.isClick() && this.playActionAndSound(TOUCHED[button.node.name]!),
      );
    }
  }

  /** A picture of her from the last visit stands in until she is dressed. */
  #showPicture(): void {
    const { nodeAvatarPicture, nodeAvatarPictureBase } = this.hud;
    const frame = mgrCosmetic.getAvatarSpriteFrame();
    if (!frame) return;
    nodeAvatarPicture.sizeMode = 'raw';
    nodeAvatarPicture.spriteFrame = frame;
    nodeAvatarPicture.node.scale = PICTURE_SCALE;
    nodeAvatarPictureBase.opacity = 255;
  }

  tryStartRandomAction(): void {
    this.#actionTimer.startAndBindToNode(this.hud);
  }

  /** Nothing happens while another dialog is open. */
  playActionAndSound(actionId: number): void {
    if (DialogBase.GLOBAL_DIALOG_COUNT > 1) return;
    const { movId, soundId } = mgrCfg.get('hud_avatar_action_db', actionId);
    this.viewAvatar.playMovs([`mov_${Tools.randomGotOneArrayData(movId)}`, 'mov_1']);
    mgrSound.play(Tools.randomGotOneArrayData<number>(soundId)!);
  }
}
