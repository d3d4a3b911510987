/**
 * The one argument of a view: its settings and callbacks. Every dialog knows these; what else a view reads, it declares in
 * its class: `declare context: Context & { itemId: number }`.
 */
export interface Context {
  /** No opening movement. */
  bImmediately?: boolean;
  bDisableDialogShadow?: boolean;
  globalDialogzIndex?: number;
  /** Its closing begins. */
  fOnDialogClose?: (() => void) | null;
  /** Its closing is over. */
  fOnDialogCloseCompleted?: (() => void) | null;
  /** It could not be built, and has closed by itself. */
  fOnDialogFailed?: (() => void) | null;
  /** Its opening movement is over: whoever covers the screen for it waits for that. */
  fWarpDialogOpenCompleted?: (() => void) | null;
  /** No full-screen ad comes up with it. */
  bDisableInt?: boolean;
  /** The banner stays as it is when it closes. */
  bDisableAdaptBannerWhenClosed?: boolean;
}
