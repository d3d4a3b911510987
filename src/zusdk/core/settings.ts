import { ZuConfig } from './ZuConfig';

// Settings by their type. A remote parameter may have put a number where a text should be, and the other way round.

export const textSetting = (name: string): string => String(ZuConfig.get(name) ?? '');

/** 0 when it is missing or no number. */
export const numberSetting = (name: string): number => Number(ZuConfig.get(name)) || 0;

/** The parts of a text that ";" separates. */
export const listSetting = (name: string): string[] => textSetting(name).split(';');
