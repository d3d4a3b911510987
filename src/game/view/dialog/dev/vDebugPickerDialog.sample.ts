/**
 * Builds a picker context of forty entries, captioned 1 to 40 with the values 0 to 39.
 */
export default () => ({
  title: '选择工具：',
  conf: Array.from({ length: 40 }, (_, i) => ({ text: `第${i + 1}个`, value: i })),
  customCellSize: { height: 64 },
  // Even an empty function matters: without a callback the picker stays open after a choice.
  callback: () => {},
});
