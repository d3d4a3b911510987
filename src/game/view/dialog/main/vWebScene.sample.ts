/*
 * Reuses the web dialog's sample data under another title.
 */
import notice from './vWebViewDialog.sample';

export default () => ({ ...notice(), title: '提示' });
