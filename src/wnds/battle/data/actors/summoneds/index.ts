/** What is special about the kinds of summoned units. Copies of heroes belong to their hero's skill. */
import { E_SummonedConfigId } from '../../../../../shared/enums';
import type { SummonedSkill } from '../../slots';
import { BDAiDiSheng } from '../heros/BDAiDiSheng';
import { BDDiaoChan } from '../heros/BDDiaoChan';
import { BDHuaMuLan } from '../heros/BDHuaMuLan';
import { BDLiBai } from '../heros/BDLiBai';
import { BDGeDouTu } from './BDGeDouTu';
import { BDLiuBeiShiBing } from './BDLiuBeiShiBing';
import { BDMeiRenYu } from './BDMeiRenYu';
import { BDZhaDanRen } from './BDZhaDanRen';

/**
 * Filled while this module loads, so the hero classes must be evaluated by then. Their functions
 * are taken out of their class here and cannot count on `this`. Both mermaid ids use one class,
 * which tells small ones by the `bigOne` that callMermaids sets. An entry without `dead` adds
 * nothing of its own when such a unit dies.
 */
export const summoneds: Readonly<Record<number, SummonedSkill>> = {
  [E_SummonedConfigId.GeDouTu]: BDGeDouTu,
  [E_SummonedConfigId.MeiRenYu]: BDMeiRenYu,
  [E_SummonedConfigId.ZhaDanRen]: BDZhaDanRen,
  [E_SummonedConfigId.LiuBeiShiBing]: BDLiuBeiShiBing,
  [E_SummonedConfigId.SmallMeiRenYu]: BDMeiRenYu,
  [E_SummonedConfigId.HuaMuLan_Solider]: { create: BDHuaMuLan.initSeparation, dead: BDHuaMuLan.soliderDead },
  [E_SummonedConfigId.DiaoChanBattery]: { create: BDDiaoChan.initBattery },
  [E_SummonedConfigId.ADS_Separation]: { create: BDAiDiSheng.initSeparation },
  [E_SummonedConfigId.LiBai_Separation]: { create: BDLiBai.initSeparation, dead: BDLiBai.soliderDead },
};
