/*
 * Tries the rights of guild jobs and the price of the merchant, both pure questions that need
 * tables but no player. For each acting job, all targets and new jobs are run through, so what a
 * row of the table doesn't list must be refused.
 */
import { expect, test } from 'vitest';
import { assign } from '../../../src/api/utils/assign';
import { CDGuildMerchant } from '../../../src/data/excel';
import { E_GuildJob } from '../../../src/shared/enums';
import { SDGuild } from '../../../src/shared/server_data/SDGuild';
import { loadTables } from '../../support/tables';

loadTables();
const { President, VicePresident, Officer, Member } = E_GuildJob;

test.each([
  // May he review and manage, whom may he remove, and which [job, new job] may he give?
  [
    President,
    [true, true],
    [VicePresident, Officer, Member],
    [
      [2, 1],
      [2, 3],
      [2, 4],
      [3, 1],
      [3, 2],
      [3, 4],
      [4, 1],
      [4, 2],
      [4, 3],
    ],
  ],
  [
    VicePresident,
    [true, true],
    [Officer, Member],
    [
      [3, 4],
      [4, 3],
    ],
  ],
  [Officer, [true, false], [], []],
  [Member, [false, false], [], []],
])('rights of job %i', (job, rights, removes, gives) => {
  // The filters keep this order, so the expected lists must follow it too.
  const jobs = [President, VicePresident, Officer, Member];
  expect([SDGuild.canReview(job), SDGuild.canManage(job)]).toEqual(rights);
  expect(jobs.filter((target) => SDGuild.canRemove(job, target))).toEqual(removes);
  // Builds all 16 pairs, among them useless ones such as [2, 2], where the job wouldn't change.
  const pairs = jobs.flatMap((target) => jobs.map((wanted) => [target, wanted] as const));
  expect(pairs.filter(([target, wanted]) => SDGuild.canAppoint(job, target, wanted))).toEqual(gives);
});

test('bargains lower the price of the merchant as far as it goes', () => {
  const goods = assign(new CDGuildMerchant(), { highPrice: 100, lowPrice: 20, cutPrice: [40, 30, 20] });
  // The cuts add up: 100, 60, 30, then 10, which the low price lifts to 20. Bargains beyond the
  // list change nothing more.
  expect([0, 1, 2, 3, 9].map((bargains) => SDGuild.getMerchantPrice(goods, bargains))).toEqual([100, 60, 30, 20, 20]);
});
