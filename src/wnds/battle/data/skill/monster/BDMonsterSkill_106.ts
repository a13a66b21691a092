// A wave comes in four lines from beyond the corners of the view, and runs straight across the screen.
import { type MonsterActor, type SBDMonsterSkill, SBDMonsterSkill106, type SBDWorld } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BattleSkillConfig, E_BattleType, E_NumDepth, MONSTER_SKILL_PREV } from '../../../../../shared/enums';
import { BDActor } from '../../actors/BDActor';
import { BDMonster } from '../../actors/BDMonster';
import { BDMove } from '../../actors/BDMove';
import { BDScreen } from '../../utils/BDScreen';
import { none } from '../../utils/params';
import { monsterSkill } from './monsterSkill';

const KEY = `${MONSTER_SKILL_PREV}106`;
/** From the edge of the view to the first one, and from each to the next. */
const AWAY = 168;
const GAP = 36;
const CORNERS = [
  [-1, -1],
  [1, -1],
  [1, 1],
  [-1, 1],
] as const;

export class BDMonsterSkill_106 extends monsterSkill('info106', () => SBDMonsterSkill106, {
  isPassive: true,
  row: none,
  arrive: createFour,
  step: charge,
}) {}

/** The monster itself is the first one of the last corner; all others are made like it. */
function createFour(monster: MonsterActor, { skillConfig }: SBDMonsterSkill): void {
  const { world, living, attackPower } = monster;
  const inLine = skillConfig.pa[0] ?? 0;
  const maxHp = living.maxHp.getV(E_NumDepth.Config);
  const attack = attackPower.getV(E_NumDepth.Config);
  for (const corner of CORNERS.keys()) {
    for (let i = 0; i < inLine; i++) {
      const isSelf = corner === CORNERS.length - 1 && i === 0;
      const one = isSelf ? monster : BDMonster.create(world, monster.monster.config, maxHp, attack);
      if (!one) continue;
      Object.assign(one, placeOf(world, corner, i));
      one.monster.lockMoveDir = true;
      if (!isSelf && world.bossBattle?.param.playType === E_BattleType.Chapter) world.monsterMgr.allMonsterCount++;
    }
  }
}

function placeOf({ ctrlPlayer, halfViewWidth, halfViewHeight }: SBDWorld, corner: number, i: number): { x: number; y: number } {
  const [across, up] = CORNERS[corner];
  const { x = 0, y = 0 } = ctrlPlayer ?? {};
  const away = AWAY + GAP * i;
  return { x: x + across * (halfViewWidth + away), y: y + up * (halfViewHeight + away) };
}

/** Ends a while after it has left the view, or when it never gets there. */
function charge(monster: MonsterActor, run: SBDMonsterSkill106): void {
  const { world, move } = monster;
  const { WORLD_DT } = E_BattleConfig;
  if (!run.dirToPlayer) {
    run.dirToPlayer = monster.monster.lockMoveDir = true;
    if (world.ctrlPlayer) BDMove.turnTo(monster, world.ctrlPlayer);
    move.inSpecialMove.put(KEY, world.gameTime);
  }
  if (BDScreen.isInView(monster)) {
    run.notInViewTime = 0;
    run.inViewTime += WORLD_DT;
  } else run.notInViewTime += WORLD_DT;
  const { MonsterSkill_106_MaxOutScreenDelay, MonsterSkill_106_InAndOutDelay } = E_BattleSkillConfig;
  const longest = run.inViewTime > 0 ? MonsterSkill_106_InAndOutDelay : MonsterSkill_106_MaxOutScreenDelay;
  if (run.notInViewTime > longest) BDActor.dead(monster);
  else if (BDMove.canMove(monster)) BDMove.activeMoveBySpeed(monster);
}
