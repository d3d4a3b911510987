import { withRecord } from '#zuframework/manager/withRecord';
import { Tools } from '#zuframework/utils/Tools';
import { mgrCfg, type Row } from '../core/mgrCfg';
import { mgrMainQuestTask } from '../quest/mgrMainQuestTask';

const MERGE_VIEW = 'vMergeDialog';

export type PlotLine = Row<'plot_talk_content_db'>;

/** The talk that introduces the current task of the main quest. */
export class mgrPlot extends withRecord('plot', { currentPlotId: null as number | null }) {
  static override place = 50;

  static setCurrentPlotId(plotId: number | null): void {
    this.currentPlotId = plotId;
    this.saveRecord();
  }

  /** A random talk of the task, the same one until the task changes. null if the task has none. */
  static getPlot(): number | null {
    const plotIds = this.#plotIdsOfTask();
    if (this.currentPlotId !== null && plotIds.includes(this.currentPlotId)) return this.currentPlotId;
    if (!plotIds.length) return null;
    this.setCurrentPlotId(plotIds[Tools.random(0, plotIds.length - 1)]!);
    return this.currentPlotId;
  }

  static #plotIdsOfTask(): number[] {
    const { plotIds, jumpName } = mgrMainQuestTask.getQuest() ?? {};
    if (!plotIds) return [];
    const key = jumpName === MERGE_VIEW ? mgrMainQuestTask.getMergeType() : Object.keys(plotIds)[0];
    return plotIds[key ?? ''] ?? [];
  }

  static getPlotTalk(plotId: number | null | undefined): PlotLine[] {
    const talkContentIds: number[] = mgrCfg.get('plot_db', plotId ?? '', 'talkContentIds') ?? [];
    return talkContentIds.flatMap((id) => mgrCfg.get('plot_talk_content_db', id) ?? []);
  }

  /** The merge board that the talk is about. */
  static getMergeTypeByPlotId(plotId: number | null | undefined): string | null {
    const tasks = Object.values(mgrCfg.getDb('daily_quest_main_task_db') ?? {});
    const plotIds: Record<string, number[]> =
      tasks.findLast(({ jumpName }) => jumpName === MERGE_VIEW)?.plotIds ?? {};
    return Object.keys(plotIds).find((type) => plotIds[type]!.includes(plotId!)) ?? null;
  }
}
