/*
 * Runs a lottery from the full gift bar to the payment. `tryStart` makes the bunny jump into
 * place, `#release` sets out the balloons, `#pop` and `#drop` send a token towards the bag, and
 * `#land` gathers the item ids until the fifth one triggers `#pay`. Closing the last reward tip
 * leads to `#end`, which brings the page back. `view.lotteryUIShowingStep` is shared with the
 * dialog: 1 while balloons are out, 2 during the wishes, 0 after the end. `update` needs a call
 * every frame, since balloons and wishes move only there.
 */
import { call, delay, jumpTo, moveTo, parallel, removeSelf, scaleTo, sequence } from '#engine/action';
import { view as glass } from '#engine/scene/view';
import { Const } from '#game/Const';
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { GrantedItem } from '#game/manager/core/player/grantItems';
import { vPvpLotteryStep1Item } from '#game/view/node/contest/vPvpLotteryStep1Item';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import type { vPvpPkDialog } from '../vPvpPkDialog';
import { rewardProgress } from './showLikes';
import { WishRows } from './WishRows';

const LOTTERY1_BOMB_COUNT = 5;
const LOTTERY_DOWN_ITEM_ICON_ARR = ['01', '02', '03'].map((n) => `2d/ui/pvp_lottery/img_${n}`);
const BALLOONS = 10;
const SOUND_POP = 157;
const SOUND_WISHES = 1504;
const SOUND_WISH = 156;
/** The scale of the bunny on the progress bar, compared with the one that carries the bag. */
const SMALL = 0.25;
const { ITEM_ID_GOLD, ITEM_ID_RMB } = Const;

const away = (most: number): number => Tools.random(most) * (Tools.random(100) > 50 ? 1 : -1);
/** A few thousand gold, or a few minutes of income where that is more. */
const someGold = (): GrantedItem => {
  const amount = Tools.random(1000, 5000);
  // With an amount of 3000 and a basic reward of 50, the income is 3 * 60 * 50 = 9000 and replaces
  // the 3000. With a basic reward of 10 it is 1800, and the 3000 stays.
  const income = Math.round((amount / 1000) * 60 * mgrPlayer.getBascRewardGold());
  return { itemId: ITEM_ID_GOLD, amount: Math.max(amount, income) };
};

const rewardOf = (itemId: number): GrantedItem => {
  if (itemId === ITEM_ID_GOLD) return someGold();
  if (itemId === ITEM_ID_RMB) return { itemId, amount: Tools.random(3, 6) };
  const part = { itemId, amount: 1 };
  // the first lottery of a day surely gives clothes
  if (mgrOfflinePvp.bFirst) {
    // Only ids other than gold and RMB get this far, so those two leave the flag standing for a
    // later draw. The first part in a batch uses it up, and the parts after it depend on the
    // ratio.
    mgrOfflinePvp.bFirst = false;
    return part;
  }
  const ratio = mgrCfg.get('pvp_like_reward_db', 1, 'rewardPartRatio') || 0;
  // A draw above the ratio turns the part into gold, so a popped balloon still pays something.
  return Tools.random(100) <= ratio ? part : someGold();
};

/** The lottery of the live room: a full bar of gifts brings ten balloons, and five of them may be popped. */
export class Lottery {
  lotteryStep1ItemArr: vPvpLotteryStep1Item[] = [];
  /**
   * Counts balloons at the click. `#landed` catches up about 1.1 seconds later (0.2 waiting, 0.3
   * swelling, 0.6 falling), so the limit on pops has to be checked against this number and not
   * against what is in the bag.
   */
  lotteryStep1BombBallonCount = 0;
  /** What has landed in the bag. It is drawn when all is paid: a page closed before that must not use up the sure clothes. */
  readonly #landed: number[] = [];
  /**
   * Lets `update` move the balloons. Set when all of them are in the array, and cleared before
   * `#pay` destroys them.
   */
  bLotteryStep1MoveReadied = false;
  readonly #borrowed = new Borrowed();
  readonly #home: { x: number; y: number };
  readonly #wishes: WishRows;

