import { Manager } from '../../../zuframework/manager/Manager';

export class mgrAdNative extends Manager {}
