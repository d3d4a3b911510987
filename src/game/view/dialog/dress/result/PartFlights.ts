/*
 * Plays the dressing of the doll: each part shakes on the tray, bursts, flies over as an icon of
 * its own and is put on. start() queues one #shakeOff for each part, and from there every part
 * runs through #fly and #putOn by itself, so two can be under way at once. They share
 * `view.dressedNum`, which counts the parts that have left and tells #tryInitFlyUI when to load
 * the next tray. The last part, or start() itself if there are none, leads to #end, which calls
 * `onEnd` after a pause.
 */
import {
  bezierTo,
  call,
  delay,
  fadeIn,
  fadeOut,
  moveBy,
  parallel,
  removeSelf,
  rotateBy,
  scaleTo,
  sequence,
} from '#engine/action';
import { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import type { ResultView } from './ResultView';

const SOUND_PUT_ON = 611;
const TRAY_SIZE = 5;
const TRAY_GAP = 10;
/** Seconds of the steps, from the start to the end. */
const SEEN = 0.4;
const FIRST_START = 1;
const NEXT_START = 0.6;
const FLIGHT = 0.5;
const AFTER_LAST = 0.12;
const END = 0.5;
/** How high on the doll the parts arrive. */
const CHEST = 500;
const BURST = { y: 400, scale: 0.9 };
const ABOVE_DOLL = 1;
const AT_EASE = 'mov_1';
/** She looks at what is going to come. */
const LOOKS = ['mov_22', AT_EASE];

/**
 * The offsets add up to zero, so the node ends where it began.
 */
const shake = () => [-10, 10, 10, -10].map((x) => moveBy(0.02, { x, y: 0 }));

/** Dresses the doll: part by part, the outfit leaves the tray and lands on her, and she answers. */
export class PartFlights {
  constructor(
    private readonly view: ResultView,
    private readonly onEnd: () => void,
  ) {}

  start(): void {
    const { view } = this;
    const { partIds } = view;
    this.#tryInitFlyUI();
    // With three parts the shaking begins 1, 1.6 and 2.2 seconds after start().
    const starts = partIds.flatMap((_, n) => [call(() => this.#shakeOff(n)), delay(NEXT_START)]);
    const look = () => partIds.length && view.viewAvatar.playMovs(LOOKS);
    // Without parts no #putOn would ever run, so #end has to be called from here or `onEnd` would
    // never come.
    const steps = starts.length ? starts : [call(() => this.#end())];
    view.runAction(sequence(delay(SEEN), call(look), delay(FIRST_START - SEEN), ...steps));
  }

  #tryInitFlyUI(): void {
    const { partIds, dressedNum, nodeFlyPartBase, spriteFlyParts } = this.view;
    // Goes on only when a whole tray has left, at 0, 5, 10 and so on. With seven parts the call
    // after the fifth fills two places and hides the other three.
    if (!partIds.length || dressedNum % TRAY_SIZE) return;
    // Only before the first part is the tray itself laid out and brought in; later trays just fade
    // in their icons.
    if (!dressedNum) {
      Tools.layoutNodesHorizonCenter(
        spriteFlyParts.map(({ node }) => node),
        TRAY_GAP,
      );
      mgrEffect.playComebackTogetherAction([nodeFlyPartBase], { dy: -mgrDirector.height / 2 });
      nodeFlyPartBase.opacity = 0;
      nodeFlyPartBase.runAction(fadeIn(0.1));
    }
    for (const [i, sprite] of spriteFlyParts.entries()) {
      const partId = partIds[dressedNum + i];
      sprite.node.active = !!partId;
      if (!partId) continue;
      sprite.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(partId));
      sprite.node.opacity = 0;
      sprite.node.runAction(fadeIn(0.1));
    }
  }

  #shakeOff(n: number): void {
    const { view } = this;
    // Part 7, counted from 0, sits in place 2 of the second tray. The shaking takes 0.16 seconds
    // in all and must stay shorter than NEXT_START, so that an emptied tray is filled again before
    // the next part's turn.
    const { node } = view.spriteFlyParts[n % TRAY_SIZE]!;
    const burst = () =>
      mgrTip.playParticleIn(node.parent!, 'result_bao1', { x: node.x, y: node.y, scale: 0.6 });
    const leave = () => {
      // The order matters. #fly still reads the node's place and size; the count must grow before
      // #tryInitFlyUI, which picks the next parts by it; and the node must be hidden before that
      // call, or a freshly loaded icon would vanish at once.
      this.#fly(n, node);
      node.active = false;
      view.dressedNum++;
      this.#tryInitFlyUI();
    };
    node.runAction(sequence(...shake(), call(burst), ...shake(), call(leave)));
  }

  #fly(n: number, from: Node): void {
    const { nodeAvatar, partIds } = this.view;
    const partId = partIds[n]!;
    const space = nodeAvatar.parent!;
    // Tray and doll hang under different parents, so the start goes through world coordinates into
    // the space where `end` is given already.
    const start = space.toLocal(from.toWorld({ x: 0, y: 0 }));
    const end = { x: nodeAvatar.x, y: nodeAvatar.y + CHEST };
    const bend = { x: start.x - 80, y: (nodeAvatar.y + 300 - start.y) / 2 };

    const icon = new Node('flyPart');
    icon.setContentSize(from.width, from.height);
    icon.setPosition(start.x, start.y);
    // Undoes the scale of the doll's parent, and must be set before `way` is built from it. With a
    // parent at 0.5 the icon starts at 2, swells to 2.7 and arrives at 2.2.
    icon.scale = 1 / space.scale;
    space.addChild(icon, ABOVE_DOLL);
    icon.addComponent(Sprite).loadSpriteFrameAndKeepSize(mgrCfg.get('cosmetic_part_db', partId).icon);
    const way = parallel(
      bezierTo(FLIGHT, start, bend, end),
      sequence(scaleTo(FLIGHT / 2, 1.35 * icon.scale), scaleTo(FLIGHT / 2, 1.1 * icon.scale)),
      sequence(rotateBy(FLIGHT / 2, 14), rotateBy(FLIGHT / 2, -14)),
    );
    icon.runAction(
      sequence(
        way,
        fadeOut(0.1),
        call(() => this.#putOn(partId, n)),
        removeSelf(),
      ),
    );
  }

  #putOn(partId: number, n: number): void {
    const { structAvatar, viewAvatar, nodeAvatar, partIds } = this.view;
    const { answerMov } = mgrCfg.get('cosmetic_part_db', partId).typeData;
    structAvatar.fillByPartIds([partId], true);
    viewAvatar.onCmd('CMD_AVATAR_PART_REPLACE', { completedMovArr: [answerMov, AT_EASE] });
    mgrSound.play(SOUND_PUT_ON);
    mgrTip.playParticleIn(nodeAvatar, 'bao_2', { y: BURST.y, scale: BURST.scale });
    // All flights last equally long, so the last index is also the last to land. `onEnd` follows
    // 0.62 seconds later, AFTER_LAST plus END.
    if (n === partIds.length - 1) Timer.callLater(AFTER_LAST, () => this.#end(), this.view);
  }

  #end(): void {
    const { view } = this;
    Timer.callLater(
      END,
      () => {
        // Stops whatever still runs on the tray, so that nothing works against the fade.
        view.nodeFlyPartBase.stopAllActions();
        view.nodeFlyPartBase.runAction(fadeOut(0.1));
        this.onEnd();
      },
      view,
    );
  }
}
