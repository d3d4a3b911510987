/**
 * Holds a table that gives a display name for a string id.
 */
export const MCConsts = {
  COP_CITY_ID_2_NAME: { '': '关闭城市模拟' } as Record<string, string>,
};
