/*
 * Copies one message of channel settings from the SDK into `mgrChannel`, `mgrCop`, `mgrPlayer` and
 * `Const`. Untyped values are converted on the way, and the pay points leave as a message instead
 * of being stored. The check for the first review version has to stay last, because it overwrites
 * flags and the list of games that were set just before.
 */
import { Const } from '#game/Const';
import type { ChannelInfo } from '#zusdk/core/commands';
import { mgrChannel } from '../mgrChannel';
import { mgrCop } from '../mgrCop';
import { mgrPlayer } from '../mgrPlayer';
import { fieldsOf, readGames, textOf } from './answers';

/** Fields of the channel information that `mgrChannel` keeps with a "_" before the name. */
// biome-ignore format: one list
const FLAGS = [
  'isThirdExit', 'isAbout', 'isMoreGame', 'isZuMoreGame', 'isShowUrlAdIcon', 'isJumpLeisureEnabled',
  'isShareEnabled', 'isUseSdkRank', 'isSupportRecordShare', 'isSupportClipboardData', 'isSupportInstallShortcut',
  'isSupportFindMinigames', 'isSupportRecommendationBtn', 'is4399Watermark', 'isSupportChannelMoreGameBox',
  'isSupportHalloween',
] as const;
const TEXTS = ['sdcardPath', 'packageVersion', 'copChannelId', 'zusdkVersion', 'cdkChannelId'] as const;
const KEPT_IN_REVIEW: readonly string[] = ['isThirdExit', 'isShareEnabled'];

export interface PayInfo {
  payId: string;
  name: string;
  price: number;
}

declare global {
  interface Messages {
    MSG_SDK_PAY_INFO: readonly PayInfo[];
  }
}

const readPayPoints = (points: unknown): PayInfo[] =>
  Object.entries(fieldsOf(points)).map(([payId, point]) => {
    const { proName, price } = fieldsOf(point);
    // The price is divided by 100, so 600 becomes 6. A missing or non-numeric price becomes 0,
    // since NaN is falsy.
    return { payId, name: textOf(proName), price: (Number(price) || 0) / 100 };
  });

/** Passes the channel information, which the SDK sends when the game has loaded, on to the managers. */
export const applyChannelInfo = (info: ChannelInfo): void => {
  mgrCop.onReceiveSdkCop(textOf(info.copInfo));
  mgrChannel._cardType = info.cardType;
  // Only null or undefined turns into true here; an explicit false stays. The flags below work the
  // other way round: a missing one becomes false.
  mgrChannel._isPayEnabled = info.isPayEnabled ?? true;
  for (const flag of FLAGS) mgrChannel[`_${flag}`] = !!info[flag];
  mgrChannel.setInterPushConfig(readGames(info.jumpInfo));
  const lines = info.customerServiceInfo;
  mgrChannel.customerServiceInfo = Array.isArray(lines) ? lines.map(textOf) : [];
  if (info.payInfo) mgrChannel.sendMsg('MSG_SDK_PAY_INFO', readPayPoints(info.payInfo));
  mgrPlayer._setDeviceCode(textOf(info.uuid));
  for (const name of TEXTS) Const[name] = textOf(info[name]);
  mgrChannel.setChannelName(textOf(info.appName));
  if (!Const.isForceFirstReviewVersion) return;
  // The kept flags still hold what the SDK sent. `_isPayEnabled` and `_cardType` are not in the
  // list, so they keep their values, too.
  for (const flag of FLAGS) if (!KEPT_IN_REVIEW.includes(flag)) mgrChannel[`_${flag}`] = false;
  mgrChannel.setInterPushConfig([]);
};
