/*
 * Lists the rows of songs_db by id in a vertical grid. The list makes its cells through the
 * creator and fills them through the setter, so a cell can show different songs in turn.
 */
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { type SongRow, vConcertSongPreviewItem } from '#game/view/node/activity/vConcertSongPreviewItem';
import { DialogBase } from '#zuframework/view/DialogBase';
import { ReuseLayouterVGrid } from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';

const SHOWN = 7401;
/**
 * A row is 3 × 172 + 2 × 8 = 532 wide, counting the gaps between its three cells.
 */
const CELL = { width: 172, height: 200, gap: 8 };
const COLUMNS = 3;

/** All songs there are. */
export class vConcertSongsPreviewDialog extends withPrefab(DialogBase, 'dialog/vConcertSongsPreviewDialog') {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    mgrStatics.statisCommonEvent(SHOWN);
    const list = new ReuseList<SongRow>()
      .setLayouter(
        new ReuseLayouterVGrid()
          .setCellSize(CELL.width, CELL.height)
          .setCols(COLUMNS)
          .setGap(CELL.gap, CELL.gap),
      )
      .setCreator((cell) => {
        // Runs for a cell, not for a song: whatever depends on the song belongs in the setter,
        // which finds the item under `cell.item`.
        cell.item = cell.addChild(new vConcertSongPreviewItem());
      })
      .setSetter((cell, song) => cell.item.fillData(song));
    listIn(this.nodeSongsList, list).setDatas(mgrCfg.getDbAndSortByField('songs_db', 'id'));
  }
}
