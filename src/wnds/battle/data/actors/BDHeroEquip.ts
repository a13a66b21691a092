// The passive skills of the equipment that a hero wears. They are put into effect when he enters a battle and last as long as he.
import { CDEquipRandomSkill } from '../../../../data/excel';
import type { Player } from '../../../../data/struct';
import { type HeroActor, type PlayerActor, type SBDActor, SBDHeroEquipSkillPs } from '../../../../data/struct_battle';
import { E_CampMask, E_NumDepth, E_PlayerPropertyId } from '../../../../shared/enums';
import { CEEquipRandomSkill } from '../../../../shared/excel_extend/equipment';
import { BDWorld } from '../BDWorld';
import { BDAddBuff } from '../buff/BDAddBuff';
import { BDTriggerCondition } from '../buff/BDTriggerCondition';
import { BDTriggerTarget } from '../buff/BDTriggerTarget';
import { BDCollision } from '../utils/BDCollision';
import { heal } from '../utils/effects';
import { rate } from '../utils/params';
import { Bonus } from '../utils/stats';
import { BDHero } from './BDHero';
import { BDPlayer } from './BDPlayer';

interface Wearer {
  readonly hero: HeroActor;
  readonly player: PlayerActor;
  readonly owner: Player;
  readonly layer: E_NumDepth;
}

const { AttackPercentage, AttackRange, HealRate } = E_PlayerPropertyId;
const DEBUFF_MS = 1000;
/** A piece may have the same skill three times, and nobody shall release his special one without an attack. */
const MOST_MP_SAVED = 8000;

/** By kind. Their first parameters say when or what, the fourth one is a cap. */
const SKILLS: Readonly<Record<number, ((wearer: Wearer, p: readonly number[]) => void) | undefined>> = {
  1: ({ player }, [property, amount, , cap]) => {
    const added = amount ? grow(stateOf(player), 'skill1', amount, cap) : 0;
    if (added) BDAddBuff.processActorBuff(player, added, E_NumDepth.Equip, property);
  },
  2: ({ player, owner, layer }, [weapon, amount]) => {
    if (amount && weapon === owner.weaponMgr.useWeaponId) BDAddBuff.processActorBuff(player, amount, layer, AttackPercentage);
  },
  3: ({ player, owner, layer }, [weapon, amount, , cap]) => {
    if (!amount || weapon !== owner.weaponMgr.useWeaponId) return;
    const added = grow(stateOf(player), 'skill3', amount, cap);
    if (added) Bonus.share(player.attackDistance, layer, rate(added));
  },
  4: ({ hero, layer }, [amount]) => amount && BDAddBuff.processActorBuff(hero, amount, layer, AttackPercentage),
  5: ({ hero, layer }, [amount]) => {
    const { maxMp } = hero.hero;
    const saved = amount ? grow(stateOf(hero), 'skill5', amount, MOST_MP_SAVED) : 0;
    if (saved) maxMp.addSender(layer, () => -Math.floor(maxMp.getV(layer - 1) * rate(saved)));
  },
  6: ({ hero, layer }, [amount]) => amount && BDAddBuff.processActorBuff(hero, amount, layer, AttackRange),
  7: ({ hero, layer }, [amount]) => amount && BDAddBuff.processActorBuff(hero, amount, layer, HealRate),
  8: ({ hero }, p) => stackPerKills(hero, p, stateOf(hero).skill8, Bonus.share(hero.attackPower, E_NumDepth.Equip, 0)),
  9: ({ hero, player }, [kills, amount, coolDown]) => {
    if (amount) BDTriggerCondition.killEnemy(hero, kills, 0, coolDown, () => heal(hero, player, player.living.maxHpV * rate(amount)));
  },
  10: ({ hero }, p) => stackPerKills(hero, p, stateOf(hero).skill10, Bonus.amount(hero.critRate, E_NumDepth.Equip, 0)),
  11: ({ hero }, p) =>
    weaken(hero, p, (target, share) => Bonus.amount(target.attackPower, E_NumDepth.TimeSkillBuff, -target.attackPowerV * share)),
  12: ({ hero }, p) => weaken(hero, p, (target, share) => Bonus.amount(target.attackSpeed, E_NumDepth.TimeSkillBuff, -share)),
  13: ({ hero }, [mp, every]) => mp && giveMp(hero, mp, every),
  14: ({ hero, layer }, p) => growWithPain(hero, p, Bonus.share(hero.attackPower, layer, 0)),
  15: ({ hero, layer }, p) => growWithPain(hero, p, Bonus.amount(hero.critRate, layer, 0)),
};

