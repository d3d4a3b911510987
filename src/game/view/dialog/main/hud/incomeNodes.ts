import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';
import { CPartType } from '#game/Const';

/** The boards by the names in their nodes. The shoes are called "Hair" there. */
const TYPES = {
  Dress: CPartType.DRESS,
  Hair: CPartType.SHOE,
  HandDeco: CPartType.HAND_DECO,
  HairDeco: CPartType.HAIR_DECO,
  Wing: CPartType.WING,
} as const;

/** The nodes that show the income of the merge boards. */
export const findIncomeNodes = (hud: Node) => {
  const all = new Map([...hud.descendants()].map((node) => [node.name, node]));
  const node = (name: string): Node => all.get(`CC_${name}`)!;
  const label = (name: string): Label => node(name).getComponent(Label)!;
  return {
    boards: Object.entries(TYPES).map(([name, type]) => ({
      type,
      /** Where its coins rise on the main screen. */
      earned: node(`nodeOutput${name}Hud`),
      /** The round label beside the heroine while the merge board is open, and its background. */
      merged: node(`nodeOutput${name}Merge`),
      mergedBg: node(`nodeOutput${name}MergeBg`),
      label: label(`labelName${name}Merge`),
    })),
    info: node('nodeOutputInfo'),
    content: node('nodeOutputInfoContent'),
    /** Where the income stands beside the merge board. */
    mergePlace: node('nodeOutputInfoMerge'),
    popHolder: node('nodeOutputMergePopHolder'),
    /** The coin before the sum, to which the others fly. */
    gold: node('nodeOutputGold'),
    total: label('labelTotalOutput'),
    bonus: label('labelTotalOutputAddtition'),
  };
};

export type IncomeNodes = ReturnType<typeof findIncomeNodes>;
export type BoardNodes = IncomeNodes['boards'][number];
