import { clock } from '../time/clock';
import type { HttpRequest, Transport } from './http';

/** A text is an answer with status 200; null never answers. `after` is in milliseconds. */
export type FakeAnswer = string | { status?: number; text?: string; after?: number } | null;

/**
 * The servers of a test. Other addresses cannot be reached.
 *
 *     const server = new FakeHttp();
 *     setTransport(server.transport);
 *     server.on('/rank', ({ body }) => ({ status: 200, text: '{}', after: 300 }));
 */
export class FakeHttp {
  readonly requests: HttpRequest[] = [];
  #routes: { pattern: string | RegExp; handler: (request: HttpRequest) => FakeAnswer }[] = [];

  /** A text matches when the address contains it; what was added last is asked first. */
  on(pattern: string | RegExp, handler: (request: HttpRequest) => FakeAnswer): void {
    this.#routes.unshift({ pattern, handler });
  }

  readonly transport: Transport = (request, done) => {
    this.requests.push(request);
    const route = this.#routes.find(({ pattern }) =>
      typeof pattern === 'string' ? request.url.includes(pattern) : pattern.test(request.url),
    );
    const given = route ? route.handler(request) : undefined;
    if (given === null) return () => {};
    const {
      status = 200,
      text = '',
      after = 0,
    } = typeof given === 'string' ? { text: given } : (given ?? {});
    const timer = clock.setTimeout(
      () => done(given === undefined ? { status: 0, text: '', fault: 'network' } : { status, text }),
      after,
    );
    return () => clock.clearTimeout(timer);
  };
}
