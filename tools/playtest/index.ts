// `npm run playtest`: a sensible player plays the sample world for two weeks, 39 minutes a day, against the
// real server. Halls and battles run for real, windows are skipped. Two twins with other luck play beside him, and of each figure the
// middle one counts: it ends with an error if that misses its goal. SEED=7 begins with other luck.
// Beside them four players of other tempers play whatever is open to them; TEMPER=hasty plays one of them alone, TEMPER=sensible
// him without his twins. Each is a process of his own, and takes some two minutes of a processor.
// Fights on a field of dummies show meanwhile whether each level of heroes, weapons and battle cards brings what its text tells.
// DAYS=5 PLAYERS=five.local.json ends after so many days and keeps him, to be played on by hand with the same PLAYERS.
import { execFile } from 'node:child_process';
import { promisify } from 'node:util';
import { others } from '../../server/others';
import type { Player } from '../../src/data/struct';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { news, passShare, STAGES, shareOfHeroes, steps } from './goals';
import { playDay } from './habits';
import { courseOfModes, worst } from './modes';
import { DAYS, keep, me, openHalls, openShops, power, quest } from './player';
import { isCurious, TEMPER, TEMPERS } from './tempers';
import { extra, extremes, hoard, payback, weighTables, worthBySource } from './worth';

const say = (text: string): void => void process.stdout.write(`${text}\n`);
for (const kind of ['log', 'warn'] as const) console[kind] = () => {};

/** There is one player in each process, and only this one's is kept. Tells what the other has printed. */
const beside = (tool: string, settings = {}, ...words: string[]): Promise<string> =>
  promisify(execFile)(process.execPath, ['tools/run.mjs', `tools/playtest/${tool}.ts`, ...words], {
    env: { ...process.env, PLAYERS: '', ...settings },
  }).then(
    ({ stdout }) => stdout,
    ({ stdout, message }) => stdout || message,
  );
const isFull = DAYS >= 14 && !isCurious;
const isAlone = !isFull || !!TEMPER;
const { SEED = 1 } = process.env;
const twins = isAlone ? [] : [1, 2].map((more) => beside('index', { TEMPER: 'sensible', SEED: Number(SEED) + more }));
const company = isAlone ? [] : Object.keys(TEMPERS).map((one) => beside('index', { TEMPER: one }));
const eager = isFull ? beside('eager') : '';
const gains = isAlone ? [] : ['heroes', 'weapons', 'cards'].map((kind) => beside('gains', {}, kind));

type Goal = readonly [what: string, value: number, least: number, most: number];
const figureOf = (line: string): number => Number(/.*: (\S+) \(/.exec(line)?.[1]);
/** Tells how he stands to each, or the middle one of him and the twins, who have told the same. */
function check(goals: readonly Goal[], twins: readonly string[] = []): void {
  const theirs = twins.map((told) => {
    const lines = told.match(/^(?:fine|MISSED).*/gm);
    if (!lines) throw new Error(`a twin has broken off: ${told}`);
    return lines;
  });
  say('');
  for (const [i, [what, value, least, most]] of goals.entries()) {
    const mark = value >= least && value <= most ? 'fine  ' : 'MISSED';
    const own = `${mark} ${what}: ${+value.toFixed(1)} (${least} to ${most})`.replaceAll(' to Infinity', ' or more');
    const line = [own, ...theirs.map((lines) => lines[i])].sort((a, b) => figureOf(a) - figureOf(b))[twins.length >> 1];
    say(line);
    if (line.startsWith('MISSED')) process.exitCode = 1;
  }
}

if (isCurious) {
  for (let day = 1; day <= DAYS; day++) await playDay(day);
  say(`| mode | open since day | rounds | steps | longest halt | its hours |\n|${'---|'.repeat(6)}`);
  for (const line of courseOfModes()) say(line);
  const { halt, first, gone } = worst();
  check([
    [`hours of the longest halt that he could not foresee (${halt[0]})`, halt[1], 0, 24],
    [`day on which he has beaten the first mode (${first[0]})`, first[1], 8, Infinity],
    [`kinds of things that ran out unused (${[...gone.keys()]})`, gone.size, 0, 0],
  ]);
  process.exit();
}

let [lastStage, lastQuest, firstTalent, share] = [Infinity, Infinity, Infinity, 0];
say(`| day | stages | main quest | power | shops | halls | new things | minutes of income won | days to pay back |\n|${'---|'.repeat(9)}`);
for (let day = 1; day <= DAYS; day++) {
  await playDay(day);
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
if (!isFull) process.exit();

const newsOf = (from: number, to: number): number => news.slice(from - 1, to).reduce((sum, one) => sum + one, 0) / (to - from + 1);
const [least, most] = extremes();
const [gathered, days] = hoard(me);
const strength = (one: Player): number => SDPlayer.getBattleMaxHeroPower(one, 7);
const place = 1 + others().filter((one) => strength(one) > strength(me)).length;
const goals: Goal[] = [
  ['day on which the last stage is won', lastStage, 8, 10],
  ['day on which the last main quest is done', lastQuest, 13, 14],
  [`hours for the longest stage (${steps.stage.slowest})`, steps.stage.longest, 0, 60],
  [`hours for the longest other main quest (${steps.quest.slowest})`, steps.quest.longest, 0, 48],
  ['minutes for the longest main quest of an eager first day', Number(await eager), 0, 35],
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
  [`days of income that he has found no use for (${gathered})`, days, 0, 5],
  ['place among the strongest', place, 2, 10],
  ["share of the season's pass, in percent", passShare(), 50, 65],
];
check(goals, await Promise.all(twins));
if (gains.length) {
  const broken = (await Promise.all(gains)).flatMap((lines) => lines.split('\n').filter(Boolean));
  check([['levels that bring less in a fight than they tell', broken.length, 0, 0]]);
  for (const line of broken) say(line);
}
for (const [i, one] of company.entries()) {
  const told = await one;
  say(`\nThe ${Object.keys(TEMPERS)[i]}, and what is open to him:\n\n${told}`);
  if (!told.includes('fine') || told.includes('MISSED')) process.exitCode = 1;
}
process.exit();
