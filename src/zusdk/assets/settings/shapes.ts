/** What can be bought, by pay id; prices in hundredths of the currency unit. */
export const payCodes = (small = '600', large = '1800') => ({
  1: { proName: '少量金币', price: small, payCode: 1 },
  2: { proName: '大量金币', price: large, payCode: 2 },
});

/** A host may reward a share instead when a video can't be shown. Times in milliseconds. */
export const failedAdShare = (host: string) => {
  const start = `i_sdk_${host}_ad_failed_share_reward`;
  return {
    [`${start}_success_time_interval`]: 5000,
    [`${start}_confirm_success_cycle`]: 72000,
    [`${start}_success_radios`]: 70,
    [`${start}_fail_count`]: 2,
    [`${start}_success_count_limit`]: 3,
  };
};
