// Keeps a running battle on the device, so that the player can go on with it later, and brings it back: waves, heroes, picks, level,
// health and clocks. There is one saved battle for each player and play type; monsters on the field are not part of it.
import { Loader } from '../../../api/io/Loader';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { CDBattleLevelup, CDBattleSkill, CDHeroBase } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { BattleRecord, BattleRecordParam } from '../../../data/struct';
import { type MonsterActor, SBDBattleSelectSkill, type SBDBossBattleMgr, SBDWorld } from '../../../data/struct_battle';
import { E_BattleSkillSelType, E_BDWorldEvent } from '../../../shared/enums';
import { BDHero } from './actors/BDHero';
import { BDMonster } from './actors/BDMonster';
import { BDMonsterGenerator } from './actors/BDMonsterGenerator';
import { BDWorld } from './BDWorld';
import { BDChapterBuff } from './buff/BDChapterBuff';

/** A battle, or the play type of those that are not running. */
type Source = SBDWorld | number;

const KEY = 'BOSS_BATTLE_RECORD_SAVE_KEY_';
const PARAM = '_ps';
/** The first moments are not worth it. */
const FIRST_MS = 1000;
const VIEW_SCALE_MS = 800;
const { Record } = E_BattleSkillSelType;

/** After each of these there is something new to keep. */
const MOMENTS = [
  E_BDWorldEvent.HeroCreate,
  E_BDWorldEvent.TalentInfoUpdate,
  E_BDWorldEvent.BossMonsterToNextLevel,
  E_BDWorldEvent.ViewScaleUpdate,
  E_BDWorldEvent.SelectSkillProcess,
  E_BDWorldEvent.BattlePlayerReborn,
] as const;

export class BDRecord {
  /** What a battle that comes back does must not be saved over it. */
  static inReadBattleRecord = false;

  static getRecordKey(source: Source): string | null {
    const playType = playTypeOf(source);
    return playType === undefined ? null : `${KEY}${MyServer.sdPlayer.playerId}_${playType}`;
  }

  static init(world: SBDWorld): void {
    for (const moment of MOMENTS) world.on(moment as number, world, schedule);
  }

  /** Not while a boss is there or nothing is left to come: from such a state no battle can go on. */
  static writeBossBattleRecord(world: SBDWorld): void {
    const { bossBattle, ctrlPlayer, battleCompleteState } = world;
    const key = BDRecord.getRecordKey(world);
    if (!key || !bossBattle || bossBattle.bossExist || bossBattle.monsterIndex < 0) return;
    if (battleCompleteState || !ctrlPlayer || ctrlPlayer.living.hp <= 0) return;
    const record = snapshot(world, bossBattle);
    Loader.setLocalStorage(key, record.stringify(true));
    Loader.setLocalStorage(key + PARAM, bossBattle.param.stringify(true));
    record.destroy();
  }

  /** For a new battle, when its players are there. One that was saved on another level is dropped. */
  static readBossBattleRecord(world: SBDWorld): void {
    const { bossBattle } = world;
    if (MyServer.UnUseServer || !bossBattle || !BDRecord.isHaveRecord(world)) return;
    const key = BDRecord.getRecordKey(world);
    let saved: BattleRecord | null = null;
    BDRecord.inReadBattleRecord = true;
    try {
      saved = BattleRecord.create(JSON.parse((key && Loader.getLocalStorage(key)) ?? ''));
      restore(world, bossBattle, saved);
    } catch (error) {
      console.error(error);
      SuspendTip.add('进度读取失败');
    } finally {
      BDRecord.inReadBattleRecord = false;
      saved?.destroy();
    }
  }

  /** For a battle: whether it can go on with it. */
  static isHaveRecord(source: Source): boolean {
    const key = BDRecord.getRecordKey(source);
    const param = key && Loader.getLocalStorage(key) ? BDRecord.readBossBattleParam(source) : null;
    const isSameLevel = !(source instanceof SBDWorld) || (!!param && isFor(source, param));
    param?.destroy();
    if (param && !isSameLevel) BDRecord.clearBossBattleRecord(source);
    return !!param && isSameLevel;
  }

