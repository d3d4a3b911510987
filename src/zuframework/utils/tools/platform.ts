import { host } from '../../../engine/host/host';

export const platformTools = {
  /** A web or mini-game build; headless counts as one. */
  isPlatformH5: (): boolean => host.isBrowser,
  isAndroidApp: (): boolean => !host.isBrowser && host.system === 'Android',
  isIosApp: (): boolean => !host.isBrowser && (host.system === 'iOS' || host.system === 'macOS'),

  /** The loader takes bare paths. */
  removeUrlExt: (path: string): string => path.replace(/\.[^./]*$/, ''),

  /** Of a project file on a native build. */
  getNativeFullpathByFileName: (path: string): string => path,

  /** In bytes. */
  getStrByteLen: (text: string): number => new TextEncoder().encode(text).length,
};
