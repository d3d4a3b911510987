import { ZuConfig } from '../ZuConfig';

/** A setting as text. A remote parameter may have put a number there. */
export const textSetting = (name: string): string => String(ZuConfig.get(name) ?? '');

export const listSetting = (name: string): string[] => textSetting(name).split(';');

/** The whole number at the start of a text; 0 when there is none. */
export const leadingInt = (value: unknown): number => Number.parseInt(String(value), 10) || 0;
