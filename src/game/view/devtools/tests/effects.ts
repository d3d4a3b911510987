/*
 * Plays pooled effects over the list of tests. The makers below return functions, so a node is
 * taken from the pool at the tap; show puts it on the canvas, or on a given parent, and returns it
 * to the pool when its time is up.
 */
import type { Node } from '#engine/scene/Node';
import { world } from '#engine/scene/world';
import { Const } from '#game/Const';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPool } from '#game/manager/core/mgrPool';
import { Timer } from '#zuframework/utils/Timer';
import type { TestGroup } from '../vTestDialog';

const SHOW_TIME = 5;
const MODEL_SHOW_TIME = 10;

/** Shows a node above the list for some seconds, then gives it back to the pool. */
const show = (node: Node | null, seconds = SHOW_TIME, parent = mgrDirector.getRunningSceneCanvas()): void => {
  // The pool may have nothing to give; the test then does nothing.
  if (!node) return;
  parent.addChild(node, Const.GLOBAL_ORDER_TIP);
  Timer.callLater(seconds, () => {
    // many end by themselves
    if (!node.isValid) return;
    // Taken off its parent first, so that the pool never holds a node that is still on screen.
    node.removeFromParent();
    mgrPool.put(node);
  });
};

const particle = (id: string) => (): void => show(mgrPool.get('particle', id));

const animNode = (id: string) => (): void => {
  const node = mgrPool.get('animNode', id);
  node?.play();
  show(node);
};

export default {
  title: '特效',
  tests: {
    星星爆开: particle('result_bao1'),
    爱心爆开: particle('result_bao2'),
    彩纸: particle('bao_2'),
    星星喷泉: particle('js_xingxing'),
    闪光一: particle('47_star_loop_01'),
    闪光二: particle('47_star_loop_02'),
    星星上升: particle('47_star_loop_03'),
    奖励发光: particle('47_star_loop_05'),
    恭喜获得: animNode('47_gongxihuode'),
    点击: animNode('47_dianji'),
    引导小手: () => show(mgrPool.get('spine', 'guide_click')),
    咕咕跳一下再说话: () => {
      const gugu = mgrPool.get('spine', 'ui_xinshoutuji');
      gugu?.play(['mov_2', 'mov_1']);
      show(gugu);
    },
    '咕咕上台（关闭后看）': () => {
      const gugu = mgrPool.get('anim3D', 'gugu');
      gugu?.play(['mov_2', 'mov_2', 'mov_1']);
      gugu?.setPosition(-190, -340);
      const stage = world.scene!.find('Stage3DRoot/Stage3DRootContent')!;
      // the room is painted over all models
      const room = stage.getChildByName('CC_nodeHudMap')!;
      // Hidden for as long as the model is shown: both timers run for MODEL_SHOW_TIME, and the
      // room comes back even if the pool gave no model.
      room.active = false;
      Timer.callLater(MODEL_SHOW_TIME, () => {
        room.active = true;
      });
      // The stage is the parent here, since a 3D model belongs among the others and not on the
      // canvas.
      show(gugu, MODEL_SHOW_TIME, stage);
    },
  },
} satisfies TestGroup;
