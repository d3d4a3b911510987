import { Color } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { Layout } from '#engine/ui/Layout';
import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { DialogBase } from '#zuframework/view/DialogBase';
import { LayerColor } from '#zuframework/view/LayerColor';
import type { ViewBase } from '#zuframework/view/ViewBase';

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

const WIDTH = 528;
const GAP = 24;

/** Shows pieces in rows on a layer; a tap beside them closes it. The promise settles when all have loaded. */
export const layOut = async (pieces: readonly ViewBase[]): Promise<void> => {
  const layer = openLayer(LIGHT);
  const rows = layer.addChild(new Node('rows'));
  rows.width = WIDTH;
  rows.swallowsTouches = true;
  rows.addComponent(Layout, (layout) => {
    layout.direction = 'grid';
    layout.align = 'center';
    layout.spacingX = layout.spacingY = GAP;
    layout.resizeContainer = true;
  });
  const there = pieces.map((piece) => {
    rows.addChild(piece);
    return new Promise<void>((done) => piece.waitLoadingFinished(done));
  });
  await Promise.all(there);
  for (const piece of pieces) piece.setContentSize(piece.nodeResource!.width, piece.nodeResource!.height);
};

/** For tests on the main screen, which lies below the list. */
export const closeTestPanel = (): void => {
  const panel = mgrDirector.getRunningSceneCanvas().find('root_vTestDialog/vTestDialog');
  (panel as DialogBase | null)?.closeDialog(true);
};
