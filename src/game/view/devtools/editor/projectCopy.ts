/*
 * Collects the ids of changed parts and posts their effects together, as one JSON object keyed by
 * part id.
 */
import { onReset } from '#engine/boot/reset';
import { sendHttp } from '#engine/http/http';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { EFFECT_LAYOUT_FILE } from '#game/manager/dress/cosmetic/effectLayout';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';

const PAUSE = 1;

const changed = new Set<number>();
let timer: Timer | null = null;

const send = (): void => {
  // The effects are read only now, so a part changed ten times during the wait is sent once, in
  // its latest state.
  const parts = [...changed].map((partId) => [
    partId,
    mgrCfg.get('cosmetic_part_db', partId, 'effectResources'),
  ]);
  // Emptied before the request goes out, so that later changes gather for the next one.
  changed.clear();
  const body = JSON.stringify(Object.fromEntries(parts));
  const headers = { 'Content-Type': 'application/json' };
  sendHttp({ url: `./content/${EFFECT_LAYOUT_FILE}`, method: 'POST', headers, body }, ({ status, text }) => {
    if (status !== 200) console.warn(`the project keeps its old ${EFFECT_LAYOUT_FILE}:`, status, text);
  });
};

/** The server of `npm start` writes the part's effects into the project, once nothing has changed for a moment. */
export const sendEffects = (partId: number): void => {
  if (!import.meta.env.DEV || !Tools.isPlatformH5()) return;
  changed.add(partId);
  // Each change starts the wait again.
  timer?.stop();
  timer = Timer.callLater(PAUSE, send);
};

// Changes still waiting are dropped and not sent after a reset.
onReset(() => {
  changed.clear();
  timer?.stop();
  timer = null;
});
