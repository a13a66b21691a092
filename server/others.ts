// Players whom nobody plays: they rent cells, can be raided and robbed, and keep the rankings company.
import { MathUtils } from '../src/api/math/MathUtils';
import type { ValueOf } from '../src/api/net/kinds';
import { E_Timer } from '../src/api/timer/E_Timer';
import { ITimer } from '../src/api/timer/ITimer';
import { TimerUtils } from '../src/api/timer/TimerUtils';
import { assign } from '../src/api/utils/assign';
import { CDChapterAuto, CDDeviceLevel, CDExtendBuilding, CDHeroBase } from '../src/data/excel';
import { Hero, type Player } from '../src/data/struct';
import { E_PlayerPropertyId, E_ResId } from '../src/shared/enums';
import { CEExerciseBasic } from '../src/shared/excel_extend/battleMode';
import type { PlayerSummary } from '../src/shared/protocols/gameServer/common';
import { SDPlayer } from '../src/shared/server_data/SDPlayer';
import { levelOfSeat } from '../src/shared/server_data/terms';
import { newPlayer } from './newPlayer';
import { HIGHEST_LEVEL, raise } from './rivals';

const NAMES = [
  '铁拳阿武',
  '糖醋排骨',
  '云中鹤',
  '夜猫子教练',
  '一拳超甜',
  '老陈拳馆',
  '橘子汽水',
  '风里来浪里去',
  '月亮不营业',
  '胖虎',
  '沙袋杀手',
  '小石头',
  '星际武痴',
  '咏春小白',
  '豆浆油条',
  '无影脚李四',
  '银河保安队',
  '别打脸',
  '馆长本长',
  '晚风',
];
const EARNED = [E_ResId.Coin, E_ResId.Book, E_ResId.EnergyShards];

/**
 * How far those come who play every day, as `npm run playtest` has it; the last entry is a guess. On the first day they are some
 * stages ahead of somebody who is new.
 */
const CAREER = [
  { days: 0, level: 3, power: 4_500, stages: 4, floors: 1, popularity: 80, earned: [50, 5, 5] },
  { days: 1, level: 14, power: 37_000, stages: 7, floors: 1, popularity: 460, earned: [4_000, 45, 35] },
  { days: 2, level: 17, power: 54_000, stages: 9, floors: 5, popularity: 990, earned: [23_000, 105, 85] },
  { days: 3, level: 18, power: 74_000, stages: 10, floors: 12, popularity: 1_000, earned: [30_000, 155, 120] },
  { days: 5, level: 22, power: 108_000, stages: 13, floors: 16, popularity: 2_000, earned: [140_000, 380, 210] },
  { days: 8, level: 24, power: 184_000, stages: 15, floors: 20, popularity: 3_100, earned: [570_000, 1_100, 420] },
  { days: 10, level: 26, power: 205_000, stages: 15, floors: 20, popularity: 3_200, earned: [970_000, 1_450, 570] },
  { days: 14, level: 30, power: 250_000, stages: 15, floors: 20, popularity: 3_300, earned: [1_700_000, 2_000, 900] },
  { days: 60, level: 50, power: 350_000, stages: 15, floors: 20, popularity: 3_300, earned: [2_000_000, 4_000, 1_500] },
] as const;
/** What the last and the first of the invented players have of it. */
const [SLOWEST, FASTEST] = [0.1, 1.2];
/** Heroes of a beginner; one more joins each day, until the bench is full. */
const [TEAM, BENCH] = [4, 12];
/** So many count in the ranking of teams. */
const RANKED = 7;

let players: Player[] | null = null;
let openTime = Infinity;
let grownAt = 0;
/** 0: now. */
let shownAt = 0;

/** Players whom nobody plays have begun when the server's first player did. */
export const beginWith = ({ roles }: Server): void => {
  openTime = Math.min(...roles.all.map(({ player }) => player.playerInfo.serverOpenTime));
};

/** Reads what lies between the two entries around a day. */
function careerAfter(days: number) {
  const from = CAREER.findLast((one) => one.days <= days) ?? CAREER[0];
  const to = CAREER.find((one) => one.days > days) ?? from;
  const share = to === from ? 0 : (days - from.days) / (to.days - from.days);
  return (read: (one: (typeof CAREER)[number]) => number): number => read(from) + (read(to) - read(from)) * share;
}

/** Rarity counts for more than levels: nobody has commoner heroes than those who stand below him. The best ones come first. */
function teamOf(index: number, size: number): CDHeroBase[] {
  const heroes = CDHeroBase.dataMap.getValues().toSorted((a, b) => a.score - b.score);
  const end = TEAM + Math.round((index * (heroes.length - TEAM)) / (NAMES.length - 1));
  return heroes.slice(Math.max(end - size, 0), end).toReversed();
}

