/*
 * Plays a talk line by line between a left and a right speaker and ends with a choice to accept or
 * refuse. Loading the resources fetches the lines, registers the state handlers, draws the first
 * line and starts the entrance, whose end requests the ready state. Ready looks up the current
 * step and sets the buttons, then playing draws the line; each tap on next raises the step and
 * goes round again. Skip jumps to the highest step and to the ending state instead. The step, the
 * two sides and one avatar are shared by all of this.
 */
import { call, moveTo, scaleTo, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import type { Label } from '#engine/ui/Label';
import { unchecked } from '#engine/unchecked';
import { QuestType } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { mgrPlot, type PlotLine } from '#game/manager/dress/mgrPlot';
import { mgrSmallGameTask } from '#game/manager/smallgame/mgrSmallGameTask';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { vAvatar } from '#game/view/node/dress/vAvatar';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { FSMDialogBase } from '#zuframework/view/FSMDialogBase';
import type { Spine } from '#zuframework/view/node/Spine';
import { withPrefab } from '#zuframework/view/withPrefab';

interface PlotContext extends Context {
  plotId?: number | null;
  /** The task that the talk belongs to. */
  questId?: number;
}

interface Side {
  /**
   * Also the prefix of the columns that are read from a line, such as `leftName` and `leftScale`,
   * so it has to match the fields of PlotLine.
   */
  key: 'left' | 'right';
  /** Slides in, and is scaled as each line wants it. */
  stand: Node;
  /**
   * Parent of whoever is seated here, either a borrowed spine or the heroine's avatar.
   */
  holder: Node;
  plate: Node;
  name: Label;
  /**
   * Null while the place is empty or the heroine sits in it.
   */
  spine: Spine | null;
}

export enum PlotState {
  ready = 1,
  /**
   * Its handler redraws the line, which repeats the first one harmlessly after the entrance.
   */
  playing = 2,
  /**
   * Reached by skipping only. A talk that is tapped through gets its answers from the ready state
   * at the last line.
   */
  ending = 3,
  clear = 4,
}

/**
 * Marks the heroine in the name columns. The plate shows MY_NAME in its place, and she is drawn by
 * the avatar, not by a spine.
 */
const ME = '我';
const MY_NAME = '苏小汐';
const ANSWERED = 108001;
const ENTER_TIME = 0.3;
const SCALE_TIME = 0.2;
const GOAL = { x: 190, y: 420 };
const MERGE_VIEW = 'vMergeDialog';
const SMALL_GAMES = 'vSmallGameMainDialog';
const WORKSHOP = '2d/bg/workshop';

/** A talk about the task of the main quest. Accepting leads to the place where the task is done. */
export class vPlotDialog extends withPrefab(FSMDialogBase, 'dialog/vPlotDialog', {
  CC_buttonClick: 'onTouchButtonNext',
}) {
  declare context: PlotContext;
  /**
   * Stays null until the lines are known to exist, so nothing may read it before onResourceLoaded
   * has passed its early return.
   */
  #plot: Row<'plot_db'> = null!;
  #lines: PlotLine[] = [];
  #step = 1;
  #sides: Side[] = [];
  readonly #borrowed = new Borrowed();
  /** The heroine speaks on either side, or on none. */
  #avatar: vAvatar | null = null;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    const { plotId } = this.context;
    this.#lines = mgrPlot.getPlotTalk(plotId);
    // A plot without lines closes before any state is registered or any avatar made, so onDestroy
    // must cope with a null avatar.
    if (!this.#lines.length) {
      this.closeDialog(true);
      return;
    }
    this.#plot = mgrCfg.get('plot_db', plotId!);
    this.registerState(PlotState.ready, 'onEnterReady');
    this.registerState(PlotState.playing, 'updateTalk');
    this.registerState(PlotState.ending, 'onEnterEnding');
    this.registerState(PlotState.clear, 'onEnterClear');
    this.#build();
    this.updateTalk();
    this.#showButtons(false);
    this.#enter();
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#borrowed.giveAllBack();
    // While another speaker has her place, the avatar hangs on no parent and would not be
    // destroyed along with the dialog's nodes.
    if (!this.#avatar?.parent) this.#avatar?.destroy();
  }

  #build(): void {
    // One avatar serves both sides and moves between their holders.
    this.#avatar = vAvatar.with({ structAvatar: mgrCosmetic.getLastAvatar() });
    this.#sides = [
      {
        key: 'left',
        stand: this.nodeLeftSpineScale,
        holder: this.nodeLeftSpine,
        plate: this.nodeLeftName,
        name: this.labelLeftName,
        spine: null,
      },
      {
        key: 'right',
        stand: this.nodeRightSpineScale,
        holder: this.nodeRightSpine,
        plate: this.nodeRightName,
        name: this.labelRightName,
        spine: null,
      },
    ];
    const { acceptSelect, refuseSelect, goView } = this.#plot;
    this.labelAccept.string = acceptSelect;
    this.labelRefuse.string = refuseSelect;
    if (goView === MERGE_VIEW) this.spriteBg.loadSpriteFrame(WORKSHOP);
  }

  /**
   * Both speakers slide in together. When the right one has arrived the content scales up, and
   * only then does the talk become ready, about 0.6 seconds after the start. The right goal
   * mirrors the left: x is 190 there and -190 here.
   */
  #enter(): void {
    const { x, y } = GOAL;
    this.nodeLeftSpineScale.runAction(moveTo(ENTER_TIME, { x, y }));
    const begin = () => this.setNextState(PlotState.ready);
    const open = () => this.nodeContent.runAction(sequence(scaleTo(ENTER_TIME, 1), call(begin)));
    this.nodeRightSpineScale.runAction(sequence(moveTo(ENTER_TIME, { x: -x, y }), call(open)));
  }

  // ---- the talk ----

  /** If two lines have the same step, the later one counts. */
  #lineOf(step: number): PlotLine | undefined {
    return this.#lines.findLast(({ index }) => index === step);
  }

  onEnterReady(): void {
    // Steps begin at 1, so a talk whose lines lack that index closes itself here.
    if (!this.#lineOf(this.#step)) {
      this.setNextState(PlotState.clear);
      return;
    }
    this.#showButtons(!this.#lineOf(this.#step + 1));
    this.setNextState(PlotState.playing);
  }

  onEnterEnding(): void {
    this.#showButtons(true);
  }

  onEnterClear(): void {
    this.closeDialog();
  }

  /** Shows either the answers or the way on. */
  #showButtons(bChoice: boolean): void {
    // Next and skip both need a line to follow. On the last one they stay hidden even if no choice
    // is wanted.
    const bMore = !bChoice && !!this.#lineOf(this.#step + 1);
    this.nodeSelectBtn.active = bChoice;
    this.nodeNext.active = this.nodeSkip.active = bMore;
  }

  updateTalk(): void {
    const line = this.#lineOf(this.#step);
    if (!line) return;
    this.labelContent.string = line.talkContent;
    for (const side of this.#sides) this.#showSide(side, line);
  }

  #showSide(side: Side, line: PlotLine): void {
    const { key, stand, holder, plate } = side;
    const [who, scale] = [line[`${key}Name`], line[`${key}Scale`]];
    // The table can hide the plate for the heroine only; for other speakers the flag has no
    // effect.
    const bHidden = key === 'left' ? line.bLeftNameHidden : line.bRightNameHidden;
    plate.active = !!who && !(who === ME && bHidden);
    side.name.string = who === ME ? MY_NAME : who;
    // An empty id for the heroine or for nobody makes #seat give back the spine that sits here.
    this.#seat(side, who, who && who !== ME ? line[`${key}SpineId`] : '');
    // An empty place keeps its last scale until someone speaks there again.
    if (!who) return;
    stand.runAction(scaleTo(SCALE_TIME, scale));
    if (who === ME) return;
    const movName = line[`${key}MovName`];
    if (movName) side.spine?.play(movName);
    // on the right side the table's scale is meant to apply twice
    if (key === 'right') holder.scale = scale;
  }

  /** Puts the speaker of a line into the side's place. One who is there already is left alone. */
  #seat(side: Side, who: string, spineId: string): void {
    // Leaving comes before arriving: a spine with another id goes back first, and the avatar makes
    // room for another speaker. The sides are handled left first, so when she moves from right to
    // left, her parent has changed by the time the right side is checked, and she is not removed
    // again.
    const avatar = this.#avatar!;
    const { holder } = side;
    if (side.spine && side.spine.getSpineId() !== spineId) {
      this.#borrowed.giveBack(side.spine);
      side.spine = null;
    }
    if (who !== ME && avatar.parent === holder) avatar.removeFromParent();
    if (who === ME && avatar.parent !== holder) {
      holder.addChild(avatar);
      avatar.refreshAll();
    }
    // Takes a spine only if the place has none, so a speaker who stays over several lines is not
    // borrowed again.
    if (spineId) side.spine ??= this.#borrowed.take('spine', spineId, holder);
  }

  // ---- buttons ----

  /** The back gesture skips to the answers, and there says no. */
  override getWayOut(): RegExp {
    return /^CC_button(Skip|Refuse)$/;
  }

  onTouchButtonNext(event: TouchLike): void {
    // another finger may have skipped to the end
    if (!event.isClick() || !this.#lineOf(this.#step + 1)) return;
    this.#step++;
    this.setNextState(PlotState.ready);
  }

  onTouchButtonSkip(event: TouchLike): void {
    if (!event.isClick()) return;
    // The list is never empty here, as a talk without lines has been closed on loading. For the
    // indices 1, 2 and 5 this gives 5.
    this.#step = Math.max(...this.#lines.map(({ index }) => index));
    // The ending handler only switches the buttons, so the last line must be drawn here.
    this.updateTalk();
    this.setNextState(PlotState.ending);
  }

  onTouchButtonAccept(event: TouchLike): void {
    // Once the dialog is closing, a further tap must not report a second answer or open the view
    // twice.
    if (!event.isClick() || this.bClosing) return;
    mgrStatics.statisCommonEvent(ANSWERED, 1);
    this.#go(this.#plot.goView);
    this.closeDialog();
  }

  onTouchButtonRefuse(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    mgrStatics.statisCommonEvent(ANSWERED, 0);
    this.nodeSelectBtn.active = false;
    this.closeDialog();
  }

  #go(goView: string): void {
    const { plotId, questId } = this.context;
    // Without a view to go to, accepting just closes the talk.
    if (!goView) return;
    if (goView === MERGE_VIEW) {
      // A missing type becomes 0 or NaN; then only a warning is written and no dialog opens.
      const showType = Number(mgrPlot.getMergeTypeByPlotId(plotId));
      if (showType) mgrDirector.warpDialogWithSmallEffect(MERGE_VIEW, { showType });
      else console.warn('播放剧情与跳转合成的分类不符');
      return;
    }
    if (goView === SMALL_GAMES) {
      // The small games get the task before their dialog is asked for; null stands for a talk
      // without one.
      mgrSmallGameTask.setPriorityTaskType(QuestType.trigger);
      mgrSmallGameTask.setPriorityTaskId(questId ?? null);
    }
    // a warp, as no tap may reach the main screen while the dialog loads
    mgrDirector.warpDialogWithSmallEffect(unchecked(goView));
  }
}
