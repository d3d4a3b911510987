import { Manager } from '../../../zuframework/manager/Manager';

export class mgrMerge extends Manager {}
