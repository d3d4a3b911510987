import { Manager } from '../../../zuframework/manager/Manager';

export class mgrInnerCdk extends Manager {}
