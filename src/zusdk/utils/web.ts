import { sendHttp } from '#engine/http/http';
import { clock } from '#engine/time/clock';

type Fields = Record<string, unknown>;

export interface HttpOptions {
  /** With an empty address nothing is sent, and the request fails. */
  url: string;
  /** Added to the address, encoded, in their order. */
  params?: Fields;
  timeoutMillisecond?: number;
  success?: (text: string) => void;
  fail?: (reason: string) => void;
}

export interface HttpPostOptions extends HttpOptions {
  /** Fields are encoded as a form, tables in them as JSON; a text goes as it stands. */
  postData: string | Fields;
}

const encodeForm = (fields: Fields): string =>
  Object.entries(fields)
    .map(([name, value]) => {
      const text = value !== null && typeof value === 'object' ? JSON.stringify(value) : String(value ?? '');
      return `${encodeURIComponent(name)}=${encodeURIComponent(text)}`;
    })
    .join('&');

const send = (options: HttpOptions, post?: { body: string; headers: Record<string, string> }): void => {
  const { url, params, timeoutMillisecond, success, fail } = options;
  if (!url) {
    clock.setTimeout(() => fail?.('no address'), 0);
    return;
  }
  const query = params ? (url.includes('?') ? '&' : '?') + encodeForm(params) : '';
  const request = { url: url + query, timeout: timeoutMillisecond, ...(post && { method: 'POST', ...post }) };
  sendHttp(request as Parameters<typeof sendHttp>[0], ({ status, text, fault }) => {
    if (status >= 200 && status < 300) success?.(text);
    else fail?.(fault ?? `http ${status}`);
  });
};

/** Exactly one of the callbacks runs, after the call. */
export const httpGet = (options: HttpOptions): void => send(options);

/** Exactly one of the callbacks runs, after the call. */
export const httpPost = (options: HttpPostOptions): void => {
  const { postData } = options;
  const body = typeof postData === 'string' ? postData : encodeForm(postData);
  send(options, { body, headers: { 'Content-Type': 'application/x-www-form-urlencoded' } });
};

export interface JsonpOptions extends Omit<HttpOptions, 'params' | 'success'> {
  data?: Fields;
  success?: (value: unknown) => void;
}

/** The answer, a value wrapped in the name of a function, is read and never run. */
export const httpJsonp = (options: JsonpOptions, name: string): void => {
  if (!options?.url) throw new Error('参数不合法');
  const data = options.data ?? {};
  data.callback = name;
  const { success, fail, ...rest } = options;
  const onAnswer = (text: string) => {
    const json = text.trim().replace(/;$/, '');
    try {
      if (!json.startsWith(`${name}(`) || !json.endsWith(')')) throw new Error('not wrapped');
      success?.(JSON.parse(json.slice(name.length + 1, -1)));
    } catch {
      fail?.('bad answer');
    }
  };
  httpGet({ ...rest, params: data, success: onAnswer, fail });
};

/** Runs a script that ships with the game. */
export const loadJs = (url: string, onLoaded?: () => void, bCrossOrigin = false): void => {
  if (typeof document === 'undefined') return;
  const script = document.createElement('script');
  script.defer = true;
  if (bCrossOrigin) script.crossOrigin = 'anonymous';
  script.onload = () => onLoaded?.();
  script.src = url;
  document.head.append(script);
};
