import {
  actionFloat,
  call,
  delay,
  ease,
  fadeIn,
  fadeOut,
  moveTo,
  parallel,
  scaleTo,
  sequence,
} from '#engine/action';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import type { CPartType } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { CollectionScriptAddMergePartSecondOutput } from '#game/manager/merge/CollectionScriptAddMergePartSecondOutput';
import { mgrBuff } from '#game/manager/merge/mgrBuff';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import type { vGoldUp } from '#game/view/node/merge/vGoldUp';
import { Timer } from '#zuframework/utils/Timer';
import type { IncomeNodes } from './incomeNodes';

const REFRESH_TIME = 2;
const FLUTTER = { period: 3, distance: 30 };
const JOIN = { appear: 0.2, stay: 0.4, fly: 0.4, scale: 0.6 };
const ROLL_TIME = 0.4;
/** A coin shows the income of so many seconds. */
const SHOWN_SECONDS = 3;
/** How far a coin with the longest amount, "+1234万", reaches to the right. */
const REACH = 106;
const CASCADE = { next: 0.5, stay: 0.3, fade: 0.1 };

/** Coins that show what the boards earn. Each of the places has one. */
export class EarnedGold {
  readonly #coins: ReadonlyMap<Node, vGoldUp>;

  constructor(
    readonly layer: Node,
    places: readonly Node[],
  ) {
    this.#coins = new Map(places.map((place) => [place, mgrDirector.createView('vGoldUp')!]));
    for (const coin of this.#coins.values()) layer.addChild(coin).opacity = 0;
  }

  rise(from: Node, type: CPartType, offset: Point): void {
    mgrEffect.easeUpFlutter(this.#place(from, type, offset));
  }

  /** The coin flies up to the sum of all boards. */
  join(sum: Node, from: Node, type: CPartType): void {
    const coin = this.#place(from, type, { x: 0, y: 0 });
    const { appear, stay, fly, scale } = JOIN;
    const goal = this.layer.toLocal(sum.toWorld({ x: 0, y: 0 }));
    coin.stopAllActions();
    coin.opacity = 0;
    coin.scale = 1;
    coin.runAction(
      sequence(
        fadeIn(appear),
        delay(stay),
        // it is gone before it would cover the sum
        parallel(moveTo(fly, goal).easing(ease.sineIn()), scaleTo(fly, scale), fadeOut(fly)),
      ),
    );
  }

  /** For when the layer moves away: coins in flight would turn up in the wrong place. */
  hide(): void {
    for (const coin of this.#coins.values()) {
      coin.stopAllActions();
      coin.opacity = 0;
    }
  }

  #place(from: Node, type: CPartType, offset: Point): vGoldUp {
    const coin = this.#coins.get(from)!;
    const { x, y } = from.toWorld(offset);
    const place = this.layer.toLocal({ x: Math.min(x, mgrDirector.width - REACH), y });
    coin.setPosition(place.x, place.y);
    const gold = Math.ceil(SHOWN_SECONDS * mgrMerge.__getUnitOutputByType(type));
    coin.fillCount(`+${mgrPlayer.getFineAmountStr(gold)}`);
    return coin;
  }
}

/** The income of the merge boards on the main screen. */
export class Income {
  readonly #gold: EarnedGold;
  #total = -1;

  constructor(
    readonly hud: Node,
    readonly nodes: IncomeNodes,
  ) {
    const places = nodes.boards.map(({ earned }) => earned);
    this.#gold = new EarnedGold(nodes.info, places);
    // a board that opens before the main screen has come in shows them, too
    this.onTimerLoop();
  }

  show(): void {
    this.onTimerLoop();
    Timer.callLoop(REFRESH_TIME, () => this.onTimerLoop(), this.hud);
    this.nodes.info.runAction(fadeIn(0.3));
    mgrEffect.easeUpDownFlutter(
      this.nodes.content,
      () => this.effectPartFlagNodeHud(),
      FLUTTER.period,
      FLUTTER.distance,
    );
  }

  hideCoins(): void {
    this.#gold.hide();
  }

  onTimerLoop(): void {
    for (const { type, label } of this.nodes.boards) label.string = `Lv${mgrMerge.getLevelByType(type)}`;
    this.#rollTotal(Math.floor(mgrMerge.__getUnitOutput()));
    const bonus = mgrBuff.calcOutput() + new CollectionScriptAddMergePartSecondOutput().getRatio();
    // rounding errors must not turn 30 % into 29 %
    this.nodes.bonus.string = `${Math.floor(100 * bonus + 1e-6)}%`;
  }

  #rollTotal(total: number): void {
    const before = this.#total;
    if (total === before) return;
    this.#total = total;
    const label = this.nodes.total;
    const show = (gold: number) => {
      label.string = mgrPlayer.getFineAmountStr(Math.floor(gold));
    };
    label.node.stopAllActions();
    if (before < 0) show(total);
    else label.node.runAction(actionFloat(ROLL_TIME, before, total, show));
  }

  /** One board after the other shows its picture and its gold. */
  effectPartFlagNodeHud(): void {
    const { boards } = this.nodes;
    const end = CASCADE.next * (boards.length - 1) + CASCADE.stay;
    for (const [i, { type, earned }] of boards.entries()) {
      const wait = CASCADE.next * i;
      const appear = call(() => {
        earned.opacity = 255;
        this.#gold.join(this.nodes.gold, earned, type);
      });
      earned.stopAllActions();
      earned.opacity = 0;
      earned.runAction(sequence(delay(wait), appear, delay(end - wait), fadeOut(CASCADE.fade)));
    }
  }
}
