/*
 * Gives a balloon a random look and tells its owner when it is touched. The look is settled at
 * construction, the picture and ribbon follow when the prefab has loaded, and the owner asks for
 * the matching burst. Nothing here moves the balloon or reads its speed; that is up to the owner,
 * who can also bring it back with floatIn() after vanish().
 */
import { fadeIn } from '#engine/action';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

interface BalloonContext extends Context {
  itemId?: number;
  fOnClick?: (balloon: vPvpLotteryStep1Item) => void;
}

/**
 * Picture, ribbon and burst of one row belong together; mixing rows would make a balloon burst in
 * another colour.
 */
const LOOKS = [
  { picture: 'img_11', ribbon: 'mov_1', burst: '47_qiqiu_orange' },
  { picture: 'img_13', ribbon: 'mov_2', burst: '47_qiqiu_pink' },
  { picture: 'img_12', ribbon: 'mov_3', burst: '47_qiqiu_blue' },
  { picture: 'img_14', ribbon: 'mov_4', burst: '47_qiqiu_green' },
] as const;

/** A balloon of the live room's lottery. What it holds shows when it has burst. */
export class vPvpLotteryStep1Item extends withPrefab(ViewBase, 'node/vPvpLotteryStep1Item') {
  static override waits = ['setItemId'];
  declare context: BalloonContext;

  /** Units a second. */
  speed = 0;
  bPopped = false;
  readonly #look = Tools.randomGotOneArrayData(LOOKS)!;
  #itemId: number | null;
  readonly #borrowed = new Borrowed();

  constructor(context: BalloonContext) {
    super(context);
    // Null means that the balloon holds nothing.
    this.#itemId = context.itemId ?? null;
  }

  override onResourceLoaded(): void {
    this.buttonEvent.setActionEnable(false);
    this.buttonEvent.setSoundEnable(false);
    this.spriteBgIcon.loadSpriteFrame(`2d/ui/pvp_lottery/${this.#look.picture}`);
    this.#borrowed.take('spine', 'ui_qiqiusheng', this.nodeSpine)?.play(this.#look.ribbon);
  }

  setItemId(itemId: number, bClear = false): void {
    // bClear wins over the number: setItemId(5, true) leaves null.
    this.#itemId = bClear ? null : itemId;
  }
  getItemId(): number | null {
    return this.#itemId;
  }
  getBombAnimNodeId(): string {
    return this.#look.burst;
  }

  floatIn(): void {
    this.bPopped = false;
    this.active = true;
    this.opacity = 0;
    // Ends a fade that is still under way before the new one starts. Any other action on the
    // balloon ends too, so movement by actions has to start after floatIn().
    this.stopAllActions();
    this.runAction(fadeIn(0.5));
  }

  /** Makes way for touches on the balloons behind it. */
  vanish(): void {
    this.bPopped = true;
    this.active = false;
  }

  /** A touch is enough, without a click, as balloons are quick. */
  onTouchButtonEvent(event: TouchLike): void {
    if (event.name === 'began') this.context.fOnClick?.(this);
  }

  override onDestroy(): void {
    this.#borrowed.giveAllBack();
    super.onDestroy();
  }
}
