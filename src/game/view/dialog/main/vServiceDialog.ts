/*
 * Shows up to three contact lines and derives one link from them for the button. A phone number is
 * preferred, mail comes second, and with neither the button is hidden.
 */
import { host } from '#engine/host/host';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import type { TouchLike } from '#zuframework/utils/Tools';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

/**
 * Needs at least seven characters, starting and ending in a digit. It cannot run over a line
 * break, so numbers on separate lines stay apart.
 */
const PHONE = /\+?\d[\d -]{5,}\d/;
/**
 * Both colon forms are excluded, so a caption before the address is left out.
 */
const MAIL = /[^\s:：]+@[^\s@]+/;

/** Whom to call or write to when something is wrong. */
export class vServiceDialog extends withPrefab(DialogBase, 'dialog/vServiceDialog') {
  #address = '';

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const lines = mgrChannel.customerServiceInfo;
    for (const [i, label] of [this.labelLine1, this.labelLine2, this.labelLine3].entries()) {
      label.string = lines[i] ?? '';
      label.node.active = i < lines.length;
    }
    const text = lines.join('\n');
    const phone = PHONE.exec(text)?.[0];
    const mail = MAIL.exec(text)?.[0];
    if (phone) {
      // Spaces and hyphens are dropped: 400-000-0000 becomes tel:4000000000.
      this.#address = `tel:${phone.replace(/[ -]/g, '')}`;
    } else {
      this.labelTip.string = '*为了防止网络诈骗，请认准官方联系方式*';
      this.labelCall.string = '写邮件';
      this.#address = mail ? `mailto:${mail}` : '';
    }
    this.buttonCallPhone.node.active = !!this.#address;
  }

  onTouchButtonCallPhone(event: TouchLike): void {
    if (event.isClick()) host.open(this.#address);
  }
}
