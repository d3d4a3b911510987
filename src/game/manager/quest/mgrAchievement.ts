import { Manager } from '../../../zuframework/manager/Manager';

export class mgrAchievement extends Manager {}
