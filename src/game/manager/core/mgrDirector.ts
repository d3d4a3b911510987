import { assets } from '#engine/assets/assets';
import type { AssetKind, AssetTypes, PrefabNode, SpriteFrame } from '#engine/assets/types';
import type { Point, Size } from '#engine/math';
import { guard } from '#engine/report';
import { Node } from '#engine/scene/Node';
import { instantiate } from '#engine/scene/prefab';
import { view } from '#engine/scene/view';
import { world } from '#engine/scene/world';
import { Sprite } from '#engine/ui/Sprite';
import { unchecked } from '#engine/unchecked';
import { Const, type ResolutionRange } from '#game/Const';
import { laterViews } from '#game/laterViews';
import { type DialogName, type Told, type View, type ViewName, views } from '#game/registry';
import type { CoverContext } from '#game/view/node/core/WarpCover';
import { Manager } from '#zuframework/manager/Manager';
import { Timer } from '#zuframework/utils/Timer';
import { Tools } from '#zuframework/utils/Tools';
import type { Context } from '#zuframework/view/Context';
import { DialogBase } from '#zuframework/view/DialogBase';
import { fitCanvas, type SceneNode, surplusHeight } from './director/fitCanvas';
import { getPreloadResByViewName } from './director/preloads';
import { RemotePictures } from './director/RemotePictures';
import { Warps } from './director/warps';
import { mgrCop } from './mgrCop';
import { mgrPool } from './mgrPool';
import { mgrSound } from './mgrSound';
import { corePorts } from './ports';

/** Kinds of `preloadRes` that come from `mgrPool`. Their address is the id of a table row. */
const POOLED = { spine: 'spine', particleNode: 'particle', animNode: 'animNode', anim3D: 'anim3D' } as const;
export type PreloadKind = AssetKind | keyof typeof POOLED | 'views';

const REMOTE_LOAD_TIME = 0.016;
const RECHECK_TIME = 0.2;
const isRemote = (url: string): boolean => url.includes('http') || url.includes('wxfile');

interface DialogMessage {
  viewName?: string;
  dialog?: DialogBase;
  customUuid: number;
}

/** Creates views by name, keeps one open dialog per name, fits the canvas and loads assets. */
export class mgrDirector extends Manager {
  static override place = 13;
  /** The main screen. */
  static readonly HOME = 'vHudDialog';
  static #dialogs = new Map<string, DialogBase>();
  static #remote = new RemotePictures();
  static #warps: Warps;

