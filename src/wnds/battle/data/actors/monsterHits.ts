// How monsters hurt by touch and with their plain bullets.

import type { BulletActor, MonsterActor, PlayerActor, SBDActor, SBDWorld } from '../../../../data/struct_battle';
import { E_ActorDeadType, E_BattleSkillType, E_BDWorldEvent, HERO_HAVE_HP } from '../../../../shared/enums';
import { BDCollision } from '../utils/BDCollision';
import { BDTarget } from '../utils/BDTarget';
import { hit } from '../utils/effects';
import { search } from '../utils/search';
import { BDActor } from './BDActor';
import { BDBullet } from './BDBullet';
import { BDMonster } from './BDMonster';

/** Between two touches by the same monster, whomever it touches. */
const TOUCH_EVERY_MS = 1000;
const TOUCH = { type: E_BattleSkillType.None, id: 0 } as const;
const SHOT = { type: E_BattleSkillType.NormalAttack, id: 0 } as const;

/**
 * The order matters, because a monster has one pause for all its victims: whoever comes first uses
 * it up, so the player is touched before summoned units and heroes.
 */
export function hitByTouch(world: SBDWorld): void {
  if (world.ctrlPlayer) processCloseToMonster(world.ctrlPlayer);
  // `takeHit` would refuse the hit anyway, but by then the monster's pause would have begun for
  // nothing.
  for (const unit of world.getSummonedValues()) if (!unit.summoned.notHitOrHealing) processCloseToMonster(unit);
  if (HERO_HAVE_HP) for (const hero of world.getHeroValues()) if (hero.hero.deadTime === 0) processCloseToMonster(hero);
}

/** Who cannot be hurt takes no touch from those beside him. */
function processCloseToMonster(victim: SBDActor): void {
  // Leaving before the search also keeps the monsters beside him ready for the next victim.
  if (!BDActor.isCanInjury(victim)) return;
  const { world, player } = victim;
  // The map is borrowed and goes back after the loop. Don't return in between, and don't keep it.
  const found = BDCollision.retrieve(victim, victim, BDMonster.filterMonster, BDCollision.getActorMap());
  for (const monster of found.getValues() as MonsterActor[]) {
    if (!mayTouch(monster)) continue;
    // The pause starts with the attempt, even if the hit then costs no HP.
    monster.monster.lastPlayerCollision = world.gameTime;
    hit(monster, victim, monster.attackPowerV, TOUCH);
    if (player) world.dispatch(E_BDWorldEvent.MonsterCloseToPlayer, monster, victim as PlayerActor);
  }
  BDCollision.recoverActorMap(found);
}

function mayTouch(actor: MonsterActor): boolean {
  const { monster, world, dead, storageDash } = actor;
  // A single entry in `pauseNearHit` is enough to stop the touch.
  if (dead.type !== E_ActorDeadType.UnDead || storageDash || monster.bossShowTime > 0 || monster.pauseNearHit.size() > 0) return false;
  // If `paced` leaves the 1000 ms as they are, a touch at 5000 allows the next one from 6000 on.
  return monster.lastPlayerCollision + BDActor.paced(actor, TOUCH_EVERY_MS) <= world.gameTime;
}

/** One target in a step; all others have their own way to hit. */
export function hitWithBullets({ monsterMgr }: SBDWorld): void {
  const bullets = monsterMgr.getBulletValues();
  // Backwards, so that bullets still to come keep their index should the list lose the current
  // one.
  for (let i = bullets.length - 1; i >= 0; i--) {
    const actor = bullets[i];
    const { bullet, world } = actor;
    // A bullet that is already dead but still listed hits nobody.
    const target = actor.dead.type === E_ActorDeadType.UnDead ? findVictim(actor) : null;
    if (!target) continue;
    hit(actor, target, bullet.attackPower, SHOT);
    // The size is compared before this target is added. With a maximum of 2, the targets at sizes
    // 0 and 1 are noted and the bullet flies on; the third is hit too and ends it. With 0 the
    // first one ends it.
    if (bullet.attackMaxCount > 0 && bullet.attackMaxCount > bullet.attackDoneActor.size()) {
      bullet.putAttackDoneActor(target.uniqId, world.gameTime);
    } else BDActor.dead(actor, E_ActorDeadType.CanRemove);
  }
}

function findVictim(actor: BulletActor): SBDActor | null {
  // Hands over the bullet's own record of whom it has struck, which the loop above fills after
  // each hit that it survives.
  const isNew = (one: SBDActor): boolean => BDBullet.filterBulletTarget(one, actor.bullet.attackDoneActor);
  return search((found) => {
    BDBullet.findAlong(actor, BDMonster.filterMonsterTarget, found, actor.halfHeight);
    return BDTarget.findCanInjuryClosest(actor, found.getValues(), isNew);
  });
}
