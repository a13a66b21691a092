// `npm run playtest`: a sensible player plays the sample world for two weeks, 39 minutes a day, against the
// real server. SEED=7 tries other luck. Halls and battles run for real, windows are skipped. Ends with an error if he misses a goal.
// DAYS=5 PLAYERS=five.local.json ends after so many days and keeps him, to be played on by hand with the same PLAYERS.
import { execFileSync } from 'node:child_process';
import { others } from '../../server/others';
import type { Player } from '../../src/data/struct';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { news, passShare, STAGES, shareOfHeroes, steps } from './goals';
import { session } from './habits';
import { born, clock, DAYS, HOUR, keep, me, openHalls, openShops, power, quest } from './player';
import { extra, extremes, payback, weighTables, worthBySource } from './worth';

const say = (text: string): void => void process.stdout.write(`${text}\n`);
for (const kind of ['log', 'warn'] as const) console[kind] = () => {};

/** When he plays, and for how many minutes. */
const SESSIONS = [
  [8, 3],
  [12.5, 15],
  [16, 3],
  [20, 15],
  [23, 3],
] as const;

let [lastStage, lastQuest, firstTalent, share] = [Infinity, Infinity, Infinity, 0];
say(`| day | stages | main quest | power | shops | halls | new things | minutes of income won | days to pay back |\n|${'---|'.repeat(9)}`);
for (let day = 1; day <= DAYS; day++) {
  for (const [hour, minutes] of SESSIONS) {
    clock.advance(Math.max(0, born + ((day - 1) * 24 + hour) * HOUR - clock.now));
    await session(minutes);
  }
  weighTables(me, day);
  if (day === 1) share = shareOfHeroes();
  const stages = me.chapter.passLog.size();
  if (stages === STAGES) lastStage = Math.min(lastStage, day);
  if (me.talentMgr.activeProcessId) firstTalent = Math.min(firstTalent, day);
  if (!quest()) lastQuest = Math.min(lastQuest, day);
  const places = [openShops(), openHalls()].map(({ length }) => length);
  const won = Math.round(extra.get(day) ?? 0);
  const paidBack = (payback.get(day) ?? 0).toFixed(1);
  say(`| ${[day, stages, quest()?.questId ?? 'all done', power(), ...places, news[day - 1], won, paidBack].join(' | ')} |`);
}

say(`\nWhat one claim brings of anything, from the least to the most, in minutes of income, by day:\n`);
for (const line of worthBySource(DAYS)) say(line);
keep();
if (DAYS < 14) process.exit();

const newsOf = (from: number, to: number): number => news.slice(from - 1, to).reduce((sum, one) => sum + one, 0) / (to - from + 1);
const [least, most] = extremes();
// A process of its own, since there is one player in each.
const eager = Number(execFileSync(process.execPath, ['tools/run.mjs', 'tools/playtest/eager.ts']));
const strength = (one: Player): number => SDPlayer.getBattleMaxHeroPower(one, 7);
const place = 1 + others().filter((one) => strength(one) > strength(me)).length;
const GOALS: readonly (readonly [what: string, value: number, least: number, most: number])[] = [
  ['day on which the last stage is won', lastStage, 8, 10],
  ['day on which the last main quest is done', lastQuest, 13, 14],
  ['hours for the longest stage', steps.stage.longest, 0, 60],
  ['hours for the longest other main quest', steps.quest.longest, 0, 48],
  ['minutes for the longest main quest of an eager first day', eager, 0, 35],
  ['new things on day 1', newsOf(1, 1), 60, Infinity],
  ['new things on day 2', newsOf(2, 2), 6, Infinity],
  ['new things a day on days 3 to 5', newsOf(3, 5), 5, Infinity],
  ['new things a day on days 6 to 8', newsOf(6, 8), 3, Infinity],
  ['open shops', openShops().length, 9, Infinity],
  ['open halls', openHalls().length, 6, Infinity],
  ['day on which the first talent has its skill', firstTalent, 1, 3],
  ['level of the talents', me.talentMgr.level, 35, 80],
  ["heroes' share of the coins on day 1, in percent", share, 0, 20],
  [`minutes of income that the least reward brings (${least.source})`, least.worth, 0.5, Infinity],
  [`hours of income that the largest reward brings (${most.source})`, most.worth / 60, 0, 24],
  ['days until the dearest purchase has paid for itself', Math.max(...payback.values()), 0, 14],
  ['place among the strongest', place, 2, 10],
  ["share of the season's pass, in percent", passShare(), 50, 65],
];
say('');
for (const [what, value, least, most] of GOALS) {
  const isMet = value >= least && value <= most;
  say(`${isMet ? 'fine  ' : 'MISSED'} ${what}: ${+value.toFixed(1)} (${least} to ${most})`.replace(' to Infinity', ' or more'));
  if (!isMet) process.exitCode = 1;
}
process.exit();
