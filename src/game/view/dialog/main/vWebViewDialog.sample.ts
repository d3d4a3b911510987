import { mgrSdk } from '#game/manager/core/mgrSdk';

/** With the test values of the remote parameters there is a page. */
export default () => ({ title: '公告', url: String(mgrSdk.getCopByKey('url_notice')) });
