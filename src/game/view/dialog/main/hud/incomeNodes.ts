import type { Node } from '#engine/scene/Node';
import { Label } from '#engine/ui/Label';
import { CPartType } from '#game/Const';

/** The boards by the names that their nodes bear; the shoes stand at "Hair". */
const TYPES = {
  Dress: CPartType.DRESS,
  Hair: CPartType.SHOE,
  HandDeco: CPartType.HAND_DECO,
  HairDeco: CPartType.HAIR_DECO,
  Wing: CPartType.WING,
} as const;

/** What the main screen shows of the merge boards' income. */
export const findIncomeNodes = (hud: Node) => {
  const all = new Map([...hud.descendants()].map((node) => [node.name, node]));
  const node = (name: string): Node => all.get(`CC_${name}`)!;
  const label = (name: string): Label => node(name).getComponent(Label)!;
  return {
    boards: Object.entries(TYPES).map(([name, type]) => ({
      type,
      /** Where its coins rise on the main screen. */
      earned: node(`nodeOutput${name}Hud`),
      /** Beside her while the merge board is open, with what turns behind it. */
      merged: node(`nodeOutput${name}Merge`),
      mergedBg: node(`nodeOutput${name}MergeBg`),
      label: label(`labelName${name}Merge`),
    })),
    info: node('nodeOutputInfo'),
    content: node('nodeOutputInfoContent'),
    /** Where the income stands beside the merge board. */
    mergePlace: node('nodeOutputInfoMerge'),
    popHolder: node('nodeOutputMergePopHolder'),
    total: label('labelTotalOutput'),
    bonus: label('labelTotalOutputAddtition'),
  };
};

export type IncomeNodes = ReturnType<typeof findIncomeNodes>;
export type BoardNodes = IncomeNodes['boards'][number];
