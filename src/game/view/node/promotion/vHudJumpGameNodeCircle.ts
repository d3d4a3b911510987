/*
 * Ties JumpIcon to the second prefab, without changing its behaviour.
 */
import { withPrefab } from '#zuframework/view/withPrefab';
import { JumpIcon } from './JumpIcon';

export class vHudJumpGameNodeCircle extends withPrefab(JumpIcon, 'node/vHudJumpGameNodeCircle') {}
