/*
 * Builds the Host of a web page from what the browser offers. Page events pass through setHidden
 * and look, which keep the last known state in the closure and emit only when it has changed. The
 * other calls go straight to the page, or to the watchers for tilt, keyboard and the back gesture.
 */
import { Emitter } from '../events';
import { watchBack } from './back';
import type { Host, Screen } from './host';
import { watchKeyboard } from './keyboard';
import { nativeInPage } from './native';
import { watchTilt } from './tilt';

const SAFE_ADDRESSES = ['http:', 'https:', 'mailto:', 'tel:'];

const system = (): Host['system'] => {
  const agent = navigator.userAgent;
  // The order of these tests matters: Android agents also name Linux, and iPhone agents contain
  // "like Mac OS X", so macOS may only be tried after iOS.
  if (/Android/i.test(agent)) return 'Android';
  // tablets may claim to be a Mac
  if (/iPhone|iPad|iPod/.test(agent) || (/Mac/.test(agent) && navigator.maxTouchPoints > 1)) return 'iOS';
  if (/Mac/.test(agent)) return 'macOS';
  return /Windows/.test(agent) ? 'Windows' : 'Linux';
};

const isSafe = (address: string): boolean => {
  try {
    // A relative address takes the page's protocol, so 'help.html' passes on an https page. An
    // address that can't be parsed throws and gives false.
    return SAFE_ADDRESSES.includes(new URL(address, location.href).protocol);
  } catch {
    return false;
  }
};

/** The page gives its body a padding where the device needs the room. */
const readScreen = (): Screen => {
  const { paddingTop, paddingRight, paddingBottom, paddingLeft } = getComputedStyle(document.body);
  const [top, right, bottom, left] = [paddingTop, paddingRight, paddingBottom, paddingLeft].map(
    Number.parseFloat,
  );
  // In a window of 400 by 800 with paddings of 40 above and 20 below, safe becomes x 0, y 40,
  // width 400, height 740.
  return {
    width: innerWidth,
    height: innerHeight,
    pixelRatio: devicePixelRatio || 1,
    safe: { x: left!, y: top!, width: innerWidth - left! - right!, height: innerHeight - top! - bottom! },
  };
};

export const browserHost = (): Host => {
  const events = new Emitter();
  const native = nativeInPage();
  let screen = readScreen();
  let hidden = document.visibilityState === 'hidden';

  const setHidden = (next: boolean) => {
    if (next === hidden) return;
    hidden = next;
    events.emit(hidden ? 'hide' : 'show');
  };
  document.addEventListener('visibilitychange', () => setHidden(document.visibilityState === 'hidden'));
  addEventListener('pagehide', () => setHidden(true));
  addEventListener('pageshow', () => setHidden(document.visibilityState === 'hidden'));

  const look = () => {
    const next = readScreen();
    // Returning before the assignment keeps the full height in screen, so later readings are still
    // compared with the size before the keyboard.
    if (isKeyboard(screen, next)) return;
    if (JSON.stringify(next) === JSON.stringify(screen)) return;
    screen = next;
    events.emit('resize');
  };
  const isKeyboard = watchKeyboard(look);
  addEventListener('resize', look);
  // some devices report only later how much room the notch needs
  new ResizeObserver(look).observe(document.body);

  return {
    isBrowser: !native,
    isNative: !!native,
    native,
    isEditor: false,
    system: system(),
    get screen() {
      return screen;
    },
    events,
    confirm: (text) => confirm(text),
    alert: (text) => alert(text),
    copy(text) {
      // unlike the newer clipboard API, this old command says immediately whether it worked
      const area = document.createElement('textarea');
      area.value = text;
      area.readOnly = true;
      area.style.cssText = 'position:fixed;opacity:0;font-size:16px';
      const focused = document.activeElement as HTMLElement | null;
      document.body.append(area);
      try {
        area.select();
        area.setSelectionRange(0, text.length);
        return document.execCommand('copy');
      } catch {
        return false;
      } finally {
        area.remove();
        focused?.focus?.();
      }
    },
    saveFile(name, text) {
      const url = URL.createObjectURL(new Blob([text], { type: 'text/plain;charset=utf-8' }));
      const link = document.createElement('a');
      link.href = url;
      link.download = name;
      link.click();
      // The download may still be reading the blob after the click, so its address is kept for a
      // minute.
      setTimeout(() => URL.revokeObjectURL(url), 60_000);
    },
    open(address) {
      if (!isSafe(address)) return false;
      // With 'noopener' the call returns null even on success, so true only means that the address
      // was allowed.
      window.open(address, '_blank', 'noopener');
      return true;
    },
    watchTilt: (tell) => watchTilt(system(), tell),
    reload: () => location.reload(),
    leave: watchBack(events),
  };
};
