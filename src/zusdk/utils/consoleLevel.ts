import { onReset } from '#engine/boot/reset';
import { ZuConsts } from '../core/ZuConsts';

const LEVELS = {
  debug: ZuConsts.CONSOLE_OUTPUT_LEVEL_INNER_DEBUG,
  log: ZuConsts.CONSOLE_OUTPUT_LEVEL_LOG,
  info: ZuConsts.CONSOLE_OUTPUT_LEVEL_LOG,
  warn: ZuConsts.CONSOLE_OUTPUT_LEVEL_WARN,
  error: ZuConsts.CONSOLE_OUTPUT_LEVEL_ERROR,
};
type Name = keyof typeof LEVELS;

const silent = () => {};
/** The console's own functions, while they are silenced. */
const kept = new Map<Name, (...args: unknown[]) => void>();

/** Which console lines of the whole program are printed. */
export const setConsoleLevel = (level: number): void => {
  for (const [name, from] of Object.entries(LEVELS) as [Name, number][]) {
    const bSilent = console[name] === silent;
    if (level >= from) {
      // unless somebody has replaced it meanwhile
      if (bSilent) console[name] = kept.get(name)!;
    } else if (!bSilent) {
      kept.set(name, console[name]);
      console[name] = silent;
    }
  }
};

onReset(() => setConsoleLevel(Number.POSITIVE_INFINITY));
