import type { Row } from '#game/manager/core/mgrCfg';

export enum StoryStepType {
  bg = 1,
  left = 2,
  right = 3,
  img = 4,
  text = 5,
}

export enum StoryEffect {
  fadeIn = 1,
  fadeOut = 2,
  oneByOne = 3,
}

/**
 * A step of a story. Its type decides which columns count. Times are seconds: the next step begins after `stepDuration`, but
 * a picture or a text stays for `duration`, whatever follows. `colorAndOutline` holds the colours of a text and its outline.
 */
export type StoryStep = Row<'story_db'>;
