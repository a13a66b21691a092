// A bomb on legs. It goes off as soon as an enemy touches its owner, and when it dies. Whoever makes one sets its `mgr` and `belong`.
import { SBDZhaDanRen, type SummonedActor } from '../../../../../data/struct_battle';
import { E_ActorDeadType, E_BattleSkillType, E_BDWorldEvent } from '../../../../../shared/enums';
import { BDCollision } from '../../utils/BDCollision';
import { isDue, openZone, setCircle, strike } from '../../utils/effects';
import { search } from '../../utils/search';
import { BDActor } from '../BDActor';
import { BDPlayer } from '../BDPlayer';

const BLOW = { type: E_BattleSkillType.Select, id: 300_000 };
const CHECK_EVERY_MS = 200;

export class BDZhaDanRen {
  static create({ summoned }: SummonedActor): void {
    summoned.zhaDanRen = SBDZhaDanRen.create();
    summoned.updateFunc = BDZhaDanRen.update;
  }

  static update(bomb: SummonedActor): void {
    const { world, summoned, dead } = bomb;
    const { zhaDanRen, belongActor } = summoned;
    if (dead.type !== E_ActorDeadType.UnDead || !zhaDanRen || !isDue(world, zhaDanRen, 'nextCheckTime', CHECK_EVERY_MS)) return;
    const isTouched = search((found) => BDCollision.retrieve(bomb, belongActor, BDPlayer.filterTarget, found, true).size() > 0);
    if (isTouched) BDActor.dead(bomb);
  }

  /** Comes again with each further state of its death. */
  static dead(bomb: SummonedActor): void {
    const { world } = bomb;
    const { zhaDanRen } = bomb.summoned;
    if (!zhaDanRen || zhaDanRen.boomDone) return;
    zhaDanRen.boomDone = true;
    const { mgr, belong } = zhaDanRen;
    if (!mgr || !belong) return;
    const zone = openZone(world, bomb);
    zhaDanRen.boomZone = zone;
    setCircle(world, zone, mgr.boomRadius);
    strike(bomb, zone, belong.attackPowerV * mgr.powerRate, BLOW);
    world.dispatch(E_BDWorldEvent.ZhaDanRen_Boom, zone);
  }
}
