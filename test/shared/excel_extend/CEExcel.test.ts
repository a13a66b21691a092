/*
 * Replaces the init of each extended index with a recorder and steps CEExcel through them, to
 * check order, completion and survival of an error.
 */
import { expect, test, vi } from 'vitest';
import { CEExcel } from '../../../src/shared/excel_extend/CEExcel';

test('indexes are built one by one in their order; a broken one is named and the rest goes on', () => {
  const built: number[] = [];
  for (const [i, index] of CEExcel.EXTEND_EXCEL.entries())
    if (index)
      index.init = () => {
        if (i === 3) throw new Error('broken');
        built.push(i);
      };
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});

  expect(CEExcel.isExtendLoadComplete()).toBe(false);
  CEExcel.readExtendLength();
  // One call is one step: the 154th is the first to answer true, and further calls do no harm.
  const answers = Array.from({ length: 155 }, () => CEExcel.init(true));
  expect(answers.indexOf(true)).toBe(153);
  expect(CEExcel.isExtendLoadComplete()).toBe(true);
  expect(built).toEqual([...built].sort((a, b) => a - b));
  expect([CEExcel.failed, errors.mock.calls.length]).toEqual([['CEHeroSkill'], 1]);

  // Once finished, another init builds nothing again.
  const { length } = built;
  expect(CEExcel.init()).toBe(true);
  expect(built.length).toBe(length);
});
