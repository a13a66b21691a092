// Whatever a player works or pays for is measured where it counts, before and after each level: none may bring nothing, a loss, or
// less than its text says. Here stands what the rules answer without a fight.
import { expect, test } from 'vitest';
import { answer } from '../server/serve';
import '../server/handlers/trainings';
import type { HashMap } from '../src/api/struct/HashMap';
import { E_Timer } from '../src/api/timer/E_Timer';
import { assign } from '../src/api/utils/assign';
import {
  CDBlockBuilding,
  CDBlockBuildingLevel,
  CDChiefPower,
  CDDevice,
  CDDeviceLevel,
  CDEquipBasic,
  CDEquipLevel,
  CDGameComponentLevel,
  CDGuildMerchant,
  CDHeadFrameUnlock,
  CDHeroBase,
  CDHeroLevelup,
  CDItemType,
  CDJobSkill,
  CDJobSkillLevel,
  CDMansionSkin,
  CDPlayerExp,
  CDPlayerLevel,
  CDPlayerProperty,
  CDPlayerSkin,
  CDSpecialTraining,
  CDStarBusinessSkill,
  CDTalentLevel,
  CDTitleUnlock,
  CDTrainLevel,
  CDVicePro,
  CDVipLevelPrivilege,
  CDWeaponLevel,
  CDWeaponResonance,
  CDWeaponTopped,
} from '../src/data/excel';
import { MyServer } from '../src/data/MyServer';
import {
  Building,
  Device,
  DeviceTraining,
  type GameReward,
  Hero,
  HeroEquip,
  type Player,
  Resonance,
  Venue,
  Weapon,
} from '../src/data/struct';
import type { CustomerActor, DeviceActor, HeroActor, VenueActor } from '../src/data/struct_business';
import { setRandomSource } from '../src/engine';
import {
  E_BIZCustomerCreateFrom,
  E_BIZJobSkillType,
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_HeroAttrType,
  E_HeroConfigId,
  E_PlayerPropertyId,
  E_ResId,
} from '../src/shared/enums';
import { CEPlayerExp } from '../src/shared/excel_extend/player';
import type { GameReply } from '../src/shared/protocols/serviceProto_gameServer';
import { SDBusiness } from '../src/shared/server_data/SDBusiness';
import { SDGeneralCount } from '../src/shared/server_data/SDGeneralCount';
import { SDGuild } from '../src/shared/server_data/SDGuild';
import { SDHero } from '../src/shared/server_data/SDHero';
import { SDManagePrivilege } from '../src/shared/server_data/SDManagePrivilege';
import { SDPlayer } from '../src/shared/server_data/SDPlayer';
import { SDSpecificTraining } from '../src/shared/server_data/SDSpecificTraining';
import { BIZActor } from '../src/wnds/business/data/BIZActor';
import { BIZCustomer } from '../src/wnds/business/data/customer/BIZCustomer';
import { payForUseDevice } from '../src/wnds/business/data/customer/venue/payForUseDevice';
import { BIZHero } from '../src/wnds/business/data/hero/BIZHero';
import { BIZHeroSkill } from '../src/wnds/business/data/hero/BIZHeroSkill';
import { businessSkillText } from '../src/wnds/hero/heroSkills';
import { levelGains } from '../src/wnds/street/levelGains';
import { GameDescUtils } from '../src/wnds/utils/GameDescUtils';
import { gapless } from '../tools/tables/rows';
import { deviceId, frame, openSampleBusiness } from './support/business';
import { fixturePlayer, NOW } from './support/player';

/**
 * The check asks for at(0) first and then for the levels from 1 to last in order. A call of at
 * sets the level on a shared player and measures afterwards, so it changes state and is no mere
 * question.
 */
interface Thing {
  readonly name: string;
  readonly last: number;
  /** What the level brings, in the unit of its text; 0 is to be without it. */
  at(level: number): number;
  /** The text that names the number; of two numbers it means the product. */
  told?(level: number): string;
  /** Less is more, and it may stay as it is. */
  readonly isPrice?: boolean;
}

