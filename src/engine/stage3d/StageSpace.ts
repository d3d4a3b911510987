import { Component } from '../scene/Component';
import type { Node } from '../scene/Node';

/** Its node's children stand in space: models as solids, all others as flat figures that face the screen. */
export class StageSpace extends Component {
  static override unique = true;

  override attach(node: Node): void {
    super.attach(node);
    node.isSpace = true;
  }
}
