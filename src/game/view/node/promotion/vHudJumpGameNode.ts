/*
 * Binds JumpIcon to one prefab; all behaviour comes from there.
 */
import { withPrefab } from '#zuframework/view/withPrefab';
import { JumpIcon } from './JumpIcon';

export class vHudJumpGameNode extends withPrefab(JumpIcon, 'node/vHudJumpGameNode') {}
