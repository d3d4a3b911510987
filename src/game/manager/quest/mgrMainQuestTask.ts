import { Manager } from '../../../zuframework/manager/Manager';

export class mgrMainQuestTask extends Manager {}
