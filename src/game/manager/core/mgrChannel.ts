import { Manager } from '../../../zuframework/manager/Manager';

export class mgrChannel extends Manager {}
