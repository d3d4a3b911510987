/*
 * Plays the dressing room with random taps and then compares what is drawn, listed and scored with
 * the outfit itself. Each seed gives one run of six rounds with fifteen taps each. The checks come
 * after a round, once videos, dialogs and the mask are out of the way, since the views may lag
 * behind the outfit while an icon flies or a panel fades.
 */
import { expect, test } from 'vitest';
import { isInReach } from '#engine/input/reach';
import type { Node } from '#engine/scene/Node';
import { mgrAd } from '#game/manager/ad/mgrAd';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrCosmetic } from '#game/manager/dress/mgrCosmetic';
import { mgrStage } from '#game/manager/dress/mgrStage';
import { setAds } from '#harness/ads';
import { advance, dialogNamed, startGame, tap } from '#harness/game';
import { isOpen, randomChoices, until } from '#harness/player';

const STAGE = 9;

test.each([0, 1, 2])(
  'in whatever order she dresses, the doll, the list and the score follow her outfit (%i)',
  async (seed) => {
    const { chance, pick } = randomChoices(seed);
    await startGame();
    // Gives her a random share of the parts she lacks, so that owned and missing ones are both
    // likely to be listed.
    for (const id of Object.keys(mgrCfg.getDb('cosmetic_part_db')!))
      if (chance() < 0.4 && !mgrPlayer.getItemAmount(id)) mgrPlayer.addItemAmount(id, 1);
    mgrStage.beginStage(STAGE, { bRetry: true });
    await advance(5);
    const room = dialogNamed('vRoomDialog');
    const { listPart, listType, nodeAvatarArea, progressBarTarget, stage } = room;

    const tapSomething = async (): Promise<void> => {
      // The cells of the parts are entered twice, which makes each of them twice as likely to be
      // picked as a kind of clothes or the doll.
      const places: Node[] = [...listPart.cells, ...listPart.cells, ...listType.cells, nodeAvatarArea];
      const place = pick(places.filter((node) => node.activeInScene && isInReach(node)));
      if (place) await tap(place);
      // With a pause of 0 the next tap comes while the last one is still being handled.
      await advance(pick([0, 0.1, 0.5, 1]));
    };
    for (let round = 0; round < 6; round++) {
      setAds(pick(['quick', 'unwilling']));
      for (let i = 0; i < 15; i++) await tapSomething();
      await until(() => mgrDirector.isOnTop(room) && !mgrAd.isAwaitingVideo() && !room.nodeMask.active);
      await advance(1);

      const { structAvatar, trialingPartDict, viewAvatar } = room;
      const types = Object.keys(structAvatar.allParts).map(Number);
      // An empty slot may be given in different ways, so both sides turn falsy ids into undefined
      // before they are compared.
      const drawn = types.map((type) => viewAvatar.getPartByType(type)?.partId || undefined);
      expect(drawn).toEqual(types.map((type) => structAvatar.getPartId(type) || undefined));
      const worn = structAvatar.getUsedPartIds();
      // Whatever is worn has to be owned or lent for a video.
      expect(worn.filter((id) => !mgrPlayer.getItemAmount(id) && !trialingPartDict[id])).toEqual([]);
      const marked = listPart.cells.filter(({ item }) => item.spriteUsed.node.active);
      expect(marked.map(({ data }) => data!.id)).toEqual(
        listPart.cells.map(({ data }) => data!.id).filter((id) => worn.includes(id)),
      );
      const score = mgrCosmetic.calcPartsTotalScore(stage.gradeIds, worn);
      expect(progressBarTarget.progress).toBeCloseTo(score / stage.targetScore);
    }
    expect(isOpen('vRoomDialog')).toBe(true);
  },
);
