/*
 * Sets up battles straight from their data, without a window, and moves them on by hand.
 * `startBattle` makes a bare world, which `addMonster` and `addPlayer` fill through `add`;
 * `startTeamBattle` builds on it for whole players. Nothing moves until `run` or `runFrame` is
 * called. The current player and the map of other players are global, so a team battle leaves them
 * set for whatever comes next.
 */
import { MathUtils } from '../../src/api/math/MathUtils';
import { CallLater } from '../../src/api/timer/CallLater';
import type { CDMonster } from '../../src/data/excel';
import { MyServer } from '../../src/data/MyServer';
import { BattleRecordParam, Hero, type Player } from '../../src/data/struct';
import {
  type MonsterActor,
  type PlayerActor,
  SBDActor,
  SBDLiving,
  SBDMonster,
  SBDPlayer,
  type SBDWorld,
} from '../../src/data/struct_battle';
import { FolderFiles } from '../../src/engine/assets/FolderFiles';
import { E_ActorMainType, E_BattleMode, E_BattleType, E_Camp, type E_HeroConfigId } from '../../src/shared/enums';
import { BDActor } from '../../src/wnds/battle/data/actors/BDActor';
import { BDLiving } from '../../src/wnds/battle/data/actors/BDLiving';
import { BDWorld } from '../../src/wnds/battle/data/BDWorld';
import { BDParamUtils } from '../../src/wnds/battle/data/utils/BDParamUtils';
import '../../src/wnds/battle/feature';
import { fixturePlayer } from './player';

/** A battle that nobody watches, past everything that comes before the fight. */
export function startBattle(
  playType = E_BattleType.Chapter,
  mode = E_BattleMode.Boss,
  seed = 1,
  param = BattleRecordParam.create(),
): SBDWorld {
  MathUtils.init();
  param.playType = playType;
  const world = BDWorld.create(mode, param, seed);
  const done = { skipDialogDone: true, dominatorSkillSelectDone: true, showChapterBuffDone: true };
  // Worlds without a boss battle have none of these steps to skip.
  if (world.bossBattle) Object.assign(world.bossBattle, done, { firstPayHeroSelectDone: true, talentSkillSelectDone: true });
  return world;
}

/** A player who brings these heroes, in this order. From ten stars on their special skills have all levels. */
export function ownerOf(heroes: readonly E_HeroConfigId[], starLevel = 5): Player {
  const owner = fixturePlayer();
  const team = owner.heroMgr.getHeroTeam(owner.heroMgr.onBattleTeam);
  // The fixture's own team has to go first, or its heroes could keep seats that the list does not
  // fill.
  team?.clearHeroMap();
  // Seats count from 0: of two heroes, the first gets seat 0 and the second seat 1.
  for (const [seat, configId] of heroes.entries()) {
    owner.heroMgr.putHero(configId, Hero.create({ configId, level: 10, starLevel }));
    team?.putHero(seat, configId);
  }
  return owner;
}

/** The same with the players' characters and teams, as their records have them; they are as large as their art. */
export function startTeamBattle(playType: E_BattleType, players: readonly Player[], param = BattleRecordParam.create()): SBDWorld {
  new FolderFiles().open();
  // `startBattle` sets this too, but `BDParamUtils.init` gets the param before that.
  param.playType = playType;
  BDParamUtils.init(E_BattleMode.Boss, param);
  MyServer.sdPlayer = players[0];
  const world = startBattle(playType, E_BattleMode.Boss, 1, param);
  // The first player is the one in `MyServer`, so the others begin at key 1: three players fill
  // keys 1 and 2.
  for (let i = 1; i < players.length; i++) BDWorld.otherPlayerMap.put(i, players[i]);
  BDWorld.createAfterComplete(world);
  // Set once more, so that it holds whatever `createAfterComplete` has done to the battle.
  if (world.bossBattle) world.bossBattle.talentSkillSelectDone = true;
  return world;
}

/** Frames until so many ms of world time have passed. */
export function run(world: SBDWorld, ms: number): void {
  const end = world.gameTime + ms;
  // The small margin absorbs rounding in the summed time, which could otherwise cost one frame too
  // many. World time has to advance with the frames, or the loop does not end.
  while (world.gameTime < end - 0.01) runFrame(world);
}

export function runFrame(world: SBDWorld): void {
  BDWorld.update(world, 16);
  // Calls put off during the update run at the end of the same frame.
  CallLater.sysCallLater.update();
}

interface Place {
  x?: number;
  y?: number;
  hp?: number;
  /** Side of a square, 0 for that of the art. */
  size?: number;
}

/** A monster without skills that stays where it is. */
export function addMonster(world: SBDWorld, place: Place = {}, row: Partial<CDMonster> = {}): MonsterActor {
  const monster = SBDMonster.create();
  // The row comes from no table. Fields in `row` win over these defaults.
  monster.config = { id: 1, type: 0, scale: 0, weight: 1, ...row } as CDMonster;
  return add(world, E_ActorMainType.Monster, { monster }, place) as MonsterActor;
}

export function addPlayer(world: SBDWorld, place: Place = {}, campIndex = 0): PlayerActor {
  const player = add(world, E_ActorMainType.Player, { player: SBDPlayer.create() }, place, campIndex) as PlayerActor;
  world.putCampPlayer(campIndex, player);
  // Camp index 0 is the player under control; any other index marks the world as having other
  // players.
  if (campIndex === 0) world.ctrlPlayer = player;
  else world.haveOtherPlayer = true;
  return player;
}

function add(world: SBDWorld, kind: E_ActorMainType, parts: Partial<SBDActor>, place: Place, campIndex = 0): SBDActor {
  // Defaults stand in only for what is left out, so a size of 0 stays 0 and the size is not set
  // below.
  const { x = 0, y = 0, hp = 1000, size = 40 } = place;
  const actor = SBDActor.create();
  const camp = kind === E_ActorMainType.Monster ? E_Camp.Monster : E_Camp.Player;
  Object.assign(actor, { world, actorMainType: kind, camp, campIndex, x, y, living: SBDLiving.create() }, parts);
  BDLiving.setMaxHp(actor, hp);
  if (size) BDActor.setWidthHeight(actor, size, size);
  // Comes last, so that the actor has its health and any given size when it is added.
  BDActor.addActor(actor);
  return actor;
}
