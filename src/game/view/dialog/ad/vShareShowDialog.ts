import { mgrStatics } from '#game/manager/core/mgrStatics';
import type { TouchLike } from '#zuframework/utils/Tools';
import { withPrefab } from '#zuframework/view/withPrefab';
import { type ShareContext, SharePromptBase } from './SharePromptBase';
import { showShareReward } from './showShareReward';

/** There is no ad of that id: the statistics know this dialog by it. */
const AD_EVENT_ID = 'video_pkmirror_activity_share_reward';

/** Share the game, with a reward or for the joy of it. */
export class vShareShowDialog extends withPrefab(SharePromptBase, 'dialog/vShareShowDialog') {
  declare context: ShareContext & { bReward?: boolean };

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const bReward = !!this.context.bReward;
    this.nodeRewardDesc.active = bReward;
    this.nodeNoRewardDesc.active = !bReward;
    showShareReward(this);
    mgrStatics.statisVideoPointEvent(AD_EVENT_ID, 1);
  }

  override onTouchButtonShare(event: TouchLike): void {
    if (event.isClick() && !this.bClosing) mgrStatics.statisVideoPointEvent(AD_EVENT_ID, 2);
    super.onTouchButtonShare(event);
  }
}
