import { failedAdShare, payCodes } from './shapes';

/** The second half of `hosts.ts`. */
export const moreHosts = {
  // QQ
  ...failedAdShare('qq'),
  s_sdk_qq_app_id: '',
  s_sdk_qq_banner_id: '',
  s_sdk_qq_video_id: '',
  s_sdk_qq_inter_id: '',
  s_sdk_qq_login_url: '',
  s_sdk_qq_appbox_id: '',
  i_sdk_qq_appbox_suc_ratios: 50,
  i_sdk_qq_appbox_cd: 30000,
  s_sdk_qq_block_id: '',
  i_sdk_qq_block_cd: 30000,
  s_sdk_tovrek_server_url: '',
  t_sdk_qq_share_list: [],

  // UC
  t_sdk_uc_share_list: [],

  // vivo
  s_sdk_vivo_app_secret: '',
  s_sdk_vivo_app_id: '',
  s_sdk_vivo_banner_id: '',
  s_sdk_vivo_qg_url: '',
  s_sdk_vivo_package_name: '',
  s_sdk_vivo_version_name: '1.0.0',
  s_sdk_vivo_custom_adv_minSize: '720*630',
  s_sdk_vivo_native_ids: {},
  s_sdk_vivo_interstitial_id: '',
  s_sdk_vivo_video_id: '',
  s_sdk_vivo_custom_id: '',
  t_sdk_vivo_pay_code: payCodes(),
  t_sdk_vivo_share_list: [],

  // Weibo
  s_sdk_weibo_appid: '',
  s_sdk_weibo_banner_id: '',
  s_sdk_weibo_video_id: '',
  t_sdk_weibo_share_list: [],
  i_sdk_weibo_jump_game_reward_time: 20000,
  t_sdk_weibo_jump_games: [],

  // WeChat
  s_sdk_weixin_appid: '',
  s_sdk_weixin_grid_adunit_id: '',
  t_sdk_weixin_grid_adunits: {
    single: '',
    single_pendant: '',
    list: '',
    list_roll: '',
    table: '',
    grid_list: '',
  },
  i_sdk_weixin_grid_intervals: 0,
  i_sdk_weixin_grid_theme: 'white',
  s_sdk_weixin_login_url: '',
  s_sdk_weixin_appsecret: '',
  s_sdk_weixin_offer_id: '',
  i_sdk_weixin_currency_ratio: 10,
  i_sdk_weixin_subscribe_use_temleteIds_mode: 1,
  t_sdk_weixin_subscribe_templete_ids: {},
  s_sdk_weixin_banner_adunit_ids: {},
  s_sdk_weixin_video_adunit_ids: {},
  s_sdk_weixin_interstitial_ids: {},
  i_sdk_weixin_env: 0,
  s_sdk_weixin_mch_id: '',
  s_sdk_weixin_game_icon_id: '',
  s_sdk_weixin_subscribe_url: '',
  s_sdk_weixin_find_me_url: '',
  ...failedAdShare('weixin'),
  t_sdk_weixin_share_list: [],
  t_sdk_weixin_pay_code: payCodes(),
  i_sdk_weixin_jump_game_reward_time: 20000,
  t_sdk_weixin_jump_games: [],
  i_sdk_weixin_replace_grid_with_custom: 1,
  i_sdk_weixin_jump_game_reward_type: 0,

  // QianMo
  s_sdk_qianmo_gameid: '',
  s_sdk_qianmo_game_path: '',
  s_sdk_qianmo_game_version: '',
  s_sdk_qianmo_open_status_msg: {},
  i_sdk_qianmo_ad_module_share_reward_mode: 1,
  i_sdk_qianmo_ad_module_share_reward_video_success_count: 4,
  i_sdk_qianmo_ad_module_share_reward_video_fail_count: 3,
  i_sdk_qianmo_ad_module_share_reward_video_strong_fission_mode: 1,
  i_sdk_qianmo_ad_module_share_reward_video_success_radios: 70,
  s_sdk_qianmo_app_share_event_report_msg: { eventId: 4032, param1: '203', param2: '' },
  s_sdk_qianmo_open_share_during_adv_report_msg: { eventId: 4032, param1: '', param2: '' },
  t_sdk_qianmo_open_adv_report_msg: { eventId: 4032, param1: '', param2: '' },
  t_sdk_qianmo_close_adv_report_msg: { eventId: 4032, param1: '', param2: '' },

  // Meizu quick game
  s_sdk_meizuqg_banner_id: '',
  s_sdk_meizuqg_video_id: '',
  s_sdk_meizuqg_inter_id: '',

  // Xueliyu
  i_sdk_xueliyu_gameId: 0,
  i_sdk_xieliyu_banner_id: 0,
  i_sdk_xieliyu_video_id: 0,
  i_sdk_xieliyu_Fullvideo_id: 0,

  // Juzhang
  i_sdk_juzhang_load_sdk_mode: 0,
  s_sdk_juzhang_clientId: '',
  s_sdk_juzhang_clientSecret: '',

  // Xiaomi quick game
  s_sdk_xiaomiqg_insert_id: '',
  s_sdk_xiaomiqg_video_id: '',

  // MGC
  s_sdk_mgc_videoId: '',
  s_sdk_mgc_interId: '',
  s_sdk_mgc_bannerId: '',

  // KK
  i_sdk_kk_appId: 0,
  s_sdk_kk_ad_pos_id: '',

  // Facebook
  s_sdk_facebook_interId: '',
  s_sdk_facebook_videoId: '',
  i_sdk_facebook_statvault_mode: 1,

  // Google Analytics
  s_sdk_googleAnalytics_appid: '',

  // Lianshang
  s_sdk_lianshang_videoId: '',
  s_sdk_lianshang_bannerId: '',

  // Hago
  s_sdk_hago_game_id: '',
  s_sdk_hago_env: 'ProDuct',
  s_sdk_hago_country_code: 'ID',
  s_sdk_hago_language: 'id',
  i_sdk_hago_user: 1,
  i_sdk_hago_video_id: 0,
  i_sdk_hago_banner_id: 0,
  t_sdk_hago_share_list: [],

  // Miniplay
  t_sdk_miniplay_point_event_ids: Array.from({ length: 25 }, (_, i) => String(47000 + i)),
  s_sdk_miniplay_sdk_loading_success_event_id: '47000',
  s_sdk_miniplay_sdk_user_login_event_id: '47005',
  s_sdk_miniplay_user_visit_game_event_id: '47009',
  s_sdk_miniplay_user_play_game_time_event_id: '47011',
  s_sdk_miniplay_user_open_share_event_id: '47012',
  s_sdk_miniplay_click_share_url_event_id: '47013',
  s_sdk_miniplay_video_success_show_event_id: '47015',
  s_sdk_miniplay_user_close_video_event_id: '47016',
  s_sdk_miniplay_user_open_video_event_id: '47021',
  s_sdk_miniplay_game_click_video_event_id: '47017',
  s_sdk_miniplay_game_adv_point_first_click_event_id: '47020',
  t_sdk_miniplay_game_adv_point_first_click_event_report_time_limit: 600,
  s_sdk_miniplay_post_data_test_url: '',
  s_sdk_miniplay_post_data_url: '',
  i_sdk_miniplay_post_data_test_mode: 1,
  s_sdk_miniplay_channel_id: '1000',
  s_sdk_miniplay_game_version: '100',

  // Kuaishou
  s_sdk_kuaishou_appid: '',
  s_sdk_kuaishou_video_adunit: '',
  i_sdk_kuaishou_record_delay_time: 500,
  t_sdk_kuaishou_pay_code: payCodes(),
  i_sdk_kuaishou_follow_support: 0,
  i_sdk_kuaishou_record_support: 0,

  // bilibili
  s_sdk_bilibili_appid: '',
  i_sdk_bilibili_debug_mode: 1,
  s_sdk_bilibili_video_id: '',
  s_sdk_bilibili_banner_id: '',
  t_sdk_bilibili_pay_code: {},
  s_sdk_bilibili_find_me_url: '',
  t_sdk_bilibili_share_list: [],
  i_sdk_bilibili_jump_game_reward_time: 20000,
  i_sdk_bilibili_ad_failed_share_reward_success_count_limit: 5,
  t_sdk_bilibili_jump_games: [],
};
