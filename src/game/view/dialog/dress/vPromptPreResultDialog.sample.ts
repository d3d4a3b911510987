/**
 * A sample context with just the ad event and no callbacks.
 */
export default () => ({ adEventId: 'video_per_result_add_score' });
