export { mgrSGameBox } from './buildings';
