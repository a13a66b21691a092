import { BOSSES, MONSTERS, TRICKSTERS } from './battleField';

type Group = readonly [monster: number, num: number];

/** A little less than a player has at this stage when he spends what the game gives him. All modes count in stages. */
export const powerAt = (stage: number): number => 100 * Math.round(30 + 15 * (stage - 1) ** 1.3);

function ofStage(stage: number, name: string, all: readonly number[]): number {
  const figure = all[stage - 1];
  if (figure === undefined) throw new Error(`assets/tables/waves.ts: ${name} has no number for stage ${stage} of the campaign`);
  return figure;
}

/**
 * The first chapter is for the first hour, the second for the first days, the third for those who have grown for a week. The bosses
 * of the last two are weaker than who stands before them: the circles of light keep the player away from his heroes, and the gas has
 * worn him down by the time the giant comes.
 */
export const campaignStage = (stage: number): number =>
  ofStage(stage, 'campaignStage', [1, 2, 3, 4, 5, 8, 13, 19, 25, 22, 29, 33, 39, 43, 41]);

/** What a player has when he wins each stage of the campaign. */
export const advisedPower = (stage: number): number =>
  1000 * ofStage(stage, 'advisedPower', [3, 4.5, 6.5, 9, 12, 14, 21, 36, 48, 60, 66, 80, 96, 118, 150]);

/** By how much health and attack exceed those of common monsters. */
const [COMMON, ELITE, BOSS] = [
  [1, 1],
  [6, 2],
  [28, 3.2],
];

/** Levels add to a player in even steps, and so do stages to the monsters; what bends their curve asks for stars and equipment. */
function strength(stage: number, monster: number): { hp: number; attack: number } {
  const [hp, attack] = (Object.values(BOSSES) as number[]).includes(monster) ? BOSS : monster === MONSTERS.shield ? ELITE : COMMON;
  const past = stage - 1;
  return { hp: Math.round(hp * (90 + 32 * past + 0.6 * past ** 2)), attack: Math.round(attack * (7 + 1.3 * past + 0.02 * past ** 2)) };
}

/** The columns of up to four groups of monsters. */
export function groups(stage: number, list: readonly Group[]): Record<string, number> {
  const columns: Record<string, number> = {};
  for (const [i, [monster, num]] of list.entries()) {
    const { hp, attack } = strength(stage, monster);
    Object.assign(columns, { [`monster${i + 1}`]: monster, [`num${i + 1}`]: num, [`hp${i + 1}`]: hp, [`attack${i + 1}`]: attack });
  }
  return columns;
}

const TRICKS = Object.values(TRICKSTERS);
const FIRST_TRICKY_STAGE = 8;

/** A crowd of a later stage brings monsters with a trick. One of a swarm comes with its four lines: more would lie on each other. */
function withTrick(wave: readonly Group[], stage: number, i: number): readonly Group[] {
  if (stage < FIRST_TRICKY_STAGE || wave.length < 2) return wave;
  const monster = TRICKS[(stage + i) % TRICKS.length];
  return [...wave, [monster, monster === TRICKSTERS.swarm ? 1 : 2 + Math.floor(i / 2)]];
}

/** The waves of a boss level, each so many seconds behind the one before. */
export const waves = (chapterId: number, bossLevel: number, stage: number, interval: number, list: readonly (readonly Group[])[]) =>
  list.map((wave, i) => ({
    id: chapterId * 10000 + bossLevel * 100 + i + 1,
    chapterId,
    bossLevel,
    bornIndex: i + 1,
    generateNum: wave.length,
    bornInterval: i ? interval : Math.min(interval, 2),
    ...groups(stage, withTrick(wave, stage, i)),
  }));

/** Growing crowds of monsters. */
export const crowds = (count: number): Group[][] =>
  Array.from({ length: count }, (_, i) => [
    [MONSTERS.soldier, 8 + i * 4],
    [i % 2 ? MONSTERS.beetle : MONSTERS.thrower, 2 + i * 2],
    ...(i > 1 ? [[MONSTERS.shield, i - 1] as const] : []),
  ]);

/** Crowds and, at the end, the boss alone. */
export const crowdsAndBoss = (boss: number, count = 5): Group[][] => [...crowds(count), [[boss, 1]]];
