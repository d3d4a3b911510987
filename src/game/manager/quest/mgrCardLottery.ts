import { Manager } from '../../../zuframework/manager/Manager';

export class mgrCardLottery extends Manager {}
