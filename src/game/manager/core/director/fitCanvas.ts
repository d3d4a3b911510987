import { Canvas } from '#engine/scene/Canvas';
import type { Node } from '#engine/scene/Node';
import { view } from '#engine/scene/view';
import { Widget } from '#engine/ui/Widget';
import { Const, type ResolutionRange } from '#game/Const';

/** A scene can bring a size range of its own. */
export type SceneNode = Node & { RESOLUTION_RANGE?: ResolutionRange };

const fill = (canvas: Node): void => {
  if (!canvas.getComponent(Canvas)) canvas.addComponent(Canvas);
  if (canvas.getComponent(Widget)) return;
  const widget = canvas.addComponent(Widget);
  widget.left = widget.right = widget.top = widget.bottom = 0;
};

/** Fits the canvas to the screen within the allowed range. A screen of another shape gets bars beside the canvas. */
export const fitCanvas = (scene: SceneNode): void => {
  const canvas = scene.getChildByName('Canvas');
  if (!canvas) return;
  const { minWidth, maxWidth, minHeight, maxHeight } = scene.RESOLUTION_RANGE ?? Const.RESOLUTION_RANGE;
  const ratio = view.safe.width / view.safe.height;
  const fit = (width: number, height: number, fitWidth: boolean, fitHeight: boolean) =>
    view.setDesign({ width, height }, { fitWidth, fitHeight });
  if (ratio < minWidth / maxHeight) fit(minWidth, maxHeight, true, true);
  else if (ratio <= minWidth / minHeight) fit(minWidth, minHeight, true, false);
  else if (ratio <= maxWidth / minHeight) fit(minWidth, minHeight, false, true);
  else fit(maxWidth, minHeight, true, true);
  fill(canvas);
};

/** The free height below the canvas, in whole design pixels. */
export const surplusHeight = (canvasHeight: number): number => {
  const { minWidth, maxWidth, minHeight, maxHeight } = Const.RESOLUTION_RANGE_ALLOW;
  const ratio = view.safe.width / view.safe.height;
  let height = minWidth / ratio;
  if (ratio < minWidth / maxHeight) height = maxHeight;
  else if (ratio > maxWidth / minHeight) height = maxWidth / ratio;
  return Math.max(Math.floor((Math.floor(height) - canvasHeight) / 2), 0);
};
