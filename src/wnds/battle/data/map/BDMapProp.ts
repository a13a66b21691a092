// Things that lie on the map. Whoever touches one picks it up; boxes have to be broken open first. Each battle strews its own kinds
// around the player, and monsters leave some behind.
import { MathUtils } from '../../../../api/math/MathUtils';
import { assign } from '../../../../api/utils/assign';
import { type CDChapterProp, CDMapProp } from '../../../../data/excel';
import { type PlayerActor, type PropActor, SBDActor, type SBDHit, SBDMapProp, type SBDWorld } from '../../../../data/struct_battle';
import {
  E_ActorDeadType,
  E_ActorMainType,
  E_BattleConfig,
  E_BDActorEvent,
  E_BDWorldEvent,
  E_Camp,
  E_MapPropType,
  E_TalentSkill,
} from '../../../../shared/enums';
import { SDPlayer } from '../../../../shared/server_data/SDPlayer';
import { BDActor } from '../actors/BDActor';
import { BDWorld } from '../BDWorld';
import { BDLevelupRes } from '../levelup/BDLevelupRes';
import { BDPlayType_PoisonZone } from '../play_type/BDPlayType_PoisonZone';
import { hooks, members, type PropEffect } from '../slots';
import { BDCollision } from '../utils/BDCollision';
import { BDScreen } from '../utils/BDScreen';
import { heal, isDue, openZone, setRect } from '../utils/effects';
import { rate } from '../utils/params';
import { rowOf } from '../utils/rowOf';
import { search } from '../utils/search';
import { BDMapEffect } from './BDMapEffect';
import { updateMove } from './propWeapons';

const { JiTui, Magnet, SupplyBoxA, SupplyBoxStart, Turntable, TimeExtremeStart, TimeExtremeEnd, BattleKingStart, BattleKingEnd } =
  E_MapPropType;

const STREW_EVERY_MS = 256;
const PICK_UP_EVERY_MS = 128;
/** Room to the border of the map. */
const MARGIN = 45;
/** How far from the player they are strewn, where the table says nothing. */
const SPREAD = 100;
/** The ring in which they lie when players fight for the last place. */
const NEAREST = 168;
const FROM_EDGE = 50;

/** Kinds that need nothing but the player. */
const EFFECTS: Readonly<Record<number, PropEffect | undefined>> = {
  [JiTui]: (player, prop, [share = 0]) => BDMapProp.healMaxHpRate(player, prop, rate(share)),
  [Magnet](player, _prop, [width = 0, height = 0]) {
    const zone = openZone(player.world, player);
    setRect(player.world, zone, width, height, true);
    BDLevelupRes.pickUpZoneRes(player.world, zone);
    zone.destroy();
  },
  [Turntable]: ({ world }) => hooks.openTurntable(world),
};

export class BDMapProp {
  /** Its place is set by whoever calls. With `limited` there are never more than so many of the common kinds. */
  static create(world: SBDWorld, source: CDMapProp | number, limited = false): PropActor | null {
    const config = BDMapProp.getConfig(source);
    if (!config) return null;
    const { skillType } = config;
    const there = world.propMgr.getPropExistNum(skillType);
    const hasLimit = limited && skillType !== Magnet && skillType < SupplyBoxStart;
    if (hasLimit && there >= E_BattleConfig.MapPropLimitCount) return null;
    world.propMgr.putPropExistNum(skillType, there + 1);

    const prop = SBDActor.create() as PropActor;
    assign(prop, {
      world,
      camp: E_Camp.Monster,
      actorMainType: E_ActorMainType.MapProp,
      aAName: config.name,
      prop: SBDMapProp.create(),
    });
    prop.prop.config = config;
    prop.prop.needHit = config.hp > 0;
    BDActor.addActor(prop);
    world.dispatch(E_BDWorldEvent.PropItemDropNew, config, prop);
    BDWorld.callLater(world, BDMapProp, keepOnMap, prop, prop.uniqId);
    return prop;
  }

  static getConfig(source: CDMapProp | number): CDMapProp | null {
    return rowOf(CDMapProp, source, 'map prop');
  }

  /** What the battle strews, and what its map does. */
  static initWorldChapterConfig(world: SBDWorld, row: CDChapterProp): void {
    world.chapterPropConfig = row;
    if (row.mapEffect > 0) BDMapEffect.create(world, row.mapEffect, row.mapEffectParam);
  }

  static update(world: SBDWorld): void {
    const fms = world.bossBattle?.param.fms;
    if (!fms?.pickUpMapProp) return;
    if (fms.autoGenerateMapProp && world.chapterPropConfig && isDue(world, world, 'nextCheckPropTime', STREW_EVERY_MS)) {
      strew(world, world.chapterPropConfig);
    }
    if (isDue(world, world, 'nextCheckPickUpPropTime', PICK_UP_EVERY_MS)) letPickUp(world, fms.otherCampPlayerPickUpProp);
    updateMove(world);
  }

  /** Two players may touch the same one: the first gets it. */
  static checkPlayerPickupProp(player: PlayerActor): void {
    search((found) => {
      const props = BDCollision.retrieve(player, player, BDMapProp.checkProp, found).getValues() as PropActor[];
      for (let i = props.length - 1; i >= 0; i--) if (BDMapProp.pickUp(player, props[i])) BDActor.dead(props[i]);
    });
  }

