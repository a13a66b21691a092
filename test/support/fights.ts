// Whole battles, fought by somebody of ordinary skill with what a player has at that point of the game.
import { newPlayer } from '../../server/newPlayer';
import { assign } from '../../src/api/utils/assign';
import { CDConstant, CDHeroBase, CDPlayerLevel, CDSmallBossChapter } from '../../src/data/excel';
import { MyServer } from '../../src/data/MyServer';
import { BattleRecordParam, Hero, type Player } from '../../src/data/struct';
import type { PlayerActor, SBDWorld } from '../../src/data/struct_battle';
import { FolderFiles } from '../../src/engine/assets/FolderFiles';
import {
  E_BattleMode,
  E_BattleSkillEffectType,
  E_BattleSkillSelType,
  E_BattleType,
  E_BDWorldEvent,
  E_ConstantParam,
  E_HeroConfigId,
  E_ResId,
} from '../../src/shared/enums';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { BDActor } from '../../src/wnds/battle/data/actors/BDActor';
import { BDWorld, E_BattleResult } from '../../src/wnds/battle/data/BDWorld';
import { BDLevelupRes } from '../../src/wnds/battle/data/levelup/BDLevelupRes';
import { getBattleSelectList } from '../../src/wnds/battle/data/skill/skillOffers';
import { hooks } from '../../src/wnds/battle/data/slots';
import { BDParamUtils } from '../../src/wnds/battle/data/utils/BDParamUtils';
import { enrageInTime } from '../../src/wnds/campaign/quick_fight/bossTimeout';
import { runFrame, startBattle } from './battle';
import { NOW } from './player';

const { CaoCao, DaErWen, NeZha, ShangYang, HouYi, ChangE, SunWuKong, YaDianNa, GuanYu } = E_HeroConfigId;
/** In the order in which they join. */
const TEAM = [CaoCao, DaErWen, NeZha, ShangYang, HouYi, ChangE, SunWuKong, YaDianNa, GuanYu];
const LEVELS_OF_CHAPTER = 5;
const LAST_STAGE = 15;
/**
 * Measured in the world's game time, not in the time the test takes.
 */
const LONGEST_MS = 400_000;
const DOMINATOR_PICKS = 3;

/**
 * Stages, chapters and levels all count from 1. Stage 5 is chapter 1, level 5, and stage 6 is
 * chapter 2, level 1; taking 1 off before the remainder keeps the fifth level from becoming level
 * 0 of its chapter.
 */
export const placeOf = (stage: number) => ({
  chapterId: Math.ceil(stage / LEVELS_OF_CHAPTER),
  bossLevel: ((stage - 1) % LEVELS_OF_CHAPTER) + 1,
});

/** He has spent what quests and stages have brought so far, and bought nothing. At the first stage he is new. */
export function playerAt(stage: number, team: readonly E_HeroConfigId[] = TEAM): Player {
  const player = newPlayer('player', '馆长', { id: '', name: '' }, NOW);
  const { heroMgr, weaponMgr } = player;
  // Two levels a stage: 1 at stage 1, 7 at stage 4, 29 at stage 15.
  const level = 2 * stage - 1;
  // Beyond the end of the table the last row's experience is used, and 0 if there is none.
  const { exp = 0 } = CDPlayerLevel.getData(level) ?? CDPlayerLevel.dataMap.getValues().at(-1) ?? {};
  player.putRes(E_ResId.Experience, exp);
  // The place stops at the last stage, while level, weapon and heroes go on growing with larger
  // numbers.
  Object.assign(player.chapter, placeOf(Math.min(stage, LAST_STAGE)));
  assign(weaponMgr.getWeapon(weaponMgr.useWeaponId), { level: stage });
  // Each threshold up to the player's level opens a seat: of 1, 5 and 10, level 7 would open two.
  const seats = CDConstant.getData(E_ConstantParam.BattleSeatNeedLevel)?.paramArr.filter((needed) => needed <= level).length ?? 0;
  // Heroes begin to rise at stage 7, then by one step every three stages. Without the lower bound
  // stages 1 to 3 would give -1.
  const steps = Math.max(0, Math.floor((stage - 4) / 3));
  // Never more heroes than stages, even if more seats are open.
  for (const [seat, configId] of team.slice(0, Math.min(stage, seats)).entries()) {
    // Five steps make a star and the rest become sub-stars: stage 22 has 6 steps, hence one star
    // more and sub-star 1.
    const starLevel = (CDHeroBase.getData(configId)?.startLevel ?? 0) + Math.floor(steps / 5);
    heroMgr.putHero(configId, Hero.create({ configId, level, starLevel, subStarLevel: steps % 5 }));
    heroMgr.getHeroTeam(0)?.putHero(seat, configId);
  }
  return player;
}

