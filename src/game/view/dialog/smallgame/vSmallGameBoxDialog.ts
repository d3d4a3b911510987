import { call, delay, fadeIn, fadeOut, hide, moveBy, repeatForever, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { prepareModels } from '#engine/stage3d';
import { Camera } from '#engine/stage3d/Camera';
import { Const } from '#game/Const';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { BOX_WH, BoxRun } from '#game/manager/smallgame/BoxRun';
import { mgrSGameBox } from '#game/manager/smallgame/mgrSGameBox';
import { mgrSGameStore } from '#game/manager/smallgame/mgrSGameStore';
import type { vSmallGameBoxStage } from '#game/view/node/smallgame/vSmallGameBoxStage';
import { OneFinger } from '#zuframework/component/OneFinger';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import type { Context } from '#zuframework/view/Context';
import { withPrefab } from '#zuframework/view/withPrefab';
import { BoxCounts } from './box/BoxCounts';
import { genRoadTrees } from './box/genRoadTrees';
import { RUNNER_MODEL, Runner } from './box/Runner';
import { readRoad, type ShownBox, type ShownWall } from './box/readRoad';
import { type StageNodes, stagePrefabMapping } from './box/stagePrefabMapping';
import { GameDialogBase } from './GameDialogBase';

/** `viewName`: the stage's prefab below "view/"; `offsetTime`: seconds that the rival takes longer. */
type StageRow = Row<'game_box_stage_db'>;

const NAME = 'vSmallGameBoxDialog';
const DEFAULT_STAGE = 1;
const MOVE_FPS = 200;
const ROAD_MAX_DOWN_DISTANCE = 150;
/** For each box above this number road and sky sink a little, so that she stays in sight on a tall stack. */
const DOWN_ROAD_PLAYER_BOX_COUNT = 1;
const ROAD_DOWN = { perBox: 20, speed: 50 };
const SKY_DOWN = { perBox: 2, most: 40, speed: 4 };
/** Close behind her, so that the road to come fills the picture. */
const EYE = { place: { x: 96, y: 480, z: 700 }, turn: { x: -20, y: 7, z: 0 }, fov: 44 };
/** From here the camera looks at her face in the end. The skies are made for this place, too. */
const AFAR = { y: 373, z: 990, turn: -20 };
/** Pixels that the finger moves for one unit on the road. */
const FINGER_WAY = 2;
/** A wall that lies so far behind her is hidden, as it would stand between her and the camera. */
const BEHIND = 300;
/** A wall that lies so near ahead turns her boxes to glass. */
const NEAR = 260;

const SOUND = { taken: 110, line: 321, won: 322, lost: [323, 324] };

/** `sigh`: as long as the outcome is told. */
const END = { look: 0.5, wait: 0.3, turn: 0.6, cheer: 2.5, sigh: 1.1, skyTurn: -20 };
/** Where the outcome is told, as a share of the screen's height. */
const TOLD = 0.25;
/** On a stack of more than `from` boxes the gate would hide her: she steps forward, and the camera goes up with her. */
const TALL = { from: 3, forward: 70 };

/** One step towards a height. Less than one unit is not worth moving for. */
const approach = (from: number, to: number, most: number): number =>
  Math.abs(to - from) > 1 ? from + Tools.clampf(to - from, -most, most) : from;

/** She runs down a track on a stack of boxes, takes more on her way, and loses some at each wall. */
export class vSmallGameBoxDialog extends withPrefab(GameDialogBase, `dialog/${NAME}`) {
  readonly building = mgrSGameBox;
  bTouchedScreen = false;
  totalTime = 0;
  leftTime = 0;
  run: BoxRun<ShownBox, ShownWall> = null!;

  #row: StageRow | null = null;
  #stage: vSmallGameBoxStage | null = null;
  #nodes: StageNodes = null!;
  #runner: Runner | null = null;
  #counts: BoxCounts = null!;
  #speed = MOVE_FPS;
  readonly #finger = new OneFinger();
  #xAtBegan = 0;
  #roadHome = 0;
  /** How far above the camera the sky lies. */
  #skyOffset = 0;
  /** What else was on the 3D stage; hidden during the game. */
  #hidden: Node[] = [];
  #wallsAhead: ShownWall[] = [];

  constructor(context?: Context | null) {
    super(context);
    this.context.bDisableDialogShadow = true;
  }

  get row(): StageRow {
    this.#row ??=
      mgrCfg.get('game_box_stage_db', this.context.stageId) ?? mgrCfg.get('game_box_stage_db', DEFAULT_STAGE);
    return this.#row!;
  }
  get stageId(): number {
    return this.row.id;
  }
  get bSuccess(): boolean {
    return !!this.run.bWon;
  }

  // ---- it opens ----

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    for (const node of this.#racers()) node.active = false;
    this.#clearStage();
    this.prelaodStagePrefab();
  }

  #racers(): Node[] {
    return [this.nodeHeadEnemy, this.nodeHeadPlayer, this.nodeVs];
  }

  #clearStage(): void {
    this.#hidden = Const.globalStageContent3D!.children.filter(({ active }) => active);
    for (const node of this.#hidden) node.active = false;
  }

  prelaodStagePrefab(): void {
    const stage = mgrDirector.createView('vSmallGameBoxStage', {
      customResourceName: this.row.viewName,
      fResouceLoaded: async () => {
        // she would run, and the time with her, before anything can be seen
        await Promise.all([prepareModels(), this.#runnerIsHere()]);
        if (!this.isValid || this.bClosing) return;
        Tools.changeNodeTo3D(stage);
        this.#nodes = stagePrefabMapping(stage);
        genRoadTrees(this.#nodes);
        this.onLoadedInit();
      },
    })!;
    stage.opacity = 0;
    this.#stage = stage;
    Const.globalStageContent3D!.addChild(stage);
  }

  #runnerIsHere(): Promise<true> {
    return new Promise((done) => mgrDirector.preloadRes(RUNNER_MODEL, 'anim3D', done));
  }

  onLoadedInit(): void {
    const { nodePlayer, nodePlayerBoxBase, nodeRoad } = this.#nodes;
    this.begin();
    // until now she could leave: a track may never come
    this.buttonClose.node.active = mgrSGameStore.getSuccessCount() > 0;
    this.#swingHand();
    this.#speed = this.row.fps || MOVE_FPS;
    this.#roadHome = nodeRoad.y;
    this.#placeCamera();
    this.#stage!.runAction(fadeIn(0.3));
    this.#runner = new Runner(nodePlayer, nodePlayerBoxBase);
    this.#prepareRun();
    this.nodeDefaultBg.runAction(sequence(fadeOut(0.1), hide()));
    this.nodeMask.active = false;
    this.registerStates();
    Tools.registerTouchHandler(this.nodeGameArea, (event) => this.onTouchHandler(event));
    this.bInitCompleted = true;
    this.sendMsg('MSG_GUIDE_POINT', {
      id: `${NAME}.onEnterTransitionFinish`,
      successCount: mgrSGameStore.getSuccessCount(),
    });
  }

  #swingHand(): void {
    const swing = [
      moveBy(0.5, { x: -100, y: 0 }),
      moveBy(1, { x: 200, y: 0 }),
      moveBy(0.5, { x: -100, y: 0 }),
    ];
    this.nodeMoveGuideHand.runAction(repeatForever(sequence(...swing)));
  }

  #placeCamera(): void {
    const camera = Const.globalCamera3D!;
    const { nodeSkybox } = this.#nodes;
    nodeSkybox.y += EYE.place.y - AFAR.y;
    nodeSkybox.z += EYE.place.z - AFAR.z;
    camera.position = EYE.place;
    camera.eulerAngles = EYE.turn;
    camera.getComponent(Camera)!.fov = EYE.fov;
  }

  #prepareRun(): void {
    const road = readRoad(this.#nodes);
    this.totalTime = Math.ceil(Math.abs(road.start - road.end) / this.#speed + (this.row.offsetTime || 0));
    this.leftTime = this.totalTime;
    this.#wallsAhead = [...road.walls];
    const runner = this.#runner!;
    this.run = new BoxRun(road, this.#speed, {
      onTaken: (boxes) => {
        runner.addBoxes(boxes.length);
        for (const { node } of boxes) node.destroy();
        mgrSound.play(SOUND.taken);
      },
      onLost: (wall, count) => {
        // the boxes stay behind where she is now, which the picture has yet to show
        this.#follow();
        runner.leaveBoxes(count, wall.node);
      },
      onPassed: () => runner.actionDownPlayerAndBoxPos(this.#speed / 1000),
    });
    runner.addBoxes(this.run.stack);
    this.#counts = new BoxCounts(
      { icons: this.nodePlayerGridLayout, label: this.labelPlayerBoxProgress },
      { icons: this.nodeEnemyGridLayout, label: this.labelEnemyBoxProgress },
    );
  }

  // ---- the finger ----

  onTouchHandler(event: TouchLike): void {
    if (!this.bTouchedScreen) this.#start();
    if (this.bGameOver || !this.#finger.hears(event)) return;
    const { name, location, startLocation } = event;
    if (name === 'began') this.#xAtBegan = this.run.x;
    if (name !== 'moved') return;
    const bNewLine = this.run.steer(this.#xAtBegan + (location.x - startLocation.x) / FINGER_WAY);
    this.#nodes.nodePlayer.x = this.run.x;
    if (bNewLine) mgrSound.play(SOUND.line);
  }

  #start(): void {
    this.bTouchedScreen = true;
    this.#skyOffset = this.#nodes.nodeSkybox.y - Const.globalCamera3D!.y;
    this.nodeMoveGuideHand.stopAllActions();
    this.nodeMoveGuide.runAction(sequence(fadeOut(0.1), hide()));
    for (const node of this.#racers()) {
      node.active = true;
      node.opacity = 0;
      node.runAction(fadeIn(0.1));
    }
  }

  // ---- she runs ----

  override onEnterFrame(dt: number): void {
    if (!this.bInitCompleted || !this.bTouchedScreen || this.bGameOver || !this.bRunning) return;
    this.refreshTime(dt);
    this.run.run(dt);
    this.tryMoveRoad(dt);
    if (this.run.bWon !== null) this.finishGame();
  }

  refreshTime(dt: number): void {
    this.leftTime -= dt;
    this.showProgress(this.run.progress, 1 - Math.max(0, this.leftTime) / (this.totalTime || 1));
    this.#counts.refresh(this.run.stack);
  }

  tryMoveRoad(dt: number): void {
    const { nodeRoad, nodeSkybox } = this.#nodes;
    const camera = Const.globalCamera3D!;
    this.#follow();
    const more = this.run.stack - DOWN_ROAD_PLAYER_BOX_COUNT;
    const sky = camera.y + this.#skyOffset - Tools.clampf(SKY_DOWN.perBox * more, 0, SKY_DOWN.most);
    nodeSkybox.y = approach(nodeSkybox.y, sky, SKY_DOWN.speed * dt);
    const road = this.#roadHome - Math.min(ROAD_DOWN.perBox * Math.max(0, more), ROAD_MAX_DOWN_DISTANCE);
    nodeRoad.y = approach(nodeRoad.y, road, ROAD_DOWN.speed * dt);
    this.#clearView(dt);
  }

  #follow(): void {
    const { nodePlayer, nodeSkybox } = this.#nodes;
    const way = nodePlayer.z - this.run.z;
    for (const node of [nodePlayer, nodeSkybox, Const.globalCamera3D!]) node.z -= way;
  }

  #clearView(dt: number): void {
    const isBehind = ({ z }: ShownWall) => z - this.run.z > BEHIND;
    const isNear = ({ z }: ShownWall) => z <= this.run.z && this.run.z - z < NEAR;
    this.#runner!.seeThrough(this.#wallsAhead.some(isNear), dt);
    for (const { node } of this.#wallsAhead.filter(isBehind)) node.runAction(sequence(fadeOut(0.2), hide()));
    this.#wallsAhead = this.#wallsAhead.filter((wall) => !isBehind(wall));
  }

  // ---- the end ----

  override onEnterGameOver(): void {
    const { holder, model } = this.#runner!;
    this.#runner!.seeThrough(false, 1);
    for (const node of this.#racers()) node.runAction(fadeOut(0.3));
    const turn = zu.actionFloat(END.turn, -180, 0, (y) => {
      if (model) model.eulerAngles = { x: 0, y, z: 0 };
    });
    holder.runAction(
      sequence(
        this.#lookAtHer(),
        delay(END.wait),
        turn,
        call(() => this.#tellOutcome()),
        delay(this.bSuccess ? END.cheer : END.sigh),
        call(() => this.showResult()),
      ),
    );
  }

  #lookAtHer() {
    const { nodePlayer, nodeRoad, nodeSkybox } = this.#nodes;
    const camera = Const.globalCamera3D!;
    const forward = this.bSuccess && this.run.stack > TALL.from ? TALL.forward : 0;
    const { x, y, z, eulerAngles: turn } = camera;
    const up = AFAR.y - EYE.place.y + BOX_WH * Math.max(0, this.run.stack - TALL.from);
    const back = AFAR.z - EYE.place.z;
    const road = nodeRoad.y;
    const sky = { y: nodeSkybox.y, z: nodeSkybox.z };
    return zu.actionFloat(END.look, 0, 1, (share) => {
      const left = 1 - share;
      nodePlayer.z = this.run.z + forward * share;
      camera.position = { x: x * left, y: y + up * share, z: z + back * share };
      camera.eulerAngles = { x: turn.x * left + AFAR.turn * share, y: turn.y * left, z: turn.z * left };
      nodeRoad.y = road * left + this.#roadHome * share;
      nodeSkybox.y = sky.y + up * share;
      nodeSkybox.z = sky.z + back * share;
      nodeSkybox.eulerAngles = { x: 0, y: END.skyTurn * share, z: 0 };
    });
  }

  #tellOutcome(): void {
    const { model } = this.#runner!;
    const place = { x: mgrDirector.width / 2, y: mgrDirector.height * TOLD };
    mgrTip.showMsgTip(this.bSuccess ? '成功' : '失败', place);
    mgrSound.play(this.bSuccess ? SOUND.won : Tools.randomGotOneArrayData(SOUND.lost)!);
    model?.play(this.bSuccess ? ['mov_3', 'mov_1'] : 'mov_1');
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#runner?.free();
    this.#stage?.destroy();
    for (const node of this.#hidden) if (node.isValid) node.active = true;
  }
}
