/*
 * Runs the guides in a started game and compares what is active, on the screen and saved. The
 * first group taps through the game's own guides and restarts from the saved texts. The second
 * swaps in small guide tables and sends points by hand, so that one rule at a time can be seen. A
 * point is handled inside the call that sends it, so expectations can follow at once; time has to
 * pass only where taps, views or destroyed nodes are involved. The state of `mgrGuide` is static,
 * so each test starts a game before it looks at it.
 */
import { describe, expect, test, vi } from 'vitest';
import { systemEvents } from '#engine/events';
import { nodesNamed } from '#engine/input/reach';
import { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';
import { unchecked } from '#engine/unchecked';
import { advance, startGame, tap } from '#harness/game';
import type { GuideStep } from './guide/steps';
import { mgrCfg } from './mgrCfg';
import { mgrDirector } from './mgrDirector';
import { mgrGuide } from './mgrGuide';
import { mgrRecord } from './mgrRecord';

const at = () => [mgrGuide.activeGuideId, mgrGuide.activeGuideStep];
const idle = [null, null];
/**
 * Stays undefined until something is saved, which happens when a guide is completed or the main
 * tutorial ends, not after a single step.
 */
const saved = () => mgrRecord.getData('guide');

describe('the first guide', () => {
  const ANYWHERE = { x: 288, y: 600 };
  const says = () => nodesNamed('CC_labelContent')[0]?.getComponent(Label)?.string;

  /** Starts the game and waits until the buttons of the main screen work. */
  const play = async (storage?: Map<string, string>) => {
    // Passing the `storage.texts` of an earlier run makes this a restart by the same player;
    // without them the player is new.
    const device = await startGame({ guide: true, storage: Object.fromEntries(storage ?? []) });
    await advance(2);
    return device;
  };

  test('leads a new player through three steps into the next guide, once', async () => {
    const { storage } = await play();
    expect([at(), mgrGuide.isGuiding(), says()]).toEqual([['1', 0], true, expect.stringContaining('咕咕')]);
    await tap(ANYWHERE);
    await advance(0.5);
    expect([at(), nodesNamed('guide_click')]).toEqual([['1', 1], [expect.anything()]]);
    // all other buttons are blocked
    await expect(tap('CC_buttonSetting')).rejects.toThrow("can't be touched");
    // The same tap completed step 0, but this step ends only through the button it points at.
    await tap(ANYWHERE);
    expect(at()).toEqual(['1', 1]);
    await tap('CC_buttonDailyQuest');
    await advance(0.5);
    expect([at(), says()]).toEqual([['1', 2], expect.stringContaining('真棒')]);
    await tap(ANYWHERE);
    await advance(1);
    // the next guide begins on the screen that has opened
    expect([mgrGuide.isGuided(1), at()]).toEqual([true, ['2', 0]]);
    await tap('vDailyQuestListItem12101/CC_buttonGo');
    await advance(1);
    expect([mgrGuide.isGuiding(), mgrGuide.isGuided(2), nodesNamed('vGuideView')]).toEqual([false, true, []]);
    // nothing blocks touches any more
    await tap('vPreviewDialog/CC_buttonClose');

    // Guides 1 and 2 are both in the record now, so the restart finds no guide to begin.
    await play(storage.texts);
    expect([mgrGuide.isGuiding(), mgrGuide.isGuided(1)]).toEqual([false, true]);
  });

  // The active step is not part of the record. Leaving at step 1 of guide 1 therefore leads back
  // to step 0, not to the step that was reached.
  test('begins again when the player leaves in the middle', async () => {
    const { storage } = await play();
    await tap(ANYWHERE);
    await advance(0.5);
    expect(at()).toEqual(['1', 1]);
    await play(storage.texts);
    expect(at()).toEqual(['1', 0]);
  });

  // The switch is a plain static field that is never written to the record, so a restart clears
  // it. Cancelling does not complete the guide either, which is why guide 1 comes back.
  test('stays away until the next start once it is switched off', async () => {
    const { storage } = await play();
    mgrGuide._debugCancelDebug();
    await advance(0.5);
    expect([mgrGuide.isClosedGuide(), mgrGuide.isGuiding()]).toEqual([true, false]);
    await tap('CC_buttonDailyQuest');
    expect([at(), saved()]).toEqual([idle, undefined]);
    await play(storage.texts);
    expect([mgrGuide.isClosedGuide(), at()]).toEqual([false, ['1', 0]]);
  });
});

describe('the rules of guides', () => {
  // Steps are read without checks for missing fields, for example `nodeNames.length`, so `guides`
  // fills each step up with these neutral values.
  const empty = { nodeNames: [], startTrigger: [], completeTrigger: [], cancelTrigger: [], startMsg: [] };
  const rest = { completedMsg: [], tipOffset: [], maskType: 0, guideType: 0 };

  /** Starts the game with these guides only. None of them runs yet. */
  const guides = async (db: Record<number, Partial<GuideStep>[]>) => {
    // The order matters: the game's own first guide is already running and has to be cancelled,
    // and `loadRecord` must come after the new table is set, because it rebuilds the list of
    // available guides and the index of start points from it.
    await startGame({ guide: true });
    mgrGuide.cancelGuide();
    await advance(0.5);
    mgrCfg.allDbs.guide_db = Object.fromEntries(
      Object.entries(db).map(([id, steps]) => [id, steps.map((step) => ({ ...empty, ...rest, ...step }))]),
    );
    mgrGuide.loadRecord();
  };
  const point = (id: string, fields = {}) =>
    mgrGuide.sendMsg('MSG_GUIDE_POINT', { id: unchecked(id), ...fields });
  // The node hangs directly under the canvas, so it counts as shown as soon as it is registered,
  // unless it is made inactive first.
  const node = () => {
    const added = new Node();
    mgrDirector.getRunningSceneCanvas().addChild(added);
    return added;
  };
  // Without `bStartStep` a guide can't be entered at this step; the trigger alone is not enough.
  const begin = (on = 'go'): Partial<GuideStep> => ({ bStartStep: true, startTrigger: [[on]] });

  // The ids are sorted as text, so '10' comes before '9'. Both guides fit the point, and the
  // search ends with the first that starts.
  test('of several guides the first one in text order starts', async () => {
    await guides({ 9: [begin()], 10: [begin()] });
    point('go');
    expect(at()).toEqual(['10', 0]);
  });

  // The rows agree with loose equality: 0 meets '0', 1 meets true and null meets a missing field,
  // but 0 does not meet a missing field.
  test.each([
    [{ stageProgress: 0 }, { stageProgress: '0' }, true],
    [{ stageProgress: 0 }, { stageProgress: 1 }, false],
    [{ stageProgress: 0 }, {}, false],
    [{ bFlag: 1 }, { bFlag: true }, true],
    [{ bFlag: null }, {}, true],
  ])('a trigger that wants %o meets %o: %s', async (conditions, fields, starts) => {
    await guides({ 1: [{ bStartStep: true, startTrigger: [['go', conditions as never]] }] });
    point('go', fields);
    expect(mgrGuide.isGuiding()).toBe(starts);
  });

  test('a step waits until its button is shown', async () => {
    await guides({ 1: [{ ...begin(), nodeNames: ['door'] }] });
    const door = node();
    door.active = false;
    mgrGuide.registerGuideNode('door', door);
    // The point finds no shown node, so the step is only remembered as postponed. That does not
    // count as guiding, and pop-ups are not held back by it.
    point('go');
    expect([at(), mgrGuide.isGuiding()]).toEqual([idle, false]);
    // Showing the node is enough. Its target reports it, and the postponed step starts without a
    // second 'go'.
    door.active = true;
    expect(at()).toEqual(['1', 0]);
  });

  test('a point caused by the completion message may start the next step', async () => {
    await guides({
      1: [{ ...begin(), completeTrigger: [['done']], completedMsg: ['MSG_OPEN_X'] }, begin('x.opened')],
    });
    // This point arrives while step 0 is still being completed. It is collected, and replayed
    // against step 1 once that step is the waiting one; if it were dropped, step 1 would wait for
    // ever.
    systemEvents.once(unchecked('MSG_OPEN_X'), () => point('x.opened'));
    point('go');
    point('done');
    expect([at(), mgrGuide.bStart]).toEqual([['1', 1], true]);
  });

  test('a point caused by the completion message does not complete the step again', async () => {
    const done: Partial<GuideStep> = { completeTrigger: [['done']], completedMsg: ['MSG_OPEN_X'] };
    await guides({ 1: [{ ...begin(), ...done }, begin('next')] });
    // Without the collecting, this 'done' would complete step 0 again, send the message again and
    // so call itself without end.
    const opened = vi.fn(() => point('done'));
    systemEvents.on(unchecked('MSG_OPEN_X'), opened);
    point('go');
    point('done');
    expect({ opened: opened.mock.calls.length, at: at(), bStart: mgrGuide.bStart }).toEqual({
      opened: 1,
      at: ['1', 1],
      bStart: false,
    });
    // Step 1 was active but not on the screen; its own start point brings it up.
    point('next');
    expect(mgrGuide.bStart).toBe(true);
  });

  test('a step starts when its node appears, and ends when the node is hidden', async () => {
    await guides({ 1: [{ ...begin(), nodeNames: ['door'] }] });
    point('go');
    expect(at()).toEqual(idle);
    const door = node();
    mgrGuide.registerGuideNode('door', door);
    // Names without a shown node are left out of the list, so 'none' leaves no gap.
    expect([at(), mgrGuide.getGuideNodes(['none', 'door'])]).toEqual([['1', 0], [door]]);
    door.active = false;
    expect([at(), mgrGuide.getGuideNode('door')]).toEqual([idle, null]);
  });

  // The first 'on' must not postpone step 1 either, or registering the node would start the guide
  // in the middle.
  test('a guide never begins with a later step, not even when its node appears', async () => {
    await guides({ 1: [begin(), { startTrigger: [['on']], nodeNames: ['door'] }] });
    point('on');
    mgrGuide.registerGuideNode('door', node());
    point('on');
    expect(at()).toEqual(idle);
  });

  test('a postponed step does not start once its guide is completed', async () => {
    const done: Partial<GuideStep> = { completeTrigger: [['done']], completedGroup: 'a' };
    await guides({ 1: [{ ...begin(), ...done, nodeNames: ['door'] }], 2: [{ ...begin('two'), ...done }] });
    // 'go' postpones guide 1, 'two' starts guide 2, and 'done' completes guide 2 and, through
    // group 'a', guide 1 as well. The postponed step is still remembered then, so it has to be
    // checked again when the door appears.
    for (const id of ['go', 'two', 'done']) point(id);
    mgrGuide.registerGuideNode('door', node());
    expect([saved().completedGuideIds, at()]).toEqual([[1, 2], idle]);
  });

  test('the next step waits for its start point, and is cancelled if its node is destroyed', async () => {
    const next = { startTrigger: [['on']], nodeNames: ['door'] } as Partial<GuideStep>;
    await guides({ 1: [{ ...begin(), completeTrigger: [['done']] }, next] });
    const door = node();
    mgrGuide.registerGuideNode('door', door);
    point('go');
    point('done');
    // A waiting step has no view but still counts as guiding, so nothing else can push in between
    // two steps.
    expect({ at: at(), bStart: mgrGuide.bStart, isGuiding: mgrGuide.isGuiding() }).toEqual({
      at: ['1', 1],
      bStart: false,
      isGuiding: true,
    });
    // The loss of the node cancels a step that is only waiting, too.
    door.destroy();
    await advance(0.1);
    expect(at()).toEqual(idle);
  });

  test('a repeating guide is never completed; others are completed with their whole group', async () => {
    const done: Partial<GuideStep> = { completeTrigger: [['done']] };
    await guides({
      1: [{ ...begin(), ...done, bRepeat: true }],
      2: [{ ...begin('two'), ...done, completedGroup: 'a' }],
      30: [{ completedGroup: 'a' }],
      4: [{ completedGroup: 'b' }],
    });
    // Guide 1 runs twice and stays available. Guide 2 is completed in the first round and takes 30
    // with it; the second 'two' finds nothing to start. The saved ids are sorted as numbers, the
    // available ones as text.
    for (const go of ['go', 'go', 'two', 'two']) {
      point(go);
      point('done');
    }
    expect([saved().completedGuideIds, mgrGuide.availableGuideIds]).toEqual([
      [2, 30],
      ['1', '4'],
    ]);
  });

  test('after the main tutorial only other guides start', async () => {
    const main = { guideType: 1 };
    const finish: Partial<GuideStep> = {
      completeTrigger: [['done']],
      completedMsg: ['MSG_MAIN_GUIDE_FINISHED'],
    };
    // Completing step 0 sends the message that ends the main tutorial, so step 1 is over before
    // its turn comes. Guide 1 is not completed by this and still answers to 'go', but `startGuide`
    // refuses it because of its type.
    await guides({ 1: [{ ...begin(), ...main, ...finish }, main], 2: [begin('two')] });
    point('go');
    point('done');
    // a next step that can't start must not hold back what waits for the end of the guide
    expect([mgrGuide.isGuiding(), saved().bMainGuideFinished]).toEqual([false, true]);
    point('go');
    expect(at()).toEqual(idle);
    point('two');
    expect(at()).toEqual(['2', 0]);
  });

  test('a postponed step does not start once guides are switched off', async () => {
    await guides({ 1: [{ ...begin(), nodeNames: ['door'] }] });
    point('go');
    // Switching off has to forget the postponed step as well, because a node that appears starts
    // such a step directly, without asking whether guides are switched off.
    mgrGuide._debugCancelDebug();
    mgrGuide.registerGuideNode('door', node());
    expect(mgrGuide.isGuiding()).toBe(false);
  });

  test('closing a dialog cancels the step that points at it', async () => {
    await guides({
      1: [{ ...begin('vPromptDialog.onResourceLoaded'), nodeNames: ['vPromptDialog.button1'] }],
    });
    const dialog = mgrDirector.openDialog('vPromptDialog', { btnTexts: ['不', '好'] }, true)!;
    await advance(0.1);
    // The view is added to the layer that holds the button, here the root of the dialog, and not
    // to the canvas. It therefore goes away together with the dialog.
    expect([at(), mgrGuide.guideView!.parent]).toEqual([['1', 0], dialog.nodeRoot]);
    dialog.closeDialog(true);
    await advance(0.1);
    expect([mgrGuide.isGuiding(), nodesNamed('vGuideView')]).toEqual([false, []]);
  });
});
