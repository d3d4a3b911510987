import { Manager } from '../../../zuframework/manager/Manager';

export class mgrWordFilter extends Manager {}
