/*
 * Dresses the cover for a change of screens with a picture, a random tip and icons that light up
 * with the progress. When the screen is covered, the name of the target view selects one of five
 * picture nodes, and the tip is drawn anew. Progress arrives separately as a fraction and touches
 * the icons alone.
 */
import { repeatForever, rotateBy } from '#engine/action';
import { Label } from '#engine/ui/Label';
import { Sprite } from '#engine/ui/Sprite';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { Tools } from '#zuframework/utils/Tools';
import { withPrefab } from '#zuframework/view/withPrefab';
import { WarpCover } from './WarpCover';

const DEFAULT_FLAG = 'nodeRoomFlag';
const FLAGS = {
  nodePkmirrorFlag: '2d/loadingbig/img_to_pk',
  nodeRoomFlag: '2d/loadingbig/img_to_room',
  nodeSgameFlag: '2d/loadingbig/img_to_sgame',
  nodePvpFlag: '2d/loadingbig/img_to_pvp',
  nodeSuitFlag: '2d/loadingbig/img_to_suit',
} as const;
type Flag = keyof typeof FLAGS;

const FLAG_OF_VIEW: Record<string, Flag> = {
  vPkMirrorDialog: 'nodePkmirrorFlag',
  vPkMirrorRoomDialog: 'nodePkmirrorFlag',
  vRoomDialog: 'nodeRoomFlag',
  vSmallGameMainDialog: 'nodeSgameFlag',
  vSmallGameBoxDialog: 'nodeSgameFlag',
  vSmallGameGourdDialog: 'nodeSgameFlag',
  vPvpPkDialog: 'nodePvpFlag',
  vHudRankDialog: 'nodePvpFlag',
  vSubjectSuitDressCategoryDialog: 'nodeSuitFlag',
  vSubjectSuitDressDialog: 'nodeSuitFlag',
};

/** The progress from which each of the icons shows. */
const ICONS_FROM = [0, 0.1, 0.25, 0.45, 0.7, 0.9];
const ICON_TURN_TIME = 5;

/** Hides the change of screens behind a picture of the place that the player goes to. */
export class vWarpSceneNode extends withPrefab(WarpCover, 'node/vWarpSceneNode') {
  readonly MIN_WAIT_GAP = 0.5;
  readonly BLOCK_AFTER = 0.5;

  protected override onCovered(): void {
    this.nodeBottomTips.active = true;
    this.refreshTipWord();
    // Views outside the table, and a context without a view name, get the room picture.
    const chosen = FLAG_OF_VIEW[this.context.viewName ?? ''] ?? DEFAULT_FLAG;
    // the last picture stays until this one is there
    this[chosen].getComponent(Sprite)!.loadSpriteFrameAndKeepSize(FLAGS[chosen], () => {
      for (const flag of Object.keys(FLAGS) as Flag[]) this[flag].opacity = flag === chosen ? 255 : 0;
    });
  }

  protected override onUncovered(): void {
    this.nodeBottomTips.active = false;
  }

  protected override showLoading(bLoading: boolean): void {
    this.nodeLoadPerformance.active = bLoading;
  }

  refreshTipWord(): void {
    const label = this.nodeLabelTips.getComponent(Label);
    const tips = mgrCfg.getDb('warp_tip_db');
    // The index can't fall below 0: draws of 0 and 1 both give the first tip. Without tips the
    // label keeps its text.
    if (label && tips?.length) label.string = tips[Math.max(Tools.random(tips.length) - 1, 0)]!.word;
  }

  updateProgressByPercent(fraction: number): void {
    // The thresholds pair with the nodes by position, the first with nodeProgressIcon1. At 0.5 the
    // first four icons are lit, as 0.45 is reached and 0.7 is not.
    ICONS_FROM.forEach((from, i) => {
      const icon = this[`nodeProgressIcon${i + 1}` as 'nodeProgressIcon1'];
      icon.opacity = fraction >= from ? 255 : 0;
      // An icon that turns already is left alone; a further rotation at each update would add to
      // its speed.
      if (!icon.getNumberOfRunningActions()) icon.runAction(repeatForever(rotateBy(ICON_TURN_TIME, 360)));
    });
  }
}
