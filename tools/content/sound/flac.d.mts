/**
 * Types the FLAC encoder: samples in, a complete file out.
 */
export function encodeFlac(samples: Float64Array, rate: number): Buffer;
