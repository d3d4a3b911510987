import { host } from '#engine/host/host';

export const platformTools = {
  /** A web or mini-game build; headless counts as one. */
  isPlatformH5: (): boolean => host.isBrowser,
  isAndroidApp: (): boolean => !host.isBrowser && host.system === 'Android',
  isIosApp: (): boolean => !host.isBrowser && (host.system === 'iOS' || host.system === 'macOS'),

  /** The loader takes bare paths. */
  removeUrlExt: (path: string): string => path.replace(/\.[^./]*$/, ''),

  /** Of a project file on a native build. */
  getNativeFullpathByFileName: (path: string): string => path,

  /** Latin letters and digits count one, all others two: eight Chinese signs fit where sixteen letters do. */
  getStrByteLen: (text: string): number =>
    [...text].reduce((length, sign) => length + (sign.codePointAt(0)! < 0x100 ? 1 : 2), 0),
};
