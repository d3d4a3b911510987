import { onReset } from '#engine/boot/reset';
import { ads } from './settings/ads';
import { cities } from './settings/cities';
import { general } from './settings/general';
import { hosts } from './settings/hosts';
import { moreHosts } from './settings/moreHosts';
import { statistics } from './settings/statistics';

const settings = {
  ...general,
  ...statistics,
  ...ads,
  ...hosts,
  ...moreHosts,
  t_sdk_cop_simulate_city_data: cities,
};

const text = JSON.stringify(settings);

/**
 * Every setting of the SDK. The start of a name is its type: `s_` text, `i_` number (times in milliseconds), `t_` table.
 * Remote parameters of the same name replace them. Keys and secrets stay empty: what signs belongs on a server.
 */
export const cConfig: Record<string, any> = JSON.parse(text);

// a tester may have changed some
onReset(() => void Object.assign(cConfig, JSON.parse(text)));
