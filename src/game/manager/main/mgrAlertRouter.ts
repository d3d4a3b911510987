import { Manager } from '../../../zuframework/manager/Manager';

export class mgrAlertRouter extends Manager {}
