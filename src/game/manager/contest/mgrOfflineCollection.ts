import { Manager } from '../../../zuframework/manager/Manager';

export class mgrOfflineCollection extends Manager {}
