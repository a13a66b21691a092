/**
 * Quests that ask for a state of the player instead of counting what he does. Most parameters name one thing: progress is
 * its level, or 1 once it is there. Without parameter the best one counts, or how many there are.
 */
import type { HashMap } from '../../api/struct/HashMap';
import { CDDayQuest, CDDevice, CDDeviceLevel, CDTalentSkill } from '../../data/excel';
import type { Player, TaskInfo } from '../../data/struct';
import { E_ActivityId, E_PlayerPropertyId, E_ServerActivityType, E_TaskCategory, E_TaskType } from '../enums';
import { CECustomerLevel } from '../excel_extend/customer';
import { SDBattleLevel } from './SDBattleLevel';
import { SDDevice } from './SDDevice';
import { SDHero } from './SDHero';
import { SDPlayer } from './SDPlayer';
import { SDStreet } from './SDStreet';
import { SDTask } from './SDTask';
import { SDVenue } from './SDVenue';

type State = (player: Player, param: readonly number[]) => number;

const DIMENSIONS = [
  E_PlayerPropertyId.Charm,
  E_PlayerPropertyId.Alert,
  E_PlayerPropertyId.Courage,
  E_PlayerPropertyId.Tenacity,
  E_PlayerPropertyId.Iq,
];

/** The level of the thing that the parameter names, else the highest one. */
function level<T>(things: (player: Player) => HashMap<number, T>, of: (thing: T) => number): State {
  return (player, [id]) => {
    const all = things(player);
    if (id === undefined) return Math.max(0, ...all.getValues().map(of));
    const thing = all.get(id);
    return thing === null ? 0 : of(thing);
  };
}

/** 1 when the thing that the parameter names is there, else the number of all that are. */
function has<T>(things: (player: Player) => HashMap<number, T>, is: (thing: T, player: Player) => boolean = () => true): State {
  return (player, [id]) => {
    const all = things(player);
    const found = id === undefined ? all.getValues() : [all.get(id)];
    return found.filter((thing) => thing !== null && is(thing, player)).length;
  };
}

function isDone(player: Player, { taskId, recvTime }: TaskInfo): boolean {
  const quest = CDDayQuest.getData(taskId);
  if (!quest || quest.questType === E_TaskType.AllDailyTask) return false;
  return recvTime > 0 || SDTask.getDailyTaskProcess(player, taskId) >= quest.target;
}

const heroes = ({ heroMgr }: Player) => heroMgr.hero;
const weapons = ({ weaponMgr }: Player) => weaponMgr.weapon;
const customers = ({ business }: Player) => business.customerMgr.typeInfo;
const buildings = ({ business }: Player) => business.streetMgr.building;
const type = E_TaskType;

/** Heroes and weapons can go back to their first level: what they have reached before counts on. */
export const HIGHEST: readonly E_TaskType[] = [type.HeroMaxLevel, type.WeaponMaxLevel];

/** The tower begins anew each week. Its floors stand apart in the statistics: by their type these count its stages. */
const FLOORS = `${type.ChallengeLevelCount}_floors`;

/** Writes down how high the player has come in the tower. */
export function noteFloors(player: Player): void {
  const history = player.taskMgr.getTaskHistoryStatistics(0);
  const reached = SDTask.getHistoryTaskProcess(player, type.ChallengeLevelCount, [], E_TaskCategory.Main);
  if (history && reached > history.getParamCount(FLOORS)) history.putParamCount(FLOORS, reached);
}

