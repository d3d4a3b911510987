import { Manager } from '../../../zuframework/manager/Manager';

export class mgrSmallGameTask extends Manager {}
