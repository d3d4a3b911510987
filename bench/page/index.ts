// The first script of the page while measuring: what a row has put beside this file under its own name, else the game.
const parts = import.meta.glob(['./*.ts', '!./game.ts']);
const part = parts[`./${new URLSearchParams(location.search).get('bench')}.ts`];

if (part) window.__bench = await part();
else await import('../../src/boot');
