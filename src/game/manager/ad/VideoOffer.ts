import { Component } from '../../../engine/scene/Component';
import type { Node } from '../../../engine/scene/Node';
import { MsgHandler } from '../../../zuframework/manager/MsgHandler';
import { Timer } from '../../../zuframework/utils/Timer';
import { mgrChannel } from '../core/mgrChannel';
import { mgrStatics } from '../core/mgrStatics';
import { LONGEST_WAIT } from './events/AdSilence';
import { type AdEventPayload, type AdEventUserData, mgrAd } from './mgrAd';

/** What hosts with a way of their own change: the mark, and "give up" in place of the close button. */
export interface VideoOfferLook {
  mark?: Node;
  button?: Node;
  close?: Node;
  giveUp?: Node;
  /** Where the button stands beside "give up". */
  besideX?: number;
}

interface Asked {
  data: object;
  bRefused: boolean;
  /** Ends the request when no answer comes. */
  wait?: Timer;
}

/** Of all offers, so that one video pays one of them. */
let requests = 0;

/**
 * Something a view gives for a video. It hears the answers to its own requests as long as its node lives, and each request
 * has an end: also when none could be made, or when no answer came.
 */
export class VideoOffer extends Component {
  adEventId = '';
  look: VideoOfferLook = {};
  /** What was asked for comes back with the answer. */
  onPaid: (data: Partial<AdEventUserData>) => void = () => {};
  /** true: something was paid instead, so that a late success pays nothing. */
  onRefused: (data: Partial<AdEventUserData>) => unknown = () => {};

  /** By the number of the request; refused ones may still succeed. */
  #open = new Map<number, Asked>();
  #messages = new MsgHandler();

  override onLoad(): void {
    const hear =
      (answer: (request: number, data?: AdEventUserData) => void) =>
      ({ adEventId, userData }: AdEventPayload) => {
        if (adEventId !== this.adEventId) return;
        const request = userData?.request ?? [...this.#open.keys()].at(-1);
        if (this.#open.has(request)) answer(request, userData);
      };
    const refuse = hear((request, data) => this.#refuse(request, data));
    this.#messages.registerListeners({
      // tried again after a time-out
      MSG_AD_EVENT_REQUESTED: hear((request) => this.#open.get(request)!.wait?.start()),
      MSG_AD_EVENT_SUCCESSD: hear((request, data) => {
        const asked = this.#open.get(request)!.data;
        this.#open.delete(request);
        this.onPaid({ ...asked, ...data });
      }),
      MSG_AD_EVENT_FAILD: refuse,
      MSG_AD_EVENT_CANCELED: refuse,
    });
    this.#messages.startProcMsg();
  }

  override onDestroy(): void {
    this.#messages.stopProcMsg();
  }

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

  report(): void {
    mgrStatics.statisVideoPointEvent(this.adEventId, 1);
  }

  /** The video is asked for even while the mark is hidden. */
  ask(data: object = {}): void {
    const request = ++requests;
    const asked: Asked = { data, bRefused: false };
    this.#open.set(request, asked);
    const bAsked = mgrAd.triggerAdEvent(this.adEventId, { ...data, request }, true);
    if (bAsked) asked.wait = Timer.callLater(LONGEST_WAIT, () => this.#refuse(request), this.node);
    else {
      this.#refuse(request);
      this.#open.delete(request);
    }
  }

  #refuse(request: number, answered?: AdEventUserData): void {
    const asked = this.#open.get(request);
    if (!asked || asked.bRefused) return;
    asked.bRefused = true;
    if (this.onRefused({ ...asked.data, ...answered })) this.#open.delete(request);
  }
}
