import { Manager } from '../../../zuframework/manager/Manager';

export class mgrConcert extends Manager {
  /** The music that the player chose for the main screen. */
  static getBgSoundId(): number {
    return 1;
  }
}
