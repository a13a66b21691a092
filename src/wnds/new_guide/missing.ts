// What has to come before a quest's deed: whatever it would be refused for. The hand leads there first.
import { assign } from '../../api/utils/assign';
import { CDBlockBuilding, CDDevice, CDDeviceLevel, CDExtendBuilding, CDMainQuest, CDVenueLevel } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { Hero, Player } from '../../data/struct';
import { E_ExtendState, E_GameFeature, E_MsgCode, E_PlayerPropertyId, E_RedPointType, E_ResId, E_TaskType } from '../../shared/enums';
import { CEChapterAuto, CESmallBossChapter } from '../../shared/excel_extend/chapter';
import { CEDevice } from '../../shared/excel_extend/device';
import { SDBattleLevel } from '../../shared/server_data/SDBattleLevel';
import { SDDevice } from '../../shared/server_data/SDDevice';
import { SDEvent } from '../../shared/server_data/SDEvent';
import { SDHero } from '../../shared/server_data/SDHero';
import { SDLuckDraw } from '../../shared/server_data/SDLuckDraw';
import { SDMiniWorld } from '../../shared/server_data/SDMiniWorld';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { SDStreet } from '../../shared/server_data/SDStreet';
import { SDTower } from '../../shared/server_data/SDTower';
import { SDVenue } from '../../shared/server_data/SDVenue';
import {
  canGrow,
  cheapestGrowth,
  isOpenTo,
  nextDeviceLevel,
  type Price,
  priceOfDeviceStep,
  priceOfHeroLevel,
  priceOfHeroStar,
  priceOfWeaponLevel,
  type Terms,
} from '../../shared/server_data/terms';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { holds } from '../utils/red_point/rules';
import { E_ShopStage, nextShop, STILL_BUILDING, stageOf } from '../utils/shopStage';
import { type Advice, isOnFloor, type Step, towardsDay, towardsPrice, towardsStore } from './earnings';
import { isLent } from './lentWeapon';
import { guideFacts } from './lessonHooks';

const T = E_TaskType;
const { Popularity, CoinPerMin } = E_PlayerPropertyId;

/** Null where nothing is in the way. */
type First = Step | Advice | null;

/** What has to be done before the deed of such a quest. */
const FIRST: Partial<Record<number, (player: Player, param: readonly number[], target: number) => First>> = {
  [T.ExpendBuilding](player, [extension]) {
    const row = CDExtendBuilding.getData(extension);
    if (!row) return null;
    const price = { ids: [row.expendItem], counts: [row.expendNum] };
    return towards(player, { level: row.needPlayerLevel, dimension: row.need5d, popularity: row.needPopularity, price });
  },
  [T.UnlockBuilding](player, [wanted], target) {
    const shop = wanted ?? nextShop(target);
    const stage = stageOf(shop);
    if (stage !== E_ShopStage.Lot) return stage === E_ShopStage.UnderConstruction ? STILL_BUILDING : null;
    const needs = SDStreet.getBuildNeeds(player, shop);
    if (!needs) return null;
    const { level, attribute, coins } = needs;
    return towards(player, { level: level.needed, dimension: [attribute.id, attribute.needed], price: inCoins(coins.needed) });
  },
  [T.UnlockDevice](player, [levelId]) {
    const row = CDDeviceLevel.getData(levelId);
    if (!row) return null;
    const { deviceId, level, unlock5d, unlockPop } = row;
    // The player's own level leaves no room for it.
    if (SDDevice.getDeviceUnlockState(player, deviceId, level) === E_ExtendState.NeedLevel) return towardsLevel(player);
    // It waits for the other devices of its theme.
    if (priceOfDeviceStep(player, deviceId) === E_MsgCode.ConditionNotMet) return towardsPopularity(player);
    const price = priceOfDevice(player, row);
    // In its hall the hand points at the coins that lie there.
    const isThere = isOnFloor(player, price, CDDevice.getData(deviceId)?.venueId ?? 0);
    return towards(player, { dimension: unlock5d, popularity: unlockPop, price: isThere ? inCoins(0) : price });
  },
  // Devices bring no other income.
  [T.Property](player, [property]) {
    const next = [Popularity, CoinPerMin].includes(property) ? cheapestGrowth(player, CDDevice.dataMap.getValues()) : null;
    return next && towardsPrice(player, priceOfDevice(player, next));
  },
  // The next board waits until the hall of the last one has all devices, and for popularity.
  [T.MWUnLuckBoard](player) {
    const { level } = player.miniWorldMgr;
    const needs = SDMiniWorld.getNeeds(player, level + 1);
    if (!needs?.venue || (needs.popularity && needs.devices)) return null;
    const devices = needs.devices ? CEDevice.deviceMap.get(level) : SDMiniWorld.getLeftDevices(player, level);
    const next = cheapestGrowth(player, devices ?? []);
    return next && towardsPrice(player, priceOfDevice(player, next));
  },
  [T.BusinessLevel](player) {
    const next = CDVenueLevel.getData(player.business.level + 1);
    if (!next) return null;
    const price = { ids: [E_ResId.BusinessBadge], counts: [next.lvUpNeedItem] };
    return towards(player, { level: next.lvUpNeedLevel, popularity: next.lvUpNeedPop, price });
  },
  [T.HeroLevelUpCount]: (player) => towardsPrice(player, priceOfNextLevel(player, chiefs(player)[0])),
  [T.HeroMaxLevel](player) {
    const price = priceOfNextLevel(player, chiefs(player).at(-1));
    // The best one is at the level that the player's own one allows.
    return price === E_MsgCode.MaxLevel ? towardsLevel(player) : towardsPrice(player, price);
  },
  [T.WeaponMaxLevel](player) {
    const own = player.weaponMgr.getWeaponValues().filter(({ id }) => !isLent(id));
    const [best] = own.toSorted((a, b) => b.level - a.level);
    return towardsPrice(player, priceOfWeaponLevel(player, best?.id ?? 0));
  },
  [T.PassBossLevel]: (player) => trainingFor(player, T.PassBossLevel),
  [T.ChallengeLevelCount]: (player) => lackInTower(player) ?? trainingFor(player, T.ChallengeLevelCount),
  [T.OnBattleTeamHeroCount]: towardsHeroes,
  [T.StartTeamHeroCount]: towardsHeroes,
  [T.DrawCardCount]: (player) => (SDLuckDraw.canDrawHero(player) ? null : towardsPrice(player, { ids: [E_ResId.DrawCoupon], counts: [1] })),
  // Customers bring cases, as long as there is room for them.
  [T.DealEventTotalCount]: (player) =>
    SDEvent.getUntakenEvents(player).length || SDEvent.isReachedMaxEventCount(player) ? null : [T.RecruitCustomer],
};