/** As much as there is: a house with all its devices and buildings. */
const mostPopularity = (): number =>
  CDDeviceLevel.dataMap.getValues().reduce((sum, { addPop }) => sum + addPop, 0) +
  CDExtendBuilding.dataMap.getValues().reduce((sum, { rewardPop }) => sum + rewardPop, 0);

function grow(player: Player, index: number, now: number): void {
  const days = Math.max(now - openTime, 0) / E_Timer.Day;
  const career = careerAfter(days);
  const paceOf = (place: number): number => SLOWEST + ((FASTEST - SLOWEST) * (place % NAMES.length)) / (NAMES.length - 1);
  const pace = paceOf(index);
  const { heroMgr, playerInfo, chapter, battleMgr, business } = player;
  const level = Math.max(1, Math.round(career((one) => one.level) * Math.sqrt(pace)));
  const team = teamOf(index, Math.min(TEAM + Math.floor(days), BENCH));
  heroMgr.clearHeroMap();
  // Levels alone would not carry the best through a second week.
  const stars = days > 7 ? 1 : 0;
  for (const { id: configId, startLevel } of team)
    heroMgr.putHero(configId, Hero.create({ configId, level: 1, starLevel: startLevel + stars }));
  for (const [seat, { id }] of team.entries()) if (levelOfSeat(seat) <= level) heroMgr.getHeroTeam(0)?.putHero(seat, id);
  const power = career((one) => one.power) * pace;
  raise(HIGHEST_LEVEL, (heroLevel) => {
    for (const hero of heroMgr.getHeroValues()) hero.level = heroLevel;
    return SDPlayer.getBattleMaxHeroPower(player, RANKED) >= power;
  });
  // Each is good at something else.
  for (const [k, resId] of EARNED.entries())
    business.putEarnSpeed(resId, Math.ceil(career(({ earned }) => earned[k]) * paceOf(index + 7 * k)));
  const popularity = Math.round(career((one) => one.popularity) * paceOf(index + 3));
  player.putProperty(E_PlayerPropertyId.Popularity, Math.min(popularity, mostPopularity()));
  business.prosperous = Math.floor(SDPlayer.getProsperous(player));
  const stages = CDChapterAuto.dataMap.getValues().filter(({ smallLevel }) => smallLevel === 1);
  const { chapterId, level: bossLevel } = stages[Math.min(Math.floor(career((one) => one.stages) * pace), stages.length - 1)];
  assign(chapter, { chapterId, bossLevel });
  battleMgr.challengeMgr.level = MathUtils.clamp(Math.floor(career((one) => one.floors) * pace), 1, CEExerciseBasic.exerciseMap.size());
  assign(playerInfo, { level, logoutTime: now - index * E_Timer.Hour, power: SDPlayer.getBattleTotalPower(player, 0, false) });
}

/** The first ones are beginners, the last ones have come far. They go on as the server's days pass. */
export function others(): readonly Player[] {
  const now = shownAt || ITimer.getServerTime();
  players ??= NAMES.map((name, i) => {
    const player = newPlayer(`other_${i + 1}`, name, { id: '', name: '' }, now - (i + 1) * E_Timer.Day);
    const heroes = CDHeroBase.dataMap.getKeys();
    assign(player.playerInfo, { headIcon: heroes[i % heroes.length], online: i % 3 === 0 });
    return player;
  });
  const hour = Math.floor((now - Math.min(openTime, now)) / E_Timer.Hour) + 1;
  if (hour !== grownAt) for (const [i, player] of players.entries()) grow(player, i, now);
  grownAt = hour;
  return players;
}

/** Meanwhile they are as they were at that time. */
export function asOf(time: number, work: () => unknown): void {
  shownAt = time;
  try {
    work();
  } finally {
    shownAt = 0;
  }
}

/** From 1 for the last of the invented players; 0 for somebody who is played. */
export const rungOf = (player: Player): number => others().indexOf(player) + 1;

/** Whoever has not been here since the viewer's week began still has the score of an earlier one. */
export const isOfWeek = (player: Player, viewer: Player): boolean =>
  rungOf(player) > 0 || player.playerInfo.loginTime >= TimerUtils.getWeekZeroTime(viewer.playerInfo.loginTime);

export const summaryOf = (player: Player): ValueOf<typeof PlayerSummary> => SDPlayer.playerDataToPlayerInfo(player);

/** The weapon in use, as an opponent's client gets it. */
export function weaponOf({ weaponMgr }: Player) {
  const { level = 1, topped = 1, subTopped = 0 } = weaponMgr.getWeapon(weaponMgr.useWeaponId) ?? {};
  return { weaponId: weaponMgr.useWeaponId, level, startLevel: topped, subStartLevel: subTopped };
}

interface Server {
  readonly roles: { readonly all: readonly { readonly player: Player }[] };
}

/** Those whom somebody plays, who stand first where they are equal, and those whom nobody does. */
export const everybody = ({ roles }: Server): Player[] => [...roles.all.map(({ player }) => player), ...others()];
