/*
 * Draws outfits straight from the part tables, without the avatar view. Each test hands show a
 * function that fills an empty avatar and returns the words for the title; show then creates the
 * nodes for the parts found in it. A tap destroys the layer and may call show again with the next
 * turn, which is the only state carried from one picture to the next.
 */
import { Color } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { sAvatar } from '#game/manager/dress/sAvatar';
import type { TestGroup } from '../vTestDialog';
import { LIGHT, openLayer } from './layer';

/**
 * Added to the order of an effect, so that it lies over parts whose own orders stay below this.
 */
const ABOVE_PARTS = 1000;

/** The parts of an outfit as their tables place them, with nothing else around; a tap takes the next one. */
const show = (title: string, dress: (avatar: sAvatar, turn: number) => string, turn = 0): void => {
  const { height } = mgrDirector;
  const layer = openLayer(LIGHT, (touch) => {
    // The layer is already gone here. With a height of 1000, a tap below 850 opens the next turn,
    // and one on the strip with the title just closes.
    if (touch.location.y < height * 0.85) show(title, dress, turn + 1);
  });

  const avatar = new sAvatar();
  const name = new Node('name');
  Object.assign(name.addComponent(Label), { font: 'title', fontSize: 30, color: '#8a3f6b' });
  // dress fills the avatar as well as naming it, so it must run before the part ids are read
  // below.
  name.getComponent(Label)!.string = `${title}：${dress(avatar, turn)}\n（点这里关闭）`;
  name.color = new Color(138, 63, 107);
  name.setPosition(0, height / 2 - 60);
  layer.addChild(name);

  const doll = new Node('doll');
  doll.setPosition(0, -height / 2 + 60);
  doll.setScale(0.92);
  layer.addChild(doll);
  for (const id of avatar.getUsedPartIds(true)) {
    const part = mgrCfg.get('cosmetic_part_db', id);
    // resources and typeData.orders run in parallel: resource i is drawn at order i.
    part.resources.forEach(([type, resId], i) => {
      doll.addChild(mgrCosmetic.createResNode(type, resId), part.typeData.orders[i]);
    });
    for (const effect of part.effectResources ?? []) {
      const node = mgrCosmetic.createResNode(effect.resType, effect.id);
      const { posX = 0, posY = 0, scaleX = 1, scaleY = 1, order = 0 } = effect;
      node.setPosition(posX, posY);
      node.setScale(scaleX, scaleY);
      doll.addChild(node, ABOVE_PARTS + order);
    }
  }
};

const wearRow = <T extends { name: string }>(
  avatar: sAvatar,
  rows: readonly T[],
  turn: number,
  ids: (row: T) => number[],
): string => {
  // Starts over after the last row: with 3 rows, turn 4 gives row 1. The rows must not be empty,
  // as turn % 0 is no index.
  const row = rows[turn % rows.length]!;
  avatar.fillByPartIds(ids(row));
  return row.name;
};

export default {
  title: '换装',
  tests: {
    随机换装: () =>
      show('随机', (avatar) => {
        avatar._debugFillRandom();
        mgrCosmetic.saveLastAvatar(avatar);
        return `${avatar.calcWeight()}`;
      }),
    现在的穿搭: () =>
      show('现在', (avatar) => {
        // Copies the saved outfit by way of its text, so the avatar being drawn stays show's own.
        avatar.fillBySerializeText(mgrCosmetic.getLastAvatar().serializeToText());
        return avatar.serializeToText();
      }),
    逐套看套装: () =>
      show('套装', (avatar, turn) =>
        wearRow(avatar, mgrCfg.getDbAndSortByField('suit_db', 'id'), turn, (suit) => suit.displayIds),
      ),
    有光效的部件: () =>
      show('光效', (avatar, turn) => {
        // Keeps the rows that have the field at all; an empty list of effects would pass too.
        const rows = mgrCfg
          .getDbAndSortByField('cosmetic_part_db', 'id')
          .filter(({ effectResources }) => effectResources);
        return wearRow(avatar, rows, turn, (part) => [part.id]);
      }),
  },
} satisfies TestGroup;
