// What the mini-game platform lacks, as far as the game uses it. Only the bundle for that platform takes these in the place of the
// device's own (tools/bundle.ts).

const LOST = 0xfffd;

export class TextEncoder {
  encode(text: string): Uint8Array<ArrayBuffer> {
    const bytes: number[] = [];
    for (const char of text) {
      const full = char.codePointAt(0) ?? LOST;
      const code = full >= 0xd800 && full < 0xe000 ? LOST : full;
      if (code < 0x80) bytes.push(code);
      else {
        const more = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
        bytes.push(((0xff00 >> (more + 1)) & 0xff) | (code >> (6 * more)));
        for (let left = more - 1; left >= 0; left--) bytes.push(0x80 | ((code >> (6 * left)) & 0x3f));
      }
    }
    return Uint8Array.from(bytes);
  }
}

export class TextDecoder {
  decode(bytes: Uint8Array): string {
    const units: number[] = [];
    let text = '';
    for (let i = bytes[0] === 0xef && bytes[1] === 0xbb && bytes[2] === 0xbf ? 3 : 0; i < bytes.length; ) {
      const first = bytes[i++];
      const more = first < 0x80 ? 0 : first < 0xc2 || first > 0xf4 ? -1 : first < 0xe0 ? 1 : first < 0xf0 ? 2 : 3;
      let code = more < 0 ? LOST : more ? first & (0x3f >> more) : first;
      // What the second byte may be keeps out longer forms than needed, halves of characters, and what is beyond the last one.
      let low = first === 0xe0 ? 0xa0 : first === 0xf0 ? 0x90 : 0x80;
      let high = first === 0xed ? 0x9f : first === 0xf4 ? 0x8f : 0xbf;
      for (let left = more; left > 0; left--) {
        if (!(bytes[i] >= low && bytes[i] <= high)) {
          code = LOST;
          break;
        }
        code = (code << 6) | (bytes[i++] & 0x3f);
        [low, high] = [0x80, 0xbf];
      }
      if (code > 0xffff) units.push(0xd7c0 + (code >> 10), 0xdc00 | (code & 0x3ff));
      else units.push(code);
      // A call takes only so many arguments.
      if (units.length > 8000) text += String.fromCharCode(...units.splice(0));
    }
    return text + String.fromCharCode(...units);
  }
}

const DIGITS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';

/** Each character of the text is a byte. */
export function btoa(text: string): string {
  let result = '';
  for (let i = 0; i < text.length; i += 3) {
    const bits = (text.charCodeAt(i) << 16) | (text.charCodeAt(i + 1) << 8) | text.charCodeAt(i + 2);
    for (let k = 0; k < 4; k++) result += i + k > text.length ? '=' : DIGITS[(bits >> (18 - 6 * k)) & 63];
  }
  return result;
}

export function atob(text: string): string {
  let result = '';
  let bits = 0;
  const digits = text.replace(/=+$/, '');
  for (let i = 0; i < digits.length; i++) {
    bits = (bits << 6) | DIGITS.indexOf(digits[i]);
    if (i % 4) result += String.fromCharCode((bits >> (6 - 2 * (i % 4))) & 255);
  }
  return result;
}

export function queueMicrotask(run: () => void): void {
  void Promise.resolve().then(run);
}