  static checkProp({ prop, dead }: SBDActor): boolean {
    return !!prop && !prop.needHit && dead.type === E_ActorDeadType.UnDead;
  }

  /**
   * Whether it is used up. What the players of a royale pick up goes to their opponents, whose battles call this again with
   * `applies`: then it acts. The kind comes from outside, so that no other one does.
   */
  static pickUp(player: PlayerActor, actor: PropActor, applies = false): boolean {
    const { prop, world } = actor;
    const { skillType, param } = prop.config;
    const isSent = skillType >= TimeExtremeStart && skillType <= TimeExtremeEnd;
    if (isSent && !applies) {
      world.dispatch(E_BDWorldEvent.PickUpMapProp, actor);
      return true;
    }
    if (skillType === SupplyBoxA) return false;
    const effect = EFFECTS[skillType] ?? members.props[skillType];
    if (effect && isSent === applies) effect(player, actor, prop.param ?? param);
    else console.warn(`unknown map prop with type = ${skillType}.`);
    if (skillType >= BattleKingStart && skillType <= BattleKingEnd) return true;
    const there = world.propMgr.getPropExistNum(skillType);
    if (there > 0) world.propMgr.putPropExistNum(skillType, there - 1);
    return true;
  }

  static receiveHit(actor: PropActor, { power }: SBDHit): void {
    const { prop, world } = actor;
    if (!prop.needHit) return;
    prop.hitCount += power;
    actor.dispatch(E_BDActorEvent.MapPropHpUpdate, -power);
    if (prop.hitCount < prop.config.hp) return;
    prop.needHit = false;
    actor.dispatch(E_BDActorEvent.MapPropOpenComplete);
    const content = BDMapProp.breakBoxToCreate(actor);
    if (!content) return;
    const { x, y } = actor;
    assign(BDMapProp.create(world, content, true), { x, y });
    BDActor.dead(actor);
  }

  /** Its parameters are ids and weights in turn. Kinds of which there are enough don't come; without any other it is a magnet. */
  static breakBoxToCreate({ prop, world }: PropActor): CDMapProp | null {
    if (prop.config.skillType !== SupplyBoxA) return null;
    const param = prop.param ?? prop.config.param;
    const ids: number[] = [];
    const weights: number[] = [];
    for (let i = 0; i + 1 < param.length; i += 2) {
      const row = CDMapProp.getData(param[i]);
      if (row && world.propMgr.getPropExistNum(row.skillType) >= E_BattleConfig.MapPropLimitCount) continue;
      ids.push(param[i]);
      weights.push(param[i + 1]);
    }
    return BDMapProp.getConfig(ids[world.dice.weighted(weights)] ?? Magnet);
  }

  /** Players heal better with a talent. */
  static healMaxHpRate(actor: SBDActor, sender: SBDActor, share: number): void {
    const amount = (actor.living?.maxHpV ?? 0) * share;
    const [more = 0] = (actor.player && SDPlayer.getTalentSkillConfigParam(BDWorld.getSDPlayer(actor), E_TalentSkill.SMKC)) ?? [];
    heal(sender, actor, amount * (1 + rate(more)));
  }

  static destroy(_prop: PropActor): void {}
}

function letPickUp(world: SBDWorld, everybody: boolean): void {
  const players = world.getCampPlayerValues();
  for (let i = players.length - 1; i >= 0; i--) {
    const mayPick = everybody ? players[i].dead.type === E_ActorDeadType.UnDead : players[i] === world.ctrlPlayer;
    if (mayPick) BDMapProp.checkPlayerPickupProp(players[i]);
  }
}

function keepOnMap(prop: PropActor, uniqId: number): void {
  if (prop.isSame(uniqId)) BDScreen.clampActorInMapMoveBorder(prop, MARGIN, MARGIN);
}

/** Each kind at its interval, or any of them at a common one. */
function strew(world: SBDWorld, { mapPropId, time, randProp }: CDChapterProp): void {
  for (let i = 0; i < Math.min(mapPropId.length, time.length); i++) createPropItem(world, mapPropId[i], time[i]);
  if (mapPropId.length === 0 && randProp.length > 0) createPropItem(world, world.dice.pick(randProp), time[0] ?? 0, randProp[0]);
}

function createPropItem(world: SBDWorld, id: number, every: number, clock = id): void {
  if (world.gameTime - world.getLastCreatePropTime(clock) < every) return;
  world.putLastCreatePropTime(clock, world.gameTime);
  const prop = BDMapProp.create(world, id, true);
  if (prop) Object.assign(prop, placeOf(world));
}

function placeOf(world: SBDWorld): { x: number; y: number } {
  const { dice, ctrlPlayer, chapterPropConfig, halfViewWidth, playType, bossBattle } = world;
  if (playType.poisonZone && bossBattle?.param.fms.otherCampPlayerPickUpProp) {
    const degrees = dice.random(0, 360);
    const distance = dice.random(NEAREST, Math.max(halfViewWidth, BDPlayType_PoisonZone.getRadius(world) - FROM_EDGE));
    return { x: distance * MathUtils.cosAngle(degrees), y: distance * MathUtils.sinAngle(degrees) };
  }
  const [across, up] = chapterPropConfig?.place ?? [];
  const { x = 0, y = 0 } = ctrlPlayer ?? {};
  return { x: x - (across || SPREAD) * dice.fraction(), y: y - (up || SPREAD) * dice.fraction() };
}
