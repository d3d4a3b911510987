/*
 * Plays the scene for a part that a merge has just produced. Loading chooses the close button,
 * borrows the card's animation and fills in name, level and icon. Once the dialog is open, the
 * card flies from its cell to the middle, and a chain of delayed steps opens it, lights it up and
 * shows the buttons. The flight in stores the cell's place and scale, and the flight back reads
 * them. A tap on the other close button or a rewarded share closes the dialog without that flight.
 */
import {
  call,
  delay,
  fadeIn,
  fadeOut,
  fadeTo,
  moveBy,
  moveTo,
  parallel,
  scaleTo,
  sequence,
} from '#engine/action';
import type { Point } from '#engine/math';
import { Node } from '#engine/scene/Node';
import { mgrCfg } from '#game/manager/core/mgrCfg';
import { mgrEffect } from '#game/manager/core/mgrEffect';
import { mgrGuide } from '#game/manager/core/mgrGuide';
import { mgrPlayer } from '#game/manager/core/mgrPlayer';
import { mgrSound } from '#game/manager/core/mgrSound';
import { isRewarded, type ShareResult } from '#game/manager/core/player/sharing';
import { mgrMerge } from '#game/manager/merge/mgrMerge';
import { Borrowed } from '#game/view/node/core/Borrowed';
import { showLevel } from '#game/view/node/core/vLevelBar';
import type { TouchLike } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import type { Spine } from '#zuframework/view/node/Spine';
import { withPrefab } from '#zuframework/view/withPrefab';
import { canSharePicture, isSharePaid, sharePicture } from '../ad/shareGame';

interface GotMergedItemContext extends Context {
  itemId: number;
  /** The cell that the card comes from and returns to. */
  startWorldPos?: Point | null;
  fOnStartEffect?: () => void;
}

const PLACE = '合成获得新部件界面';
const SOUND_NEW_PART = 103;
/**
 * The limit is included: a part of level 4 can be shared, one of level 3 can't.
 */
const LEAST_LEVEL_TO_SHARE = 4;
/** The card's width while it lies on its cell. */
const CELL_WIDTH = 80;
const FLY_TIME = 0.8;
const REST = 0.3;
const BACK_TIME = 0.6;
const RISE = 120;
const STEP = 0.3;
const SHADE_TIME = 0.3;