export class BDHeroEquip {
  /** In the order of the parts: caps that several pieces share fill up in this order. */
  static process(hero: HeroActor): void {
    const player = BDPlayer.getCtrlPlayer(hero);
    const owner = BDWorld.getSDPlayer(hero);
    if (!player) {
      console.warn(`can not find player info when process hero equip skill. camp index = ${hero.campIndex}.`);
      return;
    }
    const owned = owner.heroMgr.getHero(hero.hero.config.id);
    if (!owned) {
      console.warn(`can not find hero info when process hero equip skill. name =  ${hero.aAName}.`);
      return;
    }
    for (const id of owned.getEquipValues()) {
      const piece = owner.heroMgr.heroEquipMgr.getHeroEquip(id);
      for (const skillId of piece?.getRandomSkillValues() ?? []) {
        const skill = CDEquipRandomSkill.getData(skillId);
        const param = CEEquipRandomSkill.getHeroEquipParam(skillId, piece?.quenchLevel ?? 0);
        if (skill) BDHeroEquip.activeSkill(hero, skill.skillType, param, player, owner);
      }
    }
  }

  static activeSkill(
    hero: HeroActor,
    type: number,
    param: readonly number[],
    player: PlayerActor,
    owner: Player,
    layer = E_NumDepth.Equip,
  ): void {
    const skill = SKILLS[type];
    if (skill) skill({ hero, player, owner, layer }, param);
    else console.warn(`未实现的装备被动技能：${type}.`);
  }
}

function stateOf(actor: SBDActor): SBDHeroEquipSkillPs {
  actor.heroEquipSkill ??= SBDHeroEquipSkillPs.create();
  return actor.heroEquipSkill;
}

/** Returns what is added: the whole amount, or what is left to the cap that all skills of the kind share. */
function grow(state: SBDHeroEquipSkillPs, total: 'skill1' | 'skill3' | 'skill5', amount: number, cap = 0): number {
  if (!cap) return 0;
  const added = Math.min(amount, cap - state[total]);
  state[total] += added;
  return added;
}

/** Each skill has a place of its own in the list; together they stay below the cap. */
function stackPerKills(hero: HeroActor, [kills, step, , cap = 0]: readonly number[], stacks: number[], bonus: Bonus): void {
  if (!step) return;
  const at = stacks.push(0) - 1;
  BDTriggerCondition.killEnemy(hero, kills, 0, 0, () => {
    const room = rate(cap) - stacks.reduce((sum, one) => sum + one, 0);
    stacks[at] += Math.max(0, Math.min(rate(step), room));
    bonus.set(stacks[at]);
  });
}

/** Enemies near the hero, each time he releases his special skill. */
function weaken(hero: HeroActor, [width, amount, duration]: readonly number[], apply: (target: SBDActor, share: number) => Bonus): void {
  if (!(width > 0) || !amount) return;
  const { world } = hero;
  const bonuses = new Map<number, Bonus>();
  const pull = BDTriggerTarget.justOnceInDuration(
    hero,
    duration || DEBUFF_MS,
    (found) => BDCollision.retrieveCircle(world, hero.x, hero.y, width / 2, BDPlayer.filterLivingTarget, found),
    (target, on) => {
      bonuses.get(target.uniqId)?.end();
      if (on) bonuses.set(target.uniqId, apply(target, rate(amount)));
      else bonuses.delete(target.uniqId);
    },
  );
  BDTriggerCondition.releaseSkill(hero, pull);
}

function giveMp(hero: HeroActor, mp: number, every: number): void {
  let readyTime = 0;
  BDTriggerCondition.releaseSkill(hero, () => {
    const { gameTime, dice } = hero.world;
    if (gameTime < readyTime) return;
    readyTime = gameTime + every;
    const heroes = BDPlayer.getCampActorList(hero, [], true, E_CampMask.Hero);
    if (heroes.length) BDHero.addMp(dice.pick(heroes) as HeroActor, mp);
  });
}

/** Each time that he has lost such a share of his HP. */
function growWithPain(hero: HeroActor, [share, step]: readonly number[], bonus: Bonus): void {
  if (!step) return;
  let total = 0;
  BDTriggerCondition.delHp(hero, rate(share), true, () => bonus.set((total += rate(step))));
}
