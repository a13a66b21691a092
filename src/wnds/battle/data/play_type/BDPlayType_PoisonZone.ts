// The rule of the battle king: a circle closes on the players and poisons whoever reaches out of it. A player's side falls with
// him, and his killer draws a bonus from a deck that all share.
import { assign } from '../../../../api/utils/assign';
import { SortUtils } from '../../../../api/utils/SortUtils';
import { CDBattleKingKillBuff } from '../../../../data/excel';
import {
  type PlayerActor,
  type SBDActor,
  SBDPtPoisonZone,
  SBDPtPoisonZoneBuff,
  SBDPtPoisonZoneBuffInfo,
  type SBDWorld,
} from '../../../../data/struct_battle';
import { E_ActorDeadType, E_BattleConfig, E_BattleSkillType, E_BDWorldEvent, E_CampMask, E_NumDepth } from '../../../../shared/enums';
import { CEBattleKingLevel } from '../../../../shared/excel_extend/arena';
import { BDActor } from '../actors/BDActor';
import { BDPlayer } from '../actors/BDPlayer';
import { BDWorld } from '../BDWorld';
import { forgetGone, hit } from '../utils/effects';
import { rate } from '../utils/params';
import { Bonus, base } from '../utils/stats';
import { updateAi } from './poisonSteering';

const { FixedSkillBuff, Equip } = E_NumDepth;
const VIEW_SCALE = 1 / 1.5;
/** A player who was hurt doesn't stop for so long. */
const RESTLESS_MS = 3600;
/** For developers, who want to watch their heroes. */
const DEBUG_RADIUS = 600;
const POISON = { type: E_BattleSkillType.MapEffect, id: 1 };

const isAlive = ({ dead }: SBDActor): boolean => dead.type === E_ActorDeadType.UnDead;

/** What a kill buff does to a member of the killer's side, by its id. */
const BUFFS: Readonly<Record<number, ((member: SBDActor, share: number) => unknown) | undefined>> = {
  1({ living }, share) {
    if (!living) return;
    // The HP would keep their share of the maximum; they gain its whole rise instead.
    const { hp } = living;
    Bonus.share(living.maxHp, FixedSkillBuff, share);
    if (hp > 0) living.hp = Math.min(living.maxHpV, hp + living.maxHp.getV(Equip) * share);
  },
  2: (member, share) => isAlive(member) && Bonus.share(member.attackPower, FixedSkillBuff, share),
  3: (member, share) => isAlive(member) && Bonus.amount(member.critRate, FixedSkillBuff, share),
  4: (member, share) => isAlive(member) && Bonus.amount(member.injuryFreeRate, FixedSkillBuff, share),
};

/** The side that a step looks at. */
const side: SBDActor[] = [];

export class BDPlayType_PoisonZone {
  static create(world: SBDWorld): void {
    const level = CEBattleKingLevel.getLevelByScore(world.bossBattle?.param.battleKingScore ?? 0);
    if (!level) return;
    const [radius = 0, ms = 0, lost = 0] = level.poisonRange;
    const [every = 0, share = 0] = level.hpReduce;
    const zone = SBDPtPoisonZone.create();
    world.playType.poisonZone = zone;
    zone.startRadius = zone.curRadius = radius;
    zone.frameDelRadius = ms ? (lost / ms) * E_BattleConfig.WORLD_DT : 0;
    zone.delHpDuration = every;
    base(zone.delHpRate, rate(share));
    BDWorld.setViewScale(world, VIEW_SCALE);

    const deck = [...CDBattleKingKillBuff.dataMap.getValues()];
    world.on(E_BDWorldEvent.PlayerLossHP, world, (_hp, _before, { sender }, player) => noteHurt(zone, player, sender));
    world.on(E_BDWorldEvent.PlayerDead, world, (player, sender) => {
      const killer = noteFall(zone, player, sender);
      if (killer && killer.living.hp > 0) grantBuff(zone, killer, deck);
    });
    // The views listen from the first step on.
    BDWorld.callLater(world, zone, () => world.dispatch(E_BDWorldEvent.PoisonZone_Show));
  }

