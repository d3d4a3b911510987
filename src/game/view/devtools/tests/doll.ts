/*
 * Tries out the dressed figure, both the one standing on the main screen and new ones built on a
 * layer. Tests for the former go through girl, which closes the list and looks her up afresh at
 * the tap, so no reference is kept between tests. The grid makes ten figures of its own and leaves
 * her alone.
 */
import { Node } from '#engine/scene/Node';
import { Layout } from '#engine/ui/Layout';
import { ScrollView } from '#engine/ui/ScrollView';
import { Const } from '#game/Const';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { sAvatar } from '#game/manager/dress/sAvatar';
import { vAvatar } from '#game/view/node/dress/vAvatar';
import type { MovKey } from '#zuframework/view/node/Spine';
import type { TestGroup } from '../vTestDialog';
import { closeTestPanel, LIGHT, openLayer } from './layer';

const IDLE = 'mov_1';
const COLUMNS = 2;
const CELL = { width: 270, height: 400 };

/** The girl on the main screen's stage, with nothing in front of her. */
const girl = (): vAvatar => {
  closeTestPanel();
  const place = Const.globalStageContent3D!.getChildByName('CC_nodeAvatar3D')!;
  return [...place.descendants()].find((node): node is vAvatar => node instanceof vAvatar)!;
};

const dressAtRandom = (): void => {
  const her = girl();
  // Fills her own structAvatar in place; the same object is then saved, and the command makes the
  // view follow it.
  her.context.structAvatar._debugFillRandom();
  mgrCosmetic.saveLastAvatar(her.context.structAvatar);
  her.onCmd('CMD_AVATAR_PART_REPLACE', { completedMovArr: ['mov_8', IDLE] });
};

/**
 * play('mov_2') in the table below runs at import, so the lookup has to wait inside the returned
 * function until the tap.
 */
const play = (mov: MovKey) => () => girl().playMovs([mov, IDLE], () => console.log(`${mov} is over`));

const tenInAGrid = (): void => {
  const layer = openLayer(LIGHT);
  const list = new Node('list');
  list.setContentSize(COLUMNS * CELL.width, layer.height);
  layer.addChild(list);
  const content = new Node('content');
  content.setAnchorPoint(0.5, 1);
  // Height 0 is only a start: ten cells in two columns make five rows, and the anchor at the top
  // lets the layout grow them downwards from the list's upper edge.
  content.setContentSize(list.width, 0);
  content.setPosition(0, list.height / 2);
  Object.assign(content.addComponent(Layout), {
    direction: 'grid',
    columns: COLUMNS,
    resizeContainer: true,
  });
  list.addChild(content);
  for (let i = 0; i < 10; i++) {
    const cell = new Node('cell');
    cell.setContentSize(CELL.width, CELL.height);
    const structAvatar = new sAvatar();
    structAvatar._debugFillRandom();
    const doll = vAvatar.with({ structAvatar });
    // 10 above the lower edge of the cell: -400 / 2 + 10 = -190.
    doll.setPosition(0, -CELL.height / 2 + 10);
    doll.setScale(0.42);
    cell.addChild(doll);
    content.addChild(cell);
    doll.refreshAll();
  }
  list.addComponent(ScrollView).content = content;
};

const photo = (): void => {
  const her = girl();
  const layer = openLayer(LIGHT);
  layer.addChild(her.getAvatarTexture(600, 900));
};

export default {
  title: '小汐',
  tests: {
    随机换一身: dressAtRandom,
    跳舞一: play('mov_2'),
    跳舞二: play('mov_3'),
    跳舞三: play('mov_4'),
    跳舞四: play('mov_5'),
    难过: play('mov_6'),
    打招呼: play('mov_7'),
    开心: play('mov_8'),
    拍张照片: photo,
    十个小汐: tenInAGrid,
  },
} satisfies TestGroup;
