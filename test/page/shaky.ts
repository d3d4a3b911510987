import { createServer, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { inject } from 'vitest';

/** What may become of a script on its way. */
export const SPOILED = {
  refused: (answer: ServerResponse) => answer.writeHead(503).end(),
  stalled: () => {},
  // the browser keeps it
  damaged: (answer: ServerResponse) =>
    answer
      .writeHead(200, { 'Content-Type': 'text/javascript', 'Cache-Control': 'max-age=3600' })
      .end('const views = {'),
};

/** The site on a server that spoils its first answer with a file, by default with the later screens. */
export const openShakySite = (how: keyof typeof SPOILED, file = '/allViews-') => {
  let spoiled = 0;
  const server = createServer(async ({ url }, answer) => {
    if (url!.includes(file) && !spoiled++) return SPOILED[how](answer);
    const answered = await fetch(new URL(url!, inject('address')));
    answer.writeHead(answered.status, { 'Content-Type': answered.headers.get('Content-Type') ?? '' });
    answer.end(Buffer.from(await answered.arrayBuffer()));
  }).listen(0);
  const { port } = server.address() as AddressInfo;
  return {
    address: `${Object.assign(new URL(inject('address')), { port })}?guide=off`,
    close: () => {
      server.closeAllConnections();
      server.close();
    },
  };
};
