import { Color } from '../../../../engine/math';
import type { Node } from '../../../../engine/scene/Node';
import { Tools, type TouchLike } from '../../../../zuframework/utils/Tools';
import type { DialogBase } from '../../../../zuframework/view/DialogBase';
import { LayerColor } from '../../../../zuframework/view/LayerColor';
import { Const } from '../../../Const';
import { mgrDirector } from '../../../manager/core/mgrDirector';

export const DARK = new Color(70, 40, 90, 225);
export const LIGHT = new Color(246, 236, 246, 255);

/** Over everything, the list of tests included; a tap closes it. */
export const openLayer = (color: Color, onClose?: (touch: TouchLike) => void): Node => {
  const canvas = mgrDirector.getRunningSceneCanvas();
  const layer = new LayerColor(color);
  layer.setContentSize(canvas.width, canvas.height);
  canvas.addChild(layer, Const.GLOBAL_ORDER_DIALOG);
  const close = (touch: TouchLike): void => {
    if (!touch.isClick()) return;
    layer.destroy();
    onClose?.(touch);
  };
  Tools.registerTouchHandler(layer, close, true);
  return layer;
};

/** For tests on the main screen, which lies below the list. */
export const closeTestPanel = (): void => {
  const panel = mgrDirector.getRunningSceneCanvas().find('root_vTestDialog/vTestDialog');
  (panel as DialogBase | null)?.closeDialog(true);
};
