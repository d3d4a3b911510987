export const general = {
  s_prj_name: 'dress-up',
  s_game_name: '澜星绮梦',
  s_sdk_version: 'unknown',
  i_net_timeout: 5000,
  i_channel_info_timeout: 3000,
  i_game_start_ready_timeout: 10000,
  /** 0: silent, 1: warnings and errors, 2: log lines as well, 3: everything. */
  i_sdk_debug_mode: 3,
  /** Taps in the upper left (l) and right (r) corner that open the checker panel; empty: it stays shut. */
  s_sdk_module_checker_tap_code: 'rrrrlrrr',

  // what the host may offer
  i_sdk_share_mode: 1,
  i_sdk_pay_mode: 1,
  i_sdk_find_mini_game_mode: 1,
  i_sdk_sdk_rank_mode: 0,
  i_sdk_channel_user_id_mode: 0,
  i_sdk_licence_info_mode: 1,
  i_sdk_start_game_by_touch: 1,
  i_sdk_moregame_mode: 1,
  i_sdk_installShortcut_mode: 1,
  i_sdk_jumplist_mode: 1,
  i_sdk_moreWonderful_mode: 1,
  i_sdk_support_record_share: 1,
  i_sdk_phone_vibrate: 0,
  i_sdk_support_open_url: 0,
  i_sdk_content_security_check_support: 1,
  i_sdk_jump_single_random_length: 5,
  s_sdk_licence_info: '',
  i_sdk_age_level_info_mode: 1,
  s_sdk_age_level_info:
    '本游戏是一款玩法简单的换装休闲游戏，适用于年满8周岁及以上的用户。\n游戏内没有聊天和社交功能，舞台与直播间里的对手都由游戏扮演。\n请合理安排游戏时间，每玩一小时，起来活动一下吧。',
  t_customer_service_info: ['service@example.com'],

  s_sdk_user_data_save_url: '',
  s_sdk_user_data_get_url: '',
  s_sdk_cdk_app_id: '0',
  s_sdk_cdk_url: '',
  t_sdk_webreview_cdk_goodsid: [{ goodsid: 2, count: 100 }],

  /** Where the remote parameters are fetched; the query is appended. */
  s_sdk_cop_addr: './parameters.json',
  s_sdk_cop_game_id: '1',
  s_sdk_cop_channel_id: '0',
  s_sdk_cop_version: '101',
  /** These hold until the server says otherwise. They win over `cop_db`, so none of them stands there. */
  t_sdk_cop_default_cop: {
    ad_h5: '0',
    ad_insert_ratios: '0;'.repeat(71),
  },
};
