import type { Emitter } from '../events';
import { browserHost } from './browser';
import { headlessHost } from './headless';

/** What the program asks of the device that it runs on. */
export interface Host {
  /** True headless too: the game starts there as it does in a browser. */
  readonly isBrowser: boolean;
  readonly isNative: boolean;
  readonly isEditor: boolean;
  readonly system: 'Android' | 'iOS' | 'macOS' | 'Windows' | 'Linux';
  readonly screen: Screen;
  /** 'hide' and 'show', strictly in turn; 'resize' after `screen` has changed. */
  readonly events: Emitter;
  /** A yes/no box that the program waits for. */
  confirm(text: string): boolean;
  /** A message box that the program waits for. */
  alert(text: string): void;
  /** Puts a text into the clipboard; false when the device refuses. */
  copy(text: string): boolean;
  /** Hands a text to the player as a file. */
  saveFile(name: string, text: string): void;
  /** Opens a web, mail or telephone address; false when it is none. */
  open(address: string): boolean;
  /** Native builds only. */
  readonly native?: NativeHost;
}

/** Pixels of the page, and how many of the device's there are for each. */
export interface Screen {
  width: number;
  height: number;
  pixelRatio: number;
}

export interface NativeHost {
  /** A static method of a class on the native side. */
  call(className: string, method: string, text: string): string;
  fileExists(path: string): boolean;
  readFile(path: string): string | null;
  writeFile(path: string, text: string): boolean;
  exit(): void;
}

export let host: Host = typeof document === 'undefined' ? headlessHost() : browserHost();

export const setHost = (next: Host): void => {
  host = next;
};
