/*
 * Picks his next battle in several modes, plays it out in a local world and reports the outcome to
 * the server through ask. The usual path is to find the next level, check tickets or energy, let
 * mayFight judge earlier defeats, then call fight and send the result. Two things are shared
 * between the modes: the record of defeats, under a key that names the battle, and hurt, which
 * each fight overwrites. The arena goes another way, as no battle is simulated there.
 */
import * as t from '../../src/data/excel';
import type { BattleRecordParam, Hero } from '../../src/data/struct';
import { E_BattleType, E_GameFeature, E_ResBuyMethod, E_ResId, E_TaskType } from '../../src/shared/enums';
import { CEExerciseBasic, CETimeSpaceBasic } from '../../src/shared/excel_extend/battleMode';
import { CEChapterAuto, CESmallBossChapter } from '../../src/shared/excel_extend/chapter';
import { SDBattleLevel } from '../../src/shared/server_data/SDBattleLevel';
import { SDHero } from '../../src/shared/server_data/SDHero';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { SDTower } from '../../src/shared/server_data/SDTower';
import { BDWorld, E_BattleResult } from '../../src/wnds/battle/data/BDWorld';
import { fightOut, startFight } from '../../test/support/fights';
import { fightFor, pass } from './halls';
import { ask, has, isUnlocked, luck, me, power, quest, ranking, refuse } from './player';
import { temper } from './tempers';

const { Energy } = E_ResId;

/** What the client tells of a battle for the statistics. */
const NOTHING_PICKED = { heroIdArr: [], skillIdArr: [], skillMonsterCount: 0, skillBossCount: 0 };
/**
 * The power he had at his latest defeat, and how many defeats in a row came without a clear gain
 * in power. A win removes the entry.
 */
const lost = new Map<string, { power: number; tries: number }>();
/** The share of his health that the last one still standing has lost. */
let hurt = 0;

/** After two defeats he comes back when he is stronger. */
function mayFight(key: string): boolean {
  const last = lost.get(key);
  return !last || power() > last.power * 1.05 || last.tries < 2 || refuse('too weak');
}

/**
 * The key must be the one that mayFight was asked about, or defeats would not hold him back. The
 * seconds the battle lasted are also spent on his clock through fightFor.
 */
function fight(key: string, place: Partial<BattleRecordParam>): boolean {
  const world = startFight([me], place, 1 + Math.floor(luck.randBySeed(1e6)));
  const { result, seconds } = fightOut(world);
  const living = world.getMonsterValues()[0]?.living;
  // Has to be read before the world is destroyed. A monster with 250 of 1000 HP left gives 0.75;
  // with no monster left it is 0.
  hurt = living ? 1 - (living.hp ?? 0) / (living.maxHpV || 1) : 0;
  BDWorld.destroy(world);
  const isWon = result === E_BattleResult.Won;
  const last = lost.get(key);
  // Defeats at power 1000 and then 1040 make two tries, since 1040 is within 5 percent. The entry
  // now holds 1040, so he stays away until he has more than 1092.
  if (isWon) lost.delete(key);
  else lost.set(key, { power: power(), tries: last && power() <= last.power * 1.05 ? last.tries + 1 : 1 });
  fightFor(seconds);
  return isWon;
}

/** He goes where his quest sends him, and ahead of it only with clearly more power than the game advises. */
function mayExplore(stageId: number): boolean {
  const { questType, param = [] } = quest() ?? {};
  const advised = CESmallBossChapter.chapter.get(stageId)?.get(0)?.passNeedPower ?? 0;
  // With 1000 advised he needs more than 1250, unless his quest names this very stage. A stage
  // without advice counts as 0.
  return power() > advised * 1.25 || (questType === E_TaskType.PassBossLevel && param[0] === stageId);
}

