import type { CDPSession, Page } from 'playwright-core';

/** Polling in every frame would slow the page down. */
export const SELDOM = { polling: 100 };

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
    const place = await this.#find(node);
    await this.#touch('touchStart', place);
    await this.#page.waitForTimeout(seconds * 1000);
    await this.#touch('touchEnd');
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

  /** The middle of a node, as soon as it is there. */
  async #find(node: string): Promise<{ x: number; y: number }> {
    const found = await this.#page.waitForFunction((name) => window.__game!.where(name), node, SELDOM);
    const { x, y, width, height } = (await found.jsonValue())!;
    return { x: x + width / 2, y: y + height / 2 };
  }

  async #touch(type: 'touchStart' | 'touchMove' | 'touchEnd', point?: { x: number; y: number }) {
    const touchPoints = point ? [point] : [];
    await (await this.#touches).send('Input.dispatchTouchEvent', { type, touchPoints });
  }
}
