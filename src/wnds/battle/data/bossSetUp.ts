// What stands before the first step of a battle: the borders of its map, the picks that the player still has to make, the
// players with their heroes, and the talents that act in it.

import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { CDBattleSkill, CDMapProp, CDMapTerrain, CDMapTypeInfo, CDPlayerWeapon } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { type BattleRecordParam, Hero, type Player, Weapon } from '../../../data/struct';
import { SBDBattleSelectSkill, SBDBattleSkill, SBDBossBattleMgr, SBDTalentSkillMgr, type SBDWorld } from '../../../data/struct_battle';
import {
  E_BattleConfig,
  E_BattleMode,
  E_BattleSkillSelType,
  E_BattleType,
  E_BDActorEvent,
  E_BDWorldEvent,
  E_MapPropType,
  E_TalentSkill,
  E_VipPrivilegeType,
} from '../../../shared/enums';
import { SDManagePrivilege } from '../../../shared/server_data/SDManagePrivilege';
import { BDHero } from './actors/BDHero';
import { BDMonsterGenerator } from './actors/BDMonsterGenerator';
import { BDPlayer } from './actors/BDPlayer';
import { talentParams } from './actors/playerTalents';
import { BDRecord } from './BDRecord';
import { BDWorld } from './BDWorld';
import { BDLevelupRes } from './levelup/BDLevelupRes';
import { BDMapProp } from './map/BDMapProp';
import { BDSelectSkill } from './skill/BDSelectSkill';
import { BDTalentSkill } from './skill/BDTalentSkill';
import { BDParamUtils } from './utils/BDParamUtils';
import { heal } from './utils/effects';

/** The world waits while one of these holds it. Screens ask for the smallest one present. */
export const WAIT_HERO_PICK = 'wait_first_pay_hero_select_three_skill';
export const WAIT_TALENT_PICK = 'wait_talent_skill_select_three_skill';
/**
 * BDChapterBuff.active takes this one away once the bonuses are in force.
 */
export const SHOW_CHAPTER_BUFF = 'show_battle_chapter_buff';

/** Seats of the largest team. */
const MOST_HEROES = 9;
/**
 * Key of this one transformation among those that the player may have at the same time.
 */
const TRANSFORMED = 'prop_12001';

/**
 * Puts the battle's record in place first, then reads the map. Without map data, or with a scope
 * of 0 by 0, the borders keep the values they had.
 */
export function initBossBattle(world: SBDWorld, param: BattleRecordParam): void {
  world.bossBattle = SBDBossBattleMgr.create();
  world.bossBattle.param = param;
  const map = CDMapTerrain.getData(BDWorld.getMapId(world));
  if (!map) return;
  world.canNotMoveCameraX = map.canRemoveEyes === 0;
  const [width = 0, height = 0] = map.mapScope;
  if (!width && !height) return;
  // Borders are half of the full size: a scope of 2000 gives 1000. A debug size other than 0
  // replaces that of the map.
  world.moveBorderWidth = (E_BattleConfig.DebugMapMoveWidth || width) / 2;
  world.moveBorderHeight = (E_BattleConfig.DebugMapMoveHeight || height) / 2;

  const art = CDMapTypeInfo.getData(E_BattleConfig.DebugMapBorderType || map.mapTypeId || 1);
  if (!art) return;
  // One height serves for above and below, so the larger of the two railings counts. A missing or
  // zero entry stands for 50.
  const fence = Math.max(art.railingUp[2] || 50, art.railingDown[2] || 50);
  // The view also shows the fence.
  world.viewBorderWidth = world.moveBorderWidth && world.moveBorderWidth + (art.railingRight[1] || 20);
  // A border of 0 stays 0 instead of turning into the bare height of the fence. A half height of
  // 800 with a fence of 50 gives 850.
  world.viewBorderHeight = world.moveBorderHeight && world.moveBorderHeight + fence;
}

/** Which of the steps before the fight are due. Screens take the player through them. */
export function initPicks(world: SBDWorld): void {
  // Each of the three sets a done flag of its own on the battle, true where nothing is left to do.
  const { bossBattle } = world;
  if (!bossBattle) return;
  initDominatorSelectSkill(world, bossBattle);
  initFirstPaySelectSkill(world, bossBattle);
  initChapterBuff(world, bossBattle);
}

