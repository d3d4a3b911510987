/*
 * Picks a good to offer the player from the rows of `shop_router_db`, and opens the view that
 * sells it. `pickTarget` finds the row, draws whether it triggers at all, then draws by weight
 * among the goods that can be bought now. `openOffer` takes that pick and opens its dialog.
 */
import { unchecked } from '#engine/unchecked';
import { mgrAlu } from '#game/manager/core/mgrAlu';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { ItemId } from '#game/manager/core/mgrPlayer';
import { Tools } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { canBuy } from './goods';

type Target = [shopId: number, weight: number, viewName: string];

/** `triggerRatio` is in percent. */
export type RouterRow = Row<'shop_router_db'>;

export interface RouterPick {
  /**
   * While this is false, the other two are null.
   */
  bTrigger: boolean;
  shopId: number | null;
  viewName: string | null;
}

/** Targets beyond this sum of weights are never drawn. */
const MAX_WEIGHT = 100;

export function routerRow(routerId: ItemId): RouterRow | undefined {
  const rows = Object.values(mgrCfg.getDb('shop_router_db') ?? {});
  // Ids are compared as numbers, so "3" finds 3. Of several rows with one id, the first that
  // passes its `aluIds` wins.
  return rows.find(({ id, aluIds }) => Number(id) === Number(routerId) && mgrAlu.checkIds(aluIds));
}

/**
 * For goods that cost a video `canBuy` draws a chance, so two calls may give different lists.
 */
const fittingTargets = (row: RouterRow | undefined): Target[] =>
  row?.targets.filter(([shopId]) => canBuy(shopId)) ?? [];

export function allTargetIds(routerId: ItemId): number[] {
  return fittingTargets(routerRow(routerId)).map(([shopId]) => shopId);
}

/** Draws whether to offer anything, and what. */
export function pickTarget(routerId: ItemId): RouterPick {
  const nothing: RouterPick = { bTrigger: false, shopId: null, viewName: null };
  const row = routerRow(routerId);
  if (!row) return nothing;
  const { triggerRatio, triggerRatioFromCopKey } = row;
  const ratio = triggerRatioFromCopKey ? mgrCop.getNumberValue(triggerRatioFromCopKey) : triggerRatio;
  // With a ratio of 30 a draw of 31 offers nothing, and 30 goes on.
  if (Tools.random(100) > ratio) return nothing;
  const targets = fittingTargets(row);
  if (!targets.length) return nothing;
  const total = targets.reduce((sum, [, weight]) => sum + weight, 0);
  // Weights 70 and 50 make 120, capped to 100. A draw of 90 passes the first, and the remaining 20
  // falls to the second.
  let draw = Tools.random(Math.min(MAX_WEIGHT, total));
  for (const [shopId, weight, viewName] of targets) {
    if (draw <= weight) return { bTrigger: true, shopId, viewName };
    draw -= weight;
  }
  return nothing;
}

/** Returns whether an offer opens. */
export function openOffer(
  { bTrigger, shopId, viewName }: RouterPick,
  routerId: ItemId,
  reason: string,
  context: Context,
): boolean {
  if (!bTrigger) return false;
  if (!viewName) {
    console.warn(`the shop router ${routerId} names no view for ${shopId}`);
    return false;
  }
  // Writes into the caller's own `context`, replacing a `shopId` or `reason` that it already has.
  mgrDirector.warpDialogWithSmallEffect(unchecked(viewName), Object.assign(context, { shopId, reason }));
  return true;
}
