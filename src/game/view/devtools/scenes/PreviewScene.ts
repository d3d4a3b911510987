import { Color } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import { mgrPool } from '#game/manager/core/mgrPool';
import { DebugMenu, type DebugMenuEntry } from '#game/view/dialog/dev/DebugMenu';
import { DialogBase } from '#zuframework/view/DialogBase';
import { LayerColor } from '#zuframework/view/LayerColor';
import { withPrefab } from '#zuframework/view/withPrefab';
import { DebugMouseControlNode } from './DebugMouseControlNode';
import { rowText, type TestRow } from './rows';

const ORIGIN = new Color(255, 0, 0);
/** The mouse moves the preview only within this square; the rest belongs to the list beneath. */
const PREVIEW_SIZE = 300;

const TOOL = { width: 250, height: 50, gap: 4 };
const TOOLS = { right: 260, top: 60 };

/** The tools of a test scene hang at the upper right, in further columns where the canvas is too low for one. */
export const addTools = (scene: Node, entries: readonly DebugMenuEntry[]): void => {
  const { width, height, gap } = TOOL;
  const rows = Math.floor((scene.height - TOOLS.top - gap) / (height + gap));
  for (let first = 0; first < entries.length; first += rows) {
    const menu = new DebugMenu(entries.slice(first, first + rows), width, height, gap);
    const column = first / rows;
    menu.setPosition(
      scene.width / 2 - TOOLS.right - column * (width + 3 * gap),
      scene.height / 2 - TOOLS.top,
    );
    scene.addChild(menu);
  }
};

/** Scenes that show one thing before a list or a gallery. */
export abstract class PreviewScene extends withPrefab(DialogBase, [
  '_devtest/TestAnimNode',
  '_devtest/TestAvatar',
  '_devtest/TestParticle',
  '_devtest/TestPd',
  '_devtest/TestSpine',
]) {
  readonly nodeUIRoot = new DebugMouseControlNode();
  /** Comes from a pool and goes back there. */
  preview: Node | null = null;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    const origin = new LayerColor(ORIGIN);
    origin.setContentSize(4, 4);
    this.nodeUIRoot.addChild(origin, 2);
    this.nodeUIRoot.setPosition(0, -this.height / 4);
    this.addChild(this.nodeUIRoot);
    this.buildUi();
  }

  abstract buildUi(): void;

  showPreview(row: TestRow, node: Node | null): void {
    this.labelTitle.string = rowText(row);
    this.dropPreview();
    if (!node) return;
    this.preview = node;
    this.nodeUIRoot.addChild(node);
    this.nodeUIRoot.setContentSize(PREVIEW_SIZE, PREVIEW_SIZE);
  }

  dropPreview(): void {
    const node = this.preview;
    this.preview = null;
    this.nodeUIRoot.setContentSize(0, 0);
    if (!node?.isValid) return;
    node.removeFromParent();
    mgrPool.put(node);
  }

  override onDestroy(): void {
    super.onDestroy();
    this.dropPreview();
  }
}
