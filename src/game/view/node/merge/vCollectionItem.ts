/*
 * Shows a collection item with its text, its progress to the next level and, when enough pieces
 * are there, a pulsing button. The button and the card share one touch handler, which asks
 * mgrCollection whether the item can be raised, raises it or shows the reason against it, and then
 * calls refresh. refresh reads everything anew from the managers, so the view keeps no copy of
 * level or amount. The glow is borrowed and must be given back on destruction.
 */
import { pulse } from '#game/manager/core/effect/pulse';
import { type ItemId, mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrShader } from '#game/manager/core/mgrShader';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrCollection } from '#game/manager/merge/mgrCollection';
import { Borrowed } from '#game/view/node/core/Borrowed';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

const GLOW = '47_zhenpinscg_glow';
const GLOW_ORDER = 100;
const SOUND_RAISED = 107;

/** A collection item on its cushion: what it gives, how many pieces there are, and the button that raises it. */
export class vCollectionItem extends withPrefab(ViewBase, 'node/vCollectionItem', {
  CC_buttonLvup: 'onTouchButtonContent',
}) {
  declare context: Context & { collectionId: ItemId };
  static override waits = ['refresh'];

  /**
   * #celebrate looks up the statistics id here and relies on finding one, so a new collection that
   * can be raised needs an entry.
   */
  readonly collectionId2StaticsIdDict: Readonly<Record<string, number>> = {
    501: 7091,
    502: 7092,
    503: 7093,
    504: 7094,
    505: 7095,
    506: 7096,
  };

  readonly #borrowed = new Borrowed();
  /**
   * May stay null if the animation can't be borrowed, hence the checks wherever it is used.
   */
  #glow: AnimNode | null = null;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.setContentSize(this.nodeResource!.width, this.nodeResource!.height);
    // the button lies on the card, and a touch must not count for both
    this.buttonLvup.node.swallowsTouches = true;
    this.#glow = this.#borrowed.take('animNode', GLOW, this, GLOW_ORDER);
    this.#glow?.play();
    this.refresh();
  }

  refresh(): void {
    const { collectionId } = this.context;
    const row = mgrCollection.getCollectionCurrLvTempalte(collectionId);
    this.labelName.string = row?.name ?? '';
    this.labelDesc.string = row?.desc ?? '';
    if (row?.icon) this.spriteIcon.loadSpriteFrameAndKeepSize(row.icon);

    // No row for a next level means that the top is reached.
    const bTop = !mgrCollection.getCollectionNextLvTempalte(collectionId);
    // A missing cost or 0 counts as 1, which also keeps the division below from dividing by zero.
    const need = row?.upgradeCostItemAmount || 1;
    // Capped at the need: with 14 pieces and a need of 10 the label says 10/10 and the bar is
    // full; with 4 it says 4/10 at 0.4.
    const have = Math.min(need, mgrPlayer.getItemAmount(collectionId));
    this.progressBar.progress = bTop ? 1 : have / need;
    this.labelProgress.string = bTop ? '已满级' : `${have}/${need}`;

    const bActive = mgrCollection.getCollectionCurrLv(collectionId) > 0;
    this.labelLvup.string = bActive ? '升级' : '激活';
    // Equality is enough because have is capped; without the cap, surplus pieces would hide the
    // button.
    this.#showButton(!bTop && have === need);
    if (this.#glow) this.#glow.opacity = bActive ? 255 : 0;
    if (bActive) mgrShader.setNormal(this.spriteIcon);
    else mgrShader.setGray(this.spriteIcon);
  }

  #showButton(bShown: boolean): void {
    const { node } = this.buttonLvup;
    node.active = bShown;
    // refresh runs often, and without this each run would add another pulse to the one already
    // going.
    node.stopAllActions();
    if (bShown) node.runAction(pulse(0.3, 1.05, 0.9));
  }

  onTouchButtonContent(event: TouchLike): void {
    if (!event.isClick()) return;
    const { collectionId } = this.context;
    const { bCan, tipStr } = mgrCollection.canUpgrade(collectionId);
    if (!bCan) mgrTip.showMsgTip(tipStr!);
    else if (mgrCollection.upgrade(collectionId)) this.#celebrate();
    // Also after a refusal, so the card shows the present state in either case.
    this.refresh();
  }

  #celebrate(): void {
    const { collectionId } = this.context;
    // The level has been raised by now, so 1 means that this touch activated the item.
    const bActivated = mgrCollection.getCollectionCurrLv(collectionId) === 1;
    mgrSound.play(SOUND_RAISED);
    // The second argument tells the two events apart: 0 for an activation, 1 for an upgrade.
    mgrStatics.statisCommonEvent(this.collectionId2StaticsIdDict[collectionId]!, [bActivated ? 0 : 1]);
    mgrTip.showMsgTip(bActivated ? '激活成功' : '升级成功');
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#borrowed.giveAllBack();
  }
}
