import { Node } from '#engine/scene/Node';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';

interface StageContext extends Context {
  /** The path of the stage's prefab, below "view/". */
  customResourceName: string;
  fResouceLoaded?: (stage: vSmallGameBoxStage) => void;
}

/** A track of the box runner with all that stands on it. */
export class vSmallGameBoxStage extends withPrefab(ViewBase, null, {
  CC_nodeEndHolder: Node,
  CC_nodeKumo: Node,
  CC_nodeObstacleBoxs: Node,
  CC_nodePlayer: Node,
  CC_nodePlayerBoxBase: Node,
  CC_nodeRewardBase: Node,
  CC_nodeRewardBoxs: Node,
  CC_nodeRoad: Node,
  CC_nodeRoadPanelBox: Node,
  CC_nodeSkybox: Node,
  CC_nodeTestPlayerTest: Node,
  CC_nodeTrees: Node,
}) {
  declare context: StageContext;

  constructor(context?: Context | null) {
    super(context);
    this.isSpace = true;
  }

  override _getResourceName(): string {
    return this.context.customResourceName;
  }

  override onResourceLoaded(): void {
    this.context.fResouceLoaded?.(this);
  }

  /** By the name of its field. */
  getExportNodeByName(name: string): Node | null {
    return name ? ((this as unknown as Record<string, Node | undefined>)[name] ?? null) : null;
  }
}
