import { Manager } from '../../../zuframework/manager/Manager';

export class mgrSubjectDress extends Manager {}
