/*
 * Runs one round of the skewer game on screen. Loading leads to `onLoadedInit`, which builds the
 * `SkewerGame`; from then on each frame takes time off the clock and moves the game, while a click
 * shoots. When a skewer is full, it flies to its slot and `#pauses` holds back clock, movement and
 * shots, until `#goOn` either resumes the round or finishes it. `SkewerGame` keeps the counts and
 * the time, and this class passes it nodes, steps and shots and shows the outcome.
 */
import { call, delay, jumpTo, parallel, rotateTo, scaleTo, sequence } from '#engine/action';
import { assets } from '#engine/assets/assets';
import { collisions, PolygonCollider } from '#engine/scene/colliders';
import { view } from '#engine/scene/view';
import { Sprite } from '#engine/ui/Sprite';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrShader } from '#game/manager/core/mgrShader';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrSGameGourd } from '#game/manager/smallgame/mgrSGameGourd';
import { type GourdStage, SkewerGame } from '#game/manager/smallgame/SkewerGame';
import type { vGourdSugerItem } from '#game/view/node/smallgame/vGourdSugerItem';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { withPrefab } from '#zuframework/view/withPrefab';
import { GameDialogBase } from './GameDialogBase';
import { blinkAway, flyOnto } from './gourd/leave';
import { Skewer } from './gourd/Skewer';

const NAME = 'vSmallGameGourdDialog';
const SUGER_PREFAB = 'view/node/vGourdSugerItem';
const SLOTS = [1, 2, 3, 4, 5, 6, 7, 8] as const;
/** Seconds. On a slow device the game gets slower, instead of jumping ahead. */
const LONGEST_STEP = 0.05;

const SOUND = { shot: 331, hit: 332, full: 333, stored: 114 };

/**
 * `grow` and `shrink` together last as long as `fly`, 0.2 + 0.4 = 0.6, so the skewer reaches its
 * final size just as it lands. The other times are seconds too.
 */
const STORE = { wait: 0.1, fly: 0.6, height: 100, angle: 65, grow: 0.2, shrink: 0.4, after: 0.1 };