/** A saved battle has its skills. */
function initDominatorSelectSkill(world: SBDWorld, battle: SBDBossBattleMgr): void {
  const goesOn = !battle.param.unCareTalentSelectSkill && BDRecord.isHaveRecord(world);
  // Sets only the flag and puts no pause. It stays false just for a Dominator battle that does not
  // go on from a record.
  battle.dominatorSkillSelectDone = battle.param.playType !== E_BattleType.Dominator || goesOn;
}

function initFirstPaySelectSkill(world: SBDWorld, battle: SBDBossBattleMgr): void {
  const { param } = battle;
  // With `createHeroInStart` the heroes come from createPlayerAndHero, so there is nobody left to
  // pick.
  const mayPickHero = !param.unCareFirstPaySelectSkill && !param.fms.createHeroInStart;
  const isDue = mayPickHero && SDManagePrivilege.hasPrivilege(MyServer.sdPlayer, E_VipPrivilegeType.GameStart);
  // Also done when the team has no hero in any seat, since a pick without choices could not be
  // finished. A team of [0, 0, 0] counts as empty.
  battle.firstPayHeroSelectDone = !isDue || !teamOf(MyServer.sdPlayer, param).some((hero) => hero > 0);
  if (!battle.firstPayHeroSelectDone) world.putPauseGame(WAIT_HERO_PICK, world.gameTime + 1);
}

function initChapterBuff(world: SBDWorld, battle: SBDBossBattleMgr): void {
  // Without bonuses the flag is true from the start, and BDChapterBuff.active then returns at
  // once.
  battle.showChapterBuffDone = battle.param.getChapterBuffKeys().length === 0;
  // Flag and pause belong together: whoever sets the flag later has to remove the pause too, or
  // the world goes on waiting.
  if (!battle.showChapterBuffDone) world.putPauseGame(SHOW_CHAPTER_BUFF, world.gameTime + 1);
}

/** The heroes that a player brings, by seat; the signed-in one may have picked others for this battle. */
export function teamOf(player: Player, param: BattleRecordParam | null): readonly number[] {
  // The limited choice replaces the saved team altogether. Callers pass null for other players,
  // whose own team then counts.
  if (param?.limitHeroSelect) return param.canSelectHero;
  return player.heroMgr.getHeroTeam(player.heroMgr.onBattleTeam)?.getHeroValues() ?? [];
}

/**
 * The order matters: the rules set up the listeners, then the players come into the world, then
 * their heroes. Idle battles have no boss battle and take their param from `autoBattle`.
 */
export function createPlayerAndHero(world: SBDWorld): void {
  const { bossBattle } = world;
  const { param } = bossBattle ?? world.autoBattle ?? {};
  if (!param) return;
  if (bossBattle) initRules(world, param);
  else if (E_BattleConfig.AutoBattleCoverMode) BDWorld.setViewScale(world, 1 / E_BattleConfig.AutoBattleCoverModeViewScale);

  // The own player comes first and so has camp index 0. The others are spread into a new array
  // before the map is emptied, so clearing it does not lose them.
  const players = [ownPlayer(world, param), ...BDWorld.otherPlayerMap.getValues()];
  BDWorld.otherPlayerMap.clear();
  for (const [campIndex, player] of players.entries()) {
    // Has to be there before initTalentSkill, which looks it up by the same index and skips a side
    // that has none.
    bossBattle?.putTalentSkill(campIndex, SBDTalentSkillMgr.create());
    // A player without a base config borrows that of the own player.
    const actor = BDPlayer.create(world, player.playerBaseConfigId || players[0].playerBaseConfigId, campIndex, player);
    if (actor) actor.aAName = player.playerInfo.nickname || '主角';
  }

  const { DebugHeroBornAuto, DebugBattleBug, DebugHeroAllStar } = E_BattleConfig;
  const isTrial = DebugHeroBornAuto || DebugBattleBug || DebugHeroAllStar;
  // In other battles no hero is there at the start; they join one by one through the picks that
  // initRules listens for.
  if (world.battleMode !== E_BattleMode.AutoFind && !param.fms.createHeroInStart && !isTrial) return;
  const teams = players.map((player, campIndex) => teamOf(player, campIndex === 0 ? param : null));
  // At least nine rounds, more if a team is longer. A shorter team reads past its end, which
  // counts as an empty seat below.
  const seats = Math.max(MOST_HEROES, ...teams.map((team) => team.length));
  // Seat after seat across the sides, so that none is ahead.
  for (let seat = 0; seat < seats; seat++) {
    // With teams [5, 0] and [7, 8] the order is 5, 7, 8.
    for (const [campIndex, team] of teams.entries()) {
      const hero = players[campIndex].heroMgr.getHero(team[seat] ?? 0);
      const actor = hero && BDHero.create(world, hero, campIndex);
      // The showcase begins with what it is opened for.
      if (actor && param.playType === E_BattleType.Gif) BDHero.setMp(actor, actor.hero.maxMpV);
    }
  }
}

