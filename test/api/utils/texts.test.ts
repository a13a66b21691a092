/*
 * Checks how numbers and templates become text, how queries are read, and how listed words are
 * masked. The number and template tests are mostly tables. The sensitive word tests share one
 * list, which is written as bytes, served by a makeshift asset source and loaded once before them;
 * the last of them then asks for a list that can't be read.
 */
import { beforeAll, describe, expect, test, vi } from 'vitest';
import { Byte } from '../../../src/api/struct/Byte';
import { E_SensitiveWordMatch, SensitiveWord } from '../../../src/api/utils/SensitiveWord';
import { StringUtils } from '../../../src/api/utils/StringUtils';
import { assets } from '../../../src/engine';
import { HeadlessPlatform } from '../../../src/engine/platform/HeadlessPlatform';
import { usePlatform } from '../../../src/engine/platform/platform';

describe('numbers', () => {
  // Digits are cut off and not rounded: 12399 gives 12.39K and 999999 stays 999K. From a hundred
  // units on there are no decimals. The largest unit stops at 999, and negative numbers stay as
  // they are.
  test.each([
    [12.7, '12'],
    [9999, '9999'],
    [10000, '10K'],
    [12399, '12.39K'],
    [12050, '12.05K'],
    [999999, '999K'],
    [1000000, '1M'],
    ['1234567', '1.23M'],
    [123456789, '123M'],
    [1e18, '1bb'],
    [1e21, '999bb'],
    [-50000, '-50000'],
  ])('%s is shown as %s', (value, text) => {
    expect(StringUtils.getBigNumberShow(value)).toBe(text);
  });

  // At most three digits are kept: 1.23, 12.3, 123. Decimals vanish only if they are all zero, so
  // 15000 keeps the last 0 of 1.50.
  test.each([
    [9999, '9999'],
    [10000, '1万'],
    [12345, '1.23万'],
    [15000, '1.50万'],
    [120000, '12万'],
    [123456, '12.3万'],
    [1234567, '123万'],
    [123456789, '1.23亿'],
    ['1000000000', '10亿'],
  ])('%s in ten thousands is %s', (value, text) => {
    expect(StringUtils.getNumberFlag(value)).toBe(text);
  });

  // Empty places between digits give one 零, however many they are, as in 1001; those at the end
  // give none. A leading 一 stays before 十.
  test.each([
    [0, '零'],
    [7, '七'],
    [10, '一十'],
    [12, '一十二'],
    [100, '一百'],
    [105, '一百零五'],
    [110, '一百一十'],
    [1001, '一千零一'],
    [10010, '一万零一十'],
  ])('%i in words is %s', (value, text) => {
    expect(StringUtils.numberToChinese(value)).toBe(text);
  });

  test('with separators, without empty decimals, and in order', () => {
    // The method is passed without its class, so it can't rely on `this`. 1e21 is where JavaScript
    // itself changes to exponents.
    expect([999, 1000, 1234567, 1e21].map(StringUtils.getBigNumberCompleteShow)).toEqual(['999', '1,000', '1,234,567', '1,000,000,000,000,000,000,000']); // biome-ignore format: texts
    expect([12.5, 7, 0.125, -0.125].map((value) => StringUtils.toFixedWithoutEndZero(value))).toEqual(['12.5', '7', '0.13', '-0.13']);
    // As text, 9 would come after 10; only the sign of the result counts.
    expect(['9', '10', '11'].map((text) => Math.sign(StringUtils.compare(text, '10')))).toEqual([-1, 0, 1]);
  });
});

