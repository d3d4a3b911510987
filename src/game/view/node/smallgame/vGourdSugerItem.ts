/*
 * Draws a fruit by its sugerId and answers the questions a skewer game asks of it through the
 * Suger interface: whether it is hit, bad or leaving. The id lives in the context, and the picture
 * and isBad are both looked up from it.
 */
import type { Point } from '#engine/math';
import { CircleCollider } from '#engine/scene/colliders';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import type { Suger } from '#game/manager/smallgame/SkewerGame';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

interface SugerContext extends Context {
  sugerId: number;
  /** 1 or 2, and 0 on the skewer. */
  lineIndex: number;
}

/** A fruit that glides past or is on the skewer. */
export class vGourdSugerItem extends withPrefab(ViewBase, 'node/vGourdSugerItem') implements Suger {
  declare context: SugerContext;

  override onResourceLoaded(): void {
    this.#refresh();
  }

  isHited(points: readonly Point[]): boolean {
    // Without the node or its collider the answer is false, so nothing can hit the fruit yet.
    return !!this.nodeResource?.getComponent(CircleCollider)?.meets(points);
  }

  isBad(): boolean {
    return !!mgrCfg.get('game_gourd_suger_db', this.context.sugerId, 'bBad');
  }

  setSugerId(sugerId: number): void {
    this.context.sugerId = sugerId;
    // Before loading just the id is stored; onResourceLoaded draws it later.
    if (this.isResourceLoaded()) this.#refresh();
  }

  isLeaving(): boolean {
    // Any action running on this node counts as leaving.
    return this.getNumberOfRunningActions() > 0;
  }

  /**
   * Makes a used fruit visible again under a new id. It leaves x and running actions alone.
   */
  comeBack(sugerId: number): void {
    this.setSugerId(sugerId);
    this.y = 0;
    this.opacity = 255;
    this.active = true;
  }

  #refresh(): void {
    const icon = mgrCfg.get('game_gourd_suger_db', this.context.sugerId, 'icon');
    if (icon) this.spriteSuger.loadSpriteFrame(icon);
  }
}
