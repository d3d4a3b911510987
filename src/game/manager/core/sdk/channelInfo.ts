import { Const } from '../../../Const';
import { mgrShop } from '../../shop/mgrShop';
import { mgrChannel } from '../mgrChannel';
import { mgrCop } from '../mgrCop';
import { mgrPlayer } from '../mgrPlayer';

/** What the host offers, as the SDK sends it when the game has loaded. */
// biome-ignore format: one list
const FLAGS = [
  'isThirdExit', 'isAbout', 'isMoreGame', 'isZuMoreGame', 'isShowUrlAdIcon', 'isJumpLeisureEnabled',
  'isShareEnabled', 'isUseSdkRank', 'isSupportRecordShare', 'isSupportClipboardData', 'isSupportInstallShortcut',
  'isSupportFindMinigames', 'isSupportRecommendationBtn', 'is4399Watermark', 'isSupportChannelMoreGameBox',
  'isSupportHalloween',
] as const;
const KEPT_IN_REVIEW: readonly string[] = ['isThirdExit', 'isShareEnabled'];

interface PayPoint {
  proName: string;
  /** In hundredths of the currency unit. */
  price: string;
}

export type ChannelInfo = Partial<Record<(typeof FLAGS)[number], boolean>> & {
  copInfo?: string;
  cardType?: number;
  isPayEnabled?: boolean | null;
  jumpInfo?: { index: string; url: string }[];
  payInfo?: Record<string, PayPoint>;
  uuid?: string;
  sdcardPath?: string;
  packageVersion?: string;
  copChannelId?: string;
  zusdkVersion?: string;
  cdkChannelId?: string;
  appName?: string;
};

/** Hands the channel information to the managers that it concerns. */
export const applyChannelInfo = (info: ChannelInfo): void => {
  mgrCop.onReceiveSdkCop(info.copInfo ?? '');
  mgrChannel._cardType = info.cardType;
  mgrChannel._isPayEnabled = info.isPayEnabled ?? true;
  for (const flag of FLAGS) mgrChannel[`_${flag}`] = !!info[flag];
  mgrChannel.setInterPushConfig(info.jumpInfo ?? []);
  if (info.payInfo) {
    const list = Object.entries(info.payInfo).map(([payId, { proName, price }]) => ({
      payId,
      name: proName,
      price: (Number(price) || 0) / 100,
    }));
    mgrShop.onReceiveSdkPayInfo(list);
  }
  mgrPlayer._setDeviceCode(info.uuid ?? '');
  const {
    sdcardPath = '',
    packageVersion = '',
    copChannelId = '',
    zusdkVersion = '',
    cdkChannelId = '',
  } = info;
  Object.assign(Const, { sdcardPath, packageVersion, copChannelId, zusdkVersion, cdkChannelId });
  mgrChannel.setChannelName(info.appName);
  if (!Const.isForceFirstReviewVersion) return;
  for (const flag of FLAGS) if (!KEPT_IN_REVIEW.includes(flag)) mgrChannel[`_${flag}`] = false;
  mgrChannel.setInterPushConfig([]);
};