describe('templates', () => {
  // Only a pair of @ encloses a key; a single one is ordinary text.
  test.each([
    ['a@k@b@l@', 'a<k>b<l>'],
    ['@k@ rest', '<k> rest'],
    ['one @ mark', 'one @ mark'],
    ['', ''],
  ])('%j is filled by key', (text, filled) => {
    expect(StringUtils.replaceAllSpecial(text, (key) => `<${key}>`)).toBe(filled);
  });

  test('are filled by position, in the unit that follows', () => {
    StringUtils.weaponName = (id) => `weapon ${id} `;
    // The letter picks the value by position, and what follows it picks the unit: 1500 before %
    // gives 15, 2500 before 秒 gives 2.5, and 3 before 武器 goes through weaponName. There is no
    // seventh value, so &g stays.
    const text = '+&a&%, +&b&%, &c&秒, &d&s, &e&武器, &f&次, &g';
    const filled = '+15%, +12.5%, 2.5秒, 0.5s, weapon 3 武器, 8次, &g';
    expect(StringUtils.replaceAllSpecialWithFlag(text, [1500, 1250, 2500, 500, 3, 8])).toBe(filled);
    // In a replacement string of JavaScript, $& means the matched text; here it must come out
    // literally.
    expect(StringUtils.replaceAll('Hi xxx, xxx', 'xxx', 'a$&b')).toBe('Hi a$&b, a$&b');
  });
});

test('small helpers', () => {
  const device = new HeadlessPlatform();
  // The name mixes the old %u form, which decodeURIComponent rejects, with UTF-8 bytes. An empty
  // value differs from a missing key.
  device.page.query = '?id=7&name=%u5f20%E4%B8%89&empty=';
  usePlatform(device);
  expect(['id', 'name', 'empty', 'none'].map(StringUtils.getQueryString)).toEqual(['7', '张三', '', undefined]);
  // The ending also occurs earlier in the text, so looking for its first place would not do.
  // Unlike the built-in method, startsWith denies an empty beginning.
  expect([StringUtils.endsWith('a.png.png', '.png'), StringUtils.startsWith('a', ''), StringUtils.toVerticalStr('上下')]).toEqual([true, false, '上\n下']); // biome-ignore format: texts
});

describe('sensitive words', () => {
  const { Min, Max } = E_SensitiveWordMatch;

  beforeAll(() => {
    // Comes before the list is loaded: without one, text passes unchanged.
    expect(SensitiveWord.filterText('ab')).toBe('ab');
    const list = new Byte();
    // The list begins with its number of words, which must agree with the loop below.
    list.writeUint16(5);
    for (const word of ['ab', 'abcd', 'x(*', '坏人', 'z']) list.writeString(word);
    const bytes = new Uint8Array(list.__getBuffer().slice(0, list.length));
    assets.source = { kindOf: () => null, read: (path, _kind, done) => done(path === 'sensitive_word' ? bytes : null), url: String };
    const done = vi.fn();
    SensitiveWord.init(done);
    assets.deliver();
    expect(done).toHaveBeenCalledTimes(1);
  });

  // Case and spaces don't hide a word, and spaces around it go with it. A text that is only z
  // stays, though z is listed and masked at the end of a longer one.
  test.each([
    ['xxabyy', 'xx*yy'],
    ['A B', '*'],
    ['hello ab', 'hello*'],
    ['abcx', '*x'],
    ['x(*, X(* and z', '*,*and*'],
    ['z', 'z'],
    ['他是坏人，坏人！', '他是*，*！'],
    ['harmless', 'harmless'],
  ])('%j becomes %j', (text, filtered) => {
    expect(SensitiveWord.filterText(text)).toBe(filtered);
  });

  test('match as short or as long as wanted', () => {
    // Min stops at the first whole word, 2 for ab. Max goes on while the text still follows a
    // listed word: abcx gives 3, as c leads on towards abcd.
    const lengths = [Min, Max].map((type) => ['abcd', 'abcx', 'b'].map((text) => SensitiveWord.checkSensitiveWord(text, 0, type)));
    expect(lengths).toEqual([[2, 2, 0], [4, 3, 0]]); // biome-ignore format: lengths
    expect(SensitiveWord.getSensitiveWord('ab AB ab')).toEqual(['ab ', 'AB ', 'ab']);
  });

  test('a list that cannot be read leaves the old one in force', () => {
    const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
    // The source answers null for this path; ab is masked afterwards only if the earlier list was
    // kept.
    SensitiveWord.init(null, 'none.bin');
    assets.deliver();
    expect(SensitiveWord.filterText('ab')).toBe('*');
    errors.mockRestore();
  });
});
