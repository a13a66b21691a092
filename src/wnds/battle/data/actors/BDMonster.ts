// The monsters: how they come into a battle, what they do in a step, and what their death brings.
import { assign } from '../../../../api/utils/assign';
import { CDMonster } from '../../../../data/excel';
import { type MonsterActor, SBDActor, SBDLiving, SBDMonster, type SBDWorld } from '../../../../data/struct_battle';
import {
  E_ActorDeadType,
  E_ActorMainType,
  E_BattleConfig,
  E_BattleMode,
  E_BDWorldEvent,
  E_Camp,
  E_MonsterType,
  HERO_HAVE_HP,
} from '../../../../shared/enums';
import { BDWorld } from '../BDWorld';
import { BDSkill } from '../skill/BDSkill';
import { BDScreen } from '../utils/BDScreen';
import { rowOf } from '../utils/rowOf';
import { base } from '../utils/stats';
import { BDActor } from './BDActor';
import { BDLiving } from './BDLiving';
import { dropRemains, reward } from './monsterDeath';
import { hitByTouch, hitWithBullets } from './monsterHits';
import { stepMovement } from './monsterMove';
import { addSkills, stepSkills, takeTurn } from './monsterSkills';

const NORMAL_ATTACK_CD = 1;

export class BDMonster {
  /** Its place is set by whoever calls; by the end of the step it is moved onto the map. Skills can be left out by id or by type. */
  static create(
    world: SBDWorld,
    source: CDMonster | number,
    maxHp: number,
    attack: number,
    skipSkill = 0,
    skipType = 0,
  ): MonsterActor | null {
    const config = BDMonster.getConfig(source);
    if (!config) return null;
    const monster = SBDActor.create() as MonsterActor;
    assign(monster, { world, camp: E_Camp.Monster, actorMainType: E_ActorMainType.Monster, aAName: config.name });
    assign(monster, { living: SBDLiving.create(), monster: SBDMonster.create() });
    monster.monster.config = config;
    addSkills(monster, skipSkill, skipType);

    BDLiving.setMaxHp(monster, maxHp);
    base(monster.attackPower, attack);
    base(monster.attackDistance, config.attackDistance);
    base(monster.attackCD, NORMAL_ATTACK_CD);
    const isBehindCover = E_BattleConfig.AutoBattleCoverMode && world.battleMode === E_BattleMode.AutoFind;
    BDActor.setConfigBaseMoveSpeed(monster, isBehindCover ? config.speedAuto : config.moveSpeed);
    BDActor.addActor(monster);
    BDWorld.callLater(world, BDMonster, keepOnMap, monster, monster.uniqId);
    return monster;
  }

  /** The dying only leave the crowd. In battles where monsters wait for the player they do so until he is near, or hits them. */
  static update(actor: MonsterActor): void {
    const { monster, world, dead } = actor;
    if (monster.bossShowTime > 0 || !monster.config) return;
    if (world.autoBattle && monster.activeType !== 1) {
      const { chapterConfig } = world.autoBattle;
      if (chapterConfig && BDActor.getActorDistance(actor) < chapterConfig.hatredDistance) monster.activeType = 1;
      else if (!E_BattleConfig.AutoBattleCoverMode) return;
    }
    if (dead.type !== E_ActorDeadType.UnDead) {
      if (monster.agent) monster.agent.needDeleteType = 1;
      return;
    }
    // Frost, sleep and vertigo break off what a skill has begun.
    if (actor.releaseSkill.doing && !BDActor.canReleaseSkill(actor)) BDSkill.stopRelease(actor, true);
    stepSkills(actor);
    const isActive = actor.inScreenView || monster.isBoss;
    if (isActive && !actor.releaseSkill.doing) takeTurn(actor);
    stepMovement(actor, isActive);
  }

  static dead(monster: MonsterActor, before: number): void {
    monster.world.dispatch(E_BDWorldEvent.MonsterDead, monster);
    if (monster.world.bossBattle) reward(monster, before);
  }

  static destroy(monster: MonsterActor): void {
    const { bossBattle, monsterMgr } = monster.world;
    // Its turn must not go to whoever gets its record, in this battle or in another.
    if (monster.monster.putReleaseTime > 1) monsterMgr.removeReleaseList(monster);
    if (bossBattle) dropRemains(monster, bossBattle);
  }

  static processCloseHit(world: SBDWorld): void {
    hitByTouch(world);
  }

  static processBullet(world: SBDWorld): void {
    hitWithBullets(world);
  }

  /** The arrival of a boss clears the field; without one only common monsters go. Those who are dying already go on with that. */
  static listenDeadBySpecialLogic(world: SBDWorld): void {
    const monsters = world.getMonsterValues();
    for (let i = monsters.length - 1; i >= 0; i--) {
      const { monster, dead } = monsters[i];
      const mustGo = !!world.monsterMgr.bossMonster || monster.config.type === E_MonsterType.Normal;
      if (!monster.isBoss && mustGo && dead.type === E_ActorDeadType.UnDead) vanish(monsters[i]);
    }
  }

  /** Thins out the common monsters when there are too many, the oldest first and a few at a time. */
  static deadLongCreateByLogic(world: SBDWorld, keep: number): void {
    const monsters = world.getMonsterValues();
    let excess = monsters.length - keep;
    let budget = Math.max(3, Math.floor(excess / 10));
    for (let i = 0; i < monsters.length && excess > 0 && budget > 0; i++) {
      const { dead, monster } = monsters[i];
      if (dead.type !== E_ActorDeadType.UnDead) excess--;
      else if (monster.config.type === E_MonsterType.Normal) {
        excess--;
        budget--;
        vanish(monsters[i]);
      }
    }
  }

  /** The oldest one of a kind. */
  static getMonsterByConfigId(world: SBDWorld, id: number): MonsterActor | null {
    return world.getMonsterValues().find(({ monster }) => monster.config.id === id) ?? null;
  }

  static getConfig(source: CDMonster | number): CDMonster | null {
    return rowOf(CDMonster, source, 'monster');
  }

  static filterMonster({ monster }: SBDActor): boolean {
    return !!monster;
  }

  static filterMonsterBullet({ camp, bullet }: SBDActor): boolean {
    return camp === E_Camp.Monster && !!bullet;
  }

  /** Whoever monsters may hit. */
  static filterMonsterTarget({ hero, player, summoned }: SBDActor): boolean {
    if (hero) return HERO_HAVE_HP && hero.deadTime === 0;
    return !!player || (!!summoned && !summoned.notHaveHp && !summoned.notBeMonsterTarget);
  }
}

function keepOnMap(monster: MonsterActor, uniqId: number): void {
  if (monster.isSame(uniqId)) BDScreen.clampActorInMapMoveBorder(monster);
}

/** Out of view nobody needs to see it die. */
function vanish(monster: MonsterActor): void {
  BDActor.dead(monster, monster.inScreenView ? E_ActorDeadType.PlayDeadAni : E_ActorDeadType.CanRemove);
}
