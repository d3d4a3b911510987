export { default } from './vNativeDialog.sample';