/** A new part from a merge board: its card flies out of the cell, opens, and flies back. */
export class vGotMergedItemDialog extends withPrefab(DialogBase, 'dialog/vGotMergedItemDialog', {
  CC_buttonClose: 'onTouchButtonFlyBack',
  CC_buttonCloseCha: 'onTouchButtonClose',
}) {
  declare context: GotMergedItemContext;

  /**
   * Stays null until the resources are loaded, and the borrowing may yield nothing, so each use
   * goes through `?.`.
   */
  #card: Spine | null = null;
  readonly #borrowed = new Borrowed();
  /**
   * Place and scale of the card on its cell, in the coordinates of the content's parent. #flyIn
   * sets it before any button appears.
   */
  #start = { x: 0, y: 0, scale: 1 };

  /** Opens without the usual movement, since the card itself flies out of its cell. */
  override openDialog(): void {
    super.openDialog(true);
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fillCanvas();
    this.#offerShare();
    this.#card = this.#borrowed.take('spine', 'ui_merge_card', this.nodeSpinePartBg);
    this.#card?.play('mov_1');
    this.#fill();
    mgrSound.play(SOUND_NEW_PART);
    this.context.fOnStartEffect?.();
    this.nodeContent.opacity = 255;
    this.nodeMask.active = false;
    this.registerListeners({ MSG_SDK_SHARE_RESULT: this.onMsgShareResult });
  }

  override onOpenDialogCompleted(): void {
    super.onOpenDialogCompleted();
    if (this.layerShadow) {
      // The opening skips the usual movement, so the shade is brought in here, from nothing to its
      // normal opacity.
      this.layerShadow.opacity = 0;
      this.layerShadow.runAction(fadeTo(SHADE_TIME, this.getShadowOpacity()));
    }
    mgrGuide.registerGuideNode('vGotMergedItemDialog.nodeGuide', this.nodeGuide);
    this.sendMsg('MSG_GUIDE_POINT', { id: 'vGotMergedItemDialog.onOpenDialogCompleted' });
    const { startWorldPos } = this.context;
    // Without a start position there is no flight at all, and the dialog closes at once.
    if (startWorldPos) this.#flyIn(startWorldPos);
    else this.closeDialog();
  }

  override onDestroy(): void {
    // The borrowed nodes hang below this dialog's own nodes, so they are returned before the base
    // class does its part.
    this.#borrowed.giveAllBack();
    super.onDestroy();
  }

  #fill(): void {
    const { itemId } = this.context;
    const item = mgrCfg.get('item_template_db', itemId);
    if (item?.icon) this.spriteIcon.loadSpriteFrameAndKeepSize(item.icon);
    this.labelName.string = item?.name ?? '';
    // A level of 0 or none from the merge manager falls back to the item's own level, and then to
    // 0.
    this.labelLevel.string = `${mgrMerge.getPartLevel(itemId) || item?.level || 0}`;
    showLevel(this.nodeLevel, itemId);
    // The glow gets a node of its own at the icon's position. Its order of -1 puts it behind the
    // siblings that have a higher one.
    const glow = new Node('glow');
    glow.setPosition(this.spriteIcon.node.x, this.spriteIcon.node.y);
    this.nodePartContent.addChild(glow, -1);
    this.#borrowed.take('animNode', '47_wupin_guang', glow)?.play();
    // The item counts as displayed from here on, even if the dialog then closes without a flight.
    mgrPlayer.markDisplayedGotItem(itemId);
  }

  // ---- the flights ----

  #flyIn({ x, y }: Point): void {
    const { nodeContent: card } = this;
    // Has to be read before the card is put on its cell, as the flight ends here.
    const home = { x: card.x, y: card.y };
    const cell = card.parent!.toLocal({ x, y });
    // Shrinks the card to the width of a cell: a background 400 wide would give 80 / 400 = 0.2.
    this.#start = { x: cell.x, y: cell.y, scale: CELL_WIDTH / this.nodePartBg.width };
    card.setPosition(cell.x, cell.y);
    card.scale = this.#start.scale;
    // The card opens after 0.8 + 0.3 = 1.1 s, shines at 1.4 s, and the buttons begin to appear at
    // 1.7 s.
    card.runAction(
      sequence(
        parallel(moveTo(FLY_TIME, home), scaleTo(FLY_TIME, 1)),
        delay(REST),
        call(() => this.#open()),
        delay(STEP),
        call(() => this.#shine()),
        delay(STEP),
        call(() => this.#showButtons()),
      ),
    );
  }

  #open(): void {
    const { nodeGotTitle: title, nodeItemName: name, nodePictureLight: light } = this;
    // Builds a new action at each call, since three nodes rise at the same time.
    const rise = () => moveBy(STEP, { x: 0, y: RISE });
    this.nodeNight.runAction(fadeIn(STEP));
    this.nodeLabelLevel.active = false;
    title.active = name.active = light.active = true;
    // The rise takes 0.3 s, while the swell to 1.2 and back takes 0.6 s.
    title.runAction(parallel(rise(), sequence(scaleTo(STEP, 1.2), scaleTo(STEP, 1))));
    name.runAction(rise());
    this.nodePartContent.runAction(rise());
    this.nodePartBg.opacity = 0;
    this.nodeSpinePartBg.opacity = 255;
    this.#card?.play(['mov_2', 'mov_3']);
    light.opacity = 0;
    // Only the height starts at zero, so the light unfolds vertically.
    light.scaleY = 0;
    light.runAction(parallel(fadeIn(0.1), scaleTo(STEP, 1)));
  }

  #shine(): void {
    this.nodeShine.active = true;
    this.#borrowed.take('particle', '47_star_loop_05', this.nodeShine);
    mgrEffect.rotateForever(this.nodeShine, 6, 180);
    this.nodeItemName.runAction(fadeIn(STEP));
  }

  #showButtons(): void {
    this.nodeClose.active = true;
    this.nodeClose.runAction(fadeIn(STEP));
  }

  onTouchButtonFlyBack(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    const { x, y, scale } = this.#start;
    this.nodeShine.active = this.nodeItemName.active = this.nodeClose.active = false;
    this.nodeNight.runAction(fadeOut(STEP));
    this.#card?.play(['mov_4', 'mov_1']);
    this.nodePictureLight.runAction(parallel(fadeOut(0.1), scaleTo(0.2, 0)));
    // Undoes the rise from #open, so that the content sits in the card as before when it reaches
    // the cell.
    this.nodePartContent.runAction(moveBy(STEP, { x: 0, y: -RISE }));
    // Waits 0.8 s for the card to shut and then flies for 0.6 s, so the dialog closes 1.4 s after
    // the tap.
    this.nodeContent.runAction(
      sequence(
        delay(STEP + 0.5),
        call(() => {
          this.nodeGotTitle.active = false;
        }),
        parallel(moveTo(BACK_TIME, { x, y }), scaleTo(BACK_TIME, scale)),
        call(() => this.closeDialog(true)),
      ),
    );
  }

  // ---- the share ----

  #offerShare(): void {
    // A part without a known level counts as 0 and is not offered for sharing.
    const bOffered =
      canSharePicture() && (mgrMerge.getPartLevel(this.context.itemId) ?? 0) >= LEAST_LEVEL_TO_SHARE;
    // Exactly one of the two close buttons is active. The one beside the share closes directly,
    // the other sends the card back to its cell.
    this.nodeShare.active = this.buttonCloseCha.node.active = bOffered;
    this.buttonClose.node.active = !bOffered;
    this.nodeShareRewardTips.active = isSharePaid(false);
    // Shows the first reward alone and needs the list to have at least one entry.
    this.labelShareRewardNum.string = `${mgrPlayer.getShareRewardItems()[0]!.amount}`;
  }

  onTouchButtonShare(event: TouchLike): void {
    // Starts the share and nothing more; the outcome arrives later as MSG_SDK_SHARE_RESULT.
    if (event.isClick()) sharePicture(PLACE);
  }

  /** Closes the card, as the reward for the share waits behind it. */
  onMsgShareResult({ bSuccessful, userData }: ShareResult): void {
    if (bSuccessful && isRewarded(userData)) this.closeDialog(true);
  }
}
