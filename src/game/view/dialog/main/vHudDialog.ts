import { fadeIn } from '../../../../engine/action';
import { Node } from '../../../../engine/scene/Node';
import { ScleableButton } from '../../../../zuframework/component/ScleableButton';
import { Tools } from '../../../../zuframework/utils/Tools';
import type { BindingConfig } from '../../../../zuframework/view/binding';
import { DialogBase } from '../../../../zuframework/view/DialogBase';
import { Const } from '../../../Const';
import { mgrDirector } from '../../../manager/core/mgrDirector';
import { mgrCosmetic } from '../../../manager/dress/mgrCosmetic';
import type { sAvatar } from '../../../struct/dress/sAvatar';
import type { vAvatar } from '../../node/dress/vAvatar';

const AVATAR_SCALE = 0.93;

/** The main screen. */
export class vHudDialog extends DialogBase {
  buttonSetting: ScleableButton = null!;
  nodeAvatarBase: Node = null!;
  nodeAvatarContent: Node = null!;
  nodeAvatar: Node = null!;
  structAvatar: sAvatar = null!;
  viewAvatar: vAvatar = null!;

  override _getResourceName(): string {
    return 'dialog/vHudDialog';
  }

  override _getResourceBindingConfig(): BindingConfig {
    return {
      CC_buttonSetting: [ScleableButton],
      CC_nodeAvatarBase: [Node],
      CC_nodeAvatarContent: [Node],
      CC_nodeAvatar: [Node],
    };
  }

  override isShadowEnabled(): boolean {
    return false;
  }

  override onResourceLoaded(): void {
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
    this.viewAvatar.refreshAll(() => this.nodeAvatarContent.runAction(fadeIn(0.2)));
  }

  override onDestroy(): void {
    super.onDestroy();
    // she stands on the stage, not in this dialog
    if (this.nodeAvatarBase?.isValid) this.nodeAvatarBase.destroy();
  }
}
