/*
 * Switches on the channel's abilities and the remote parameters that doors depend on, then returns
 * an empty context for the main screen. It has to run before the doors are laid out.
 */
import { ChannelName } from '#game/Const';
import { mgrChannel } from '#game/manager/core/mgrChannel';
import { mgrCop } from '#game/manager/core/mgrCop';

/** Shows every door that a channel can open. */
export default () => {
  Object.assign(mgrChannel, {
    _channelName: ChannelName.weixin,
    _isJumpLeisureEnabled: true,
    _isShareEnabled: true,
    _isShowUrlAdIcon: true,
    _isSupportChannelMoreGameBox: true,
    _isSupportFindMinigames: true,
    _isSupportInstallShortcut: true,
    _isSupportRecommendationBtn: true,
  });
  for (const key of ['b_jump_other_game', 'b_jump_other_game2', 'b_more_game_box', 'b_ncov_tip', 'b_op_cdk'])
    mgrCop.setRemoteValue(key, 1);
  // An https address, as the notice has no button without one.
  mgrCop.setRemoteValue('url_notice', 'https://example.com/');
  return {};
};
