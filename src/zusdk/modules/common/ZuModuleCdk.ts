/*
 * Sends a gift code to the redeeming service and turns its loosely formed answer into one fixed
 * shape for the game. The text goes through `readAnswer` to `#onAnswer`, which decides between
 * goods and a refusal. Both of these, and a failed request, end in `#finish`, which reports to the
 * statistics and then responds.
 */
import type { Answers } from '#zusdk/core/commands';
import { ZuConfig } from '#zusdk/core/ZuConfig';
import { ZuConsts } from '#zusdk/core/ZuConsts';
import { ZuModuleBase } from '#zusdk/core/ZuModuleBase';
import { ZuSdkManager } from '#zusdk/core/ZuSdkManager';
import type { ZuEvent } from '#zusdk/events/ZuEvent';
import { ZuEventDispatcher } from '#zusdk/events/ZuEventDispatcher';
import { ZuTools } from '#zusdk/utils/ZuTools';

interface ServiceAnswer {
  /** 0 or 1 when the code was good. */
  code?: string | number;
  /** The goods, or why there are none. */
  message?: unknown;
  data?: unknown;
}

const parse = <T>(text: string): T | null => {
  try {
    return JSON.parse(text);
  } catch {
    // Null marks unreadable text, which lets `readAnswer` go on to its repaired version.
    return null;
  }
};

/** The service puts quotes around its list of goods without escaping those inside. */
const readAnswer = (text: string): ServiceAnswer | null =>
  parse(text) ?? parse(text.replace('"[', '[').replace(']"', ']'));

/** Redeems codes that the game does not know. */
export class ZuModuleCdk extends ZuModuleBase {
  override init(): void {
    super.init();
    ZuEventDispatcher.getInstance().addListener(ZuConsts.CMD_USE_CDKEY, 1, (event) =>
      this.onCmdUseCdkey(event),
    );
  }

  onCmdUseCdkey(event: ZuEvent): void {
    event.stopImmediatePropagation();
    const { userId, cdkStr, channelId } = event.data;
    this.requestUseCdk(userId, cdkStr, channelId);
  }

  requestUseCdk(userId: string, cdkStr: string, channelId: string | number): void {
    ZuTools.httpGet({
      url: ZuConfig.get('s_sdk_cdk_url'),
      params: { userId, cdkStr, appId: ZuConfig.get('s_sdk_cdk_app_id'), channelId },
      timeoutMillisecond: ZuConfig.get('i_net_timeout'),
      success: (text) => this.#onAnswer(readAnswer(text)),
      fail: () => this.#finish(0, { code: 0, message: '请求超时' }),
    });
  }

  #onAnswer(answer: ServiceAnswer | null): void {
    // An unreadable answer or a missing code becomes '', which counts as a refusal. As text, 0 and
    // "0" are the same.
    const code = String(answer?.code ?? '');
    // `data` counts only when `message` is null or left out.
    const said = answer?.message ?? answer?.data;
    // Goods may come as a list or as JSON text. A plain sentence such as "ok" parses to null and
    // is then shown as the reason of the refusal.
    const goods = typeof said === 'string' ? parse(said) : said;
    // The code alone is not enough: without a list even code 0 is refused.
    if ((code === '0' || code === '1') && Array.isArray(goods)) {
      this.#finish(1, { code: 1, data: goods, message: '兑换成功' });
      return;
    }
    // 1 stands for a redeemed code in the statistics
    const refusal = code === '1' ? 0 : code;
    this.#finish(refusal, { code: 0, data: [], message: typeof said === 'string' ? said : '数据异常' });
  }

  #finish(reportedCode: string | number, answer: Answers['/c/useCdkey']): void {
    const sdk = ZuSdkManager.getInstance();
    sdk.statisManager.reportOpenCdk(reportedCode);
    sdk.response(ZuConsts.CMD_USE_CDKEY_RESULT, answer);
  }
}