  static override onLoad(): void {
    super.onLoad();
    this.#dialogs.clear();
    this.#remote = new RemotePictures();
    this.#warps = new Warps();
    view.events.on('resize', () => this.onViewResize(), this);
    this.registerListeners({
      MSG_DIALOG_ONLOAD: this.onMsgOnDialogLoad,
      MSG_DIALOG_CLOSE: this.onMsgDialogClose,
    });
    Timer.callLoop(REMOTE_LOAD_TIME, () => this.#remote.processRemoteResLoad(), true);
  }

  // ---- views and dialogs ----

  /** Returns null if there is no view of that name. The view loads its prefab once it is added to the scene. */
  static createView<K extends ViewName>(className: K, ...[context]: Told<K>): View<K> | null {
    const View = views.get(className);
    if (!View) {
      console.error(`there is no view ${className}`);
      return null;
    }
    const created = new View(context ?? undefined);
    created.name = className;
    return created as View<K>;
  }

  static openDialog<K extends DialogName>(
    viewName: K,
    ...[context, bImmediately = false, bFadeFirst = false]: Told<
      K,
      [bImmediately?: boolean, bFadeFirst?: boolean]
    >
  ): View<K, DialogBase> | null {
    // its code is still being downloaded: the warp waits for it
    if (laterViews.isAwaited(viewName)) {
      this.warpDialogWithSmallEffect(unchecked(viewName), { ...context, bImmediately });
      return null;
    }
    const dialog = this.createView(unchecked(viewName), context);
    console.debug('打开', viewName);
    if (!(dialog instanceof DialogBase)) {
      dialog?.destroy();
      return null;
    }
    if (bFadeFirst) this.playFadeIn(() => dialog.openDialog(bImmediately));
    else dialog.openDialog(bImmediately);
    return dialog as View<K, DialogBase>;
  }

  static closeAllDialog(): void {
    for (const [name, dialog] of [...this.#dialogs]) {
      if (dialog.isValid) guard(`closing ${name}`, () => dialog.closeDialog(true));
      // closing it may have opened another one of the same name
      if (this.#dialogs.get(name) === dialog) this.#dialogs.delete(name);
    }
  }

  /** Without dialogs that are closing. */
  static get #openDialogs(): DialogBase[] {
    return [...this.#dialogs.values()].filter((dialog) => dialog.isValid && !dialog.bClosing);
  }

  static hasOpenDialog(): boolean {
    return this.#openDialogs.length > 0;
  }

  /** Another screen is about to open, or an ad of the host's own hides them all. */
  static get #bCovered(): boolean {
    return this.#warps.isUnderWay || corePorts.isUnderAd();
  }

  /** No other dialog is open, and none is about to open. */
  static isAlone(dialog: DialogBase): boolean {
    return !this.#bCovered && this.#openDialogs.every((each) => each === dialog);
  }

  /** Neither another dialog nor an ad lies over it, and none is about to open. */
  static isOnTop(dialog: DialogBase): boolean {
    return !this.#bCovered && !this.#above(dialog).length;
  }

  static #above(dialog: DialogBase): DialogBase[] {
    const roots = this.getRunningSceneCanvas().children;
    const level = ({ nodeRoot }: DialogBase) => (nodeRoot ? roots.indexOf(nodeRoot) : -1);
    return this.#openDialogs.filter((each) => level(each) > level(dialog));
  }

  static closeAbove(dialog: DialogBase): void {
    for (const each of this.#above(dialog)) each.closeDialog(true);
  }

  /** Whether something lies over the dialog that the node belongs to. Meanwhile its clocks stand still. */
  static isCovered(node: Node): boolean {
    let dialog: Node | null = node;
    while (dialog && !(dialog instanceof DialogBase)) dialog = dialog.parent;
    return !!dialog && !this.isOnTop(dialog);
  }

  /** Runs at once, or when the dialogs above, such as an offer that opened with it, have closed. */
  static whenOnTop(dialog: DialogBase, run: () => void): void {
    if (dialog.bClosing) return;
    if (this.isOnTop(dialog)) run();
    else Timer.callLater(RECHECK_TIME, () => this.whenOnTop(dialog, run), dialog);
  }

  /** The dialog that the player sees; null while another one is about to open. */
  static topDialog(): DialogBase | null {
    return this.#openDialogs.find((dialog) => this.isOnTop(dialog)) ?? null;
  }

  static onMsgOnDialogLoad({ viewName, dialog }: DialogMessage): void {
    if (!viewName || !dialog) return;
    const older = this.#dialogs.get(viewName);
    this.#dialogs.set(viewName, dialog);
    if (older?.isValid && older !== dialog)
      guard('---mgrDirector onLoad dialog error', () => older.closeDialog(true));
  }

  static onMsgDialogClose({ viewName, customUuid }: DialogMessage): void {
    if (viewName && this.#dialogs.get(viewName)?.getNodeCustomUuid() === customUuid)
      this.#dialogs.delete(viewName);
    this.#warps.onDialogClosed(customUuid);
  }

  /** `done` gets null if there is no such prefab. */
  static loadNode(path: string, context: Context | null, done: (node: Node | null) => void): void {
    this.loadRes(`view/${path}`, 'prefab', (_error, prefab: PrefabNode | null) => {
      if (!prefab) {
        done(null);
        return;
      }
      const node = instantiate(prefab) as Node & { context: Context };
      node.context = context ?? {};
      done(node);
    });
  }

  // ---- transitions ----

  /** Builds the covers of the transitions. Their prefabs must have loaded. */
  static prepareWarps(): void {
    this.#warps.prepare();
  }

  /**
   * Goes to another screen: a cover hides everything, all dialogs close, and the new one opens below the cover. Of several
   * calls in a row the last one counts. `fadeInCallback` runs once the screen is covered.
   */
  static warpDialogWithEffect<K extends DialogName>(
    viewName: K,
    ...[context, fadeInCallback]: Told<K, [fadeInCallback?: (() => void) | null]>
  ): void {
    if (viewName) this.#warps.full({ viewName, context, callback: fadeInCallback });
  }

  /** Goes to the main screen. */
  static goHome(...told: Told<'vHudDialog'>): void {
    this.warpDialogWithEffect(this.HOME, ...told);
  }

  /** Opens a dialog on top of the open ones, with a small sign while it loads. `callback` runs when it opens. */
  static warpDialogWithSmallEffect<K extends DialogName>(
    viewName: K,
    ...[context, callback]: Told<K, [callback?: (() => void) | null]>
  ): void {
    if (viewName) this.#warps.small({ viewName, context, callback });
  }

  static getPreloadResByViewName = getPreloadResByViewName;

  /** Covers the screen, runs the callback and uncovers it. With `bWaitFadeOut` in the context the cover stays. */
  static playFadeIn(callback?: (() => void) | null, context?: CoverContext): void {
    this.#warps.fade(callback, context);
  }

  /** The same, for a callback that closes something. */
  static playFadeOut(callback?: (() => void) | null): void {
    this.#warps.fade(callback);
  }

  // ---- canvas ----

  static getRunningSceneCanvas(): Node {
    return world.scene!.getChildByName('Canvas')!;
  }

  static get size(): Size {
    return this.getRunningSceneCanvas().contentSize;
  }
  static get width(): number {
    return this.getRunningSceneCanvas().width;
  }
  static get height(): number {
    return this.getRunningSceneCanvas().height;
  }
  static get center(): Point {
    return { x: this.width / 2, y: this.height / 2 };
  }

  static refreshSceneSize(scene: Node | null = world.scene): void {
    if (scene) fitCanvas(scene);
  }

  static refreshCurrentSceneSize(range: ResolutionRange): void {
    (world.scene as SceneNode).RESOLUTION_RANGE = range;
    this.refreshSceneSize();
  }

  static onViewResize(): void {
    this.refreshSceneSize();
    this.sendMsg('MSG_VIEW_RESIZE');
  }

  /** The free height below the canvas. Bars at the bottom move up by it. */
  static getBottomSurplusHeight(bForce = false): number {
    const bOpen = bForce || mgrCop.getNumberValue('b_surplus_bottom_height') === 1;
    return bOpen ? surplusHeight(this.height) : 0;
  }

  // ---- assets ----

  /**
   * Loads a local asset or a remote picture. `done` gets an error only if there is no such asset, and is not called once
   * the `caller` has been destroyed.
   */
  static loadRes<K extends AssetKind>(
    url: string,
    kind: K,
    done: (error: unknown, asset: AssetTypes[K] | null) => void,
    caller: Node | null = null,
    bHaveCaller = !!caller?.isValid,
    progress?: (finished: number, total: number) => void,
  ): void {
    if (isRemote(url)) {
      this.#remote.add(url, done as never, caller, bHaveCaller);
      return;
    }
    const answer = (error: Error | null, asset: AssetTypes[K] | null) => {
      if (bHaveCaller && !caller?.isValid) return;
      try {
        done(error, asset);
      } catch (fault) {
        console.error('------__load_res_completeCallback callback error=', fault);
      }
    };
    assets.load(Tools.removeUrlExt(url), kind, answer, progress);
  }

  static promiseLoadRes<K extends AssetKind>(url: string, kind: K): Promise<AssetTypes[K] | null> {
    return new Promise((resolve) => {
      this.loadRes(url, kind, (_error, asset) => Tools.triggerPromiseResolve(resolve, asset));
    });
  }

  /** Calls `done` when the asset has loaded: at once if it already has, and also if it doesn't exist. */
  static preloadRes(url: string, kind: PreloadKind, done: (ready: true) => void): void {
    const ready = () => done(true);
    if (kind === 'views') void laterViews.load().then(ready);
    else if (Object.hasOwn(POOLED, kind)) mgrPool.preload(POOLED[kind as keyof typeof POOLED], url, ready);
    else if (kind === 'audio') mgrSound.preload(url, ready);
    else if (assets.isReady(Tools.removeUrlExt(url), kind as AssetKind)) ready();
    else this.loadRes(url, kind as AssetKind, ready);
  }

  static loadSpriteFrame(url: string, done: (frame: SpriteFrame) => void): void {
    this.loadRes(url, 'frame', (_error, frame) => frame && done(frame));
  }

  /** The node is empty until the picture has loaded. */
  static createSpriteNode(url: string): Node {
    const node = new Node('sprite');
    const sprite = node.addComponent(Sprite);
    sprite.sizeMode = 'raw';
    sprite.loadSpriteFrame(url);
    return node;
  }

  static createSgSpriteNode(url: string): Node {
    return this.createSpriteNode(url);
  }

  /** The camera of the 3D stage; null until the splash screen has found it. */
  static camera3D(): Node | null {
    return Const.globalCamera3D;
  }
}
