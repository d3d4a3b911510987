/*
 * Drives the screen a duel starts from, as the common part of the lobbies built on it. `enter()`
 * waits for a name and then opens the screen once: music, recording, first fill, pulse, guide, ad
 * panel, and finally `onEntered()`. `fill()` draws the badge, outfit, rank, start button and
 * progress from the `mgrPkMirror` data, and runs again when `MSG_DAY_CHANGED` arrives. A subclass
 * has to call `enter()` itself and supplies the progress, the extra guide nodes and the start
 * button's handler. `meetOpponent()` puts the preview on top, and closing that brings back the
 * music and the pulse.
 */
import type { AdEventId } from '#content';
import { fadeIn } from '#engine/action';
import { unchecked } from '#engine/unchecked';
import { Const } from '#game/Const';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrVideoRecorder } from '#game/manager/ad/mgrVideoRecorder';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { nameFirst } from '#game/manager/core/player/nameFirst';
import { mgrPkMirror } from '#game/manager/duel/mgrPkMirror';
import { NativeAdPanel } from '#game/view/node/ad/NativeAdPanel';
import { showAvatar } from '#game/view/node/dress/showAvatar';
import { vPkMirrorLevelItem } from '#game/view/node/duel/vPkMirrorLevelItem';
import type { TouchLike } from '#zuframework/utils/Tools';
import { zu } from '#zuframework/utils/zu';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { startPulse, stopPulse } from '../pulse';

interface LobbyContext extends Context {
  /** The player comes back from a duel, and has been greeted before. */
  bFromGame?: boolean;
  /**
   * Runs first when the back button is clicked, before the recording stops and the game goes home.
   */
  fOnClickCloseButton?(): void;
}

const SOUND_MUSIC = 9;
const SOUND_HELLO = 160;
const BADGE_SCALE = 0.5;
const BEAT = 0.3;

/**
 * The place where duels begin: the outfit of the last one before a mirror, the rank and the badge, and the way to an
 * opponent.
 */
