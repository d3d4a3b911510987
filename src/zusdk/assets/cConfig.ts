/** Every setting of the SDK. Remote parameters of the same name replace them. */
export const cConfig: Record<string, any> = {
  s_game_name: '澜星绮梦',
  s_sdk_version: 'unknown',
  i_net_timeout: 5000,
  i_channel_info_timeout: 3000,
  i_game_start_ready_timeout: 10000,
  i_sdk_debug_mode: 3,
  i_sdk_age_level_info_mode: 1,
  s_sdk_statvault_game_id: '1',
  s_sdk_cop_game_id: '1',
  s_sdk_cop_channel_id: '0',
  s_sdk_cop_version: '101',
  s_sdk_adv_info: { 4: { type: 'video', group: ['4'] } },
};
