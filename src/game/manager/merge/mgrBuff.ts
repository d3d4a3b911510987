import { Manager } from '../../../zuframework/manager/Manager';

export class mgrBuff extends Manager {}
