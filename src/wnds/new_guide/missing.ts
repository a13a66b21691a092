// What a quest's deed would be refused for, besides its price: the hand leads there first.
import { assign } from '../../api/utils/assign';
import { CDBlockBuilding, CDDevice, CDDeviceLevel, CDExtendBuilding, CDMainQuest, CDVenueLevel } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_ExtendState, E_PlayerPropertyId, E_TaskType } from '../../shared/enums';
import { SDBattleLevel } from '../../shared/server_data/SDBattleLevel';
import { SDDevice } from '../../shared/server_data/SDDevice';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { SDStreet } from '../../shared/server_data/SDStreet';
import { SDVenue } from '../../shared/server_data/SDVenue';
import { canGrow, nextDeviceLevel } from '../../shared/server_data/terms';

const T = E_TaskType;
const { Popularity } = E_PlayerPropertyId;

interface Needs {
  readonly level?: number;
  readonly dimension?: readonly number[];
  readonly popularity?: number;
}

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
    return { level: isFull ? Infinity : 0, dimension: unlock5d, popularity: unlockPop };
  },
  [T.BusinessLevel]() {
    const next = CDVenueLevel.getData(MyServer.sdPlayer.business.level + 1);
    return next && { level: next.lvUpNeedLevel, popularity: next.lvUpNeedPop };
  },
};

/** The quest itself, or one for what it lacks: a battle or the day's quests for the level, strolls for an attribute, devices for popularity. */
export function nextStep(quest: CDMainQuest): CDMainQuest {
  const player = MyServer.sdPlayer;
  const { level = 0, dimension = [0, 0], popularity = 0 } = NEEDS[quest.questType]?.(quest.param) ?? {};
  const step = (questType: E_TaskType, ...param: number[]): CDMainQuest => assign(new CDMainQuest(), { ...quest, questType, param });
  const toLevel = (): CDMainQuest => step(SDBattleLevel.hasWonAll(player) ? T.RecvDayTaskReward : T.PassBossLevel);
  if (SDPlayer.getPlayerLevel(player) < level) return toLevel();
  const state = SDVenue.getNeedState(player, { resId: 0, count: 0, dimension, popularity });
  if (state === E_ExtendState.Need5d) return step(T.Dimension, dimension[0]);
  if (state !== E_ExtendState.NeedPopularity) return quest;
  const devices = CDDevice.dataMap.getValues();
  if (devices.some((row) => canGrow(player, row))) return step(T.Property, Popularity);
  // None can grow: where popularity suffices, an attribute is missing.
  const next = devices.map((row) => nextDeviceLevel(player, row)).find((row) => row && row.unlockPop <= player.getProperty(Popularity));
  return next ? step(T.Dimension, next.unlock5d[0]) : toLevel();
}
