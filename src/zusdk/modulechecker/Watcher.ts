import { Component } from '#engine/scene/Component';

/** Tells when its node goes, for whatever reason. */
export class Watcher extends Component {
  onGone: (() => void) | null = null;

  override onDestroy(): void {
    this.onGone?.();
  }
}
