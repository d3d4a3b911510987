/*
 * Checks the playing of clips by running frames and comparing node values and the order of events.
 * Before each test a new figure with the child path star/left gets a player, and its events are
 * written to `log` as lines such as "event jump middle". The tests share the two clips but no
 * player, node or log.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { runFrames } from '#harness/engine';
import { Node } from '../scene/Node';
import { world } from '../scene/world';
import { ClipPlayer, readClip } from './ClipPlayer';

const jump = readClip('jump', {
  time: 1,
  keys: {
    '': {
      y: [
        [0, 0],
        [1, 100, 'lin'],
      ],
    },
    'star/left': {
      opacity: [
        [0, 0],
        [0.5, 255, 'lin'],
      ],
    },
  },
  events: [[0.45, 'middle']],
});
const turn = readClip('turn', {
  time: 0.5,
  loop: true,
  keys: {
    '': {
      angle: [
        [0, 0],
        [0.5, 360, 'lin'],
      ],
    },
  },
});

let player: ClipPlayer;
let left: Node;
let log: string[];
beforeEach(() => {
  world.clear();
  const stage = new Node('stage');
  world.run(stage);
  const node = new Node('figure');
  const star = new Node('star');
  left = new Node('left');
  star.addChild(left);
  node.addChild(star);
  player = node.addComponent(ClipPlayer);
  // The null is dropped by the setter, so `play()` finds `jump` first.
  player.clips = [jump, null, turn];
  log = [];
  for (const type of ['play', 'stop', 'pause', 'resume', 'lastframe', 'finished', 'event'])
    player.events.on(type, (...names: string[]) => log.push([type, ...names].join(' ')));
  stage.addChild(node);
});

test('play() without a name plays the first clip once, to its exact end', () => {
  expect(player.play()!.duration).toBe(1);
  runFrames(0.25);
  // A quarter of the way to 100 is 25; opacity takes only 0.5 seconds to reach 255, so it is
  // halfway.
  expect([player.node.y, left.opacity]).toEqual([expect.closeTo(25), expect.closeTo(127.5)]);
  runFrames(0.7);
  expect(log).toEqual(['play jump', 'event jump middle']);
  runFrames(0.1);
  // 1.05 seconds have passed, yet y is exactly 100: time past the end doesn't overshoot.
  expect({ y: player.node.y, opacity: left.opacity, isPlaying: player.isPlaying }).toEqual({
    y: 100,
    opacity: 255,
    isPlaying: false,
  });
  runFrames(1);
  expect(log.slice(2)).toEqual(['lastframe jump', 'finished jump']);
});

test('a looping clip sends "lastframe" after each round, from the given start and at the given speed', () => {
  player.play('turn', 0.25, 2);
  // `play` shows the start at once, without a frame: 0.25 of 0.5 seconds is half of 360 degrees.
  expect(player.node.angle).toBe(180);
  runFrames(1);
  // One second at speed 2 moves the clip from 0.25 to 2.25, past the round ends at 0.5, 1, 1.5 and
  // 2.
  expect(log).toEqual(['play turn', ...Array(4).fill('lastframe turn')]);
  player.wrapMode = 'normal';
  runFrames(0.5);
  expect(log.at(-1)).toBe('finished turn');
});

test('stop, pause and resume send their event once, and only when they change something', () => {
  player.stop();
  player.resume();
  player.play();
  player.pause();
  player.pause();
  runFrames(0.5);
  expect(player.time).toBe(0);
  player.resume();
  runFrames(0.5);
  player.stop();
  player.stop();
  runFrames(1);
  // Stopping leaves the node where it was, halfway up.
  expect(player.node.y).toBeCloseTo(50);
  expect(log).toEqual(['play jump', 'pause jump', 'resume jump', 'event jump middle', 'stop jump']);
});

test('a listener may unsubscribe, start another clip or destroy the node', () => {
  const once = vi.fn();
  player.events.on('lastframe', once, player);
  player.events.off('lastframe', once, player);
  player.events.once('lastframe', () => player.play('turn'));
  player.play();
  runFrames(1.1);
  // No "finished jump" follows, because the listener has already started another clip.
  expect(log.slice(2)).toEqual(['lastframe jump', 'play turn']);
  player.events.once('lastframe', () => player.node.destroy());
  runFrames(1);
  expect(once).not.toHaveBeenCalled();
  // One second would hold two rounds of `turn`, but the node is gone after the first.
  expect(log.filter((line) => line === 'lastframe turn')).toHaveLength(1);
});

test('an unknown clip and a clip for a missing node are reported', () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {});
  player.play('turn');
  expect(player.play('fly')).toBeNull();
  expect(player.currentClip).toBe(turn);
  left.name = 'right';
  player.play('jump');
  // One report for "fly", one for the renamed star/left; the path "" is the figure itself and is
  // found.
  expect(report).toHaveBeenCalledTimes(2);
  report.mockRestore();
});
