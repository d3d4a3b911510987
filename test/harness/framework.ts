import type { PrefabNode } from '#engine/assets/types';
import { systemEvents } from '#engine/events';
import { guard } from '#engine/report';
import type { Node } from '#engine/scene/Node';
import { instantiate } from '#engine/scene/prefab';
import { unchecked } from '#engine/unchecked';
import '#engine/ui';
import '#zuframework/index';
import { type Ports, ports } from '#zuframework/ports';
import { runScene, type Setup, startEngine } from './engine';

interface Asked {
  path: string;
  done(node: Node | null): void;
}

/** The framework without a game. Prefabs are on their way until the test lets them arrive. */
export const startFramework = (setup?: Setup) => {
  const device = startEngine(setup);
  const canvas = runScene();
  const asked: Asked[] = [];
  Object.assign(ports, {
    loadNode: (path, _context, done) => void asked.push({ path, done }),
    loadRes: () => {},
    canvas: () => canvas,
    playFadeOut: (done) => done(),
  } satisfies Partial<Ports>);

  /** Answers the oldest request: with a prefab, with a node as it is, or with null when there is none. */
  const arrive = (answer: PrefabNode | Node | null = {}): void => {
    const request = asked.shift()!;
    const node = answer && !('isValid' in answer) ? instantiate(answer) : (answer as Node | null);
    guard('asset callback', () => request.done(node));
  };

  /** Writes down the names of messages, with what `tell` makes of each. */
  const hear = (log: unknown[], names: string[], tell = (name: string, _payload: any): unknown => name) => {
    for (const name of names)
      systemEvents.on(unchecked(name), (payload: unknown) => void log.push(tell(name, payload)));
  };

  return { ...device, canvas, asked, arrive, hear };
};

export { advance, drag, expectErrors, hold, MIDDLE, tap } from './engine';
