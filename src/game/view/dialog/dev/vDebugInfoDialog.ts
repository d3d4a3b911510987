/*
 * Builds a debug screen from four columns of menu buttons and a list of text lines. Once the
 * prefab is loaded, developer mode goes on and buildUi makes the menus, then the list, and has
 * fillData put the lines from debugInfo() into it. Menu entries are pairs of a caption and a
 * function; most of the functions come from testerCheats, while the two COP entries also refill
 * the list after their change.
 */
import { Color } from '#engine/math';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDebug } from '#game/manager/dev/mgrDebug';
import { DialogBase } from '#zuframework/view/DialogBase';
import { ReuseLayouterVBox } from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';
import { DebugMenu, type DebugMenuEntry } from './DebugMenu';
import { debugInfo } from './debugInfo';
import { plainLabel } from './plainLabel';
import * as cheats from './testerCheats';

interface Column {
  x: number;
  width: number;
  entries: DebugMenuEntry[];
}

const ROW = { height: 50, gap: 4 };
const TOP = -5;
const LINE = { height: 32, gap: 10, font: 16, color: Color.hex('#5B2A56') };

/** Cheats and facts for testers without a keyboard. The settings open it, for those who know how. */
export class vDebugInfoDialog extends withPrefab(DialogBase, 'dialog/vDebugInfoDialog') {
  reuseList: ReuseList<string> = null!;

  override isShadowEnabled(): boolean {
    return false;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    // whoever knows the way here may use the keys, too
    mgrDebug.bDeveloperMode = true;
    this.buildUi();
  }

  buildUi(): void {
    for (const { x, width, entries } of this.#columns()) {
      const menu = new DebugMenu(entries, width, ROW.height, ROW.gap);
      menu.setPosition(x, TOP);
      this.nodeMenu.addChild(menu);
    }
    // The list has to be built before it is filled: until #buildList has run, `reuseList` is null
    // in spite of its type.
    this.#buildList();
    this.fillData();
  }

  /**
   * Replaces the lines with what debugInfo() returns at this moment, so it can be called again
   * after a change.
   */
  fillData(): void {
    this.reuseList.setDatas(debugInfo());
  }

  #columns(): Column[] {
    // The list holds strings made earlier and does not follow the values behind them, so the
    // change has to come first and the refill after it.
    const withNewCop = (change: () => void) => () => {
      change();
      this.fillData();
    };
    // The x values are set by hand, not derived from the widths: 160 leaves 10 after the first
    // 150, and 460 leaves 20 after 320 + 120. Widening a column means moving those to its right.
    return [
      {
        x: 0,
        width: 150,
        entries: [
          ['关闭', () => this.closeDialog(true)],
          ['大R模式', cheats.getRich],
          ['分享打占上传', cheats.reportShares],
          ['获得一大笔钻石', cheats.getDiamonds],
        ],
      },
      {
        x: 160,
        width: 150,
        entries: [
          ['拥有全部部件', cheats.ownAllParts],
          ['使用测试Patch', cheats.chooseTestPatch],
          ['重置存档', cheats.resetSave],
          ['获得套装【秋月赋】', cheats.getSuit],
        ],
      },
      {
        x: 320,
        width: 120,
        entries: [
          ['debug → log', cheats.showDebugLog],
          ['unlock all', cheats.unlockAll],
          ['设置COP为测试值', withNewCop(() => mgrCop.debugProcessCopToDevtestValue())],
          ['设置COP为默认值', withNewCop(() => mgrCop.debugProcessCopToDefaultValue())],
        ],
      },
      { x: 460, width: 100, entries: [['镜像pk增加一颗星', cheats.getDuelStar]] },
    ];
  }

  #buildList(): void {
    const layouter = new ReuseLayouterVBox()
      .setCellSize(this.nodeInfo.width - 8, LINE.height)
      .setGap(LINE.gap)
      .setPending(10);
    const list = new ReuseList<string>()
      .setLayouter(layouter)
      .setCreator((cell) => {
        cell.label = plainLabel(cell.width, cell.height);
        // Overrides the 20 that plainLabel sets. At a line height of 16 two rows fit into a cell
        // 32 high, which gives a long text room to break once.
        cell.label.fontSize = cell.label.lineHeight = LINE.font;
        cell.label.horizontalAlign = 'left';
        cell.label.node.color = LINE.color;
        cell.addChild(cell.label.node);
      })
      .setSetter((cell, text) => {
        // Whatever differs from line to line belongs here, as the creator gets a cell but no text.
        cell.label.string = text;
      });
    this.reuseList = listIn(this.nodeInfo, list);
  }
}
