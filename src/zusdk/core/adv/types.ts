/*
 * Ties each kind of ad to the commands that prepare, show and close it and to the names of its
 * settings, so that other code can treat all kinds alike. `advTypeOf` is the way in from a plain
 * text: it accepts only the table's own keys, so an inherited name such as "toString" gives
 * undefined too. The enum and the error type describe what comes back from a provider.
 */
import { ZuConsts } from '../ZuConsts';

/** What a provider tells about a request. */
export enum ZuAdvLifeCycle {
  /**
   * This is 0 and therefore falsy, so a check for a missing state must compare with undefined.
   */
  ready,
  show,
  clicked,
  close,
  failed,
  timeout,
}

/** How an ad network describes a fault. */
export type ZuAdvError = Record<string, unknown>;

interface AdvType {
  prepare: string;
  show: string;
  close: string;
  /** Names of settings, in milliseconds. */
  timeout: string;
  /**
   * Take this name from the table instead of building it from the type: interstitial has
   * `i_sdk_adv_inter_launch_cd` and embedded has `i_sdk_adv_embed_launch_cd`.
   */
  launchCd: string;
  showList: string;
}

/** The kinds of ads that providers show. */
export const ADV_TYPES = {
  video: {
    prepare: ZuConsts.CMD_SDK_PREPARE_SHOW_VIDEO_ADV,
    show: ZuConsts.CMD_SDK_SHOW_VIDEO_ADV,
    close: ZuConsts.CMD_SDK_CLOSE_VIDEO_ADV,
    timeout: 'i_sdk_adv_video_timeout',
    launchCd: 'i_sdk_adv_video_launch_cd',
    showList: 's_sdk_adv_show_video_list',
  },
  interstitial: {
    prepare: ZuConsts.CMD_SDK_PREPARE_SHOW_INTER_ADV,
    show: ZuConsts.CMD_SDK_SHOW_INTER_ADV,
    close: ZuConsts.CMD_SDK_CLOSE_INTER_ADV,
    timeout: 'i_sdk_adv_inter_timeout',
    launchCd: 'i_sdk_adv_inter_launch_cd',
    showList: 's_sdk_adv_show_inter_list',
  },
  banner: {
    prepare: ZuConsts.CMD_SDK_PREPARE_SHOW_BANNER_ADV,
    show: ZuConsts.CMD_SDK_SHOW_BANNER_ADV,
    close: ZuConsts.CMD_SDK_CLOSE_BANNER_ADV,
    timeout: 'i_sdk_adv_banner_timeout',
    launchCd: 'i_sdk_adv_banner_launch_cd',
    showList: 's_sdk_adv_show_banner_list',
  },
  embedded: {
    prepare: ZuConsts.CMD_SDK_PREPARE_SHOW_EMBEDDED_ADV,
    show: ZuConsts.CMD_SDK_SHOW_EMBEDDED_ADV,
    close: ZuConsts.CMD_SDK_CLOSE_EMBEDDED_ADV,
    timeout: 'i_sdk_adv_embedded_timeout',
    launchCd: 'i_sdk_adv_embed_launch_cd',
    showList: 's_sdk_adv_show_embedded_list',
  },
  url: {
    prepare: ZuConsts.CMD_SDK_PREPARE_SHOW_URL_ADV,
    show: ZuConsts.CMD_SDK_SHOW_URL_ADV,
    close: ZuConsts.CMD_SDK_CLOSE_URL_ADV,
    timeout: 'i_sdk_adv_url_timeout',
    launchCd: 'i_sdk_adv_url_launch_cd',
    showList: 's_sdk_adv_show_url_list',
  },
  paster: {
    prepare: ZuConsts.CMD_SDK_PREPARE_SHOW_PASTER_ADV,
    show: ZuConsts.CMD_SDK_SHOW_PASTER_ADV,
    close: ZuConsts.CMD_SDK_CLOSE_Paster_ADV,
    timeout: 'i_sdk_adv_paster_timeout',
    launchCd: 'i_sdk_adv_paster_launch_cd',
    showList: 's_sdk_adv_show_paster_list',
  },
} as const satisfies Record<string, AdvType>;

/**
 * Follows the keys of the table, so a new entry there extends this type by itself.
 */
export type AdvTypeName = keyof typeof ADV_TYPES;

/** Gives undefined for kinds that only some channels know, such as icons. */
export const advTypeOf = (type: string | null): AdvType | undefined =>
  type !== null && Object.hasOwn(ADV_TYPES, type) ? ADV_TYPES[type as AdvTypeName] : undefined;
