import type { Point } from '../../../../engine/math';
import type { Node } from '../../../../engine/scene/Node';
import type { ViewBase } from '../../../../zuframework/view/ViewBase';
import { mgrAd } from '../../ad/mgrAd';
import { mgrChannel } from '../mgrChannel';
import { mgrDirector } from '../mgrDirector';
import { mgrSdk } from '../mgrSdk';

const ORIGIN: Point = { x: 0, y: 0 };

const addView = (name: string, parent: Node, { x, y }: Point): ViewBase | null => {
  const view = mgrDirector.createView(name);
  if (!view) return null;
  parent.addChild(view);
  view.setPosition(x, y);
  return view;
};

/** A game that is promoted here; its index is the host's name for it. */
export interface PromotedGame {
  index: string;
  url: string;
}

/** The host's answer to `ask`, heard by everybody who shows other games. */
export interface PromotedGames {
  type?: 'single' | 'list' | 'reward';
  jumpInfo: (PromotedGame | null)[];
}

/** Where the channel lets other games be shown. */
export const promotion = {
  /** This game's own name in the host's lists: a setting of the deployment. */
  crossPromotionKey: '',

  ask(type: 'single' | 'list' | 'reward'): void {
    mgrSdk.openJump(this.crossPromotionKey, type);
  },

  addHudNode(parent: Node): void {
    if (!mgrChannel.canGameInterPush1()) return;
    const bCircle = String(mgrSdk.getCopByKey('b_jump_other_game_style')) === '1';
    addView(bCircle ? 'vHudJumpGameNodeCircle' : 'vHudJumpGameNode', parent, ORIGIN);
  },

  /** Along the lower edge, above the banner. */
  addStrip(parent: Node, offset: Point, bIgnoreBanner: boolean): ViewBase | null {
    if (!mgrChannel.canGameInterPush3()) return null;
    const banner = bIgnoreBanner ? 0 : mgrAd.getBannerHeight();
    const y = -mgrDirector.height / 2 + banner + offset.y;
    return addView('vJumpOtherGameBannerItem', parent, { x: offset.x, y });
  },

  addVerticalStrip(parent: Node, at: Point): ViewBase | null {
    return mgrChannel.canGameInterPush3() ? addView('vJumpOtherGameBannerItemVertical', parent, at) : null;
  },
};
