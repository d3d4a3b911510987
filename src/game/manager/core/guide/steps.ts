import { mgrCfg, type Row } from '../mgrCfg';

export type GuideId = string | number;

export type GuidePoint = Messages['MSG_GUIDE_POINT'];

/** The id of a guide point, and fields that it must bring along. */
export type GuideTrigger = [point: string, conditions?: Record<string, unknown> | null];

/**
 * A guide may begin with its steps that have `bStartStep`. `nodeNames`: registered nodes that the step points at, the main
 * one first; `nodeExt` widens the hole on every side. `bRepeat` and `completedGroup` are read from a guide's first step.
 */
export type GuideStep = Row<'guide_db'>;

export const stepsOf = (guideId: GuideId): GuideStep[] => mgrCfg.get('guide_db', guideId) ?? [];

const plain = (value: unknown): string =>
  String(typeof value === 'boolean' ? Number(value) : (value ?? null));

/** Whether the point fires one of the triggers. Fields are compared as text, as tables and views may use different types. */
export const checkTrigger = (triggers: readonly GuideTrigger[], point: GuidePoint): boolean =>
  triggers.some(
    ([id, conditions]) =>
      id === point.id &&
      Object.entries(conditions ?? {}).every(([field, value]) => plain(value) === plain(point[field])),
  );

export interface StepPlace {
  guideId: string;
  step: number;
}

/** The steps that can begin a guide, by the id of their start point. Every dialog and button sends points. */
export const indexByStartPoint = (guideIds: readonly string[]): Map<string, StepPlace[]> => {
  const index = new Map<string, StepPlace[]>();
  for (const guideId of guideIds) {
    for (const [step, { bStartStep, startTrigger }] of stepsOf(guideId).entries()) {
      if (!bStartStep) continue;
      for (const id of new Set(startTrigger.map(([point]) => point))) {
        const places = index.get(id);
        if (places) places.push({ guideId, step });
        else index.set(id, [{ guideId, step }]);
      }
    }
  }
  return index;
};
