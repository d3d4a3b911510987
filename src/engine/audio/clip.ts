/** A sound in memory. */
export interface AudioClip {
  path: string;
  /** Seconds. */
  duration: number;
  /** Headless there is none. */
  buffer?: AudioBuffer;
}

/** Reads a FLAC file. Its header alone tells how long it plays, so sounds end in time where nobody hears them. */
export const readClip = async (path: string, bytes: Uint8Array<ArrayBuffer>): Promise<AudioClip> => {
  if (String.fromCharCode(...bytes.subarray(0, 4)) !== 'fLaC') throw new Error(`${path} is no FLAC file`);
  const head = new DataView(bytes.buffer, bytes.byteOffset);
  const rate = head.getUint32(18) >>> 12;
  const samples = (head.getUint8(21) & 15) * 2 ** 32 + head.getUint32(22);
  const clip: AudioClip = { path, duration: samples / rate };
  if (typeof OfflineAudioContext !== 'undefined') {
    // at the file's own rate not a sample is lost or added, and loops close
    clip.buffer = await new OfflineAudioContext(1, 1, rate).decodeAudioData(bytes.slice().buffer);
  }
  return clip;
};
