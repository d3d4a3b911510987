import { Container, WebGLRenderer } from 'pixi.js';

const canvas = document.createElement('canvas');
document.body.append(canvas);
const renderer = new WebGLRenderer();
const drawn = renderer.init({ canvas, width: 576, height: 1024 }).then(() => {
  renderer.render(new Container());
  return new Promise<number>((done) => setTimeout(() => done(performance.now())));
});

/** Milliseconds from the call of the page to the first picture of PixiJS alone. */
export const entered = (): Promise<number> => drawn;
