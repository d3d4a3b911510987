/*
 * Opens the list dialog; void drops whatever openDialog returns.
 */
import { mgrDirector } from '#game/manager/core/mgrDirector';
import type { TestGroup } from '../vTestDialog';

export default {
  title: '列表',
  tests: { 一万个格子: () => void mgrDirector.openDialog('vListTestDialog') },
} satisfies TestGroup;