const firstFor = ({ questType, param, target }: CDMainQuest): First => FIRST[questType]?.(MyServer.sdPlayer, param, target) ?? null;

/** Tables in which two things come before each other would lead on for ever. */
const MOST_STEPS = 9;

/** The quest itself, or what comes first of all. */
export function nextStep(quest: CDMainQuest): CDMainQuest {
  let step = quest;
  for (let i = 0; i < MOST_STEPS; i++) {
    const first = firstFor(step);
    if (!first || typeof first === 'string') break;
    const [questType, ...param] = first;
    step = assign(new CDMainQuest(), { ...quest, questType, param });
  }
  return step;
}

/** What the player is told when no hand can lead him on from such a step; else ''. */
export function adviceFor(step: CDMainQuest): string {
  const first = firstFor(step);
  return typeof first === 'string' ? first : '';
}

// ---- levels, attributes, popularity ----

interface Needs {
  readonly level?: number;
  readonly dimension?: readonly number[];
  readonly popularity?: number;
  readonly price: Price;
}

function towards(player: Player, { level = 0, dimension = [0, 0], popularity = 0, price }: Needs): First {
  if (SDPlayer.getPlayerLevel(player) < level) return towardsLevel(player);
  const state = SDVenue.getNeedState(player, { resId: 0, count: 0, dimension, popularity });
  if (state === E_ExtendState.Need5d) return towardsAttribute(player, dimension[0]);
  return state === E_ExtendState.NeedPopularity ? towardsPopularity(player) : towardsPrice(player, price);
}

/** Battles bring experience. Who can win none gets it for the day's quests. */
function towardsLevel(player: Player): Step | Advice {
  const canWin = !SDBattleLevel.hasWonAll(player) && (!isTooWeak(player, T.PassBossLevel) || !!trainingFor(player, T.PassBossLevel));
  return canWin ? [T.PassBossLevel] : towardsDay(player, '馆长等级不足');
}

/** An attribute is trained in its own shops alone: while none of them is open, the first one has to be. */
function towardsAttribute(player: Player, attribute: number): Step {
  const schools = CDBlockBuilding.dataMap.getValues().filter(({ unlockProperty }) => unlockProperty[0] === attribute);
  const [first] = schools.toSorted((a, b) => a.needPlayerLevel - b.needPlayerLevel);
  if (!first || schools.some(({ id }) => SDStreet.isBuildingOpen(player, id))) return [T.Dimension, attribute];
  return [T.UnlockBuilding, first.id];
}

