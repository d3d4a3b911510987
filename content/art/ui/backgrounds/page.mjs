import { pagesOf } from '../../brush.mjs';

export const page = pagesOf(import.meta.url, (name) => 7 + name.length * 31);
