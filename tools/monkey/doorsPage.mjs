// The first script of the page that doors.mjs opens: the game, and the eyes that read it.
import '../../src/boot';
import './eyes.mjs';
import { Renderer } from '#engine/render/renderer';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { dialogs } from './eyes/scene.mjs';

/** Frames until all has reached the picture. */
const FRAMES = 3;

/** How many frames are still to be drawn. */
let left = 0;
let drawn = () => {};

// Without a graphics card nearly all of the time would go into frames that nobody looks at.
const { draw } = Renderer.prototype;
Renderer.prototype.draw = function () {
  if (!left) return;
  draw.call(this);
  if (!--left) drawn();
};

/** Settles when the picture shows the scene as it is now. */
window.__eyes.draw = () =>
  new Promise((done) => {
    left = FRAMES;
    drawn = done;
  });

/** A new main screen takes the place of all that is open. */
window.__eyes.goHome = () => mgrDirector.goHome();

/** Closes what a view has opened upon itself; false when the view is gone. */
window.__eyes.uncover = (name) => {
  const dialog = dialogs().findLast((open) => open.constructor.name === name);
  if (dialog) mgrDirector.closeAbove(dialog);
  return !!dialog;
};
