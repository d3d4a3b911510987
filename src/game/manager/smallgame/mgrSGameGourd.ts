export { mgrSGameGourd } from './buildings';
