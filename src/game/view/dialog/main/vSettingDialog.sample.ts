import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrCop } from '#game/manager/core/mgrCop';

/** Shows every row that a host can have. */
export default () => {
  Object.assign(mgrChannel, { _isAbout: true, _isMoreGame: true });
  mgrCop.setRemoteValue('b_advanced_setting', 1);
  mgrCop.setRemoteValue('s_kefu_text', '客服邮箱：service@example.com');
  return {};
};
