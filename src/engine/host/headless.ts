import { Emitter } from '../events';
import type { Point, Rect } from '../math';
import type { Host, Screen } from './host';

/** A device for tests, with scripted answers; it records what it was asked. */
export interface HeadlessHost extends Host {
  /** Answers to the next yes/no boxes; yes when the list is empty. */
  answers: boolean[];
  /** The texts of all boxes shown. */
  messages: string[];
  /** null: copying fails. */
  clipboard: string | null;
  files: Map<string, string>;
  opened: string[];
  /** How often the program asked to start anew. */
  reloads: number;
  /** And how often to leave. */
  leaves: number;
  hide(): void;
  show(): void;
  resize(width: number, height: number, pixelRatio?: number, safe?: Rect): void;
  /** The device is held another way; only heard while somebody watches. */
  tilt(x: number, y: number): void;
}

export const headlessHost = (given: Partial<Host> & { screen?: Screen } = {}): HeadlessHost => {
  const watchers = new Set<(down: Point) => void>();
  let hidden = false;
  let screen: Screen = given.screen ?? { width: 576, height: 1024, pixelRatio: 1 };
  const setHidden = (next: boolean) => {
    if (next === hidden) return;
    hidden = next;
    host.events.emit(hidden ? 'hide' : 'show');
  };
  const host: HeadlessHost = {
    isBrowser: true,
    isNative: false,
    isEditor: false,
    system: 'Android',
    events: new Emitter(),
    answers: [],
    messages: [],
    clipboard: '',
    files: new Map(),
    opened: [],
    reloads: 0,
    leaves: 0,
    confirm(text) {
      host.messages.push(text);
      return host.answers.shift() ?? true;
    },
    alert: (text) => void host.messages.push(text),
    copy(text) {
      if (host.clipboard === null) return false;
      host.clipboard = text;
      return true;
    },
    saveFile: (name, text) => void host.files.set(name, text),
    open: (address) => host.opened.push(address) > 0,
    reload: () => void host.reloads++,
    leave: () => void host.leaves++,
    hide: () => setHidden(true),
    show: () => setHidden(false),
    resize(width, height, pixelRatio = screen.pixelRatio, safe) {
      screen = { width, height, pixelRatio, safe };
      host.events.emit('resize');
    },
    watchTilt(tell) {
      watchers.add(tell);
      return () => void watchers.delete(tell);
    },
    tilt(x, y) {
      for (const tell of watchers) tell({ x, y });
    },
    ...given,
    get screen() {
      return screen;
    },
  };
  return host;
};
