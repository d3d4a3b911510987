import type { AdEventId } from '#content';
import { type AdEventPayload, mgrAd } from '#game/manager/ad/mgrAd';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { type PromotedGame, type PromotedGames, promotion } from '#game/manager/core/tip/promotion';
import { vWelfareItem, type WelfareEntry } from '#game/view/node/shop/vWelfareItem';
import { Timer } from '#zuframework/utils/Timer';
import { DialogBase } from '#zuframework/view/DialogBase';
import { ReuseLayouterVGrid } from '#zuframework/view/list/layouters';
import { listIn } from '#zuframework/view/list/listIn';
import { ReuseList } from '#zuframework/view/list/ReuseList';
import { withPrefab } from '#zuframework/view/withPrefab';

const VIDEO: AdEventId = 'video_welfare_free_rmb_name';
/** Always the same one, so that a finger may rest on it while the list is filled anew. */
const VIDEO_ENTRY: WelfareEntry = { adEventId: VIDEO };
const TYPE = 'reward';
/** Seconds in which a host names its games, if it has any. */
const ANSWER_TIME = 1;
const CELL = { width: 100, height: 120, columns: 3, gap: 20, margin: 10 };

/** Diamonds for a video and for trying other games. */
export class vWelfareDialog extends withPrefab(DialogBase, 'dialog/vWelfareDialog') {
  #list!: ReuseList<WelfareEntry>;
  #games: readonly PromotedGame[] = [];

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    mgrStatics.statisCommonEvent(mgrStatics.ENTERED, [16]);
    this.#list = listIn(this.nodeList, this.#createList());
    this.registerListeners({
      MSG_DAY_CHANGED: this.#ask,
      MSG_SDK_OPEN_JUMP_RESULT: this.onMsgSdkOpenJumpResult,
      MSG_SDK_JUMP_OTHER_GAME_REWARD_RESULT: this.onMsgSdkJumpOtherGameRewardResult,
      MSG_AD_EVENT_SUCCESSD: this.onMsgAdEventSuccessd,
    });
    this.#ask();
    Timer.callLater(ANSWER_TIME, () => this.#list.datas.length || mgrAd.tellWhyNoVideo(VIDEO), this);
  }

  #createList(): ReuseList<WelfareEntry> {
    const { width, height, columns, gap, margin } = CELL;
    const layouter = new ReuseLayouterVGrid()
      .setCellSize(width, height)
      .setCols(columns)
      .setGap(gap, gap)
      .setPending(margin);
    return new ReuseList<WelfareEntry>()
      .setLayouter(layouter)
      .setCreator((cell) => {
        cell.item = cell.addChild(new vWelfareItem());
      })
      .setSetter((cell, entry) => cell.item.fillData(entry));
  }

  /** A host without other games may never answer; the video is there all the same. */
  #ask(): void {
    this.#fill();
    promotion.ask(TYPE);
  }

  onMsgSdkOpenJumpResult({ type, jumpInfo }: PromotedGames): void {
    if (type !== TYPE) return;
    this.#games = jumpInfo;
    this.#fill();
  }

  #fill(): void {
    const bVideo = mgrAd.preCheckCanTriggerAdEvent(VIDEO) && mgrAd.getAdEventRemainCount(VIDEO) > 0;
    this.#list.setDatas([...(bVideo ? [VIDEO_ENTRY] : []), ...this.#games]);
  }

  /** Asks again, as the answer marks the game that was tried. */
  onMsgSdkJumpOtherGameRewardResult({ bSuccessful }: { bSuccessful: boolean }): void {
    if (bSuccessful) this.#ask();
  }

  /** The diamonds come with the event itself. */
  onMsgAdEventSuccessd({ adEventId }: AdEventPayload): void {
    if (adEventId === VIDEO) this.closeDialog();
  }
}
