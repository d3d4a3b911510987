import { Manager } from '../../../zuframework/manager/Manager';

export class mgrDebug extends Manager {}
