import type { AdEventId } from '#content';
import { Component } from '#engine/scene/Component';
import type { Node } from '#engine/scene/Node';
import { DialogBase } from '#zuframework/view/DialogBase';
import { mgrChannel } from '../core/mgrChannel';
import { mgrStatics } from '../core/mgrStatics';
import { type Asker, VideoRequest, type Wish } from './events/VideoRequest';
import { mgrAd } from './mgrAd';

/** For the statistics of an offer. */
const SHOWN = 1;
const ACCEPTED = 2;

/** The nodes of an offer that some hosts change: the video icon, and "give up" in place of the close button. */
export interface VideoOfferLook {
  /** The icon that says "video". */
  mark?: Node;
  button?: Node;
  close?: Node;
  giveUp?: Node;
  /** Where the button moves to make room for "give up". */
  besideX?: number;
}

/**
 * Something that the player gets for a video. While she waits for one, she can't choose anything else. If it succeeds after
 * she has stopped waiting or the screen has closed, `pay` still runs. Without a `pay`, the next request needs no video.
 */
export class VideoOffer extends Component implements Asker {
  adEventId: AdEventId = '';
  look: VideoOfferLook = {};
  /** Gives the ticket, diamonds or reward; needs no screen. Returns false if that is no longer possible. */
  pay: ((wish: Wish) => unknown) | null = null;
  /**
   * Updates the screen. `bLate`: the player has stopped waiting, so nothing new should begin. Without a `pay` it also gives
   * what was asked for, and may return false like `pay`.
   */
  onPaid: (wish: Wish, bLate: boolean) => unknown = () => {};
  onRefused: (wish: Wish) => void = () => {};

  /** Shows the mark if the video is available now, and returns whether it is. */
  show(bWanted = true): boolean {
    const bShown = bWanted && mgrAd.preCheckCanTriggerAdEvent(this.adEventId);
    if (this.look.mark) this.look.mark.active = bShown;
    this.dress(bShown);
    return bShown;
  }

  /** Adapts the offer to the host: its video icon, and its way to refuse. */
  dress(bOffered = true): void {
    const { mark, button, close, giveUp, besideX } = this.look;
    mgrChannel.changeAdIcon(mark ?? null);
    const bGiveUp = bOffered && mgrChannel.isAdCloseBtn();
    if (giveUp) {
      // when the offer ends, the close button comes back
      if (close && (bOffered || giveUp.active)) close.active = !bGiveUp;
      giveUp.active = bGiveUp;
      if (button && bGiveUp && besideX !== undefined) button.x = besideX;
    }
  }

  /** Reports to the statistics that the offer is seen. `ask` reports that it is accepted. */
  report(): void {
    mgrStatics.statisVideoPointEvent(this.adEventId, SHOWN);
  }

  /** Asks for the video, even if the mark is hidden. */
  ask(wish: Wish = {}): void {
    if (mgrAd.isAwaitingVideo()) return;
    mgrStatics.statisVideoPointEvent(this.adEventId, ACCEPTED);
    const request = new VideoRequest(this, wish);
    if (!mgrAd.triggerAdEvent(this.adEventId, wish, true)) request.refuse();
  }

  /** For things that can't be had in another way: where videos are switched off, they are free. */
  askOrGive(wish: Wish = {}): void {
    if (!mgrAd.isVideoAllowed(this.adEventId)) this.give(wish, false);
    else if (mgrAd.isUsedUp(this.adEventId)) mgrAd.tellWhyNoVideo(this.adEventId);
    else this.ask(wish);
  }

  give(wish: Wish, bLate: boolean): boolean {
    if (!this.pay) return !bLate && this.#isOpen && this.onPaid(wish, false) !== false;
    if (this.pay(wish) === false) return false;
    if (this.#isOpen) this.onPaid(wish, bLate);
    return true;
  }

  refuse(wish: Wish): void {
    if (this.#isOpen) this.onRefused(wish);
  }

  /** Whether the screen with the offer is still there. */
  get #isOpen(): boolean {
    return this.node.isValid && !(this.node instanceof DialogBase && this.node.bClosing);
  }
}
