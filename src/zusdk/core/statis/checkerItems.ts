/*
 * Builds the list of panel items with which a tester looks at the statistics and switches between
 * live and test upload. The items are plain data whose click handlers do the work later: they read
 * the counters or change the uploader through the manager passed in. Handlers reach displayed
 * items by name through the panel, which they fetch from ZuSdkManager on each click.
 */
import type { PanelItem, PickerEntry } from '#zusdk/modulechecker/types';
import { ZuConsts } from '../ZuConsts';
import { ZuSdkManager } from '../ZuSdkManager';
import type { ZuStatisManager } from '../ZuStatisManager';
import type { StatisCounters } from './StatisCounters';
import type { StatisMode } from './StatisUploader';

/**
 * The same names must be used when an item is built and when it is looked up later, or the
 * handlers miss it.
 */
const MODE_LABEL = 'labelPostDataMode';
const USER_ID_BOX = 'labelPostTestModeUserId';

/**
 * The third entry is a function, called on each click, so a listing shows the counts of that
 * moment and not those from when the panel was built.
 */
const LISTINGS: readonly [label: string, title: string, lines: (counters: StatisCounters) => string[]][] = [
  ['打点统计记录:', '打点统计记录(事件id-状态：次数)：', (counters) => counters.genPointEventLog()],
  ['自定义统计记录:', '自定义统计记录(事件id-状态：次数)：', (counters) => counters.getCommonEventLog()],
  ['关卡开始统计记录:', '关卡开始统计记录(关卡名：次数):', (counters) => counters.getLevelStartLog()],
  ['关卡结束统计记录:', '关卡结束统计记录(关卡名-结果-次数):', (counters) => counters.getLevelCompletetLog()],
  [
    '视频埋点转化统计记录:',
    '视频埋点转化统计记录(视频点-状态：次数)',
    (counters) => counters.getVideoPointLog(),
  ],
  ['内购行为统计记录:', '内购行为统计记录(弹出理由-商品名-结果)', (counters) => counters.getBuyActionLog()],
  ['货币统计记录:', '货币统计记录(货币名称-变化类型-变化原因)', (counters) => counters.getCoinChangeLog()],
];

const newLine: PanelItem = { type: 'newLine' };
const label = (text: string, name?: string): PanelItem => ({ type: 'label', text, name });
const button = (text: string, onClick: () => void): PanelItem => ({ type: 'button', text, onClick });

const modeText = (mode: StatisMode): string => `当前数据上传模式:${mode ? '测试模式' : '正式模式'}`;

const switchMode = (statis: ZuStatisManager): void => {
  const panel = ZuSdkManager.getInstance().moduleCheckerManager;
  // Read once, before the dialog opens. The text of the first choice and the id stored later are
  // therefore the same.
  const userId = panel.getItemText(USER_ID_BOX) ?? '';
  const entries: PickerEntry<StatisMode>[] = [
    { text: `测试模式 ( 用户id:${userId})`, value: 1 },
    { text: '正式模式', value: 0 },
  ];
  panel.showPickerDialog('切换数据上传模式:', entries, (mode) => {
    // Test mode without a user id ends here, before anything is changed, so the mode, the stored
    // id and the label stay as they were.
    if (mode && !userId) {
      panel.alertPrompt('提示', '请设置测试用户id', '好的');
      return;
    }
    // Set before setPostStatvaultMode is called, so the new id is already in place when the mode
    // changes. Going back to live mode clears it.
    statis.uploader.postStatvaultTestUserId = mode ? userId : null;
    panel.showMsgTip(mode ? '已开启测试模式' : '测试模式已关闭');
    statis.setPostStatvaultMode(mode);
    panel.setItemText(MODE_LABEL, modeText(mode));
  });
};

const showLines = (title: string, lines: readonly string[]): void => {
  // The line serves as text and as value. Picking one does nothing, as the dialog is only for
  // reading.
  const entries = lines.map((line) => ({ text: line, value: line }));
  ZuSdkManager.getInstance().moduleCheckerManager.showPickerDialog(title, entries, () => {}, true);
};

/** The statistics' section of the checker panel. */
export const statisCheckerItems = (statis: ZuStatisManager): PanelItem[] => [
  newLine,
  label(modeText(statis.getPostStatvaultMode()), MODE_LABEL),
  button('切换数据上传模式..', () => switchMode(statis)),
  newLine,
  label('测试用户id'),
  { type: 'inputBox', text: statis.uploader.postStatvaultTestUserId ?? '', name: USER_ID_BOX },
  newLine,
  label('跳过新手引导:'),
  newLine,
  button('跳过新手引导', () => ZuSdkManager.getInstance().response(ZuConsts.CMD_JUMP_NEW_USER_GUIDE, {})),
  ...LISTINGS.flatMap(([name, title, lines]) => [
    newLine,
    label(name),
    newLine,
    button('点击查看..', () => showLines(title, lines(statis.counters))),
  ]),
];
