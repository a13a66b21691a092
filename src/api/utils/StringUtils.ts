// Texts as players read them: short numbers, Chinese numerals and filled templates.
import { platform } from '../../engine';

const CHINESE_DIGITS = ['零', '一', '二', '三', '四', '五', '六', '七', '八', '九'];
const CHINESE_UNITS: readonly [size: number, name: string][] = [
  [1e8, '亿'],
  [1e4, '万'],
  [1000, '千'],
  [100, '百'],
  [10, '十'],
];

/** All digits of the whole part, where the language itself would change to an exponent. */
function wholeText(value: number | string): string {
  if (typeof value === 'string') return value;
  const whole = Math.floor(value);
  return Math.abs(whole) >= 1e21 && Number.isFinite(whole) ? BigInt(whole).toString() : String(whole);
}

/** `digits` with a point after the first `lead`, at most three digits in all. */
function leadingDigits(digits: string, lead: number): string {
  const fraction = digits.slice(lead, Math.max(lead, 3));
  return /[1-9]/.test(fraction) ? `${digits.slice(0, lead)}.${fraction}` : digits.slice(0, lead);
}

/** Replaces what stands between two marks; `next` is the character behind the closing one. */
function fill(text: string, mark: string, answer: (key: string, next: string, index: number) => string): string {
  let filled = '';
  let from = 0;
  for (let index = 0; ; index++) {
    const open = text.indexOf(mark, from);
    const close = open < 0 ? -1 : text.indexOf(mark, open + mark.length);
    if (close < 0) return filled + text.slice(from);
    const end = close + mark.length;
    filled += text.slice(from, open) + answer(text.slice(open + mark.length, close), text.charAt(end), index);
    from = end;
  }
}

function decodeBytes(bytes: string): string {
  try {
    return decodeURIComponent(bytes);
  } catch {
    return unescape(bytes);
  }
}

/** Also understands the %uXXXX of old encoders. */
function decodePercent(text: string): string {
  return text.replace(/%u([0-9a-f]{4})|(?:%[0-9a-f]{2})+/gi, (all: string, unit?: string) =>
    unit ? String.fromCharCode(Number.parseInt(unit, 16)) : decodeBytes(all),
  );
}

export class StringUtils {
  static readonly SHOW_BIG_NUM_FLAGS = ['', 'K', 'M', 'B', 'T', 'aa', 'bb'];

  /** Name of the weapon with this id, for templates that mention one. Set by the weapon table. */
  static weaponName: (id: number | string) => string = String;

  /** 12345 → 12.34K: cut, never rounded. Below 10000 the number itself. */
  static getBigNumberShow(value: number | string): string {
    let text = wholeText(value);
    if (!(Math.trunc(Number(text)) >= 10000)) return text;
    let unit = 0;
    for (; text.length >= 6; unit++) text = text.slice(0, -3);
    if (text.length > 3) {
      unit++;
      text = `${text.slice(0, -3)}.${text.slice(-3, -1)}`.replace(/\.?0+$/, '');
    }
    return unit < StringUtils.SHOW_BIG_NUM_FLAGS.length ? text + StringUtils.SHOW_BIG_NUM_FLAGS[unit] : '999bb';
  }

  /** 1234567 → 1,234,567 */
  static getBigNumberCompleteShow(value: number | string): string {
    return wholeText(value).replace(/\B(?=(\d{3})+$)/g, ',');
  }

  /** 12345 → 1.23万, 123456789 → 1.23亿 */
  static getNumberFlag(value: number | string = '0', useYi = true, useWan = true): string {
    const text = String(value);
    if (useYi && text.length >= 9) return `${leadingDigits(text, text.length - 8)}亿`;
    if (useWan && text.length >= 5) return `${leadingDigits(text, text.length - 4)}万`;
    return text;
  }

  /** 105 → 一百零五 */
  static numberToChinese(value: number): string {
    const unit = CHINESE_UNITS.find(([size]) => value >= size);
    if (!unit) return CHINESE_DIGITS[value];
    const [size, name] = unit;
    const rest = value % size;
    const head = StringUtils.numberToChinese(Math.floor(value / size)) + name;
    if (rest === 0) return head;
    return head + (rest * 10 < size ? '零' : '') + StringUtils.numberToChinese(rest);
  }

  /** Replaces each key between two marks by what `answer` gives for it. */
  static replaceAllSpecial(text: string, answer: (key: string) => string, mark = '@'): string {
    return fill(text, mark, answer);
  }

  /**
   * Replaces the placeholders between two marks by the values in turn. The character behind one tells the unit: values
   * of percentages stand in hundredths of a percent, those of seconds in milliseconds, those before 武 are weapons.
   */
  static replaceAllSpecialWithFlag(text: string, values: readonly (number | string)[], mark = '&'): string {
    return fill(text, mark, (_, next, index) => {
      const value = values[index] ?? '';
      if (next === '%') return String(Number(value) / 100);
      if (next === '秒' || next === 's' || next === 'S') return String(Number(value) / 1000);
      return next === '武' ? StringUtils.weaponName(value) : String(value);
    });
  }

  /** `pattern` is a regular expression, `replacement` plain text. */
  static replaceAll(text: string, pattern: string, replacement: string | number): string {
    return text.replace(new RegExp(pattern, 'gm'), () => String(replacement));
  }

  /** 12.50 → 12.5, 7.00 → 7 */
  static toFixedWithoutEndZero(value: number, digits = 2): string {
    return String(Number(value.toFixed(digits)));
  }

  /** One character a line, for upright labels. */
  static toVerticalStr(text: string): string {
    return [...text].join('\n');
  }

  static startsWith(text: string, part: string): boolean {
    return !!text && !!part && text.startsWith(part);
  }

  static endsWith(text: string, part: string): boolean {
    return !!text && !!part && text.endsWith(part);
  }

  /** Orders two whole numbers of any length, given as digits. */
  static compare(a: string, b: string): number {
    if (a === b) return 0;
    return a.length - b.length || (a < b ? -1 : 1);
  }

  /** A value of the page address, in a browser. */
  static getQueryString(key: string): string | undefined {
    for (const pair of platform.page.query.replace(/^\?/, '').split('&')) {
      const [name, ...value] = pair.split('=');
      if (name === key) return decodePercent(value.join('='));
    }
    return undefined;
  }
}
