/*
 * Presents the player and an opponent, lets her look for another one, and opens the duel room.
 * Loading sets up the screen and then starts a chain of states that fills in both sides, slides
 * them in and finally shows the controls. From then on `update` keeps the tickets, the video offer
 * and the look of the start button in step with the managers. A tap on start and a paid video both
 * end in `#begin`, which checks the flags for searching, starting and closing once more, because a
 * video can end long after the tap.
 */
import {
  call,
  delay,
  ease,
  fadeIn,
  moveTo,
  repeatForever,
  rotateBy,
  scaleTo,
  sequence,
} from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { view } from '#engine/scene/view';
import { Widget } from '#engine/ui/Widget';
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrBannerInt } from '#game/manager/ad/mgrBannerInt';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import type { PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrDebug } from '#game/manager/dev/mgrDebug';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { showHead } from '#game/view/node/contest/showHead';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { showAvatar } from '#game/view/node/dress/showAvatar';
import type { vAvatar } from '#game/view/node/dress/vAvatar';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import type { Context } from '#zuframework/view/Context';
import { FSMDialogBase } from '#zuframework/view/FSMDialogBase';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import { withPrefab } from '#zuframework/view/withPrefab';
import { startPulse, stopPulse } from './pulse';

/**
 * The cost is only handed on to the room dialog; nothing is charged here.
 */
interface PreviewContext extends Context {
  fOnClickCloseButton?(): void;
  /** What a duel of the season costs. */
  rmbCustAmount?: number | null;
}

/**
 * The states follow one another in this order: filling in both sides, the entrance, and waiting
 * for the player.
 */
const ST_INIT = 1;
const ST_FROM_HUD = 3;
const ST_IDLE = 4;

/**
 * Also the prefix of the guide ids and the key for the banner, not just the name of the prefab.
 */
const NAME = 'vPkMirrorPreviewDialog';
/** The name of opponents who have none. */
export const NAMELESS = '花花姑娘';
/**
 * The stage of the duel when the season names none.
 */
const DEFAULT_STAGE_ID = 2011;
const AD_JOIN_COUNT_NAME = 'video_pkmirror_time';
const AD_TICKETS = 2;
const SOUND = { music: 11, subject: 167, meeting: 161, refused: 726 };
/**
 * Seconds. The sides wait until 0.6 and arrive at 1.2, the flash comes at 0.6 + 0.4 = 1, and the
 * idle state follows at 1 + (0.6 - 0.4 + 0.4) = 1.6.
 */
const ENTRANCE = { wait: 0.6, time: 0.6, flash: 0.4 };
const FLASH_Y = 76.918;
/**
 * The search lasts between `min` and `max` seconds; `swing` is how far the mirror moves to each
 * side.
 */
const SEARCH = { min: 3, max: 5, swing: 20 };
/**
 * Relative turns that must add up to 0, or the sign would lean further with each round. From
 * upright it passes through -5, 0, 5, 0, -5 and 0.
 */
const WOBBLE = [-5, 5, 5, -5, -5, 5];
const BEAT = 0.3;
const DOLL_SCALE = 0.685;
/** The effect is made for an upright card, so it is turned for the button. */
const GLOW = { angle: 90, scaleX: 0.6, scaleY: 0.84, active: false };
const partCountText = (count: number): string => zu.format('可用部件数:%s', count);

