// What a quest's deed would be refused for, besides its price: the hand leads there first.
import { assign } from '../../api/utils/assign';
import { CDBlockBuilding, CDDeviceLevel, CDExtendBuilding, CDMainQuest, CDVenueLevel } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_ExtendState, E_PlayerPropertyId, E_TaskType } from '../../shared/enums';
import { SDBattleLevel } from '../../shared/server_data/SDBattleLevel';
import { SDDevice } from '../../shared/server_data/SDDevice';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { SDVenue } from '../../shared/server_data/SDVenue';

const T = E_TaskType;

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
    return row ? { level: row.needPlayerLevel, dimension: [row.unlockProperty[0], row.unlockNum[0] ?? 0] } : null;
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
  if (SDPlayer.getPlayerLevel(player) < level) return step(SDBattleLevel.hasWonAll(player) ? T.RecvDayTaskReward : T.PassBossLevel);
  const state = SDVenue.getNeedState(player, { resId: 0, count: 0, dimension, popularity });
  if (state === E_ExtendState.Need5d) return step(T.Dimension, dimension[0]);
  return state === E_ExtendState.NeedPopularity ? step(T.Property, E_PlayerPropertyId.Popularity) : quest;
}
