/*
 * Binds the nodes of one prefab to a dialog class by means of a table. Each key names a node, and
 * its value gives the class expected there, for some buttons together with the name of the method
 * that handles a touch. Those methods aren't declared in this class, and both auto merge buttons
 * share one. The board's helpers read the nodes without the prefix, as nodeWear for CC_nodeWear or
 * labelCombo for CC_labelCombo, so renaming a key affects them too.
 */
import { Node } from '../../../../../engine/scene/Node';
import { Label } from '../../../../../engine/ui/Label';
import { ProgressBar } from '../../../../../engine/ui/ProgressBar';
import { Sprite } from '../../../../../engine/ui/Sprite';
import { ScleableButton } from '../../../../../zuframework/component/ScleableButton';
import { DialogBase } from '../../../../../zuframework/view/DialogBase';
import { withPrefab } from '../../../../../zuframework/view/withPrefab';

/** What the prefab of the merge board holds, but for its cells. */
export abstract class MergeView extends withPrefab(DialogBase, 'dialog/vMergeDialog', {
  CC_buttonAutoBuy: [ScleableButton, 'onTouchButtonAutoBuy'],
  CC_buttonAutoMerge: [ScleableButton, 'onTouchButtonAutoMerge'],
  CC_buttonAutoMergeCrazy: [ScleableButton, 'onTouchButtonAutoMerge'],
  CC_buttonBuy: [ScleableButton, 'onTouchButtonBuy'],
  CC_buttonDiamondGift: [ScleableButton, 'onTouchButtonDiamondGift'],
  CC_buttonDress: ScleableButton,
  CC_buttonHair: ScleableButton,
  CC_buttonHairDeco: ScleableButton,
  CC_buttonHandDeco: ScleableButton,
  CC_buttonOneGift: [ScleableButton, 'onTouchButtonOneGift'],
  CC_buttonQuitCrazy: [ScleableButton, 'onTouchButtonQuitCrazy'],
  CC_buttonShop: [ScleableButton, 'onTouchButtonShop'],
  CC_buttonStartCrazy: [ScleableButton, 'onTouchButtonStartCrazy'],
  CC_buttonUpgradeBuyLevel: [ScleableButton, 'onTouchButtonUpgradeBuyLevel'],
  CC_buttonWing: ScleableButton,
  CC_labelAutoMergeRemainTime: Label,
  CC_labelButtonBuy: Label,
  CC_labelCombo: Label,
  CC_labelCrazyTimeRemainTime: Label,
  CC_labelUpgradeConsume: Label,
  CC_layoutItems: Node,
  CC_nodeAdFlagAutoMerge: Node,
  CC_nodeAdFlagAutoMergeCrazy: Node,
  CC_nodeAutoMerge: Node,
  CC_nodeAutoMergeCrazy: Node,
  CC_nodeAutoMergeRemainTime: Node,
  CC_nodeBg: Node,
  CC_nodeButtonBuy: Node,
  CC_nodeButtonBuyCrazy: Node,
  CC_nodeButtonBuyCrazyContent: Node,
  CC_nodeBuyPart: Node,
  CC_nodeCombo: Node,
  CC_nodeContent: Node,
  CC_nodeCrazyLineLeft: Node,
  CC_nodeCrazyLineRight: Node,
  CC_nodeCrazyModeControlPanel: Node,
  CC_nodeCrazyTime: Node,
  CC_nodeGuideNode1: Node,
  CC_nodeGuideNode2: Node,
  CC_nodeGuideNode3: Node,
  CC_nodeItemContent: Node,
  CC_nodeItemEventPanel: Node,
  CC_nodeMask: Node,
  CC_nodeMegeItemParent: Node,
  CC_nodeNormalModeBg: Node,
  CC_nodeNormalModeControlPanel: Node,
  CC_nodeTitleBar: Node,
  CC_nodeTypeButtons: Node,
  CC_nodeWear: Node,
  CC_nodeWearGuide: Node,
  CC_progressBarBuyPower: ProgressBar,
  CC_spriteBtnAutoMerge: Sprite,
  CC_spriteBtnAutoMergeCrazy: Sprite,
  CC_spriteButtonBuyIcon: Sprite,
}) {
  /**
   * Replaces the answer of DialogBase with a fixed false, which holds for each subclass that
   * doesn't override it again.
   */
  override isShadowEnabled(): boolean {
    return false;
  }
}
