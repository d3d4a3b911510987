import { Manager } from '../../../zuframework/manager/Manager';

export class mgrStage extends Manager {}
