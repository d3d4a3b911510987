import type { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { mgrPool } from '#game/manager/core/mgrPool';
import { mgrPkMirror, type PkMirrorLevel } from '#game/manager/duel/mgrPkMirror';
import type { Context } from '#zuframework/view/Context';
import type { AnimNode } from '#zuframework/view/node/AnimNode';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import type { StarBar } from './StarBar';
import { vPkMirrorActivityLevelBar } from './vPkMirrorActivityLevelBar';
import { vPkMirrorLevelBar } from './vPkMirrorLevelBar';

interface LevelItemContext extends Context {
  /** Otherwise that of the stars. */
  template?: PkMirrorLevel | null;
  star?: number;
  /** That of the season. */
  bUseStarStyle2?: boolean;
  bDisableStar?: boolean;
}

const SHINE = '47_lianxisheng_icon';

/** The badge of a level, with its name and the stars won in it. */
export class vPkMirrorLevelItem extends withPrefab(ViewBase, 'node/vPkMirrorLevelItem') {
  static override waits = ['addBrightStar', 'updateByStar', 'updateByTemplate', 'hideStar'];

  declare context: LevelItemContext;
  starBar: StarBar | null = null;

  #star = 0;
  #template: PkMirrorLevel = null!;
  #shine: AnimNode | null = null;

  override onResourceLoaded(): void {
    const { width, height } = this.nodeResource?.contentSize ?? this.contentSize;
    this.setContentSize(width, height);
    this.#shine = mgrPool.get('animNode', SHINE);
    if (this.#shine) {
      this.addChild(this.#shine);
      this.#shine.play();
    }
    const { star = 0, template } = this.context;
    this.#show(star, template);
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#shine?.removeFromParent();
    mgrPool.put(this.#shine);
  }

  addBrightStar(n: number): void {
    this.#show(this.#star + n);
  }
  updateByStar(stars: number): void {
    this.#show(stars);
  }
  /** All its stars are lit. */
  updateByTemplate(template: PkMirrorLevel): void {
    this.#show(template.basicStarNum + template.starNum, template);
  }

  getShowingTemplate(): PkMirrorLevel {
    return this.#template;
  }
  getShowingStarNum(): [lit: number, most: number] {
    return [this.#litStars(), Const.PKMIRROR_LEVEL_UP_WIN_COUNT];
  }
  getStarGreyNode(i: number): Node | undefined {
    return this.starBar?.getStarGreyNode(i);
  }
  getStarBrightNode(i: number): Node | undefined {
    return this.starBar?.getStarBrightNode(i);
  }

  hideStar(): this {
    this.nodeStar.active = this.nodeStar2.active = false;
    return this;
  }

  #show(star: number, template?: PkMirrorLevel | null): void {
    this.#star = star;
    this.#template = template ?? mgrPkMirror.getLevelTemplateByStar(star);
    this.labelName.string = this.#template.name || ' ';
    this.spriteStageIcon.loadSpriteFrame(this.#template.icon);
    if (this.context.bDisableStar) return;
    this.starBar ??= this.#createBar();
    this.starBar.setLevel(this.#litStars());
  }

  #createBar(): StarBar {
    const bSeason = this.context.bUseStarStyle2;
    const bar = bSeason ? new vPkMirrorActivityLevelBar() : new vPkMirrorLevelBar();
    (bSeason ? this.nodeStar2 : this.nodeStar).addChild(bar);
    return bar;
  }

  /** The first star of a later level is lit already. */
  #litStars(): number {
    const { basicStarNum } = this.#template;
    return basicStarNum ? Math.max(this.#star - basicStarNum, 0) + 1 : Math.max(this.#star, 0);
  }
}
