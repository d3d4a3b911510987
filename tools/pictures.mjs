// What the tools that take pictures of the running game share.
import { launch, openGame } from './browser.mjs';
import { openServer } from './server.mjs';

/** Both end with `use`, however it ends. */
export async function withBrowser(use) {
  const server = await openServer();
  try {
    const browser = await launch();
    try {
      await use(browser, server.address);
    } finally {
      await browser.close();
    }
  } finally {
    await server.close();
  }
}

/** Files that change meanwhile don't load the page again. Gives the list of its errors. */
export async function openStill(page, address) {
  await page.routeWebSocket('**', () => {});
  return openGame(page, address);
}
