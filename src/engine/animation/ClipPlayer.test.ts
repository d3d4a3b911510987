import { beforeEach, expect, test, vi } from 'vitest';
import { runFrame } from '../loop';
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

const frames = (seconds: number) => {
  for (let i = Math.round(seconds * 60); i > 0; i--) runFrame(1 / 60);
};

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
  player.clips = [jump, null, turn];
  log = [];
  for (const type of ['play', 'stop', 'pause', 'resume', 'lastframe', 'finished', 'event'])
    player.events.on(type, (...names: string[]) => log.push([type, ...names].join(' ')));
  stage.addChild(node);
});

test('the first clip plays once to its exact end', () => {
  expect(player.play()!.duration).toBe(1);
  frames(0.25);
  expect([player.node.y, left.opacity]).toEqual([expect.closeTo(25), expect.closeTo(127.5)]);
  frames(0.7);
  expect(log).toEqual(['play jump', 'event jump middle']);
  frames(0.1);
  expect([player.node.y, left.opacity, player.isPlaying]).toEqual([100, 255, false]);
  frames(1);
  expect(log.slice(2)).toEqual(['lastframe jump', 'finished jump']);
});

test('a loop tells each time round, and speed and start count', () => {
  player.play('turn', 0.25, 2);
  expect(player.node.angle).toBe(180);
  frames(1);
  expect(log).toEqual(['play turn', ...Array(4).fill('lastframe turn')]);
  player.wrapMode = 'normal';
  frames(0.5);
  expect(log.at(-1)).toBe('finished turn');
});

test('stop, pause and resume speak once, and only when they do something', () => {
  player.stop();
  player.resume();
  player.play();
  player.pause();
  player.pause();
  frames(0.5);
  expect(player.time).toBe(0);
  player.resume();
  frames(0.5);
  player.stop();
  player.stop();
  frames(1);
  expect(player.node.y).toBeCloseTo(50);
  expect(log).toEqual(['play jump', 'pause jump', 'resume jump', 'event jump middle', 'stop jump']);
});

test('a listener may go, start another clip or take the node away', () => {
  const once = vi.fn();
  player.events.on('lastframe', once, player);
  player.events.off('lastframe', once, player);
  player.events.once('lastframe', () => player.play('turn'));
  player.play();
  frames(1.1);
  expect(log.slice(2)).toEqual(['lastframe jump', 'play turn']);
  player.events.once('lastframe', () => player.node.destroy());
  frames(1);
  expect(once).not.toHaveBeenCalled();
  expect(log.filter((line) => line === 'lastframe turn')).toHaveLength(1);
});

test('names that lead nowhere are reported and change nothing', () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {});
  player.play('turn');
  expect(player.play('fly')).toBeNull();
  expect(player.currentClip).toBe(turn);
  left.name = 'right';
  player.play('jump');
  expect(report).toHaveBeenCalledTimes(2);
  report.mockRestore();
});
