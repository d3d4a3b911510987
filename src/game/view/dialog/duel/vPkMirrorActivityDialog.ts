/*
 * Adds a season to the common duel lobby. The daily admissions decide what is drawn: while some
 * are left, a plain start; at none, the video with the diamond button beside it. The start button
 * acts on the same state, and the lobby is drawn again after a video has paid or the shop has
 * closed. A part picked at random fills the shop window and sets the suit that the shop opens
 * with.
 */
import { Const } from '#game/Const';
import { VideoOffer } from '#game/manager/ad/VideoOffer';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrDirector } from '#game/manager/core/mgrDirector';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrStatics } from '#game/manager/core/mgrStatics';
import { mgrTip } from '#game/manager/core/mgrTip';
import { mgrPkMirror, pkMirrorActivityAdEventIds } from '#game/manager/duel/mgrPkMirror';
import { Tools, type TouchLike } from '#zuframework/utils/Tools';
import { withPrefab } from '#zuframework/view/withPrefab';
import { DuelLobby } from './lobby/DuelLobby';

/** Each visit shows one of them in the shop window. */
const SHOWN_PARTS = ['icon_part02', 'icon_part03', 'icon_part04', 'icon_part05'];

/** The lobby of a season: duels for a daily admission, for a video or for diamonds. */
export class vPkMirrorActivityDialog extends withPrefab(DuelLobby, 'dialog/vPkMirrorActivityDialog') {
  readonly NATIVE_AD_NAME = 'native_pkmirror_activity_dialog';
  readonly rmbCust = 150;
  bPkMirrorActivityOpen = false;
  /**
   * Null until a picture with a row in the exchange table has been shown. A later picture without
   * one leaves the earlier suit in place.
   */
  curShowSuitId: number | null = null;

  readonly #video = this.addComponent(VideoOffer, (video) => {
    video.adEventId = pkMirrorActivityAdEventIds.FREE_ADMISSION;
    video.pay = () => mgrPkMirror.addDailyAdmissionAmount(true);
    // Draws the lobby again, so that the new admission takes the place of the video offer.
    video.onPaid = () => this.fill();
  });

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // The mark is a node of the prefab, so it can be handed over only after loading, not where the
    // component is added.
    this.#video.look = { mark: this.spriteAdButtonFlag.node };
    this.bPkMirrorActivityOpen = mgrPkMirror.isPkMirrorActivityOpen();
    this.enter();
    mgrStatics.statisCommonEvent(7501);
    if (this.nodeAdButtonFlag.active) this.#video.report();
  }

  protected override fillProgress(): void {
    this.showProgress(mgrPkMirror.getCurLevelStarProcessNum());
    this.#showSeason();
  }

  protected override registerGuideNodes(): void {
    const { node } = this.buttonActivityPartShow;
    // The key carries the name vPkMirrorDialog, not that of this class, so a guide has to ask for
    // it under that name.
    mgrGuide.registerGuideNode('vPkMirrorDialog.buttonActivityPartShow', node);
  }

  #showSeason(): void {
    this.nodeAdmission.active = this.nodeActivityPartShow.active = true;
    const admissions = mgrPkMirror.getDailyAdmissionAmount();
    this.labelAdmission.string = `免费次数：${admissions}次`;
    this.labelRmbCust.string = `${this.rmbCust}`;
    // The ticket gives way to the video and diamond buttons, never standing beside them. With 1
    // admission the ticket shows; with 0 and a video to offer, both buttons do.
    const bVideo = this.#video.show(admissions <= 0);
    this.nodeAdButtonFlag.active = bVideo;
    this.buttonStartRmb.node.active = bVideo;
    this.nodeTicket.active = !bVideo;
    this.labelButtonStart.string = bVideo ? '免费竞演' : '竞演pk';
    const currency = mgrPlayer.getItemAmount(Const.ITEM_ID_PKMIRROR_ACTIVITY_CURRENCY);
    this.labelCurrency.string = mgrPlayer.getFineAmountStr(currency);
    this.#dressWindow();
  }

  #dressWindow(): void {
    const picture = `2d/ui/pkmirror_activity/${Tools.randomGotOneArrayData(SHOWN_PARTS)}`;
    this.spriteActivityPart.loadSpriteFrameAndKeepSize(picture);
    const rows = Object.values(mgrCfg.getDb('suit_part_activity_exchange_db') ?? {});
    // Rows belong to the picture when their conciseIcon is the same path. Several may share it,
    // and the window then shows the lowest price: 55 for rows at 80 and 55.
    const parts = rows.filter(({ conciseIcon }) => conciseIcon === picture);
    // Without a row the old price and suit stay, as the minimum of an empty list would be Infinity
    // and there would be no first row to read.
    if (!parts.length) return;
    this.labelActivityPartPrice.string = `${Math.min(...parts.map(({ currencyAmount }) => currencyAmount))}`;
    this.curShowSuitId = parts[0]!.suitId;
  }

  // ---- buttons ----

  override onTouchButtonStart(event: TouchLike): void {
    // A click leads to the opponent if an admission is left or the season is not open. Otherwise
    // it asks for the video on offer, or just shows a tip when there is none.
    if (!event.isClick()) return;
    // the admission is used when the duel ends
    if (!this.bPkMirrorActivityOpen || mgrPkMirror.getDailyAdmissionAmount() > 0) this.meetOpponent();
    else if (this.nodeAdButtonFlag.active) this.#video.ask();
    else mgrTip.showMsgTip('入场次数不足了哦~');
  }

  onTouchButtonStartRmb(event: TouchLike): void {
    if (!event.isClick()) return;
    if (mgrPlayer.getItemAmount(Const.ITEM_ID_RMB) < this.rmbCust) {
      mgrTip.showMsgTip('钻石不足。');
      return;
    }
    // No diamonds are taken here. The price travels on in the context, and submit hands the room's
    // rmbCustAmount to recordDuel once the duel is over.
    mgrDirector.warpDialogWithSmallEffect('vPkMirrorPreviewDialog', {
      bImmediately: true,
      rmbCustAmount: this.rmbCust,
    });
  }

  onTouchButtonActivityPartShow(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrDirector.warpDialogWithSmallEffect('vSubjectSuitDressExchangeDialog', {
      suitId: this.curShowSuitId,
      // The shop may have changed the currency, so the season's part is drawn again, with a new
      // pick for the window. The lobby itself may be gone by then, hence the check.
      fOnDialogClose: () => {
        if (this.isValid) this.#showSeason();
      },
    });
  }
}
