import { Manager } from '../../../zuframework/manager/Manager';

export class mgrSGameStore extends Manager {}
