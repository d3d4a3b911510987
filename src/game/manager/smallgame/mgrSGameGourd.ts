import { Manager } from '../../../zuframework/manager/Manager';

export class mgrSGameGourd extends Manager {}
