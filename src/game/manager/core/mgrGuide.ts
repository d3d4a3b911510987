import type { Node } from '../../../engine/scene/Node';
import { Manager } from '../../../zuframework/manager/Manager';

export class mgrGuide extends Manager {
  static registerGuideNode(_name: string, _node: Node): void {}

  /** Switches the tutorials off until the next start. */
  static _debugCancelDebug(): void {}
}
