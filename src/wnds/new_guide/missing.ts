// What a quest's deed would be refused for, besides its price: the hand leads there first.
import { assign } from '../../api/utils/assign';
import { CDBlockBuilding, CDDevice, CDDeviceLevel, CDExtendBuilding, CDMainQuest, CDVenueLevel } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { Hero, Player } from '../../data/struct';
import { E_ExtendState, E_MsgCode, E_PlayerPropertyId, E_TaskType } from '../../shared/enums';
import { CEChapterAuto, CESmallBossChapter } from '../../shared/excel_extend/chapter';
import { SDBattleLevel } from '../../shared/server_data/SDBattleLevel';
import { SDDevice } from '../../shared/server_data/SDDevice';
import { SDEvent } from '../../shared/server_data/SDEvent';
import { SDHero } from '../../shared/server_data/SDHero';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { SDRes } from '../../shared/server_data/SDRes';
import { SDStreet } from '../../shared/server_data/SDStreet';
import { SDTower } from '../../shared/server_data/SDTower';
import { SDVenue } from '../../shared/server_data/SDVenue';
import {
  canGrow,
  isOpenTo,
  nextDeviceLevel,
  priceOfDeviceStep,
  priceOfHeroLevel,
  priceOfHeroStar,
  type Terms,
} from '../../shared/server_data/terms';
import { guideFacts } from './lessonHooks';

const T = E_TaskType;
const { Popularity } = E_PlayerPropertyId;

/** A kind of quest, and what it is about. */
type Step = readonly [questType: E_TaskType, ...param: number[]];

/** What has to be done before the deed of such a quest; null where nothing is in its way. */
const FIRST: Partial<Record<number, (player: Player, param: readonly number[]) => Step | null>> = {
  [T.ExpendBuilding](player, [extension]) {
    const row = CDExtendBuilding.getData(extension);
    return row && towards(player, { level: row.needPlayerLevel, dimension: row.need5d, popularity: row.needPopularity });
  },
  [T.UnlockBuilding](player, [wanted]) {
    const { streetMgr } = player.business;
    const shops = CDBlockBuilding.dataMap.getValues().toSorted((a, b) => a.needPlayerLevel - b.needPlayerLevel);
    // One that is being built, or waits for its opening, needs nothing more.
    if (!wanted && shops.some(({ id }) => streetMgr.getBuilding(id)?.unlockTime === 0)) return null;
    const row = shops.find(({ id }) => !streetMgr.getBuilding(id) && (!wanted || id === wanted));
    const needs = row && SDStreet.getBuildNeeds(player, row.id);
    return needs ? towards(player, { level: needs.level.needed, dimension: [needs.attribute.id, needs.attribute.needed] }) : null;
  },
  [T.UnlockDevice](player, [levelId]) {
    const { deviceId = 0, level = 0, unlock5d, unlockPop } = CDDeviceLevel.getData(levelId) ?? {};
    // The player's own level leaves no room for it.
    if (SDDevice.getDeviceUnlockState(player, deviceId, level) === E_ExtendState.NeedLevel) return towardsLevel(player);
    // It waits for the other devices of its theme, which are next where popularity is wanted.
    const isWaiting = priceOfDeviceStep(player, deviceId) === E_MsgCode.ConditionNotMet;
    return towards(player, { dimension: unlock5d, popularity: isWaiting ? Infinity : unlockPop });
  },
  [T.BusinessLevel](player) {
    const next = CDVenueLevel.getData(player.business.level + 1);
    return next && towards(player, { level: next.lvUpNeedLevel, popularity: next.lvUpNeedPop });
  },
  [T.HeroLevelUpCount]: (player) => towardsPrice(player, priceOfNextLevel(player, chiefs(player)[0])),
  [T.HeroMaxLevel](player) {
    const price = priceOfNextLevel(player, chiefs(player).at(-1));
    // The best one is at the level that the player's own one allows.
    return price === E_MsgCode.MaxLevel ? towardsLevel(player) : towardsPrice(player, price);
  },
  [T.PassBossLevel]: (player) => trainingFor(player, T.PassBossLevel),
  [T.ChallengeLevelCount]: (player) => lackInTower(player) ?? trainingFor(player, T.ChallengeLevelCount),
  // Customers bring cases, as long as there is room for them.
  [T.DealEventTotalCount]: (player) =>
    SDEvent.getUntakenEvents(player).length || SDEvent.isReachedMaxEventCount(player) ? null : [T.RecruitCustomer],
};

