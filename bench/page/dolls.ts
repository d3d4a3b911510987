/*
 * Measures two costs of dressed dolls in the running game. Ten different ones are built and
 * scrolled first; then nine are destroyed, and the one that is left changes between two outfits,
 * with the frame of each change timed. The order matters, since the rebuilt doll has to be alone
 * for its figure to stand for one doll.
 */
import { Skeleton } from '#engine/animation';
import { runFrame } from '#engine/loop';
import { Node } from '#engine/scene/Node';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { vAvatar } from '#game/view/node/dress/vAvatar';
import '../../src/boot';
import { pause, typical } from './moments';

const ROUNDS = 80;
const COUNT = 10;

/**
 * The frame runs inside the clock, so work that a change puts off until the next frame is counted
 * too.
 */
const timed = (times: number[], change: () => void): void => {
  const start = performance.now();
  change();
  runFrame(1 / 60);
  times.push(performance.now() - start);
};

/** The outfit of a suit and more: something of every type. */
const outfit = (n: number): sAvatar => {
  const avatar = new sAvatar();
  mgrCfg.forDb('cosmetic_part_type_db', (type) => {
    const parts = mgrCfg
      .getDbAndSortByField('cosmetic_part_db', 'id')
      .filter((part) => `${part.type}` === type);
    // Counts from the end and wraps around: with 3 parts, n = 4 gives at(-2), the second to last.
    // Every type needs at least one part, or there is no id to read.
    avatar.fillByPartIds([parts.at(-1 - (n % parts.length))!.id], true);
  });
  return avatar;
};

/**
 * Settles when the doll calls back, so a wait for it covers parts that come later than the call
 * itself.
 */
const stand = (doll: vAvatar): Promise<void> => new Promise((done) => doll.refreshAll(done));

/** Milliseconds on the main thread: for the frame in which one is built, and for one in which ten stand and scroll. */
export const measure = async (): Promise<{ build: number; ten: number; skeletons: number }> => {
  await window.__game!.ready;
  const list = new Node('list');
  mgrDirector.getRunningSceneCanvas().addChild(list, 20000);
  const dolls = Array.from({ length: COUNT }, (_, i) => {
    const doll = new vAvatar({ structAvatar: outfit(i) });
    doll.scale = 0.3;
    doll.setPosition(((i % 5) - 2) * 110, i < 5 ? 0 : -400);
    list.addChild(doll);
    return doll;
  });
  await Promise.all(dolls.map(stand));
  const ten: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    timed(ten, () => list.setPosition(0, round));
    await pause(1);
  }
  for (const doll of dolls.slice(1)) doll.destroy();

  const [doll] = dolls as [vAvatar];
  doll.scale = 0.93;
  // Taken as text once, before the clock runs; putting outfits together from the tables is no part
  // of the build time.
  const texts = [outfit(0), outfit(1)].map((avatar) => avatar.serializeToText());
  const build: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    // Even and odd rounds wear different outfits, so no round asks for the clothes she already has
    // on.
    doll.context.structAvatar.fillBySerializeText(texts[round % 2]);
    // the first ones fill the pools
    if (round < 10) await stand(doll);
    else timed(build, () => doll.refreshAll());
    await pause(1);
  }
  // The first stand and the 80 rounds ask for 81 refreshes; a version of 80 or less means that
  // some timed frames built nothing.
  if (doll.getRefreshVersion() <= ROUNDS) throw new Error('not every round has built her');
  const skeletons = doll.getComponentsInChildren(Skeleton).length;
  return { build: typical(build), ten: typical(ten), skeletons };
};
