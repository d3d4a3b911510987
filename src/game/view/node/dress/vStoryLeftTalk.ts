/*
 * Sets up StoryTalk for the left side, with its outside place at -600.
 */
import { withPrefab } from '#zuframework/view/withPrefab';
import { StoryTalk } from './StoryTalk';
import type { vAvatar } from './vAvatar';

export class vStoryLeftTalk extends withPrefab(StoryTalk, 'node/vStoryLeftTalk') {
  protected override readonly outsideX = -600;

  protected override turn({ avatar }: { avatar: vAvatar | null }): void {
    // The result is negative whatever the sign was, so a repeated turn changes nothing.
    if (avatar) avatar.scaleX = -Math.abs(avatar.scaleX);
  }
}
