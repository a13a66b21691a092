// Badges of heroes and their equipment.

import { E_RedPointType as K } from '../../shared/enums';
import { CEHeroRoster } from '../../shared/excel_extend/hero';
import { SDHero } from '../../shared/server_data/SDHero';
import { isOpenTo, priceOfEquipLevel, priceOfHeroLevel, priceOfHeroStar, priceOfStartingTeamLevel } from '../../shared/server_data/terms';
import { addRedPointRules, heroIds, oneOrAny } from '../utils/red_point/rules';

/**
 * The starting team has a free place as long as it holds fewer heroes than this.
 */
const STARTING_SEATS = 6;

// Runs when the module is imported, so the marks have no rules from here until something loads it.
// A rule gets the player and, where it concerns one thing, its id.
addRedPointRules({
  [K.heroCanUpgrade]: oneOrAny(SDHero.getStartingTeam, (player, heroId) => isOpenTo(player, priceOfHeroLevel(player, heroId))),
  [K.heroCanIncreaseStar]: oneOrAny(SDHero.getStartingTeam, (player, heroId) => isOpenTo(player, priceOfHeroStar(player, heroId))),
  /** Behind the last level there is no chest. */
  [K.heroRosterCanReceiveChest](player) {
    // At level 3 the points must reach the entry for level 4. If there is none, Infinity takes its
    // place and no sum gets there.
    const { integralLevel } = player.heroMgr;
    const points = heroIds(player).reduce((sum, heroId) => sum + SDHero.calculateHeroRosterPoint(player, heroId), 0);
    return points >= (CEHeroRoster.levelNeedAllExp.get(integralLevel + 1) ?? Infinity);
  },
  // True as soon as one hero has more stars than the level already received for him.
  [K.heroRosterPoint]: ({ heroMgr }) => heroMgr.getHeroValues().some((hero) => hero.starLevel > hero.receivedIntegralLevel),
  [K.startingHeroCanActivate](player) {
    // Needs both a free seat and a hero outside the team; with everyone already seated there is
    // nobody to add.
    const team = SDHero.getStartingTeam(player);
    return team.length < STARTING_SEATS && heroIds(player).some((heroId) => !team.includes(heroId));
  },
  [K.StartingTeamCanUpgrade]: (player) => isOpenTo(player, priceOfStartingTeamLevel(player)),
  [K.HeroEquip_WearEquipCanStrengthen](player, heroId) {
    // A heroId above 0 means that somebody wears the piece. With null the rule asks about the
    // equipment of all heroes, otherwise about that of one.
    const worn = player.heroMgr.heroEquipMgr.getHeroEquipValues().filter((equip) => equip.heroId > 0);
    return worn.some((equip) => (heroId === null || equip.heroId === heroId) && isOpenTo(player, priceOfEquipLevel(equip)));
  },
  [K.HeroEquip_EquipCanStrengthen](player, equipId) {
    // Goes by the piece itself, whether it is worn or not.
    const equip = player.heroMgr.heroEquipMgr.getHeroEquip(equipId);
    return isOpenTo(player, priceOfEquipLevel(equip));
  },
});
