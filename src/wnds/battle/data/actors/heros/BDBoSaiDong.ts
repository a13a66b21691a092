// Calls big mermaids, as many as he may have at a time. What they and their small sisters do stands in BDMeiRenYu.
import { SBDBoSaiDong } from '../../../../../data/struct_battle';
import { E_ActorDeadType, E_SummonedConfigId } from '../../../../../shared/enums';
import { more, or, rate, row, whole } from '../../utils/params';
import { callMermaids } from '../summoneds/BDMeiRenYu';
import { heroSkill } from './heroSkill';

const { UnDead } = E_ActorDeadType;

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
    const { MeiRenYu } = E_SummonedConfigId;
    const present = hero.world
      .getSummonedValues()
      .filter(({ summoned, dead }) => summoned.belongActor === hero && summoned.config.id === MeiRenYu && dead.type === UnDead);
    callMermaids(hero, MeiRenYu, skill.mermaidCount - present.length);
  },
}) {}