/** The quest itself, or one for what it lacks. */
export function nextStep(quest: CDMainQuest): CDMainQuest {
  const step = FIRST[quest.questType]?.(MyServer.sdPlayer, quest.param);
  if (!step) return quest;
  const [questType, ...param] = step;
  return assign(new CDMainQuest(), { ...quest, questType, param });
}

// ---- levels, attributes, popularity ----

interface Needs {
  readonly level?: number;
  readonly dimension?: readonly number[];
  readonly popularity?: number;
}

function towards(player: Player, { level = 0, dimension = [0, 0], popularity = 0 }: Needs): Step | null {
  if (SDPlayer.getPlayerLevel(player) < level) return towardsLevel(player);
  const state = SDVenue.getNeedState(player, { resId: 0, count: 0, dimension, popularity });
  if (state === E_ExtendState.Need5d) return towardsAttribute(player, dimension[0]);
  return state === E_ExtendState.NeedPopularity ? towardsPopularity(player) : null;
}

/** Battles bring experience. Who can win none gets it for the day's quests. */
function towardsLevel(player: Player): Step {
  if (SDBattleLevel.hasWonAll(player)) return [T.RecvDayTaskReward];
  return isTooWeak(player, T.PassBossLevel) ? (training(player) ?? [T.RecvDayTaskReward]) : [T.PassBossLevel];
}

/** An attribute is trained in its own shops alone: while none of them is open, the first one has to be. */
function towardsAttribute(player: Player, attribute: number): Step {
  const schools = CDBlockBuilding.dataMap.getValues().filter(({ unlockProperty }) => unlockProperty[0] === attribute);
  const [first] = schools.toSorted((a, b) => a.needPlayerLevel - b.needPlayerLevel);
  if (!first || schools.some(({ id }) => SDStreet.isBuildingOpen(player, id))) return [T.Dimension, attribute];
  return SDPlayer.getPlayerLevel(player) < first.needPlayerLevel ? towardsLevel(player) : [T.UnlockBuilding, first.id];
}

/** Devices make the halls popular. Where none can grow though popularity suffices for one, that one lacks an attribute. */
function towardsPopularity(player: Player): Step {
  const devices = CDDevice.dataMap.getValues();
  if (devices.some((row) => canGrow(player, row))) return [T.Property, Popularity];
  const next = devices.map((row) => nextDeviceLevel(player, row)).find((row) => row && row.unlockPop <= player.getProperty(Popularity));
  return next ? towardsAttribute(player, next.unlock5d[0]) : towardsLevel(player);
}

// ---- fighters ----

/** Only chief fighters grow; the one who lags comes first. */
const chiefs = ({ heroMgr }: Player): Hero[] =>
  heroMgr.startingHero
    .getHeroValues()
    .flatMap((id) => heroMgr.getHero(id) ?? [])
    .sort((a, b) => a.level - b.level);

const priceOfNextLevel = (player: Player, hero: Hero | undefined): Terms => priceOfHeroLevel(player, hero?.configId ?? 0);

/** To the chest of the idle battles, when that holds what is missing of the price. */
function towardsPrice(player: Player, price: Terms): Step | null {
  if (typeof price === 'number' || isOpenTo(player, price)) return null;
  const earned = SDBattleLevel.calcAfkReward(player, SDBattleLevel.getAllowRecvAfkTime(player));
  const isEnough = price.ids.every((id, i) => SDRes.getResNum(player, id) + (earned.get(id) ?? 0) >= price.counts[i]);
  return isEnough ? [T.AfkRewardCount] : null;
}

/** Null while nobody can be trained. */
function training(player: Player): Step | null {
  const price = priceOfNextLevel(player, chiefs(player)[0]);
  return isOpenTo(player, price) ? [T.HeroLevelUpCount] : towardsPrice(player, price);
}

/** Before a battle that the player would lose fighters are trained. */
const trainingFor = (player: Player, questType: E_TaskType): Step | null => (isTooWeak(player, questType) ? training(player) : null);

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
