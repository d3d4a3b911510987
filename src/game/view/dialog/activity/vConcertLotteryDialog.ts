import { Sprite } from '../../../../engine/ui/Sprite';
import type { TouchLike } from '../../../../zuframework/utils/Tools';
import { withPrefab } from '../../../../zuframework/view/withPrefab';
import { mgrCfg, type Row } from '../../../manager/core/mgrCfg';
import { type ItemId, mgrPlayer } from '../../../manager/core/mgrPlayer';
import { mgrStatics } from '../../../manager/core/mgrStatics';
import { mgrTip } from '../../../manager/core/mgrTip';
import { grantItems } from '../../../manager/core/player/grantItems';
import { mgrLotteryQuest } from '../../../manager/quest/mgrLotteryQuest';
import { isOwnedPart, vConcertLotteryItem } from '../../node/activity/vConcertLotteryItem';
import { WheelDialogBase } from '../quest/WheelDialogBase';

const WHEEL = 102009;
const DRAW = 7406;

type Prize = [itemId: ItemId, amount: number];

/** `repeatPartExchangeReward`: for clothes that the player has. */
type ConcertWheelRow = Row<'concert_lottery_db'>;

/** The last thing of a concert. Once the prize was seen, `fOnCloseCallBack` of the context begins a new one. */
export class vConcertLotteryDialog extends withPrefab(WheelDialogBase, 'dialog/vConcertLotteryDialog', {
  CC_spriteNpc: Sprite,
}) {
  protected override readLotteryDatas(): ConcertWheelRow[] {
    return mgrCfg.getDbAndSortByField('concert_lottery_db', 'id');
  }

  protected override createCell(index: number): vConcertLotteryItem {
    return new vConcertLotteryItem({ index });
  }

  get #row(): ConcertWheelRow | undefined {
    return this.lotteryData as ConcertWheelRow | undefined;
  }

  override refreshSuit(): void {
    super.refreshSuit();
    if (this.#row) this.spriteNpc.loadSpriteFrameAndKeepSize(this.#row.npcTexture);
  }

  onTouchButtonStart(event: TouchLike): void {
    if (!event.isClick()) return;
    mgrStatics.statisCommonEvent(WHEEL, [1]);
    if (!this.isReady()) return;
    const { id } = mgrPlayer.tryRandomLottery(this.#row!.id);
    if (!this.#row!.rewards[id]) return;
    mgrStatics.statisCommonEvent(DRAW);
    this.doLottery(id);
  }

  protected override pay(itemId: ItemId, amount: number): void {
    this.#grant([itemId, amount]);
    mgrLotteryQuest.setActivityNum(-mgrLotteryQuest.showActivityNum);
  }

  #grant([itemId, amount]: Prize): void {
    const onEnd = this.context.fOnCloseCallBack;
    if (!isOwnedPart(itemId)) {
      grantItems([{ itemId, amount }], '抽奖', { onEnd });
      return;
    }
    const [otherId, otherAmount] = this.#row!.repeatPartExchangeReward ?? [];
    if (!otherId || !otherAmount) return;
    grantItems([{ itemId: otherId, amount: otherAmount }], '抽奖抽中重复部件替换为金币', { onEnd });
    mgrTip.showMsgTip(`已拥有的部件会兑换成${mgrCfg.get('item_template_db', otherId, 'name')}`);
  }

  override onTouchButtonClose(event: TouchLike): void {
    if (!event.isClick() || this.bClosing) return;
    mgrStatics.statisCommonEvent(WHEEL, [0]);
    this.closeDialog();
  }

  override onCloseDialogStart(): void {
    super.onCloseDialogStart();
    this.sendMsg('MSG_CLOSE_CONCERT_LOTTERY');
  }
}
