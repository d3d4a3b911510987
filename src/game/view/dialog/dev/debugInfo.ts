/*
 * Collects the current state of several managers and constants as lines of text, one fact a line.
 * The values are read at each call, so a list has to call debugInfo() again after a change.
 */
import { Const } from '#game/Const';
import { mgrAlu } from '#game/manager/core/mgrAlu';
import { mgrCop } from '#game/manager/core/mgrCop';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrShop } from '#game/manager/shop/mgrShop';
import { zu } from '#zuframework/utils/zu';

/**
 * The brackets make an empty value visible, as in "uid = []".
 */
const line = (name: string, value: unknown): string => zu.format('%s = [%s]', name, value);

/**
 * Names of fields of Const, whose values are read by name; "as const" lets the compiler check that
 * they exist there.
 */
const SWITCHES = [
  'ANDROID_SWITCH_MORE_GAME',
  'ANDROID_SWITCH_ABOUT',
  'ANDROID_SWITCH_THIRD_EXIT',
  'ANDROID_SWITCH_MUSIC_ENABLED',
] as const;

/**
 * Both the patch info and its CONF may be absent. Each then gives a single line that says so, and
 * the rest of the list still follows.
 */
const patchLines = (): string[] => {
  const patch = Const.LOCAL_PATCH_INFO;
  if (!patch) return ['Const.LOCAL_PATCH_INFO未找到！'];
  // Seen as a plain record, so that fields can be read by name; one that is not there gives
  // undefined and still has its line.
  const conf = patch.CONF as Record<string, unknown> | undefined;
  const fields = ['B_DISABLE_DEVTEST_BUTTON', 'PUBLISH_CHANNEL'];
  return [
    line('[LOCAL_PATCH_INFO.CHANNEL]', patch.CHANNEL),
    ...(conf
      ? fields.map((name) => line(`[LOCAL_PATCH_INFO.CONF.${name}]`, conf[name]))
      : ['Const.LOCAL_PATCH_INFO.CONF未找到！']),
  ];
};

/** What a tester wants to know of the build, the player, the remote parameters and the shop. */
export const debugInfo = (): string[] => [
  '调试信息：',
  ...patchLines(),
  line('GAME_VERSION', Const.GAME_VERSION),
  line('uid', mgrPlayer.getUid()),
  line('mgrAlu.getCheckPayChannel', mgrAlu.getCheckPayChannel()),
  line('mgrAlu.getCheckPlatform', mgrAlu.getCheckPlatform()),
  ...SWITCHES.map((name) => line(name, Const[name])),
  line('sdcardPath', Const.sdcardPath),
  'cop:',
  ...Object.keys(mgrCop.getCops())
    .sort()
    .map((key) => line(`  [${key}]`, mgrCop.get(key))),
  line('banShopIds', Object.keys(mgrShop.banShopIds).join(',')),
  '',
  '补丁测试，已经更新到了v1_android_release_publish1的002版本',
];
