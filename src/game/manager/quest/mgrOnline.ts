import { Manager } from '../../../zuframework/manager/Manager';

export class mgrOnline extends Manager {}
