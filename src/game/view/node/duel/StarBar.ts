import type { Node } from '#engine/scene/Node';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const STARS = 5;

/** Five stars in their places, lit from the left. */
export abstract class StarBar extends withPrefab(ViewBase, [
  'node/vPkMirrorActivityLevelBar',
  'node/vPkMirrorLevelBar',
]) {
  static override waits = ['setLevel'];

  setLevel(lit = 0): void {
    for (let i = 0; i < STARS; i++) this.getStarBrightNode(i).active = i < lit;
  }

  /** Counts from 0. The nodes exist once the bar has loaded. */
  getStarBrightNode(i: number): Node {
    return this[`nodeBrightStart${i + 1}` as 'nodeBrightStart1'];
  }
  getStarGreyNode(i: number): Node {
    return this[`nodeGreyStart${i + 1}` as 'nodeGreyStart1'];
  }
}
