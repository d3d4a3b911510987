import { Manager } from '../../../zuframework/manager/Manager';

export class mgrSign extends Manager {}
