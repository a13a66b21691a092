// Mermaids. For what all of them kill, the big ones call small ones.
import { type HeroActor, type SBDActor, SBDMeiRenYu, type SummonedActor } from '../../../../../data/struct_battle';
import { E_ActorDeadType, E_BattleSkillConfig, E_BDActorEvent, E_NumDepth, E_SummonedConfigId } from '../../../../../shared/enums';
import { summon } from '../../utils/heroes';
import { Bonus } from '../../utils/stats';
import { BDPlayer } from '../BDPlayer';

const { FixedSkillBuff, Final } = E_NumDepth;
const PLACE = { distance: 30.9, spread: 10 };

export class BDMeiRenYu {
  static create({ summoned }: SummonedActor): void {
    summoned.meiRenYu = SBDMeiRenYu.create();
    summoned.updateFunc = BDMeiRenYu.update;
  }

  /** One batch in a step. */
  static update(mermaid: SummonedActor): void {
    // The kills are counted on the skill of the hero, which all his mermaids share. Small ones add
    // to that count but return here, because `bigOne` is set on them.
    const { dead, summoned } = mermaid;
    const skill = summoned.belongActor.hero?.boSaiDong;
    if (!skill || dead.type !== E_ActorDeadType.UnDead || summoned.meiRenYu?.bigOne) return;
    const { smallOnceNumV, smallCreateAttackCountV } = skill;
    // Asked before the count is lowered, so that kills are not spent on a batch of nobody.
    if (smallOnceNumV === 0 || skill.noCallKillEnemyCount < smallCreateAttackCountV) return;
    // Takes off one batch and keeps the rest. With 7 kills and a price of 3, this call leaves 4
    // for the next one.
    skill.noCallKillEnemyCount -= smallCreateAttackCountV;
    callMermaids(summoned.belongActor as HeroActor, E_SummonedConfigId.SmallMeiRenYu, smallOnceNumV, mermaid);
  }

  /** What all mermaids of a hero have in common. */
  static addBigSmallSame(mermaid: SummonedActor): void {
    const skill = mermaid.summoned.belongActor.hero?.boSaiDong;
    if (!skill) return;
    const { countAddAttackSpeed } = skill;
    const bonus = Bonus.amount(mermaid.attackSpeed, FixedSkillBuff, 0);
    countAddAttackSpeed.addReceiver(Final, (amount) => bonus.set(amount), mermaid);
    // The receiver hangs on the hero's number, which can outlast the mermaid, so it has to be
    // taken off when she goes.
    mermaid.on(E_BDActorEvent.Destroy, mermaid, () => countAddAttackSpeed.removeReceiver(mermaid));
    mermaid.on(E_BDActorEvent.KillEnemy, mermaid, () => {
      skill.noCallKillEnemyCount++;
      const { meiRenYu } = mermaid.summoned;
      // A small one's kill goes to the big one that called her, a big one's to herself.
      const big = meiRenYu?.bigOne ? bigOf(meiRenYu) : meiRenYu;
      if (big) big.killCount++;
    });
  }
}

/**
 * The reference counts only while it still has the id noted at the call. Otherwise this gives
 * null, and the kill raises the shared count alone.
 */
const bigOf = ({ bigOne, bigId }: SBDMeiRenYu): SBDMeiRenYu | null => (bigOne?.isSame(bigId) ? (bigOne.summoned?.meiRenYu ?? null) : null);

/** Beside their hero; small ones with a part of the strength of the big one that calls them. */
export function callMermaids(hero: HeroActor, id: E_SummonedConfigId, count: number, big: SBDActor | null = null): void {
  const skill = hero.hero.boSaiDong;
  const hp = BDPlayer.getCtrlPlayer(hero)?.living.maxHpV ?? 0;
  if (!skill) return;
  const share = big ? skill.smallAttributeRateV : 1;
  // Small ones start from the big one's attack power instead of the hero's. With 500 there, a
  // power rate of 0.8 and a share of 0.5, each gets 200.
  const power = (big ?? hero).attackPower.getV(FixedSkillBuff) * skill.powerRateV * share;
  for (const mermaid of summon(hero, id, count, { ...PLACE, hp: hp * skill.maxHpRateV * share, power })) {
    const { meiRenYu } = mermaid.summoned;
    if (meiRenYu && big) {
      meiRenYu.bigOne = big;
      meiRenYu.bigId = big.uniqId;
      mermaid.logicForShowScale = E_BattleSkillConfig.BoSaiDong_MeiRenYu_SmallScale;
    }
    BDMeiRenYu.addBigSmallSame(mermaid);
  }
}
