/**
 * Holds the defaults for ads: providers, time limits, pauses and the texts for failures. `cConfig`
 * spreads them into one table and copies that through JSON, so they must stay plain data: a null
 * survives the copy, while an undefined value or a function would vanish. In the error texts, a
 * key joined by `||` lists alternatives that share one entry, as `-100||101||500` does for three
 * codes.
 */
const FIELDS = 'code||errCode';
/**
 * Used for oppoqg, vivo and baidu alike, so a new wording changes all three.
 */
const OFFLINE = '您的网络好像不够流畅，请更换到良好的网络环境再播放广告。';
/**
 * Stands once under oppoqg and twice under vivo, for 30007 and for the group with 30005.
 */
const LATER = '暂时无法播放广告，请稍等一会儿再试吧！';

/** What the player reads when an ad has failed: by host, by field of the error and by the value of that field. */
const errorTexts = {
  oppoqg: {
    '(this.code==1001 || this.code == 1004)&&suCode': {
      10405: '您的操作系统版本太低，不能播放广告。',
      11002: '这个广告只能在OPPO手机上播放，请确认您的机型。',
      11003: LATER,
      '10001||10101||10403||10406': OFFLINE,
    },
  },
  vivo: {
    [FIELDS]: {
      30007: LATER,
      30010: '广告播放失败了，可能是是由于您经常关闭广告造成的，稍等一会儿再试吧。',
      '-100||101||500': OFFLINE,
      '-3||108||30005': LATER,
    },
  },
  'headline||weixin||qq': { [FIELDS]: { 1004: '暂时没有适合您观看的广告，请稍等一会儿再试吧！' } },
  baidu: {
    [FIELDS]: {
      3010003: OFFLINE,
      '3010005||3010006': '正在为您播放广告，请稍等一会儿，不要重复点击。',
    },
  },
  '*': '广告播放失败了，重新试试看吧！',
};

/**
 * Names must be unique across the settings: an equal name in `hosts` or `moreHosts` is spread
 * later and wins, while one here replaces that of `general` or `statistics`. Times are in
 * milliseconds, so a timeout of 30000 is half a minute and the video pause of 10000 is ten
 * seconds. The `//` entry is a real property and ends up in `cConfig` too.
 */
export const ads = {
  // providers, the first one is asked first
  s_sdk_adv_show_banner_list: 'ZuAdvTest1',
  s_sdk_adv_show_video_list: 'ZuAdvTest1',
  s_sdk_adv_show_inter_list: 'ZuAdvTest1',
  s_sdk_adv_show_embedded_list: 'ZuAdvTest1',
  s_sdk_adv_show_url_list: 'ZuAdvTest1',
  s_sdk_adv_show_paster_list: 'ZuAdvTest2_ZuAdvTest1',

  i_sdk_adv_banner_timeout: 30000,
  i_sdk_adv_video_timeout: 30000,
  i_sdk_adv_inter_timeout: 30000,
  i_sdk_adv_embedded_timeout: 30000,
  i_sdk_adv_url_timeout: 30000,
  i_sdk_adv_paster_timeout: 30000,

  '//': '设置 i_sdk_adv_reference_banner_height 后，不再使用各平台自己的banner高度',
  i_sdk_adv_reference_banner_height: null,

  s_sdk_adv_info: {
    1: { type: 'interstitial', group: ['1'] },
    2: { type: 'banner', group: ['2'] },
    3: { type: 'embedded', group: ['3'] },
    4: { type: 'video', group: ['4'] },
    5: { type: 'url', group: ['5'] },
    6: { type: 'paster', group: ['6'] },
    7: { type: 'icon', group: ['7'] },
  },

  // 0: no limit, no pause
  i_sdk_adv_type_interstitial_daily_limit: 0,
  i_sdk_adv_type_interstitial_cd: 0,
  i_sdk_adv_type_banner_daily_limit: 0,
  i_sdk_adv_type_banner_cd: 0,
  i_sdk_adv_type_embedded_daily_limit: 0,
  i_sdk_adv_type_embedded_cd: 0,
  i_sdk_adv_type_video_daily_limit: 0,
  i_sdk_adv_type_video_cd: 0,
  i_sdk_adv_type_url_daily_limit: 0,
  i_sdk_adv_type_url_cd: 0,
  i_sdk_adv_type_paster_daily_limit: 0,
  i_sdk_adv_type_paster_cd: 0,
  // after the start of the game
  i_sdk_adv_all_launch_cd: 0,
  i_sdk_adv_inter_launch_cd: 0,
  i_sdk_adv_banner_launch_cd: 0,
  i_sdk_adv_embed_launch_cd: 0,
  i_sdk_adv_video_launch_cd: 0,
  i_sdk_adv_url_launch_cd: 0,
  i_sdk_adv_paster_launch_cd: 0,

  i_sdk_adv_native_clicked_report_mode: 0,
  i_sdk_adv_banner_cd: 0,
  i_sdk_adv_grid_cd: 0,
  i_sdk_adv_custom_cd: 0,
  i_sdk_adv_banner_valid_show_count: 0,
  i_banner_display_delay_time: 0,
  i_sdk_adv_inter_cd: 0,
  i_sdk_adv_video_cd: 10000,
  i_sdk_adv_native_life_time: 15000,
  i_sdk_adv_native_request_cd: 10000,
  t_sdk_adv_banner_style: {},
  s_sdk_douying_bgm_list: '',
  s_sdk_douying_bgm_ratios: '100;100;100',

  i_sdk_trim_adv_err_switch: 0,
  t_sdk_trim_adv_err_object: errorTexts,
};
