import { onReset } from '#engine/boot/reset';
import type { Node } from '#engine/scene/Node';
import { unchecked } from '#engine/unchecked';
import { Const } from '#game/Const';
import type { vGuideView } from '#game/view/node/core/vGuideView';
import { Manager } from '#zuframework/manager/Manager';
import { readRecord } from '#zuframework/utils/readRecord';
import { GuideTarget } from './guide/GuideTarget';
import {
  checkTrigger,
  type GuideId,
  type GuidePoint,
  type GuideStep,
  indexByStartPoint,
  type StepPlace,
  stepsOf,
} from './guide/steps';
import { mgrCfg } from './mgrCfg';
import { mgrDirector } from './mgrDirector';
import { mgrRecord } from './mgrRecord';
import { mgrStatics } from './mgrStatics';
import { mgrTip } from './mgrTip';

declare global {
  interface Messages {
    MSG_MAIN_GUIDE_FINISHED: void;
  }
}

const KEY = 'guide';

interface GuideRecord {
  completedGuideIds: number[];
  bMainGuideFinished: boolean;
}

interface Registered {
  node: Node;
  target: GuideTarget;
  /** Steps only point at nodes that are shown. */
  bShown: boolean;
}

/**
 * Leads the player through the guides of `guide_db`, step by step. Views report what happens to them (`MSG_GUIDE_POINT`)
 * and register the nodes that a step may point at.
 */
export class mgrGuide extends Manager {
  static override place = 9;
  static activeGuideId: string | null = null;
  static activeGuideStep: number | null = null;
  /** Whether the active step is on the screen. If not, it waits for its start point. */
  static bStart = false;
  /** A step whose start point came before any of its nodes was shown. It starts as soon as one is. */
  static reactiveGuideId: string | null = null;
  static reactiveGuideStep: number | null = null;
  static guideView: vGuideView | null = null;

  static completedGuideIds = new Set<number>();
  /** Guides that have not been completed, sorted as text. The first one that fits a point starts. */
  static availableGuideIds: string[] = [];
  static bMainGuideFinished = false;
  /** Switched off until the next start of the program. */
  static bDebugCloseGuide = false;

  static #nodes = new Map<string, Registered>();
  static #stepsByPoint = new Map<string, StepPlace[]>();
  /** Collects the points that come while a completed step is reported. The next step may wait for one of them. */
  static #pointsMeanwhile: GuidePoint[] | null = null;

