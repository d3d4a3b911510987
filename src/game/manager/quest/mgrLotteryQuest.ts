import { Manager } from '../../../zuframework/manager/Manager';

export class mgrLotteryQuest extends Manager {}
