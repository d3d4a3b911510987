import { bezierTo, call, jumpTo, moveBy, moveTo, parallel, scaleTo, sequence } from '#engine/action';
import type { Point } from '#engine/math';
import type { Node } from '#engine/scene/Node';
import type { Label } from '#engine/ui/Label';
import type { Sprite } from '#engine/ui/Sprite';
import { CPartType } from '#game/Const';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrPool } from '#game/manager/core/mgrPool';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { jumpPartIcon, landingOf } from '#game/view/dialog/dress/room/flyPartIcon';
import { showAvatar } from '#game/view/node/dress/showAvatar';
import type { vAvatar } from '#game/view/node/dress/vAvatar';
import type { vPkMirrorRoomDialog } from '../vPkMirrorRoomDialog';

const DOLL_SCALE = 0.75;
const BOOM_SCALE = 1.6;
const SOUND_PART_ON = 105;
const POPUP_ORDER = 100;
const HOP = 100;
/** The points are drawn beside the node that flies. It stops this far from the head, so that they end up on it. */
const ASIDE = 16;

/** What the two sides differ in. `inwards` is the direction to the middle of the screen. */
const LOOKS = {
  Enemy: { inwards: 1, mirrored: -1, tilt: 2, trail: '47_pk_trail_blue', boom: '47_pk_boom_blue' },
  Player: { inwards: -1, mirrored: 1, tilt: 0, trail: '47_pk_trail_pink', boom: '47_pk_boom_pink' },
} as const;

/** One of the two girls: her outfit and her doll, the sign below her, and the points that fly to her portrait. */
export class Side {
  avatar: sAvatar = null!;
  doll: vAvatar = null!;
  bBuilt = false;

  readonly base: Node;
  readonly holder: Node;
  readonly shadow: Node;
  readonly sign: Node;
  readonly #word: Node;
  readonly #icon: Sprite;
  readonly #popup: Node;
  readonly #points: Label;
  readonly #head: Node;
  readonly #look: (typeof LOOKS)[keyof typeof LOOKS];
  readonly #home: Point;
  /** 0: the default face. */
  readonly #faceId: number;
  readonly #whose?: string;
  /** In this duel, so that it counts like any other part. */
  #bFaceChosen = false;

  constructor(
    private readonly room: vPkMirrorRoomDialog,
    who: keyof typeof LOOKS,
  ) {
    this.#look = LOOKS[who];
    this.base = room[`nodeAvatar${who}Base`];
    this.holder = room[`nodeAvatar${who}`];
    this.shadow = room[`node${who}Shadow`];
    this.sign = room[`node${who}Type`];
    this.#word = room[`node${who}TypeWord`];
    this.#icon = room[`sprite${who}TypeIcon`];
    this.#popup = room[`node${who}ScoreAdd`];
    this.#points = room[`label${who}ScoreAdd`];
    this.#head = room[`sprite${who}HeadIcon`].node;
    this.#home = { x: this.base.x, y: this.base.y };
    this.#faceId = who === 'Player' ? mgrCosmetic.lastFaceId : 0;
    if (who === 'Enemy') this.#whose = room.context.target?.name;
  }

