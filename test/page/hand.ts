import type { CDPSession, Page } from 'playwright-core';
import type { Point, Rect } from '#engine/math';

/** Polling in every frame would slow the page down. */
export const SELDOM = { polling: 100 };

const middle = ({ x, y, width, height }: Rect): Point => ({ x: x + width / 2, y: y + height / 2 });

/** A player's finger on the page. Nodes are named as in the scene: by name or path. */
export class Hand {
  #page: Page;
  #touches: Promise<CDPSession>;

  constructor(page: Page) {
    this.#page = page;
    this.#touches = page.context().newCDPSession(page);
  }

  tap(node: string): Promise<void> {
    return this.hold(node, 0.05);
  }

  async hold(node: string, seconds: number): Promise<void> {
    await this.#press(await this.#find(node), seconds);
  }

  /** Touches the first of them that is there just now; without one nothing happens. */
  async tapIfThere(nodes: string[]): Promise<void> {
    const find = (names: string[]) => names.map((name) => window.__game!.where(name)).find(Boolean);
    const place = await this.#page.evaluate(find, nodes);
    if (place) await this.#press(middle(place), 0.05);
  }

  /** Moves by a distance in CSS pixels, y downwards. */
  async drag(node: string, dx: number, dy: number, steps = 10): Promise<void> {
    const { x, y } = await this.#find(node);
    await this.#touch('touchStart', { x, y });
    for (let i = 1; i <= steps; i++) {
      await this.#page.waitForTimeout(16);
      await this.#touch('touchMove', { x: x + (dx * i) / steps, y: y + (dy * i) / steps });
    }
    await this.#touch('touchEnd');
  }

  /** Until the game has run that long: there, too, a slow frame is a tenth of a second at most. */
  rest(seconds: number): Promise<void> {
    return this.#page.evaluate(async (time) => {
      let last = performance.now();
      for (let left = time; left > 0; ) {
        const now = await new Promise(requestAnimationFrame);
        left -= Math.min((now - last) / 1000, 0.1);
        last = now;
      }
    }, seconds);
  }

  /** The middle of a node, as soon as it is there. */
  async #find(node: string): Promise<Point> {
    const found = await this.#page.waitForFunction((name) => window.__game!.where(name), node, SELDOM);
    return middle((await found.jsonValue())!);
  }

  async #press(point: Point, seconds: number): Promise<void> {
    await this.#touch('touchStart', point);
    await this.#page.waitForTimeout(seconds * 1000);
    await this.#touch('touchEnd');
  }

  async #touch(type: 'touchStart' | 'touchMove' | 'touchEnd', point?: Point) {
    const touchPoints = point ? [point] : [];
    await (await this.#touches).send('Input.dispatchTouchEvent', { type, touchPoints });
  }
}

/** Touches a button until it has led on: while things still move it may not answer. Of several the one that shows. */
export const press = async (
  page: Page,
  hand: Hand,
  button: string | string[],
  next: string,
): Promise<void> => {
  const names = [button].flat();
  await page.waitForFunction((all) => all.some((name) => window.__game!.where(name)), names, SELDOM);
  for (let tries = 0; tries < 60; tries++) {
    await hand.tapIfThere(names);
    await hand.rest(0.6);
    if (await page.evaluate((name) => !!window.__game!.where(name), next)) return;
  }
  throw new Error(`${button} does not lead to ${next}`);
};
