import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import type { Door } from '../Door';

/** The name is spelled like its button's, `CC_buttoneExchange`. */
export default {
  icon: '2d/sticker/exchange-code',
  text: '兑换',
  place: 'box',
  order: 8,
  open: () => mgrDirector.warpDialogWithSmallEffect('vOpCdkDialog'),
  isShown: () => mgrSdk.getCopNumberValueByKey('b_op_cdk') === 1,
} satisfies Door;
