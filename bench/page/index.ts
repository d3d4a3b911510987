// The first script of the page while measuring: what a row has put beside this file under its own name.
const parts = import.meta.glob(['./*.ts', '!./game.ts', '!./index.ts']);
const part = new URLSearchParams(location.search).get('bench');
// the part uses code that comes with this script, so this one can't wait for it
void parts[`./${part}.ts`]!().then((exports) => {
  window.__bench = exports;
});