function initRules(world: SBDWorld, param: BattleRecordParam): void {
  BDMonsterGenerator.initBossInfo(world);
  // False when props are not generated by themselves, which skips the next step just as missing
  // props do.
  const props = param.fms.autoGenerateMapProp && BDParamUtils.getChapterProps(param);
  if (props) BDMapProp.initWorldChapterConfig(world, props);
  if (param.fms.battleSelectSkill) {
    world.battleSkill = SBDBattleSkill.create();
    world.on(E_BDWorldEvent.SelectSkillProcess, world, (pick) => {
      // Stays empty when the pick has no hero or the player does not own him; the chain below then
      // goes on to the next kind.
      const hero = pick?.hero && MyServer.sdPlayer.heroMgr.getHero(pick.hero.id);
      // One pick has one effect: a skill goes before a hero, and a hero before the chicken leg.
      if (pick?.skill) BDSelectSkill.process(world, pick.skill);
      else if (hero) BDHero.create(world, hero);
      else if (pick?.chickenLeg) eat(world);
    });
  }
  world.on(E_BDWorldEvent.Prop_12001_Update, world, () => transform(world));
  if (param.fms.levelUpRes) BDLevelupRes.init(world);
  if (param.playType === E_BattleType.Gif) BDWorld.setViewScale(world, 1 / 1.3);
}

function eat({ ctrlPlayer }: SBDWorld): void {
  // Without data the share is 0 and nothing is healed. With a share of 3000 over 10000, a player
  // with 5000 maximum HP gets 1500.
  const [share = 0] = CDMapProp.getData(E_MapPropType.JiTui)?.param ?? [];
  if (ctrlPlayer) heal(ctrlPlayer, ctrlPlayer, (ctrlPlayer.living.maxHpV * share) / E_BattleConfig.PERCENT_BASE);
}

/** The player stays transformed for as long as one of the props acts. */
function transform({ ctrlPlayer, propMgr, gameTime }: SBDWorld): void {
  const isChanged = propMgr.prop12001.size() > 0;
  // Goes on only when the state really changes, so a second prop, or the end of one of two, does
  // not announce the transformation again.
  if (!ctrlPlayer || isChanged === !!ctrlPlayer.living.magicallyChange.get(TRANSFORMED)) return;
  if (isChanged) ctrlPlayer.living.putMagicallyChange(TRANSFORMED, gameTime);
  else ctrlPlayer.living.removeMagicallyChange(TRANSFORMED);
  // Sent after the change, so that listeners on the player and on the world read the new state.
  ctrlPlayer.dispatch(E_BDActorEvent.MagicallyChange);
  ctrlPlayer.world.dispatch(E_BDWorldEvent.ActorMagicallyChange, ctrlPlayer);
}

/** Only the idle battle fights with the live record: what a battle changes must not reach it. */
function ownPlayer(world: SBDWorld, param: BattleRecordParam): Player {
  if (param.playType === E_BattleType.BgHangup) return MyServer.sdPlayer;
  const copy = MyServer.sdPlayer.clone();
  // The world owns the copy from here on and frees it at its own end, so nothing may hold on to it
  // longer.
  world.putFreeWhenDestroy('player', copy);
  if (param.playType === E_BattleType.Gif) equipForShow(world, param, copy);
  return copy;
}

/** The showcase shows one weapon or one hero at its best. */
function equipForShow(world: SBDWorld, { gifHeroId, gifWeaponId }: BattleRecordParam, { weaponMgr, heroMgr }: Player): void {
  // To show a hero the player carries the first weapon of the table; otherwise the weapon itself
  // is the show.
  const weaponId = gifHeroId ? CDPlayerWeapon.dataMap.getValues()[0].id : gifWeaponId;
  if (weaponId) {
    const weapon = weaponMgr.getWeapon(weaponId) ?? Weapon.create();
    // Beside a hero the weapon stays modest, at level 100; on show it gets level 2000. A weapon
    // the player already has is raised in place, which touches only the copy.
    Object.assign(weapon, { id: weaponId, subTopped: 1 }, gifHeroId ? { topped: 1, level: 100 } : { topped: 5, level: 2000 });
    weaponMgr.putWeapon(weaponId, weapon);
    weaponMgr.useWeaponId = weaponId;
    // The first weapon of the table gets no active skill, and so a hero's showcase has none
    // either.
    if (weaponId > CDPlayerWeapon.dataMap.getKeys()[0]) showActiveSkill(world, weaponId);
  }
  const team = heroMgr.getHeroTeam(heroMgr.onBattleTeam);
  // Emptied in both cases: a weapon is shown without heroes, a hero alone in seat 0.
  team?.clearHeroMap();
  if (!gifHeroId) return;
  const hero = heroMgr.getHero(gifHeroId) ?? Hero.create();
  assign(hero, { configId: gifHeroId, starLevel: 10, level: 2000, subStarLevel: 1, workLevel: 1 });
  heroMgr.putHero(gifHeroId, hero);
  team?.putHero(0, gifHeroId);
}

