import { Component } from '../scene/Component';
import { registerComponents } from '../scene/registry';

/** Takes every touch that reaches its node; neither what lies beneath nor the ancestors hear of it. */
export class TouchBlocker extends Component {
  static override unique = true;
}

registerComponents({ TouchBlocker });
