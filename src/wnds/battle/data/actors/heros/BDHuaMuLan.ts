// Calls soldiers. Their number strengthens all creatures of her side for a while, and their death heals it.
import { type HeroActor, SBDHuaMuLan, SBDHuaMuLanSummoned, type SBDWorld, type SummonedActor } from '../../../../../data/struct_battle';
import { E_BDActorEvent, E_CampMask, E_NumDepth, E_SummonedConfigId } from '../../../../../shared/enums';
import { CampBonus } from '../../utils/CampBonus';
import { heal } from '../../utils/effects';
import { summonByShare } from '../../utils/heroes';
import { all, more, ms, rate, row, unread, whole } from '../../utils/params';
import { Bonus } from '../../utils/stats';
import { BDHero } from '../BDHero';
import { BDPlayer } from '../BDPlayer';
import { heroSkill } from './heroSkill';

/**
 * A cast calls soldiers and counts them, and each full set of them stores a share of attack power
 * under the time at which it ends. CampBonus adds up the stored shares for the creatures of the
 * side, and step takes out those that are over. The deaths of soldiers go another way: soliderDead
 * finds the skill through the owner and calls healFunc and addMpFunc, which exist only once their
 * levels are taken.
 */
const { FixedSkillBuff, TimeSkillBuff } = E_NumDepth;
const DISTANCE = 68;
const HEAL_EVERY_MS = 10_000;
const MP_EVERY_MS = 3000;

export class BDHuaMuLan extends heroSkill('huaMuLan', () => SBDHuaMuLan, {
  paysAtStart: true,
  levels: [
    row({ soliderCount: whole, soliderHpRate: rate, soliderPowerRate: rate }),
    all(row({ addSummonedPowerCount: whole, addSummonedPowerRate: rate, addSummonedPowerDuration: ms }), strengthenCreatures),
    ({ living }, _, [share = 0]) => living && Bonus.share(living.maxHp, FixedSkillBuff, rate(share)),
    (hero, skill, [share = 0, every = 0]) => {
      // Without a share healFunc stays unset, and soliderDead skips it. An interval that is
      // missing or 0 becomes 10 seconds.
      if (share) skill.healFunc = seldom(hero.world, every || HEAL_EVERY_MS, () => healSide(hero, rate(share)));
    },
    (hero, skill, [mp = 0, every = 0]) => {
      if (mp) skill.addMpFunc = seldom(hero.world, every || MP_EVERY_MS, () => giveMp(hero, mp));
    },
    all(more({ soliderCount: whole }), row({ _0: unread, addPowerRate: rate })),
  ],
  step({ world }, skill) {
    const ends = skill.getCountAddPowerRateKeys();
    // The keys are end times, and the first has to be the earliest, or bonuses that are over would
    // stay.
    if (ends.length === 0 || ends[0] > world.gameTime) return;
    // The same array is read again, so removing an entry must also take its key out of it. After
    // the last one ends[0] is undefined, and comparing that gives false, which ends the loop.
    while (ends[0] <= world.gameTime) skill.removeCountAddPowerRate(ends[0]);
    skill.addPowerUpdate?.();
  },
  effect: createSolider,
}) {
  static initSeparation({ summoned }: SummonedActor): void {
    summoned.huaMuLanSoldier = SBDHuaMuLanSummoned.create();
    // The soldier keeps the owner and not the functions, so a level taken while he lives still
    // counts at his death.
    summoned.huaMuLanSoldier.huaMuLan = summoned.belongActor;
  }

  /** With each state of his death. */
  static soliderDead({ summoned }: SummonedActor): void {
    const skill = summoned.huaMuLanSoldier?.huaMuLan?.hero?.huaMuLan;
    skill?.addMpFunc?.();
    skill?.healFunc?.();
  }
}

function createSolider(hero: HeroActor, skill: SBDHuaMuLan): void {
  // The rates are added, not multiplied: 0.5 and 0.2 make 0.7.
  const powerRate = skill.soliderPowerRate + skill.addPowerRate;
  const { HuaMuLan_Solider } = E_SummonedConfigId;
  const soldiers = summonByShare(hero, HuaMuLan_Solider, skill.soliderCount, skill.soliderHpRate, powerRate, { distance: DISTANCE });
  hero.dispatch(E_BDActorEvent.HuaMuLan_Solider);
  // Counts the soldiers that were really summoned. The test for more than 0 also protects
  // countSoldiers from dividing by 0.
  if (skill.addPowerUpdate && skill.addSummonedPowerCount > 0) countSoldiers(hero, skill, soldiers.length);
}

/** Also not right at the start of the battle. */
function seldom(world: SBDWorld, every: number, act: () => void): () => void {
  // Each call of seldom has its own last time, so healing and MP do not hold each other up. Deaths
  // within the interval are dropped, not saved for later.
  let last = 0;
  return () => {
    if (world.gameTime - last < every) return;
    last = world.gameTime;
    act();
  };
}

function healSide(hero: HeroActor, share: number): void {
  for (const one of BDPlayer.getCampActorList(hero)) if (one.living) heal(hero, one, one.living.maxHpV * share);
}

function giveMp(hero: HeroActor, mp: number): void {
  // The mask lets only heroes through, which the cast below relies on.
  for (const one of BDPlayer.getCampActorList(hero, [], true, E_CampMask.Hero)) BDHero.addMp(one as HeroActor, mp);
}

/** All but copies of heroes. */
function strengthenCreatures(hero: HeroActor, skill: SBDHuaMuLan): void {
  const bonus = new CampBonus(hero, {
    of: (actor) => actor.attackPower,
    who: E_CampMask.Summoned,
    depth: TimeSkillBuff,
    isShare: true,
    // Shares that run at the same time add up: 0.1 and 0.2 give 0.3. Ids from ClientAutoAddFlag
    // upwards get nothing, while a creature without a config counts as id 0 and does get the
    // bonus.
    value: ({ summoned }) =>
      (summoned?.config.id ?? 0) < E_SummonedConfigId.ClientAutoAddFlag
        ? skill.getCountAddPowerRateValues().reduce((sum, share) => sum + share, 0)
        : 0,
  });
  // Its presence also tells createSolider that this level has been taken.
  skill.addPowerUpdate = () => bonus.refresh();
}

/** Every so many soldiers bring one bonus; the rest counts for the next one. */
function countSoldiers({ world }: HeroActor, skill: SBDHuaMuLan, soldiers: number): void {
  // With one bonus for 5 soldiers, 3 left over and 4 new ones make 7: one bonus now, and 2 stay
  // for the next cast.
  const count = skill.unAddPowerSoliderCount + soldiers;
  const times = Math.floor(count / skill.addSummonedPowerCount);
  skill.unAddPowerSoliderCount = count % skill.addSummonedPowerCount;
  if (times === 0) return;
  skill.putCountAddPowerRate(world.gameTime + skill.addSummonedPowerDuration, times * skill.addSummonedPowerRate);
  skill.addPowerUpdate?.();
}
