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
import { canGrow, isOpenTo, nextDeviceLevel, priceOfDeviceStep, priceOfHeroLevel, priceOfHeroStar } from '../../shared/server_data/terms';
import { guideFacts } from './lessonHooks';

const T = E_TaskType;
const { Popularity } = E_PlayerPropertyId;

interface Needs {
  readonly level?: number;
  readonly dimension?: readonly number[];
  readonly popularity?: number;
}

/** Only chief fighters grow; the one who lags comes first. */
const chiefs = ({ heroMgr }: Player): Hero[] =>
  heroMgr.startingHero
    .getHeroValues()
    .flatMap((id) => heroMgr.getHero(id) ?? [])
    .sort((a, b) => a.level - b.level);

const NEEDS: Partial<Record<number, (param: readonly number[]) => Needs | null>> = {
  [T.ExpendBuilding]([extension]) {
    const row = CDExtendBuilding.getData(extension);
    return row && { level: row.needPlayerLevel, dimension: row.need5d, popularity: row.needPopularity };
  },
  [T.UnlockBuilding]([wanted]) {
    const { streetMgr } = MyServer.sdPlayer.business;
    const shops = CDBlockBuilding.dataMap.getValues().toSorted((a, b) => a.needPlayerLevel - b.needPlayerLevel);
    // One that is being built, or waits for its opening, needs nothing more.
    if (!wanted && shops.some(({ id }) => streetMgr.getBuilding(id)?.unlockTime === 0)) return null;
    const row = shops.find(({ id }) => !streetMgr.getBuilding(id) && (!wanted || id === wanted));
    const needs = row && SDStreet.getBuildNeeds(MyServer.sdPlayer, row.id);
    return needs ? { level: needs.level.needed, dimension: [needs.attribute.id, needs.attribute.needed] } : null;
  },
  [T.UnlockDevice]([levelId]) {
    const { deviceId = 0, level = 0, unlock5d, unlockPop } = CDDeviceLevel.getData(levelId) ?? {};
    // The level that the player's own one leaves no room for.
    const isFull = SDDevice.getDeviceUnlockState(MyServer.sdPlayer, deviceId, level) === E_ExtendState.NeedLevel;
    // It waits for the other devices of its theme, which are next where popularity is wanted.
    const isWaiting = priceOfDeviceStep(MyServer.sdPlayer, deviceId) === E_MsgCode.ConditionNotMet;
    return { level: isFull ? Infinity : 0, dimension: unlock5d, popularity: isWaiting ? Infinity : unlockPop };
  },
  [T.BusinessLevel]() {
    const next = CDVenueLevel.getData(MyServer.sdPlayer.business.level + 1);
    return next && { level: next.lvUpNeedLevel, popularity: next.lvUpNeedPop };
  },
  [T.HeroMaxLevel]() {
    const best = chiefs(MyServer.sdPlayer).at(-1);
    // His level is as high as the player's own one allows.
    const isFull = !!best && priceOfHeroLevel(MyServer.sdPlayer, best.configId) === E_MsgCode.MaxLevel;
    return { level: isFull ? Infinity : 0 };
  },
};

/** For the next stage of the tower: stars where somebody can have his next one at once, else more heroes. Null when enough may fight there. */
function lackInTower(player: Player): E_TaskType | null {
  const next = SDTower.getNextStage(player);
  if (!next) return null;
  const free = player.heroMgr.getHeroValues().filter(({ configId }) => !SDHero.getHeroSendDungeon(player, next.chapterId, configId));
  if (free.length < next.heroNum) return T.DrawCardCount;
  const seats = Array.from({ length: next.heroNum }, (_, seat) => free.map((hero) => SDTower.getUnmetNeed(next, seat, hero)));
  const barred = seats.find((unmet) => !unmet.includes(null));
  if (!barred) return null;
  const canRise = free.some(({ configId }, i) => barred[i] === 'star' && isOpenTo(player, priceOfHeroStar(player, configId)));
  return canRise ? T.HeroStarLevelUpCount : T.DrawCardCount;
}