/** Stages of the campaign ask for more than the next one each: a player comes to them when his power is what they advise. */
export function readyFor(stage: number): number {
  let reached = 1;
  // Builds a new player for each stage tried, from 1 upwards, until his power suffices. A stage
  // with no advice asks for 0 and is met by the first.
  while (SDPlayer.getBattleTotalPower(playerAt(reached), 0) < advisedPower(stage)) reached++;
  return reached;
}
const advisedPower = (stage: number): number => {
  const { chapterId, bossLevel } = placeOf(stage);
  // Stage 7 is chapter 2, level 2, which makes 20201. If no row has that id, the advised power is
  // 0.
  const id = chapterId * 10_000 + bossLevel * 100 + 1;
  return CDSmallBossChapter.dataMap.getValues().find(({ autoChapterId }) => autoChapterId === id)?.passNeedPower ?? 0;
};

/**
 * Shared by all fights of this module, so that the files are opened once, before the first of
 * them.
 */
let hasFiles = false;

/** The first of the players is the signed-in one. */
export function startFight(players: readonly Player[], place: Partial<BattleRecordParam>, seed = 1): SBDWorld {
  if (!hasFiles) new FolderFiles().open();
  hasFiles = true;
  const param = Object.assign(BattleRecordParam.create(), place);
  const mode = param.playType === E_BattleType.Invasion ? E_BattleMode.AutoFind : E_BattleMode.Boss;
  [MyServer.sdPlayer] = players;
  // A turntable is answered at once with a pick from the level-up offers, so the fight does not
  // depend on anyone operating a window.
  hooks.openTurntable = (world) => pick(world, E_BattleSkillSelType.LevelUp);
  BDParamUtils.init(mode, param);
  const world = startBattle(param.playType, mode, seed, param);
  // Starts at 1, as player 0 is the signed-in one. The others have to be in the map before
  // createAfterComplete is called.
  for (let i = 1; i < players.length; i++) BDWorld.otherPlayerMap.put(i, players[i]);
  BDWorld.createAfterComplete(world);
  // Only a death in camp 0 loses the battle; those in other camps are ignored here.
  world.on(E_BDWorldEvent.PlayerDead, world, ({ campIndex }) => void (campIndex === 0 && BDWorld.complete(world, false)));
  world.on(E_BDWorldEvent.AutoFindMonsterClean, world, () => BDWorld.complete(world, true));
  world.on(E_BDWorldEvent.BossFightComplete, world, () => void world.putPauseGame('over', 1));
  if (param.playType === E_BattleType.Quick) enrageInTime(world);
  if (param.playType === E_BattleType.Dominator) for (let i = 0; i < DOMINATOR_PICKS; i++) pick(world, E_BattleSkillSelType.Dominator);
  pickByTalent(world);
  if (world.ctrlPlayer) takeOver(world.ctrlPlayer, param);
  return world;
}

/** To its end, or for longer than any should last. */
export function fightOut(world: SBDWorld): { result: E_BattleResult; seconds: number } {
  // A result of None therefore means that the time ran out before the battle was decided.
  while (world.battleCompleteState === E_BattleResult.None && world.gameTime < LONGEST_MS) runFrame(world);
  return { result: world.battleCompleteState, seconds: Math.round(world.gameTime / 1000) };
}

