import { Component } from '../scene/Component';
import { registerComponents } from '../scene/registry';

/** Swallows every touch on its node: neither nodes beneath it nor its ancestors get them. */
export class TouchBlocker extends Component {
  static override unique = true;
}

registerComponents({ TouchBlocker });
