/** Z-orders of the layers that the canvas holds. */
export const GLOBAL_ORDER_DIALOG = 10000;
export const GLOBAL_ORDER_TIP = 11000;
export const GLOBAL_ORDER_GUIDE_VIEW = 12000;
export const GLOBAL_ORDER_GOT_ITEM = 12900;
export const GLOBAL_ORDER_NATIVE_BANNER = 12990;
export const GLOBAL_ORDER_NATIVE_VIEW = 13000;
export const GLOBAL_ORDER_WARP_BASE_MASK = 29999;
export const GLOBAL_ORDER_WARP_VIEW = 30000;

/** Results of asynchronous waits come a moment later, never inside the call that made them ready. */
export const B_PROMISE_RESOLVE_NEED_WAIT = true;
/** Milliseconds. */
export const PROMISE_RESOLVE_WAIT_TIME = 1;
