import type { ZuEvent } from '../events/ZuEvent';
import { ZuEventDispatcher } from '../events/ZuEventDispatcher';
import type { ZuEventCallback } from '../events/ZuEventListener';
import { ZuTools } from '../utils/ZuTools';
import { ADV_TYPES, type AdvTypeName } from './adv/types';
import { textSetting } from './settings';
import type { ZuAdvItem } from './ZuAdvItem';
import { ZuConsts } from './ZuConsts';
import { ZuModuleBase } from './ZuModuleBase';

const NO_NAME = 'ZuAdvBase';

/** For each kind of ad the members that hold its priority and callback, and those that show and close it. */
const MEMBERS = {
  video: ['videoPriority', 'fShowVideoCallback', 'showVideoAdv', 'closeVideoAdv'],
  interstitial: ['interPriority', 'fShowInterCallback', 'showInterAdv', 'closeInterAdv'],
  banner: ['bannerPriority', 'fShowBannerCallback', 'showBannerAdv', 'closeBannerAdv'],
  embedded: ['embeddedPriority', 'fShowEmbeddedCallback', 'showEmbeddedAdv', 'closeEmbeddedAdv'],
  url: ['urlPriority', 'fShowUrlCallback', 'showUrlAdv', 'closeUrlAdv'],
  paster: ['pasterPriority', 'fShowPasterCallback', 'showPasterAdv', 'closePasterAdv'],
} as const satisfies Record<AdvTypeName, readonly string[]>;

const KINDS = Object.keys(MEMBERS) as AdvTypeName[];

const bus = () => ZuEventDispatcher.getInstance();

/**
 * The base of a module that shows the ads of one network. The settings list the modules for each kind of ad by their
 * `name`; the first of a list is asked first:
 *
 *     class ZuAdvSome extends ZuAdvBase {
 *       override name = 'ZuAdvSome';
 *       override showVideoAdv(event: ZuEvent): void {
 *         event.stopImmediatePropagation(); // it takes the request; otherwise the next one is asked
 *         const { advManager } = ZuSdkManager.getInstance();
 *         network.play({
 *           shown: () => advManager.onAdvShow(event.data),
 *           closed: () => advManager.onAdvClose(event.data),
 *           failed: (error) => advManager.showNextAdv(event.data, '', error), // or onAdvFailed
 *         });
 *       }
 *     }
 */
export class ZuAdvBase extends ZuModuleBase {
  override name = NO_NAME;

  videoPriority: number = ZuConsts.PRIORITY_NONE;
  interPriority: number = ZuConsts.PRIORITY_NONE;
  bannerPriority: number = ZuConsts.PRIORITY_NONE;
  embeddedPriority: number = ZuConsts.PRIORITY_NONE;
  urlPriority: number = ZuConsts.PRIORITY_NONE;
  pasterPriority: number = ZuConsts.PRIORITY_NONE;

  fShowVideoCallback: ZuEventCallback | null = null;
  fShowInterCallback: ZuEventCallback | null = null;
  fShowBannerCallback: ZuEventCallback | null = null;
  fShowEmbeddedCallback: ZuEventCallback | null = null;
  fShowUrlCallback: ZuEventCallback | null = null;
  fShowPasterCallback: ZuEventCallback | null = null;

  /** Does not call the base: that would add items to the checker panel. */
  override init(): void {
    if (this.name === NO_NAME) console.warn('ZuAdvBase.init: a provider needs a name of its own');
    bus().addListener(ZuConsts.CMD_SDK_ON_COP_CHANGED, 1, (event) => this.onCopChanged(event));
    this.refreshPriority();
    this.registerListeners();
  }

  onCopChanged(_event: ZuEvent): void {
    this.refreshPriority();
  }

