import { MathUtils } from '../../../../api/math/MathUtils';
import type { DPCallInfo } from '../../../../api/struct/DPCallInfo';
import type { SBDActor, SBDLiving } from '../../../../data/struct_battle';
import { E_NumDepth } from '../../../../shared/enums';
import { base } from '../utils/stats';

export class BDLiving {
  /** Fills the HP; when the maximum changes later, they keep their share of it. With 0 the maximum is what it is already. */
  static setMaxHp({ living }: SBDActor, maxHp: number): void {
    if (!living) return;
    if (maxHp > 0) base(living.maxHp, maxHp);
    living.hp = Math.floor(living.maxHpV) || 1;
    const follow = living.maxHp.addReceiver(E_NumDepth.Final, keepShare, living, 0, false);
    if (follow) follow.param = living.maxHpV || 1;
  }
}

/** Who has fallen stays so. */
function keepShare(this: SBDLiving, _maxHp: number, info: DPCallInfo): void {
  const before = info.param as number;
  const now = this.maxHpV || 1;
  if (now === before) return;
  info.param = now;
  if (this.hp > 0) this.hp = Math.floor(MathUtils.clamp((this.hp * now) / before, 1, now));
}
