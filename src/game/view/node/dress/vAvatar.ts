import { delay, fadeIn, sequence } from '#engine/action';
import { frameOf } from '#engine/assets/textures';
import type { Texture } from '#engine/assets/types';
import { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';
import { Const, type CPartType } from '#game/Const';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import type { PartCmdData, sAvatar } from '#game/manager/dress/sAvatar';
import { Tools } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { Dance } from './avatar/Dance';
import { type DrawnEffect, EffectLayer } from './avatar/EffectLayer';
import { Fitting } from './avatar/Fitting';
import { withOwnFace } from './avatar/ownFace';
import { type DrawnSlot, PartLayer, type PartNode, partRow } from './avatar/PartLayer';
import { Photographer } from './avatar/Photographer';
import { Redraw } from './avatar/Redraw';

export interface AvatarContext extends Context {
  /** What she wears. It is read again at every redraw, and never changed here. */
  structAvatar: sAvatar;
  /** She stands on the 3D stage. */
  bAvatar3D?: boolean;
  /** She holds still, in her first pose. */
  bDisableSpine?: boolean;
  /** The name of somebody else: she is drawn with a face of her own. */
  whose?: string;
  /** What she does here while she waits, as movements of which the last one goes on. */
  idle?: readonly string[];
}

export interface AvatarCmdData extends Partial<PartCmdData> {
  /** Movements to play once she has changed. */
  completedMovArr?: readonly string[];
}

/** A load of less than so many seconds shows no sign. */
const SIGN_DELAY = 0.3;

/**
 * The doll. Change her outfit first, then send the command or call `refreshAll`. She is drawn anew in one step, as soon as
 * everything she wears has loaded; a part that takes too long is put on when it arrives. Her origin is the ground between her
 * feet.
 */
export class vAvatar extends withPrefab(ViewBase, 'node/vAvatar') {
  declare context: AvatarContext;
  bEffectEnabled = true;
  bExtraPosEnabled = true;

  readonly nodeAvatarRoot = new Node('avatarRoot');
  readonly nodeAvatarEffect = new Node('avatarEffect');
  readonly nodeAvatarRootCamera = new Node('avatarRootCamera');
  readonly #parts = new PartLayer(this.nodeAvatarRoot);
  readonly #fitting = new Fitting(this.#parts);
  readonly #effects = new EffectLayer(this.nodeAvatarEffect);
  readonly #photographer = new Photographer(this.nodeAvatarRootCamera);
  readonly #dance: Dance;
  readonly #redraw = new Redraw({
    isOpen: () => this.isValid && this.isResourceLoaded(),
    preload: () => this.#fitting.prepare(this.#wanted),
    build: () => this.#build(),
  });

  constructor(context: AvatarContext) {
    super(context);
    this.#dance = new Dance(!!context.bDisableSpine, context.idle);
    const layers = [this.nodeAvatarRoot, this.nodeAvatarEffect, this.nodeAvatarRootCamera];
    for (const [i, layer] of layers.entries()) this.addChild(layer, i);
  }

  override onResourceLoaded(): void {
    this.#showSign();
  }

  override update(): void {
    if (!this.#redraw.isPending && this.#fitting.hasLateParts()) this.#redraw.request();
    this.#redraw.step();
    this.#dance.step();
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#fitting.finish();
    this.#parts.clear();
    this.#effects.clear();
    this.#dance.finish();
  }

  // ---- drawing her ----

  /** Draws her anew. Only the callback of the last call runs, after the redraw. */
  refreshAll(callback?: (() => void) | null): void {
    this.#redraw.request(callback);
    this.#showSign();
  }

  /**
   * The whole outfit is drawn anew, whatever has changed, since one part may exclude another one. Commands that come before
   * the first redraw wait for it.
   */
  onCmd(name: string, data?: AvatarCmdData): void {
    if (name !== 'CMD_AVATAR_PART_REPLACE') return;
    this.#redraw.afterFirstBuild(() => {
      if (!Const.ENABLED_CHECK_MUTEX_TYPES && data?.partType) {
        this.#buildSlot(data.partType, data.index);
        return;
      }
      const movs = data?.completedMovArr;
      this.refreshAll(movs?.length ? () => this.playMovs(movs) : null);
    });
  }

  /** Several quick changes end in one redraw. */
  setPreloadDelayRefresh(flag: boolean): void {
    this.#redraw.bEnablePreloadDelayRefresh = flag;
  }

  setEffectEnabled(flag: boolean): void {
    this.bEffectEnabled = flag;
  }

  setExtraPosEnabled(flag: boolean): void {
    this.bExtraPosEnabled = flag;
  }

  refreshEffect(): void {
    if (this.bEffectEnabled) this.#effects.refresh(this.#worn);
  }

  /** The number of redraws so far. */
  getRefreshVersion(): number {
    return this.#redraw.refreshAllVersion;
  }

  // ---- moving her ----

  /**
   * Plays the movements one after the other; the last one goes on. The callback runs once, when all have been played or she
   * has stopped dancing for another reason. All parts always move together, whatever the flag says.
   */
  playMovs(
    movs?: string | readonly string[] | null,
    callback?: (() => void) | null,
    _bEveryPart = false,
  ): void {
    if (!movs || !this.isValid) callback?.();
    else this.#dance.play(typeof movs === 'string' ? [movs] : movs, callback);
  }

  // ---- her parts ----

  get allParts(): Readonly<Record<string, DrawnSlot[]>> {
    return this.#parts.slots;
  }

  get effects(): Readonly<Record<string, DrawnEffect | null>> {
    return this.#effects.effects;
  }

  getPartByType(type: CPartType): DrawnSlot | undefined {
    return this.allParts[type]?.[0];
  }

  getResNodesByPartType(type: CPartType): PartNode[] | undefined {
    return this.allParts[type]?.flatMap(({ nodes }) => nodes);
  }

  getEffectsByPartType(type: CPartType): DrawnEffect['nodes'] | undefined {
    return this.effects[type]?.nodes;
  }

  getEffectNodesByPartId(partId: number): DrawnEffect['nodes'] | undefined {
    return this.getEffectsByPartType(partRow(partId)?.type);
  }

  /** 255 while a part of the type is drawn, 0 if there was one before. */
  getPartTypeOpacity(type: CPartType): number | undefined {
    return this.#parts.partTypeOpacitys[type];
  }

  /** Moves the part aside to make room for others that she wears. */
  updatePartExtraPos(partId: number): void {
    const part = partRow(partId);
    if (!part) return;
    const { x, y } = mgrCosmetic.getExtraPosByPartIdAndAvatar(partId, this.context.structAvatar);
    const effects = this.getEffectsByPartType(part.type) ?? [];
    for (const node of [...(this.getResNodesByPartType(part.type) ?? []), ...effects])
      node.setPosition(node._normalPos.x + x, node._normalPos.y + y);
  }

  /** Moves the part after its offset in the table has changed. */
  updatePartOffsetPos(partId: number): void {
    this.#parts.replace(partId);
  }

  // ---- pictures of her ----

  /** A picture of the doll without effects and surroundings; null while she doesn't stand in the scene. */
  getAvatarRenderTexture(width = 128, height = 128, zoom = 1, offsetY = 0): Texture | null {
    if (!this.activeInScene) return null;
    const texture = this.#photographer.take(this.nodeAvatarRoot, { width, height, zoom, offsetY });
    this.#mark3D();
    return texture;
  }

  getAvatarTexture(width = 128, height = 128): Node {
    const node = new Node('avatar');
    const sprite = node.addComponent(Sprite);
    sprite.sizeMode = 'raw';
    const texture = this.getAvatarRenderTexture(width, height);
    if (texture) sprite.spriteFrame = frameOf(texture);
    return node;
  }

  get #wanted(): sAvatar {
    return withOwnFace(this.context.structAvatar, this.context.whose);
  }

  /** What she wears at the moment, without parts that have not loaded. */
  get #worn(): sAvatar {
    return (this.#redraw.bEnabledPreload && this.#fitting.outfit) || this.#wanted;
  }

  #build(): void {
    this.#parts.build(this.#worn);
    this.#fitting.finish();
    this.#dance.wear(this.#parts.spines);
    this.refreshEffect();
    this.#moveAside();
    this.#mark3D();
    this.#showSign();
  }

  #buildSlot(type: CPartType, index = 0): void {
    this.#parts.buildSlot(this.#wanted, type, index);
    this.#dance.wear(this.#parts.spines);
    this.#moveAside();
    this.#mark3D();
  }

  #moveAside(): void {
    if (!this.bExtraPosEnabled) return;
    for (const id of this.context.structAvatar.getUsedPartIds(true)) this.updatePartExtraPos(id);
  }

  #mark3D(): void {
    if (this.context.bAvatar3D) Tools.changeNodeTo3D(this);
  }

  /** Shows the sign of loading while nothing of her can be seen yet. */
  #showSign(): void {
    const sign = this.nodeLoading;
    const bShown = this.#redraw.isPending && !this.#redraw.bRefreshedAll;
    if (!sign || sign.active === bShown) return;
    sign.active = bShown;
    sign.stopAllActions();
    sign.opacity = 0;
    if (bShown) sign.runAction(sequence(delay(SIGN_DELAY), fadeIn(0.2)));
  }
}
