export interface UpdateProgress {
  /** 0 to 1, of the patch that is loading. */
  bytePercent?: number;
  /** From 0. */
  patchIdx?: number;
  patchCount?: number;
}

export type UpdaterMsg =
  | 'UPDATER_UI_MSG_GET_VERSION'
  | 'UPDATER_UI_MSG_DOWNLOAD_PROGRESS'
  | 'UPDATER_UI_MSG_DOWNLOAD_SUCCESS'
  | 'UPDATER_UI_MSG_ENTER_NEXT_SCENE'
  | 'UPDATER_UI_MSG_PLAY_LOGO_BEGIN'
  | 'UPDATER_UI_MSG_PLAY_LOGO_END';

type OnUiMsg = ((msg: UpdaterMsg, data?: UpdateProgress) => void) | null;

/**
 * Comes before the loading on native builds. None of them has a service that checks and applies patches, so the game
 * starts with what is installed.
 */
export class UpdaterScript {
  #bEntered = false;

  constructor(readonly fOnUiMsg: OnUiMsg) {}

  startUpdate(): void {
    console.log('patch_info.json未找到，直接进入游戏');
    if (this.#bEntered) return;
    this.#bEntered = true;
    this.sendUiMsg('UPDATER_UI_MSG_ENTER_NEXT_SCENE');
  }

  sendUiMsg(msg: UpdaterMsg, data?: UpdateProgress): void {
    this.fOnUiMsg?.(msg, data);
  }
}