const { Coin, Book, Experience } = E_ResId;
const { FightHall, Mansion, TherapyRoom, Street } = E_BIZVenueType;
const HALLS = gapless(TherapyRoom, (hall) => hall);
const HERO = E_HeroConfigId.SunWuKong;
/**
 * Stands for having no level: the VIP levels use it for step 0, where the privilege has to be
 * missing, and the merchant's prices pass it on as well.
 */
const NO_LEVEL = 99;
const CLAIM = 'business/venue/training/RecvVenueTrainingReward';
const skill = E_BIZJobSkillType;

/** Somebody who has all halls, with the first level of their devices, and all shops. */
function owner(): Player {
  const player = fixturePlayer();
  const { business } = player;
  const open = { buildingTime: 1, unlockTime: 1 };
  for (const id of [Mansion, ...HALLS, Street]) business.putVenue(id, Venue.create({ id, ...open }));
  // The halls have to be there before their devices, since a device whose hall is not found is
  // passed over without a word.
  for (const { id, venueId } of CDDevice.dataMap.getValues())
    business.getVenue(venueId)?.putDevice(id, Device.create({ id, unlockTime: { 1: 1 } }));
  for (const id of CDBlockBuilding.dataMap.getKeys()) business.streetMgr.putBuilding(id, Building.create({ id, level: 1, ...open }));
  // Code that reads the player from this global must meet the one being measured. Each call
  // replaces him, so two owners cannot be measured in turns.
  MyServer.sdPlayer = player;
  return player;
}

/** The rows of each thing, as its levels follow each other. */
function grouped<R>({ dataMap }: { readonly dataMap: { getValues(): R[] } }, ...columns: (keyof R)[]): R[][] {
  // A Map keeps the order in which keys came, and rows stay in the order of the table. Callers
  // take rows[level - 1] for a level, which holds only while the table lists levels upwards from
  // 1. The comma in the joined key keeps 1 and 12 apart from 11 and 2.
  const groups = new Map<string, R[]>();
  for (const row of dataMap.getValues()) {
    const key = columns.map((column) => row[column]).join();
    groups.set(key, [...(groups.get(key) ?? []), row]);
  }
  return [...groups.values()];
}

const sum = (numbers: readonly number[]): number => numbers.reduce((total, one) => total + one, 0);
/**
 * Coins and books are added one to one, and a kind that is missing counts as 0. The promises of
 * the texts are summed the same way, so both sides can be compared.
 */
const coinsAndBooks = (income: HashMap<number, number>): number => (income.get(Coin) ?? 0) + (income.get(Book) ?? 0);
const hallIncome = (player: Player, hall: number): number => coinsAndBooks(SDBusiness.getIndependentVenueIncomePerMin(player, hall));
const powerOf = (player: Player): number => SDPlayer.getPlayerAttrPower(player) + SDHero.calculateHeroPower(player, HERO);

/** The player has the device up to this level, and so many steps behind it. */
function build({ business }: Player, id: number, level: number, subLevel = 0): void {
  // Every level up to the wanted one gets a time: level 3 gives entries for 1, 2 and 3, and level
  // 0 gives none, which is a device not yet unlocked. The new device replaces the former one, so
  // no steps are left over.
  const unlockTime = Object.fromEntries(gapless(level, (one) => [one, 1]));
  business.getVenue(CDDevice.getData(id)?.venueId ?? 0)?.putDevice(id, Device.create({ id, unlockTime, subLevel }));
}

type Amount = 'addVenueCoin' | 'addVenueBook' | 'addCoinUsed' | 'addMovetimes';

/** The components of the halls that name such amounts. */
const components = ({ business }: Player, amounts: readonly Amount[], measure: (row: CDGameComponentLevel) => number): Thing[] =>
  grouped(CDGameComponentLevel, 'venueId', 'componentId').flatMap((rows) => {
    // The row of a level names its whole amount, not what it adds to the level before, so nothing
    // is summed over levels here; only the asked columns are.
    const told = (level: number): string => `${sum(amounts.map((amount) => rows[level - 1][amount]))}`;
    const [{ venueId, componentId, componentName: name }] = rows;
    const at = (level: number): number => {
      business.getVenue(venueId)?.venueGame.putComponent(componentId, level);
      return measure(rows[0]);
    };
    // A component whose first level names none of these amounts is left out, so each call picks
    // the components that its measure can judge.
    return told(1) === '0' ? [] : { name, last: rows.length, at, told };
  });

