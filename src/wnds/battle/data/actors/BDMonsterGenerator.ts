// Brings the monsters into a battle. Waves come by a clock that stands still during a boss fight and is put forward while the
// field is empty. A boss comes alone: his arrival clears the field.

import { Api } from '../../../../api/system/Api';
import { assign } from '../../../../api/utils/assign';
import { type CDChapterBoss, CDMonsterInvade } from '../../../../data/excel';
import {
  type MonsterActor,
  type SBDAutoBattleMgr,
  type SBDBossBattleMgr,
  SBDBossGenerateInfo,
  type SBDWorld,
} from '../../../../data/struct_battle';
import { E_BattleConfig, E_BattleType, E_BDWorldEvent, E_MonsterType, E_PlayRule } from '../../../../shared/enums';
import { CEBossReward, CEChapterAuto } from '../../../../shared/excel_extend/chapter';
import { BDWorld } from '../BDWorld';
import { BDPlayType_LightFormation } from '../play_type/BDPlayType_LightFormation';
import { BDMonsterSkill } from '../skill/monster/BDMonsterSkill';
import { BDParamUtils } from '../utils/BDParamUtils';
import { BDMonster } from './BDMonster';
import { closeArena, initBoss } from './bossArena';
import { randomMonsterPos, randomMonsterPosUnLimit } from './monsterPlaces';

/** The parts of a wave follow each other so fast. */
const PART_MS = 1000;
/** With nobody left on the field for so long the next wave need not wait. */
const EMPTY_MS = 1000;
/** A boss is announced so long before. */
const WARN_MS = 2000;
/** Such a wave is announced, too. */
const CROWD = 40;
const MOST_MONSTERS = 200;

const GROUPS = [1, 2, 3, 4] as const;
type Columns = Readonly<Partial<Record<`${'monster' | 'num' | 'hp' | 'attack'}${(typeof GROUPS)[number]}`, number>>>;

interface Group {
  readonly id: number;
  readonly num: number;
  readonly hp: number;
  readonly attack: number;
}

export class BDMonsterGenerator {
  static generate(world: SBDWorld): void {
    const { bossBattle, autoBattle } = world;
    if (autoBattle) invade(world, autoBattle);
    if (!bossBattle || bossBattle.bossExist || bossBattle.delayGenerateMonster || bossBattle.monsterIndex < 0) return;
    const waves = wavesOf(world);
    if (waves[bossBattle.monsterIndex]) spawn(world, bossBattle, waves);
  }

  /** In a battle that fights itself, when the last crowd has fallen. */
  static nextCrowd(auto: SBDAutoBattleMgr): void {
    Api.offAll(auto);
    auto.generateTime = 0;
    auto.cleanMonsterEventDone = false;
  }

  /** Which waves bring a boss, and when. In a quick fight he is one of the monsters. */
  static initBossInfo(world: SBDWorld): void {
    const { bossBattle } = world;
    if (!bossBattle || bossBattle.param.playType === E_BattleType.Quick) return;
    const { chapterId, fms } = bossBattle.param;
    const waves = wavesOf(world);
    for (const [monsterIndex, wave] of waves.entries()) {
      if (!groupsOf(wave).some(isBoss)) continue;
      const info = SBDBossGenerateInfo.create();
      info.index = bossBattle.bossInfo.size();
      assign(info, { monsterIndex, delay: delayOf(world, wave) });
      bossBattle.putBossInfo(info.index, info);
    }
    const needsBoss = chapterId > 0 && fms.checkConfigHaveBoss && !fms.inFormationDefenseMode;
    if (needsBoss && bossBattle.bossInfo.size() === 0) console.error('没有boss的战斗!');
  }

  /** For the progress. Of the waves that are over the first group counts as well. */
  static calculateMonsterCount(world: SBDWorld, waves: readonly CDChapterBoss[], current: CDChapterBoss): void {
    const { generateIndex = 0 } = world.bossBattle ?? {};
    const at = waves.indexOf(current);
    let count = 0;
    for (const [i, wave] of waves.entries()) {
      const groups = groupsOf(wave);
      if (i > at) for (const { num } of groups) count += num;
      else if (groups.length > 0) count += groups[0].num - partsOf(groups[0].num, wave, Math.max(0, generateIndex - 1));
    }
    world.monsterMgr.allMonsterCount = count;
  }

