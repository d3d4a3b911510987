import { Component } from '../scene/Component';
import { registerComponents } from '../scene/registry';

/** Swallows every touch on its node: neither nodes beneath it nor its ancestors get them. */
export class TouchBlocker extends Component {
  static override unique = true;
}

/** Its node is on its way out, with all that is below it: a tap there does nothing, a drag passes through. */
export class Untouchable extends Component {}

registerComponents({ TouchBlocker });