  /** Of the circle as it is now. */
  static getRadius({ playType }: SBDWorld): number {
    return playType.poisonZone?.curRadius ?? 0;
  }

  static update(world: SBDWorld): void {
    const zone = world.playType.poisonZone;
    if (!zone) return;
    updateAi(world, zone);
    zone.curRadius = Math.max(zone.curRadius - zone.frameDelRadius, E_BattleConfig.DebugHeroAllStar ? DEBUG_RADIUS : 0);
    forgetGone(world, zone.poisonTarget);
    for (const player of world.getCampPlayerValues()) {
      if (!isAlive(player)) continue;
      for (const member of BDPlayer.getCampActorList(player, side)) poison(zone, member);
      side.length = 0;
    }
  }

  /** For the player and the heroes that he has now, to the end of the battle. */
  static processBuff(player: PlayerActor, { id, param }: CDBattleKingKillBuff): void {
    const apply = BUFFS[id];
    if (!apply) {
      console.error(`unknown battle king kill buff id = ${id}.`);
      return;
    }
    for (const member of BDPlayer.getCampActorList(player, [], false, E_CampMask.Player | E_CampMask.Hero))
      apply(member, rate(param[0] ?? 0));
  }
}

/** The far corner of the actor's box counts. His clock runs on while he is back inside. */
function poison(zone: SBDPtPoisonZone, actor: SBDActor): void {
  const { living, uniqId, world } = actor;
  if (!living || zone.getPoisonTarget(uniqId) > world.gameTime) return;
  const x = Math.abs(actor.x) + actor.halfWidth;
  const y = Math.abs(actor.y) + actor.halfHeight;
  if (x * x + y * y < zone.curRadius ** 2) return;
  zone.putPoisonTarget(uniqId, world.gameTime + zone.delHpDuration);
  hit(actor, actor, zone.delHpRateV * living.maxHpV, POISON);
}

function noteHurt(zone: SBDPtPoisonZone, player: PlayerActor, sender: SBDActor | null): void {
  const { uniqId, world } = player;
  zone.removeNextReDirectTime(uniqId);
  zone.putNextCheckStandTime(uniqId, world.gameTime + RESTLESS_MS);
  const attacker = sender && BDPlayer.getCtrlPlayer(sender);
  if (attacker && attacker !== player) zone.putMayBeKill(uniqId, attacker.uniqId);
}

/** Gives the player who is credited with the kill. */
function noteFall(zone: SBDPtPoisonZone, fallen: PlayerActor, sender: SBDActor | null): PlayerActor | null {
  const { world } = fallen;
  zone.putDeadIndex(zone.deadIndex.size(), fallen);
  for (const member of BDPlayer.getCampActorList(fallen, [], true, E_CampMask.Hero | E_CampMask.Summoned)) {
    if (member.living) member.living.hp = 0;
    BDActor.dead(member);
  }
  const killer = sender && BDPlayer.getCtrlPlayer(sender);
  if (killer && fallen.campIndex === 0) zone.playerKiller = killer.aAName;
  if (!killer || killer === fallen) {
    world.dispatch(E_BDWorldEvent.PoisonZoneKillUpdate, fallen.uniqId);
    return null;
  }
  zone.putKillCount(killer.uniqId, zone.getKillCount(killer.uniqId) + 1);
  world.dispatch(E_BDWorldEvent.PoisonZoneKillUpdate, killer.uniqId, fallen);
  return killer;
}

function grantBuff(zone: SBDPtPoisonZone, killer: PlayerActor, deck: CDBattleKingKillBuff[]): void {
  const { world, uniqId } = killer;
  SortUtils.shuffle(deck, world.dice);
  let won = zone.getBuff(uniqId);
  if (!won) zone.putBuff(uniqId, (won = SBDPtPoisonZoneBuff.create()));
  const row = deck.pop();
  if (!row) return;
  const index = won.info.size();
  won.putInfo(index, assign(SBDPtPoisonZoneBuffInfo.create(), { index, recvTime: world.gameTime, buffId: row.id }));
  BDPlayType_PoisonZone.processBuff(killer, row);
  world.dispatch(E_BDWorldEvent.PoisonZoneBuffUpdate, uniqId, row);
}
