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
    const result = new Uint8Array(data.length);
    for (let i = 0, k = 0; i < data.length; i++) {
      result[i] = data[i] ^ key[k];
      if (++k === key.length) k = 0;
    }
    return result;
  }

  static decrypt(data: Uint8Array): Uint8Array<ArrayBuffer> {
    return EncryptUtil.encrypt(data);
  }
}
