import { Manager } from '../../../zuframework/manager/Manager';

export class mgrNativeAdSdk extends Manager {}