/** Devices make the halls popular. Where none can grow though popularity suffices for one, that one lacks an attribute. */
function towardsPopularity(player: Player): Step | Advice {
  const devices = CDDevice.dataMap.getValues();
  if (devices.some((row) => canGrow(player, row))) return [T.Property, Popularity];
  const next = devices.map((row) => nextDeviceLevel(player, row)).find((row) => row && row.unlockPop <= player.getProperty(Popularity));
  return next ? towardsAttribute(player, next.unlock5d[0]) : towardsLevel(player);
}

// ---- fighters ----

function towardsHeroes({ heroMgr }: Player, _param: readonly number[], wanted: number): Step | null {
  return heroMgr.hero.size() < wanted ? [T.DrawCardCount] : null;
}

/** Only chief fighters grow; the one who lags comes first. */
const chiefs = ({ heroMgr }: Player): Hero[] =>
  heroMgr.startingHero
    .getHeroValues()
    .flatMap((id) => heroMgr.getHero(id) ?? [])
    .sort((a, b) => a.level - b.level);

const priceOfNextLevel = (player: Player, hero: Hero | undefined): Terms => priceOfHeroLevel(player, hero?.configId ?? 0);

/** At once, or as soon as he has collected the price. */
function canTrain(player: Player): boolean {
  const price = priceOfNextLevel(player, chiefs(player)[0]);
  return typeof price === 'object' && (isOpenTo(player, price) || !!towardsStore(player, price));
}

/** Before a battle that the player would lose fighters are trained, else he himself or his weapon: whatever can be paid. */
function trainingFor(player: Player, questType: E_TaskType): Step | null {
  if (!isTooWeak(player, questType)) return null;
  if (canTrain(player)) return [T.HeroLevelUpCount];
  const hasTalents = FeatureUnLockUtils.isFeatureUnlock(player, E_GameFeature.OtherGymFeature);
  if (hasTalents && holds(player, E_RedPointType.BreakthroughKeyCanBreakthrough)) return [T.TalentLevelUpCount];
  return holds(player, E_RedPointType.weaponCanUpgrade) ? [T.WeaponLevel] : null;
}

/** For the next stage of the tower: stars where somebody can have his next one at once, else more heroes. Null when enough may fight there. */
function lackInTower(player: Player): Step | null {
  const next = SDTower.getNextStage(player);
  if (!next) return null;
  const free = player.heroMgr.getHeroValues().filter(({ configId }) => !SDHero.getHeroSendDungeon(player, next.chapterId, configId));
  if (free.length < next.heroNum) return [T.DrawCardCount];
  const seats = Array.from({ length: next.heroNum }, (_, seat) => free.map((hero) => SDTower.getUnmetNeed(next, seat, hero)));
  const barred = seats.find((unmet) => !unmet.includes(null));
  if (!barred) return null;
  const canRise = free.some(({ configId }, i) => barred[i] === 'star' && isOpenTo(player, priceOfHeroStar(player, configId)));
  return [canRise ? T.HeroStarLevelUpCount : T.DrawCardCount];
}

// ---- prices ----

const inCoins = (count: number): Price => ({ ids: [E_ResId.Coin], counts: [count] });

/** Of its next step, or of the next level behind the last one. */
function priceOfDevice(player: Player, { deviceId, unlockCoin }: CDDeviceLevel): Price {
  const step = priceOfDeviceStep(player, deviceId);
  return typeof step === 'number' ? inCoins(unlockCoin) : step;
}

// ---- lost fights ----

/** The fight to which such a quest leads next, and the power that makes sure of it. */
const FIGHTS: Partial<Record<number, (player: Player) => readonly [stage: string, power: number]>> = {
  [T.PassBossLevel]({ chapter }) {
    const id = CEChapterAuto.getConfig(chapter.chapterId, chapter.bossLevel, chapter.autoFightId)?.id ?? 0;
    return [SDBattleLevel.levelToStr(chapter), CESmallBossChapter.chapter.get(id)?.getValues().at(-1)?.passNeedPower ?? 0];
  },
  [T.ChallengeLevelCount](player) {
    const { id = 0, skipNeedPower = 0 } = SDTower.getNextStage(player) ?? {};
    return [`tower ${id}`, skipNeedPower];
  },
};

/** The fight of such a quest is lost. */
export function noteLoss(questType: E_TaskType): void {
  guideFacts.lostStage = FIGHTS[questType]?.(MyServer.sdPlayer)[0] ?? '';
}

/** He has lost that fight, and would only lose it again. */
function isTooWeak(player: Player, questType: E_TaskType): boolean {
  const [stage, power] = FIGHTS[questType]?.(player) ?? [];
  return !!stage && stage === guideFacts.lostStage && player.playerInfo.power < (power ?? 0);
}
