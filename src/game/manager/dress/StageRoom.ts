import type { AdEventId } from '#content';
import type { Node } from '#engine/scene/Node';
import type { Label } from '#engine/ui/Label';
import type { ProgressBar } from '#engine/ui/ProgressBar';
import type { Sprite } from '#engine/ui/Sprite';
import type { DialogName } from '#game/registry';
import type { vAvatar } from '#game/view/node/dress/vAvatar';
import type { ScleableButton } from '#zuframework/component/ScleableButton';
import type { Context } from '#zuframework/view/Context';
import type { DialogBase } from '#zuframework/view/DialogBase';
import type { VideoOffer } from '../ad/VideoOffer';
import type { Row } from '../core/mgrCfg';
import type { StageResult } from './mgrStage';
import type { sAvatar } from './sAvatar';
import type { StageId } from './stage/record';

/** What the dressing room is opened with. */
export interface RoomContext extends Context {
  stageId?: StageId;
  pvpBoxIndex?: number;
  /** Parts that the room neither lists nor offers for a video. */
  banPartIds?: Record<number | string, boolean>;
  /** Parts that a video has lent to her: "once more" keeps them. */
  trialingPartDict?: Record<number | string, boolean>;
  /** The outfit before "once more". Without it she comes as she is at home. */
  wornPartIds?: readonly number[];
  /** For the weekly contest: the theme that was drawn, and the screen to go back to. */
  subjectId?: number;
  backSceneName?: DialogName;
  /** For a duel in this room: the rival's outfit. */
  targetStruct?: sAvatar;
}

/** What a stage's script sees of the dressing room. */
export interface StageRoom extends DialogBase {
  context: RoomContext;
  stage: Row<'stage_db'>;
  structAvatar: sAvatar;
  viewAvatar: vAvatar;
  selectedPetId?: number;
  pvpBoxIndex: number;
  /** The parts that a video has lent to her, by id. */
  trialingPartDict: Record<number | string, boolean>;
  currentTrialedCount: number;
  /** The outfit has been handed in; a room does that only once. */
  bFinished: boolean;
  AD_TRIAL_NAME: AdEventId;
  trialVideo: VideoOffer;
  VIDEO_PRE_RESULT_ADD_SCORE: AdEventId;

  buttonSubmit: ScleableButton;
  /** The contest's theme, above its tags. */
  labelStageName: Label;
  labelTitle: Label;
  labelTargetScore: Label;
  labelTargetScoreUnArrived: Label;
  nodePvpSubjects: Node;
  nodeStageTarget: Node;
  nodeStageTargetGuide: Node;
  nodeSubject: Node;
  nodeSubjectArea: Node;
  nodeSubjectContent: Node;
  progressBarTarget: ProgressBar;
  spriteSubmitNormal: Sprite;
  spriteSubmitPvp: Sprite;

  hideAllUI(): void;
}

/** What the result screen is opened with. */
export interface ResultContext extends Context {
  stageResult: StageResult;
  structAvatar: sAvatar;
  /** The video for more points was watched. */
  bVideoScore?: boolean;
  /** The parts that a video has lent to her, for another try. */
  trialingPartDict?: StageRoom['trialingPartDict'];
}
