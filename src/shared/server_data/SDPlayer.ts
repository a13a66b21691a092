/** The player's attributes, gathered afresh from all that raises them, and the power that follows from them. */
import { HashMap } from '../../api/struct/HashMap';
import {
  CDConstant,
  CDCustomer,
  CDHeadFrameUnlock,
  CDHeroBase,
  CDMansionSkin,
  CDNpc,
  CDPlayerProperty,
  CDPlayerSkin,
  CDPlayerWeapon,
  CDTitleUnlock,
} from '../../data/excel';
import type { Player } from '../../data/struct';
import {
  E_AttrAddType,
  E_BIZConfig,
  E_BIZNpcType,
  E_BIZVenueType,
  E_ConstantParam,
  E_DecorationBuffType,
  E_HeroAttrType,
  E_PlayerPropertyId,
  E_ResId,
  E_TalentSkill,
  E_VipPrivilegeType,
} from '../enums';
import { CEChiefPower } from '../excel_extend/hero';
import { CEPlayerExp, CEPlayerLevel } from '../excel_extend/player';
import { CEGameComponentLevel } from '../excel_extend/smallGame';
import { CETalentLevel } from '../excel_extend/talent';
import { type Amounts, merged } from './amounts';
import { SDAttr } from './SDAttr';
import { SDHero } from './SDHero';
import { SDHeroEquip } from './SDHeroEquip';
import { SDManagePrivilege } from './SDManagePrivilege';
import { OPPONENT_CHARACTER, SDPlayerProfile } from './SDPlayerProfile';
import { SDVenue } from './SDVenue';
import { SDWeapon } from './SDWeapon';

const id = E_PlayerPropertyId;
const { PERCENT_BASE } = E_BIZConfig;

/** The talent skills that raise an attribute by their first parameter. */
const TALENT_SKILLS = [
  [E_TalentSkill.SDBF, id.MovementSpeed],
  [E_TalentSkill.BLSH, id.CriticalHitValue],
  [E_TalentSkill.SMZQ, id.HealthPercentage],
] as const;

const INCOMES = [
  [E_ResId.Coin, id.CoinPerMin, E_ConstantParam.OperationChangeCoin],
  [E_ResId.Book, id.BookPerMin, E_ConstantParam.OperationChangeMartial],
  [E_ResId.EnergyShards, id.BatteryPerMin, E_ConstantParam.OperationChangeEnergy],
] as const;

/** Constants that weigh popularity, venues, street levels, kinds of customers and earning speed. */
const PROSPERITY_WEIGHTS = [1701, 1702, 1703, 1704, 1705];

export class SDPlayer extends SDPlayerProfile {
  /**
   * Without `calc` the attributes that the record itself holds, as those of opponents do. `noHeroBiz` leaves out what the
   * starting heroes earn.
   */
  static getPlayerAttr(player: Player, calc = true, noHeroBiz = false): Amounts {
    const attributes: Amounts = new HashMap();
    if (!calc) {
      for (let one = id.BattlePropertyStar + 1; one < id.BattlePropertyEnd; one++) attributes.put(one, player.getProperty(one));
      return attributes;
    }
    // The server adds them up in this order: another one could end in another last digit.
    for (const source of SOURCES) HashMap.mergeMap(attributes, source(player));
    if (!noHeroBiz) HashMap.mergeMap(attributes, SDPlayer.getBizAttrByHero(player));

    raise(attributes, id.Attack, id.AttackPercentage);
    raise(attributes, id.Health, id.HealthPercentage);
    toShare(attributes, id.CriticalHitValue, id.CriticalChance, E_ConstantParam.CriticalHitConst);
    toShare(attributes, id.DamageReductionValue, id.DamageReduction, E_ConstantParam.HeartReduceConst);
    return attributes;
  }

  /** What somebody fights with. Of an opponent the server tells the sum, since the client knows little of where it comes from. */
  static getFightAttr(player: Player): Amounts {
    const isTold = player.playerBaseConfigId === OPPONENT_CHARACTER && player.getProperty(id.Health) > 0;
    return SDPlayer.getPlayerAttr(player, !isTold);
  }

  /** What everybody starts with. */
  static getAttrByDefault(_player: Player): Amounts {
    const attributes: Amounts = new HashMap();
    for (const { id: property, defaultValue } of CDPlayerProperty.dataMap.getValues())
      if (defaultValue) attributes.put(property, defaultValue);
    return attributes;
  }

  static getAttrByPlayerLevel(player: Player): Amounts {
    return merged([CEPlayerLevel.addAttrNumMap.get(SDPlayer.getPlayerLevel(player))]);
  }