  constructor(readonly view: vPvpPkDialog) {
    this.#wishes = new WishRows(view.nodePvpLotteryStep2);
    Tools.registerTouchHandler(view.nodePvpLotteryStep2, (event) => event.isClick() && this.#leaveWishes());
    const { nodeSpineLotteryTuzi: place } = view;
    this.#home = { x: place.x, y: place.y };
    // the bunny stands behind the mouth of its bag
    this.#borrowed.take('spine', 'ui_tujifudai', place, -1);
  }

  tryStart(): void {
    const { view } = this;
    const { nodePvpLottery, nodeRewardPowerTuzi: small, nodeSpineLotteryTuzi: bunny } = view;
    const [likes, full] = rewardProgress();
    // Besides a full bar this asks for a bunny that is at rest and fully visible. The opacity also
    // keeps a second lottery from starting during the first: it drops to 0 below and is raised
    // again in `#end`.
    if (likes < full || small.getNumberOfRunningActions() || small.opacity < 255) return;
    // the bunny leaves the bar until the lottery is over
    small.opacity = 0;
    nodePvpLottery.active = true;
    view.nodePvpLotteryStep1.active = view.nodePvpLotteryStep2.active = false;
    // The two bunnies have different parents, so the point half a height below the small one's
    // origin goes through world coordinates into the space of the big one. The jump then seems to
    // start on the bar.
    const { x, y } = bunny.parent!.toLocal(small.toWorld({ x: 0, y: -small.height / 2 }));
    bunny.setPosition(x - 6, y);
    bunny.scale = SMALL;
    this.#showHint(true);
    mgrEffect.shineNode(view.buttonCloseTips.node);
    const jump = parallel(jumpTo(0.5, this.#home, 100), scaleTo(0.5, 1));
    bunny.runAction(
      sequence(
        jump,
        delay(0.4),
        call(() => this.#release()),
      ),
    );
  }

  #showHint(bShown: boolean): void {
    const { buttonCloseTips, labelTips } = this.view;
    buttonCloseTips.node.active = labelTips.node.active = bShown;
  }
  hideHint(): void {
    mgrEffect.stopShineNode(this.view.buttonCloseTips.node);
    this.#showHint(false);
  }

  // ---- what could be won: a step that no way leads to but the testers' ----

  tryEnterRewardSecondStepUI(): void {
    const { view } = this;
    const { nodeSpineLotteryTuzi: bunny } = view;
    mgrSound.play(SOUND_WISHES);
    view.lotteryUIShowingStep = 2;
    view.nodeBottomPk.active = view.nodeRightBottom.active = false;
    view.nodeTalkLayout.opacity = view.nodeRewardPowerTuzi.opacity = 0;
    view.nodePvpLottery.active = view.nodePvpLotteryStep2.active = true;
    view.nodePvpLotteryStep1.active = false;
    this.#wishes.fill();
    bunny.setPosition(this.#home.x + mgrDirector.width / 2, this.#home.y);
    // Half size while the wishes fly past. `#leaveWishes` sets the scale back to 1 before the
    // balloons come.
    bunny.scale = 0.5;
    bunny.runAction(moveTo(0.5, this.#home));
  }

  #leaveWishes(): void {
    // The touch handler stays registered for the life of the dialog. `#release` changes the step
    // to 1, so a second click can't set out another ten balloons.
    if (this.view.lotteryUIShowingStep !== 2) return;
    mgrSound.play(SOUND_WISH);
    this.view.nodeSpineLotteryTuzi.scale = 1;
    this.#release();
  }

  // ---- balloons ----

  #release(): void {
    const { view } = this;
    view.lotteryUIShowingStep = 1;
    view.nodePvpLotteryStep1.active = true;
    view.nodePvpLotteryStep2.active = false;
    // Parts the player already owns are left out. Gold and RMB are added without a condition, so
    // there is something to draw even when no part is missing. Drawing takes nothing off the list,
    // and several balloons may carry the same id.
    const missing = mgrCfg
      .get('pvp_like_reward_db', 1, 'rewardPartIds')
      .filter((id: number) => mgrPlayer.getItemAmount(id) <= 0);
    const candidates: number[] = [...missing, ITEM_ID_GOLD, ITEM_ID_RMB];
    for (let i = 0; i < BALLOONS; i++) {
      const balloon = vPvpLotteryStep1Item.with({
        itemId: Tools.randomGotOneArrayData(candidates),
        fOnClick: (one: vPvpLotteryStep1Item) => this.#pop(one),
      });
      view.nodePvpLotteryStep1.addChild(balloon);
      balloon.setPosition((i % 2 ? 0 : -50) + away(200), away(100));
      balloon.speed = Tools.random(150, 300);
      balloon.floatIn();
      this.lotteryStep1ItemArr.push(balloon);
    }
    this.bLotteryStep1MoveReadied = true;
  }

  /** The balloons rise, and begin again in the middle of the screen. */
  update(dt: number): void {
    if (this.view.lotteryUIShowingStep === 2) this.#wishes.update(dt);
    if (!this.bLotteryStep1MoveReadied) return;
    // Measured from the middle of the screen, where y is 0: half the height, plus what is visible
    // beyond it, plus 100, so that a balloon is well past the edge before it starts again.
    const top = mgrDirector.height / 2 + glass.beyond.top + 100;
    for (const balloon of this.lotteryStep1ItemArr) {
      balloon.y += balloon.speed * dt;
      if (balloon.y <= top) continue;
      balloon.y = 0;
      balloon.floatIn();
    }
  }

  #pop(balloon: vPvpLotteryStep1Item): void {
    // The limit holds while the last tokens are still falling, because the count was raised at the
    // click. A balloon that has been popped doesn't count again.
    if (this.lotteryStep1BombBallonCount >= LOTTERY1_BOMB_COUNT || balloon.bPopped) return;
    mgrSound.play(SOUND_POP);
    this.lotteryStep1BombBallonCount++;
    balloon.vanish();
    // Taken now, because a popped balloon stays in the array and `update` keeps raising it during
    // the 0.2 seconds before the token appears.
    const { x, y } = balloon;
    const itemId = balloon.getItemId()!;
    mgrTip.playAnimNodeIn(balloon.parent!, balloon.getBombAnimNodeId(), { x, y });
    Timer.callLater(0.2, () => this.#drop(itemId, x, y), this.view);
  }

  #drop(itemId: number, x: number, y: number): void {
    const { nodePvpLotteryStep1: sky, nodeSpineLotteryTuziItemHolder: bag } = this.view;
    // The picture is drawn at random and tells nothing about the item that will be paid.
    const token = mgrDirector.createSpriteNode(Tools.randomGotOneArrayData(LOTTERY_DOWN_ITEM_ICON_ARR)!);
    sky.addChild(token).setPosition(x, y);
    // `jumpTo` needs a target in the space of the token's parent, so the place of the bag is
    // converted through world coordinates.
    const fall = parallel(jumpTo(0.6, sky.toLocal(bag.toWorld({ x: 0, y: 0 })), 100), scaleTo(0.6, 0.5));
    const land = call(() => this.#land(itemId));
    token.runAction(sequence(scaleTo(0.3, 1.3), fall, land, removeSelf()));
  }

  // ---- rewards ----

  #land(itemId: number): void {
    this.#landed.push(itemId);
    // The same constant limits the pops, so exactly five tokens land in a round and payment comes
    // once. With fewer in the bag nothing is paid.
    if (this.#landed.length === LOTTERY1_BOMB_COUNT) this.#pay();
  }

  /** Pays all rewards at once, so that one full bar is never paid twice. */
  #pay(): void {
    // Emptying the list here lets the next round count from 0 again. The ids become real amounts
    // only at this point.
    const rewards = this.#landed.splice(0).map(rewardOf);
    for (const { itemId, amount } of rewards) mgrPlayer.addItemAmount(itemId, amount, '直播抽奖');
    const [likes, full] = rewardProgress();
    // Takes one full bar off and keeps the surplus: 130 likes with a bar of 100 leave 30 towards
    // the next lottery.
    mgrOfflinePvp.setRewardCount(Math.max(0, likes - full));
    this.lotteryStep1BombBallonCount = 0;
    this.bLotteryStep1MoveReadied = false;
    // The array is emptied in the same step, so `update` can't meet a destroyed balloon later.
    for (const balloon of this.lotteryStep1ItemArr.splice(0)) balloon.destroy();
    for (const [i, { itemId, amount }] of rewards.entries())
      mgrTip.addGotItemTip(itemId, amount, null, {
        ...(i > 0 && { bDisableInt: true }),
        ...(i === rewards.length - 1 && { fOnDialogClose: () => this.#end() }),
      });
  }

  #end(): void {
    const { view } = this;
    // The tip may be closed when the dialog is already gone, and a step of 0 means that the
    // lottery has ended before. In both cases there is nothing to restore.
    if (!view.isValid || !view.lotteryUIShowingStep) return;
    view.lotteryUIShowingStep = 0;
    for (const node of [view.nodeBottomPk, view.nodeRightBottom, view.nodeTalkLayout]) {
      node.active = true;
      node.opacity = 255;
    }
    view.nodeRewardPowerTuzi.opacity = 255;
    view.nodePvpLottery.active = false;
    this.#wishes.clear();
    this.hideHint();
    mgrGuide.registerGuideNode('vPvpPkDialog.buttonStart', view.buttonStart.node);
    view.guidePoint('lotteryCompleted', { lotteryNum: mgrOfflinePvp.getHistoryLotteryNum() });
  }

  clear(): void {
    this.#borrowed.giveAllBack();
  }
}
