import { Manager } from '../../../zuframework/manager/Manager';

export class mgrGuide extends Manager {}