  /** How the saved battle was started; whoever asks destroys it. A damaged one is dropped with its battle. */
  static readBossBattleParam(source: Source): BattleRecordParam | null {
    const key = BDRecord.getRecordKey(source);
    const text = key && Loader.getLocalStorage(key + PARAM);
    if (!text) return null;
    let saved: BattleRecordParam | null = null;
    try {
      saved = BattleRecordParam.create(JSON.parse(text));
    } catch {
      // No JSON.
    }
    if (saved?.playType === playTypeOf(source)) return saved;
    saved?.destroy();
    BDRecord.clearBossBattleRecord(source);
    return null;
  }

  static clearBossBattleRecord(source: Source): void {
    const key = BDRecord.getRecordKey(source);
    if (!key) return;
    Loader.clearLocalStorage(key);
    Loader.clearLocalStorage(key + PARAM);
  }
}

const playTypeOf = (source: Source): number | undefined => (source instanceof SBDWorld ? source.bossBattle?.param?.playType : source);

/** At the end of the frame, once. */
function schedule(this: SBDWorld): void {
  const isWorthIt = this.gameTime > FIRST_MS && this.bossBattle?.param.fms.haveGameRecord;
  if (isWorthIt && !BDRecord.inReadBattleRecord) ITimer.callLater(this, write);
}

function write(this: SBDWorld): void {
  BDRecord.writeBossBattleRecord(this);
}

function isFor({ bossBattle }: SBDWorld, saved: BattleRecordParam): boolean {
  const fields = ['chapterId', 'bossLevel', 'battleConfigId'] as const;
  return fields.every((field) => bossBattle?.param[field] === saved[field]);
}

function snapshot(world: SBDWorld, battle: SBDBossBattleMgr): BattleRecord {
  const { monsterMgr, battleSkill, ctrlPlayer } = world;
  const { recordKillRate, deadMonsterCount, allMonsterCount } = monsterMgr;
  const { playTime, passTime, noMonsterSkipTime, nextBossIndex, levelupRes } = battle;
  const record = BattleRecord.create();
  assign(record, { gameTime: world.gameTime, playTime, passTime, noMonsterSkipTime, bossIndex: nextBossIndex });
  const killed = recordKillRate + ((1 - recordKillRate) * deadMonsterCount) / (allMonsterCount || 1);
  assign(record.chapter, {
    monsterIndex: battle.monsterIndex,
    generateIndex: battle.generateIndex,
    bossExistTime: battle.bossExistTime,
    viewScale: world.viewScaleFinal || 1,
    monsterKillProgress: Math.min(1, Math.max(0, killed)),
  });
  for (const { hero } of world.getHeroValues()) record.hero.put(hero.config.id, 1);
  if (battleSkill) {
    for (const [to, from] of [
      [record.skill.order, battleSkill.selectOrder],
      [record.skill.selectTime, battleSkill.selectTime],
      [record.skill.level, battleSkill.level],
    ]) {
      to.setKeyAndValueList(from.getKeys(), from.getValues());
    }
    assign(record.skill, { energy: levelupRes?.energy ?? 0, levelUppLevel: levelupRes?.config.level ?? 0 });
  }
  const { selectThreeTimes, reSelectTimes, leftDropCount } = battle.getTalentSkill(0) ?? {};
  assign(record.talent, { selectThreeTimes, reSelectTimes, leftDropCount });
  const { adRebornCount, resRebornCount, firstPayHeroSelectActive } = battle;
  const { living, player } = ctrlPlayer ?? {};
  assign(record.others, { adRebornCount, resRebornCount, firstPayHeroSelectActive, playerHp: living?.hp });
  const { releaseActiveSkillCount, mp: weaponMp, wsHeiDongMoDaoShu: book } = player?.weapon ?? {};
  assign(record.others, { releaseActiveSkillCount, weaponMp, weaponRebornUsed: !!book?.rebornSuperTime && !book.rebornCount });
  return record;
}

