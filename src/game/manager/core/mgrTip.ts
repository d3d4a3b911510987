import { Manager } from '../../../zuframework/manager/Manager';

export class mgrTip extends Manager {}
