// The job skills of heroes at work. They come with the hero's stars, and his star is their level. Of several skills of one kind
// the first one counts.
import { assign } from '../../../../api/utils/assign';
import { CDCustomer, CDJobSkill } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import type { GameReward } from '../../../../data/struct';
import {
  type CustomerActor,
  type HeroActor,
  SBIZCusHeroSkill18,
  SBIZHeroJobSkill,
  type VenueActor,
} from '../../../../data/struct_business';
import { random } from '../../../../engine';
import { E_BIZConfig, E_BIZJobSkillType, E_BIZVenueType } from '../../../../shared/enums';
import { SDHero } from '../../../../shared/server_data/SDHero';
import { SDReward } from '../../../../shared/server_data/SDReward';
import { BIZCustomer } from '../customer/BIZCustomer';
import { setPart } from '../customer/parts';

const { CustomerAddTip, StarCustomerRate, CustomerGotoStreetRate, DelUseDeviceTime, UseDevicePay } = E_BIZJobSkillType;
const { PERCENT_BASE } = E_BIZConfig;
/** How long a customer shows that he has paid more. */
const MARK_MS = 2000;

export class BIZHeroSkill {
  /** The parameters of his skill of that kind; null without one. */
  static getParam({ hero }: HeroActor, kind: E_BIZJobSkillType): readonly number[] | null {
    const skill = hero.getJobSkill(kind)?.getLevelKeys()[0];
    return skill === undefined ? null : (CDJobSkill.getData(skill)?.param ?? null);
  }

  /** What a skill has reached with his stars. */
  static grow({ hero }: HeroActor, first = 0, more = 0): number {
    return first + more * (hero.workLevel - 1);
  }

  /** One step: gathers the skills again when the hero has another star. */
  static updateJobSkillLevel(actor: HeroActor): void {
    const { hero, currVenue } = actor;
    const { sdPlayer } = MyServer;
    const star = sdPlayer.heroMgr.getHero(hero.config.id)?.starLevel ?? 0;
    if (star === hero.workLevel) return;
    hero.workLevel = star;
    hero.clearJobSkillMap(true);
    for (const id of SDHero.getHeroJobSkill(sdPlayer, hero.config.id).getKeys()) {
      const kind = CDJobSkill.getData(id)?.effectType;
      if (!kind) continue;
      if (!hero.getJobSkill(kind)) hero.putJobSkill(kind, SBIZHeroJobSkill.create());
      hero.getJobSkill(kind)?.putLevel(id, star);
    }
    BIZHeroSkill.updateRates(currVenue);
  }

  /** What the heroes of a venue change for its customers: who comes, how long they need, and whether they go on to the street. */
  static updateRates({ venue: { heroSkillInfo: info } }: VenueActor): void {
    info.visitorRate.clear();
    info.gotoStreetRate = info.useDeviceRate = 0;
    for (const actor of info.getHeroValues()) {
      const [star = 0, weight, moreWeight] = BIZHeroSkill.getParam(actor, StarCustomerRate) ?? [];
      const added = BIZHeroSkill.grow(actor, weight, moreWeight) / PERCENT_BASE;
      if (star && added > 0)
        for (const { id, starLevel } of CDCustomer.dataMap.getValues())
          if (starLevel === star) info.putVisitorRate(id, info.getVisitorRate(id) + added);
      const [chance, moreChance] = BIZHeroSkill.getParam(actor, CustomerGotoStreetRate) ?? [];
      info.gotoStreetRate += Math.max(0, BIZHeroSkill.grow(actor, chance, moreChance) / PERCENT_BASE);
      const [saved = 0, more = 0] = BIZHeroSkill.getParam(actor, DelUseDeviceTime) ?? [];
      const left = (1 - saved / PERCENT_BASE) * (1 - more / PERCENT_BASE) ** (actor.hero.workLevel - 1);
      if (left > 0) info.useDeviceRate += 1 - left;
    }
    BIZCustomer.forgetTypes();
  }

  /** Each hero of the hall may make a customer pay more. */
  static addUseDevicePay(customer: CustomerActor, bag: GameReward): void {
    const { currVenue, world } = customer;
    for (const actor of currVenue.venue.heroSkillInfo.getHeroValues()) {
      const [venueType, chance, amount, resId, moreChance, moreAmount] = BIZHeroSkill.getParam(actor, UseDevicePay) ?? [];
      const paid = BIZHeroSkill.grow(actor, amount, moreAmount);
      if (venueType !== currVenue.venue.venueType || paid <= 0) continue;
      if (random() > BIZHeroSkill.grow(actor, chance, moreChance) / PERCENT_BASE) continue;
      SDReward.addResNum(bag, resId, paid);
      const mark = customer.customer.heroSkill18 ?? SBIZCusHeroSkill18.create();
      assign(mark, { skillType: UseDevicePay, destroyTime: world.gameTime + MARK_MS });
      if (!customer.customer.heroSkill18) setPart(customer, 'heroSkill18', mark);
    }
  }

  /** The heroes of the mansion and of all halls raise his tip. */
  static addCustomerTipRes({ world, customer: { giveTips } }: CustomerActor): void {
    if (!giveTips) return;
    for (const { venue } of world.getVenueValues()) {
      if (venue.venueType >= E_BIZVenueType.AutoInc) continue;
      for (const actor of venue.heroSkillInfo.getHeroValues()) {
        const [, first, more] = BIZHeroSkill.getParam(actor, CustomerAddTip) ?? [];
        if (first !== undefined) giveTips.resNum += Math.max(0, BIZHeroSkill.grow(actor, first, more));
      }
    }
  }
}
