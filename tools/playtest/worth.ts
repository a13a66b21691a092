// What rewards are worth to him, in minutes of his income, and after how many days purchases have paid for themselves.
import tables from '../../assets/tables';
import * as t from '../../src/data/excel';
import type { Player } from '../../src/data/struct';
import { E_ItemType, E_ResId, E_RewardType, E_TaskCategory } from '../../src/shared/enums';
import type { GameApi } from '../../src/shared/protocols/serviceProto_gameServer';
import { SDBusiness } from '../../src/shared/server_data/SDBusiness';
import { isCurious } from './tempers';

const { Coin, Book, EnergyShards } = E_ResId;
const DAY = 24 * 60;

/** The income itself, and what is only turned into another form. */
const NO_REWARDS: readonly GameApi[] = [
  'business/UpdateIncome',
  'business/RecvOfflineIncome',
  'business/building/RecvWorkIncome',
  'business/building/ScheduleHeroWork',
  'business/device_project/RecvProjectFee',
  'business/venue/VenueAccreditHero', // pays those who leave for the minutes since they came
  'backpack/UseItem',
  'mail/RecvMailReward',
];
/** Tables whose rewards grow with the player's way: `weighTables`, which looks at all rows on each day, leaves them out. */
const STEPS: readonly { readonly table: string }[] = [
  t.CDBossReward,
  t.CDBusinessBookQuest,
  t.CDChapterAuto,
  t.CDDeviceProjectLevel,
  t.CDMainQuest,
  t.CDSmallBossChapter,
];

/** By source and day: the least and the most that one claim of it brought of anything. */
const found = new Map<string, Map<number, [least: number, most: number]>>();
/** By day: all that came on top of the income, and the longest time in which a purchase pays for itself. */
export const extra = new Map<number, number>();
export const payback = new Map<number, number>();

function note(source: string, day: number, worth: number): void {
  const days = found.get(source) ?? new Map<number, [number, number]>();
  const [least, most] = days.get(day) ?? [Infinity, 0];
  found.set(source, days.set(day, [Math.min(least, worth), Math.max(most, worth)]));
}

const INCOME: readonly number[] = [Coin, Book, EnergyShards];
const isHours = (id: number): boolean => t.CDItemType.getData(id)?.type === E_ItemType.BIZOfflineReward;

/** 0 for what is no income. */
function minutesOf(player: Player, id: number, count: number): number {
  if (isHours(id)) return (t.CDItemType.getData(id)?.param[1] ?? 0) * count;
  return INCOME.includes(id) ? count / (player.business.getEarnSpeed(id) || Infinity) : 0;
}

let weighed: readonly number[] | null = null;

/** Does it, and notes what it has brought. */
export function weigh<R>(player: Player | null, day: number, name: GameApi, category: E_TaskCategory | undefined, act: () => R): R {
  if (!player || isCurious || NO_REWARDS.includes(name)) return act();
  if (name.startsWith('business/device/')) return weighPurchase(player, day, act);
  weighed ??= [...INCOME, ...t.CDItemType.dataMap.getKeys().filter(isHours)];
  const held = weighed.map((id) => player.getRes(id));
  const result = act();
  for (const [i, id] of weighed.entries()) {
    const worth = minutesOf(player, id, player.getRes(id) - held[i]);
    if (worth <= 0) continue;
    note(category ? `${name} ${E_TaskCategory[category]}` : name, day, worth);
    if (id === Coin || t.CDItemType.getData(id)?.param[0] === Coin) extra.set(day, (extra.get(day) ?? 0) + worth);
  }
  return result;
}

/** It costs some days of income, and raises it by a part, in coins and in books. */
function weighPurchase<R>(player: Player, day: number, act: () => R): R {
  const had = player.getRes(Coin);
  const result = act();
  const price = had - player.getRes(Coin);
  if (price <= 0) return result;
  // The speed of earning is written down again when the request is answered.
  const before = (id: number): number => player.business.getEarnSpeed(id);
  const after = SDBusiness.getIncomePerMin(player);
  const days = price / before(Coin) / DAY;
  const raise = [Coin, Book].reduce((sum, id) => sum + (before(id) && (after.get(id) ?? 0) / before(id) - 1), 0);
  if (days > 0 && raise > 0) payback.set(day, Math.max(payback.get(day) ?? 0, days / raise));
  return result;
}

const listOf = (value: unknown): readonly number[] => (Array.isArray(value) ? value : [value]) as number[];

/** What the tables hold for any day. */
export function weighTables(player: Player, day: number): void {
  for (const { table, rows, rules } of tables)
    for (const [kind, id, count] of STEPS.some((one) => one.table === table.table) ? [] : (rules.rewards ?? []))
      for (const row of /need|expend|cost|^item$/i.test(id) ? [] : rows)
        for (const [i, one] of listOf(row[id]).entries()) {
          const worth = kind && listOf(row[kind])[i] !== E_RewardType.Res ? 0 : minutesOf(player, one, listOf(row[count])[i]);
          if (worth) note(table.table, day, worth);
        }
}

/** What money buys may be worth more than a day. */
const SOLD: readonly string[] = [t.CDGiftBag, t.CDFreeSelect, t.CDFundReward, t.CDGuildMerchant].map(({ table }) => table);

/** The least and the most that anything is worth on any day. The first day begins with next to no income, so that all is much. */
export function extremes(): [least: { source: string; worth: number }, most: { source: string; worth: number }] {
  const all = [...found].flatMap(([source, days]) => [...days].map(([day, [least, most]]) => ({ source, day, least, most })));
  const free = all.filter(({ source, day }) => day > 1 && !SOLD.includes(source));
  const low = all.reduce((a, b) => (b.least < a.least ? b : a));
  const high = free.reduce((a, b) => (b.most > a.most ? b : a));
  return [
    { source: low.source, worth: low.least },
    { source: high.source, worth: high.most },
  ];
}

/** What he has gathered most of, and how many days of his income that is. */
export function hoard(player: Player): readonly [what: string, days: number] {
  const all = INCOME.map((id) => [`${E_ResId[id]}`, minutesOf(player, id, player.getRes(id)) / DAY] as const);
  return all.reduce((a, b) => (b[1] > a[1] ? b : a));
}

const short = (value: number): string => `${+value.toFixed(value < 10 ? 1 : 0)}`;

export function* worthBySource(days: number): Generator<string> {
  for (const [source, byDay] of [...found].sort(([a], [b]) => (a < b ? -1 : 1))) {
    const cells = Array.from({ length: days }, (_, i) => [...new Set((byDay.get(i + 1) ?? []).map(short))].join('–'));
    yield `| ${source} | ${cells.join(' | ')} |`;
  }
}
