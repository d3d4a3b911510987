/*
 * Shows four suit categories as buttons, with the percentage of parts owned in each, and the
 * player's part count. Loading fills the labels first and then flies the buttons in, while the
 * close button is still transparent. After `READY` seconds the dialog opens up: the close button
 * fades in, the mask goes, a voice plays and the guide hears of it. From then on a click leads to
 * the suit list, and `update` keeps the red dots current. A category's number is its button's
 * index plus one throughout.
 */
import { fadeIn } from '#engine/action';
import { Widget } from '#engine/ui/Widget';
import { Const } from '#game/Const';
import { mgrOfflineCollection } from '#game/manager/contest/mgrOfflineCollection';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import type { ScleableButton } from '#zuframework/component/ScleableButton';
import { Timer } from '#zuframework/utils/Timer';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import { goBack } from './goBack';

const NAME = 'vSubjectSuitDressCategoryDialog';
/** Parts that a player without any is said to have. */
const FIRST_SCORE = 10;
const SOUND_OPEN = 9;
const VOICE = { reward: 735, hello: 716 };
/** How far away the buttons start, in widths and heights of the screen, and the seconds until they do. */
const ARRIVALS = [
  { x: -1, y: 0.5, wait: 0 },
  { x: 1, y: 0.5, wait: 0 },
  { x: -1, y: -0.5, wait: 0.3 },
  { x: 1, y: -0.5, wait: 0.3 },
];
const READY = 0.6;

/** The album's covers: how much of each category is there. */
export class vSubjectSuitDressCategoryDialog extends withPrefab(DialogBase, `dialog/${NAME}`) {
  declare context: Context & { bFromHud?: boolean };
  /** What the red dots were last drawn for. */
  #dotsAge = '';

  get #buttons(): ScleableButton[] {
    return [this.buttonCategory1, this.buttonCategory2, this.buttonCategory3, this.buttonCategory4];
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    // they fly to their places on this screen
    Widget.updateTree(this);
    mgrStatics.statisCommonEvent(mgrStatics.ENTERED, [5]);
    mgrStatics.statisCommonEvent(100600);
    mgrStatics.tryStartStatisSuitDressCategorySysTime();
    // The index becomes the category number, so the order in `#buttons` decides which category a
    // button opens: the third one calls `openCategory(3)`.
    for (const [i, button] of this.#buttons.entries())
      button.registerOnTouchCallback((event) => event.isClick() && this.openCategory(i + 1));
    mgrSound.play(SOUND_OPEN);
    this.#showCollection();
    this.showProgress();
    this.registerListeners({
      MSG_PURSE_CHANGED: ({ itemId }) => {
        // A change of gold leaves the percentages as they are, so the walk over all suits is
        // skipped for it. `Number` lets an id that arrives as text compare as well.
        if (Number(itemId) !== Const.ITEM_ID_GOLD) this.showProgress();
      },
    });
    this.#flyIn();
  }

  /** How many parts the player has, and how many players have fewer. */
  #showCollection(): void {
    mgrOfflineCollection.updatePlayerCollection();
    const row = mgrOfflineCollection.getPlayerData();
    this.nodePartFlag.active = !!row;
    if (!row) return;
    // `||` also catches a stored score of 0, so such a player reads as having 10 parts.
    const score = row.score || FIRST_SCORE;
    const { MAX_PART_COUNT: all } = mgrOfflineCollection;
    // Worked out from the score alone: 150 of 400 parts gives floor(37.5) = 37. The cap keeps a
    // score above the total at 100.
    const share = Math.min(100, Math.floor((score / all) * 100));
    this.labelPlayerPartCount.string = `${score}/${all}`;
    this.labelPlayerPartTip.string = `超过${share}%的玩家`;
  }

  /** Counts parts, not complete suits. */
  showProgress(): void {
    const labels = [this.labelProgress1, this.labelProgress2, this.labelProgress3, this.labelProgress4];
    const suits = Object.values(mgrCfg.getDb('suit_db') ?? {});
    for (const [i, label] of labels.entries()) {
      let [owned, total] = [0, 0];
      // Categories in the table count from 1, the labels from 0.
      for (const { id } of suits.filter(({ category }) => category === i + 1)) {
        const [parts, of] = mgrPlayer.getCollectSuitProgress(id);
        owned += parts;
        total += of;
      }
      // Without any parts in the category `total` is 0 and the text is "0%"; dividing would give
      // NaN. Rounding down keeps 100% for complete categories: 199 of 200 still reads 99%.
      label.string = `${total && Math.floor((owned / total) * 100)}%`;
    }
  }

  #flyIn(): void {
    const { width, height } = mgrDirector;
    // Entry i belongs to button i, so both lists must keep the same length and order. On a screen
    // of 1000 by 600 the first button gets dx -1000 and dy 300 and starts at once, the third gets
    // dy -300 and waits 0.3 seconds.
    for (const [i, { x, y, wait }] of ARRIVALS.entries())
      mgrEffect.playComebackTogetherAction([this.#buttons[i]!.node], { dx: x * width, dy: y * height, wait });
    mgrEffect.playComebackTogetherAction([this.nodePartFlag], { dy: height / 2, wait: READY });
    // Stays invisible during the flight; `#open` fades it in.
    this.buttonClose.node.opacity = 0;
    Timer.callLater(READY, () => this.#open(), this);
  }

  #open(): void {
    this.buttonClose.node.runAction(fadeIn(0.3));
    this.nodeMask.active = false;
    mgrSound.play(mgrPlayer.hasSuitCanReward() ? VOICE.reward : VOICE.hello);
    const targets = [
      this.nodeCategoryGuide1,
      this.nodeCategoryGuide2,
      this.nodeCategoryGuide3,
      this.nodeCategoryGuide4,
    ];
    // The nodes are registered before the message below is sent, so a guide step that answers
    // `onLoadedInit` can already find them.
    for (const [i, node] of targets.entries())
      mgrGuide.registerGuideNode(`${NAME}.nodeCategoryGuide${i + 1}`, node);
    this.sendMsg('MSG_GUIDE_POINT', { id: `${NAME}.onLoadedInit` });
  }

  override update(): void {
    // The buttons come with the prefab, so there is nothing to put dots on before it has loaded.
    if (!this.isResourceLoaded()) return;
    // going through all suits takes time, and only a changed item or a claimed reward moves a dot
    const age = `${mgrPlayer.getItemChangedAge()}/${Object.keys(mgrPlayer.rewardedSuitIdDict).length}`;
    if (age === this.#dotsAge) return;
    this.#dotsAge = age;
    for (const [i, { node }] of this.#buttons.entries())
      mgrTip.setBadgeEnabled(node, mgrPlayer.hasSuitCanRewardByCategory(i + 1));
  }

  openCategory(category: number): void {
    // Category 3 is reported as 7043.
    mgrStatics.statisCommonEvent(7040 + category);
    this.sendMsg('MSG_GUIDE_POINT', { id: `${NAME}.buttonCategory${category}.click` });
    mgrDirector.warpDialogWithSmallEffect('vSubjectSuitDressDialog', { category });
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrStatics.tryEndStatisSuitDressCategorySysTime();
    if (this.context.bFromHud) mgrDirector.goHome();
    else goBack(this);
  }
}
