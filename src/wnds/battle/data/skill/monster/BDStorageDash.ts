// A dash that a monster prepares, shows and runs. Nobody but the dash moves it meanwhile, and it begins nothing else.
import { type MonsterActor, type SBDActor, type SBDMonsterSkill, SBDStorageDash } from '../../../../../data/struct_battle';
import { E_ActorDeadType, E_BattleSkillType, E_BDWorldEvent, MONSTER_SKILL_PREV } from '../../../../../shared/enums';
import { BDMonster } from '../../actors/BDMonster';
import { BDMove } from '../../actors/BDMove';
import { BDCollision } from '../../utils/BDCollision';
import { hit, openZone, place, setRect, turn } from '../../utils/effects';
import { perStep, rate } from '../../utils/params';
import { flightMs } from '../../utils/paths';
import { search } from '../../utils/search';

const KEY = `${MONSTER_SKILL_PREV}114`;
/** So long before the run the views hear of it: their smoke needs that time. From then on the direction stands. */
const TELL_MS = 500;

/**
 * start fills a state on the monster and update drives it by time: aim until `startTime`, run
 * until `endTime`, then end. While there is no state, update does nothing.
 */
export class BDStorageDash {
  static start(monster: MonsterActor, target: SBDActor, { skillConfig }: SBDMonsterSkill): void {
    const { world, move } = monster;
    const [charge = 0, width = 0, length = 0, speed = 0, power = 0] = skillConfig.pa;
    const dash = SBDStorageDash.create();
    // A dash that still runs is ended before the new one takes its place; afterwards its id, and
    // with it its hold on the action, could no longer be found here.
    end(monster);
    monster.storageDash = dash;
    monster.releaseSkill.putSpecial(dash.uniqId, world.gameTime);
    dash.speed = perStep(speed);
    dash.power = monster.attackPowerV * rate(power);
    dash.skillId = skillConfig.id;
    // With a charge of 1500 at time 10000 the run begins at 11500, and the direction stands from
    // 11000 on.
    dash.startTime = world.gameTime + charge;
    // The duration comes from the row's own speed, not from the one per step that `run` uses.
    dash.endTime = dash.startTime + flightMs(length, speed);
    move.inSpecialMove.put(KEY, world.gameTime);
    BDMove.turnTo(monster, target);
    setRect(world, openZone(world, monster, move.radian, dash.zone), length, width);
    world.dispatch(E_BDWorldEvent.StorageDash, dash.zone);
  }

  static update(monster: MonsterActor): void {
    const { world, storageDash: dash, dead } = monster;
    if (!dash) return;
    const { gameTime } = world;
    // Checked before the phases, so a death ends the dash during the charge as well.
    if (dead.type !== E_ActorDeadType.UnDead || gameTime >= dash.endTime) end(monster);
    else if (gameTime < dash.startTime) aim(monster, dash);
    else if (BDMove.canMove(monster)) run(monster, dash);
  }
}

/**
 * May be called without a dash. It takes back both holds while the state still has its id, and
 * destroys the state last.
 */
function end(monster: MonsterActor): void {
  const { storageDash: dash, move, releaseSkill } = monster;
  if (!dash) return;
  move.inSpecialMove.remove(KEY);
  releaseSkill.removeSpecial(dash.uniqId);
  monster.storageDash = null;
  dash.destroy();
}

function aim(monster: MonsterActor, dash: SBDStorageDash): void {
  const { world, move } = monster;
  // The zone stays with the monster even after the direction is fixed, in case its place changes.
  place(world, dash.zone, monster);
  if (dash.told) return;
  if (world.ctrlPlayer) BDMove.turnTo(monster, world.ctrlPlayer);
  turn(world, dash.zone, move.radian);
  if (world.gameTime < dash.startTime - TELL_MS) return;
  dash.told = true;
  world.dispatch(E_BDWorldEvent.DashExist, monster);
}

/** Whoever is touched suffers once. */
function run(monster: MonsterActor, { speed, target, power, skillId }: SBDStorageDash): void {
  const { move, world } = monster;
  // Nothing here turns the monster any more, so it runs where aim last pointed it. Steps in which
  // it cannot move are lost: `endTime` does not wait, and the dash gets shorter.
  BDMove.move(monster, Math.cos(move.radian) * speed, Math.sin(move.radian) * speed);
  move.activeTime = world.gameTime;
  search((found) => {
    for (const one of BDCollision.retrieve(monster, monster, BDMonster.filterMonsterTarget, found).getValues()) {
      if (target.includes(one.uniqId)) continue;
      // The ids last for the whole dash, so somebody who is touched in ten steps is still hit
      // once.
      target.push(one.uniqId);
      hit(monster, one, power, { type: E_BattleSkillType.Monster, id: skillId });
    }
  });
}