export const TASK_STATES: Partial<Record<E_TaskType, State>> = {
  [type.PassAutoLevel]: (player, [id]) => SDTask.passLevel(player, true, id),
  [type.PassBossLevel]: (player, [id]) => SDTask.passLevel(player, false, id),
  [type.RecvPassBossReward]: ({ chapter }) => chapter.getRecvProcessRewardLogValues().filter((time) => time > 0).length,
  [type.OnBattleTeamHeroCount]: (player) => SDHero.getOnBattleTeamHeroCount(player),
  /** The player stands on the floor above the last one that he left behind. In other weeks he may have come higher. */
  [type.ChallengeLevelCount](player) {
    const { level } = player.battleMgr.challengeMgr;
    const passed = level && !SDBattleLevel.isPassChallengeLevel(player, level) ? level - 1 : level;
    return Math.max(passed, player.taskMgr.getTaskHistoryStatistics(0)?.getParamCount(FLOORS) ?? 0);
  },

  [type.HeroLevelCountByHeroCount]: (player, [least]) =>
    heroes(player)
      .getValues()
      .filter(({ level }) => level >= least).length,
  [type.HeroStar]: level(heroes, ({ starLevel }) => starLevel),
  [type.HeroMaxLevel]: level(heroes, ({ level }) => level),
  [type.HeroLevel]: level(heroes, ({ level }) => level),
  [type.HeroWorkLevel]: level(heroes, ({ workLevel }) => workLevel),
  [type.RecruitHeroCount]: has(heroes),
  [type.PowerGained]: ({ playerInfo, activityMgr }) =>
    Math.max(playerInfo.power - (activityMgr.getActivityInfo(E_ServerActivityType.LimitAddPower)?.value1 ?? 0), 0),
  [type.StartTeamHeroCount]: (player) => SDHero.getStartingCount(player),
  [type.HeroEquipLevelCount]: ({ heroMgr }, [least = 1]) =>
    heroMgr.heroEquipMgr.getHeroEquipValues().filter(({ level }) => level >= least).length,

  [type.AllDimension]: (player) => DIMENSIONS.reduce((sum, one) => sum + player.getProperty(one), 0),
  [type.Dimension]: (player, [one]) => SDPlayer.calculatePlayerLevel(player, one),
  [type.TypeXDimension]: (player, [least]) => DIMENSIONS.filter((one) => SDPlayer.calculatePlayerLevel(player, one) >= least).length,
  [type.TalentSkillCount]: ({ talentMgr }) => CDTalentSkill.dataMap.getKeys().filter((id) => id <= talentMgr.activeProcessId).length,
  [type.EquipmentWeapon]: ({ weaponMgr: { useWeaponId } }, [id = useWeaponId]) => (useWeaponId && useWeaponId === id ? 1 : 0),
  [type.UnlockWeapon]: has(weapons),
  [type.WeaponLevel]: level(weapons, ({ level }) => level),
  [type.WeaponMaxLevel]: level(weapons, ({ level }) => level),
  [type.WeaponEvolveLevel]: level(weapons, ({ topped }) => topped),

  [type.UnlockCustomer]: has(customers),
  [type.CustomerFavorLevel]: level(customers, ({ id, favorability }) => CECustomerLevel.getCustomerLevel(id, favorability)?.level ?? 0),
  [type.AnyCustomerFavorLevel]: level(customers, ({ id, favorability }) => CECustomerLevel.getCustomerLevel(id, favorability)?.level ?? 0),

  /** A level of a device; with a second parameter the small levels within it. */
  [type.UnlockDevice](player, [id, small]) {
    const row = CDDeviceLevel.getData(id);
    const device = row && CDDevice.getData(row.deviceId);
    if (!row || !device) return 0;
    if (small) return SDTask.getDeviceLevelMiniLevel(player, device.deviceType, row.level);
    return (SDDevice.getCurrentDeviceLevel(player, device.id)?.level ?? 0) >= row.level ? 1 : 0;
  },
  [type.UnlockDeviceProject]: has(
    ({ business }) => business.deviceProject,
    (level) => level > 0,
  ),
  [type.DeviceProjectLevel]: level(
    ({ business }) => business.deviceProject,
    (level) => level,
  ),
  [type.UnlockVenue]: has(
    ({ business }) => business.venue,
    ({ id }, player) => SDVenue.isVenueOpen(player, id),
  ),
  [type.ExpendBuilding]: has(
    ({ overviewMgr }) => overviewMgr.expansionLog,
    (time) => time > 0,
  ),
  [type.ManagePrivilege]: level(
    ({ overviewMgr }) => overviewMgr.managerPrivilege,
    (level) => level,
  ),
  [type.VenueAccredit]: (player) => SDTask.getAccreditCount(player),
  [type.VenueAccreditHero]: ({ business }, [venueId]) =>
    (business.getVenue(venueId)?.accreditMgr.getAccreditHeroValues() ?? []).filter((id) => id > 0).length,
  [type.BusinessLevel]: ({ business }) => business.level,
  [type.BusinessBookTask]: ({ taskMgr }, [book = taskMgr.businessBookLevel]) =>
    (taskMgr.getBusinessBookTask(book)?.getTaskValues() ?? []).filter(({ recvTime }) => recvTime > 0).length,

  [type.BuildingAccredit]: has(buildings, ({ accreditMgr }) => accreditMgr.getAccreditHeroValues().some((id) => id > 0)),
  [type.BuildingLevel]: level(buildings, ({ level }) => level),
  [type.BuildingTotalLevel]: (player) => SDStreet.getOpenedBuildingList(player).reduce((sum, { level }) => sum + level, 0),
  [type.UnlockBuilding]: has(buildings, ({ id }, player) => SDStreet.isBuildingOpen(player, id)),

  [type.MWUnLuckBoard]: ({ miniWorldMgr }) => miniWorldMgr.level,
  [type.MWDeviceAreaStart]: (player, [area]) => SDDevice.getDeviceAreaLevel(player, area),
  [type.UnLuckDeviceArea]: (player, [area]) => (SDDevice.getDeviceAreaLevel(player, area) > 0 ? 1 : 0),

  [type.Property]: (player, [property]) => SDTask.getPlayerProperty(player, property),
  [type.OnlineTime]: (player) => SDPlayer.getTodayOnlineTime(player),
  /** How many of the day's other quests are done. */
  [type.AllDailyTask]: (player) => player.taskMgr.getDailyTaskValues().filter((task) => isDone(player, task)).length,
  [type.PlotTask]: has(
    ({ taskMgr }) => taskMgr.plotRewardLog,
    (time) => time > 0,
  ),
  [type.RecvSevenTaskReward]: ({ activityMgr }) =>
    (activityMgr.getActivity(E_ActivityId.SevenDay_NZ)?.getTaskMapValues() ?? [])
      .flatMap((day) => day.getTaskValues())
      .filter(({ recvTime }) => recvTime > 0).length,
};
