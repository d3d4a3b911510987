import { Manager } from '../../../zuframework/manager/Manager';

export class mgrOfflineSGGame extends Manager {}
