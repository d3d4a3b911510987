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

/** What hosts with a way of their own change: the mark, and "give up" in place of the close button. */
export interface VideoOfferLook {
  mark?: Node;
  button?: Node;
  close?: Node;
  giveUp?: Node;
  /** Where the button stands beside "give up". */
  besideX?: number;
}

/**
 * Something a view gives for a video. One is awaited at a time, and until it ends nothing else can be chosen. A success that
 * comes later, or when the screen has gone, pays what needs no screen; anything else is had without a video next time.
 */
export class VideoOffer extends Component implements Asker {
  adEventId = '';
  look: VideoOfferLook = {};
  /** The game's part: a ticket, diamonds, a reward. false: it can't be given any more. */
  pay: ((wish: Wish) => unknown) | null = null;
  /** The screen's part. `bLate`: she waits for it no longer, so nothing begins. Without `pay`, false means the same as there. */
  onPaid: (wish: Wish, bLate: boolean) => unknown = () => {};
  onRefused: (wish: Wish) => void = () => {};

  /** Whether it can be had now; the mark shows it. */
  show(bWanted = true): boolean {
    const bShown = bWanted && mgrAd.preCheckCanTriggerAdEvent(this.adEventId);
    if (this.look.mark) this.look.mark.active = bShown;
    this.dress(bShown);
    return bShown;
  }

  /** The host's icon, and its way to say no. */
  dress(bOffered = true): void {
    const { mark, button, close, giveUp, besideX } = this.look;
    mgrChannel.changeAdIcon(mark ?? null);
    const bGiveUp = bOffered && mgrChannel.isAdCloseBtn();
    if (giveUp) {
      // one way out stays when the offer ends
      if (close && (bOffered || giveUp.active)) close.active = !bGiveUp;
      giveUp.active = bGiveUp;
      if (button && bGiveUp && besideX !== undefined) button.x = besideX;
    }
  }

  /** She sees the offer; that she accepts it is told by `ask`. */
  report(): void {
    mgrStatics.statisVideoPointEvent(this.adEventId, SHOWN);
  }

  /** The video is asked for even while the mark is hidden. */
  ask(wish: Wish = {}): void {
    if (mgrAd.isAwaitingVideo()) return;
    mgrStatics.statisVideoPointEvent(this.adEventId, ACCEPTED);
    const request = new VideoRequest(this, wish);
    if (!mgrAd.triggerAdEvent(this.adEventId, wish, true)) request.refuse();
  }

  /** For what has no other price: where there are no videos it comes without one. */
  askOrGive(wish: Wish = {}): void {
    if (mgrAd.isVideoOn(this.adEventId)) this.ask(wish);
    else this.give(wish, false);
  }

  give(wish: Wish, bLate: boolean): boolean {
    if (!this.pay) return !bLate && this.#stands && this.onPaid(wish, false) !== false;
    if (this.pay(wish) === false) return false;
    if (this.#stands) this.onPaid(wish, bLate);
    return true;
  }

  refuse(wish: Wish): void {
    if (this.#stands) this.onRefused(wish);
  }

  get #stands(): boolean {
    return this.node.isValid && !(this.node instanceof DialogBase && this.node.bClosing);
  }
}
