/*
 * Supplies the made-up data of the simulated channel, from purchases to a ranking. Most of it is
 * constant, but jumpGames builds new entries at each call, so a bReceived mark stays within one
 * list.
 */
import type { JumpGame, PayPoint } from '#zusdk/core/ZuChannelInfo';

/** What can be bought, by pay id. */
export const PAY_POINTS: Record<string, PayPoint> = {
  1: { proName: '少量金币', price: '600', payCode: 1 },
  2: { proName: '大量金币', price: '1800', payCode: 1 },
};

/** What every code is worth. */
export const CDK_GOODS = [{ goodsid: 2, count: 100 }];

/**
 * Texts, because leading zeros and endings are part of the picture names: set 0 turns 04v2 into
 * 2d/promo/square/04v2.png.
 */
const JUMP_INDEXES = ['01', '02', '03', '04v2', '05', '06', '07', '08v3', '09', '10'];
const PICTURE_SETS = ['square', 'round'];

/** Other games to promote, in one of two sets of pictures. */
export const jumpGames = (pictureSet: number): JumpGame[] =>
  JUMP_INDEXES.map((index) => ({
    index,
    id: `game${index}_id`,
    url: `2d/promo/${PICTURE_SETS[pictureSet]}/${index}.png`,
    bReceived: false,
    rewards: [[1, 10]],
    appName: '应用名称',
  }));

export const NATIVE_AD = {
  title: '原生标题',
  desc: '原生内容',
  url: '2d/promo/ad/native.png',
  targetTitle: '跳转说明',
};

export const USER_INFO = { avatarUrl: '2d/head/head_1.png', gender: 1, nickName: '模拟用户' };

/**
 * Pictures run one ahead of the place, so place 1 shows head_2.png and head_1.png stays with
 * USER_INFO.
 */
const rankEntry = (place: number, score: number): string =>
  JSON.stringify({
    headUrl: `2d/head/head_${place + 1}.png`,
    nickName: `user_name_${place}`,
    userId: `userid_${place}`,
    score,
    videoId: `video_id_${place}`,
    selfFlag: false,
  });
export const RANK_LIST = { 1: rankEntry(1, 100), 2: rankEntry(2, 95) };
