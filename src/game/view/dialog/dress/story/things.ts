/*
 * Builds the nodes for the pictures and texts of a story from a step's columns. Both kinds end in
 * `place`, which sets the position and starts a fade-in; typing a text letter by letter is started
 * before that, as it needs the label. The nodes are returned without a parent, so adding and
 * removing them is up to the caller.
 */
import { fadeIn } from '#engine/action';
import { Color } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';
import { LabelOutline } from '#engine/ui/LabelOutline';
import { Sprite } from '#engine/ui/Sprite';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { StoryEffect, type StoryStep } from './steps';

const FONT_SIZE = 20;
const OUTLINE = 2;
const TYPING_TIME = 0.1;

const place = (node: Node, { pos, efffect, effectDuration }: StoryStep): Node => {
  node.setPosition(pos?.[0] ?? 0, pos?.[1] ?? 0);
  if (efffect === StoryEffect.fadeIn) {
    // Hidden first, because the fade raises the opacity from here.
    node.opacity = 0;
    node.runAction(fadeIn(effectDuration));
  }
  return node;
};

/** A picture that fills the screen. */
export const createPicture = (step: StoryStep): Node => {
  const node = mgrDirector.createSpriteNode(step.imgPaths?.[0] ?? '');
  node.getComponent(Sprite)!.beyond = ['top', 'right', 'bottom', 'left'];
  return place(node, step);
};

export const createText = (step: StoryStep): Node => {
  const { texts, fontSize, colorAndOutline, efffect, effectDuration } = step;
  const node = new Node('text');
  node.setAnchorPoint(0, 0.5);
  const label = node.addComponent(Label);
  label.fontSize = fontSize || FONT_SIZE;
  // Either colour may be missing: the node then keeps its default colour, or gets no outline.
  const [color, outline] = colorAndOutline ?? [];
  if (color) node.color = Color.hex(color);
  if (outline) Object.assign(node.addComponent(LabelOutline), { color: outline, width: OUTLINE });
  const text = texts?.[0] ?? '';
  // Here `effectDuration` sets the pace of the typing, and 0 or a missing value falls back to 0.1.
  if (efffect === StoryEffect.oneByOne) mgrEffect.wordForWordShow(label, text, effectDuration || TYPING_TIME);
  else label.string = text;
  return place(node, step);
};
