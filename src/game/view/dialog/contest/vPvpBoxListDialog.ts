import { ease, moveTo } from '#engine/action';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { E_PLAYER_BOX_STATE, mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import type { PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { vPvpBoxListItem } from '#game/view/node/contest/vPvpBoxListItem';
import { Timer } from '#zuframework/utils/Timer';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { withPrefab } from '#zuframework/view/withPrefab';
import { boxHolders } from './boxHolders';
import { ContestScreen } from './ContestScreen';
import { offerRecording } from './offerRecording';

const SOUNDS = [9, 712];
const SLIDE = { from: -500, to: -280, time: 0.8 };
/**
 * The rooms in the design: their upper edge, the height from there to the foot, and how far below the edge their node lies.
 */
const ROOMS = { top: 180, height: 844, pivot: 612 };

/** The player's own shows: six live rooms, and the gifts that they have brought this week. */
export class vPvpBoxListDialog extends withPrefab(ContestScreen, 'dialog/vPvpBoxListDialog') {
  declare context: Context & { fOnClickClose?: () => void };
  protected override readonly initDelay = 0.1;

  boxItemArr: vPvpBoxListItem[] = [];
  refreshTimer: Timer | null = null;
  /** Runs while leaving waits for the recorder. */
  #leaving: Timer | null = null;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    mgrStatics.statisCommonEvent(100305, [1]);
    for (const id of SOUNDS) mgrSound.play(id);
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    mgrVideoRecorder.startRecordGameVideo();
  }

  onLoadedInit(): void {
    const { nodeContent } = this;
    nodeContent.y = SLIDE.from;
    const way = moveTo(SLIDE.time, { x: nodeContent.x, y: this.#fitRooms() }).easing(ease.backOut());
    nodeContent.runAction(way);
    this.fillData();
    this.refreshTimer = Timer.callLoop(1, () => this.refreshRank(), this);
  }

  /** Makes the rooms smaller when a banner takes some of their height. Returns where their node comes to rest. */
  #fitRooms(): number {
    const { height } = this.nodeLayoutContent;
    const scale = (height - ROOMS.top) / ROOMS.height;
    if (scale >= 1) return SLIDE.to;
    this.nodeContent.scale = scale;
    return height / 2 - ROOMS.top - ROOMS.pivot * scale;
  }

  fillData(): void {
    mgrOfflinePvp.refreshBoxState();
    const playerData = this.refreshRank();
    const fOnClick = (index: number) => this.onClickBox(index);
    this.boxItemArr = boxHolders(this).map((holder, i) =>
      holder.addChild(vPvpBoxListItem.with({ index: i + 1, playerData, fOnClick })),
    );
  }

  refreshRank(): PvpData | null {
    mgrOfflinePvp.refreshPlayerData();
    const player = mgrOfflinePvp.getPlayerData();
    this.labelCurRank.string = player?.rank ? `${player.rank}` : '未上榜';
    this.labelTotalGiftsNum.string = `${Math.max(0, player?.score ?? 0)}`;
    return player;
  }

  onClickBox(index: number): void {
    const state = mgrOfflinePvp.getBox(index)?.state;
    if (state === E_PLAYER_BOX_STATE.end) mgrOfflinePvp.receiveBoxReward(index);
    if (state !== E_PLAYER_BOX_STATE.ready) return;
    this.#leave(() => {
      mgrStatics.statisCommonEvent(7010);
      mgrStage.beginPvp({ pvpBoxIndex: index });
    });
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick()) return;
    this.context.fOnClickClose?.();
    this.#leave(() => mgrDirector.warpDialogWithEffect('vPvpListDialog'));
  }

  /** Leaves for another screen. If the player chooses twice, the last choice counts. */
  #leave(goOn: () => void): void {
    this.#leaving?.stop();
    // empty rooms are nothing to share
    if (mgrOfflinePvp.hasShow()) this.#leaving = offerRecording(this, goOn);
    else goOn();
  }
}
