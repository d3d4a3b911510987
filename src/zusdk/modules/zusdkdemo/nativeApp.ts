import { restart } from '#engine/boot/restart';
import type { Host, NativeHost, PatchService } from '#engine/host/host';
import type { FakeHttp } from '#engine/http/fakeHttp';
import { sendHttp } from '#engine/http/http';
import { pause } from '#engine/time/clock';
import { ZuNativeControllerHtml5 } from '#zusdk/middleware/ZuNativeControllerHtml5';
import { ZuSdkMiddleware } from '#zusdk/middleware/ZuSdkMiddleware';
import { ZuBase64 } from '#zusdk/utils/ZuBase64';

// Plays a native app around the game, and a server with patches for it: testers have neither at hand.

export interface DemoProgram {
  /** Texts by path. */
  installed: Map<string, string>;
  /** SHA-1 by the text of a file. Worked out before, as tests with their own clock can't wait for the browser to do it. */
  hashes: Map<string, string>;
}

const DESCRIPTION = 'src/patch_info.json';
export const SERVER = 'https://patches.example.com';
/** Milliseconds that each tenth of a patch takes to arrive. */
const TENTH_TIME = 120;

const sha1 = async (text: string): Promise<string> => {
  const bytes = new Uint8Array(await crypto.subtle.digest('SHA-1', new TextEncoder().encode(text)));
  return [...bytes].map((byte) => byte.toString(16).padStart(2, '0')).join('');
};

const fetchText = (url: string, signal: AbortSignal): Promise<string> =>
  new Promise((done, fail) => {
    // practically no time-out: the game decides when to give up
    const request = sendHttp({ url, timeout: 3_600_000 }, ({ status, text, fault }) =>
      status === 200 ? done(text) : fail(new Error(`${url}: ${fault ?? status}`)),
    );
    signal.addEventListener('abort', () => request.abort());
  });

const patchService = ({ installed, hashes }: DemoProgram): PatchService => {
  const fetched = new Map<string, string>();
  return {
    async download(url, tell, signal) {
      const text = await fetchText(url, signal);
      for (let tenths = 1; tenths <= 10; tenths++) {
        await pause(TENTH_TIME);
        tell(tenths / 10);
      }
      fetched.set(url, text);
      return hashes.get(text) ?? '';
    },
    async apply(urls) {
      const renewed = urls.flatMap((url): [string, string][] => JSON.parse(fetched.get(url)!));
      for (const [path, text] of renewed) installed.set(path, text);
    },
    reboot: restart,
  };
};

/** The SDK of the page answers in place of the app's own. */
const call: NativeHost['call'] = (_class, method, text) => {
  if (method !== 'setCallFuncName') return ZuNativeControllerHtml5.sendMsgToSdk(text);
  const tellGame = (globalThis as unknown as Record<string, (base64: string) => void>)[text]!;
  ZuSdkMiddleware.registerOnResponseCallback((answer) => tellGame(ZuBase64.encode(answer)));
  return ZuNativeControllerHtml5.initZusdk(text);
};

export const nativeApp = (program: DemoProgram): Partial<Host> => ({
  isBrowser: false,
  isNative: true,
  system: 'Android',
  native: {
    call,
    fileExists: (path) => program.installed.has(path),
    readFile: (path) => program.installed.get(path) ?? null,
    writeFile: (path, text) => !!program.installed.set(path, text),
    exit: () => {},
    patches: patchService(program),
  },
});

/** `changed`: somebody has put another file in its place; `silent`: nothing comes. */
export type DemoPatch = 'sound' | 'reboot' | 'changed' | 'silent';

const descriptionOf = (id: number, PATCH_LIST: object[] = []): string =>
  JSON.stringify({
    PATCH_LIST,
    CONF: {
      LOGO_TEXTURES: ['2d/ui/loading/logo_vantorel.jpg'],
      PUBLISH_CHANNEL: 'demo',
      B_DISABLE_DEVTEST_BUTTON: false,
    },
    P_ID: id,
    VERSION: versionOf(id),
    APP: 'proj47',
    CHANNEL: 'demo',
    HOST: SERVER,
    HOST_CDN: SERVER,
    PATCH_PATH: 'cc_patch',
    PATCH_INFO_FILENAME: 'patch_info.json',
  });
const versionOf = (id: number): string => String(id).padStart(3, '0');

/** A program that lacks these patches, and the answers of the server that has them. */
export const demoPatches = async (
  kinds: readonly DemoPatch[],
): Promise<{ program: DemoProgram; serve: (server: FakeHttp) => void }> => {
  const hashes = new Map<string, string>();
  const answers = new Map<string, string | null>();
  const list: object[] = [];
  for (const [i, kind] of kinds.entries()) {
    const pid = i + 2;
    const file = JSON.stringify([[DESCRIPTION, descriptionOf(pid)]]);
    const sent = kind === 'changed' ? `${file} ` : file;
    for (const text of [file, sent]) hashes.set(text, await sha1(text));
    answers.set(`${versionOf(pid)}.zip`, kind === 'silent' ? null : sent);
    list.push({ pid, version: versionOf(pid), hash: hashes.get(file), reboot: kind === 'reboot' });
  }
  answers.set('patch_info.json', descriptionOf(kinds.length + 1, list));
  return {
    program: { installed: new Map([[DESCRIPTION, descriptionOf(1)]]), hashes },
    serve(server) {
      for (const [name, answer] of answers) server.on(`${SERVER}/cc_patch/demo/${name}`, () => answer);
    },
  };
};
