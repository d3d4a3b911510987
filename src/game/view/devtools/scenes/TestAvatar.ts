/*
 * Builds two avatars, 400 apart, from one part id each, and offers buttons that act on them.
 * Movements, pictures and bone tools use the first one, random dressing goes through the shared
 * `avatars` array, and the attachment tool reads from the first and writes to the second. What
 * concerns bones and attachments goes through `jointsOf`; where that yields null, those buttons do
 * nothing.
 */
import { Skeleton } from '#engine/animation/Skeleton';
import { Node } from '#engine/scene/Node';
import { Sprite } from '#engine/ui/Sprite';
import type { CPartType } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrRecordTex } from '#game/manager/core/mgrRecordTex';
import { sAvatar } from '#game/manager/dress/sAvatar';
import type { DebugMenuEntry } from '#game/view/dialog/dev/DebugMenu';
import type { vAvatar } from '#game/view/node/dress/vAvatar';
import { Tools } from '#zuframework/utils/Tools';
import { withPrefab } from '#zuframework/view/withPrefab';
import { addTools, PreviewScene } from './PreviewScene';

const RECORD = '______test_avatar_save';
const PICTURE_SIZE = 512;
const IDLE = 'mov_1';
/** No clothes of this type exist at present. */
const JOINTED = 24 as CPartType;
/**
 * The first is the slot an attachment is taken from, the second the slot that receives it. The
 * bone tools use the first as a bone name too.
 */
const JOINTED_SLOTS = ['24003-r', '24022-r'] as const;

/**
 * The skeleton sits on the part's second node. A missing part, node or spine ends the chain early
 * and gives null instead of throwing.
 */
const jointsOf = (avatar: vAvatar): Skeleton | null =>
  avatar.getPartByType(JOINTED)?.nodes[1]?.spine?.getComponent(Skeleton) ?? null;

/** Two dolls: their movements, their clothes, and pictures of them. */
export class TestAvatar extends withPrefab(PreviewScene, '_devtest/TestAvatar') {
  avatars: vAvatar[] = [];

  buildUi(): void {
    const a = this.#addAvatar(20001, -200);
    const b = this.#addAvatar(24022, 200);
    console.log(a.context.structAvatar.getUsedPartIds());
    // `mov_1` has its own button, as the others are followed by it: `mov3` passes `['mov_3',
    // 'mov_1']`.
    const others = [2, 3, 4, 5, 6, 7, 8];
    addTools(this, [
      ['mov1', () => a.playMovs([IDLE])],
      ...others.map((n): DebugMenuEntry => [`mov${n}`, () => a.playMovs([`mov_${n}`, IDLE])]),
      ['AvatarCapture', () => this.#capture(a)],
      ['randomPart', () => this.#dressRandomly()],
      ['changeAttachment', () => this.#changeAttachment(a, b)],
      ['boneAttach', () => this.#attachToBone(a)],
      ['boneChange', () => this.#moveBone(a)],
    ]);
  }

  #addAvatar(partId: number, x: number): vAvatar {
    const structAvatar = new sAvatar();
    structAvatar.fillByPartIds([partId], true);
    const avatar = mgrDirector.createView('vAvatar', { structAvatar })!;
    avatar.setPosition(x, -500);
    this.nodeContent.addChild(avatar);
    avatar.refreshAll();
    this.avatars.push(avatar);
    return avatar;
  }

  /** Once as she stands, and once as the save gives her back. */
  #capture(avatar: vAvatar): void {
    this.nodeContent.addChild(avatar.getAvatarTexture());
    const texture = avatar.getAvatarRenderTexture(PICTURE_SIZE, PICTURE_SIZE);
    // Without a render texture there is nothing to save, and just the live picture added above is
    // shown.
    if (!texture) return;
    const taken = Tools.getTextureDataByTexture(texture);
    console.log(taken);
    mgrRecordTex.setData(RECORD, { data: taken });
    // The sprite is built from what the record store returns and not from `taken`, so the pixel
    // format and the size have to survive the saving as well as the pixels.
    const { data } = mgrRecordTex.getData(RECORD);
    const picture = new Node('saved');
    const sprite = picture.addComponent(Sprite);
    sprite.sizeMode = 'raw';
    sprite.spriteFrame = Tools.createSpriteFrameByTextureData(
      data.texData,
      data.pixelFormat,
      data.texWidth,
      data.texHeight,
    );
    picture.y = -300;
    this.nodeContent.addChild(picture);
  }

  #dressRandomly(): void {
    for (const avatar of this.avatars) {
      // The outfit data changes first; the refresh after it brings the view in line.
      avatar.context.structAvatar._debugFillRandom();
      avatar.refreshAll();
    }
  }

  #changeAttachment(from: vAvatar, to: vAvatar): void {
    const [taken, changed] = JOINTED_SLOTS;
    const attachment = jointsOf(from)?.getAttachment(taken);
    // Either doll may lack the jointed part: without a source attachment the target keeps its own.
    if (attachment) jointsOf(to)?.setAttachment(changed, attachment);
  }

  #attachToBone(avatar: vAvatar): void {
    const bone = jointsOf(avatar)?.boneNode(JOINTED_SLOTS[0]);
    if (!bone) return;
    const coin = mgrDirector.createSpriteNode('2d/icon/gold');
    coin.scale = 2;
    coin.x = -200;
    bone.addChild(coin);
  }

  #moveBone(avatar: vAvatar): void {
    const bone = jointsOf(avatar)?.findBone(JOINTED_SLOTS[0]);
    // An absolute x and not an offset, so repeated presses do not add up.
    if (bone) bone.x = 200;
  }
}
