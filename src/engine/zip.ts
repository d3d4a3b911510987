import { gunzipSync, gzipSync, unzlibSync, zlibSync } from 'fflate';

/** Zlib format (RFC 1950). */
export const deflate = (bytes: Uint8Array): Uint8Array => zlibSync(bytes);

/** Throws when the bytes are not zlib data. */
export const inflate = (bytes: Uint8Array): Uint8Array => unzlibSync(bytes);

/** Gzip format (RFC 1952); the same bytes always give the same result. */
export const gzip = (bytes: Uint8Array): Uint8Array => gzipSync(bytes, { mtime: 0 });

/** Throws when the bytes are not gzip data. */
export const gunzip = (bytes: Uint8Array): Uint8Array => gunzipSync(bytes);
