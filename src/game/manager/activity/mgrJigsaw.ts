import { Manager } from '../../../zuframework/manager/Manager';

export class mgrJigsaw extends Manager {}
