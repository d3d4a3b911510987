import { Manager } from '../../../zuframework/manager/Manager';

export class mgrCollection extends Manager {}
