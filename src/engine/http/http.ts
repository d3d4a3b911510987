import { clock } from '../time/clock';

export interface HttpRequest {
  url: string;
  /** GET when left out; a GET carries no body. */
  method?: 'GET' | 'POST';
  headers?: Record<string, string>;
  /** Sent as it stands. */
  body?: string;
  /** Time-out in milliseconds; 5000 when left out. */
  timeout?: number;
}

export interface HttpAnswer {
  /** 0 when no answer came; `fault` says why. */
  status: number;
  text: string;
  fault?: 'network' | 'timeout' | 'abort';
}

/** Sends one request; returns a function that cancels it. */
export type Transport = (request: HttpRequest, done: (answer: HttpAnswer) => void) => () => void;

const byFetch: Transport = ({ url, method = 'GET', headers, body }, done) => {
  const control = new AbortController();
  const run = async (): Promise<HttpAnswer> => {
    try {
      const answer = await fetch(url, {
        method,
        headers,
        body: method === 'GET' ? undefined : body,
        signal: control.signal,
        // always ask again, even when the service is a static file
        cache: 'no-cache',
      });
      return { status: answer.status, text: await answer.text() };
    } catch {
      return { status: 0, text: '', fault: 'network' };
    }
  };
  void run().then(done);
  return () => control.abort();
};

/** What comes from elsewhere and is trusted has to come this way. */
export const isHttps = (url: string): boolean => /^https:\/\/[^/]/i.test(url);

export let transport: Transport = byFetch;

export const setTransport = (next: Transport | null): void => {
  transport = next ?? byFetch;
};

/** Calls back exactly once, never inside this call nor inside `abort`. */
export const sendHttp = (request: HttpRequest, done: (answer: HttpAnswer) => void): { abort(): void } => {
  let open = true;
  const finish = (answer: HttpAnswer) => {
    if (!open) return;
    open = false;
    clock.clearTimeout(guard);
    done(answer);
  };
  const giveUp = (fault: HttpAnswer['fault']) => {
    drop();
    finish({ status: 0, text: '', fault });
  };
  const guard = clock.setTimeout(() => giveUp('timeout'), request.timeout ?? 5000);
  const drop = transport(request, finish);
  return {
    abort: () => void (open && clock.setTimeout(() => open && giveUp('abort'), 0)),
  };
};
