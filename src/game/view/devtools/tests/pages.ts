import { openView } from '#game/testAccess';
import type { TestGroup } from '../vTestDialog';

const open = (name: string) => () => void openView(name);

/** Screens and pieces that can't be reached in the game. */
export default {
  title: '页面和小件',
  tests: {
    客服: open('vServiceDialog'),
    公告网页: open('vWebViewDialog'),
    全屏网页: open('vWebScene'),
    在线奖励: open('vHudOnlineRewardItem'),
    镜子等级: open('vMirrorLevelBar'),
  },
} satisfies TestGroup;