  /** The parts that count. The face that the player has come with is worth no more than the default one. */
  get judgedPartIds(): number[] {
    const { defaultId } = mgrCfg.get('cosmetic_part_type_db', CPartType.BODY);
    return this.avatar
      .getUsedPartIds()
      .map((id) => (id === this.#faceId && !this.#bFaceChosen ? defaultId : id));
  }

  /** Dresses her in what everybody begins with. */
  undress(fOnStanding?: () => void): void {
    this.doll?.destroy();
    this.#bFaceChosen = false;
    this.avatar = new sAvatar();
    this.avatar.fillByPartIds([this.#faceId], true);
    const { mirrored, tilt } = this.#look;
    const fOnDrawn = () => {
      this.bBuilt = true;
      fOnStanding?.();
    };
    this.doll = showAvatar(this.holder, this.avatar, {
      scale: DOLL_SCALE,
      whose: this.#whose,
      fOnDrawn,
    });
    this.doll.scaleX *= mirrored;
    this.doll.angle = tilt;
  }

  /** Brings her nearer while it is her turn, and moves her back while it is not. */
  lean(scale: number, dy: number, inwards = 0, time = 0.1): void {
    const { x, y } = this.#home;
    const to = { x: x + this.#look.inwards * inwards, y: y + dy };
    this.base.stopAllActions();
    this.base.runAction(parallel(scaleTo(time, scale), moveTo(time, to)));
  }

  // ---- the sign below her ----

  showWord(): void {
    this.#word.active = true;
    this.#icon.node.active = false;
  }

  /** Shows what she has chosen; null: nothing. */
  showPart(partId: number | null): void {
    this.#word.active = false;
    this.#icon.node.active = !!partId;
    if (partId) this.#icon.loadSpriteFrameAndKeepSize(mgrCfg.get('cosmetic_part_db', partId, 'icon'));
  }

  // ---- a part is put on ----

  /**
   * The part flies from the sign onto her. `onLand` returns what it adds to the total, and `onCounted` runs when these points
   * have reached the bar.
   */
  dress(partId: number, onLand: () => number, onCounted: () => void): void {
    mgrCosmetic.preloadPartResources(partId);
    this.#icon.node.active = false;
    const layer = this.room.nodeUIRoot;
    const to = landingOf(mgrCfg.get('cosmetic_part_db', partId, 'type'), this.doll);
    const trail = mgrPool.get('animNode', this.#look.trail);
    const flyer = jumpPartIcon(partId, this.sign.toWorld({ x: 0, y: 0 }), to, layer, () => {
      trail?.removeFromParent();
      mgrPool.put(trail);
      const points = onLand();
      const { x, y } = this.holder.toLocal(to);
      mgrTip.playAnimNodeIn(this.holder, this.#look.boom, { x, y, scale: BOOM_SCALE });
      this.#raise(points, to, onCounted);
    });
    if (!trail) return;
    flyer.addChild(trail, -1);
    trail.play();
  }

  wear(partId: number): void {
    if (partId === this.#faceId) this.#bFaceChosen = true;
    this.avatar.fillByPartIds([partId], true);
    this.doll.onCmd('CMD_AVATAR_PART_REPLACE', { completedMovArr: ['mov_8', 'mov_1'] });
    mgrSound.play(SOUND_PART_ON);
  }

  #raise(points: number, from: { x: number; y: number }, onCounted: () => void): void {
    const popup = this.#popup;
    const parent = popup.parent!;
    const hop = this.#look.inwards * HOP;
    const start = parent.toLocal(from);
    const head = parent.toLocal(this.#head.toWorld({ x: 0, y: 0 }));
    // the points come from below, as the way along the bar would cover both scores
    const goal = { x: head.x + this.#look.inwards * ASIDE, y: head.y };
    const bends = [
      { x: start.x + hop, y: start.y },
      { x: goal.x, y: start.y },
    ] as const;
    this.#points.string = points < 0 ? `${points}` : `+${points}`;
    popup.stopAllActions();
    popup.active = true;
    popup.zIndex = POPUP_ORDER;
    popup.scale = 0;
    popup.setPosition(start.x, start.y);
    popup.runAction(
      sequence(
        parallel(jumpTo(0.2, { x: start.x + hop, y: start.y }, 50), scaleTo(0.2, 1)),
        moveBy(0.15, { x: 0, y: 10 }),
        moveBy(0.3, { x: 0, y: -20 }),
        parallel(bezierTo(0.6, ...bends, goal), scaleTo(0.6, 0.6)),
        call(() => {
          popup.active = false;
          onCounted();
        }),
      ),
    );
  }
}
