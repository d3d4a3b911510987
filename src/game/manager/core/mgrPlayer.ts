import { Manager } from '../../../zuframework/manager/Manager';

export class mgrPlayer extends Manager {}
