import { withPrefab } from '#zuframework/view/withPrefab';
import { NativeInsertBase } from './NativeInsertBase';

/** With the picture beside the texts. */
export class vNativeDialog1 extends withPrefab(NativeInsertBase, 'dialog/vNativeDialog1') {}