/** He lets the game steer, walks into circles of light, takes each pick and uses his weapon's skill when it is ready. */
function takeOver(actor: PlayerActor, { fms, playType }: BattleRecordParam): void {
  const { world, player } = actor;
  // In the arena and in defence formations the steering settings are left as they are.
  if (playType !== E_BattleType.Arena && !fms.inFormationDefenseMode) {
    fms.supportAiMove = true;
    player.nextAiMoveTime = 0;
  }
  // The event merely raises a flag, and the choice is made in the next frame's step rather than in
  // the middle of the dispatch. Several events before that step lead to one choice.
  let isDue = false;
  world.on(E_BDWorldEvent.SelectSkill, world, () => {
    isDue = true;
  });
  BDWorld.stepTimer(world)?.frameLoop(1, world, () => {
    if (isDue) levelUp(world);
    isDue = false;
    // Set anew each frame, so the wish ends as soon as the weapon has less than its skill costs.
    player.weapon.wantToRelease = player.weapon.mp >= player.weapon.config.mp;
    walkIntoLight(actor);
  });
}

function walkIntoLight(actor: PlayerActor): void {
  const { world, player, x, y } = actor;
  const formation = world.playType.lightFormation;
  if (!formation) return;
  const zone = formation.getCircleValues().find(({ complete }) => !complete)?.zone;
  // He walks until he is within half the radius: for a circle of 100, until 50 from its centre.
  // With no unfinished circle left the stick is let go.
  player.inTouch = !!zone && BDActor.getActorDistance(actor, zone) > (zone.circle?.r ?? 0) / 2;
  if (!zone || !player.inTouch) return;
  // The angle is in degrees, measured from the x axis: a zone straight along positive y gives 90.
  player.touchAngle = (Math.atan2(zone.y - y, zone.x - x) * 180) / Math.PI;
  player.inAiMove = false;
  // Each frame of walking moves this a second ahead: at game time 5000 it becomes 6000.
  player.nextAiMoveTime = world.gameTime + 1000;
}

/**
 * Does nothing outside a boss battle. The order matters: the offers are taken at the present
 * index, then the index moves on, the level's configuration is reset for it, and only then are
 * listeners told that the choice is done.
 */
function levelUp(world: SBDWorld): void {
  const { levelupRes } = world.bossBattle ?? {};
  if (!levelupRes) return;
  pick(world, E_BattleSkillSelType.LevelUp);
  levelupRes.skillSelectIndex++;
  BDLevelupRes.resetLevelConfig(world);
  world.dispatch(E_BDWorldEvent.SelectSkillDone, E_BattleSkillSelType.LevelUp);
}

/** What the talents give before the fight. */
function pickByTalent(world: SBDWorld): void {
  const { bossBattle } = world;
  const talents = bossBattle?.getTalentSkill(0);
  // Counts down on the battle's own talent record, so it stands at 0 afterwards: a value of 2
  // gives two picks, 0 gives none.
  for (; talents && talents.selectThreeTimes > 0; talents.selectThreeTimes--) pick(world, E_BattleSkillSelType.Talent);
  assign(bossBattle, { talentSkillSelectDone: true });
}

/** A hero, or else a skill that fights. */
function pick(world: SBDWorld, origin: E_BattleSkillSelType): void {
  const offers = getBattleSelectList(world, origin);
  const best = offers.find(({ hero }) => hero) ?? offers.find(({ skill }) => skill?.effectType === E_BattleSkillEffectType.Active);
  // If neither kind is on offer, the first offer is taken whatever it is.
  world.dispatch(E_BDWorldEvent.SelectSkillProcess, best ?? offers[0], origin);
  // All offers go, the chosen one included, and only after the dispatch, whose listeners still
  // need it.
  for (const offer of offers) offer.destroy();
}
