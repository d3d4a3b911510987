import { Manager } from '../../../zuframework/manager/Manager';

export class mgrSGameBox extends Manager {}
