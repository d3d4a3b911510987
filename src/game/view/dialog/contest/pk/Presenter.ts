/*
 * Drives the contestant's voice, gestures and speech bubble. `begin` opens with a given talk, and
 * the end of its gesture starts a loop in which `#act` plays random movements and now and then
 * hands over to `#talk`. Delayed steps go through the `Turn`, so those left from a contestant who
 * has gone do nothing.
 */
import { ease, hide, scaleTo, sequence } from '#engine/action';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrSound } from '#game/manager/core/mgrSound';
import { Tools } from '#zuframework/utils/Tools';
import type { vPvpPkDialog } from '../vPvpPkDialog';
import type { Turn } from './Turn';

const BUBBLE_TIME = 0.3;
const FIRST_MOVE = 1.5;
const MOVE_GAP = 5;
const TALK_TIME = 5;
const MOVES_BEFORE_TALK = 4;
const MOVES = ['mov_2', 'mov_3', 'mov_4', 'mov_5', 'mov_9'];
const LAST_TALK = 15;
const SHY = '让我再想想吧';

/** What the contestant says and does until she leaves. */
export class Presenter {
  /** Movements since the last talk. The next contestant goes on counting. */
  RANDOM_ACTION_COUNT = 0;

  constructor(readonly view: vPvpPkDialog) {}

  begin(turn: Turn, talk?: Row<'pvp_offline_show_talk_db'> | null): void {
    if (talk?.soundId) mgrSound.play(talk.soundId);
    this.popBubble();
    turn.later(FIRST_MOVE, () => {
      // A talk without movements starts no loop either, so no random movement or talk follows in
      // that turn.
      if (!talk?.movId?.length) return;
      const goOn = turn.step(() => turn.every(MOVE_GAP, () => this.#act(turn)));
      this.#gesture(talk, goOn);
    });
  }

  #act(turn: Turn): void {
    // From a count of 0, four ticks bring movements and the fifth a talk. A count of 3 left by the
    // contestant before allows one more movement, and the second tick talks.
    if (this.RANDOM_ACTION_COUNT >= MOVES_BEFORE_TALK) {
      this.#talk(turn);
      return;
    }
    this.RANDOM_ACTION_COUNT++;
    this.view.pkItemLeft?.playMovs([Tools.randomGotOneArrayData(MOVES)!, 'mov_1']);
  }

  #talk(turn: Turn): void {
    const talk = mgrCfg.get('pvp_offline_show_talk_db', Tools.random(1, LAST_TALK));
    this.say(talk.content);
    mgrSound.play(talk.soundId);
    // nobody waits for the end of this gesture: the next movement comes before it
    this.RANDOM_ACTION_COUNT = 0;
    this.#gesture(talk);
    turn.later(TALK_TIME, () => this.hideBubble());
  }

  #gesture({ movId }: Row<'pvp_offline_show_talk_db'>, onDone?: () => void): void {
    this.view.pkItemLeft?.playMovs(
      [`mov_${Tools.randomGotOneArrayData(movId as number[])}`, 'mov_1'],
      onDone,
    );
  }

  // ---- the bubble ----

  say(text?: string): void {
    this.view.labelAvatarShowTalk.string = text || SHY;
    this.popBubble();
  }

  popBubble(): void {
    const { nodeAvatarShowTalk: bubble } = this.view;
    bubble.active = true;
    // This also drops a running `hideBubble`, whose final `hide` would otherwise take away the
    // bubble that has just been opened.
    bubble.stopAllActions();
    bubble.scale = 0;
    bubble.runAction(scaleTo(BUBBLE_TIME, 1).easing(ease.backIn()));
  }

  hideBubble(): void {
    const { nodeAvatarShowTalk: bubble } = this.view;
    bubble.stopAllActions();
    bubble.runAction(sequence(scaleTo(BUBBLE_TIME, 0), hide()));
  }
}
