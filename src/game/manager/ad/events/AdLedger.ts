import { mgrRecord } from '#game/manager/core/mgrRecord';
import { type AdEventUserData, mgrAd } from '../mgrAd';

/** How many requested videos the save remembers. Older ones were given up. */
const MOST_UNPAID = 20;

/** Serial numbers start again with each page, so the same ad of another page counts as another one. */
const adOf = ({ adEventId, pageTime }: AdEventUserData): string => `${adEventId} ${pageTime}`;
/** The first and the latest request since an ad has paid. */
type Requests = { first: number; latest: number };

/** The latest request of a closed page is not known any more, and older saves don't tell the first one either. */
const readUnpaid = (saved: string): [ad: string, Requests] => {
  const [id, page, first = 0] = saved.split(' ');
  return [`${id} ${page}`, { first: Number(first), latest: Infinity }];
};

const allBut = (ad: string): string[] => mgrAd.unpaidVideos.filter((saved) => readUnpaid(saved)[0] !== ad);

/**
 * What is asked, paid and owed. Of several requests in a row for the same ad one pays, and only once, however often the host
 * answers. The page may be closed during a video, so the save knows which ones are unpaid.
 */
export class AdLedger {
  readonly #unpaid = new Map(mgrAd.unpaidVideos.map(readUnpaid));

  ask(request: AdEventUserData, bVideo: boolean): void {
    const ad = adOf(request);
    const latest = request.serialNumber;
    const first = this.#unpaid.get(ad)?.first ?? latest;
    this.#unpaid.set(ad, { first, latest });
    if (!bVideo) return;
    mgrAd.unpaidVideos = [...allBut(ad), `${ad} ${first}`].slice(-MOST_UNPAID);
    mgrAd.saveRecord();
    // before the host starts the video
    mgrRecord.flush();
  }

  isUnpaid(request: AdEventUserData): boolean {
    const unpaid = this.#unpaid.get(adOf(request));
    return !!unpaid && request.serialNumber >= unpaid.first;
  }

  /** Whether the player has not asked for the same ad again since. */
  isLatest(request: AdEventUserData): boolean {
    return request.serialNumber >= this.#unpaid.get(adOf(request))!.latest;
  }

  pay(request: AdEventUserData): void {
    const ad = adOf(request);
    this.#unpaid.delete(ad);
    mgrAd.unpaidVideos = allBut(ad);
    mgrAd.saveRecord();
  }

  /** Whether a video was watched and could not be rewarded. The next request needs none. */
  owes(adEventId: string): boolean {
    return !!mgrAd.owedVideos[adEventId];
  }

  owe(adEventId: string): void {
    mgrAd.owedVideos[adEventId] = (mgrAd.owedVideos[adEventId] ?? 0) + 1;
  }

  redeem(adEventId: string): void {
    mgrAd.owedVideos[adEventId]!--;
  }
}