/** Two rows of fruit glide past; a skewer shot at the right moment catches one of each. */
export class vSmallGameGourdDialog extends withPrefab(GameDialogBase, `dialog/${NAME}`, {
  CC_nodeFirePolygon: PolygonCollider,
  CC_nodeTarget1: Sprite,
  CC_nodeTarget2: Sprite,
  CC_nodeTarget3: Sprite,
  CC_nodeTarget4: Sprite,
  CC_nodeTarget5: Sprite,
  CC_nodeTarget6: Sprite,
  CC_nodeTarget7: Sprite,
  CC_nodeTarget8: Sprite,
}) {
  readonly building = mgrSGameGourd;
  /**
   * Null until `onLoadedInit`; `bInitCompleted` keeps `onEnterFrame` away from it before that.
   */
  game: SkewerGame<vGourdSugerItem> = null!;
  #row: GourdStage | null = null;
  #skewer: Skewer = null!;
  /** Reasons for which the game stands still: a full skewer is put away, or a tutorial speaks. */
  readonly #pauses = new Set<'fire' | 'guide'>();

  /**
   * Looked up on first use and then kept, since the frame and init code ask for it repeatedly.
   */
  get row(): GourdStage {
    this.#row ??= mgrCfg.get('game_gourd_stage_db', this.context.stageId);
    return this.#row;
  }
  get stageId(): number {
    return this.row.id;
  }
  get bSuccess(): boolean {
    return this.game.bWon;
  }

  /** Where full skewers are put away, one after another. */
  get #targets(): Sprite[] {
    return SLOTS.map((n) => this[`nodeTarget${n}`]);
  }

  // ---- it opens ----

  /** The game begins once its fruits have loaded. */
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const pictures = (this.row.ratios ?? []).map(
      ([sugerId]): string => mgrCfg.get('game_gourd_suger_db', sugerId, 'icon') ?? '',
    );
    // Loading may finish after the dialog has been closed or destroyed; then no game may begin.
    const begin = () => this.isValid && !this.bClosing && this.onLoadedInit();
    // The pictures are requested once the prefab is there, and the game begins after both, so the
    // fruits can be created at once.
    mgrDirector.loadRes(SUGER_PREFAB, 'prefab', () => assets.loadList(pictures, 'frame', begin), this);
  }

  onLoadedInit(): void {
    this.begin();
    collisions.enabled = true;
    this.labelEnemyName.string = mgrPlayer.createRandomName();
    this.labelPlayerName.string = mgrPlayer.getName() ?? '我';
    this.#skewer = new Skewer(this.nodeFire, this.nodeFireCenterHolder);
    this.game = this.#newGame();
    this.nodeMask.active = false;
    // With a `targetCount` of 3, the slots at index 0 to 2 show and the other five are hidden.
    for (const [i, { node }] of this.#targets.entries()) node.active = i < this.row.targetCount;
    Tools.registerTouchHandler(this.nodeGameContentArea, (event) => this.onTouchHandler(event));
    // Must follow `#newGame`, because from here on `onEnterFrame` reads `game`.
    this.bInitCompleted = true;
    this.sendMsg('MSG_GUIDE_POINT', { id: `${NAME}.onLoadedInit` });
    this.registerStates();
  }

  #newGame(): SkewerGame<vGourdSugerItem> {
    const { nodeLine1, nodeLine2, nodeFire, nodeFireMoveEndHolder, nodeFirePolygon } = this;
    // The rows also cover the space beside the dialog: with 96 on either side and a width of 576,
    // `width` becomes 768.
    const beside = view.beyond;
    const places = {
      lines: [nodeLine1, nodeLine2] as const,
      // measured within the dialog, which may still be growing to its size
      left: this.toCorner(nodeLine1.toWorld()).x - nodeLine1.x + beside.left,
      width: beside.left + mgrDirector.width + beside.right,
      fire: nodeFire,
      fireEnd: nodeFireMoveEndHolder.y,
      // A function, so that the shape is read when it is needed and not once at the start.
      tip: () => nodeFirePolygon.shape,
    };
    // `lineIndex` 1 means the first row; any other value puts the fruit into the second.
    const create = (sugerId: number, lineIndex: number) => {
      const suger = mgrDirector.createView('vGourdSugerItem', { sugerId, lineIndex })!;
      return (lineIndex === 1 ? nodeLine1 : nodeLine2).addChild(suger);
    };
    return new SkewerGame(this.row, places, create, {
      onBad: (suger) => {
        mgrSound.play(SOUND.hit);
        blinkAway(suger);
      },
      // `add` runs first, and its result tells `flyOnto` where the fruit has to go.
      onTaken: (suger) => {
        mgrSound.play(SOUND.hit);
        flyOnto(suger, this.#skewer.add(suger.context.sugerId));
      },
    });
  }

  // ---- it runs ----

  override onEnterRunning(): void {
    super.onEnterRunning();
    this.#pauses.delete('fire');
  }
  onExecuteRunning(): void {
    // Each reason is added and removed on its own, so the end of a tutorial can't lift the pause
    // of a skewer that is still being put away.
    if (mgrGuide.isGuiding()) this.#pauses.add('guide');
    else this.#pauses.delete('guide');
  }

  onTouchHandler(event: TouchLike): void {
    if (!event.isClick() || !this.bRunning || this.game.bFlying || this.bGameOver || this.#pauses.size)
      return;
    this.game.shoot();
    mgrSound.play(SOUND.shot);
  }

  override onEnterFrame(dt: number): void {
    if (!this.bInitCompleted || this.bGameOver || this.#pauses.size) return;
    const step = Math.min(dt, LONGEST_STEP);
    this.refreshTime(step);
    // `refreshTime` may just have ended the game, so the state is checked again before anything
    // moves.
    if (this.bGameOver || !this.bRunning) return;
    if (this.game.move(step)) this.onFireGotOneCompleted();
  }

  refreshTime(dt: number): void {
    const { game } = this;
    // A `dt` of 0 only redraws. With 45 of 60 seconds left, the elapsed share shown is 0.25. At
    // exactly 0 the game still goes on; it ends below that.
    game.leftTime -= dt;
    this.showProgress(game.progress, 1 - game.leftTime / game.totalTime);
    if (game.leftTime < 0) this.finishGame();
  }

  // ---- a skewer is full ----

  onFireGotOneCompleted(): void {
    this.#pauses.add('fire');
    this.game.complete();
    // the last skewer wins the game, even if the player leaves while it is put away
    if (this.game.bWon) this.settle();
    // Shows the progress that `complete` has just changed, without taking any time.
    this.refreshTime(0);
    mgrSound.play(SOUND.full);
    const { nodeFire } = this;
    // Kept from before the flight, to put the skewer back afterwards.
    const home = nodeFire.position;
    // `complete` has already counted this skewer, so the first one has count 1 and goes to index
    // 0.
    const target = this.#targets[this.game.firGotCompletedCount - 1]!;
    // `jumpTo` moves within the parent of `nodeFire`, while the slot has a different place in the
    // tree, so the position is converted through world coordinates.
    const place = nodeFire.parent!.toLocal(target.node.toWorld());
    nodeFire.runAction(
      sequence(
        delay(STORE.wait),
        parallel(
          jumpTo(STORE.fly, place, STORE.height),
          rotateTo(STORE.fly, STORE.angle),
          sequence(scaleTo(STORE.grow, 1.2), scaleTo(STORE.shrink, 0.3)),
        ),
        call(() => {
          mgrSound.play(SOUND.stored);
          nodeFire.opacity = 0;
          mgrShader.setNormal(target);
        }),
        delay(STORE.after),
        call(() => {
          // The skewer returns and is emptied while its opacity is 0, so the player doesn't see it
          // jump; `#goOn` makes it visible again.
          nodeFire.position = home;
          nodeFire.angle = 0;
          nodeFire.scale = 1;
          this.#skewer.clear();
          this.#goOn();
        }),
      ),
    );
  }

  #goOn(): void {
    // After a win the 'fire' pause stays set, so neither the clock nor a click can act on the
    // finished game.
    if (this.game.bWon) {
      this.finishGame();
      return;
    }
    this.#pauses.delete('fire');
    this.nodeFire.opacity = 255;
  }

  override onEnterGameOver(): void {
    this.showResult();
  }

  override onDestroy(): void {
    super.onDestroy();
    // The switch is shared and not part of this dialog, so it must be turned off when the dialog
    // goes.
    collisions.enabled = false;
  }
}
