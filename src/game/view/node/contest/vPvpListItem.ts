/*
 * Fills a card with a contestant's subject, name, portrait, score and outfit, and keeps the player
 * for the click. A click first tells the guide, then hands the player to the callback.
 */
import { mgrOfflinePvp } from '#game/manager/contest/mgrOfflinePvp';
import { isPlayer, type PvpData } from '#game/manager/contest/OfflineWeeklyRank';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { showHead } from './showHead';
import { showOutfit } from './showOutfit';

const BACKGROUNDS = 4;
const AVATAR_SCALE = 0.75;

/** A contestant on air, seen from outside. */
export class vPvpListItem extends withPrefab(ViewBase, 'node/vPvpListItem') {
  declare context: Context & { fOnClick: (player: PvpData) => void };
  static override waits = ['fillByPlayer'];

  playData: PvpData | null = null;

  fillByPlayer(player: PvpData): void {
    this.playData = player;
    // Drawn by lot at each fill, so the same contestant may get another background next time.
    this.spriteBg.loadSpriteFrame(`2d/ui/pvp_list/bg${Tools.random(BACKGROUNDS)}`);
    // The random subject goes to the label only; the player that fOnClick receives stays without
    // one.
    this.labelSubject.string = player.subject || mgrOfflinePvp.getRandomSubject();
    this.labelName.string = player.name;
    showHead(this.spriteHead, player.params.headIconIndex);
    this.labelAmount.string = `${player.score}`;
    // The name tells showOutfit() when a reused card has passed to another contestant, so that the
    // doll is redrawn even if the clothes are the same. The player's own entry has no owner name.
    showOutfit(this.nodeAvatar, player, AVATAR_SCALE, isPlayer(player) ? undefined : player.name);
  }

  onTouchButtonBox(event: TouchLike): void {
    if (!event.isClick() || !this.playData) return;
    this.sendMsg('MSG_GUIDE_POINT', { id: 'vPvpListItem.buttonBox.click' });
    this.context.fOnClick(this.playData);
  }
}
