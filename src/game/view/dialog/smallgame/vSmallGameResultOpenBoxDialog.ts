import { call, jumpTo, parallel, removeSelf, rotateBy, scaleTo, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrSound } from '#game/manager/core/mgrSound';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { Seconds } from '#zuframework/component/Seconds';
import { Timer } from '#zuframework/utils/Timer';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { Spine } from '#zuframework/view/node/Spine';
import { withPrefab } from '#zuframework/view/withPrefab';

export interface BonusContext extends Context {
  itemId: number;
  amount: number;
}

/** `amount` falls out with each of the `hits`. */
interface MonsterContext extends BonusContext {
  hits: number;
}

const SOUND = { curtain: 153, hit: 157, landed: 111 };
const HAMMER = '2d/ui/sgame_result/img_hamer';
const TAP_GAP = 0.01;
/** Seconds until the monster falls from the sky, and until it stands. */
const APPEAR = 0.3;
const STAND = 1.5;
const THROW = { time: 0.4, height: 100, from: 0.2, most: 1.2 };
/** Heights above the monster's feet. */
const HEAD = 230;
const POCKET = 90;
const ICON_SCALE = 0.4;

/**
 * The treasure monster. Every tap throws a hammer that shakes something out of it, until it has had enough. All of that was
 * given to the player with the result of the game: this only shows it.
 */
export class vSmallGameResultOpenBoxDialog extends withPrefab(
  DialogBase,
  'dialog/vSmallGameResultOpenBoxDialog',
) {
  declare context: MonsterContext;

  /** Taps for a full bar. The monster never stands that many, so the end comes as a surprise. */
  readonly PROGRESS_CLICK_COUNT = 18;
  /** Taps that it stands. */
  readonly OPEN_CLICK_COUNT: number;
  clickedCount = 0;
  /** Seconds until it ends by itself, from the first tap on. */
  leftBackCount = Tools.random(3, 5);
  totalRewardedAmount = 0;
  spineMon: Spine | null = null;
  timeoutTimer: Seconds | null = null;
  readonly #borrowed = new Borrowed();
  #bResultShown = false;

  constructor(context: MonsterContext) {
    super(context);
    this.context.bImmediately = true;
    this.OPEN_CLICK_COUNT = context.hits;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    mgrSound.play(SOUND.curtain);
    this.buttonReceive.setSingleTouchGap(TAP_GAP);
    this.nodeEgg.opacity = 0;
    const monster = this.#isGold() ? 'mon_01' : 'mon_01_rmb';
    this.spineMon = this.#borrowed.take('spine', monster, this.nodeEgg);
    const appear = () => {
      this.spineMon?.play(['mov_2', 'mov_1']);
      this.nodeEgg.opacity = 255;
    };
    Timer.callLater(APPEAR, appear, this);
    Timer.callLater(STAND, () => (this.nodeMask.active = false), this);
  }

  override onDestroy(): void {
    this.#borrowed.giveAllBack();
    super.onDestroy();
  }

  #isGold(): boolean {
    return this.context.itemId === Const.ITEM_ID_GOLD;
  }

  // ---- hammers ----

  onTouchButtonReceive(event: TouchLike): void {
    if (!event.isClick() || this.#bResultShown) return;
    this.timeoutTimer ??= this.addComponent(Seconds, (clock) => {
      clock.onSecond = () => this.#countDown();
    });
    this.#throwHammer();
    this.clickedCount++;
    this.progressBar.progress = this.clickedCount / this.PROGRESS_CLICK_COUNT;
    if (this.clickedCount >= this.OPEN_CLICK_COUNT) this.showResult();
  }

  #countDown(): void {
    if (!mgrDirector.isOnTop(this)) return;
    this.leftBackCount--;
    if (this.leftBackCount < 0) this.showResult();
  }

  /** Above the monster's feet, on the canvas. */
  #above(height: number): Point {
    const { x, y } = this.nodeEgg.toWorld();
    return { x, y: y + height };
  }

  #throwHammer(): void {
    const { node } = this.buttonReceive;
    const hammer = mgrDirector.createSpriteNode(HAMMER);
    hammer.position = node.position;
    hammer.angle = Tools.random(0, 360);
    hammer.scale = THROW.from;
    node.parent!.addChild(hammer);
    const { time, height, most } = THROW;
    hammer.runAction(
      sequence(
        parallel(
          rotateBy(time, Tools.random(0, 1) ? 360 : -360),
          jumpTo(time, node.parent!.toLocal(this.#above(HEAD)), height),
          sequence(scaleTo(time / 2, most), scaleTo(time / 2, 1)),
        ),
        call(() => this.#hit()),
        removeSelf(),
      ),
    );
  }

  #hit(): void {
    mgrSound.play(SOUND.hit);
    this.#drop();
    const share = this.clickedCount / this.OPEN_CLICK_COUNT;
    if (share < 0.3) this.spineMon?.play('mov_3');
    else this.spineMon?.play(share < 0.7 ? 'mov_4' : 'mov_5');
  }

  #drop(): void {
    const { itemId, amount } = this.context;
    this.totalRewardedAmount += amount;
    const icons = Tools.random(3, 6);
    mgrEffect.tryFlyGotItem(itemId, icons, this.#above(POCKET), {
      bOffsetPos: true,
      startFlyOffScale: ICON_SCALE,
      flyCount: icons,
      completedCallback: () => {
        mgrSound.play(SOUND.landed);
        this.sendMsg('MSG_ROLL_TITLE_BAR_ITEM_AMOUNT', { itemId, delayTime: 0 });
      },
    });
  }

  /** Not once the sum is about to open. */
  override onTouchButtonClose(event: TouchLike): void {
    if (!this.#bResultShown) super.onTouchButtonClose(event);
  }

  /** Opens the sum. Hammers that are still in the air don't count. */
  showResult(): void {
    this.timeoutTimer?.destroy();
    if (this.#bResultShown || this.bClosing) return;
    this.#bResultShown = true;
    mgrDirector.warpDialogWithSmallEffect('vGotCoinSgameOpenBoxResultDialog', {
      itemId: this.context.itemId,
      amount: this.totalRewardedAmount || 1,
      fOnDialogClose: () => this.closeDialog(true),
    });
  }
}
