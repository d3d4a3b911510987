/*
 * Sets up StoryTalk for the right side, with its outside place at 600.
 */
import type { Spine } from '#zuframework/view/node/Spine';
import { withPrefab } from '#zuframework/view/withPrefab';
import { StoryTalk } from './StoryTalk';

export class vStoryRightTalk extends withPrefab(StoryTalk, 'node/vStoryRightTalk') {
  protected override readonly outsideX = 600;

  protected override turn({ spine }: { spine: Spine | null }): void {
    // This flips the present sign, so a second call would undo the first.
    if (spine && this.context.storyData.bFlipSpineX) spine.scaleX *= -1;
  }
}
