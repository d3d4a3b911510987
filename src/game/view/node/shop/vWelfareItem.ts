/*
 * Shows either a game to try or a video to watch in the same cell. fillData keeps the entry,
 * switches between the two buttons and resets the reward's animation; a game then gets its icon
 * and reward, while a video sets up the shared VideoOffer. Taps go to mgrSdk or to that offer.
 */
import type { AdEventId } from '#content';
import { repeatForever, scaleTo, sequence } from '#engine/action';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import type { PromotedGame } from '#game/manager/core/tip/promotion';
import type { TouchLike } from '#zuframework/utils/Tools';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

export type WelfareEntry = PromotedGame | { adEventId: AdEventId };

const PULSE_TIME = 0.3;

/** Another game, or a video. */
export class vWelfareItem extends withPrefab(ViewBase, 'node/vWelfareItem ') {
  static viewName = 'vWelfareItem ';
  static override waits = ['fillData'];

  #entry!: WelfareEntry;
  readonly #video = this.addComponent(VideoOffer, (video) => {
    // the diamonds come with the ad event itself
    video.pay = () => {};
  });

  fillData(entry: WelfareEntry): void {
    this.#entry = entry;
    // The kind is told by the presence of adEventId, not by its value.
    const bVideo = 'adEventId' in entry;
    this.buttonGame.node.active = !bVideo;
    this.buttonVideo.node.active = bVideo;
    // a reused cell may still move
    this.nodeReward.stopAllActions();
    // Stopping a pulse halfway leaves the node at the size it had reached, say 1.05, so it is put
    // back to 1.
    this.nodeReward.setScale(1);
    if (!bVideo) {
      this.#showGame(entry);
      return;
    }
    this.#video.adEventId = entry.adEventId;
    this.#video.look = { mark: this.nodeAdFlag };
    this.#video.dress();
  }

  #showGame({ url, rewards, bReceived }: PromotedGame): void {
    // Cleared so that a reused cell doesn't show the last game's icon while the new one loads.
    this.spriteIcon.spriteFrame = null;
    this.spriteIcon.loadSpriteFrameAndKeepSize(url);
    const [reward] = rewards ?? [];
    this.nodeReceived.active = !!bReceived;
    // Just the first reward is shown, and none once it has been received.
    this.nodeReward.active = !!reward && !bReceived;
    if (!this.nodeReward.active) return;
    const [itemId, amount] = reward!;
    this.spriteReward.loadSpriteFrame(mgrPlayer.getIcon(itemId));
    this.labelReward.string = `×${amount}`;
    // Four steps of 0.3 seconds make a loop of 1.2 seconds. It ends at scale 1, where the next one
    // starts, so the pulse doesn't jump.
    const steps = [1.1, 1, 0.9, 1].map((scale) => scaleTo(PULSE_TIME, scale));
    this.nodeReward.runAction(repeatForever(sequence(...steps)));
  }

  /** The host tells later whether it was tried for long enough. */
  onTouchButtonGame(event: TouchLike): void {
    // The check for index also narrows the entry to a game for the type checker.
    if (event.isClick() && 'index' in this.#entry) mgrSdk.jumpOtherGame(this.#entry.index, 'reward');
  }

  onTouchButtonVideo(event: TouchLike): void {
    if (event.isClick()) this.#video.ask();
  }
}
