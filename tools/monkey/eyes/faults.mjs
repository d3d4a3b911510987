// What is wrong with a dialog as it stands: { kind, node, note }.
import { nodeAt } from '#engine/input/hit';
import { TouchBlocker } from '#engine/input/TouchBlocker';
import { Label } from '#engine/ui/Label';
import { Sprite } from '#engine/ui/Sprite';
import { inkOf } from './ink.mjs';
import { isMoving } from './movement.mjs';
import {
  area,
  common,
  dialogs,
  freePoint,
  isLarge,
  isTarget,
  isWithin,
  middleOf,
  nameOf,
  screen,
  shown,
} from './scene.mjs';

/** Nothing smaller can be hit by a finger, in design pixels. */
const FINGER = 64;
/** What pulses is so much of its size at times. */
const PULSED = 0.9;
/** What is this far from the screen has been put away there. */
const AWAY = 5000;

const round = (n) => Math.round(n);

/** By how much a box leaves a frame, on each side; '' when it doesn't. */
const beyond = (box, frame) => {
  const [left, bottom] = [frame.x - box.x, frame.y - box.y];
  const right = box.x + box.width - frame.x - frame.width;
  const top = box.y + box.height - frame.y - frame.height;
  const sides = Object.entries({ left, right, top, bottom }).filter(([, by]) => by > 3);
  return sides.map(([side, by]) => `${round(by)} beyond the ${side} edge`).join(', ');
};

const pictureOf = (node) => {
  const sprite = node.getComponent(Sprite);
  return sprite?.enabledInScene ? sprite.spriteFrame : null;
};

const pairs = (list, check) =>
  list.forEach((a, i) => {
    for (const b of list.slice(i + 1)) if (area(common(a.box, b.box)) > 0) check(a, b, common(a.box, b.box));
  });

class Inspection {
  found = [];

  constructor(dialog) {
    this.dialog = dialog;
    this.parts = [...shown()]
      .filter(({ node, opacity }) => opacity > 0.05 && isWithin(node, dialog))
      .map((part, order) => ({ ...part, order }));
    /** Pictures that hide what lies below them. */
    this.covers = this.parts
      .filter(({ node, opacity }) => pictureOf(node) && opacity > 0.9 && !node.is3D)
      .map(({ node, order }) => ({ order, box: node.worldBox() }));
  }

  add(kind, node, note) {
    this.found.push({ kind, node: this.pathOf(node), note });
  }

  pathOf(node) {
    const names = [];
    for (let up = node; up && up !== this.dialog; up = up.parent) if (up.name) names.unshift(up.name);
    return names.slice(-3).join('/') || nameOf(node);
  }

  // ---- texts ----

  checkTexts() {
    const texts = this.parts.flatMap((part) => this.checkText(part) ?? []);
    pairs(texts, (a, b, both) => this.checkTwoTexts(a, b, both));
  }

  /** Gives what can be read of it. */
  checkText({ node, clip, scrolls, order }) {
    const label = node.getComponent(Label);
    const ink = label?.enabledInScene && label.string.trim() ? inkOf(label) : null;
    if (!ink || area(common(ink.box, clip)) <= 0) return null;
    const text = label.string.replace(/\s+/g, ' ').slice(0, 30);
    const box = common(ink.box, clip);
    if (ink.lost) this.add('text cut', node, `"${text}" ends with "…"`);
    const gone = beyond(ink.box, screen());
    if (gone && !scrolls) this.add('text outside', node, `"${text}" ${gone}`);
    else if (!scrolls && !isMoving(node) && area(box) < 0.95 * area(ink.box))
      this.add('text cut', node, `"${text}" is cut by a mask`);
    if (!gone) this.checkBackground(node, order, text, ink.box);
    return { node, text, order, box };
  }

  checkBackground(node, order, text, box) {
    const under = this.backgroundOf(node, box);
    if (!under) return;
    // it may stand on a ribbon that lies upon that
    const from = this.parts.findIndex((part) => part.node === under);
    if (this.covers.some((c) => c.order > from && c.order < order && !beyond(box, c.box))) return;
    const sides = beyond(box, under.worldBox());
    if (sides) this.add('text spills', node, `"${text}" ${sides} of ${this.pathOf(under)}`);
  }

