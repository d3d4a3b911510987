import { Color, type Size } from '#engine/math';
import { Layout } from '#engine/ui/Layout';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { LayerColor } from '#zuframework/view/LayerColor';
import { ReuseLayouterVGrid } from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { type ReuseCell, ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';
import { plainLabel, showPress } from './plainLabel';

export interface PickerContext<Entry = any> extends Context {
  title: string;
  /** Unless `cellCreator` and `cellSetter` are given, each entry has a `text` and a `value`. */
  conf: Entry[];
  /** Gets the `value` of the chosen entry; then the dialog closes. */
  callback?: (value: any) => void;
  customSize?: Size;
  /** A side that is 0 or missing keeps its usual length. */
  customCellSize?: Partial<Size>;
  /** Builds the caller's own kind of cell, which has to hear its touches itself. */
  cellCreator?: (cell: ReuseCell<Entry>, dialog: vDebugPickerDialog) => void;
  cellSetter?: (cell: ReuseCell<Entry>, entry: Entry, dialog: vDebugPickerDialog) => void;
  bEnableShadowClose?: boolean;
}

const CELL = { width: 300, height: 50 };
const CELL_COLOR = new Color(0, 0, 0, 63);
/** Above the title and below the list, together. */
const MARGIN = 20;

/** Choose one of a list. With cells of the caller's own it becomes a gallery. */
export class vDebugPickerDialog extends withPrefab(DialogBase, 'dialog/vDebugPickerDialog', {
  CC_layoutList: Layout,
}) {
  declare context: PickerContext;
  list: ReuseList | null = null;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { customSize, bEnableShadowClose } = this.context;
    if (customSize) {
      this.setContentSize(customSize.width, customSize.height);
      this.nodeResource!.setContentSize(customSize.width, customSize.height);
    }
    this.buildUi();
    this.nodeResource!.getComponent(Layout)!.updateLayout();
    this.setClickShadowClose(bEnableShadowClose === true);
  }

  buildUi(): void {
    const { title, conf, customSize, customCellSize, cellCreator, cellSetter } = this.context;
    this.labelTitle.string = title;
    const width = customCellSize?.width || CELL.width;
    const height = customCellSize?.height || CELL.height;
    const cols = customSize ? Math.max(Math.floor(customSize.width / width), 1) : 1;
    const list = new ReuseList()
      .setLayouter(new ReuseLayouterVGrid().setCellSize(width, height).setCols(cols).setGap(6, 2))
      .setCreator((cell) => (cellCreator ? cellCreator(cell, this) : this.#fillCell(cell)))
      .setSetter((cell, entry) => {
        if (cellSetter) cellSetter(cell, entry, this);
        else cell.name = cell.label.string = entry.text;
      });
    const area = this.layoutList.node;
    const room = this.nodeResource!;
    area.setContentSize(room.width, room.height - this.labelTitle.node.height - MARGIN);
    this.list = listIn(area, list).setDatas(conf);
  }

  #fillCell(cell: ReuseCell): void {
    const back = new LayerColor(CELL_COLOR);
    back.setContentSize(cell.width, cell.height);
    cell.addChild(back);
    const label = plainLabel(cell.width, cell.height);
    cell.label = label;
    cell.addChild(label.node);
    Tools.registerTouchHandler(cell, (event) => this.#onTouchCell(cell, event));
  }

  #onTouchCell(cell: ReuseCell, event: TouchLike): void {
    showPress(cell.label, event);
    // a list that scrolls cancels the touches of its cells
    if (event.name !== 'ended' || !event.isClick()) return;
    console.log('vDebugPickerDialog', cell.data.text);
    const { callback } = this.context;
    if (typeof callback !== 'function') return;
    callback(cell.data.value);
    this.closeDialog(true);
  }
}
