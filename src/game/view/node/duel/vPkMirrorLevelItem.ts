/*
 * Shows a level's name, icon and stars, all derived from a total number of stars. The ways to
 * change it meet in #show, which stores the total and the level, fills the labels and lights the
 * bar. The bar is made on the first #show that needs one and is kept from then on. The getters
 * read the stored total and level, so they hold even when no bar is shown.
 */
import type { Node } from '#engine/scene/Node';
import { Const } from '#game/Const';
import { mgrPkMirror, type PkMirrorLevel } from '#game/manager/duel/mgrPkMirror';
import { Borrowed } from '#game/view/node/core/Borrowed';
import type { Context } from '#zuframework/view/Context';
import { ViewBase } from '#zuframework/view/ViewBase';
import { withPrefab } from '#zuframework/view/withPrefab';
import type { StarBar } from './StarBar';
import { vPkMirrorActivityLevelBar } from './vPkMirrorActivityLevelBar';
import { vPkMirrorLevelBar } from './vPkMirrorLevelBar';

interface LevelItemContext extends Context {
  /** The level to show. Without it the stars decide. */
  template?: PkMirrorLevel | null;
  star?: number;
  /** Uses the bar of the season. */
  bUseStarStyle2?: boolean;
  /**
   * No bar is made at all, so the getters for star nodes return undefined.
   */
  bDisableStar?: boolean;
}

const SHINE = '47_lianxisheng_icon';

/** The badge of a level, with its name and the stars won in it. */
export class vPkMirrorLevelItem extends withPrefab(ViewBase, 'node/vPkMirrorLevelItem') {
  static override waits = ['addBrightStar', 'updateByStar', 'updateByTemplate', 'hideStar'];

  declare context: LevelItemContext;
  starBar: StarBar | null = null;

  #star = 0;
  /**
   * Null until the first #show, which onResourceLoaded runs; getShowingTemplate has nothing to
   * give before that.
   */
  #template: PkMirrorLevel = null!;
  readonly #borrowed = new Borrowed();

  override onResourceLoaded(): void {
    const { width, height } = this.nodeResource?.contentSize ?? this.contentSize;
    this.setContentSize(width, height);
    this.#borrowed.take('animNode', SHINE, this)?.play();
    // With a template but no star the total is 0, which #litStars still turns into one lit star if
    // the level's basicStarNum is above 0.
    const { star = 0, template } = this.context;
    this.#show(star, template);
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#borrowed.giveAllBack();
  }

  addBrightStar(n: number): void {
    // No template is passed on, so the level is looked up anew and may change along with the
    // total.
    this.#show(this.#star + n);
  }
  updateByStar(stars: number): void {
    this.#show(stars);
  }
  /** Shows a level with all its stars lit. */
  updateByTemplate(template: PkMirrorLevel): void {
    // With basicStarNum 4 and starNum 3 the total is 7, and #litStars gives 7 - 4 + 1 = 4.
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
    // Only the holders are hidden: a later #show still updates the bar in them but doesn't bring
    // them back.
    this.nodeStar.active = this.nodeStar2.active = false;
    return this;
  }

  #show(star: number, template?: PkMirrorLevel | null): void {
    this.#star = star;
    // A given template wins over the total, even if the total belongs to another level.
    this.#template = template ?? mgrPkMirror.getLevelTemplateByStar(star);
    this.labelName.string = this.#template.name || ' ';
    this.spriteStageIcon.loadSpriteFrame(this.#template.icon);
    if (this.context.bDisableStar) return;
    this.starBar ??= this.#createBar();
    this.starBar.setLevel(this.#litStars());
  }

  #createBar(): StarBar {
    // Read only once, when the bar is made; a later change of bUseStarStyle2 has no effect.
    const bSeason = this.context.bUseStarStyle2;
    const bar = bSeason ? new vPkMirrorActivityLevelBar() : new vPkMirrorLevelBar();
    (bSeason ? this.nodeStar2 : this.nodeStar).addChild(bar);
    return bar;
  }

  /** All levels but the first one begin with a lit star. */
  #litStars(): number {
    const { basicStarNum } = this.#template;
    // With basicStarNum 4, a total of 4 lights 1 star and 6 lights 3; a total below 4 still lights
    // 1. With basicStarNum 0 the total itself is the number of lit stars.
    return basicStarNum ? Math.max(this.#star - basicStarNum, 0) + 1 : Math.max(this.#star, 0);
  }
}
