/*
 * Creates, destroys and creates again one record of each exported class, expecting the same object
 * with a higher uniqId, then pins some enum sizes.
 */
import { expect, test } from 'vitest';
import * as records from '../../src/data/struct_business';

const classes = Object.entries(records).filter(([, one]) => typeof one === 'function') as unknown as [
  string,
  { create(): { destroy(): void; uniqId: number }; index: { EnumCount: number } },
][];

test('every record of the business comes back from its pool as if it were new', () => {
  expect(classes.length).toBeGreaterThan(80);
  for (const [name, type] of classes) {
    const one = type.create();
    // Copied before destroy, because the reused object shows its new number afterwards.
    const { uniqId } = one;
    one.destroy();
    expect(type.create(), name).toBe(one);
    expect(one.uniqId, name).toBeGreaterThan(uniqId);
  }
  expect([records.E_SBIZActor.WORLD, records.E_SBIZActor.EnumCount, records.E_SBIZCustomer.EnumCount]).toEqual([0, 26, 66]);
  expect([records.E_SBIZVenue.EnumCount, records.E_SBIZHero.EnumCount, records.E_SBIZCustomerMgr.EnumCount]).toEqual([33, 31, 12]);
});