export abstract class DuelLobby extends withPrefab(DialogBase, [
  'dialog/vPkMirrorActivityDialog',
  'dialog/vPkMirrorDialog',
]) {
  /**
   * Narrows the type only. A real field here could overwrite the context that the base class
   * holds.
   */
  declare context: LobbyContext;
  abstract readonly NATIVE_AD_NAME: AdEventId;
  /**
   * Stays null when the ad event has no chance to trigger; the close button then does nothing.
   */
  #ad: NativeAdPanel | null = null;

  /** Part of each `fill`: the progress, and what else a lobby shows. */
  protected abstract fillProgress(): void;
  /**
   * Called between the registration of the start button and the first guide point, and not at all
   * once the guide is closed.
   */
  protected abstract registerGuideNodes(): void;
  /** Runs once the lobby stands, and the player has a name. */
  protected onEntered(): void {}

  override isShadowEnabled(): boolean {
    return false;
  }

  /**
   * Does not open the lobby. The subclass calls `enter()` when it is ready.
   */
  override onResourceLoaded(): void {
    this.fillCanvas();
    mgrStatics.statisCommonEvent(mgrStatics.ENTERED, [3]);
    mgrStatics.statisCommonEvent(100400);
  }

  /** Opens the lobby, after asking for a name if the player has none. */
  protected enter(): void {
    nameFirst(this, () => this.#open());
  }

  #open(): void {
    mgrSound.play(SOUND_MUSIC);
    mgrVideoRecorder.tryStartRecordGameVideo();
    this.fill();
    this.registerListeners({ MSG_DAY_CHANGED: this.fill });
    for (const node of [this.nodePhotoBook, this.buttonBack.node]) node.runAction(fadeIn(0.1));
    this.pulse();
    this.#guide();
    // Greets on a first arrival only. The check follows `#guide()`, so a guide which that call has
    // set going keeps the greeting silent.
    if (!this.context.bFromGame && !mgrGuide.isGuiding()) mgrSound.play(SOUND_HELLO);
    this.nodeMask.active = false;
    if (mgrAd.isAdEventHasChanceTrigger(this.NATIVE_AD_NAME))
      this.#ad = new NativeAdPanel(this, this.NATIVE_AD_NAME);
    this.onEntered();
  }

  /**
   * Has to stay repeatable: it draws over what an earlier call has left.
   */
  protected fill(): void {
    this.#showBadge();
    this.#showOutfit();
    // Without player data the rank counts as 0, which reads as unranked. Ranks from 1 up to and
    // including `MAX_RANK_ITEM_COUNT` are shown as numbers.
    const rank = mgrPkMirror.getPlayerData()?.rank ?? 0;
    const bRanked = rank > 0 && rank <= Const.MAX_RANK_ITEM_COUNT;
    this.labelMyRank.string = bRanked ? zu.format('排名:%s', rank) : '未上榜';
    this.showReady();
    this.fillProgress();
  }

  protected showReady(): void {
    const bReady = mgrPkMirror.getBadgeCount() > 0;
    mgrTip.setBadgeEnabled(this.buttonStart.node, bReady);
    mgrTip.setBadgeParticleEnabled(this.buttonStart.node, bReady);
  }

  #showBadge(): void {
    // Without this, a second `fill` would put a new badge on top of the old one.
    this.nodeCurrLevelItem.destroyAllChildren();
    const badge = vPkMirrorLevelItem.with({ star: mgrPkMirror.getStarNum() });
    badge.scale = BADGE_SCALE;
    this.nodeCurrLevelItem.addChild(badge);
  }

  #showOutfit(): void {
    // With no outfit saved, the picture of the prefab stays in view.
    if (!mgrPkMirror.getLastAvatarStr()) return;
    this.nodeAvatar.destroyAllChildren();
    showAvatar(this.nodeAvatar, mgrPkMirror.getLastAvatar(), { bDisableSpine: true });
    this.spriteAvatar.node.active = false;
  }

  protected showProgress(wins: number): void {
    const most = Const.PKMIRROR_LEVEL_UP_WIN_COUNT;
    // A fraction for the bar: with `most` at 5, 3 wins give 0.6 and the text 3/5.
    this.progressBarLevel.progress = wins / most;
    this.labelProcessLevel.string = zu.format('%s/%s', wins, most);
  }

  #guide(): void {
    if (mgrGuide.isClosedGuide()) return;
    // Nodes are registered before the guide point is sent, so that they are known by the time a
    // guide wants to point at them.
    mgrGuide.registerGuideNode('vPkMirrorDialog.buttonStart', this.buttonStart.node);
    this.registerGuideNodes();
    // A price of 0 or none counts as 1. Otherwise a player with 0 points would pass the test 0 >=
    // 0 and be led to a reward.
    const price = mgrCfg.get('pkmirror_config_db', 1).rewardSuccessCount || 1;
    const bReward = mgrPlayer.getItemAmount(Const.ITEM_ID_PKMIRROR_REWARD_PART_POINT) >= price;
    this.guidePoint(bReward ? 'guideRewardPk' : 'guideStartPk');
  }

  protected guidePoint(name: string): void {
    this.sendMsg('MSG_GUIDE_POINT', { id: `vPkMirrorDialog.${name}` });
  }

  protected pulse(): void {
    // The preview's callback can come after the lobby is gone. Calling this twice is harmless,
    // since `startPulse` first stops the pulse that is running.
    if (this.isValid) startPulse(this.nodeStart, BEAT);
  }

  /** Leads to an opponent. The button rests until the player comes back. */
  protected meetOpponent(): void {
    this.guidePoint('onTouchedTarget');
    stopPulse(this.nodeStart, 0.1);
    mgrStatics.statisCommonEvent(7020);
    mgrDirector.warpDialogWithSmallEffect('vPkMirrorPreviewDialog', {
      bImmediately: true,
      // Runs when the preview is closed, with the lobby still standing behind it.
      fOnClickCloseButton: () => {
        // the preview has played its own music
        mgrSound.play(SOUND_MUSIC);
        this.pulse();
      },
    });
  }

  // ---- buttons ----

  abstract onTouchButtonStart(event: TouchLike): void;

  onTouchButtonRank(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrDirector.warpDialogWithEffect('vHudRankDialog', {
      selectedTab: 1,
      backSceneName: unchecked(this.getDialogName()!),
    });
  }

  onTouchButtonBack(event: TouchLike): void {
    if (!event.isClick()) return;
    this.context.fOnClickCloseButton?.();
    mgrVideoRecorder.stopRecordGameVideo();
    mgrDirector.goHome();
  }

  onTouchButtonNativeAdClose(event: TouchLike): void {
    if (event.isClick()) this.#ad?.close();
  }
}
