// Badges of heroes and their equipment.
import { CDChiefPower, CDHeroAdvance, CDHeroLevelup } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_ResId, E_RedPointType as K } from '../../shared/enums';
import { CEHeroAdvance, CEHeroRoster } from '../../shared/excel_extend/hero';
import { heroesIn } from '../../shared/server_data/amounts';
import { SDHero } from '../../shared/server_data/SDHero';
import { SDHeroEquip } from '../../shared/server_data/SDHeroEquip';
import { addRedPointRules, affordable, heroIds, oneOrAny } from '../utils/red_point/rules';

const STARTING_SEATS = 6;

const startingTeam = ({ heroMgr }: Player): number[] => heroesIn(heroMgr.startingHero.getHeroValues());

function canRaiseStar(player: Player, heroId: number): boolean {
  const hero = player.heroMgr.getHero(heroId);
  const step = hero && CEHeroAdvance.getNextLevelConfig(heroId, hero.starLevel, hero.subStarLevel);
  if (!step) return false;
  const { expendCamp, expendAll } = CDHeroAdvance.index;
  const pieces = (column: number): number =>
    SDHero.getHeroStarPieceRes(player, heroId, column)
      .getValues()
      .reduce((sum, count) => sum + count, 0);
  return (
    player.getRes(SDHero.getHeroPieceId(heroId)) >= step.expendMyself &&
    player.getRes(E_ResId.CommonCampPiece) >= step.expendCommon &&
    (!step.expendCamp || pieces(expendCamp) >= step.expendCamp) &&
    (!step.expendAll || pieces(expendAll) >= step.expendAll)
  );
}

addRedPointRules({
  [K.heroCanUpgrade]: oneOrAny(startingTeam, (player, heroId) => {
    const next = CDHeroLevelup.getData((player.heroMgr.getHero(heroId)?.level ?? Infinity) + 1);
    return !!next && startingTeam(player).includes(heroId) && affordable(player, next.item, next.itemNum);
  }),
  [K.heroCanIncreaseStar]: oneOrAny(startingTeam, canRaiseStar),
  /** At the last level the chest stays: the roster itself says the same. */
  [K.heroRosterCanReceiveChest](player) {
    const { integralLevel } = player.heroMgr;
    const points = heroIds(player).reduce((sum, heroId) => sum + SDHero.calculateHeroRosterPoint(player, heroId), 0);
    return points >= (CEHeroRoster.levelNeedAllExp.get(integralLevel + 1) ?? CEHeroRoster.levelNeedAllExp.get(integralLevel) ?? Infinity);
  },
  [K.heroRosterPoint]: ({ heroMgr }) => heroMgr.getHeroValues().some((hero) => hero.starLevel > hero.receivedIntegralLevel),
  [K.startingHeroCanActivate](player) {
    const team = startingTeam(player);
    return team.length < STARTING_SEATS && heroIds(player).some((heroId) => !team.includes(heroId));
  },
  [K.StartingTeamCanUpgrade](player) {
    const { isActive, level } = player.heroMgr.startingHero;
    const next = CDChiefPower.getData(level + 1);
    return isActive && !!next && affordable(player, next.expendId, next.consumeNum);
  },
  [K.HeroEquip_WearEquipCanStrengthen](player, heroId) {
    const worn = player.heroMgr.heroEquipMgr.getHeroEquipValues().filter((equip) => equip.heroId > 0);
    return worn.some((equip) => (!heroId || equip.heroId === heroId) && SDHeroEquip.isEquipCanLevelUp(player, equip));
  },
  [K.HeroEquip_EquipCanStrengthen](player, equipId) {
    const equip = player.heroMgr.heroEquipMgr.getHeroEquip(equipId);
    return !!equip && SDHeroEquip.isEquipCanLevelUp(player, equip);
  },
});