  /** The picture that a text stands on: the nearest one above it in the tree that lies under its middle. */
  backgroundOf(node, box) {
    const middle = { ...middleOf(box), width: 1, height: 1 };
    for (let up = node.parent; up && up !== this.dialog; up = up.parent)
      if (pictureOf(up)) return area(common(up.worldBox(), middle)) ? up : null;
    return null;
  }

  checkTwoTexts(a, b, both) {
    const share = area(both) / Math.min(area(a.box), area(b.box));
    if (share < 0.08 || both.height < 4 || both.width < 4 || a.text === b.text) return;
    // a coin on its way to the purse
    if (isMoving(a.node) || isMoving(b.node)) return;
    const isHidden = this.covers.some(
      ({ order, box }) => order > a.order && order <= b.order && area(common(box, both)) > 0.95 * area(both),
    );
    if (!isHidden) this.add('texts overlap', a.node, `"${a.text}" and "${b.text}" (${this.pathOf(b.node)})`);
  }

  // ---- touches ----

  checkTouches() {
    const covered = new Map();
    const touchables = this.parts.flatMap((part) => this.checkTarget(part, covered) ?? []);
    // an empty blocker is there to take touches, as long as something is left to touch
    const isBlocker = (node) =>
      node.getComponent(TouchBlocker) && !node.children.length && !node.getComponent(Sprite);
    for (const [taker, below] of covered)
      if (!isBlocker(taker) || !touchables.length)
        this.add('covers', taker, `takes the touches of ${below.map((node) => node.name).join(', ')}`);
    pairs(touchables, (a, b, both) => this.checkTwoTargets(a, b, both));
  }

  /** Gives what a finger can hit. What lies below something else is noted in `covered`, by that. */
  checkTarget({ node, clip, scrolls }, covered) {
    const box = node.worldBox();
    if (!isTarget(node) || !node.width || !node.height || isLarge(box)) return null;
    const seen = common(box, clip);
    const gone = beyond(box, screen());
    if (gone && !scrolls && Math.abs(box.x) < AWAY) this.add('outside', node, gone);
    // of a cell that a list has half hidden nothing can be said
    if (area(seen) < 0.9 * area(box) || seen.width <= 0) return null;
    if (!freePoint(node, clip)) {
      const taker = nodeAt(middleOf(box));
      if (taker && isWithin(taker, this.dialog)) covered.set(taker, [...(covered.get(taker) ?? []), node]);
      return null;
    }
    const least = this.isPulsing(node) ? PULSED * FINGER : FINGER;
    if (box.width < least - 1 || box.height < least - 1)
      this.add('small', node, `${round(box.width)} x ${round(box.height)}`);
    return { node, box: seen };
  }

  isPulsing(node) {
    for (let up = node; up && up !== this.dialog; up = up.parent)
      if (up.getNumberOfRunningActions()) return true;
    return false;
  }

  checkTwoTargets(a, b, both) {
    if (isWithin(a.node, b.node) || isWithin(b.node, a.node)) return;
    const [small, large] = [area(a.box), area(b.box)].sort((x, y) => x - y);
    const share = area(both) / small;
    // a button upon a large area, or wholly upon another, is meant to lie there
    if (large > 5 * small || share > 0.95 || share < 0.05) return;
    // no finger tells so little
    if (both.width < 5 || both.height < 5) return;
    this.add(
      'touches overlap',
      a.node,
      `with ${this.pathOf(b.node)} by ${round(both.width)} x ${round(both.height)}`,
    );
  }
}

/** The faults of the top dialog of that name; after `layout`, which tells what moves. */
export function inspect(name) {
  const dialog = dialogs().findLast((d) => d.constructor.name === name);
  if (!dialog) return [{ kind: 'closed', node: name, note: 'it is not there any more' }];
  const inspection = new Inspection(dialog);
  inspection.checkTexts();
  inspection.checkTouches();
  return inspection.found;
}
