import { Manager } from '../../../zuframework/manager/Manager';

/** Sounds by their id. */
export class mgrSound extends Manager {
  static play(_soundId: number | string): void {}

  static preload(_url: string, done: () => void): void {
    done();
  }
}
