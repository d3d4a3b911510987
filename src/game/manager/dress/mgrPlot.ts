import { Manager } from '../../../zuframework/manager/Manager';

export class mgrPlot extends Manager {}
