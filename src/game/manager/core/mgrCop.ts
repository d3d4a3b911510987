import { Manager } from '../../../zuframework/manager/Manager';

export class mgrCop extends Manager {}
