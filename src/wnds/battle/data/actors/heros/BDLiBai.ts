// Lets swordsmen charge through his enemies. Later every second release also calls shadows of himself, who fight beside him.
import { assign } from '../../../../../api/utils/assign';
import { type HeroActor, SBDLiBai, type SummonedActor } from '../../../../../data/struct_battle';
import { E_BDActorEvent, E_BulletType, E_SummonedConfigId } from '../../../../../shared/enums';
import { shoot } from '../../utils/effects';
import { aimOf, setRowByHero, summonByShare } from '../../utils/heroes';
import { all, enlarge, more, rate, row, whole } from '../../utils/params';
import { faster, HERO_BLOW, heroSkill, SPECIAL_SKILL_ID } from './heroSkill';

/**
 * skillId decides at release whether shadows come too, and effect reads that choice back from
 * releaseSkill; the soldiers charge in both cases. Shadows enter the skill's map in initSeparation
 * and leave it in soliderDead, so the size of the map is the number still there. Both the choice
 * of the skill and the number of new shadows depend on it.
 */
const { LiBai_Separation } = E_SummonedConfigId;
const SHADOW_SKILL_ID = 102;
const SPREAD = 20;
const SHADOW_MS = 10_000;

export class BDLiBai extends heroSkill('liBai', () => SBDLiBai, {
  levels: [
    row({ soldierCount: whole, soliderSpeed: whole, soliderWidth: whole, soliderHeight: whole, soldierPowerRate: rate }),
    faster(),
    enlarge('soliderWidth', 'soliderHeight'),
    all(row({ shadowCount: whole, shadowPowerRate: rate, maxShadowCount: whole }), (_, skill) => {
      // Shadows born from now on may attack, since initSeparation turns this into canNotAttack.
      skill.shadowCanAttack = 1;
    }),
    (_, skill) => {
      skill.soldierCrit = true;
    },
    more({ soldierCount: whole }),
  ],
  // Shadows come at an odd release count and only while there is room for one. As long as
  // maxShadowCount is 0, the second test fails and the normal skill is used.
  skillId: ({ hero }, { shadow, maxShadowCount }) =>
    hero.skillReleaseCount % 2 === 1 && shadow.size() < maxShadowCount ? SHADOW_SKILL_ID : SPECIAL_SKILL_ID,
  effect(hero, skill) {
    if (hero.releaseSkill.skillId === SHADOW_SKILL_ID) callShadows(hero, skill);
    sendSoldiers(hero, skill);
  },
}) {
  static initSeparation(shadow: SummonedActor): void {
    const { summoned, uniqId } = shadow;
    const skill = summoned.belongActor.hero?.liBai;
    // Without a skill to ask, canNotAttack becomes true.
    assign(summoned, { doNotAddCount: true, notHaveHp: true, notHitOrHealing: true, canNotAttack: !skill?.shadowCanAttack });
    skill?.putShadow(uniqId, shadow);
  }

  static soliderDead({ uniqId, summoned }: SummonedActor): void {
    const { belongActor } = summoned;
    // The event goes out only if the shadow was still in the map, so a second call for the same
    // one stays silent.
    if (belongActor.hero?.liBai?.removeShadow(uniqId)) belongActor.dispatch(E_BDActorEvent.LiBai_ShadowDead);
  }
}

function sendSoldiers(hero: HeroActor, skill: SBDLiBai): void {
  const { soldierCount, soliderSpeed, soliderWidth, soliderHeight } = skill;
  const soldier = { kind: E_BulletType.Hero_LiBaiSoldier, speed: soliderSpeed, size: [soliderWidth, soliderHeight], targets: 999 } as const;
  for (let i = 0; i < soldierCount; i++) {
    // Evenly around his aim: 3 soldiers go at -20, 0 and 20 degrees, 4 at -30, -10, 10 and 30.
    const angle = aimOf(hero) + SPREAD * (i - (soldierCount - 1) / 2);
    const actor = shoot(hero, { ...HERO_BLOW, ...soldier, angle, power: hero.attackPowerV * skill.soldierPowerRate });
    // The numbers are copied at the launch, so a later change of his critical values does not
    // reach soldiers already on their way.
    if (skill.soldierCrit) assign(actor.bullet, { critRate: hero.critRateV, critPowerRate: hero.critPowerRateV });
    hero.dispatch(E_BDActorEvent.LiBai_SoliderBorn, actor);
  }
}

function callShadows(hero: HeroActor, skill: SBDLiBai): void {
  // Fills up to the limit at most: with 3 of 4 shadows present and a shadowCount of 2, one is
  // called.
  const count = Math.min(skill.shadowCount, skill.maxShadowCount - skill.shadow.size());
  // Written before the summoning and again on each call, so it carries his attack cooldown of this
  // moment.
  setRowByHero(hero, LiBai_Separation, { name: '李白的分身', attackType: '挥剑', attackSpeed: hero.attackCDV, lifeTime: SHADOW_MS });
  for (const shadow of summonByShare(hero, LiBai_Separation, count, 1, skill.shadowPowerRate, { distance: 80, spread: 20 })) {
    hero.dispatch(E_BDActorEvent.LiBai_ShadowBorn, shadow);
  }
}
