import { host } from '#engine/host/host';

export const platformTools = {
  /** A web or mini-game build; headless counts as one. */
  isPlatformH5: (): boolean => host.isBrowser,
  isAndroidApp: (): boolean => !host.isBrowser && host.system === 'Android',
  isIosApp: (): boolean => !host.isBrowser && (host.system === 'iOS' || host.system === 'macOS'),

  /** The loader expects paths without an extension. */
  removeUrlExt: (path: string): string => path.replace(/\.[^./]*$/, ''),

  /** Where a file of the project lies in a native build. */
  getNativeFullpathByFileName: (path: string): string => path,

  /** Latin letters and digits count as one, all other characters as two. */
  getStrByteLen: (text: string): number =>
    [...text].reduce((length, sign) => length + (sign.codePointAt(0)! < 0x100 ? 1 : 2), 0),
};
