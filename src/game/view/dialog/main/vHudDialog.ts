import { ScleableButton } from '../../../../zuframework/component/ScleableButton';
import type { BindingConfig } from '../../../../zuframework/view/binding';
import { DialogBase } from '../../../../zuframework/view/DialogBase';

/** The main screen. */
export class vHudDialog extends DialogBase {
  buttonSetting: ScleableButton = null!;

  override _getResourceName(): string {
    return 'dialog/vHudDialog';
  }

  override _getResourceBindingConfig(): BindingConfig {
    return { CC_buttonSetting: [ScleableButton] };
  }

  override isShadowEnabled(): boolean {
    return false;
  }
}
