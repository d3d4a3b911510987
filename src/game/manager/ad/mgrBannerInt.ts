import { Manager } from '../../../zuframework/manager/Manager';

export class mgrBannerInt extends Manager {}
