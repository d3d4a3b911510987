import { mgrRecord } from '#game/manager/core/mgrRecord';
import { mgrAchievement } from '#game/manager/quest/mgrAchievement';
import { Manager } from '#zuframework/manager/Manager';
import { ports } from '#zuframework/ports';
import type { Device } from './engine';
import { SAVE } from './player';

type Save = Record<string, any>;

/** Leaves out what changes every second and what is counted anew at each start. */
const withoutCounted = (save: Save): Save => {
  const { merge, achievement } = save;
  if (merge) merge.owedAutoMerge = 0;
  for (const set of Object.values<Save>(achievement ?? {}))
    for (const [id, row] of Object.entries(set)) {
      const one = mgrAchievement.getQuestAchievement(id) ?? mgrAchievement.getLotteryQuestAchievement(id);
      if (!one?.isDynamicAchievement()) delete row.count;
    }
  return save;
};

/** What all managers would save now. The save itself stays as it is. */
export const held = (): Save => {
  const { setData } = mgrRecord;
  const { setRecord } = ports;
  const save: Save = {};
  mgrRecord.setData = (key, value) => void (save[key] = value);
  ports.setRecord = mgrRecord.setData;
  try {
    for (const manager of Manager._managerInstances) manager.saveRecord();
  } finally {
    mgrRecord.setData = setData;
    ports.setRecord = setRecord;
  }
  return JSON.parse(JSON.stringify(save));
};

/** Returns a function that names the parts of the save in which something would be lost if the page were killed now. */
export const watchSave = ({ storage }: Device): (() => string[]) => {
  const first = withoutCounted(held());
  return () => {
    mgrRecord.flush();
    const kept = { ...first, ...withoutCounted(JSON.parse(storage.texts.get(SAVE)!)) };
    const now = withoutCounted(held());
    return Object.keys(now).filter((key) => JSON.stringify(now[key]) !== JSON.stringify(kept[key]));
  };
};
