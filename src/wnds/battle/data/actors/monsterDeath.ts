// What the death of a monster brings: the kill for a hero, an orb at once, and props when it leaves the field.
import { assign } from '../../../../api/utils/assign';
import { SortUtils } from '../../../../api/utils/SortUtils';
import { CDBattleEnergy } from '../../../../data/excel';
import type { HeroActor, MonsterActor, SBDBossBattleMgr, SBDWorld } from '../../../../data/struct_battle';
import { E_ActorDeadType, E_BattleConfig, E_BattleType, E_BDWorldEvent, E_MapPropType } from '../../../../shared/enums';
import { BDLevelupRes } from '../levelup/BDLevelupRes';
import { BDMapProp } from '../map/BDMapProp';
import { rate } from '../utils/params';
import { BDMonsterGenerator } from './BDMonsterGenerator';

/** Those who make room for a boss fall within so many steps of his arrival. */
const ARRIVAL_STEPS = 3;
/** Props beside each other lie in squares of this size. */
const CELL = 100;
const SCATTER = 20;

/** Whether a monster only makes room for the boss: nobody killed it, and its skills don't act. */
export function isClearedByBoss({ monster, world }: MonsterActor): boolean {
  const { bossExist = false, bossExistTime = 0 } = world.bossBattle ?? {};
  return bossExist && !monster.isBoss && world.gameTime - bossExistTime <= ARRIVAL_STEPS * E_BattleConfig.WORLD_DT;
}

export function reward(actor: MonsterActor, before: number): void {
  const { world, dead, monster, inScreenView } = actor;
  if (before !== E_ActorDeadType.UnDead) return;
  world.monsterMgr.deadMonsterCount++;
  if (isClearedByBoss(actor)) return;
  const { causeActor, causeActorId } = dead;
  const killer = causeActor?.isSame(causeActorId) ? (causeActor.summoned?.belongActor ?? causeActor) : null;
  if (killer?.hero) {
    killer.hero.killEnemyCount++;
    world.dispatch(E_BDWorldEvent.HeroKillEnemyCountUpdate, killer as HeroActor);
  }
  const { param } = world.bossBattle ?? {};
  if (param?.playType === E_BattleType.BgHangup && inScreenView) world.dispatch(E_BDWorldEvent.BgHangupKillMonster, actor);

  // Who dies out of view leaves no orb.
  if (dead.type !== E_ActorDeadType.PlayDeadAni || param?.unSelectSkill) return;
  const { dropType, dropRate } = monster.config;
  const orb = dropType > 0 && dropRate > 0 ? CDBattleEnergy.getData(dropType) : null;
  const { DebugMonsterGenerate, DebugLevelUpResMonsterDropRate } = E_BattleConfig;
  const chance = (DebugMonsterGenerate && DebugLevelUpResMonsterDropRate) || rate(dropRate);
  if (orb && world.dice.chance(chance)) BDLevelupRes.addRes(world, orb, actor.x, actor.y);
}

export function dropRemains(actor: MonsterActor, battle: SBDBossBattleMgr): void {
  if (battle.bossExist) {
    if (actor.monster.isBoss) BDMonsterGenerator.bossDead(actor);
    return;
  }
  if (!battle.param.fms.monsterDropMapProp) return;
  dropProps(actor);
  const talent = battle.getTalentSkill(0);
  if (!talent || talent.leftDropCount <= 0 || ++talent.unDropMonsterNum < talent.toDropMonsterNum) return;
  if (!putProp(actor.world, E_MapPropType.JiTui, actor)) return;
  talent.leftDropCount--;
  actor.world.dispatch(E_BDWorldEvent.TalentInfoUpdate);
}

/** Several lie in the cells of a square. */
function dropProps({ world, monster, x, y }: MonsterActor): void {
  const { dice } = world;
  const { dropProp = [], dropOdds = [] } = monster.config;
  const dropped = dropProp.filter((_, i) => dropOdds[i] >= E_BattleConfig.PERCENT_BASE || dice.chance(rate(dropOdds[i] ?? 0)));
  if (dropped.length === 1) putProp(world, dropped[0], { x, y });
  if (dropped.length < 2) return;
  const side = Math.ceil(Math.sqrt(dropped.length));
  const cells = Array.from({ length: side * side }, (_, i) => i);
  SortUtils.shuffle(cells, dice);
  for (const id of dropped) {
    const cell = cells[cells.length - 1];
    const place = {
      x: x + (cell % side) * CELL + SCATTER * dice.fraction(),
      y: y + Math.floor(cell / side) * CELL + SCATTER * dice.fraction(),
    };
    if (putProp(world, id, place)) cells.pop();
  }
}

/** False when there are enough of its kind. */
function putProp(world: SBDWorld, id: number, { x, y }: { x: number; y: number }): boolean {
  const prop = BDMapProp.create(world, id, true);
  if (prop) assign(prop, { x, y });
  return !!prop;
}
