import type { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';
import { Material } from '#engine/ui/material';
import { Sprite } from '#engine/ui/Sprite';
import { Manager } from '#zuframework/manager/Manager';

const paint = (component: Component, name: 'grey' | 'normal'): void => {
  if (component instanceof Sprite || component instanceof Label) component.setMaterial(0, new Material(name));
};

/** Paints pictures and texts grey while they can't be used. */
export class mgrShader extends Manager {
  static setGray(component: Component): void {
    paint(component, 'grey');
  }

  static setNormal(component: Component): void {
    paint(component, 'normal');
  }

  /** The node with all pictures and texts in it, such as a button. */
  static setAllGray(node: Node, bGray: boolean): void {
    for (const part of [...node.getComponentsInChildren(Sprite), ...node.getComponentsInChildren(Label)])
      paint(part, bGray ? 'grey' : 'normal');
  }
}