/**
 * The kinds are functions so that players and worlds are made when a test runs and not while the
 * tests are being listed. It also gives each kind that needs a player one of its own.
 */
const KINDS: Record<string, () => Thing[]> = {
  /** By the power of both, and for a few by the income. */
  'what strengthens the player or a hero': () => {
    // All things of this kind share one player, and one that is done stays at its last level. That
    // does no harm, because the check takes a new value at level 0 just before it raises the next
    // thing.
    const player = owner();
    const { heroMgr, weaponMgr, talentMgr, settingsMgt, business } = player;
    // There is no text to compare with, so a level only has to raise the sum of power and coins
    // per minute. The coins are added for things that bring no power.
    const thing = (name: string, last: number, set: (level: number) => unknown): Thing => ({
      name,
      last,
      at(level) {
        set(level);
        return powerOf(player) + (SDPlayer.getPlayerAttr(player).get(E_PlayerPropertyId.CoinPerMin) ?? 0);
      },
    });
    // One piece with id 1 is replaced each time. The hero's slots are cleared first, so with
    // isWorn false the piece still exists but the hero goes without it, which is level 0.
    const wear = (piece: Parameters<typeof HeroEquip.create>[0], isWorn = true): void => {
      heroMgr.heroEquipMgr.putHeroEquip(1, HeroEquip.create({ id: 1, heroId: HERO, ...piece }));
      heroMgr.getHero(HERO)?.clearEquipMap();
      if (isWorn) heroMgr.getHero(HERO)?.putEquip(1, 1);
    };
    // Any piece will do to carry a random attribute. It is worn at level 0 too, with a value of 0,
    // so the difference comes from the attribute alone.
    const [configId] = CDEquipBasic.dataMap.getKeys();
    // The whole weapon is written anew. For the steps with a star, step 0 finds no row and falls
    // back to the defaults, so they are measured against the bare weapon at level 1.
    const arm = (id: number, level: number, topped = 0, subTopped = 0): unknown =>
      weaponMgr.putWeapon(id, Weapon.create({ id, level, topped, subTopped }));
    // The methods are taken off their object here, so they have to be called with settingsMgt as
    // this. Level 0 passes 0 as the time and level 1 passes NOW.
    const looks = [
      [CDPlayerSkin, settingsMgt.putPlayerSkinUnlock],
      [CDMansionSkin, settingsMgt.putMansionSkinUnlock],
      [CDHeadFrameUnlock, settingsMgt.putAvatarFrameUnlock],
      [CDTitleUnlock, settingsMgt.putTitleUnlock],
    ] as const;
    // Most things have as many levels as rows. The player begins with the first one, so his table
    // gives one level less, and level 1 here is the experience of row 2.
    return [
      ...CDEquipBasic.dataMap.getValues().map(({ id, name, color }) => {
        const levels = CDEquipLevel.dataMap.getValues().filter((row) => row.color === color);
        return thing(name, levels.length, (level) => wear({ configId: id, level }, level > 0));
      }),
      ...CDVicePro.dataMap
        .getValues()
        .map(({ id, addType: attrType, proType: attrId, proNum }) =>
          thing(`random attribute ${id}`, 1, (has) =>
            wear({ configId, level: 1, randomAttr: { 1: { attrType, attrId, attrValue: has * proNum } } }),
          ),
        ),
      ...grouped(CDGameComponentLevel, 'venueId', 'componentId').map(([{ venueId, componentId, componentName }, ...others]) =>
        thing(componentName, others.length + 1, (level) => business.getVenue(venueId)?.venueGame.putComponent(componentId, level)),
      ),
      ...grouped(CDTalentLevel, 'propertyType').map(([{ propertyType, name }, ...others]) =>
        thing(name, others.length + 1, (level) => talentMgr.putTalent(propertyType, level)),
      ),
      ...grouped(CDWeaponLevel, 'weaponId').map(([{ weaponId, weaponName }, ...others]) =>
        thing(weaponName, others.length + 1, (level) => arm(weaponId, level)),
      ),
      ...grouped(CDWeaponTopped, 'weaponId').map((steps) =>
        thing(`${steps[0].name} ★`, steps.length, (step) =>
          arm(steps[0].weaponId, 1, steps[step - 1]?.topperd, steps[step - 1]?.subTopperd),
        ),
      ),
      ...grouped(CDWeaponResonance, 'type').map(([{ type: id, name }, ...others]) =>
        thing(name, others.length + 1, (level) => weaponMgr.putResonance(id, Resonance.create({ id, level }))),
      ),
      ...looks.flatMap(([table, unlock]) =>
        [...table.dataMap.getValues()]
          .filter(({ buffType }) => buffType)
          .map(({ id, name }) => thing(name, 1, (has) => unlock.call(settingsMgt, id, has && NOW))),
      ),
      thing('starting team', CDChiefPower.dataMap.size(), (level) => assign(heroMgr.startingHero, { level })),
      thing('hero', CDHeroLevelup.dataMap.size(), (level) => assign(heroMgr.getHero(HERO), { level })),
      thing('player', CDPlayerLevel.dataMap.size() - 1, (level) => player.putRes(Experience, CDPlayerLevel.getData(level + 1)?.exp ?? 0)),
    ];
  },

  /** A level whose text repeats the one before promises nothing new. */
  'VIP levels': () => {
    const player = owner();
    return grouped(CDVipLevelPrivilege, 'privilegeType').map((rows) => {
      const texts = rows.map(({ privilegeText, param }) => GameDescUtils.getPrivilegeDesc(privilegeText, param));
      // Rows with the same text become one step at the first of them: for the texts A, A, B the
      // steps lie at rows 1 and 3. Without this the second A would be blamed for bringing nothing.
      const steps = texts.flatMap((text, i) => (text === texts[i - 1] ? [] : { text, level: rows[i].levelId }));
      const [{ privilegeType, param }] = rows;
      return {
        name: texts[0],
        last: steps.length,
        at(step) {
          player.vipMgr.vipLevel = steps[step - 1]?.level ?? NO_LEVEL;
          const count = SDManagePrivilege.getPrivilegeCount(player, privilegeType);
          // A privilege with several parameters is judged by power, the others by their count.
          // Where the text ends in a percent sign the count is in hundredths of a percent, so 1500
          // is measured as 15.
          return param.length > 1 ? powerOf(player) : count / (texts[0].endsWith('%') ? 100 : 1);
        },
        told: (step) => steps[step - 1].text,
      };
    });
  },

  /** With the steps between their levels. */
  devices: () => {
    const player = owner();
    return grouped(CDDeviceLevel, 'deviceId').map((rows) => {
      // Each level is followed by its own smaller steps: with two of them the order is 1, 1+1,
      // 1+2, then 2. The smaller steps start again from 0 at the next level.
      const steps = rows.flatMap(({ level, addCoinPerMin, addBookPerMin, subLevelNum, subLevelAddCoin }) => [
        { level, subLevel: 0, gain: addCoinPerMin + addBookPerMin },
        ...gapless(subLevelNum, (subLevel) => ({ level, subLevel, gain: subLevelAddCoin })),
      ]);
      const { id = 0, name = '', venueId = 0 } = CDDevice.getData(rows[0].deviceId) ?? {};
      return {
        name,
        last: steps.length,
        at(step) {
          build(player, id, steps[step - 1]?.level ?? 0, steps[step - 1]?.subLevel);
          return hallIncome(player, venueId);
        },
        // Rows name only what they add, so the promise is the sum so far: gains of 10, 2 and 2
        // promise 10, 12 and 14. What the small steps gave must therefore outlast the change to
        // the next level.
        told: (step) => `${sum(steps.slice(0, step).map(({ gain }) => gain))}`,
      };
    });
  },

  components: () => {
    const player = owner();
    const stepsOf = (hall: number): number =>
      SDGeneralCount.getCountRecoverConfig(player, SDGeneralCount.getGeneralConfigByVenueGame(hall)?.id ?? 0)?.maxValue ?? 0;
    // Moves bring no income, so they are measured by the highest value of the hall's counter,
    // which reads as 0 where a hall has no such counter.
    return [
      ...components(player, ['addVenueCoin', 'addVenueBook'], ({ venueId }) => hallIncome(player, venueId)),
      ...components(player, ['addMovetimes'], ({ venueId }) => stepsOf(venueId)),
    ];
  },

  /** Everybody has the first level. */
  dimensions: () => {
    const player = owner();
    // The first row is split off because it is the starting point: level 0 here is the experience
    // for level 1 of the game, and level 1 that for level 2.
    return grouped(CDPlayerExp, 'type5d').map(([{ type5d }, ...rows]) => ({
      name: CDPlayerProperty.getData(type5d)?.type ?? '',
      last: rows.length,
      at(level) {
        player.putProperty(type5d, CEPlayerExp.levelNeedAllExp.get(type5d)?.get(level + 1) ?? 0);
        // The bonus of each hall is weighed with the income of that hall and then summed, so a
        // dimension that helps only one hall still shows.
        return sum(
          [...HALLS, Street].map((hall) => coinsAndBooks(SDBusiness.getVenueIncomeBonus(player, hall)) * hallIncome(player, hall)),
        );
      },
    }));
  },

  shops: () => {
    const player = owner();
    return grouped(CDBlockBuildingLevel, 'buildingId').map((rows) => ({
      name: rows[0].name,
      last: rows.length,
      at(level) {
        assign(player.business.streetMgr.getBuilding(rows[0].buildingId), { level });
        // Level 0 is worth 0 by definition; the income is not even asked for.
        return level && coinsAndBooks(SDBusiness.getIndependentBuildingIncomePerMin(player, rows[0].buildingId));
      },
      told(level) {
        // Given the same row twice, levelGains serves to read the shop's own text. Only lines for
        // coins and books count, and parseInt takes the number in front and drops any unit behind
        // it.
        const lines = levelGains(rows[level - 1], rows[level - 1]).filter(({ name }) => /^(金币|格斗书)/.test(name));
        return `${sum(lines.map(({ pre }) => Number.parseInt(pre, 10)))}`;
      },
    }));
  },

  /** What customers pay rises with the income of the hall, too, but not before the next frame. */
  fees: () => {
    const player = owner();
    const { world } = openSampleBusiness(player);
    // With the same draw every time, two payments differ only by the level and not by luck.
    setRandomSource(() => 0.99);
    let paid = 0;
    world.on(E_BIZWorldEvent.CustomerPayForUseDevice, player, (_actor: CustomerActor, total: GameReward) => {
      paid = total.getRes(Coin);
    });
    const feeOf = (id: number): number => {
      const hall = world.getVenue(CDDevice.getData(id)?.venueId ?? 0) as VenueActor;
      const customer = BIZCustomer.create(hall, 1011, E_BIZCustomerCreateFrom.PlayerGuide) as CustomerActor;
      // Cleared before each payment, so that a customer who pays nothing gives 0 and not the fee
      // of the one before. The event has to come within the call below, since paid is read right
      // after it.
      paid = 0;
      payForUseDevice(customer, hall.venue.getDevice(id) as DeviceActor);
      BIZActor.destroy(customer);
      return paid;
    };
    const devices = grouped(CDDeviceLevel, 'deviceId').map((rows) => ({
      name: rows[0].name,
      last: rows.length,
      at(level: number) {
        build(player, rows[0].deviceId, level);
        frame(40);
        return feeOf(rows[0].deviceId);
      },
      // The fee contains the income of the hall as well as the extra charge, so the promise adds
      // both columns over all levels up to this one.
      told: (level: number) => `${sum(rows.slice(0, level).map(({ addVenueCoin, addCoinUsed }) => addVenueCoin + addCoinUsed))}`,
    }));
    return [
      ...components(player, ['addCoinUsed'], ({ deviceType }) => feeOf(deviceId(deviceType))),
      ...devices.filter(({ told }) => told(1) !== '0'),
    ];
  },

  /** By his stars, and by his training behind all of them. */
  'skills for work': () => {
    const player = owner();
    const { hall } = openSampleBusiness(player);
    const { business, heroMgr } = player;
    const places = [...business.getVenueValues(), ...business.streetMgr.getBuildingValues()];
    const measure = (configId: number, businessSkill: number, starLevel: number, workLevel = 0): number => {
      heroMgr.putHero(configId, Hero.create({ configId, starLevel, workLevel, level: 1 }));
      // Below the star that brings the skill the hero lacks it, and that is the 0 which the first
      // step is measured against.
      if (!SDHero.getHeroJobSkill(player, configId).get(businessSkill)) return 0;
      // The hero takes a seat in every hall and shop, so that whichever place an effect is asked
      // for, he is found there. This comes before the actor is made and its skill levels are
      // worked out.
      for (const place of places) place.accreditMgr.putAccreditHero(0, configId);
      const actor = BIZHero.create(hall, configId, false) as HeroActor;
      BIZHeroSkill.updateJobSkillLevel(actor);
      const amount = amountOf(actor, CDJobSkill.getData(businessSkill) ?? expect.fail());
      BIZActor.destroy(actor);
      return amount;
    };
    const amountOf = (actor: HeroActor, { effectType, param, skillEffect }: CDJobSkill): number => {
      const { id } = actor.hero.config;
      const unit = skillEffect.includes('%') ? 100 : 1;
      // The positions are handed to at(), so negative ones count from the end: -2 and -1 are the
      // last two parameters, the starting value and what each level adds.
      const grow = (first: number, more: number): number => BIZHeroSkill.grow(actor, param.at(first), param.at(more));
      // The rates for halls and shops also hold what the hero brings by himself. It is taken off
      // there, so that the skill's own share is left to compare with its text.
      const byStars = SDHero.getHeroStarAttrNum(player, id, E_HeroAttrType.Accredit, actor.hero.workLevel, 0) / 100;
      switch (effectType) {
        case skill.HeroJobAttribute:
          return SDHero.getJobSkillAddAttribute(player, id, param[0]);
        case skill.VenueAddPerMin:
          return SDHero.getHeroForVenueIncomeRate(player, FightHall) * 100 - byStars;
        case skill.BuildingAddPerMin:
          return SDHero.getHeroForBuildingIncomeRate(player, E_BIZStreetBuilding.Barbecue) * 100 - byStars;
        case skill.VenueMinuteReward:
          return coinsAndBooks(SDHero.getJobSkillForVenueIncome(player, FightHall));
        case skill.EventHouseRate:
          return (SDHero.getJobSkillForEventHouse(player) ?? 0) / unit;
        case skill.AFKAddRes:
          // He sits in all shops at once, while the text speaks of one, so the total is divided by
          // their number.
          return coinsAndBooks(SDHero.getJobSkillForAFKAddRes(player)) / CDBlockBuilding.dataMap.size();
        case skill.Solicit:
          // The interval gets shorter with each level, hence the minus. Turned into times per
          // minute it grows: a third of a minute gives 3.
          return E_Timer.Minute / BIZHeroSkill.grow(actor, param[0], -param[2]);
        case skill.DelUseDeviceTime:
          // Time saved is turned into speed gained: a rate of 0.2 leaves 0.8 of the time, and 100
          // / 0.8 - 100 is 25 percent more.
          return 100 / (1 - hall.venue.heroSkillInfo.useDeviceRate) - 100;
        case skill.UseDevicePay:
          return (grow(1, 4) / unit) * grow(2, 5);
        default:
          // A skill without parameters has no size, so having it counts as 1 against the 0 of
          // being without it.
          return param.length ? grow(-2, -1) / unit : 1;
      }
    };
    return [
      ...grouped(CDStarBusinessSkill, 'hero', 'businessSkill').map((rows) => ({
        name: `${CDHeroBase.getData(rows[0].hero)?.name} ${rows[0].businessSkill}`,
        last: rows.length,
        at: (step: number) => measure(rows[0].hero, rows[0].businessSkill, rows[step - 1]?.star ?? 0),
        told: (step: number) => businessSkillText(rows[0].hero, rows[step - 1]),
      })),
      ...grouped(CDJobSkillLevel, 'heroId').map((rows) => ({
        name: `${rows[0].name} trained`,
        last: rows.length,
        // His stars stay at 10 and only the training changes, so level 0 is the skill with full
        // stars and no training. No text is compared; each level just has to bring more.
        at: (level: number) => measure(rows[0].heroId, rows[0].jobSkill[0], 10, level),
      })),
    ];
  },

  trainings: () => {
    const player = owner();
    return CDSpecialTraining.dataMap.getValues().flatMap(({ id, venueId, name }) =>
      SDSpecificTraining.getTrainingDurationArr().map((trainingDuration) => ({
        name: `${name} ${trainingDuration / E_Timer.Minute}`,
        last: CDTrainLevel.dataMap.size(),
        at(level) {
          // The start lies so far back that any duration is over and the reward can be claimed. A
          // new training is put in for each level, so an earlier claim leaves nothing behind.
          const training = { deviceId: id, startTime: 1, exp: CDTrainLevel.getData(level)?.exp, trainingCustomer: { trainingDuration } };
          player.business.getVenue(venueId)?.specificTraining.putDeviceTraining(id, DeviceTraining.create(training));
          const reply = answer(CLAIM, player, { venueId, deviceId: id });
          const { reward } = (reply.isSucc ? reply.res : expect.fail()) as GameReply<typeof CLAIM>;
          // Without a level the claim is still made and must succeed, but it counts as 0, so the
          // first level has to bring something.
          return level && sum(reward?.res?.numArr ?? []);
        },
      })),
    );
  },

  /** For a piece, after all bargains. */
  "prices of the club's merchant": () =>
    grouped(CDGuildMerchant, 'rewardItem').map((rows) => ({
      name: CDItemType.getData(rows[0].rewardItem[0])?.name ?? '',
      last: rows.length,
      // Packs differ in size, so the price is divided by the pieces: 300 for 10 is 30 each. Level
      // 0 costs Infinity, which lets any first price pass.
      at: (level) => (level ? SDGuild.getMerchantPrice(rows[level - 1], NO_LEVEL) / rows[level - 1].rewardNum[0] : Infinity),
      isPrice: true,
    })),
};

