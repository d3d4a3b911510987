import type { Node } from '#engine/scene/Node';
import type { Label } from '#engine/ui/Label';
import type { ProgressBar } from '#engine/ui/ProgressBar';
import type { Sprite } from '#engine/ui/Sprite';
import type { VideoOffer } from '#game/manager/ad/VideoOffer';
import type { Row } from '#game/manager/core/mgrCfg';
import type { StageResult } from '#game/manager/dress/mgrStage';
import type { StageId } from '#game/manager/dress/stage/record';
import type { DialogName } from '#game/registry';
import type { vAvatar } from '#game/view/node/dress/vAvatar';
import type { ScleableButton } from '#zuframework/component/ScleableButton';
import type { Context } from '#zuframework/view/Context';
import type { DialogBase } from '#zuframework/view/DialogBase';
import type { sAvatar } from './sAvatar';

/** What the dressing room is opened with. */
export interface RoomContext extends Context {
  stageId?: StageId;
  pvpBoxIndex?: number;
  /** Never listed and never offered. */
  banPartIds?: Record<number | string, boolean>;
  /** Lent to her before "once more", and still hers to wear. */
  trialingPartDict?: Record<number | string, boolean>;
  /** What she had on before "once more"; left out: what she wears at home. */
  wornPartIds?: readonly number[];
  /** Of the weekly contest: the theme that was drawn, and where she goes when she gives up. */
  subjectId?: number;
  backSceneName?: DialogName;
  /** Of a duel in this room: the rival's outfit. */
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
  /** By part id. */
  trialingPartDict: Record<number | string, boolean>;
  currentTrialedCount: number;
  /** The outfit is handed in, by this room only once. */
  bFinished: boolean;
  AD_TRIAL_NAME: string;
  trialVideo: VideoOffer;
  VIDEO_PRE_RESULT_ADD_SCORE: string;

  buttonSubmit: ScleableButton;
  /** Above the tags. */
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
  /** She keeps them for another try. */
  trialingPartDict?: StageRoom['trialingPartDict'];
}
