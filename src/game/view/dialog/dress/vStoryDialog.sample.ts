/**
 * Gives the story dialog a context with story 11 at stage 11.
 */
export default () => ({ storyId: 11, stageId: 11 });
