import { Manager } from '../../../zuframework/manager/Manager';

export class mgrNative extends Manager {}
