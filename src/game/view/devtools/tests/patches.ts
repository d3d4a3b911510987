/*
 * Restarts the game with a demo native host and a faked patch server, each made anew for the
 * chosen patches.
 */
import { restart } from '#engine/boot/restart';
import { host, setHost } from '#engine/host/host';
import { FakeHttp } from '#engine/http/fakeHttp';
import { setTransport, transport } from '#engine/http/http';
import { type DemoPatch, demoPatches, nativeApp, SERVER } from '#zusdk/modules/zusdkdemo/nativeApp';
import type { TestGroup } from '../vTestDialog';

/** The game starts again as in an app, until the page is loaded anew. */
const startWith =
  (...patches: DemoPatch[]) =>
  async () => {
    const { program, serve } = await demoPatches(patches);
    const server = new FakeHttp();
    serve(server);
    // Has to be read before setTransport: transport is a live import, and reading it inside the
    // function would make that function call itself without end.
    const others = transport;
    setTransport((request, done) =>
      (request.url.startsWith(SERVER) ? server.transport : others)(request, done),
    );
    // The new host inherits from the present one and overrides just what nativeApp provides.
    setHost(Object.assign(Object.create(host), nativeApp(program)));
    restart();
  };

export default {
  title: '热更新（重新打开网页即可恢复）',
  tests: {
    没有补丁: startWith(),
    两个补丁: startWith('sound', 'sound'),
    补丁需要重启: startWith('sound', 'reboot'),
    补丁被改过: startWith('sound', 'changed'),
    补丁下不来: startWith('silent'),
  },
} satisfies TestGroup;
