import { Manager } from '../../../zuframework/manager/Manager';

export class mgrOpNcov extends Manager {}
