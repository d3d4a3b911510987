import { call, delay, ease, fadeOut, moveTo, sequence } from '#engine/action';
import type { Node } from '#engine/scene/Node';
import { view } from '#engine/scene/view';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrPool } from '#game/manager/core/mgrPool';
import { mgrSound } from '#game/manager/core/mgrSound';
import type { Borrowed } from '#game/view/node/core/Borrowed';
import type { Spine } from '#zuframework/view/node/Spine';
import type { vConcertDialog } from '../vConcertDialog';

const CURTAIN = 'cj_lianzi';
const SINGER = { id: '01_sxxcg', scale: 0.7 };
const LIGHTS = '47_dance_bg';
const SOUND = { curtain: 1103, crowd: 1104 };
const CARD = { outside: 700, wait: 0.3, enter: 0.7, stay: 0.8, leave: 0.9 };
const FADE_TIME = 0.5;
/** Seconds in which her last pose is seen. */
const POSE_TIME = 1.5;
const GIFTS = { from: -700, to: -393, time: 0.9 };

/** The curtain opens, 小汐 comes, sings and bows. */
export class Show {
  npcSpine: Spine | null = null;
  /** Seconds in which the song is heard. */
  songTimeLimit = 0;
  /** What her mouth sings. */
  #lips: { time: number } | null = null;

  constructor(
    readonly screen: vConcertDialog,
    readonly borrowed: Borrowed,
  ) {}

  /** Loads what the show needs while the player still decides how to pay for it. */
  prepare(): void {
    for (const id of [CURTAIN, SINGER.id]) mgrPool.preload('spine', id);
    mgrPool.preload('animNode', LIGHTS);
  }

  reveal(song: Row<'songs_db'>, onEnd: () => void): void {
    const { screen } = this;
    const stage = [screen.spriteStageLight, screen.spriteNpcShadow];
    for (const { node } of [screen.spriteMask, screen.buttonRewardPreview, screen.buttonSongPreview])
      node.active = false;
    screen.nodeKeyboard.active = screen.nodeNotes.active = false;
    for (const { node } of stage) node.active = true;
    this.#showCard(song);
    this.#callSinger();
    // it must be there when the dance begins
    mgrSound.preload(mgrCfg.get('sound_db', song.soundId, 'fileName'), () => {});

    const curtain = this.borrowed.take('spine', CURTAIN, screen.nodeSpineLianzi);
    curtain?.registerEventCallback(({ name }) => {
      if (name !== 'complete') return;
      this.borrowed.giveBack(curtain);
      this.#enter(onEnd);
    });
    curtain?.play('mov_2', false);
  }

  /** She waits unseen: after a long video her pictures may have left memory, and come back while the curtain opens. */
  #callSinger(): void {
    const { nodeNpcSpine } = this.screen;
    nodeNpcSpine.active = true;
    this.npcSpine = this.borrowed.take('spine', SINGER.id, nodeNpcSpine);
    if (!this.npcSpine) return;
    this.npcSpine.scale = SINGER.scale;
    this.npcSpine.opacity = 0;
  }

  #showCard({ name, coverTexture }: Row<'songs_db'>): void {
    const { nodePreSing, labelPreSingName, labelPreSinger, spritePreSingCd } = this.screen;
    if (coverTexture) spritePreSingCd.loadSpriteFrameAndKeepSize(coverTexture);
    labelPreSingName.string = `歌曲：《${name}》`;
    labelPreSinger.string = '演唱者：苏小汐';
    nodePreSing.active = true;
    nodePreSing.x = CARD.outside;
    nodePreSing.runAction(
      sequence(delay(CARD.wait), moveTo(CARD.enter, { x: 0, y: 0 }).easing(ease.backOut())),
    );
  }

  /** Her shadow fades, and she stands in its place. */
  #enter(onEnd: () => void): void {
    const { nodeBgEff, nodePreSing, spriteNpcShadow, spriteStageLight } = this.screen;
    this.borrowed.take('animNode', LIGHTS, nodeBgEff)?.play();
    mgrSound.play(SOUND.curtain);
    spriteStageLight.node.runAction(fadeOut(FADE_TIME));
    nodePreSing.runAction(
      sequence(delay(CARD.stay), moveTo(CARD.leave, { x: -CARD.outside, y: 0 }).easing(ease.backOut())),
    );
    const come = () => {
      if (this.npcSpine) this.npcSpine.opacity = 255;
      this.#perform(['mov_1'], onEnd);
    };
    spriteNpcShadow.node.runAction(sequence(fadeOut(FADE_TIME), call(come)));
  }

  /** `onEnd` follows the dance. The song may end before it. */
  sing({ soundId, time }: Row<'songs_db'>, onEnd: () => void): void {
    const { nodePreSing, nodeProps } = this.screen;
    mgrSound.stopAll();
    mgrSound.clearPlayingMusicSoundId();
    mgrSound.play(SOUND.crowd);
    nodePreSing.active = false;
    nodeProps.active = true;
    nodeProps.y = GIFTS.from - view.beyond.bottom;
    nodeProps.runAction(moveTo(GIFTS.time, { x: 0, y: GIFTS.to }).easing(ease.backOut()));
    mgrSound.play(soundId, true);
    this.#lips = this.npcSpine?.playAbove(mgrCfg.get('sound_db', soundId, 'fileName')) ?? null;
    const end = () => {
      this.npcSpine?.playAbove(null);
      this.#lips = null;
      // by then the player may have chosen other music
      if (mgrSound.getPlayingMusicSoundId() !== soundId) return;
      mgrSound.stop(soundId);
      mgrSound.clearPlayingMusicSoundId();
    };
    this.songTimeLimit = time;
    // stands still with the song and the dance while the page is hidden
    nodeProps.runAction(sequence(delay(this.songTimeLimit), call(end)));
    const bow = () =>
      this.#perform(['mov_6'], () => {
        this.npcSpine?.play('mov_7');
        nodeProps.runAction(sequence(delay(POSE_TIME), call(onEnd)));
      });
    this.#perform(['mov_2', 'mov_3', 'mov_5'], bow);
  }

  /** Called every frame: her lips stay with what is heard, also after a frame that took long. */
  keepTime(): void {
    const heard = mgrSound.getMusicTime();
    if (this.#lips && heard) this.#lips.time = heard;
  }

  #perform(movements: string[], onEnd: () => void): void {
    this.npcSpine?.registerEventCallback(({ name, movKey }) => {
      if (name === 'complete' && movKey === movements.at(-1)) onEnd();
    });
    this.npcSpine?.play(movements, false);
  }

  /** A hand that points at one of the gifts. */
  showHand(button: Node): Spine | null {
    const hand = this.borrowed.take('spine', 'guide_click', button);
    hand?.play('mov_1');
    return hand;
  }
}
