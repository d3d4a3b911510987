/*
 * Supplies three contact lines: a phone number, mail and hours.
 */
import { mgrChannel } from '#game/manager/core/mgrChannel';

export default () => {
  mgrChannel.customerServiceInfo = [
    '客服电话：400-000-0000',
    '客服邮箱：service@example.com',
    '每天 9:00 到 18:00 在线',
  ];
  return {};
};
