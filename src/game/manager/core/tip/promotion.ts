import { TouchBlocker } from '#engine/input/TouchBlocker';
import type { Point } from '#engine/math';
import type { ComponentType, Node } from '#engine/scene/Node';
import { ScleableButton } from '#zuframework/component/ScleableButton';
import type { ViewBase } from '#zuframework/view/ViewBase';
import { mgrChannel } from '../mgrChannel';
import { mgrDirector } from '../mgrDirector';
import type { ItemId } from '../mgrPlayer';
import { mgrSdk } from '../mgrSdk';
import { corePorts } from '../ports';

const ORIGIN: Point = { x: 0, y: 0 };
const STRIP_HEIGHT = 112;

/** Whether a strip at that height would cover no visible component of the kind. Those as high as the screen don't count. */
const isFree = (parent: Node, y: number, kind: ComponentType): boolean =>
  parent.getComponentsInChildren(kind).every(({ node }) => {
    const box = node.worldBox();
    const [bottom, top] = [box.y, box.y + box.height].map((edge) => parent.toLocal({ x: box.x, y: edge }).y);
    const bSeen = node.activeInScene && box.height < mgrDirector.height;
    return !bSeen || bottom! >= y + STRIP_HEIGHT || top! <= y;
  });

const add = (view: ViewBase | null, parent: Node, { x, y }: Point): ViewBase | null => {
  if (!view) return null;
  parent.addChild(view);
  view.setPosition(x, y);
  return view;
};

/** A game that is promoted here; its index is the host's name for it. */
export interface PromotedGame {
  index: string;
  url: string;
  /** What the player gets for trying it. The host tells when she has. */
  rewards?: [itemId: ItemId, amount: number][];
  bReceived?: boolean;
  appName?: string;
}

/** The host's answer to `ask`. All views that show other games hear it. */
export interface PromotedGames {
  type?: 'single' | 'list' | 'reward';
  jumpInfo: PromotedGame[];
}

/** Shows other games where the channel allows it. */
export const promotion = {
  /** This game's own name in the host's lists: a setting of the deployment. */
  crossPromotionKey: '',

  ask(type: 'single' | 'list' | 'reward'): void {
    mgrSdk.openJump(this.crossPromotionKey, type);
  },

  addHudNode(parent: Node): void {
    if (!mgrChannel.canGameInterPush1()) return;
    const bCircle = String(mgrSdk.getCopByKey('b_jump_other_game_style')) === '1';
    add(mgrDirector.createView(bCircle ? 'vHudJumpGameNodeCircle' : 'vHudJumpGameNode'), parent, ORIGIN);
  },

  /**
   * Adds a strip along the lower edge, above the place of the banner. If it would cover a panel or a button there, it takes
   * the banner's place while that is free. It never covers a button, so add it after all buttons are in place.
   */
  addStrip(parent: Node, offset: Point, bIgnoreBanner: boolean): ViewBase | null {
    if (!mgrChannel.canGameInterPush3()) return null;
    const banner = corePorts.banner();
    const aboveBanner = bIgnoreBanner ? 0 : banner.height;
    const places = (banner.bShown ? [aboveBanner] : [aboveBanner, 0])
      .map((height) => -mgrDirector.height / 2 + height + offset.y)
      .filter((place) => isFree(parent, place, ScleableButton));
    const y = places.find((place) => isFree(parent, place, TouchBlocker)) ?? places[0];
    return y === undefined
      ? null
      : add(mgrDirector.createView('vJumpOtherGameBannerItem'), parent, { x: offset.x, y });
  },

  addVerticalStrip(parent: Node, at: Point): ViewBase | null {
    return mgrChannel.canGameInterPush3()
      ? add(mgrDirector.createView('vJumpOtherGameBannerItemVertical'), parent, at)
      : null;
  },
};
