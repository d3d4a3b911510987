export { default } from './vGotItemDialog';
