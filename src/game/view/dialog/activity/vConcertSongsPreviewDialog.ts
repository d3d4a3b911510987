import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { type SongRow, vConcertSongPreviewItem } from '#game/view/node/activity/vConcertSongPreviewItem';
import { DialogBase } from '#zuframework/view/DialogBase';
import { ReuseLayouterVGrid } from '#zuframework/view/list/layouters';
import { ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';

const SHOWN = 7401;
const CELL = { width: 172, height: 200, gap: 8 };
const COLUMNS = 3;

/** All songs there are. */
export class vConcertSongsPreviewDialog extends withPrefab(DialogBase, 'dialog/vConcertSongsPreviewDialog') {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    mgrStatics.statisCommonEvent(SHOWN);
    const { width, height } = this.nodeSongsList;
    const list = new ReuseList<SongRow>()
      .setLayouter(
        new ReuseLayouterVGrid()
          .setCellSize(CELL.width, CELL.height)
          .setCols(COLUMNS)
          .setGap(CELL.gap, CELL.gap),
      )
      .setCreator((cell) => {
        cell.item = new vConcertSongPreviewItem();
        cell.addChild(cell.item);
      })
      .setSetter((cell, song) => cell.item.fillData(song));
    list.setContentSize(width, height);
    list.setAnchorPoint(0.5, 0.5);
    this.nodeSongsList.addChild(list);
    list.setDatas(mgrCfg.getDbAndSortByField('songs_db', 'id'));
  }
}