  /** While a boss is on the field the first one is he. */
  static initMonsterPosAndSkill(world: SBDWorld, monsters: readonly MonsterActor[]): void {
    const { bossBattle } = world;
    if (monsters.length === 0) return;
    if (bossBattle?.bossExist) {
      initBoss(monsters[0], bossBattle);
      return;
    }
    randomMonsterPos(world, [...monsters]);
    for (const monster of monsters) BDMonsterSkill.arrive(monster);
  }

  /** When the last of each kind comes, in ms of play time; an invasion comes at once. Not for the quick fight, which has no times. */
  static getLastTimes(world: SBDWorld): Map<number, number> {
    const invasion = CDMonsterInvade.getData(world.autoBattle?.param.battleConfigId);
    const times = new Map(invasion ? groupsOf(invasion).map(({ id }) => [id, 0]) : []);
    for (const wave of world.bossBattle?.param.playType === E_BattleType.Quick ? [] : wavesOf(world)) {
      for (const { id } of groupsOf(wave)) times.set(id, Math.max(times.get(id) ?? 0, delayOf(world, wave) + wave.generateNum * PART_MS));
    }
    return times;
  }

  /** The dominator stays, with his arena, for the result screen. */
  static bossDead({ world }: MonsterActor): void {
    const { bossBattle, monsterMgr } = world;
    if (!bossBattle) return;
    const info = bossBattle.getBossInfoValues()[bossBattle.nextBossIndex];
    if (info) info.deadTime = world.gameTime;
    bossBattle.nextBossIndex++;
    bossBattle.generateIndex = 0;
    bossBattle.lastHaveMonsterTime = world.gameTime;
    if (bossBattle.param.playType !== E_BattleType.Dominator) {
      bossBattle.bossExist = false;
      monsterMgr.bossMonster = null;
    }
    closeArena(bossBattle);
    if (bossBattle.monsterIndex < 0) BDWorld.complete(world, true);
  }
}

const wavesOf = (world: SBDWorld): readonly CDChapterBoss[] =>
  BDParamUtils.getChapterConfigMap(world)?.get(world.bossBattle?.param.bossLevel)?.getValues() ?? [];

const delayOf = (world: SBDWorld, wave: CDChapterBoss): number => BDParamUtils.getChapterDelayMap(world).get(wave.id) ?? 0;

function groupsOf(row: Columns): Group[] {
  const groups = GROUPS.map((n) => ({
    id: E_BattleConfig.DebugMonsterGenerate || (row[`monster${n}`] ?? 0),
    num: (row[`monster${n}`] && row[`num${n}`]) || 0,
    hp: row[`hp${n}`] ?? 0,
    attack: row[`attack${n}`] ?? 0,
  }));
  return groups.filter(({ num }) => num > 0);
}

const isBoss = ({ id }: Group): boolean => BDMonster.getConfig(id)?.type === E_MonsterType.Boss;

/** How many of a group have come with so many parts of their wave. The last part brings the rest. */
function partsOf(num: number, { generateNum }: CDChapterBoss, parts: number): number {
  const all = generateNum || 1;
  return parts >= all ? num : Math.min(num, Math.max(1, Math.floor(num / all)) * parts);
}

function spawn(world: SBDWorld, battle: SBDBossBattleMgr, waves: readonly CDChapterBoss[]): void {
  const wave = waves[battle.monsterIndex];
  if (battle.param.playType === E_BattleType.Quick) {
    randomMonsterPos(world, make(world, groupsOf(wave)));
    battle.monsterIndex = -1;
    return;
  }
  const boss = bossOfWave(battle);
  const due = delayOf(world, wave) + battle.generateIndex * PART_MS;
  const clock = putForward(world, battle, boss ? due - WARN_MS : due);
  if (boss && !boss.warnDone && clock >= due - WARN_MS) {
    boss.warnDone = true;
    world.dispatch(E_BDWorldEvent.BigBossComing, true);
  }
  if (clock < due) return;
  if (world.monsterMgr.allMonsterCount === 0) begin(world, battle, waves);
  BDMonster.deadLongCreateByLogic(world, MOST_MONSTERS);
  if (boss) {
    battle.nextBossIndex = boss.index;
    goOn(world, battle, waves);
    bringBoss(world, battle, groupsOf(wave));
  } else bringPart(world, battle, waves);
}

function bossOfWave(battle: SBDBossBattleMgr): SBDBossGenerateInfo | null {
  for (const boss of battle.getBossInfoValues()) if (boss.monsterIndex === battle.monsterIndex) return boss;
  return null;
}

