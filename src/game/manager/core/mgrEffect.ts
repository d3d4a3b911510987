import { Manager } from '../../../zuframework/manager/Manager';

export class mgrEffect extends Manager {}
