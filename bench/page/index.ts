// The first script of the page while measuring: what a row has put beside this file under its own name.
const parts = import.meta.glob(['./*.ts', '!./game.ts', '!./index.ts']);
const part = new URLSearchParams(location.search).get('bench');
window.__bench = await parts[`./${part}.ts`]!();