function restore(world: SBDWorld, battle: SBDBossBattleMgr, saved: BattleRecord): void {
  const { chapter, talent, others, gameTime, passTime, playTime, noMonsterSkipTime } = saved;
  const { monsterIndex, generateIndex, viewScale } = chapter;
  assign(battle, { monsterIndex, generateIndex });
  world.monsterMgr.recordKillRate = chapter.monsterKillProgress;
  for (const id of saved.hero.getKeys()) {
    const isThere = world.ctrlPlayer && BDHero.getHeroByConfigId(world.ctrlPlayer, id);
    if (!isThere) repeatPick(world, { hero: CDHeroBase.getData(id) });
  }
  repeatSkills(world, battle, saved);
  const { selectThreeTimes, reSelectTimes, leftDropCount } = talent;
  assign(battle.getTalentSkill(0), { selectThreeTimes, reSelectTimes, leftDropCount });
  const { adRebornCount, resRebornCount, firstPayHeroSelectActive } = others;
  assign(battle, { adRebornCount, resRebornCount, firstPayHeroSelectActive, firstPayHeroSelectDone: true });
  if (!selectThreeTimes) battle.talentSkillSelectDone = true;
  // The player has seen the bonuses. They come before his health, which they may raise.
  BDChapterBuff.active(world);
  restorePlayer(world, others);

  // The field is empty only from now on.
  assign(battle, { passTime, playTime, noMonsterSkipTime, nextBossIndex: saved.bossIndex, lastHaveMonsterTime: gameTime });
  world.gameTime = gameTime;
  // Props are due at their intervals from now on, not all at once.
  const { mapPropId = [], randProp = [] } = world.chapterPropConfig ?? {};
  for (const id of [...mapPropId, ...randProp.slice(0, 1)]) world.putLastCreatePropTime(id, gameTime);
  if (viewScale && viewScale !== 1) BDWorld.setViewScale(world, viewScale, VIEW_SCALE_MS);
  BDMonsterGenerator.initMonsterPosAndSkill(world, restoreMonsters(world, saved));
}

function repeatPick(world: SBDWorld, content: Partial<Pick<SBDBattleSelectSkill, 'hero' | 'skill'>>): void {
  const pick = Object.assign(SBDBattleSelectSkill.create(), content);
  world.dispatch(E_BDWorldEvent.SelectSkillProcess, pick, Record);
  pick.destroy();
}

/** Each at the time of its pick and at once with the level that it had reached. */
function repeatSkills(world: SBDWorld, { levelupRes }: SBDBossBattleMgr, { skill }: BattleRecord): void {
  if (!world.battleSkill) return;
  for (const family of skill.order.getValues()) {
    const level = skill.level.get(family);
    if (!level) {
      console.error('sel skill read error.');
      continue;
    }
    world.gameTime = skill.selectTime.get(family) ?? 0;
    repeatPick(world, { skill: CDBattleSkill.getData(family + level) });
  }
  if (levelupRes) {
    levelupRes.energy = skill.energy;
    levelupRes.config = CDBattleLevelup.getData(skill.levelUppLevel) ?? levelupRes.config;
    levelupRes.skillSelectIndex = levelupRes.config.level - 1;
  }
  world.dispatch(E_BDWorldEvent.SelectSkillDone, Record);
}

function restorePlayer({ ctrlPlayer }: SBDWorld, others: BattleRecord['others']): void {
  if (!ctrlPlayer) return;
  const { living, player } = ctrlPlayer;
  const { playerHp, releaseActiveSkillCount, weaponMp, weaponRebornUsed } = others;
  // Asked for first: with a new maximum the present HP change, too.
  const maxHp = Math.floor(living.maxHpV);
  living.hp = Math.min(playerHp || maxHp, maxHp);
  assign(player.weapon, { releaseActiveSkillCount, mp: weaponMp });
  if (weaponRebornUsed) assign(player.weapon.wsHeiDongMoDaoShu, { rebornCount: 0 });
}

function restoreMonsters(world: SBDWorld, { chapter }: BattleRecord): MonsterActor[] {
  return chapter.leftMonster.getValues().flatMap(({ id, maxHp, attack, hp }) => {
    const monster = BDMonster.create(world, id, maxHp, attack);
    if (monster) monster.living.hp = hp;
    return monster ?? [];
  });
}