  /** The five dimensions. */
  static getAttrByPlayer5D(player: Player): Amounts {
    const attributes: Amounts = new HashMap();
    for (let dimension = id.Charm; dimension <= id.Iq; dimension++) {
      const points = player.getProperty(dimension);
      const reached = CEPlayerExp.getConfig(dimension, points);
      if (reached) HashMap.mergeMap(attributes, CEPlayerExp.addAttrNumMap.get(dimension)?.get(reached.level) ?? null);
      else console.log(`error 5d level，id = ${dimension}, exp = ${points}`);
    }
    return attributes;
  }

  static getAttrByTalentLevel({ talentMgr }: Player): Amounts {
    return merged(talentMgr.getTalentKeys().map((talent) => CETalentLevel.addAttrNumMap.get(talent)?.get(talentMgr.getTalent(talent))));
  }

  static getAttrByTalentSkill(player: Player): Amounts {
    const attributes: Amounts = new HashMap();
    for (const [skill, attribute] of TALENT_SKILLS) {
      const level = player.talentMgr.getTalentSkill(skill);
      const amount = SDPlayer.getTalentSkillConfigParam(player, skill)?.[0];
      if (amount) attributes.put(attribute, amount);
      else if (level) console.log(`error talentSkill，skillId = ${skill}, level = ${level}`);
    }
    return attributes;
  }

  /** What the weapon in use has of its own. Levels and stars count for all weapons that the player has. */
  static getAttrByUseWeapon({ weaponMgr }: Player): Amounts {
    const attributes: Amounts = new HashMap();
    const row = weaponMgr.getWeapon(weaponMgr.useWeaponId) && CDPlayerWeapon.getData(weaponMgr.useWeaponId);
    if (row) SDWeapon.addProperty(row.PropertyType, row.PropertyNum, attributes);
    return attributes;
  }

  static getAttrByWeaponLevel(player: Player): Amounts {
    const attributes: Amounts = new HashMap();
    for (const weapon of player.weaponMgr.getWeaponKeys()) SDWeapon.addWeaponLevelAddProperty(player, weapon, attributes);
    return attributes;
  }

  static getAttrByWeaponTopper(player: Player): Amounts {
    const attributes: Amounts = new HashMap();
    for (const weapon of player.weaponMgr.getWeaponKeys()) SDWeapon.addWeaponToppedAddProperty(player, weapon, attributes);
    return attributes;
  }

  static getAttrByWeaponResonance(player: Player): Amounts {
    return SDWeapon.getResonanceAddProperty(player);
  }

  /** The level of the starting team, while it is in force. */
  static getAttrByChiefPower({ heroMgr: { startingHero } }: Player): Amounts {
    return merged([startingHero.isActive && CEChiefPower.addAttrNumMap.get(startingHero.level)]);
  }

  /** What the heroes of the battle team give to the player himself. */
  static getAttrByHeroLevel({ heroMgr }: Player): Amounts {
    const attributes: Amounts = new HashMap();
    for (const heroId of heroMgr.getHeroTeam(heroMgr.onBattleTeam)?.getHeroValues() ?? []) {
      const hero = heroId > 0 && heroMgr.getHero(heroId);
      if (!hero) continue;
      const row = CDHeroBase.getData(heroId);
      if (!row) {
        console.log(`error hero，heroId = ${heroId}`);
        continue;
      }
      const { playerProType, playerProNum, playerProGrowing } = row;
      if (playerProType.length === playerProNum.length && playerProType.length === playerProGrowing.length)
        for (const [i, attribute] of playerProType.entries())
          HashMap.addV(attributes, attribute, playerProNum[i] + playerProGrowing[i] * hero.level);
      else console.log(`error hero playerPro config error = ${heroId}`);
    }
    return attributes;
  }

  /** The components of the games in the halls. */
  static getAttrByVenueGame({ business }: Player): Amounts {
    const attributes: Amounts = new HashMap();
    for (const { id: venueId, venueGame } of business.getVenueValues())
      for (const [i, component] of venueGame.getComponentKeys().entries()) {
        const row = CEGameComponentLevel.venueGameComponentLevel.get(venueId)?.get(component)?.get(venueGame.getComponentValues()[i]);
        if (!row) continue;
        const { addProperty1, addPropertyNum1, addProperty2, addPropertyNum2 } = row;
        if (addProperty1.length !== addPropertyNum1.length || addProperty2.length !== addPropertyNum2.length) continue;
        HashMap.mergeMapByArr(attributes, addProperty1, addPropertyNum1);
        HashMap.mergeMapByArr(attributes, addProperty2, addPropertyNum2);
      }
    return attributes;
  }

  static getAttrByAvatarFrame(player: Player): Amounts {
    const { settingsMgt } = player;
    return decorations(settingsMgt.getAvatarFrameUnlockKeys(), (one) => SDPlayer.isValidAvatarFrame(player, one), CDHeadFrameUnlock);
  }

