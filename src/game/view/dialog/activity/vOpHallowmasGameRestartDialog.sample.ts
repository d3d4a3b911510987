/**
 * Supplies a restart context whose two callbacks do nothing.
 */
const nothing = () => {};

export default () => ({ fOnClickRestart: nothing, fOnClickClose: nothing });
