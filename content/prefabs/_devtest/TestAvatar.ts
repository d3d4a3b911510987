/*
 * The prefab is the shared preview scene, made without any arguments.
 */
import { previewScene } from './testScene';

export default previewScene();
