import { Const } from '#game/Const';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrCfg, type Row } from '#game/manager/core/mgrCfg';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrMainQuestTask } from '#game/manager/quest/mgrMainQuestTask';
import { mgrShop } from '#game/manager/shop/mgrShop';
import type { vAvatar } from '#game/view/node/dress/vAvatar';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { withPrefab } from '#zuframework/view/withPrefab';

interface PickerContext extends Context {
  /** This doll stands in the dialog while it is open. */
  viewAvatar?: vAvatar;
  /**
   * Called once with the text, just before the dialog closes; the text is empty if the line has no
   * row.
   */
  fOnSelectTalk?: (text: string) => void;
}

const SOUND_OPEN = 1503;
const AVATAR_SCALE = 0.8;
/** The price of the first line where there is no video, in minutes of income. */
const GOLD_MINUTES = 5;
const ITEM_LINE = 1;
const REASON = '周赛宣言';

type Line = 1 | 2 | 3;

/**
 * Lets the player pick what she says on air: a line for a video, one for an item, or a free one. One of them must be
 * picked.
 */
export class vPvpSelectShowTalkDialog extends withPrefab(DialogBase, 'dialog/vPvpSelectShowTalkDialog') {
  declare context: PickerContext;
  /**
   * Stands above #video because fields are initialised in order, and the set-up of #video reads
   * it.
   */
  readonly VIDEO_UNLOCK = 'video_pvp_result_select_show_talk';

  /** A video was available when the dialog opened. */
  bAdValid = false;
  /**
   * Worked out on opening and charged as it is, so the player pays the price that the label shows.
   */
  amountTalk1Price = 0;
  #talks: Record<Line, Row<'pvp_offline_show_talk_db'> | null> = { 1: null, 2: null, 3: null };
  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = this.VIDEO_UNLOCK;
    video.onPaid = () => this.#select(1);
  });

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    mgrSound.play(SOUND_OPEN);
    this.#video.look = { mark: this.spriteAdFlag1.node };
    this.bAdValid = this.#video.show();
    this.nodeAdFlag1.active = this.bAdValid;
    if (this.bAdValid) this.#video.report();
    this.nodeTalk1Price.opacity = this.bAdValid ? 0 : 255;
    // An income of 2.505 gives 60 * 2.505 * 5 = 751.5, rounded down to 751.
    this.amountTalk1Price = Math.floor(60 * mgrPlayer.getBascRewardGold() * GOLD_MINUTES);
    this.labelTalk1Price.string = mgrPlayer.getFineAmountStr(this.amountTalk1Price);
    this.#drawTalks();
    this.nodeAvatar.scale = AVATAR_SCALE;
    if (this.context.viewAvatar) this.nodeAvatar.addChild(this.context.viewAvatar);
    this.nodeMask.active = false;
    // Registered before the guide point is sent, so that a guide step set off by it can find the
    // button.
    mgrGuide.registerGuideNode('vPvpSelectShowTalkDialog.buttonTalk3', this.nodeGuideTalk3);
    this.#guidePoint('guideSelectShowTalk');
  }

  #guidePoint(step: string): void {
    this.sendMsg('MSG_GUIDE_POINT', { id: `vPvpSelectShowTalkDialog.${step}` });
  }

  #drawTalks(): void {
    const rows = mgrCfg.getDbAndSortByField('pvp_offline_show_talk_db', 'id');
    // The type sorts the rows: none or 0 is free, 1 costs an item, and anything else is for a
    // video.
    const free = rows.filter(({ type }) => !type);
    const forItems = rows.filter(({ type }) => type === ITEM_LINE);
    const forVideo = rows.filter(({ type }) => type && type !== ITEM_LINE);
    const draw = (list: Row<'pvp_offline_show_talk_db'>[]) => Tools.randomGotOneArrayData(list) ?? null;
    this.#talks = { 1: draw(this.bAdValid ? forVideo : free), 2: draw(forItems), 3: draw(free) };
    for (const n of [1, 2, 3] as const) this[`labelTalk${n}`].string = this.#talks[n]?.content || '';
    const item = this.#talks[2];
    // With no row for an item the button is hidden, which is why onTouchButtonTalk2 can count on
    // #talks[2].
    this.buttonTalk2.node.active = !!item;
    if (!item) return;
    this.spriteTalk2PriceUnit.loadSpriteFrameAndKeepSize(mgrPlayer.getIcon(item.costItemId));
    this.labelTalk2Price.string = `${item.costItemAmount}`;
  }

  #select(line: Line): void {
    // A video that pays late, or another tap, must not report a second line while the dialog
    // closes.
    if (this.bClosing) return;
    this.context.fOnSelectTalk?.(this.#talks[line]?.content || '');
    this.closeDialog(true);
  }

  /** Counts the choice, even if it can't be paid. */
  #count(line: Line): void {
    mgrMainQuestTask.addPvpListEndCount();
    mgrStatics.statisCommonEvent(7010 + line);
    mgrStatics.statisCommonEvent(100307, [line]);
  }

  onTouchButtonTalk1(event: TouchLike): void {
    if (!event.isClick()) return;
    this.#count(1);
    // Only asks here; the line is selected in onPaid, once the video has paid.
    if (this.bAdValid) this.#video.ask();
    else if (mgrShop.tryCostByItems([[Const.ITEM_ID_GOLD, this.amountTalk1Price]], REASON)) this.#select(1);
  }

  onTouchButtonTalk2(event: TouchLike): void {
    if (!event.isClick()) return;
    this.#count(2);
    const { costItemId, costItemAmount } = this.#talks[2]!;
    if (mgrShop.tryCostByItems([[costItemId, costItemAmount]], REASON)) this.#select(2);
  }

  onTouchButtonTalk3(event: TouchLike): void {
    if (!event.isClick()) return;
    this.#count(3);
    this.#guidePoint('buttonTalk3.click');
    this.#select(3);
  }
}
