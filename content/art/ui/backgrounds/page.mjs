import { pagesOf } from '../../brush.mjs';

/** Draws a background of this folder. Each has a seed of its own for its random stars and clouds. */
export const page = pagesOf(import.meta.url, (name) => 7 + name.length * 31);
