import { Tween } from '#engine/action';
import { Color } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';
import { Material } from '#engine/ui/material';
import { Sprite } from '#engine/ui/Sprite';
import { mgrDirector } from '../mgrDirector';

const LIGHT = 'em/material/sprite-flash-light';
const TAG = 3342;
const YELLOW = new Color(255, 255, 0);

/** Moves a light from the lower left to the upper right. However it ends, the picture gets its own look back. */
class LightSweep extends Tween {
  override tag = TAG;
  readonly #before: Material | null;

  constructor(
    readonly picture: Sprite | Label,
    readonly light: Material,
    times: number,
    duration: number,
  ) {
    super(times * duration, () => (t) => {
      const at = t === 1 ? 1 : (t * times) % 1;
      light.set('lightCenterPoint', { x: at, y: at });
    });
    this.#before = picture.material;
    picture.material = light;
  }

  override stop(): void {
    super.stop();
    if (this.picture.material === this.light) this.picture.material = this.#before;
  }
}

export const flashLight = (
  node: Node,
  times = 1,
  duration = 1,
  color = YELLOW,
  angle = 45,
  width = 0.2,
): void => {
  const isLit = (): boolean => !node?.isValid || !!node.getActionByTag(TAG);
  if (isLit()) return;
  mgrDirector.loadRes(LIGHT, 'material', (_error, loaded) => {
    const picture = node.getComponent(Sprite) ?? node.getComponent(Label);
    // another call may have come first
    if (!loaded || !picture || isLit()) return;
    const light = new Material(loaded);
    light.set('lightColor', color);
    light.set('lightCenterPoint', { x: 0, y: 0 });
    // the band leans against its way, or it would only slide along itself
    light.set('lightAngle', -angle);
    light.set('lightWidth', width);
    light.set('enableGradientFlag', 1);
    light.set('enableCropAlphaFlag', 1);
    light.set('enableFogFlag', 0);
    node.runAction(new LightSweep(picture, light, times, duration));
  });
};
