import type { Emitter } from '../events';
import type { Point, Rect } from '../math';
import { browserHost } from './browser';
import { headlessHost } from './headless';

/** The device that the program runs on. */
export interface Host {
  /** Also true when headless: the game starts as it does in a browser. False in the web view of a native app. */
  readonly isBrowser: boolean;
  readonly isNative: boolean;
  readonly isEditor: boolean;
  readonly system: 'Android' | 'iOS' | 'macOS' | 'Windows' | 'Linux';
  readonly screen: Screen;
  /**
   * 'hide' and 'show', strictly in turn; 'resize' after `screen` has changed; 'back' for the browser's back gesture, which
   * leaves the page when nobody hears it.
   */
  readonly events: Emitter;
  /** Shows a yes/no box and waits for the answer. */
  confirm(text: string): boolean;
  /** Shows a message box and waits until it is closed. */
  alert(text: string): void;
  /** Copies a text to the clipboard; false when the device refuses. */
  copy(text: string): boolean;
  /** Saves a text as a file. */
  saveFile(name: string, text: string): void;
  /** Opens a web, mail or telephone address; false for anything else. */
  open(address: string): boolean;
  /** Tells from now on which way is down, as `motion` has it; returns what ends that. */
  watchTilt(tell: (down: Point) => void): () => void;
  /** Loads the page anew. */
  reload(): void;
  /** Goes where the player came from; when that was nowhere, the next back gesture closes the page. */
  leave(): void;
  /** In native apps only. */
  readonly native?: NativeHost;
}

/** Size in page pixels, and the number of device pixels per page pixel. */
export interface Screen {
  width: number;
  height: number;
  pixelRatio: number;
  /** What is clear of notch, round corners and the bar for gestures, from the upper left; all when left out. */
  safe?: Rect;
}

export interface NativeHost {
  /** A static method of a class on the native side. Many apps return nothing; then no text comes back. */
  call(className: string, method: string, text: string): unknown;
  fileExists(path: string): boolean;
  readFile(path: string): string | null;
  writeFile(path: string, text: string): boolean;
  /** Where the app can end itself. */
  exit?(): void;
  /** Where the app can renew the program without a store. */
  readonly patches?: PatchService;
}

/** Fetches patches and puts them in force. Which ones, and whether they may be trusted, is decided by the program. */
export interface PatchService {
  /** Downloads a file without using it yet. `tell` hears the fraction done; the answer is the file's SHA-1 in hexadecimal. */
  download(url: string, tell: (fraction: number) => void, signal: AbortSignal): Promise<string>;
  /** Lays downloaded files over what is installed, in this order: all or none. */
  apply(urls: readonly string[], signal: AbortSignal): Promise<void>;
  /** The program ends and starts again with what is installed now. */
  reboot(): void;
}

export let host: Host = typeof document === 'undefined' ? headlessHost() : browserHost();

export const setHost = (next: Host): void => {
  host = next;
};
