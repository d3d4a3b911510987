import { chance } from '#engine/time/chance';

const DIGITS = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz';
/** Digits that a number of 128 bits has when it is written with these signs. */
const SHORT_LENGTH = 22;

export const generateUUID = (): string =>
  'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (sign) => {
    const digit = Math.floor(chance() * 16);
    return (sign === 'x' ? digit : (digit & 3) | 8).toString(16);
  });

/** 22 letters and digits: nothing that an address or a form would have to escape. */
export const compressUuid = (uuid: string): string => {
  let rest = BigInt(`0x${uuid.replace(/-/g, '')}`);
  let text = '';
  for (let i = 0; i < SHORT_LENGTH; i++) {
    text = DIGITS[Number(rest % 62n)]! + text;
    rest /= 62n;
  }
  return text;
};
