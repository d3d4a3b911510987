import { Manager } from '../../../zuframework/manager/Manager';

export class mgrOfflinePvp extends Manager {}
