import { onReset } from '#engine/boot/reset';
import { host } from '#engine/host/host';
import { isHttps } from '#engine/http/http';
import { storage } from '#engine/storage/storage';
import { Const } from '#game/Const';
import { readRecord } from '#zuframework/utils/readRecord';

/** In the installed app. */
const FILE = 'src/patch_info.json';
/** Where the channel is stored for the testers' dialog, which makes the name of the test channel from it. */
const CHANNEL_KEY = 'PATCH_CHANNEL';

export interface Patch {
  pid: number;
  version: string;
  /** SHA-1 of its file. */
  hash: string;
  /** The running program has to start again to have it. */
  reboot: boolean;
}

const EMPTY = {
  /** From the oldest to the newest. */
  PATCH_LIST: [] as Patch[],
  CONF: { LOGO_TEXTURES: [] as string[] },
  /** Of the newest patch. */
  P_ID: 0,
  CHANNEL: '',
  /** Where descriptions are, and where patches are. */
  HOST: '',
  HOST_CDN: '',
  PATCH_PATH: '',
  PATCH_INFO_FILENAME: 'patch_info.json',
};

/** Describes the patches of a program: one lies in the app, a newer one perhaps on the patch server. */
export type PatchInfo = typeof EMPTY;

export const patchInfoOf = (parsed: unknown): PatchInfo => readRecord(parsed, EMPTY);

export const hasPatchInfo = (): boolean => !!host.native?.fileExists(FILE);

/** What is installed now, which the SDK and testers get to know, too. */
export const readInstalled = (): PatchInfo => {
  Const.LOCAL_PATCH_INFO = JSON.parse(host.native!.readFile(FILE) ?? '');
  Object.assign(globalThis, { VERSION_DATA: Const.LOCAL_PATCH_INFO });
  const info = patchInfoOf(Const.LOCAL_PATCH_INFO);
  if (!forcedChannel()) storage.set(CHANNEL_KEY, info.CHANNEL);
  return info;
};

const forcedChannel = (): string | null => storage.get(Const.FORCE_PATCH_CHANNEL_NAME_KEY);

/** The address of a file on a patch server. */
export const patchAddress = (server: string, file: string, { PATCH_PATH, CHANNEL }: PatchInfo): string => {
  const channel = encodeURIComponent(forcedChannel() || CHANNEL);
  const url = [server.replace(/\/+$/, ''), PATCH_PATH, channel, file].filter(Boolean).join('/');
  if (!isHttps(url)) throw new Error(`${url} is not safe`);
  return url;
};

const isSound = ({ pid, version, hash }: Patch): boolean =>
  Number.isInteger(pid) && /^\d{3}$/.test(version) && /^[\da-f]{40}$/i.test(hash);

/** The patches that came after the installed one. */
export const patchesAfter = (installedId: number, { PATCH_LIST }: PatchInfo): Patch[] => {
  const missing = PATCH_LIST.filter((patch) => patch?.pid > installedId);
  if (!missing.every(isSound)) throw new Error('the list of patches is damaged');
  return missing;
};

// the next game may have another program
onReset(() => void Reflect.deleteProperty(globalThis, 'VERSION_DATA'));
