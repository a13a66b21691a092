// All that he can enter beside the campaign: since when, how far he comes, and what stops him for how long.
import * as t from '../../src/data/excel';
import type { VenueGame } from '../../src/data/struct';
import { E_BIZVenueType, E_GameFeature, E_LuckDrawCount } from '../../src/shared/enums';
import { dueOfBoardPass, dueOfSeasonPass, isAnyDue } from '../../src/shared/server_data/passes';
import { SDGame3Tiles } from '../../src/shared/server_data/SDGame3Tiles';
import { SDGameMining } from '../../src/shared/server_data/SDGameMining';
import { SDVenue } from '../../src/shared/server_data/SDVenue';
import { climb, dominate, duel, repel, search } from './battles';
import { type Chore, each, work } from './chores';
import { ask, clock, gone, HOUR, isUnlocked, me, obstacle, pickOne, ranking, refuse, today } from './player';

/**
 * What play, playAny and the final table need to know of a mode. The members are functions because
 * the player does not exist until he logs in, and his state must be read anew at each call.
 */
interface Mode {
  readonly isOpen: () => boolean;
  /** One round of it, or the seconds that it took; false where something is in the way. */
  readonly play: () => unknown;
  /** How many of its steps are behind him. Without them it has no end. */
  readonly steps?: () => readonly [done: number, all: number];
}

