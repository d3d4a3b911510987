import { failedAdShare, payCodes } from './shapes';

/**
 * What the channel modules of the hosts need; `moreHosts.ts` has the rest of them. The identifiers stay empty until
 * somebody publishes the game there.
 */
export const hosts = {
  // Tao command
  i_tao_command_mode: 0,
  s_tao_command_ssp_id: '',
  s_tao_command_medium_id: '',

  // 2345
  s_sdk_2345_game_code: '',

  // 4399 game box
  s_sdk_4399gamebox_game_id: '',
  s_sdk_4399gamebox_app_key: '',

  // adwending
  s_sdk_adwending_username: '',
  i_sdk_adwending_gameid: 0,

  // Baidu
  i_sdk_baidu_ad_failed_share_reward_success_count_limit: 4,
  i_sdk_baidu_debug_mode: 0,
  i_sdk_baidu_add_game_to_my_favorite_mode: 0,
  s_sdk_baidu_adv_app_sid: '',
  s_sdk_baidu_banner_id: '',
  s_sdk_baidu_deal_id: '',
  s_sdk_baidu_pay_app_key: '',
  s_sdk_baidu_pay_private_key: '',
  s_sdk_baidu_video_id: '',
  s_sdk_baidu_find_me_url: '',
  t_sdk_baidu_pay_code: payCodes(),
  i_sdk_baidu_jump_game_reward_time: 20000,
  t_sdk_baidu_jump_games: [],
  t_sdk_baidu_share_list: [],

  // Huawei
  s_sdk_huawei_merchant_id: '',
  s_sdk_huawei_merchant_name: '',
  s_sdk_huawei_public_key: '',
  s_sdk_huawei_appid: '',
  s_sdk_huawei_video_adunit: '',
  s_sdk_huawei_banner_adunit: '',
  s_sdk_huawei_private_key: '',
  s_sdk_huawei_login_tip: '登录后才能继续游戏',
  t_sdk_huawei_pay_code: payCodes(),
  s_sdk_huawei_native_ids: {},
  t_sdk_huawei_native_index_2_native_id: {},
  t_sdk_huawei_adv_tag_2_native_index: {},

  // funheadline
  s_sdk_funheadline_app_id: '',
  s_sdk_funheadline_app_key: '',

  // Headline, which is toutiao and douyin
  ...failedAdShare('headline'),
  s_sdk_headline_get_token_url: '',
  s_sdk_headline_top_video_by_time_url: '',
  s_sdk_headline_top_video_by_like_url: '',
  s_sdk_headline_get_video_info_url: '',
  s_sdk_headline_share_video_tag: '',
  i_sdk_headline_getUserInfo_force: 1,
  s_sdk_headline_appid: '',
  s_sdk_headline_app_secret: '',
  s_sdk_headline_banner_adunit: '',
  s_sdk_headline_video_adunit: '',
  s_sdk_headline_inter_adunit: '',
  i_sdk_headline_banner_timeout: 8000,
  s_sdk_headline_toutiao_find_me_url: '',
  s_sdk_headline_douyin_find_me_url: '',
  t_sdk_headline_share_recorder_video_desc: [],
  t_sdk_headline_share_list: [],
  t_sdk_headline_jump_games: [],
  t_sdk_headline_jump_games_video_type: [],
  t_sdk_headline_pay_code: payCodes(),
  i_sdk_headline_favorite_mode: 0,
  i_sdk_headline_follow_support: 0,
  i_sdk_headline_record_support: 0,
  i_sdk_headline_installShortcut_support: 0,
  i_sdk_headline_cuttemplate_default_interval: 2000,
  t_sdk_headline_share_video_cuttemplateid: {},
  i_sdk_headline_record_delay_time: 1000,
  i_sdk_headline_subscribe_use_temleteIds_mode: 1,
  t_sdk_headline_subscribe_templete_ids: {},
  s_sdk_headline_subscribe_url: '',

  // iQIYI
  i_sdk_iqiyi_appid: 0,

  // jkplay
  i_sdk_jkplay_gameid: 0,
  s_sdk_jkplay_banner_id: '',
  s_sdk_jkplay_video_id: '',
  s_sdk_jkplay_interstitial_id: '',

  // Kaixin
  s_sdk_kaixin_banner_id: '',
  s_sdk_kaixin_video_id: '',
  s_sdk_kaixin_interstitial_id: '',
  t_sdk_kaixin_share_list: [],

  // Moli
  s_sdk_moli_scene_id: '',

  // OPPO quick game
  s_sdk_oppoqg_appid: '',
  s_sdk_oppoqg_version_name: '1.0.0',
  s_sdk_oppoqg_app_key: '',
  s_sdk_oppoqg_appsecret: '',
  s_sdk_oppoqg_private_key: '',
  s_sdk_oppoqg_pre_order_url: '',
  s_sdk_oppoqg_banner_id: '',
  i_sdk_oppoqg_banner_mode: 0,
  i_sdk_oppoqg_not_show_banner_after_user_close_count_limit: 5,
  s_sdk_oppoqg_interstitial_id: '',
  s_sdk_oppoqg_video_id: '',
  t_sdk_oppoqg_show_banner_box_adv_tags: ['102', '103'],
  s_sdk_oppoqg_banner_box_id: '',
  t_sdk_oppoqg_show_inter_box_adv_tags: ['102', '103'],
  s_sdk_oppoqg_inter_box_id: '',
  s_sdk_oppoqg_native_ids: {},
  t_sdk_oppoqg_native_index_2_native_id: {},
  t_sdk_oppoqg_adv_tag_2_native_index: {},
  t_sdk_oppoqg_pay_code: payCodes('1', '2'),
  i_sdk_oppoqg_jump_game_reward_time: 20000,
  t_sdk_oppoqg_jump_games: [],
  i_sdk_adv_oppoqg_native_exposure_cd: 0,
  i_sdk_oppoqg_ad_ecd: 0,

  // Qihoo
  i_sdk_qihoo_banner_timeout: 30000,
  s_sdk_qihoo_banner_id: '',
  s_sdk_qihoo_video_id: '',

  // Jiujiu
  s_sdk_jiujiu_version: '',
  t_sdk_jiujiu_point_event_ids: Object.fromEntries(Array.from({ length: 20 }, (_, i) => [10101 + i, i + 1])),
};
