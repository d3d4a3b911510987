/*
 * Covers a page with a white layer that carries one picture, fades it in and out, and takes it off
 * again. The updater awaits the promise, so several logos play one after another.
 */
import { call, delay, fadeIn, fadeOut, removeSelf, sequence } from '#engine/action';
import { Color } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { LayerColor } from '#zuframework/view/LayerColor';

/** Seconds. */
const TIME = { fade: 0.2, shown: 0.9 };

/** Shows a logo on white over the whole page. The promise settles when it has gone. */
export const playLogo = (page: Node, picture: string): Promise<void> =>
  new Promise((done) => {
    const ground = new LayerColor(Color.WHITE);
    ground.setContentSize(page.width, page.height);
    ground.nodeSprite.getComponent(Sprite)!.beyond = ['top', 'right', 'bottom', 'left'];
    ground.addChild(mgrDirector.createSpriteNode(picture));
    ground.opacity = 0;
    page.addChild(ground);
    // One logo takes 0.2 + 0.9 + 0.2 = 1.3 seconds. Only the call() step resolves the promise, so
    // it stays open if the sequence is cut short.
    ground.runAction(
      sequence(
        fadeIn(TIME.fade),
        delay(TIME.shown),
        fadeOut(TIME.fade),
        call(() => done()),
        removeSelf(),
      ),
    );
  });
