import { Manager } from '../../../zuframework/manager/Manager';

export class mgrPkMirror extends Manager {}
