/*
 * An empty list 900 high under the shared title, on the plain test scene.
 */
import { list, testScene, title } from './testScene';

export default testScene(list(900), title);
