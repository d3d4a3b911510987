import type { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { mgrPool } from '#game/manager/core/mgrPool';
import { mgrSdk } from '#game/manager/core/mgrSdk';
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

const dayOf = (key: string): string =>
  zu.formatDate(new Date(mgrSdk.getCopNumberValueByKey(key) * 1000), 'M.d');

/** A cake that opens when it is claimed. */
export class vBirthdayGiftDialog extends withPrefab(GiftDialogBase, 'dialog/vBirthdayGiftDialog', {
  CC_buttonReceive: 'onTouchButtonBuy',
}) {
  protected readonly shopId = Const.BIRTHDAY_SHOP_ID;
  protected readonly reason = '生日礼包领取';
  #cake: Spine | null = null;
  #glow: AnimNode | null = null;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.labelTime.string = zu.format(
      '%s-%s领取',
      dayOf('b_op_birthday_gift_begin_time'),
      dayOf('b_op_birthday_gift_end_time'),
    );
    this.#cake = mgrPool.get('spine', CAKE);
    if (this.#cake) this.nodeSpine.addChild(this.#cake);
    this.#rest();
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#putAway(this.#cake);
    this.#putAway(this.#glow);
  }

  protected override buy(): void {
    this.buttonReceive.node.active = false;
    this.#cake?.play('mov_2', false);
    this.#glow = mgrPool.get('animNode', GLOW.id);
    if (this.#glow) {
      this.nodeSpine.addChild(this.#glow, 1);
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
    this.#putAway(this.#glow);
    this.#glow = null;
    this.#rest();
    this.setClickShadowClose(true);
  }

  #rest(): void {
    this.#cake?.play('mov_1');
    this.buttonReceive.node.active = true;
  }

  #putAway(node: Node | null): void {
    node?.removeFromParent();
    mgrPool.put(node);
  }
}
