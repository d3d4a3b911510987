import { Manager } from '../../../zuframework/manager/Manager';

export class mgrCountBuy extends Manager {}
