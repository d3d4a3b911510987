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

/** A row of `story_db`; only the fields of its type count. Times are seconds. */
export interface StoryStep {
  type: StoryStepType;
  index: number;
  /** Until the next step begins. */
  stepDuration: number;
  /** How long a picture or a text stays, whatever follows it. */
  duration: number;
  imgPaths: string[];
  pos: [x: number, y: number];
  efffect: StoryEffect;
  effectDuration: number;
  fontSize: number;
  /** Of the text, and of its outline. */
  colorAndOutline: string[];
  texts: string[];
  name: string;
  spineId: string;
  animation: string;
  bSelf: boolean;
  bFlipSpineX: boolean;
}