/** Customers bring some, as long as there is room for them. */
const lacksCases = (player: Player): boolean => !SDEvent.getUntakenEvents(player).length && !SDEvent.isReachedMaxEventCount(player);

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

const TRAINING: readonly E_TaskType[] = [T.HeroLevelUpCount, T.HeroMaxLevel];

/** For one level more, of the best fighter or of the one who lags: such a quest, or first the chest of the idle battles that holds the price. */
function stepToTrain(player: Player, questType = T.HeroLevelUpCount): E_TaskType | null {
  const hero = chiefs(player).at(questType === T.HeroMaxLevel ? -1 : 0);
  const price = hero ? priceOfHeroLevel(player, hero.configId) : E_MsgCode.DataNotFound;
  if (typeof price === 'number') return null;
  if (isOpenTo(player, price)) return questType;
  const earned = SDBattleLevel.calcAfkReward(player, SDBattleLevel.getAllowRecvAfkTime(player));
  const isEnough = price.ids.every((id, i) => SDRes.getResNum(player, id) + (earned.get(id) ?? 0) >= price.counts[i]);
  return isEnough ? T.AfkRewardCount : null;
}

const stepFor = (quest: CDMainQuest, questType: E_TaskType, ...param: number[]): CDMainQuest =>
  assign(new CDMainQuest(), { ...quest, questType, param });

/** The quest itself, or one for what it lacks. Before a battle that he would lose fighters are trained. */
export function nextStep(quest: CDMainQuest): CDMainQuest {
  const { sdPlayer } = MyServer;
  const next = withNeeds(quest);
  const { questType } = next;
  const training = TRAINING.includes(questType) ? questType : isTooWeak(sdPlayer, questType) ? T.HeroLevelUpCount : null;
  const step = training && stepToTrain(sdPlayer, training);
  return step && step !== questType ? stepFor(quest, step) : next;
}

/** A battle or the day's quests for the level, strolls for an attribute, devices for popularity. */
function withNeeds(quest: CDMainQuest): CDMainQuest {
  const player = MyServer.sdPlayer;
  const { level = 0, dimension = [0, 0], popularity = 0 } = NEEDS[quest.questType]?.(quest.param) ?? {};
  const step = (questType: E_TaskType, ...param: number[]): CDMainQuest => stepFor(quest, questType, ...param);
  const canWin = !SDBattleLevel.hasWonAll(player) && (!isTooWeak(player, T.PassBossLevel) || !!stepToTrain(player));
  const toLevel = (): CDMainQuest => step(canWin ? T.PassBossLevel : T.RecvDayTaskReward);
  // An attribute is trained in its own shops alone: while none of them is open, the first one has to be.
  const toTrain = (attribute: number): CDMainQuest => {
    const schools = CDBlockBuilding.dataMap.getValues().filter(({ unlockProperty }) => unlockProperty[0] === attribute);
    const [first] = schools.toSorted((a, b) => a.needPlayerLevel - b.needPlayerLevel);
    if (!first || schools.some(({ id }) => SDStreet.isBuildingOpen(player, id))) return step(T.Dimension, attribute);
    return SDPlayer.getPlayerLevel(player) < first.needPlayerLevel ? toLevel() : step(T.UnlockBuilding, first.id);
  };
  const lack = quest.questType === T.ChallengeLevelCount ? lackInTower(player) : null;
  if (lack) return step(lack);
  if (quest.questType === T.DealEventTotalCount && lacksCases(player)) return step(T.RecruitCustomer);
  if (SDPlayer.getPlayerLevel(player) < level) return toLevel();
  const state = SDVenue.getNeedState(player, { resId: 0, count: 0, dimension, popularity });
  if (state === E_ExtendState.Need5d) return toTrain(dimension[0]);
  if (state !== E_ExtendState.NeedPopularity) return quest;
  const devices = CDDevice.dataMap.getValues();
  if (devices.some((row) => canGrow(player, row))) return step(T.Property, Popularity);
  // None can grow: where popularity suffices, an attribute is missing.
  const next = devices.map((row) => nextDeviceLevel(player, row)).find((row) => row && row.unlockPop <= player.getProperty(Popularity));
  return next ? toTrain(next.unlock5d[0]) : toLevel();
}
