import { withPrefab } from '#zuframework/view/withPrefab';
import { NativeInsertBase } from './NativeInsertBase';

/** With a large picture. */
export class vNativeDialog extends withPrefab(NativeInsertBase, 'dialog/vNativeDialog') {}