export async function explore(): Promise<boolean> {
  const { chapterId, bossLevel, autoFightId } = me.chapter;
  // Taken before the fight, so that the reward check at the end still asks about the level just
  // played, even if the chapter has moved on.
  const key = SDBattleLevel.levelToStr(me.chapter);
  const stage = CEChapterAuto.getConfig(chapterId, bossLevel, autoFightId);
  if (!stage || me.chapter.getPassLog(key) || !isUnlocked(E_GameFeature.Shop) || !mayExplore(stage.id) || !mayFight(key)) return false;
  const isBoss = stage.gotoBossType === 2;
  if (has(Energy) < (isBoss ? 10 : 6)) return false;
  if (isBoss) {
    ask('battle/energy/UseEnergy', { levelType: 1 });
    const isPass = fight(key, { playType: E_BattleType.Chapter, chapterId, bossLevel });
    // A boss battle is reported whether won or lost, the quick one below only when won.
    ask('battle/PassBossLevel', { chapterId, bossLevel, isPass, ...NOTHING_PICKED });
  } else {
    // Nothing here raises the index itself. The loop ends when it reaches 3 or when the request
    // for energy is turned down.
    while (me.chapter.miniBossFightIndex < 3 && ask('battle/energy/UseEnergy', { levelType: 5 })) await pass(8);
    if (fight(key, { playType: E_BattleType.Quick, chapterId, bossLevel })) ask('battle/PassAutoLevel', {});
  }
  if (me.chapter.getPassLog(key)) ask('battle/RecvBattleProcessReward', { isOneClickClaim: true, chapterId: 0, bossLevel: 0 });
  return true;
}

/** The tower: each stage takes other heroes. Whoever is far too strong need not fight. */
export function climb(): unknown {
  const { challengeMgr } = me.battleMgr;
  const floor = CEExerciseBasic.exerciseMap.get(challengeMgr.level)?.getValues() ?? [];
  const left = floor.filter(({ id }) => !challengeMgr.getChallengePassLog(id)?.passTime);
  if (!left.length) return refuse('all done');
  // Whoever takes what comes goes on to the next stage when he has nobody for the first.
  return (temper.takesFirst ? left : left.slice(0, 1)).some(fightStage);
}

/**
 * False means that he did not enter, for lack of power or heroes, and lets climb try another
 * stage. True means that he tried, whatever came of it.
 */
function fightStage(stage: t.CDExerciseBasic): boolean {
  const { id: levelId, chapterId, bossLevel, mapId, skipNeedPower, heroNum } = stage;
  if (!mayFight(`tower ${levelId}`)) return false;
  const spent = SDHero.getDungeonSendHero(me, chapterId);
  const heroIdArr: number[] = [];
  for (let seat = 0; seat < heroNum; seat++) {
    // Seats are filled in order, each with the first in the ranking who fits and is not yet
    // seated. Spent heroes stay in this list so that the refusal can tell the two reasons apart.
    const fitting = ranking().filter((id) => !heroIdArr.includes(id) && !SDTower.getUnmetNeed(stage, seat, me.heroMgr.getHero(id) as Hero));
    const next = fitting.find((id) => !spent.includes(id));
    if (!next) return refuse(fitting.length ? 'who fits is spent' : 'no hero who fits');
    heroIdArr.push(next);
  }
  const place = { playType: E_BattleType.Tower, chapterId, bossLevel, battleMapId: mapId, limitHeroSelect: true, canSelectHero: heroIdArr };
  const isStrong = SDPlayer.getBattleHerosPower(me, heroIdArr) + SDPlayer.getPlayerAttrPower(me) >= skipNeedPower;
  // Enough power skips the battle and goes straight to the report. A defeat ends here and is not
  // reported.
  if (!isStrong && !fight(`tower ${levelId}`, place)) return true;
  ask('battle/challenge/PassChallengeLevel', { ...NOTHING_PICKED, levelId, heroIdArr });
  ask('battle/challenge/RecvChallengeReward', { levelId });
  if (SDBattleLevel.isPassChallengeLevel(me, chapterId)) ask('battle/challenge/RecvChallengeAchieveReward', { achieveId: chapterId });
  return true;
}

