import { mgrConcert } from '../activity/mgrConcert';
import { mgrJigsaw } from '../activity/mgrJigsaw';
import { mgrSdk } from '../core/mgrSdk';

/** Where clothes are won and an operator can switch that off. */
const SWITCHES: Record<string, () => boolean> = {
  vConcertPosterDialog: () => mgrConcert.isOpen() && mgrConcert.hasWheel(),
  vJigsawDialog: () => mgrJigsaw.isOpEnabled(),
  vOpCdkDialog: () => mgrSdk.getCopNumberValueByKey('b_op_cdk') === 1,
};

/** Whether clothes can be won there now. */
export const isPlaceOpen = (viewName = ''): boolean => SWITCHES[viewName]?.() ?? true;
