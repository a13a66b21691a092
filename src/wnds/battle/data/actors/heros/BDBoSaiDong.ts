// Calls big mermaids, as many as he may have at a time. What they and their small sisters do stands in BDMeiRenYu.
import { SBDBoSaiDong } from '../../../../../data/struct_battle';
import { E_ActorDeadType, E_SummonedConfigId } from '../../../../../shared/enums';
import { more, or, rate, row, whole } from '../../utils/params';
import { callMermaids } from '../summoneds/BDMeiRenYu';
import { heroSkill } from './heroSkill';

export class BDBoSaiDong extends heroSkill('boSaiDong', () => SBDBoSaiDong, {
  levels: [
    row({ mermaidCount: whole, maxHpRate: rate, powerRate: rate }),
    row({ countAddAttackSpeed: rate }),
    more({ maxHpRate: rate }),
    row({ smallOnceNum: whole, smallCreateAttackCount: or(1), smallAttributeRate: rate }),
    more({ powerRate: rate }),
    more({ mermaidCount: whole }),
  ],
  effect(hero, skill) {
    const isBig = ({ summoned, dead }: (typeof units)[number]): boolean =>
      summoned.belongActor === hero && summoned.config.id === E_SummonedConfigId.MeiRenYu && dead.type === E_ActorDeadType.UnDead;
    const units = hero.world.getSummonedValues();
    callMermaids(hero, E_SummonedConfigId.MeiRenYu, skill.mermaidCount - units.filter(isBig).length);
  },
}) {}