  static getAttrByTitle(player: Player): Amounts {
    return decorations(player.settingsMgt.getTitleUnlockKeys(), (one) => SDPlayer.isValidTitle(player, one), CDTitleUnlock);
  }

  static getAttrByPlayerSKin(player: Player): Amounts {
    return decorations(player.settingsMgt.getPlayerSkinUnlockKeys(), (one) => SDPlayer.isValidPlayerSkin(player, one), CDPlayerSkin);
  }

  static getAttrByMansionSkin(player: Player): Amounts {
    return decorations(player.settingsMgt.getMansionSkinUnlockKeys(), (one) => SDPlayer.isValidMansionSkin(player, one), CDMansionSkin);
  }

  /** The characters whom the player has met. The bonus of the one who can be hired for good comes with that privilege. */
  static getAttrByNpc(player: Player): Amounts {
    const attributes: Amounts = new HashMap();
    for (const npc of player.business.npcMgr.getNpcInfoKeys()) {
      const row = CDNpc.getData(npc);
      if (row && (npc !== E_BIZNpcType.ShanYaoAiMeiLi || SDManagePrivilege.isAutoRecruitCustomer(player)))
        SDWeapon.addProperty(row.addPlayerProType, row.addPlayerProValue, attributes);
    }
    return attributes;
  }

  static getAttrByVIP(player: Player): Amounts {
    return SDAttr.getAttrByVIP(player, E_VipPrivilegeType.PlayerAttrAdd);
  }

  /** What the starting heroes earn by their management. */
  static getBizAttrByHero(player: Player): Amounts {
    const attributes: Amounts = new HashMap();
    for (const heroId of player.heroMgr.startingHero.getHeroValues()) {
      if (heroId < 0) continue;
      const manage = SDHero.getHeroAttrNum(player, heroId, E_HeroAttrType.Manage);
      for (const [, attribute, rate] of INCOMES) HashMap.addV(attributes, attribute, (manage * constant(rate)) / PERCENT_BASE);
    }
    return attributes;
  }

  /** What the collected customers bring for good. */
  static getBizAttrByCustomer({ business }: Player): Amounts {
    const attributes: Amounts = new HashMap();
    for (const customer of business.customerMgr.getTypeInfoKeys()) {
      const row = CDCustomer.getData(customer);
      if (row) SDWeapon.addProperty(row.addAttr, row.addNum, attributes);
    }
    return attributes;
  }

  /** By attribute. Quests ask for the whole income of a minute instead. */
  static getPlayerBizAttr(player: Player): Amounts {
    return merged([SDPlayer.getBizAttrByHero(player), SDPlayer.getBizAttrByCustomer(player)]);
  }

  /** Whole amounts a minute, by resource. */
  static getBizIncomeByHero(player: Player, output: Amounts = new HashMap()): Amounts {
    return toIncome(SDPlayer.getBizAttrByHero(player), output);
  }

  static getBizIncomeByCustomer(player: Player, output: Amounts = new HashMap()): Amounts {
    return toIncome(SDPlayer.getBizAttrByCustomer(player), output);
  }

  /** Not rounded. */
  static getPlayerAttrPower(player: Player, calc = true): number {
    const attributes = SDPlayer.getPlayerAttr(player, calc);
    const get = (attribute: E_PlayerPropertyId): number => attributes.get(attribute) ?? 0;
    const weighed = (attribute: E_PlayerPropertyId): number => get(attribute) * (CDPlayerProperty.getData(attribute)?.fightCoeff ?? 0);
    const critical = 0.5 * get(id.CriticalChance) * (get(id.CriticalDamage) / PERCENT_BASE - 1);
    return (weighed(id.Attack) + weighed(id.Health)) * (critical + SDAttr.getToughness(get(id.DamageReduction)) + 1);
  }

  /** The strongest heroes that the player has, and himself. */
  static getBattleMaxHeroPower(player: Player, count: number): number {
    if (count <= 0) return 0;
    return Math.floor(strongest(player, player.heroMgr.getHeroKeys(), count) + SDPlayer.getPlayerAttrPower(player));
  }

  /** The strongest heroes of a team, without the player himself. */
  static getBattleMaxHeroPowerInTeam(player: Player, count: number, teamId: number): number {
    return strongest(player, player.heroMgr.getHeroTeam(teamId)?.getHeroValues() ?? [], count);
  }

  /** Each hero counts with the whole number that is shown for him. */
  static getBattleHerosPower(player: Player, heroIds: readonly number[]): number {
    return strongest(player, heroIds, heroIds.length);
  }

