/*
 * Lists the plots of `plot_db` under the first words of their talk and opens the plot dialog for
 * the one that is clicked. The clicked row is kept in `selectedPlot`, which decides the highlight
 * and the title. Stories take another way: a button opens a picker over `story_db`, whose choice
 * opens the story dialog.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlot } from '#game/manager/dress/mgrPlot';
import { vDebugPickerDialog } from '#game/view/dialog/dev/vDebugPickerDialog';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';
import { newRowList } from '../editor/rowList';
import { addTools } from './PreviewScene';
import { ROW_HEIGHT, rowsOf, rowText, type TestRow } from './rows';

/** The talks that lead to new features, and the stories before stages. */
export class TestPlot extends withPrefab(DialogBase, '_devtest/TestPlot') {
  selectedPlot: TestRow | null = null;
  #list: ReuseList<TestRow> = null!;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    // Line breaks are taken out so that the text stays on one line of the list. A plot without any
    // talk gets no name, and `rowText` then shows its id alone.
    const plots = rowsOf('plot_db').map((row) => ({
      ...row,
      name: mgrPlot.getPlotTalk(Number(row.id))[0]?.talkContent.replaceAll('\n', ''),
    }));
    this.#list = newRowList(this.layoutList, {
      width: this.layoutList.width,
      height: ROW_HEIGHT,
      text: rowText,
      isChosen: ({ id }) => id === this.selectedPlot?.id,
      choose: (plot) => this.onSelectPlot(plot),
    }).setDatas(plots);
    addTools(this, [['story', () => this.#pickStory()]]);
  }

  onSelectPlot(plot: TestRow): void {
    this.selectedPlot = plot;
    this.labelTitle.string = rowText(plot);
    this.#list.refreshActiveCells();
    // Row ids may be strings, while the dialog is given a number.
    mgrDirector.openDialog('vPlotDialog', { plotId: Number(plot.id) });
  }

  #pickStory(): void {
    vDebugPickerDialog
      .with({
        title: 'story',
        conf: rowsOf('story_db').map(({ id }) => ({ text: `${id}`, value: id })),
        callback: (storyId: number) => mgrDirector.openDialog('vStoryDialog', { storyId }),
        bEnableShadowClose: true,
      })
      .openDialog(true);
  }
}
