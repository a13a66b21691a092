// The last mini boss of a stage has to fall in time: after that hardly anybody survives his blows.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import type { SBDWorld } from '../../../data/struct_battle';
import type { SceneNode } from '../../../engine';
import { TextLabel } from '../../../engine';
import { E_ActorDeadType, E_BDWorldEvent, E_NumDepth } from '../../../shared/enums';
import { BDWorld } from '../../battle/data/BDWorld';
import { Bonus } from '../../battle/data/utils/stats';
import type { BattleLogicLayer } from '../../battle/layers/BattleLogicLayer';

const LIMIT_MS = 10_000;
const TURN_MS = 3000;
/** What he gains, in times his attack. */
const RAGE = 99;

/** Counts the time of the battle in "boss_timeout_bg", from now until it is over or the fight has ended. */
export function initSmallBossTimeout({ world, worldTimer }: BattleLogicLayer, panel: SceneNode): void {
  const start = world.gameTime;
  const clock = NodeUtils.need(panel, 'ZD_icon_clock2');
  const word = NodeUtils.need(panel, 'time_word', TextLabel);
  const [bar] = NodeUtils.need(panel, 'time_process').children;
  const full = bar.width;
  const end = (): void => {
    panel.active = false;
    ITimer.clear(panel, count, worldTimer);
  };
  const count = (): void => {
    const passed = world.gameTime - start;
    const left = LIMIT_MS - passed;
    if (left < 0) {
      end();
      return;
    }
    clock.angle = (-360 * passed) / TURN_MS;
    word.text = TimerUtils.getTimeDesc(left, 2);
    bar.width = (full * left) / LIMIT_MS;
  };
  panel.active = true;
  ITimer.frameLoop(1, panel, count, null, worldTimer);
  world.on(E_BDWorldEvent.BossFightComplete, panel, end);
  count();
  enrageInTime(world);
}

export function enrageInTime(world: SBDWorld): void {
  BDWorld.stepTimer(world)?.once(LIMIT_MS, world, enrage, [world]);
}

function enrage(world: SBDWorld): void {
  const [boss] = world.getMonsterValues();
  if (world.battleCompleteState || boss?.dead.type !== E_ActorDeadType.UnDead) return;
  Bonus.share(boss.attackPower, E_NumDepth.TimeSkillBuff, RAGE);
  boss.monster.angry = true;
  world.dispatch(E_BDWorldEvent.MonsterAngry, boss);
}