/** The player meets an opponent, may look for another one, and starts the duel. */
export class vPkMirrorPreviewDialog extends withPrefab(FSMDialogBase, `dialog/${NAME}`, {
  CC_buttonAdClose: 'onTouchButtonLeave',
  CC_buttonStartArea: 'onTouchButtonStart',
}) {
  declare context: PreviewContext;
  /**
   * Null means that there is nobody to fight; the start button then neither pulses nor starts a
   * duel.
   */
  pkTarget: PvpData | null = null;

  /**
   * Payment and start are separate: `pay` adds the tickets, while `onPaid` begins the duel only if
   * the answer is not late. Even then `#begin` may decline, and the tickets remain for the next
   * tap.
   */
  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = AD_JOIN_COUNT_NAME;
    video.pay = () => mgrPlayer.addItemAmount(Const.ITEM_ID_PKMIRROR_COUNT, AD_TICKETS, '看广告');
    video.onPaid = (_, bLate) => bLate || this.#begin();
  });
  /** Whether the video is offered is left to chance, once for each visit. */
  #bVideoDrawn: boolean | null = null;
  /**
   * What the button currently shows. A tap goes by this value, so a video is asked for only when
   * the button announces one.
   */
  #bVideoShown = false;
  /**
   * Stays set until the new opponent has arrived; meanwhile neither another search nor a duel can
   * begin.
   */
  #bSearching = false;
  /**
   * Never cleared: once the room is being opened, this dialog starts nothing more.
   */
  #bStarted = false;
  #bInviting = false;
  #glow: AnimNode | null = null;
  /**
   * Keeps track of the borrowed effects, so that `onDestroy` can return them all.
   */
  readonly #borrowed = new Borrowed();

  override getShadowOpacity(): number {
    return 0;
  }

  // ---- opening ----

  override onResourceLoaded(): void {
    mgrStatics.statisCommonEvent(7502);
    this.fillCanvas();
    const widget = this.nodeUIRoot.getComponent(Widget);
    // Lifts the controls by the height of the banner, which would otherwise cover the lower edge.
    if (widget && mgrBannerInt.isBannerView(NAME)) widget.bottom = mgrAd.getBannerHeight();
    // Hidden twice for two reasons: whether it is active depends on the video's look, and the
    // opacity of 0 lets it fade in together with the other controls.
    this.buttonAdClose.node.active = false;
    this.buttonAdClose.node.opacity = 0;
    // The nodes that `dress` may rearrange for the offer. In hosts that ask for it, the start
    // button moves to `besideX` and `giveUp` is shown in place of `close`.
    this.#video.look = {
      mark: this.spriteAdButtonFlag.node,
      button: this.buttonStart.node,
      close: this.buttonBack.node,
      giveUp: this.buttonAdClose.node,
      besideX: 120,
    };
    // `GLOW` leaves the effect inactive; `#invite` switches it on when the button leads to a duel.
    this.#glow = this.#playEffect('47_zhenpinscg_glow', this.buttonStart.node, 0, GLOW);
    // Until `#open` has run there is no opponent, so an earlier `update` finds `pkTarget` null and
    // leaves the start button at rest.
    this.runAction(
      sequence(
        delay(0.2),
        call(() => this.#open()),
      ),
    );
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#borrowed.giveAllBack();
  }

  #open(): void {
    // The states must be known before the first one is set.
    this.registerState(ST_INIT, 'onEnterInit');
    this.registerState(ST_FROM_HUD, 'onEnterFromHud');
    this.registerState(ST_IDLE, 'onEnterIdle');
    this.setNextState(ST_INIT);
    mgrSound.play(SOUND.music);
    if (!mgrPkMirror.isPkMirrorActivityOpen() && mgrAd.isAdEventHasChanceTrigger(AD_JOIN_COUNT_NAME))
      this.#video.report();
  }

  #playEffect(id: string, parent: Node, y: number, look: Partial<Node> = {}): AnimNode | null {
    // An effect may be unavailable, so callers have to cope with null.
    const effect = this.#borrowed.take('animNode', id, parent, -1);
    if (!effect) return null;
    effect.setPosition(0, y);
    // Applied after the position, so `look` may override it, and before the effect starts to play.
    Object.assign(effect, look);
    effect.play();
    return effect;
  }

  onEnterInit(): void {
    this.labelPlayerName.string = mgrPlayer.getName() ?? '';
    showHead(this.spritePlayerHeadIcon, mgrPlayer.getHeadIconIndex());
    this.labelPlayerPartCount.string = partCountText(mgrOfflineCollection.getPlayerCollectionPartCount());
    // before the first duel she wears her everyday outfit
    const dresser = mgrPkMirror.getLastAvatarStr() ? mgrPkMirror : mgrCosmetic;
    this.#showGirl(this.nodePlayerAvatar, dresser.getLastAvatar(), 'mov_8');
    this.#drawOpponent();
    mgrTip.addHudJumpGameNode(this.nodeJumpGame);
    // Invisible until the idle state fades it in.
    this.nodeJumpGame.opacity = 0;
    this.#showSeason();
    // A new day may bring a new season, so opponent, level name and theme are all renewed while
    // the dialog stays open.
    this.registerListeners({
      MSG_DAY_CHANGED: () => {
        this.#drawOpponent();
        this.#showSeason();
      },
    });
    this.setNextState(ST_FROM_HUD);
  }

  /** Her level and the theme. */
  #showSeason(): void {
    this.labelPlayerLevelName.string = mgrPkMirror.getShowLevelTemplate().name;
    // This runs again on a change of day, and the old theme would otherwise remain beneath the new
    // one.
    this.nodeSubjectContent.destroyAllChildren();
    if (mgrPkMirror.seasonSubjectStageId)
      mgrStage.addStageSubject(mgrPkMirror.seasonSubjectStageId, this.nodeSubjectContent, 1, 8);
  }

  onEnterFromHud(): void {
    this.nodePkRole.opacity = 255;
    mgrSound.play(SOUND.subject);
    mgrEffect.playComebackTogetherAction([this.nodeSubject], { dy: 500, time: 0.6 });
    // The player comes from the right and the opponent from the left. Each starts a full width
    // away plus the part of the view beyond that edge, so neither is visible at first.
    this.#slideIn(this.nodePlayer, mgrDirector.width + view.beyond.right);
    this.#slideIn(this.nodeEnemy, -mgrDirector.width - view.beyond.left);
    const { wait, time, flash } = ENTRANCE;
    this.runAction(
      sequence(
        delay(wait),
        call(() => mgrSound.play(SOUND.meeting)),
        delay(flash),
        call(() => this.#playEffect('47_vs_lg', this.nodePkRole, FLASH_Y)),
        delay(time - flash + 0.4),
        call(() => this.setNextState(ST_IDLE)),
      ),
    );
  }

  /** Slides in from beyond the edge. The side's place is the middle of its layer. */
  #slideIn(side: Node, from: number, onDone?: () => void): void {
    const { wait, time } = ENTRANCE;
    // Drops a slide that is still under way, along with its `onDone`, so that two moves never pull
    // at the same side.
    side.stopAllActions();
    side.x = from;
    side.opacity = 255;
    side.runAction(
      sequence(
        delay(wait),
        moveTo(time, { x: 0, y: side.y }).easing(ease.backOut()),
        call(() => onDone?.()),
      ),
    );
  }

  onEnterIdle(): void {
    this.#playEffect('47_vs_glow', this.nodePkRole, FLASH_Y);
    const vs = this.nodeVs;
    vs.opacity = 255;
    vs.scale = 0;
    // One round takes 1 + 6 × 0.2 = 2.2 seconds. As it never ends, it is started by a `call` after
    // the sign has popped up and is not itself a step of that sequence.
    const wobble = repeatForever(sequence(delay(1), ...WOBBLE.map((angle) => rotateBy(0.2, angle))));
    vs.runAction(
      sequence(
        scaleTo(0.3, 1.3),
        scaleTo(0.1, 1),
        call(() => vs.runAction(wobble)),
      ),
    );
    this.nodeJumpGame.runAction(sequence(delay(0.3), fadeIn(0.1)));
    // The controls start to fade in at 0.7 seconds and are fully visible at 1, when the guide may
    // point at the start button. The mask goes last, at 1.1.
    this.runAction(
      sequence(
        delay(0.7),
        call(() => this.#showControls()),
        delay(0.3),
        call(() => this.#guide()),
        delay(0.1),
        call(() => {
          this.nodeMask.active = false;
        }),
      ),
    );
  }

  #showControls(): void {
    // The button to give up is faded in as well, even if it is inactive, so it is visible should
    // the offer activate it later.
    const buttons = [this.buttonStart, this.buttonChangeEnemy, this.buttonBack, this.buttonAdClose];
    const lines = [this.nodePlayerName, this.nodeEnemyName, this.nodeCount];
    for (const node of [...lines, ...buttons.map(({ node }) => node)]) node.runAction(fadeIn(0.3));
  }

  #guide(): void {
    // With the guide closed, neither the node nor the guide point is announced.
    if (mgrGuide.isClosedGuide()) return;
    mgrGuide.registerGuideNode(`${NAME}.buttonStart`, this.buttonStart.node);
    this.#guidePoint('guideStartPk');
  }

  #guidePoint(name: string): void {
    this.sendMsg('MSG_GUIDE_POINT', { id: `${NAME}.${name}` });
  }

  // ---- the opponent ----

  /** Finds an opponent. There is none when the player is alone on the board. */
  #drawOpponent(): void {
    const row = mgrPkMirror.getPkTarget(this.pkTarget);
    // a copy: the row belongs to the save
    const target = row && { ...row };
    this.pkTarget = target;
    // Set on every draw, so the side also comes back when an opponent is found after a draw
    // without one.
    this.nodeEnemy.active = this.nodeEnemyName.active = !!target;
    if (!target) return;
    const { name, partCountMin, partCountMax } = mgrPkMirror.getLevelTemplateByStar(target.score || 0);
    // The number is drawn at random within the range of the opponent's level. It is kept on the
    // copy that goes to the room, so the room receives the same number as is shown here.
    target.ownPartCount = Tools.random(partCountMin, partCountMax);
    this.labelEnemyName.string = target.name || NAMELESS;
    showHead(this.spriteEnemyHeadIcon, target.params?.headIconIndex);
    this.labelEnemyLevelName.string = name;
    this.labelEnemyPartCount.string = partCountText(target.ownPartCount);
    const outfit = new sAvatar();
    outfit.fillBySerializeText(target.data);
    // they face each other
    this.#showGirl(this.nodeEnemyAvatar, outfit, 'mov_1', target.name).scaleX *= -1;
  }

  /** Each begins with another movement, as they would pose in step. */
  #showGirl(holder: Node, outfit: sAvatar, first: string, whose?: string): vAvatar {
    // Keeps a single doll in each holder, however often an opponent is drawn.
    holder.destroyAllChildren();
    return showAvatar(holder, outfit, { scale: DOLL_SCALE, idle: [first, 'mov_9'], whose });
  }

  onTouchButtonChangeEnemy(event: TouchLike): void {
    if (!event.isClick() || this.#bSearching || this.#bStarted) return;
    this.#search(true);
    const mirror = this.nodeSeachMirror;
    // The mirror's place is remembered, as the swing is stopped at a random moment and would leave
    // it off centre.
    const { x, y } = mirror;
    // The times fit the distances, so the speed is even. From x = 100 the mirror goes to 80 in 0.3
    // seconds, to 120 in 0.6 and back to 100 in 0.3.
    const swing = [x - SEARCH.swing, x + SEARCH.swing, x].map((to, i) =>
      moveTo(i === 1 ? 0.6 : 0.3, { x: to, y }),
    );
    mirror.runAction(repeatForever(sequence(...swing)));
    // Only the sign of the search disappears at first. The search itself ends when the opponent
    // has slid in, which keeps the start button away until she stands there.
    const find = () => {
      mirror.stopAllActions();
      mirror.setPosition(x, y);
      this.nodeSearching.active = false;
      this.#drawOpponent();
      this.#slideIn(this.nodeEnemy, -mgrDirector.width - view.beyond.left, () => this.#search(false));
      // Without an opponent the side is inactive, so the end of the search must not depend on its
      // slide.
      if (!this.pkTarget) this.#search(false);
    };
    this.runAction(sequence(delay(Tools.random(SEARCH.min, SEARCH.max)), call(find)));
  }

  #search(bSearching: boolean): void {
    this.#bSearching = bSearching;
    this.buttonChangeEnemy.node.active = this.buttonStart.node.active = !bSearching;
    this.nodeSearching.active = bSearching;
    // The side is hidden by opacity, as `active` tells whether there is an opponent. `#slideIn`
    // makes the side visible again, and the name fades in when the search ends.
    if (bSearching) this.nodeEnemy.opacity = this.nodeEnemyName.opacity = 0;
    else {
      this.nodeEnemyName.runAction(fadeIn(0.3));
      // Starts from 0, as the button was fully visible before the search hid it.
      this.buttonStart.node.opacity = 0;
      this.buttonStart.node.runAction(fadeIn(0.3));
    }
  }

  // ---- tickets ----

  override update(dt: number): void {
    super.update(dt);
    // The labels and buttons exist only once the prefab is loaded.
    if (!this.isResourceLoaded()) return;
    // This runs every frame; an error is logged here and does not spread to whoever calls
    // `update`.
    try {
      this.#showTickets();
    } catch (error) {
      console.error('----vPkMirrorPreviewDialog update error', error);
    }
  }

  #showTickets(): void {
    const tickets = mgrPlayer.getItemAmount(Const.ITEM_ID_PKMIRROR_COUNT);
    // Null or undefined counts as nothing left to wait for, which hides the recovery time.
    const wait = mgrPlayer.getRecoverRemainTime(Const.ITEM_ID_PKMIRROR_COUNT) ?? 0;
    const bVideo = tickets <= 0 && this.#isVideoOffered();
    // The button is dressed only at the moment the offer appears, not in every frame.
    if (bVideo !== this.#bVideoShown) {
      this.#bVideoShown = bVideo;
      this.nodeAdButtonFlag.active = bVideo;
      if (bVideo) this.#video.dress();
    }
    // With 0 tickets the video has priority, then the text for a running recovery. If neither
    // applies, the count is shown, even when it is 0.
    if (bVideo) this.labelLeftFreeCount.string = '看视频免费玩';
    else if (tickets <= 0 && wait > 0) this.labelLeftFreeCount.string = '次数恢复中';
    else this.labelLeftFreeCount.string = zu.format('剩余免费次数:%s次', tickets);
    this.labelLeftRecoverTime.string = Tools.formatTime(wait, '%M:%S');
    this.nodeRecover.active = wait > 0 && !bVideo;
    // An opponent is needed in any case. While the activity is open, neither a ticket nor a video
    // is required.
    this.#invite(!!this.pkTarget && (tickets > 0 || bVideo || mgrPkMirror.isPkMirrorActivityOpen()));
  }

  /** The start button pulses only while it leads to a duel. */
  #invite(bReady: boolean): void {
    // Called every frame, so an unchanged answer must end here, or the pulse would be started anew
    // each time.
    if (bReady === this.#bInviting) return;
    this.#bInviting = bReady;
    const { node } = this.buttonStart;
    if (this.#glow) this.#glow.active = bReady;
    mgrTip.setBadgeEnabled(node, bReady);
    mgrTip.setBadgeParticleEnabled(node, bReady);
    if (bReady) startPulse(node, BEAT);
    else stopPulse(node, 0.1);
  }

  /** Asked every frame, as the video's pause or its daily limit may end while the player waits. */
  #isVideoOffered(): boolean {
    // These conditions are not stored, so the offer can disappear and return during a visit.
    if (mgrPkMirror.isPkMirrorActivityOpen() || mgrPkMirror.getAdCount() <= 0) return false;
    if (mgrAd.getAdEventRemainCd(AD_JOIN_COUNT_NAME) > 0) return false;
    // The draw comes last, so it happens only once a video is really possible. `??=` replaces only
    // null, so a draw of false is kept as well.
    return (this.#bVideoDrawn ??= mgrAd.isAdEventHasChanceTrigger(AD_JOIN_COUNT_NAME));
  }

  // ---- to the duel ----

  onTouchButtonStart(event: TouchLike): void {
    // `bClosing` matters when "back" and "start" are tapped with two fingers: the dialog is then
    // already leaving.
    if (!event.isClick() || this.#bSearching || this.#bStarted || this.bClosing) return;
    mgrStatics.statisCommonEvent(100403);
    this.#guidePoint('buttonStart.click');
    // Checked before tickets and video, so nobody watches a video without having an opponent.
    if (!this.pkTarget) {
      this.#refuse('没有找到对手，请稍后再试');
      return;
    }
    // Here the duel begins without a look at the tickets.
    if (mgrPkMirror.isPkMirrorActivityOpen() || mgrDebug.bUnlockAll) {
      this.#begin();
      return;
    }
    const [tickets] = mgrPkMirror.getJoinCount();
    if (tickets > 0) this.#begin();
    else if (this.#bVideoShown) this.#video.ask();
    else this.#refuse('次数不足，请稍后再试');
  }

  #refuse(text: string): void {
    mgrTip.showMsgTip(text);
    mgrSound.play(SOUND.refused);
  }

  #begin(): void {
    // Repeats the checks of the button, as a paid video gets here without a tap. A search may have
    // begun since, or the opponent may be gone.
    if (this.#bSearching || this.#bStarted || this.bClosing || !this.pkTarget) return;
    // Set before anything else happens, so a second call cannot open another room.
    this.#bStarted = true;
    mgrVideoRecorder.tryStartRecordGameVideo();
    // The same stage is used for the report and for the room.
    const stageId = mgrPkMirror.seasonSubjectStageId || DEFAULT_STAGE_ID;
    mgrStatics.statisCommonEvent(7021);
    mgrStatics.statisCommonEvent(mgrCfg.get('stage_db', stageId, 'joinReportEventId'));
    mgrDirector.warpDialogWithEffect('vPkMirrorRoomDialog', {
      target: this.pkTarget,
      stageId,
      rmbCustAmount: this.context.rmbCustAmount,
      preloadResArr: [{ url: 'view/node/vPkMirrorRoomListItemPart', assetType: 'prefab' }],
    });
  }

  onTouchButtonBack(event: TouchLike): void {
    // Only reports the tap to the guide; `onTouchButtonLeave` checks the click again and does the
    // closing.
    if (event.isClick()) this.#guidePoint('buttonBack.click');
    this.onTouchButtonLeave(event);
  }

  onTouchButtonLeave(event: TouchLike): void {
    if (!event.isClick()) return;
    // The opener's callback is optional and runs before the dialog closes.
    this.context.fOnClickCloseButton?.();
    this.closeDialog();
  }
}
