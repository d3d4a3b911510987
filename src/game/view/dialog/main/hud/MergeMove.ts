import { call, delay, fadeIn, fadeOut, hide, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import type { CPartType } from '#game/Const';
import { mgrConcert } from '#game/manager/activity/mgrConcert';
import { pulse } from '#game/manager/core/effect/pulse';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import type { MergeContext } from '#game/view/dialog/merge/vMergeDialog';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import type { vHudDialog } from '../vHudDialog';
import { registerGuideNodes } from './guidePoints';
import { Income } from './income';
import { findIncomeNodes, type IncomeNodes } from './incomeNodes';
import { moveCameraHome, moveCameraToBoard } from './mergeCamera';
import { MergeLabels } from './mergeLabels';
import { tiltTarget } from './tilt';

declare global {
  interface Messages {
    MSG_DAILY_GUIDE_TO_MERGE: { partType?: CPartType } | undefined;
  }
}

const BOARD = 'vMergeDialog';
const SOUND = { labels: 112, wear: 105 };
/** The button to the board rests for so many seconds after a tap. */
const SPEED_GAP = 2;
const CAMERA_WAIT = 0.2;
/** By then the main screen's interface stands, even if the board opened while it was still sliding in. */
const SLIDE_TIME = 1.2;
/** Seconds between two dances. */
const DANCE_GAP = 5;
const DANCES = ['mov_2', 'mov_3', 'mov_4', 'mov_5'];

/**
 * The way from the main screen to the merge board and back. The heroine stays in sight meanwhile, and wears what is dragged
 * onto her.
 */
export class MergeMove {
  readonly nodes: IncomeNodes;
  readonly labels: MergeLabels;
  readonly income: Income;
  readonly #infoHome: Point;
  /** The board moves the camera, not the tilting of the device. */
  bMerging = false;
  #lastDance = 0;

  constructor(readonly hud: vHudDialog) {
    this.nodes = findIncomeNodes(hud);
    this.labels = new MergeLabels(this.nodes);
    this.income = new Income(hud, this.nodes);
    const { x, y } = this.nodes.info;
    this.#infoHome = { x, y };
    hud.buttonSpeed.setSingleTouchGap(SPEED_GAP);
    // not in `listen`: the board may open before the main screen has come in
    hud.registerListeners({
      MSG_DIALOG_ONLOAD: ({ viewName, dialog }) => {
        if (viewName === BOARD) this.#makeRoomFor(dialog.context);
      },
    });
    this.#speedPicture?.runAction(pulse(0.3, 1.05, 0.95));
  }

  listen(): void {
    this.hud.registerListeners({
      // a task that any board fulfils leads to the best one
      MSG_DAILY_GUIDE_TO_MERGE: (to) => this.gotoMerge(to && (to.partType ?? mgrMerge.getBestType())),
      MSG_OPEN_MERGEDIALOG_HUD: () => {
        mgrDirector.closeAbove(this.hud);
        this.gotoMerge();
      },
      MSG_MERGE_DIALOG_WEAR: (partId) => this.onMsgMergeDialogWear(partId),
      MSG_ENTER_IN_CRAZY_MODE: () => this.labels.tryChangeMergeOutBg(true),
      MSG_QUIT_OUT_CRAZY_MODE: () => this.labels.tryChangeMergeOutBg(false),
    });
  }

  gotoMerge(partType?: CPartType, bNoParticle = false): void {
    if (!bNoParticle) mgrTip.sparkle(this.hud.buttonSpeed.node);
    mgrDirector.warpDialogWithSmallEffect(BOARD, this.giveWay(partType));
  }

  /** For a board that was opened from elsewhere, as by a talk or from the details of some clothes. */
  #makeRoomFor(context: MergeContext): void {
    if (!context.bFromHud) Object.assign(context, { ...this.giveWay(context.partType), ...context });
  }

  /** Quietens the main screen, and gives the board what it needs of it. */
  giveWay(partType?: CPartType): MergeContext {
    this.hud.presentBox.close();
    this.#speedPicture?.stopAllActions();
    this.hud.titleBar.context.bSetGoldNodePos = false;
    return {
      bFromHud: true,
      partType,
      fMoveHudMapToType: moveCameraToBoard,
      fOnStartFadeIn: () => this.#leaveHud(partType),
      fOnCompletedFadeIn: () => this.#showLabels(),
      fOnStartFadeOut: () => this.#comeBack(),
      fOnDialogClose: () => {
        mgrConcert.playBgSound();
        this.bMerging = false;
      },
    };
  }

  get #speedPicture(): Node | null {
    return this.hud.buttonSpeed.node.getChildByName('CC_nodeButtonSpeedContent');
  }

  #leaveHud(partType?: CPartType): void {
    const { nodeHudUI } = this.hud;
    nodeHudUI.stopAllActions();
    nodeHudUI.runAction(sequence(fadeOut(0.3), hide()));
    this.#placeInfo(true);
    const moveCamera = () => {
      this.bMerging = true;
      moveCameraToBoard(partType);
    };
    Timer.callLater(CAMERA_WAIT, moveCamera, this.hud);
  }

  #showLabels(): void {
    this.labels.popOut();
    mgrSound.play(SOUND.labels);
  }

  #comeBack(): void {
    const { hud } = this;
    moveCameraHome(tiltTarget());
    hud.nodeHudUI.stopAllActions();
    hud.nodeHudUI.scale = 1;
    hud.nodeHudUI.active = true;
    hud.nodeHudUI.runAction(fadeIn(0.3));
    this.labels.popIn();
    this.#placeInfo(false);
    hud.titleBar.context.bSetGoldNodePos = true;
    hud.titleBar.setItemNodePos();
    Timer.callLater(SLIDE_TIME, () => hud.titleBar.setItemNodePos(), hud);
    registerGuideNodes(hud);
    hud.sendMsg('MSG_GUIDE_POINT', { id: 'vHudDialog.onMergeCompletedFadeOut' });
  }

  /** While the board is open the total income stands aside, and the round labels say what each board earns. */
  #placeInfo(bMerging: boolean): void {
    const { content, info, mergePlace } = this.nodes;
    const place = (): void => {
      const { x, y } = bMerging ? mergePlace : this.#infoHome;
      info.setPosition(x, y);
      this.income.hideCoins();
      content.active = !bMerging;
    };
    info.stopAllActions();
    info.runAction(sequence(fadeOut(0.1), call(place), delay(bMerging ? 0.7 : 0), fadeIn(0.1)));
  }

  /** Puts the part into every slot of its kind. Sometimes the heroine dances for joy. */
  onMsgMergeDialogWear(partId: number): void {
    const { nodeAvatar, structAvatar, viewAvatar } = this.hud;
    const { id, type, typeData } = mgrCfg.get('cosmetic_part_db', partId);
    const completedMovArr = this.#chooseDance();
    for (let index = 0; index < (typeData?.fixedPartCount ?? 1); index++) {
      const part = { partType: type, index, partId: id };
      structAvatar.onCmd('CMD_AVATAR_PART_REPLACE', part);
      viewAvatar.onCmd('CMD_AVATAR_PART_REPLACE', { ...part, completedMovArr });
    }
    mgrSound.play(SOUND.wear);
    mgrTip.playParticleIn(nodeAvatar, 'bao_2', { y: 460, scale: 0.5 });
    mgrCosmetic.saveLastAvatar(structAvatar);
  }

  #chooseDance(): string[] {
    if (Tools.random(1, 100) <= 50 || !Tools.hasPassed(this.#lastDance, DANCE_GAP)) return [];
    this.#lastDance = Tools.time();
    return [Tools.randomGotOneArrayData(DANCES)!, 'mov_1'];
  }
}
