/*
 * Sends requests and reports each outcome through one of three callbacks: received, failed or
 * timed out. The base class holds the callbacks and simulates a server; the HTTP classes build a
 * request in `send` and pass it to the shared `carry`, together with a function that turns the
 * answer's text into the received data. Callbacks must be set before an answer comes, because an
 * outcome without one is dropped silently.
 */
import { type HttpRequest, sendHttp } from '#engine/http/http';
import { Timer } from '../utils/Timer';
import { Tools } from '../utils/Tools';
import { zu } from '../utils/zu';
import { HttpSendDataType } from './HttpSendDataType';

export type RequestData = Record<string, unknown>;
type OnReceive = ((data: any) => void) | null;
type OnTrouble = ((text: string) => void) | null;

const OK = 200;
const FINISHED = 4;
const SIMULATED_TIME = 0.1;

/** Carries one request. This one only pretends to, for tests: "CMD_1" is answered, "CMD_2" about half of the time. */
export class NetworkAdapterBase {
  fOnReceive: OnReceive = null;
  fOnFaild: OnTrouble = null;
  fOnTimeOut: OnTrouble = null;

  setReceiveCallback(fn: OnReceive): this {
    // One callback is held, so a later call replaces the earlier one.
    this.fOnReceive = fn;
    return this;
  }

  setFaildCallback(fn: OnTrouble): this {
    this.fOnFaild = fn;
    return this;
  }

  setTimeOutCallback(fn: OnTrouble): this {
    this.fOnTimeOut = fn;
    return this;
  }

  triggerReceiveCallback(data: unknown): void {
    this.fOnReceive?.(data);
  }

  triggerFaildCallback(text: string): void {
    this.fOnFaild?.(text);
  }

  triggerTimeOutCallback(text = ''): void {
    this.fOnTimeOut?.(text);
  }

  connect(): void {}
  disconnect(): void {}
  update(_dt: number): void {}

  send(request: RequestData): void {
    const { cmd, info } = request;
    if (cmd !== 'CMD_1' && cmd !== 'CMD_2') return;
    Timer.callLater(SIMULATED_TIME, () => {
      // CMD_1 is tested first and so never uses up a random number.
      if (cmd === 'CMD_1' || Tools.random(100) < 50)
        this.triggerReceiveCallback({ cmd, info: `response.${info}` });
      else this.triggerFaildCallback('random faild');
    });
  }
}

abstract class HttpAdapter extends NetworkAdapterBase {
  /**
   * The newest request only: a further `carry` overwrites it, and `disconnect` aborts just this
   * one.
   */
  #running: { abort(): void } | null = null;

  protected carry(request: HttpRequest, read: (text: string) => unknown): void {
    // The callback compares with `own`, which has its value only once `sendHttp` has returned, so
    // the answer must come later than that.
    const own = sendHttp(request, ({ status, text, fault }) => {
      // An older request that ends late must not clear the entry of a newer one.
      if (this.#running === own) this.#running = null;
      // Only status 200 counts as received. A 502 without the time-out fault becomes 'http error:
      // readyState=[4], status=[502]'; the 4 is a constant, so only the status varies.
      if (status === OK) this.triggerReceiveCallback(read(text));
      else if (fault === 'timeout') this.triggerTimeOutCallback();
      else this.triggerFaildCallback(zu.format('http error: readyState=[%s], status=[%s]', FINISHED, status));
    });
    this.#running = own;
  }

  override disconnect(): void {
    this.#running?.abort();
    this.#running = null;
  }
}

/** An empty answer, and one that says nothing, is told as text. */
const readJson = (text: string): unknown => {
  try {
    // Callers get an object in the falsy cases too: '' is parsed as '{}' and gives {}, while '0'
    // and 'null' parse to falsy values and become { str: '0' } and { str: 'null' }. Text that is
    // not JSON, such as 'busy', takes the catch branch.
    return JSON.parse(text || '{}') || { str: text };
  } catch {
    return { str: text };
  }
};

/** Speaks to the rank server. */
export class NetworkAdapterHttpZuServer extends HttpAdapter {
  host = '';
  urlFormat = '';
  signkey = '';
  platform = '';
  appid = '';
  channel = '';
  /** Seconds. */
  timeout = 5000;

  setHost(host: string): void {
    this.host = host;
  }

  setUrlFormat(format: string): void {
    this.urlFormat = format;
  }

  setZuServerArg(signkey: string, platform: string, appid: string, channel: string): void {
    Object.assign(this, { signkey, platform, appid, channel });
  }

  setTimeout(seconds: number): void {
    this.timeout = seconds;
  }

  override send(request: RequestData): void {
    const { signkey, platform, appid, channel } = this;
    // Encoded because an `&` or `=` within the JSON would otherwise split the form body.
    const data = encodeURIComponent(JSON.stringify(request));
    const body = `signkey=${signkey}&platform=${platform}&appid=${appid}&channel=${channel}&data=${data}`;
    const url = zu.format(this.urlFormat, this.host);
    // The limit is kept in seconds here and `sendHttp` is given milliseconds: 5 becomes 5000.
    this.carry({ url, method: 'POST', body, timeout: this.timeout * 1000 }, readJson);
  }
}

/**
 * Typed by the enum, so a new way of sending does not compile until it has a content type.
 */
const CONTENT_TYPES: Record<HttpSendDataType, string> = {
  [HttpSendDataType.form]: 'application/x-www-form-urlencoded',
  [HttpSendDataType.json]: 'application/json;charset=UTF-8',
};

/** Any address; a POST sends its data as it stands. */
export class NetworkAdapterHttp extends HttpAdapter {
  /** Milliseconds. */
  timeout = 5000;

  setTimeout(milliseconds: number): void {
    this.timeout = milliseconds;
  }

  override send(request: RequestData): void {
    const { url, requestType = 'GET', postData, sendDataType = HttpSendDataType.form } = request as HttpData;
    // Without an address nothing is sent and no callback runs.
    if (!url) return;
    // Any type but 'POST' adds nothing, so `postData` is then ignored.
    const post: Partial<HttpRequest> =
      requestType === 'POST'
        ? { method: 'POST', body: postData, headers: { 'Content-Type': CONTENT_TYPES[sendDataType] } }
        : {};
    // The text is handed over unparsed under `response`, even when it is JSON.
    this.carry({ url, timeout: this.timeout, ...post }, (text) => ({ response: text }));
  }
}

/**
 * The fields that `send` reads from a request. The cast checks nothing at run time, and absent
 * fields get the defaults named there.
 */
interface HttpData {
  url?: string;
  requestType?: 'GET' | 'POST';
  postData?: string;
  sendDataType?: HttpSendDataType;
}
