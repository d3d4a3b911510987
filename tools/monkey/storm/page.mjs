// What the storm does inside the page. Each function is sent there as text, so it names nothing of this file.

/** Runs before the page's own scripts. `refused` is what the device refuses from the start on. */
export const prepare = ({ save, ahead, refused }) => {
  const { now } = Date;
  Date.now = () => now() + ahead;
  window.Date = new Proxy(Date, {
    construct: (Real, parts) => new Real(...(parts.length ? parts : [Date.now()])),
  });
  if (save && !localStorage.length) localStorage.record_proj47 = save;

  // a hidden page gets no frames
  const frame = requestAnimationFrame.bind(window);
  const waiting = [];
  window.requestAnimationFrame = (fn) => (document.hidden ? -waiting.push(fn) : frame(fn));
  window.hide = (hidden) => {
    const state = { hidden, visibilityState: hidden ? 'hidden' : 'visible' };
    for (const name in state)
      Object.defineProperty(document, name, { value: state[name], configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
    if (!hidden) for (const fn of waiting.splice(0)) frame(fn);
  };
  window.hide(false);

  const [{ setItem }, { open }, decode] = [Storage.prototype, IDBFactory.prototype, createImageBitmap];
  window.refuse = (what) => {
    Storage.prototype.setItem = what === 'storage' ? () => setItem.call('throws') : setItem;
    IDBFactory.prototype.open = what === 'database' ? () => new EventTarget() : open;
    window.createImageBitmap = what === 'decoder' ? () => new Promise(() => {}) : decode;
  };
  window.refuse(refused);
};

/** The page's own button, or the first of these nodes that is there. */
export const findButton = (names) => {
  const own = [...document.querySelectorAll('#boot button, #network button')];
  const element = own.find(({ offsetWidth }) => offsetWidth);
  const name = element ? element.textContent : names.find((one) => window.__game?.where(one));
  const box = element ? element.getBoundingClientRect() : name && window.__game.where(name);
  return box && { name, point: { x: box.x + box.width / 2, y: box.y + box.height / 2 } };
};

export const where = (node) => window.__game?.where(node) ?? null;

/** Whether the main screen can be seen. */
export const stands = () => !document.getElementById('boot') && !!window.__game?.where('CC_buttonSetting');

/** Browsers give the picture back only to a page that the player herself reloads. */
export const asksForReload = () => !!document.getElementById('network')?.textContent.includes('请刷新页面');

export const loseContext = () => {
  window.taken = document.querySelector('canvas').getContext('webgl2').getExtension('WEBGL_lose_context');
  window.taken.loseContext();
};
export const restoreContext = () => window.taken?.restoreContext();
export const hide = (hidden) => window.hide(hidden);
export const refuse = (what) => window.refuse(what);
export const goBack = () => history.back();
export const readSave = () => JSON.parse(localStorage.record_proj47 ?? 'null');