test.each(Object.entries(KINDS))('%s: each level brings what it says', (_kind, things) => {
  const faults = things().flatMap(({ name, last, at, told, isPrice }) => {
    const without = at(0);
    let before = without;
    return gapless(last, (level) => {
      const now = at(level);
      const text = told?.(level) ?? '';
      const numbers = text.match(/\d+(\.\d+)?/g) ?? [];
      // Texts are rounded, so the promise is lowered by one unit of the finest digit shown: 12.5
      // asks for at least 12.4, and 120 for at least 119. Two numbers are multiplied first, so 25
      // and 2 promise 50. A text without numbers promises 0.
      const lastDigit = 10 ** -Math.max(0, ...numbers.map((one) => one.split('.')[1]?.length ?? 0));
      const promised = numbers.length ? numbers.reduce((product, one) => product * Number(one), 1) - lastDigit : 0;
      // A gain must be real twice over: above the level before by more than the noise of floating
      // point, and since level 0 at least what the text promises. A price only must not rise.
      const isKept = isPrice ? now <= before : now > before + 1e-6 && now - without >= promised;
      const line = `${name} ${level}: ${+before.toFixed(2)} → ${+now.toFixed(2)} ${text}`;
      before = now;
      // Kept levels leave an empty list that flat() removes, so one run shows all faults of a kind
      // together and not just the first.
      return isKept ? [] : line;
    }).flat();
  });
  expect(faults).toEqual([]);
});