  refreshPriority(): void {
    for (const kind of KINDS) {
      const [priority, callback, show] = MEMBERS[kind];
      // otherwise an old callback that has not been called yet would be called as well as the new one
      const old = this[callback];
      if (old) bus().removeListenerByCallback(ADV_TYPES[kind].show, old);
      const { showList } = ADV_TYPES[kind];
      this[priority] = this.calcPriority(textSetting(showList), this.name);
      this[callback] = this.processShowAdvCallback(kind, (event) => this[show](event));
      if (this[priority] === ZuConsts.PRIORITY_DISABLE)
        console.warn(`${this.name} is not in ${showList}:`, textSetting(showList));
      else console.debug(this.name, priority, this[priority]);
    }
  }

  /** The first of a list has its length, the last 1. */
  calcPriority(list: string, name: string): number {
    const names = list ? list.split('_') : [];
    const place = names.indexOf(name);
    return place < 0 ? ZuConsts.PRIORITY_DISABLE : names.length - place;
  }

  processShowAdvCallback(advType: string, show: ZuEventCallback): ZuEventCallback {
    return (event) => {
      const item: ZuAdvItem | null = event.data;
      if (!item) {
        console.warn(ZuTools.format('%s: a request without data, %s', this.name, advType));
        return;
      }
      item.showAdvType = advType;
      item.showChannelName = this.name || '';
      show(event);
    };
  }

  registerListeners(): void {
    const { PRIORITY_NONE } = ZuConsts;
    for (const kind of KINDS) {
      const { prepare, show } = ADV_TYPES[kind];
      const [priority, callback] = MEMBERS[kind];
      bus().addListener(prepare, PRIORITY_NONE, () => bus().once(show, this[priority], this[callback]!));
    }
    for (const kind of KINDS) {
      const close = MEMBERS[kind][3];
      bus().addListener(ADV_TYPES[kind].close, PRIORITY_NONE, (event) => this[close](event));
    }
    bus().addListener(ZuConsts.CMD_SDK_CLICK_NATIVE_ADV, PRIORITY_NONE, (e) => this.onClickNativeAdv(e));
    bus().addListener(ZuConsts.CMD_SDK_CLOSE_NATIVE_ADV, PRIORITY_NONE, (e) => this.onCloseNativeAdv(e));
  }

  // ---- what a provider overrides; the event's data is the `ZuAdvItem` ----

  showVideoAdv(_event: ZuEvent): void {
    this.#tell('showVideoAdv');
  }
  showInterAdv(_event: ZuEvent): void {
    this.#tell('showInterAdv');
  }
  showBannerAdv(_event: ZuEvent): void {
    this.#tell('showBannerAdv');
  }
  showEmbeddedAdv(_event: ZuEvent): void {
    this.#tell('showEmbeddedAdv');
  }
  showUrlAdv(_event: ZuEvent): void {
    this.#tell('showUrlAdv');
  }
  showPasterAdv(_event: ZuEvent): void {
    this.#tell('showPasterAdv');
  }

  // every ad of the kind, whoever has shown it: see `showChannelName`
  closeVideoAdv(_event: ZuEvent): void {
    this.#tell('closeVideoAdv');
  }
  closeInterAdv(_event: ZuEvent): void {
    this.#tell('closeInterAdv');
  }
  closeBannerAdv(_event: ZuEvent): void {
    this.#tell('closeBannerAdv');
  }
  closeEmbeddedAdv(_event: ZuEvent): void {
    this.#tell('closeEmbeddedAdv');
  }
  closeUrlAdv(_event: ZuEvent): void {
    this.#tell('closeUrlAdv');
  }
  closePasterAdv(_event: ZuEvent): void {
    this.#tell('closePasterAdv');
  }

  onClickNativeAdv(_event: ZuEvent): void {
    this.#tell('onClickNativeAdv');
  }
  /** The event's data is the `advItem` and the `closeType`. */
  onCloseNativeAdv(_event: ZuEvent): void {
    this.#tell('onCloseNativeAdv');
  }

  #tell(hook: string): void {
    console.debug(this.name, hook);
  }
}
