import { Manager } from '../../../zuframework/manager/Manager';

export class mgrDailyQuest extends Manager {}
