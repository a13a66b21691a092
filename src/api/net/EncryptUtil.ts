import { settings } from './settings';

/** Scrambles what travels as bytes; the same again unscrambles it. */
export class EncryptUtil {
  private static text = '';
  private static bytes = new Uint8Array();

  static get key(): Uint8Array {
    if (EncryptUtil.text !== settings.scramblerKey) {
      EncryptUtil.text = settings.scramblerKey;
      EncryptUtil.bytes = new TextEncoder().encode(EncryptUtil.text);
    }
    if (!EncryptUtil.bytes.length) throw new Error('there is no key to scramble with');
    return EncryptUtil.bytes;
  }

  static encrypt(data: Uint8Array): Uint8Array<ArrayBuffer> {
    const { key } = EncryptUtil;
    const result = new Uint8Array(data);
    // One byte of the key after the other, on all places that it falls on: several times as fast as going by places.
    for (const [first, byte] of key.entries()) for (let i = first; i < result.length; i += key.length) result[i] ^= byte;
    return result;
  }

  static decrypt(data: Uint8Array): Uint8Array<ArrayBuffer> {
    return EncryptUtil.encrypt(data);
  }
}
