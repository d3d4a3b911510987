import type { Node } from '../../../../../engine/scene/Node';
import { mgrChannel } from '../../../../manager/core/mgrChannel';
import { mgrDirector } from '../../../../manager/core/mgrDirector';
import type { vHudDialog } from '../vHudDialog';
import { SideDrawer } from './SideDrawer';

type Mode = 'right' | 'left' | 'down' | 'up';

/** One after another from the group's own place; hidden ones leave no hole. */
const layoutDoors = (group: Node, mode: Mode, gap = 0): void => {
  let last: Node | null = null;
  let at = 0;
  for (const door of group.children) {
    if (!door.active) continue;
    const across = mode === 'right' || mode === 'left';
    // those that go up fold one by one; others may pulse
    const high = (node: Node) => node.height * (mode === 'up' ? node.scaleY : 1);
    if (last) at += across ? last.width + gap : high(last) / 2 + gap + high(door) / 2;
    const place = mode === 'left' || mode === 'down' ? -at : at;
    door.setPosition(across ? place : door.x, across ? door.y : place);
    last = door;
  }
};

const countOf = (group: Node): number => group.children.filter((door) => door.active).length;

const SERVICE = { width: 64, step: 66 };
const STRIP = { end: 24, longest: 552 };

/** The host's services, and under them a strip as long as they are. Nine of them stand closer. */
const layServices = (strip: Node, services: Node): void => {
  const count = countOf(services);
  const step = Math.min(SERVICE.step, (STRIP.longest - STRIP.end) / count);
  layoutDoors(services, 'right', step - SERVICE.width);
  strip.active = count > 0;
  const left = strip.x - strip.width / 2;
  strip.setContentSize(STRIP.end + step * count, strip.height);
  strip.x = left + strip.width / 2;
};

/** The ways to play share the width of the dock. */
const spreadOverDock = (doors: readonly Node[], width: number): void => {
  const open = doors.filter((door) => door.active);
  for (const [n, door] of open.entries())
    door.x = door.parent!.toLocal({ x: ((n + 0.5) / open.length) * width, y: 0 }).x;
};

/** Many doors make room for one another. */
const FOLDED = 0.87;
const FULL_COLUMN = 5;

const fold = (hud: vHudDialog): void => {
  const columns = [hud.nodeRightTopContent, hud.nodeLeftToRightTop2Content];
  const bFolded =
    countOf(hud.nodeLeftToRightTopContent) > 0 || columns.some((column) => countOf(column) >= FULL_COLUMN);
  const groups = [hud.nodeFoldLeft, hud.nodeFoldRight, hud.nodeFoldSeason, hud.nodeFoldCard];
  // the yellow button keeps its size
  const doors = [hud.buttonFreeDress.node, hud.buttonSmallGame.node];
  for (const node of [...groups, ...doors]) node.scale = bFolded ? FOLDED : 1;
};

/** Above the season, or in its place when there is none. */
const CARDS = { above: 110, alone: 10 };
const places = new WeakMap<Node, number>();

/** It floats up and down around its place. */
const moveCards = (cards: Node, place: number): void => {
  cards.y += place - (places.get(cards) ?? cards.y);
  places.set(cards, place);
};

/** Groups and places that show while anything is in them. */
export const showGroups = (hud: vHudDialog): void => {
  hud.nodeFindedMe.active = countOf(hud.nodeFindedMe) > 0;
  const bOneGame = mgrChannel.canGameInterPush1();
  hud.nodeJumpGame1.active = bOneGame;
  if (bOneGame && !hud.nodeJumpGame1.childrenCount)
    hud.nodeJumpGame1.addChild(mgrDirector.createView('vHudJumpGameNode')!);
  if (hud.buttonJumpOtherGame2.node.active) hud.sideDrawer ??= new SideDrawer(hud);
  hud.nodeChannelRecommend.active = mgrChannel._isSupportRecommendationBtn;
  hud.nodeChannelRecommendAndJumpGame1.active = countOf(hud.nodeChannelRecommendAndJumpGame1) > 0;
};

export const layoutGroups = (hud: vHudDialog): void => {
  fold(hud);
  layoutDoors(hud.nodeLeftTop, 'down', 2);
  layoutDoors(hud.nodeRightTopContent, 'down');
  layoutDoors(hud.nodeRightDown, 'up', 2);
  layoutDoors(hud.nodeLeftToRightTop2Content, 'down', 2);
  layServices(hud.nodeStrip, hud.nodeLeftToRightTopContent);
  const bSeason = hud.buttonJigsaw.node.active || hud.buttonHalloween.node.active;
  moveCards(hud.buttonCardLottery.node, bSeason ? CARDS.above : CARDS.alone);
  const ways = [
    hud.buttonDailyQuest,
    hud.buttonPvp,
    hud.buttonSuit,
    hud.buttonPkMirror,
    hud.buttonPkMirrorActivity,
    hud.buttonConcert,
  ];
  spreadOverDock(
    ways.map(({ node }) => node),
    hud.width,
  );
};
