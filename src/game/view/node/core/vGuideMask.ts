/*
 * Lays four blocks around a rectangular hole and decides by the mask type which of the five
 * sprites catch touches and whether they are drawn. The setters store the type, the hole or the
 * direction of the fade, and the `update...` methods read these fields to bring the nodes in line.
 * A new hole moves only the sprites, while a new type also registers the touch handlers anew.
 * Touches that are caught feed the secret gesture, and clicks are sent on as `MSG_GUIDE_POINT`.
 */
import { fadeIn, fadeOut } from '#engine/action';
import type { Rect } from '#engine/math';
import { view } from '#engine/scene/view';
import type { Sprite } from '#engine/ui/Sprite';
import { Widget } from '#engine/ui/Widget';
import { GuideMaskType } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrSound } from '#game/manager/core/mgrSound';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { SecretWipe } from './SecretWipe';

const FADE_TIME = 0.3;
/** How far the mask reaches beyond the canvas, to the edge of the glass. */
const OVER = 256;

const { none_passAll, none_blockkAll, none_passHole, mask_passAll, mask_blockAll } = GuideMaskType;
const PASS_ALL = [none_passAll, mask_passAll];
const BLOCK_ALL = [none_blockkAll, mask_blockAll];
const UNDRAWN = [none_passAll, none_blockkAll, none_passHole];

/**
 * Compares by value, so a new object with the same numbers counts as the same hole. Two nulls are
 * equal, a null and a rectangle are not.
 */
const isSame = (a: Rect | null, b: Rect | null): boolean =>
  a === b || (!!a && !!b && a.x === b.x && a.y === b.y && a.width === b.width && a.height === b.height);

/** Darkens the screen around a hole and keeps touches from the game. */
export class vGuideMask extends withPrefab(ViewBase, 'node/vGuideMask') {
  declare context: Context & { fOnListenered?: () => void };
  static override waits = ['updateMask', 'updateListeners', 'updateFade'];

  /** The hole, in coordinates of the canvas. */
  rect: Rect | null = null;
  maskType = none_passAll;
  bFadeIn = false;
  maskSoundId = 0;

  #wipe = new SecretWipe(() => mgrGuide._debugCancelDebug());

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // covers the canvas, whatever node it lies in
    this.#widget.target = mgrDirector.getRunningSceneCanvas();
    view.events.on('fitted', () => this.updateMask(), this);
  }

  override onDestroy(): void {
    super.onDestroy();
    // The events of `view` outlive this mask, and would go on calling `updateMask` on it.
    view.events.offOwner(this);
  }

  setMaskType(type: GuideMaskType, soundId = 0): void {
    // Stored first, because both updates below read it.
    this.maskType = type;
    this.maskSoundId = soundId;
    this.updateMask();
    this.updateListeners();
  }

  /** Called every frame. */
  setRect(rect: Rect | null): void {
    if (isSame(rect, this.rect)) return;
    this.rect = rect;
    this.updateMask();
  }

  fadeIn(): void {
    this.bFadeIn = true;
    this.updateFade();
  }

  fadeOut(): void {
    this.bFadeIn = false;
    this.updateFade();
  }

  updateFade(): void {
    const node = this.nodeLeftBottom;
    // A fade that still runs would fight with the new one over the opacity.
    node.stopAllActions();
    // Only the fade in sets a starting value. A fade out goes on from the present opacity, so it
    // does not flash when it interrupts a fade in.
    if (this.bFadeIn) node.opacity = 0;
    node.runAction(this.bFadeIn ? fadeIn(FADE_TIME) : fadeOut(FADE_TIME));
  }

  updateMask(): void {
    this.#widget.updateAlignment();
    const { width: W, height: H } = mgrDirector.size;
    // without a hole the left block covers everything
    const { x, y, width, height } = this.rect ?? { x: W, y: 0, width: 0, height: 0 };
    const right = x + width;
    const top = y + height;
    this.#place(this.spriteHole, x, y, width, height);
    // On a canvas of 600 x 1000 with a hole of 200 x 100 at (100, 400), the left block spans x
    // from -256 to 100 and the right one from 300 to 856, both over the full height. The top block
    // fills y from 500 to 1256 above the hole, the bottom one from -256 to 400 below it.
    this.#place(this.spriteBlockLeft, -OVER, -OVER, x + OVER, H + 2 * OVER);
    this.#place(this.spriteBlockRight, right, -OVER, W + OVER - right, H + 2 * OVER);
    this.#place(this.spriteBlockTop, x, top, width, H + OVER - top);
    this.#place(this.spriteBlockBottom, x, -OVER, width, y + OVER);
  }

  updateListeners(): void {
    const [hole, ...blocks] = this.#sprites;
    // Old handlers go first: after a change from `mask_blockAll` to a type that passes the hole,
    // the hole would otherwise still catch touches.
    for (const { node } of this.#sprites) Tools.unregisterTouchHandler(node);
    // The types in neither list let touches through the hole alone, so the four blocks catch.
    let catching: Sprite[] = blocks;
    if (PASS_ALL.includes(this.maskType)) catching = [];
    else if (BLOCK_ALL.includes(this.maskType)) catching = [hole!, ...blocks];
    for (const { node } of catching)
      Tools.registerTouchHandler(node, (event) => this.onTouchMask(event), true);
    // Comes after the handlers are in place, because `vGuideView` removes its own touch blocker in
    // answer to it.
    this.context.fOnListenered?.();
  }

  onTouchMask(event: TouchLike): void {
    // The gesture needs the events of the whole touch, not just the click.
    this.#wipe.feed(event);
    if (event.isClick()) this.sendMsg('MSG_GUIDE_POINT', { id: 'vGuideMask.click' });
    if (this.maskSoundId > 0) mgrSound.play(this.maskSoundId);
  }

  get #widget(): Widget {
    return this.nodeLeftBottom.getComponent(Widget)!;
  }

  get #sprites(): Sprite[] {
    const { spriteBlockLeft, spriteBlockRight, spriteBlockTop, spriteBlockBottom } = this;
    return [this.spriteHole, spriteBlockLeft, spriteBlockRight, spriteBlockTop, spriteBlockBottom];
  }

  #place(sprite: Sprite, x: number, y: number, width: number, height: number): void {
    sprite.node.setPosition(x, y);
    // A hole that begins at x = -300 would give the left block a width of -44; it becomes 0.
    sprite.node.setContentSize(Math.max(0, width), Math.max(0, height));
    // nodes that are not drawn still catch touches
    sprite.enabled = !UNDRAWN.includes(this.maskType);
  }
}
