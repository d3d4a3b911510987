import { Manager } from '../../../zuframework/manager/Manager';

export class mgrConcert extends Manager {}
