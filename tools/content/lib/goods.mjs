// Goods that the shop would sell wrongly without a word.
const STORE_REWARD = /^vMallItemStoreReward/;
const FREE = /^vMallItemFree/;
/**
 * Cells are compared as text, here and in the modes below, so a number would never match.
 */
const BIRTHDAY = '611';
const [BY_VIDEO, WHILE_NONE, WHILE_ONE_LACKS] = ['3', '1', '2'];

/**
 * A cell that holds an empty list is the text "[]", which alone would count as true.
 */
const isEmpty = (list) => !list || list === '[]';

/** "shop id: what is wrong" for each of them. */
export function goodsFaults({ fields, values }) {
  const goods = values.map((row) => Object.fromEntries(fields.map((name, i) => [name, row[i]])));
  // From payId to the last shop id that had it, filled row by row, so a shared payId is reported
  // at the later row.
  const sellers = new Map();
  return goods.flatMap((good) => {
    const { id, payId, priceUnit, price, uiViewName, adEventId, rebuyCheckIds, rebuyCheckMode } = good;
    // An empty cell and "0" both become 0 and mean real money.
    const bMoney = !Number(priceUnit);
    const bCheckedOnce = [WHILE_NONE, WHILE_ONE_LACKS].includes(rebuyCheckMode) && !isEmpty(rebuyCheckIds);
    const bFree = FREE.test(uiViewName);
    // Each entry is either a text or something falsy, which the filter below drops.
    const faults = [
      payId && sellers.has(payId) && `has the payId of ${sellers.get(payId)}`,
      uiViewName === 'vMallItemGift' && !bMoney && 'takes a currency, but vMallItemGift shows no such price',
      STORE_REWARD.test(uiViewName) && bMoney && `is for real money, which ${uiViewName} can't take`,
      !!adEventId !== bFree && 'is free for a video and needs an adEventId and a vMallItemFree… cell',
      adEventId &&
        rebuyCheckMode === BY_VIDEO &&
        isEmpty(rebuyCheckIds) &&
        'needs rebuyCheckIds, or its video is not asked for',
      id === BIRTHDAY &&
        (!/^[12]$/.test(priceUnit) || Number(price)) &&
        'has to be free, in priceUnit 1 or 2',
      id === BIRTHDAY && !bCheckedOnce && 'has to be there once only',
    ];
    // Only after the check, or each row would find its own payId taken.
    if (payId) sellers.set(payId, id);
    return faults.filter(Boolean).map((fault) => `${id}: ${fault}`);
  });
}
