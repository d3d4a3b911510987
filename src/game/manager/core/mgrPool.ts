import { Manager } from '../../../zuframework/manager/Manager';

/** Display nodes kept for the next user. */
export class mgrPool extends Manager {
  static preload(_kind: 'spine' | 'particle' | 'animNode' | 'anim3D', _id: string, done: () => void): void {
    done();
  }
}
