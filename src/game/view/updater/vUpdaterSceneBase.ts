import { SceneBase } from '#zuframework/view/SceneBase';
import { type UpdateProgress, type UpdaterMsg, UpdaterScript } from './UpdaterScript';

/** Installs patches in a scene of its own, for apps that have one before the loading page. Subclasses give it a look. */
export class vUpdaterSceneBase extends SceneBase {
  readonly #updater = new UpdaterScript(this, (msg, data) => this.sendUiMsg(msg, data));

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.buildUi();
    this.#updater.startUpdate();
  }

  buildUi(): void {}
  /** 'UPDATER_UI_MSG_ENTER_NEXT_SCENE' comes once, and last. */
  onUiMsg(_msg: UpdaterMsg, _data?: UpdateProgress): void {}

  sendUiMsg(msg: UpdaterMsg, data?: UpdateProgress): void {
    this.onUiMsg(msg, data);
  }

  startGame(): void {
    this.#updater.startGame();
  }

  onTimeout(): void {
    this.startGame();
  }

  stopTimeoutTimer(): void {
    this.#updater.stopTimeoutTimer();
  }

  releaseRequestPatchInfoXhr(): void {
    this.#updater.releaseRequestPatchInfoXhr();
  }
}