  static {
    onReset(() => {
      this.#leaveStep();
      this.#postpone(null);
      this.guideView = null;
      this.bDebugCloseGuide = false;
      this.#nodes.clear();
    });
  }

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    this.registerListeners({
      MSG_GUIDE_POINT: this.onMsgGuidePoint,
      MSG_MAIN_GUIDE_FINISHED: this.onMsgMainGuideFinished,
    });
  }

  static override loadRecord(): void {
    const defaults: GuideRecord = { completedGuideIds: [], bMainGuideFinished: false };
    const record = readRecord(mgrRecord.getData(KEY), defaults);
    this.completedGuideIds = new Set(record.completedGuideIds);
    this.bMainGuideFinished = record.bMainGuideFinished;
    this.#refreshAvailable();
  }

  static override saveRecord(): void {
    const completedGuideIds = [...this.completedGuideIds].sort((a, b) => a - b);
    mgrRecord.setData(KEY, {
      completedGuideIds,
      bMainGuideFinished: this.bMainGuideFinished,
    } satisfies GuideRecord);
  }

  // ---- what features ask ----

  /** Pop-ups, ads and shares have to wait while a guide runs. */
  static isGuiding(): boolean {
    return !!this.guideView || this.activeGuideId !== null;
  }

  static isGuided(guideId: GuideId): boolean {
    return this.completedGuideIds.has(Number(guideId));
  }

  static isClosedGuide(): boolean {
    return this.bDebugCloseGuide;
  }

  /** Switches the tutorials off until the next start. */
  static _debugCancelDebug(): void {
    this.bDebugCloseGuide = true;
    this.#postpone(null);
    this.cancelGuide();
    mgrTip.showMsgTip('取消新手引导');
  }

  // ---- nodes to point at ----

  static registerGuideNode(name: string, node: Node): void {
    const older = this.#nodes.get(name);
    if (older?.node === node) return;
    if (!node?.isValid) {
      console.warn(`mgrGuide.registerGuideNode node is invalid! name = ${name}.`);
      return;
    }
    if (older) this.unregisterGuideNode(name);
    node.addComponent(GuideTarget, (target) => {
      const registered = { node, target, bShown: false };
      this.#nodes.set(name, registered);
      target.onShown = () => {
        registered.bShown = true;
        this.#sendPoint(`${name}.register`);
        this.#tryReactivate();
      };
      target.onHidden = () => this.#loseNode(name, registered);
      target.onGone = () => this.unregisterGuideNode(name);
    });
  }

  static unregisterGuideNode(name: string): void {
    const registered = this.#nodes.get(name);
    if (!registered) return;
    registered.target.release();
    this.#loseNode(name, registered);
    if (this.#nodes.get(name) === registered) this.#nodes.delete(name);
  }

  static #loseNode(name: string, registered: Registered): void {
    if (!registered.bShown) return;
    registered.bShown = false;
    if (this.#activeStep()?.nodeNames.includes(name)) this.cancelGuide();
    this.#sendPoint(`${name}.unregister`);
  }

  /** null if the node is hidden. */
  static getGuideNode(name: string): Node | null {
    const registered = this.#nodes.get(name);
    return registered?.bShown && registered.node.isValid ? registered.node : null;
  }

  static getGuideNodes(names: readonly string[] | null): Node[] {
    return (names ?? []).flatMap((name) => this.getGuideNode(name) ?? []);
  }

  // ---- steps ----

  static startGuide(guideId: GuideId, step: number): void {
    const row = stepsOf(guideId)[step];
    if (!row || this.#isOver(row)) return;
    this.#hideView();
    this.activeGuideId = String(guideId);
    this.activeGuideStep = step;
    this.bStart = true;
    const view = mgrDirector.createView('vGuideView', { guideId, step })!;
    this.guideView = view;
    this.#layerOf(this.getGuideNodes(row.nodeNames)[0]).addChild(view, Const.GLOBAL_ORDER_GUIDE_VIEW);
    view.show();
    this.#send(row.startMsg);
    if (row.stepTimeReportEventId) mgrStatics.statisOnStageStart(String(row.stepTimeReportEventId));
  }

  static completeGuide(guideId: GuideId, step: number): void {
    const steps = stepsOf(guideId);
    const row = steps[step];
    const points: GuidePoint[] = [];
    this.#pointsMeanwhile = points;
    try {
      if (row) this.#reportCompleted(row);
    } finally {
      this.#pointsMeanwhile = null;
    }
    if (step >= steps.length - 1) {
      this.trySetGuideComplete(guideId, step);
      this.cancelGuide();
      return;
    }
    this.cancelGuide();
    const next = steps[step + 1]!;
    // it could never start, and whatever waits for the end of the guide would wait for ever
    if (this.#isOver(next)) return;
    if (next.startTrigger.length) {
      this.activeGuideId = String(guideId);
      this.activeGuideStep = step + 1;
      if (points.some((point) => this.#canStart(next, point))) this.startGuide(guideId, step + 1);
    } else if (this.#hasNodes(next)) {
      this.startGuide(guideId, step + 1);
    } else {
      this.#postpone({ guideId: String(guideId), step: step + 1 });
    }
  }

  /** Completes the guide if this is its last step, and with it all guides of the same group. */
  static trySetGuideComplete(guideId: GuideId, step: number): void {
    const steps = stepsOf(guideId);
    const first = steps[0];
    if (!first || step < steps.length - 1 || first.bRepeat) return;
    this.completedGuideIds.add(Number(guideId));
    if (first.completedGroup) {
      mgrCfg.forDb('guide_db', (id, [other]) => {
        if (other!.completedGroup === first.completedGroup) this.completedGuideIds.add(Number(id));
      });
    }
    this.saveRecord();
    this.#refreshAvailable();
  }

  static cancelGuide(): void {
    this.#leaveStep();
    this.#hideView();
  }

  // ---- messages ----

  static onMsgGuidePoint(point: GuidePoint): void {
    if (this.bDebugCloseGuide) return;
    if (this.#pointsMeanwhile) {
      // the step is being completed: points caused by its own message must not complete it again
      this.#pointsMeanwhile.push(point);
      return;
    }
    if (this.activeGuideId !== null) this.#tryStopOrStart(point);
    if (this.activeGuideId === null) this.#tryStartGuide(point);
  }

  static onMsgMainGuideFinished(): void {
    this.bMainGuideFinished = true;
    this.saveRecord();
  }

  static #tryStopOrStart(point: GuidePoint): void {
    const row = this.#activeStep()!;
    if (this.bStart) {
      if (checkTrigger(row.cancelTrigger, point)) {
        this.cancelGuide();
        return;
      }
      if (!checkTrigger(row.completeTrigger, point)) return;
      this.completeGuide(this.activeGuideId!, this.activeGuideStep!);
    }
    // the point that completes a step may also start the next one
    const waiting = this.bStart ? null : this.#activeStep();
    if (waiting && this.#canStart(waiting, point))
      this.startGuide(this.activeGuideId!, this.activeGuideStep!);
  }

  static #tryStartGuide(point: GuidePoint): void {
    let postponed: string | null = null;
    for (const { guideId, step } of this.#stepsByPoint.get(point.id) ?? []) {
      const row = stepsOf(guideId)[step]!;
      if (guideId === postponed || !checkTrigger(row.startTrigger, point)) continue;
      if (!this.#hasNodes(row)) {
        this.#postpone({ guideId, step });
        postponed = guideId;
      } else {
        this.startGuide(guideId, step);
        return;
      }
    }
  }

  static #tryReactivate(): void {
    const { reactiveGuideId: guideId, reactiveGuideStep: step } = this;
    if (guideId === null || step === null || this.bStart) return;
    const row = stepsOf(guideId)[step];
    if (row && !this.#hasNodes(row)) return;
    this.#postpone(null);
    // the guide may have been completed in another way meanwhile
    if (!this.isGuided(guideId)) this.startGuide(guideId, step);
  }

  // ---- helpers ----

  static #activeStep(): GuideStep | null {
    if (this.activeGuideId === null) return null;
    return stepsOf(this.activeGuideId)[this.activeGuideStep!] ?? null;
  }

  /** Main guides never start again once `MSG_MAIN_GUIDE_FINISHED` has come. */
  static #isOver(row: GuideStep): boolean {
    return this.bMainGuideFinished && row.guideType === Const.GUIDE_TYPE_MAIN;
  }

  /** Whether one of the nodes it points at is shown, or it points at none. */
  static #hasNodes({ nodeNames }: GuideStep): boolean {
    return !nodeNames.length || nodeNames.some((name) => this.getGuideNode(name));
  }

  static #canStart(row: GuideStep, point: GuidePoint): boolean {
    return checkTrigger(row.startTrigger, point) && this.#hasNodes(row);
  }

  /** The step starts when one of its nodes appears; null: none does. */
  static #postpone(place: StepPlace | null): void {
    this.reactiveGuideId = place?.guideId ?? null;
    this.reactiveGuideStep = place?.step ?? null;
  }

  static #leaveStep(): void {
    this.activeGuideId = null;
    this.activeGuideStep = null;
    this.bStart = false;
  }

  static #hideView(): void {
    const view = this.guideView;
    this.guideView = null;
    if (view?.isValid) view.hideAndRemove();
  }

  /** The layer of the dialog that holds the node, so that the guide's view closes with it. */
  static #layerOf(node: Node | undefined): Node {
    const canvas = mgrDirector.getRunningSceneCanvas();
    let layer: Node | null = node ?? null;
    while (layer && layer.parent !== canvas) layer = layer.parent;
    return layer ?? canvas;
  }

  static #reportCompleted(row: GuideStep): void {
    this.#send(row.completedMsg);
    const { endReportEventId, endReportEventDesc, stepTimeReportEventId } = row;
    if (endReportEventId)
      mgrStatics.statisCommonEvent(endReportEventId, endReportEventDesc ? [endReportEventDesc] : null);
    if (stepTimeReportEventId) mgrStatics.statisOnStageEnd(String(stepTimeReportEventId), true);
  }

  static #send([name, payload]: GuideStep['startMsg']): void {
    if (name) this.sendMsg(unchecked(name), payload);
  }

  static #sendPoint(id: string): void {
    this.sendMsg('MSG_GUIDE_POINT', { id: unchecked(id) });
  }

  static #refreshAvailable(): void {
    const all = Object.keys(mgrCfg.getDb('guide_db') ?? {});
    this.availableGuideIds = all.filter((id) => !this.isGuided(id)).sort();
    this.#stepsByPoint = indexByStartPoint(this.availableGuideIds);
  }
}