const { GravityChamber, AbilityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;
const F = E_GameFeature;
const opens = (feature: E_GameFeature) => (): boolean => isUnlocked(feature);
/**
 * The chores come from a function, so that each round builds them from the state of that moment.
 */
const game = (venueId: E_BIZVenueType, play: () => readonly Chore[]): Mode => ({
  isOpen: () => SDVenue.isGameOpen(me, venueId),
  play: () => work(play()),
});
/** One with a field that is laid out first, and again when it is cleared. */
const field = (
  venueId: E_BIZVenueType,
  isFree: (index: number, one: VenueGame) => boolean,
  touch: (index: number) => Chore,
  layOut: Chore,
) =>
  game(venueId, () => {
    const one = me.business.getVenue(venueId)?.venueGame;
    // With no venue, no game yet or no free index, the list is empty and the round lays out a
    // field instead. Otherwise each free index becomes a chore.
    const free = one?.getMapKeys().filter((index) => isFree(index, one)) ?? [];
    return free.length ? each(free, touch) : [layOut];
  });

/** His rivals are made to his measure: who wins is luck. */
function reign(): unknown {
  ask('pvp_battle_king/BattleKingSetHeroLineup', { heroIdArr: ranking().slice(0, 6) });
  if (!ask('pvp_battle_king/BattleKingMatch', {})) return false;
  const { logId } = ask('pvp_battle_king/BattleKingStartGame', {}) ?? {};
  // The fewer rivals are left ahead of him, the more he has beaten: rank 1 reports 4 kills, rank 5
  // none. The rank is drawn even if the start was refused, and each draw uses up luck, so moving
  // this line changes what a seed repeats.
  const rank = pickOne([1, 2, 3, 4, 5]);
  return logId && ask('pvp_battle_king/BattleKingGameResult', { logId, rank, killCount: 5 - rank });
}

function meet(): unknown {
  const { guildId: id, dailyTask } = me.guildMgr;
  // Without a club, applying to the recommended ones is the whole round. A refused list counts as
  // an empty one, here and below.
  if (!id) return work(each(ask('guild/GetRecommendGuild', {})?.guildList ?? [], ({ _id }) => [3, 'guild/ApplyGuild', { id: _id }]));
  return work([
    ...each(dailyTask.getKeys(), (taskId) => [2, 'guild/ReceiveGuildDailyTaskReward', { taskId }]),
    ...each(t.CDGuildProcessReward.dataMap.getKeys(), (rewardId) => [2, 'guild/ReceiveGuildTaskProcessReward', { rewardId }]),
    ...each(ask('guild/GetGuildRedPacket', { id })?.packetList ?? [], ({ _id }) => [2, 'guild/RecvGuildRedPacket', { id: _id }]),
    ...each(ask('guild/GetGuildHelpInfo', { id })?.helpList ?? [], ({ playerId }) => [2, 'guild/HelpMember', { playerId }]),
    [2, 'guild/ReceiveHelpReward', {}],
    [2, 'guild/PublishHelp', { heroId: ranking()[0] }],
    [2, 'guild/BargainGoods', {}],
    [2, 'guild/BuyGoods', {}],
  ]);
}

const roll = (): unknown =>
  work([
    [2, 'mini_world/MWLevelUp', {}],
    ...each(me.miniWorldMgr.dailyTask.getDailyTaskValues(), ({ taskId }) => [2, 'mini_world/MWRecvDailyTaskReward', { taskId }]),
    [1, 'mini_world/MWPVPResult', { isWin: true }],
    [3, 'mini_world/MWPVPChallenge', { playerId: '' }],
    [3, 'mini_world/MWDiceInImprison', {}],
    [3, 'mini_world/MWDice', { multiple: 1 }],
  ]);

/**
 * A pool without an end time counts as endless and goes last: end times 0, 500 and 200 are sorted
 * as 200, 500, 0. Two endless ones keep their order.
 */
function draw(): unknown {
  // Coupons end with their pool.
  const pools = me.luckDrawMgr.getLuckDrawInfoValues().toSorted((a, b) => (a.endTime || Infinity) - (b.endTime || Infinity));
  const { TenDraw, OneDraw } = E_LuckDrawCount;
  return work(
    pools.flatMap(({ cardPoolType, cardPoolId }) => {
      const colours = t.CDDrawBasic.getData(cardPoolId)?.wishParams ?? [];
      const wishes = t.CDEquipBasic.dataMap.getValues().filter(({ color }) => colours.includes(color));
      // At most one wish, and an empty list where the pool has no wish colours or no item matches
      // them.
      const wishIdArr = wishes.slice(0, 1).map(({ id }) => id);
      return each([TenDraw, OneDraw], (drawCountType) => [8, 'luck_draw/LuckDrawCard', { cardPoolType, drawCountType, wishIdArr }]);
    }),
  );
}

/** A take that he surely had the time for. */
function link(): Chore[] {
  const [item = 0] = t.CDConnectGame.getData(1)?.items ?? [];
  return [
    [2, 'business/venue/game/RecvVenueGameReward', { venueId: TherapyRoom, resIdArr: [item], resNumArr: [1] }],
    [60, 'business/venue/game/UseVenueGameStep', { venueId: TherapyRoom }],
  ];
}

/**
 * The keys name the courses and the rows of the table, and their order is the order of turns in
 * playAny.
 */
const MODES: Readonly<Record<string, Mode>> = {
  arena: { isOpen: opens(F.PVP), play: duel },
  invasion: {
    isOpen: opens(F.MonsterInvade),
    play: repel,
    steps: () => [me.battleMgr.monsterInvade.level, t.CDMonsterInvade.dataMap.size()],
  },
  dominators: {
    isOpen: opens(F.DominatorChallenge),
    play: dominate,
    steps() {
      const { energyChallenge } = me.battleMgr;
      const ids = t.CDEnergyBoss.dataMap.getKeys();
      // A log alone is not enough, it needs a pass time: of three bosses with logs, two of them
      // with a time, this gives 2 of 3.
      return [ids.filter((id) => energyChallenge.getChallengePassLog(id)?.passTime).length, ids.length];
    },
  },
  "king's battle": { isOpen: opens(F.BattleKing), play: reign },
  tower: {
    isOpen: opens(F.TowerBattle),
    play: climb,
    steps() {
      const ids = t.CDExerciseBasic.dataMap.getKeys();
      const { challengeMgr } = me.battleMgr;
      return [ids.filter((id) => challengeMgr.getChallengePassLog(id)?.passTime).length, ids.length];
    },
  },
  relics: {
    isOpen: opens(F.TimeSpaceRelics),
    play: search,
    steps: () => [me.battleMgr.timeSpaceRelics.level, t.CDTimeSpaceBasic.dataMap.size()],
  },
  mine: field(AbilityChamber, SDGameMining.isCanDig, (index) => [1, 'business/venue/game/DigGameMining', { index }], [
    1,
    'business/venue/game/GenerateGameMiningMap',
    { isOneClickClaim: false },
  ]),
  chips: game(GravityChamber, () => [[2, 'business/venue/game/UseVenueGameStep', { venueId: GravityChamber }]]),
  tiles: field(Bathroom, SDGame3Tiles.isCanTake, (index) => [1, 'business/venue/game/TakeGame3Tiles', { index }], [
    1,
    'business/venue/game/GenerateGame3TilesMap',
    {},
  ]),
  links: game(TherapyRoom, link),
  board: { isOpen: opens(F.MiniWorld), play: roll },
  club: { isOpen: opens(F.Guild), play: meet },
  draws: { isOpen: opens(F.Recruitment), play: draw },
  passes: {
    isOpen: opens(F.Passport),
    play() {
      const levels = t.CDPermitLevel.dataMap
        .getValues()
        .filter((row) => row.permitId === me.passportMgr.id && row.level > 0 && isAnyDue(dueOfSeasonPass(me, row)));
      const tiers = t.CDMiniWorldLimitAct.dataMap.getValues().filter((row) => isAnyDue(dueOfBoardPass(me, row)));
      // With nothing due, no request is made that could name an obstacle. This names one
      // beforehand, in words that FORESEEN matches; a request that is refused afterwards
      // overwrites it.
      refuse('all taken');
      return work([
        ...each(levels, ({ level }) => [2, 'passport/RecvPassportReward', { level }]),
        ...each(tiers, ({ id }) => [2, 'mini_world/MWRecvPassportReward', { id }]),
      ]);
    },
  },
};

/** What the game says before it happens. */
const FORESEEN = /^(no |too weak|all |ExpendItemLimit|TimeNotReached|TimeOver|Already|CountFull)/;

interface Course {
  readonly since: number;
  rounds: number;
  /** The most steps that were behind him, and the day on which there were no more. */
  done: number;
  end: number;
  /** What is in his way now, and the most hours that each thing has been. */
  obstacle: string;
  from: number;
  readonly longest: Map<string, number>;
}
/**
 * A mode gets its entry when play first finds it open, so one that never opened is missing here.
 */
const courses = new Map<string, Course>();

/** The seconds that a round takes beside its fights; 0 where there is none for him. */
export function play(name: string): number {
  const { isOpen, play: playRound, steps } = MODES[name];
  if (!isOpen()) return 0;
  const course = courses.get(name) ?? { since: today(), rounds: 0, done: 0, end: Infinity, obstacle: '', from: 0, longest: new Map() };
  courses.set(name, course);
  // The obstacle is shared by everything he asks. Left as it was, a refusal from elsewhere could
  // be booked as a halt of this mode.
  refuse('');
  const round = playRound();
  // A mode without steps gets 0 of 1, so it never counts as beaten.
  const [done, all] = steps?.() ?? [0, 1];
  course.rounds += Number(!!round);
  course.done = Math.max(course.done, done);
  if (done === all) course.end = Math.min(course.end, today());
  const now = round ? '' : obstacle;
  // A new reason, or a round that succeeds, starts the count again. Refused for the same reason at
  // 10:00 and at 16:00, with nothing else between, he has halted for 0 and then 6 hours. The time
  // after the last refused round is not counted.
  if (now !== course.obstacle) Object.assign(course, { obstacle: now, from: clock.now });
  if (now) course.longest.set(now, Math.max(course.longest.get(now) ?? 0, (clock.now - course.from) / HOUR));
  // A number of seconds is returned as it is, while true or a reply counts as 1: 12 gives 12, a
  // reply object gives 1, and false, null or undefined gives 0.
  return Number(round) || Number(!!round);
}

let turn = 0;
/** They take turns: a round of the next one that has one for him. */
export function playAny(): number {
  const names = Object.keys(MODES);
  let seconds = 0;
  // The turn moves on even past modes that are closed or halted, and is kept between calls. Of the
  // 14 modes, turn 13 is the passes and turn 14 the arena again. Each is tried once at most, so
  // the result is 0 when none has a round.
  for (let tried = 0; tried < names.length && !seconds; tried++) seconds = play(names[turn++ % names.length]);
  return seconds;
}

/**
 * Of equal halts the first one stays, and an empty list or halts of 0 hours leave 'nothing'.
 */
const longestOf = (stops: Iterable<readonly [why: string, hours: number]>): readonly [why: string, hours: number] =>
  [...stops].reduce((a, b) => (b[1] > a[1] ? b : a), ['nothing', 0]);

export function* courseOfModes(): Generator<string> {
  for (const [name, { steps }] of Object.entries(MODES)) {
    // Modes that never opened still get their row, filled from these defaults.
    const { since = '–', rounds = 0, done = 0, longest = [] } = courses.get(name) ?? {};
    const [why, hours] = longestOf(longest);
    yield `| ${name} | ${since} | ${rounds} | ${steps ? `${done} of ${steps()[1]}` : ''} | ${why} | ${Math.round(hours)} |`;
  }
}

/** Of all modes: the longest halt that he could not foresee, and the first that he has beaten. */
export function worst() {
  const all = [...courses];
  // Each halt carries the name of its mode, so the same reason in two modes stays apart. One such
  // as 'no Vitality' is dropped as foreseen.
  const halts = all.flatMap(([name, { longest }]) =>
    [...longest].flatMap(([why, hours]) => (FORESEEN.test(why) ? [] : [[`${name}: ${why}`, hours] as const])),
  );
  const ends = all.map(([name, { end }]) => [name, end] as const);
  // Modes not yet beaten have Infinity as their end, so 'none' remains if that holds for all. Of
  // two beaten on the same day, the one that opened first is named.
  return { halt: longestOf(halts), first: ends.reduce((a, b) => (b[1] < a[1] ? b : a), ['none', Infinity]), gone };
}
