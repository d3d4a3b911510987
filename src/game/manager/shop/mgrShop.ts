import { Manager } from '../../../zuframework/manager/Manager';

export class mgrShop extends Manager {}
