/*
 * Drives a state machine and a loading task by hand and compares what their callbacks record. The
 * states write to one log, which step() empties after an update, so each expectation sees that
 * update alone. The task cases check that completion is reported once, whether the function
 * finishes or throws.
 */
import { expect, test } from 'vitest';
import { expectErrors, startFramework } from '#harness/framework';
import { FSMObject } from './FSMObject';
import { LoadingTask } from './LoadingTask';

test('a state machine passes through a chain of states in one step', () => {
  const machine = new FSMObject();
  const log: string[] = [];
  const add = (id: number, onEnter?: () => void) =>
    machine.registerState(
      id,
      () => {
        log.push(`enter ${id}`);
        onEnter?.();
      },
      (dt) => log.push(`execute ${id} ${dt}`),
      () => log.push(`leave ${id}`),
    );
  const step = () => {
    machine.update(0.5);
    return log.splice(0);
  };
  add(0);
  add(1);
  add(2, () => machine.setNextState(3));
  add(3);
  add(4, () => machine.setNextState(0));
  add(5, () => machine.destroy());
  expect([step(), machine.getState()]).toEqual([[], -1]);

  machine.setNextState(2);
  // The later request replaces the earlier one before an update has seen it, so state 2 is not
  // entered here.
  machine.setNextState(1);
  expect(step()).toEqual(['enter 1', 'execute 1 0.5']);
  machine.setNextState(2);
  expect(step()).toEqual(['leave 1', 'enter 2', 'leave 2', 'enter 3', 'execute 3 0.5']);
  machine.setNextState(4);
  // The request for 0 made on entering 4 waits for the next update, while 2 went on to 3 within
  // one.
  expect(step()).toEqual(['leave 3', 'enter 4', 'execute 4 0.5']);
  expect(step()).toEqual(['leave 4', 'enter 0', 'execute 0 0.5']);
  machine.removeState(0);
  expect(step()).toEqual([]);
  machine.setNextState(5);
  // Destroying the machine on entry ends the update before execute, and leave does not run either.
  expect(step()).toEqual(['enter 5']);
  expect(step()).toEqual([]);
});

test.each<[string, (task: LoadingTask) => void, string?]>([
  ['at once', (task) => task.triggerCompleted()],
  [
    'even when it throws',
    () => {
      throw new Error('no table');
    },
    'LoadingTask has error! 解析配置表 no table',
  ],
  [
    'once, when it fails after it has completed',
    (task) => {
      task.triggerCompleted();
      throw new Error('too late');
    },
    'too late',
  ],
])('a loading task completes %s', (_name, run, fault) => {
  startFramework();
  if (fault) expectErrors(fault);
  const seconds: number[] = [];
  const task = new LoadingTask('解析配置表', run);
  task.setCompletedCallback((time) => seconds.push(time));
  expect(task.isPending()).toBe(true);
  task.run();
  // The single entry shows that the callback ran once, even when run completes and then throws.
  expect([task.isCompleted(), seconds]).toEqual([true, [0]]);
});