/** The dominators: his best battle is repeated for the other tickets of the day. */
export function dominate(): unknown {
  const { energyChallenge } = me.battleMgr;
  const boss = t.CDEnergyBoss.getData(energyChallenge.level || 1);
  if (!boss) return refuse('all done');
  if (has(E_ResId.DominatorTest) < 1) return refuse('no DominatorTest');
  const { id: levelId, chapterId, bossLevel, mapId: battleMapId, hp1 } = boss;
  // 0 means fight. Otherwise, at level 5, it repeats 5 if that is in the log, else 4; with neither
  // logged he fights in spite of his defeats.
  const best = mayFight(`dominator ${levelId}`) ? 0 : [levelId, levelId - 1].find((id) => energyChallenge.getChallengePassLog(id));
  if (best) return ask('battle/energy_challenge/EnergySweep', { levelId: best });
  const place = { playType: E_BattleType.Dominator, chapterId, bossLevel, battleMapId };
  const isPass = fight(`dominator ${levelId}`, { ...place, limitHeroSelect: true, canSelectHero: ranking().slice(0, 3) });
  // A defeat still counts by the damage done: with hp1 at 2000 and hurt at 0.75, damage is 1500
  // and damagePercent 7500, in ten-thousandths.
  const share = isPass ? 1 : hurt;
  const report = { levelId, isPass, damage: Math.floor(hp1 * share), damagePercent: Math.floor(10_000 * share) };
  return ask('battle/energy_challenge/EnergyPassChallengeLevel', report);
}

/** The invasion: what he has repelled once comes again for the other tickets. */
export function repel(): unknown {
  const { level } = me.battleMgr.monsterInvade;
  const levelId = level + 1;
  if (has(E_ResId.MonsterInvade) < 1) return refuse('no MonsterInvade');
  // Repeats the level already reached when there is no next one or when he has lost too often
  // against it.
  if (!t.CDMonsterInvade.getData(levelId) || !mayFight(`invasion ${levelId}`)) return ask('battle/MonsterInvadeSweep', { levelId: level });
  const isPass = fight(`invasion ${levelId}`, { playType: E_BattleType.Invasion, battleConfigId: levelId });
  return ask('battle/MonsterInvadePassLevel', { levelId, isPass });
}

/** The relics, each once. */
export function search(): unknown {
  const level = me.battleMgr.timeSpaceRelics.level + 1;
  const relic = CETimeSpaceBasic.levelConfig.get(level);
  if (!relic) return refuse('all done');
  if (has(Energy) < relic.expendNum) return refuse('no Energy');
  if (!mayFight(`relic ${level}`)) return false;
  const place = { playType: E_BattleType.TimeSpaceRelics, chapterId: relic.chapterId, bossLevel: level, battleMapId: relic.mapId };
  const isPass = fight(`relic ${level}`, { ...place, limitHeroSelect: true, canSelectHero: ranking().slice(0, 3) });
  // Sent after a defeat too, with isPass telling which it was.
  return ask('battle/time_space_relics/TimeSpaceRelicsPassChallengeLevel', { ...NOTHING_PICKED, level, isPass });
}

/** The arena: whoever is offered first is stronger than he, and the last one weaker. */
export function duel(): unknown {
  const rivals = ask('pvp/PVPGetOpponents', { buyMethod: 0 })?.opponentArr ?? [];
  const playerId = rivals.at(temper.takesFirst ? 0 : -1)?.player?.playerId ?? '';
  if (!ask('pvp/PVPChallenge', { playerId, buyMethod: E_ResBuyMethod.Free })) return false;
  fightFor(40);
  // The result follows from the choice of rival alone: taking the first offered means losing,
  // taking the last means winning.
  return ask('pvp/PVPChallengeResult', { isWin: !temper.takesFirst });
}
