import { inTime } from '../time/clock';

/** A sound in memory. */
export interface AudioClip {
  path: string;
  /** Seconds. */
  duration: number;
  /** Missing when headless, and when the browser can't read the file. */
  buffer?: AudioBuffer;
}

/** Milliseconds for the browser to decode a sound. */
const LONGEST_DECODING = 10_000;

/** Reads a FLAC file. The duration comes from its header, so sounds end on time even headless. */
export const readClip = async (path: string, bytes: Uint8Array<ArrayBuffer>): Promise<AudioClip> => {
  if (String.fromCharCode(...bytes.subarray(0, 4)) !== 'fLaC') throw new Error(`${path} is no FLAC file`);
  const head = new DataView(bytes.buffer, bytes.byteOffset);
  const rate = head.getUint32(18) >>> 12;
  const samples = (head.getUint8(21) & 15) * 2 ** 32 + head.getUint32(22);
  const clip: AudioClip = { path, duration: samples / rate };
  if (typeof OfflineAudioContext === 'undefined') return clip;
  try {
    // decoding at the file's own rate keeps every sample, so that loops are seamless
    const decoding = new OfflineAudioContext(1, 1, rate).decodeAudioData(bytes.slice().buffer);
    const hear = (buffer: AudioBuffer) => void (clip.buffer = buffer);
    await inTime(decoding.then(hear), LONGEST_DECODING);
  } catch (error) {
    // no reason to fetch it again, as for a damaged file: it is played silently, unless it still comes
    console.warn(`${path} can't be heard here:`, error);
  }
  return clip;
};
