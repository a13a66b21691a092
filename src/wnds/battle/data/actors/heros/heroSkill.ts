// The frame of the heroes' special skills. With full MP, or for free, a hero starts an action, and at half of it the effect is
// made, which from then on lives on its own. A member says what its levels set and what the effect does.
import type { HeroActor, SBDHero } from '../../../../../data/struct_battle';
import {
  E_BattleConfig,
  E_BattleSkillType,
  E_BDActorEvent,
  type E_BulletType,
  type E_HeroConfigId,
  E_NumDepth,
} from '../../../../../shared/enums';
import { CEHeroSkill } from '../../../../../shared/excel_extend/battle';
import { SDHero } from '../../../../../shared/server_data/SDHero';
import { BDWorld } from '../../BDWorld';
import { BDSkill } from '../../skill/BDSkill';
import { payerOf, shootWith } from '../../utils/heroes';
import { type Apply, rate } from '../../utils/params';
import type { StateClass } from '../../utils/StateClass';
import { Bonus } from '../../utils/stats';
import { BDHero } from '../BDHero';
import { BDMove } from '../BDMove';

/** Of the special skill, in actions and hits. */
export const SPECIAL_SKILL_ID = 101;
export const HERO_BLOW = { type: E_BattleSkillType.Hero, id: SPECIAL_SKILL_ID };

/** For levels that let the hero attack faster. */
export const faster =
  (depth = E_NumDepth.FixedSkillBuff): Apply<unknown, HeroActor> =>
  (hero, _skill, [share = 0]) =>
    Bonus.amount(hero.attackSpeed, depth, rate(share));

/** For levels that raise the HP of whoever pays for the skill. */
export const healthier: Apply<unknown, HeroActor> = (hero, _skill, [share = 0]) => {
  const payer = payerOf(hero);
  if (payer) Bonus.share(payer.living.maxHp, E_NumDepth.FixedSkillBuff, rate(share));
};

type Slot = Extract<keyof SBDHero, Uncapitalize<keyof typeof E_HeroConfigId>>;
type StateIn<K extends Slot> = NonNullable<SBDHero[K]> & { releaseTime: number };

interface HeroRules<S> {
  /** What each level's row sets, on top of those before. */
  readonly levels: readonly Apply<S, HeroActor>[];
  /** What the hero's normal attacks send. */
  readonly bullet?: E_BulletType;
  /** The MP goes with the start instead of the effect. */
  readonly paysAtStart?: boolean;
  /** Free releases cost the MP as well. */
  readonly paysAlways?: boolean;
  /** Whether the MP stays all the same, asked when it is about to go. */
  isFree?(hero: HeroActor, skill: S): boolean;
  /** The hero follows his target with his eyes until the effect. */
  readonly facesTarget?: boolean;
  /** Instead of the usual conditions, BDHero.defCheckReleaseSkill. Sets `releaseNoCostMp` when it does not ask that one. */
  canStart?(hero: HeroActor, skill: S): boolean;
  /** For heroes with two actions: which one this release is. */
  skillId?(hero: HeroActor, skill: S): number;
  /** When the action is about to begin. */
  start?(hero: HeroActor, skill: S): void;
  /** When it has ended, or was cut short. */
  stop?(hero: HeroActor, skill: S): void;
  /** Once, with the levels known: for what the skill listens to. */
  begin?(hero: HeroActor, skill: S): void;
  /** Every step while the hero stands. */
  step?(hero: HeroActor, skill: S): void;
  effect(hero: HeroActor, skill: S): void;
  /** When the hero goes down: ends what does not go on without him. */
  down?(hero: HeroActor, skill: S): void;
}

export interface HeroSkill {
  create(hero: HeroActor): void;
}

export function heroSkill<K extends Slot>(
  slot: K,
  state: () => StateClass<StateIn<K>>,
  rules: HeroRules<StateIn<K>>,
): HeroSkill & (new () => object) {
  const { canStart = (hero) => BDHero.defCheckReleaseSkill(hero) } = rules;

  function update(hero: HeroActor): void {
    const skill = hero.hero[slot] as StateIn<K>;
    rules.step?.(hero, skill);
    if (skill.releaseTime > 0) goOn(hero, skill);
    else if (canStart(hero, skill)) start(hero, skill);
  }

  function start(hero: HeroActor, skill: StateIn<K>): void {
    skill.releaseTime = hero.world.gameTime;
    rules.start?.(hero, skill);
    BDSkill.release(hero, rules.skillId?.(hero, skill) ?? SPECIAL_SKILL_ID, E_BattleConfig.HeroSpecialSkillCD);
    if (rules.paysAtStart) pay(hero, skill);
  }

  /** The length of an action may become known late, so the effect comes in the first step from half of it on. */
  function goOn(hero: HeroActor, skill: StateIn<K>): void {
    const { passTime, actionCD, releaseIndex } = hero.releaseSkill;
    if (hero.hero.getUpdateFuncCallTime(SPECIAL_SKILL_ID) === releaseIndex) return;
    if (rules.facesTarget && hero.hero.attackTarget) BDMove.turnTo(hero, hero.hero.attackTarget);
    if (actionCD === 0 || passTime < actionCD / 2) return;
    hero.hero.putUpdateFuncCallTime(SPECIAL_SKILL_ID, releaseIndex);
    if (!rules.paysAtStart) pay(hero, skill);
    rules.effect(hero, skill);
  }

  function pay(hero: HeroActor, skill: StateIn<K>): void {
    const isFree = rules.isFree?.(hero, skill) || (hero.hero.releaseNoCostMp && !rules.paysAlways);
    if (!isFree) BDHero.setMp(hero, 0);
  }

  return class {
    static create(hero: HeroActor): void {
      const { hero: self } = hero;
      const { id } = self.config;
      const owned = BDWorld.getSDPlayer(hero).heroMgr.getHero(id);
      if (!owned) {
        console.warn(`no hero sd data with id = ${id}.`);
        return;
      }
      const skill = state().create();
      self[slot] = skill;
      self.updateFunc = update;
      self.skillLevel = SDHero.getSkillLevel(owned);
      const rows = CEHeroSkill.heroSkills.get(id)?.getValues() ?? [];
      for (const [i, apply] of rules.levels.entries()) if (i < self.skillLevel && i < rows.length) apply(hero, skill, rows[i].param);

      hero.on(E_BDActorEvent.StopReleaseSkill, skill, () => {
        skill.releaseTime = 0;
        rules.stop?.(hero, skill);
      });
      hero.on(E_BDActorEvent.HeroDead, skill, () => rules.down?.(hero, skill));
      if (rules.bullet) shootWith(hero, rules.bullet);
      rules.begin?.(hero, skill);
    }
  };
}