/** Returns the clock of the waves. */
function putForward(world: SBDWorld, battle: SBDBossBattleMgr, to: number): number {
  if (world.monster.size() > 0) battle.lastHaveMonsterTime = world.gameTime;
  const clock = battle.playTime + battle.noMonsterSkipTime;
  if (clock >= to || world.gameTime - battle.lastHaveMonsterTime < EMPTY_MS) return clock;
  battle.noMonsterSkipTime += to - clock;
  return to;
}

/** With the first monsters, also of a resumed battle. */
function begin(world: SBDWorld, battle: SBDBossBattleMgr, waves: readonly CDChapterBoss[]): void {
  const { playType, chapterId, bossLevel } = battle.param;
  BDMonsterGenerator.calculateMonsterCount(world, waves, waves[battle.monsterIndex]);
  const rules = playType === E_BattleType.Chapter && CEBossReward.chapters.get(chapterId)?.get(bossLevel);
  if (!rules || rules.playRule !== E_PlayRule.LightFormation || battle.nextBossIndex > 0) return;
  BDPlayType_LightFormation.create(world, rules.playParam);
}

function bringPart(world: SBDWorld, battle: SBDBossBattleMgr, waves: readonly CDChapterBoss[]): void {
  const wave = waves[battle.monsterIndex];
  const groups = groupsOf(wave);
  if (battle.generateIndex === 0 && groups.reduce((sum, { num }) => sum + num, 0) >= CROWD) {
    world.dispatch(E_BDWorldEvent.BigBossComing, false);
  }
  const before = battle.generateIndex++;
  const part = groups.map((group) => ({
    ...group,
    num: partsOf(group.num, wave, battle.generateIndex) - partsOf(group.num, wave, before),
  }));
  BDMonsterGenerator.initMonsterPosAndSkill(world, make(world, part));
  if (battle.generateIndex >= (wave.generateNum || 1)) goOn(world, battle, waves);
}

/** His companions come after his arrival, or it would sweep them away, too. */
function bringBoss(world: SBDWorld, battle: SBDBossBattleMgr, groups: readonly Group[]): void {
  const boss = groups.find(isBoss);
  if (!boss) return;
  battle.bossExist = true;
  battle.bossExistTime = world.gameTime;
  BDMonsterGenerator.initMonsterPosAndSkill(world, make(world, [{ ...boss, num: 1 }]));
  const companions = groups.map((group) => (group === boss ? { ...group, num: group.num - 1 } : group));
  randomMonsterPos(world, make(world, companions));
}

/** To the next wave. The showcase begins anew behind the last one. */
function goOn(world: SBDWorld, battle: SBDBossBattleMgr, waves: readonly CDChapterBoss[]): void {
  battle.generateIndex = 0;
  battle.monsterIndex++;
  if (battle.monsterIndex >= waves.length) {
    const startsAnew = battle.param.playType === E_BattleType.Gif;
    battle.monsterIndex = startsAnew ? 0 : -1;
    if (startsAnew) battle.playTime = battle.noMonsterSkipTime = 0;
  }
  world.dispatch(E_BDWorldEvent.BossMonsterToNextLevel);
}

function make(world: SBDWorld, groups: readonly Group[]): MonsterActor[] {
  const monsters: MonsterActor[] = [];
  for (const { id, num, hp, attack } of groups) {
    for (let i = 0; i < num; i++) {
      const monster = BDMonster.create(world, id, hp, attack);
      if (monster) monster.monster.posIndex = monsters.push(monster);
    }
  }
  return monsters;
}

/** A battle that fights itself has one crowd. It waits for the player, and he has won when all have fallen. */
function invade(world: SBDWorld, auto: SBDAutoBattleMgr): void {
  if (auto.cleanMonsterEventDone) return;
  if (auto.generateTime > 0) {
    if (world.monster.size() > 0) return;
    auto.cleanMonsterEventDone = true;
    world.dispatch(E_BDWorldEvent.AutoFindMonsterClean);
    return;
  }
  auto.generateTime = world.gameTime || 1;
  const { chapterId, bossLevel, autoFightId } = BDWorld.getSDPlayer(world.ctrlPlayer).chapter;
  auto.chapterConfig = CEChapterAuto.getConfig(chapterId, bossLevel, autoFightId);
  const row = auto.param.playType === E_BattleType.Auto ? auto.chapterConfig : CDMonsterInvade.getData(auto.param.battleConfigId);
  auto.cleanMonsterEventDone = !row;
  if (!row) return;
  randomMonsterPosUnLimit(world, make(world, groupsOf(row)), false, 0);
  world.on(E_BDWorldEvent.ActorReceiveHit, auto, ({ monster }) => {
    auto.attackMonsterTime ||= world.gameTime;
    if (monster) monster.activeType = 1;
  });
}
