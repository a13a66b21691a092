// The battle of a run. It is a still picture through which the team dashes from stop to stop; only the last mini boss is really fought.

import { ITimer } from '../../../api/timer/ITimer';
import type { CDSmallBossChapter } from '../../../data/excel';
import type { BattleRecordParam } from '../../../data/struct';
import { E_ActorDeadType, E_BattleMode } from '../../../shared/enums';
import { BDActor } from '../../battle/data/actors/BDActor';
import { BDMonster } from '../../battle/data/actors/BDMonster';
import { BDMonsterGenerator } from '../../battle/data/actors/BDMonsterGenerator';
import { BDMove } from '../../battle/data/actors/BDMove';
import { BDWorld } from '../../battle/data/BDWorld';
import { BattleLayer } from '../../battle/layers/BattleLayer';
import { BattleUIUtils } from '../../battle/ui/BattleUIUtils';
import { livingMonsters, monsterDistance, resetHeroPos, resetMonsterPos } from './places';

const VIEW_SCALE = 1 / 0.9;
const RUN_MS = 1000;
/** How far before the monsters a dash ends: in them, or face to face with the boss. */
const [TO_CROWD, TO_BOSS] = [70, 300];
const FALL_MS = 600;
const UP = 90;

export class QuickBattleLayer extends BattleLayer {
  constructor(private readonly param: BattleRecordParam) {
    super(E_BattleMode.Boss, param);
    const { world } = this;
    world.stopRunLogic = true;
    // The way has no end, whatever the map says.
    world.moveBorderHeight = world.viewBorderHeight = 0;
    BDWorld.setViewScale(world, VIEW_SCALE);
    resetHeroPos(world);
    BattleUIUtils.listenPlayerDead(this);
  }

  /** Dashes into the monsters of the stop, if it has any. */
  runTo({ monsterType, monsterNum }: Pick<CDSmallBossChapter, 'monsterType' | 'monsterNum'>, arrived: () => void): void {
    for (let i = 0; i < monsterNum && monsterType.length; i++) {
      const monster = BDMonster.create(this.world, monsterType[i % monsterType.length], 1, 0);
      if (monster) monster.monster.posIndex = i + 1;
    }
    this.run(TO_CROWD, () => {
      this.knockDown();
      arrived();
    });
  }

  /** Dashes up to the boss, and the fight is on. */
  runToBoss(arrived: () => void): void {
    const { world } = this;
    BDMonsterGenerator.generate(world);
    // Against the clock the player wants to see how far he is.
    for (const { monster } of livingMonsters(world)) monster.forceShowHp = true;
    this.run(TO_BOSS, () => {
      // Nobody steers here, and a boss who keeps his distance has to be reached.
      this.param.fms.supportAiMove = true;
      world.stopRunLogic = false;
      arrived();
    });
  }

  private run(gap: number, arrived: () => void): void {
    const { world, worldTimer } = this;
    const { ctrlPlayer: player, gameTime: start } = world;
    if (!player) return;
    resetMonsterPos(world);
    resetHeroPos(world);
    const team = [player, ...world.getHeroValues()];
    for (const actor of team) BDMove.setMoveAngle(actor, UP);
    const [from, way] = [player.y, monsterDistance(world) - gap];
    const step = (): boolean => {
      const share = Math.min(1, (world.gameTime - start) / RUN_MS);
      const dy = from + way * share - player.y;
      for (const actor of team) {
        actor.y += dy;
        actor.move.activeTime = world.gameTime;
      }
      return share >= 1;
    };
    BDWorld.putAloneFunc(world, this, step, null);
    ITimer.once(RUN_MS, this, arrived, null, worldTimer);
  }

  /** In a still picture nobody goes on from dying by himself. */
  private knockDown(): void {
    for (const monster of livingMonsters(this.world)) {
      BDActor.dead(monster);
      ITimer.once(FALL_MS, monster, () => BDActor.dead(monster, E_ActorDeadType.CanRemove), null, this.worldTimer);
    }
  }
}