function showActiveSkill(world: SBDWorld, weaponId: number): void {
  const timer = BDWorld.stepTimer(world);
  const pickSkill = (): void => {
    const pick = SBDBattleSelectSkill.create();
    // The last three digits of the weapon id lead to its skill: 12003 gives 3, then 13 times
    // 100000 plus 5, which is 1300005.
    pick.skill = CDBattleSkill.getData(100_000 * (10 + (weaponId % 1000)) + 5);
    world.dispatch(E_BDWorldEvent.SelectSkillProcess, pick, E_BattleSkillSelType.Gif);
    // Destroyed right after the event, so a listener has to take what it needs while it is called.
    pick.destroy();
  };
  const release = (): void => {
    // Read anew at each release, as the player does not exist yet when the timer is set.
    const { ctrlPlayer } = world;
    if (ctrlPlayer) ctrlPlayer.player.weapon.releaseActiveSkill?.(ctrlPlayer);
  };
  // The player is created after this function returns, so the pick has to wait a little.
  ITimer.once(100, world, pickSkill, null, timer);
  ITimer.loop(10_000, world, release, null, timer);
}

/** What the talents of a side set before the fight. Each needs all of its parameters. */
const TALENTS: readonly [
  talent: E_TalentSkill,
  needed: number,
  apply: (state: SBDTalentSkillMgr, p: readonly number[], now: number) => void,
][] = [
  [E_TalentSkill.KTQX, 1, (state, [picks]) => assign(state, { selectThreeTimes: picks })],
  [E_TalentSkill.CXEC, 1, (state, [rolls]) => assign(state, { reSelectTimes: rolls })],
  [E_TalentSkill.LCNY, 2, (state, [toDropMonsterNum, leftDropCount]) => assign(state, { toDropMonsterNum, leftDropCount })],
  [
    E_TalentSkill.SMYQ,
    2,
    (state, [smyqDuration, share], now) =>
      assign(state, { smyqDuration, smyqHpRatio: share / E_BattleConfig.PERCENT_BASE, smyqNextTime: now + smyqDuration }),
  ],
  [
    E_TalentSkill.FLJJ,
    3,
    (state, [fljjDuration, fljjHeroNum, fljjMp], now) =>
      assign(state, { fljjDuration, fljjHeroNum, fljjMp, fljjNextTime: now + fljjDuration }),
  ],
];

/**
 * Needs the players and their talent states, so createPlayerAndHero has to run first.
 */
export function initTalentSkill(world: SBDWorld): void {
  const { bossBattle } = world;
  if (!bossBattle) return;
  const { param } = bossBattle;
  // Done until a side proves to have picks; one such side is enough to turn it back to false.
  bossBattle.talentSkillSelectDone = true;
  // Leaves before any talent is applied, not just before the pick.
  if (param.unCareTalentSelectSkill) return;
  for (const actor of world.getCampPlayerValues()) {
    const state = bossBattle.getTalentSkill(actor.campIndex);
    const player = BDWorld.getSDPlayer(actor);
    if (!state) continue;
    BDTalentSkill.processYXQH(world, player, actor.campIndex);
    for (const [talent, needed, apply] of TALENTS) {
      const params = talentParams(player, talent, needed);
      // Times count from now: a duration of 5000 set at 1000 makes the next time 6000. Shares
      // become fractions, 2000 over 10000 being 0.2.
      if (params) apply(state, params, world.gameTime);
    }
    if (!state.selectThreeTimes) continue;
    bossBattle.talentSkillSelectDone = false;
    // Where picking does not stop the battle, the flag alone tells that a pick is open.
    if (!param.fms.selectSkillNotStopBattle) world.putPauseGame(WAIT_TALENT_PICK, world.gameTime + 1);
  }
}