  /** The player and a team, as a whole number. Opponents keep their attributes in their record: for them `calc` is false. */
  static getBattleTotalPower(player: Player, teamId: number, calc = true): number {
    return SDPlayer.getLineupPower(player, player.heroMgr.getHeroTeam(teamId)?.getHeroValues() ?? [], calc);
  }

  static getLineupPower(player: Player, heroIds: readonly number[], calc = true): number {
    return Math.floor(SDPlayer.getPlayerAttrPower(player, calc)) + SDPlayer.getBattleHerosPower(player, heroIds);
  }

  static getProsperous(player: Player): number {
    const { business } = player;
    const [popularity, halls, streets, customers, income] = PROSPERITY_WEIGHTS.map(constant);
    let openHalls = 0;
    for (let venue = E_BIZVenueType.FightHall; venue <= E_BIZVenueType.TherapyRoom; venue++)
      if (SDVenue.isVenueOpen(player, venue)) openHalls++;
    let streetLevels = 0;
    for (const { unlockTime, level } of business.streetMgr.getBuildingValues()) if (unlockTime > 0) streetLevels += level;
    const earned = business.getEarnSpeed(E_ResId.Coin) + business.getEarnSpeed(E_ResId.Book) + business.getEarnSpeed(E_ResId.EnergyShards);
    return (
      player.getProperty(id.Popularity) * popularity +
      openHalls * openHalls * halls +
      streetLevels * streets +
      business.customerMgr.getTypeInfoKeys().length * customers +
      earned * income
    );
  }
}

const SOURCES: readonly ((player: Player) => Amounts)[] = [
  SDPlayer.getAttrByDefault,
  SDPlayer.getAttrByPlayerLevel,
  SDPlayer.getAttrByPlayer5D,
  SDPlayer.getAttrByTalentLevel,
  SDPlayer.getAttrByTalentSkill,
  SDPlayer.getAttrByUseWeapon,
  SDPlayer.getAttrByWeaponLevel,
  SDPlayer.getAttrByWeaponTopper,
  SDPlayer.getAttrByWeaponResonance,
  SDPlayer.getAttrByChiefPower,
  SDPlayer.getAttrByHeroLevel,
  // Nobody has a hero 0: what equipment gives to the player doesn't count here, nor on the server.
  (player) => SDHeroEquip.getAttrByHeroAllEquip(player, 0, E_AttrAddType.Player),
  SDPlayer.getAttrByVenueGame,
  SDPlayer.getAttrByAvatarFrame,
  SDPlayer.getAttrByTitle,
  SDPlayer.getAttrByPlayerSKin,
  SDPlayer.getAttrByMansionSkin,
  SDPlayer.getBizAttrByCustomer,
  SDPlayer.getAttrByNpc,
  SDPlayer.getAttrByVIP,
];

const constant = (key: number): number => CDConstant.getData(key)?.param ?? 0;

/** Raises an attribute by its rate, which stays in the map. */
function raise(attributes: Amounts, attribute: E_PlayerPropertyId, rate: E_PlayerPropertyId): void {
  const amount = attributes.get(attribute) ?? 0;
  if (amount > 0) attributes.put(attribute, Math.floor(amount * (1 + (attributes.get(rate) ?? 0) / PERCENT_BASE)));
}

/** The share that a value stands for comes ever closer to 1. */
function toShare(attributes: Amounts, value: E_PlayerPropertyId, share: E_PlayerPropertyId, half: E_ConstantParam): void {
  const amount = attributes.get(value) ?? 0;
  if (amount > 0 && constant(half) > 0) attributes.put(share, amount / (amount + constant(half)));
}

interface Decorations {
  getData(id: number): { readonly buffType: number; readonly param1: number[]; readonly param2: number[] } | null;
}

function decorations(owned: readonly number[], isValid: (id: number) => boolean, table: Decorations): Amounts {
  const attributes: Amounts = new HashMap();
  for (const one of owned) {
    const row = isValid(one) ? table.getData(one) : null;
    if (row?.buffType === E_DecorationBuffType.AddPlayerAttr) SDWeapon.addProperty(row.param1, row.param2, attributes);
  }
  return attributes;
}

function toIncome(attributes: Amounts, output: Amounts): Amounts {
  output.clear();
  for (const [resource, attribute] of INCOMES) output.put(resource, Math.floor(attributes.get(attribute) ?? 0));
  return output;
}

function strongest(player: Player, heroIds: readonly number[], count: number): number {
  const powers = heroIds.filter((heroId) => heroId > 0).map((heroId) => Math.floor(SDHero.calculateHeroPower(player, heroId)));
  return powers
    .sort((a, b) => b - a)
    .slice(0, Math.max(0, count))
    .reduce((sum, power) => sum + power, 0);
}
