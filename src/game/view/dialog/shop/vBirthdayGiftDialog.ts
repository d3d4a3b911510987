import { Const } from '#game/Const';
import { mgrSdk } from '#game/manager/core/mgrSdk';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { Timer } from '#zuframework/utils/Timer';
import { zu } from '#zuframework/utils/zu';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import type { Spine } from '#zuframework/view/node/Spine';
import { withPrefab } from '#zuframework/view/withPrefab';
import { GiftDialogBase } from './GiftDialogBase';

const CAKE = 'ui_dangaolihe';
const GLOW = { id: '47_baoxiang_glow', y: 130 };
/** Seconds until the lid is off. */
const OPEN_TIME = 0.5;

const dateIn = (key: string): Date => new Date(mgrSdk.getCopNumberValueByKey(key) * 1000);

/** When it can be claimed. An end beyond all calendars stands for "for ever". */
const timeText = (): string => {
  const begin = dateIn('b_op_birthday_gift_begin_time');
  const end = dateIn('b_op_birthday_gift_end_time');
  if (Number.isNaN(end.getTime())) return '随时领取';
  return zu.format('%s-%s领取', zu.formatDate(begin, 'M.d'), zu.formatDate(end, 'M.d'));
};

/** A cake that opens when it is claimed. */
export class vBirthdayGiftDialog extends withPrefab(GiftDialogBase, 'dialog/vBirthdayGiftDialog', {
  CC_buttonReceive: 'onTouchButtonBuy',
}) {
  protected readonly shopId = Const.BIRTHDAY_SHOP_ID;
  protected readonly reason = '生日礼包领取';
  readonly #borrowed = new Borrowed();
  #cake: Spine | null = null;
  #glow: AnimNode | null = null;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.labelTime.string = timeText();
    this.#cake = this.#borrowed.take('spine', CAKE, this.nodeSpine);
    this.#rest();
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#borrowed.giveAllBack();
  }

  protected override buy(): void {
    this.buttonReceive.node.active = false;
    this.#cake?.play('mov_2', false);
    this.#glow = this.#borrowed.take('animNode', GLOW.id, this.nodeSpine, 1);
    if (this.#glow) {
      this.#glow.y = GLOW.y;
      this.#glow.play();
    }
    Timer.callLater(OPEN_TIME, () => this.#claim(), this);
  }

  /** If the gift could not be had, the cake closes again, and a tap beside it leads out. */
  #claim(): void {
    if (this.bClosing) return;
    super.buy();
    if (this.bClosing) return;
    this.#borrowed.giveBack(this.#glow);
    this.#rest();
    this.setClickShadowClose(true);
  }

  #rest(): void {
    this.#cake?.play('mov_1');
    this.buttonReceive.node.active = true;
  }
}
