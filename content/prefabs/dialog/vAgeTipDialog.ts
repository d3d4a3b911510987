import { button, dialog, text, within } from '../../kit';

const notice = `本游戏是一款玩法简单的休闲游戏，适用于年满8周岁及以上的用户。
游戏内无社交系统，并且，游戏的盈利模式为广告，无付费内容。
游戏内有实名认证系统，认证为未成年人的用户将接受以下管理：
认证为未成年人的用户，仅可在每周五、周六、周日和法定节假日的20时至21时进入游戏。`;

export default dialog(
  { title: '适龄提示', y: 236, h: 560, close: false },
  // scrolls, as a channel's own notice may be long; wider than the text, so that a comma at a line's end isn't cut
  within(
    83,
    322,
    434,
    336,
    { name: 'CC_nodeNotice', on: [{ type: 'ScrollView', content: 'node:CC_labelContent', vertical: true }] },
    text(notice, 83, 490, 'body', { name: 'CC_labelContent', wrap: 410, al: 'l', size: 24, lh: 1.5 }),
  ),
  button('main', 'l', '好的', 288, 726, 220, { name: 'CC_buttonOk', label: 'CC_labelButton2' }),
);
