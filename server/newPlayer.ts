/*
 * Builds the whole state of a new player and brings an existing one into line with the present
 * tables. The starting values are laid down in one object first; then the same routine that serves
 * later logins adds a record for each table row the player lacks. After that it repairs references
 * to rows that no longer exist, in turn for the main quest, the stage, the boards and the heroes
 * who are away. It all changes the given player in place, and what already fits is left as it is,
 * so running it again does no harm to progress.
 */
import type { HashMap } from '../src/api/struct/HashMap';
import { E_Timer } from '../src/api/timer/E_Timer';
import { TimerUtils } from '../src/api/timer/TimerUtils';
import { assign } from '../src/api/utils/assign';
import {
  type CDChapterAuto,
  CDEventBase,
  CDExpendNum,
  CDGeneralCount,
  CDHeroBase,
  CDMainQuest,
  CDManagePrivilege,
  CDMeetingStar,
  CDPlayerBase,
  CDPlayerProperty,
  CDPlayerWeapon,
} from '../src/data/excel';
import { ExpendItemGroup, GeneralCount, Player, TaskInfo } from '../src/data/struct';
import { E_BIZCustomerType, E_BIZVenueType, E_HeroConfigId, E_MiniWorldCellType, E_ResId, E_TaskCategory } from '../src/shared/enums';
import { CEMiniWorldBoard } from '../src/shared/excel_extend/board';
import { CEChapterAuto } from '../src/shared/excel_extend/chapter';
import { CEMainQuest } from '../src/shared/excel_extend/task';
import { SDBattleLevel } from '../src/shared/server_data/SDBattleLevel';
import { SDTask } from '../src/shared/server_data/SDTask';
import { Kept } from './kept';
import { newWorld } from './world';

/** What everybody starts with besides full counters. */
const PURSE = { [E_ResId.Coin]: 1000, [E_ResId.Diamond]: 300, [E_ResId.Book]: 100, [E_ResId.DrawCoupon]: 10 };
const FIRST_CUSTOMERS = [E_BIZCustomerType.XiaoHongMao, E_BIZCustomerType.ChouXiaoYa];
/** Green, for each part. */
const FIRST_EQUIP = 100;
/**
 * Serves both as the owned hero and as the one in seat 0 of team 0, so the formation never names a
 * hero he lacks.
 */
const FIRST_HERO = E_HeroConfigId.CaoCao;
/** Seats of the battle formation that are open. */
const SEATS = [0, 1, 2, 3];
const BOSS = 2;

/**
 * Builds a record from ids: [1, 2] with id => ({ id }) gives { 1: { id: 1 }, 2: { id: 2 } }. Of
 * duplicate ids the last one wins.
 */
const keyed = <T>(ids: readonly number[], value: (id: number) => T): Record<number, T> =>
  Object.fromEntries(ids.map((id) => [id, value(id)]));

/** Somebody who has just opened his school: the hall stands, the first quest waits. */
export function newPlayer(playerId: string, nickname: string, server: { readonly id: string; readonly name: string }, now: number): Player {
  // Undefined when the table is empty. The weapon and the quest are therefore tested below, and an
  // empty manager is created instead of an entry under the key "undefined".
  const [firstQuest] = CDMainQuest.dataMap.getKeys();
  const [firstWeapon] = CDPlayerWeapon.dataMap.getKeys();
  // Equipment takes its config from FIRST_EQUIP plus the part, so part 3 gets 103. The one `now`
  // goes into all the unlock times and the creation time, which keeps them equal.
  const player = Player.create({
    playerId,
    userId: playerId,
    uid: playerId,
    playerBaseConfigId: CDPlayerBase.dataMap.getKeys()[0],
    playerInfo: {
      nickname,
      createTime: now,
      level: 1,
      headIcon: 1,
      avatarFrame: 1,
      title: 1,
      playerSkin: 1,
      mansionSkin: 1,
      serverId: server.id,
      serverName: server.name,
      serverOpenTime: TimerUtils.getDayZeroTime(now),
    },
    settingsMgt: {
      avatarUnlock: { 1: now },
      avatarFrameUnlock: { 1: now },
      titleUnlock: { 1: now },
      playerSkinUnlock: { 1: now },
      mansionSkinUnlock: { 1: now },
    },
    res: PURSE,
    envMgr: newWorld(now),
    chapter: { chapterId: 1, bossLevel: 1, autoFightId: 1, lastAfkRecvRewardTime: now },
    battleMgr: { challengeMgr: { level: 1 }, energyChallenge: { level: 1 } },
    heroMgr: {
      hero: keyed([FIRST_HERO], (configId) => ({ configId, level: 1, starLevel: CDHeroBase.getData(configId)?.startLevel })),
      heroTeam: { 0: { hero: { 0: FIRST_HERO } } },
      heroEquipMgr: { heroEquip: keyed([1, 2, 3, 4], (id) => ({ id, configId: FIRST_EQUIP + id, level: 1, quenchLevel: 1 })) },
      battleTeamSiteStatus: keyed(SEATS, () => 1),
    },
    weaponMgr: firstWeapon ? { useWeaponId: firstWeapon, weapon: { [firstWeapon]: { id: firstWeapon, level: 1, topped: 1 } } } : {},
    business: {
      level: 1,
      venue: { [E_BIZVenueType.Mansion]: { id: E_BIZVenueType.Mansion, unlockTime: now } },
      customerMgr: { typeInfo: keyed(FIRST_CUSTOMERS, (id) => ({ id })) },
    },
    taskMgr: firstQuest ? { mainTask: { [firstQuest]: { taskId: firstQuest } } } : {},
  });
  // Has to follow the creation: counters are filled up by comparing them with the purse that is
  // already in there.
  addFromTables(player, now);
  return player;
}

/** What everybody has for each row of a table: at first, and at each login for the rows that have come since. */
export function addFromTables(player: Player, now: number): void {
  // Midnight at the end of the current day, whatever the hour of `now`.
  const nextUpdateTime = TimerUtils.getDayZeroTime(now) + E_Timer.Day;
  const { property, generalCountMgr, expendItemMgr, overviewMgr } = player;
  // The list is complete before the caller's loop begins to add entries. It works one way only:
  // entries whose row has gone from the table stay with the player.
  const missing = (table: { dataMap: HashMap<number, unknown> }, there: HashMap<number, unknown>): number[] =>
    table.dataMap.getKeys().filter((id) => !there.getKeys().includes(id));

  for (const id of missing(CDPlayerProperty, property)) player.putProperty(id, CDPlayerProperty.getData(id)?.defaultValue ?? 0);
  for (const id of missing(CDGeneralCount, generalCountMgr.generalCount)) {
    generalCountMgr.putGeneralCount(id, GeneralCount.create({ updateTime: now, buyCountNextUpdateTime: nextUpdateTime }));
    // Filling up never takes anything away: with a limit of 20, somebody who holds 5 gets 20, and
    // somebody who holds 30 keeps 30.
    player.putRes(id, Math.max(player.getRes(id), CDGeneralCount.getData(id)?.maxLimit ?? 0));
  }
  // The group and the single item inside it share the row's id.
  for (const id of missing(CDExpendNum, expendItemMgr.expendItemMap))
    expendItemMgr.putExpendItemMap(id, ExpendItemGroup.create({ expendItem: { [id]: { nextUpdateTime } } }));
  for (const id of missing(CDManagePrivilege, overviewMgr.managerPrivilege)) overviewMgr.putManagerPrivilege(id, 1);
  findQuest(player);
  findStage(player);
  findBoard(player);
  releaseHeroes(player);
}

/** The quest of the main line that was rewarded last: a release may go on behind it, or remove the next one. */
export const lastQuest = new Kept<number>('lastQuest');

/** Whose quest is gone goes on behind the last one that he has fulfilled. */
function findQuest(player: Player): void {
  const { taskMgr } = player;
  const lost = taskMgr.getMainTaskKeys().filter((id) => !CDMainQuest.getData(id));
  // Taken before anything is removed, so it means that he had no main quest at all, not that his
  // only one was lost.
  const isOver = !taskMgr.mainTask.size();
  if (!lost.length && !isOver) return;
  // Either count is enough: the progress of the quest itself, or the history kept for its type and
  // parameter.
  const isDone = ({ questId, questType, param, target }: CDMainQuest): boolean =>
    SDTask.getMainTaskProcess(player, questId) >= target ||
    SDTask.getHistoryTaskProcess(player, questType, param, E_TaskCategory.Main) >= target;
  // Sorted in a copy, so the list that the map hands out keeps its order. The searches below take
  // this as the order of play.
  const line = [...CEMainQuest.sortTaskMap.getKeys()].sort((a, b) => CEMainQuest.taskSortCompareNum(b, a));
  // Older players' files don't tell which one that was.
  const last = lastQuest.get(player) ?? (isOver ? line.findLast((id) => isDone(CDMainQuest.getData(id) as CDMainQuest)) : undefined);
  // If the remembered quest has itself lost its row, this is empty, and the search falls back to
  // the first unfulfilled quest of the line.
  const known = CDMainQuest.getData(last);
  const next = known ? known.nextQuestId : line.find((id) => !isDone(CDMainQuest.getData(id) as CDMainQuest));
  for (const id of lost) taskMgr.removeMainTask(id, true);
  // Without a successor the end of the line is remembered. When a release later hangs a quest
  // behind it, the next login finds that one through nextQuestId.
  if (next) taskMgr.putMainTask(next, TaskInfo.create({ taskId: next }));
  else lastQuest.set(player, line.at(-1) ?? 0);
}

/** Whose stage is gone, or is not the last one any more, goes on behind those that he has passed. */
function findStage(player: Player): void {
  const { chapter } = player;
  // A stage that exists is left alone unless everything is won; in that case there may be new
  // stages to move on to.
  if (CEChapterAuto.getConfig(chapter.chapterId, chapter.bossLevel, chapter.autoFightId) && !SDBattleLevel.hasWonAll(player)) return;
  // Chapters, levels and small stages become one flat list, so that the stage after the last of a
  // chapter is simply the next index.
  const stages = CEChapterAuto.chapters.getValues().flatMap((levels) => levels.getValues().flatMap((stage) => stage.getValues()));
  const keyOf = ({ chapterId, level, smallLevel }: CDChapterAuto): string =>
    SDBattleLevel.levelToStr({ chapterId, bossLevel: level, autoFightId: smallLevel });
  // Looks for the furthest stage passed, not the first one open, so gaps before it don't send him
  // back. Nothing passed gives -1, and the next index is then 0.
  const passed = stages.findLastIndex((stage) => chapter.getPassLog(keyOf(stage)) > 0);
  // Of ten stages, index 6 passed leads to index 7; index 9 passed finds nothing at 10 and stays
  // on the last one.
  const next = stages[passed + 1] ?? stages.at(-1);
  // Already standing there, he keeps his miniBossFightIndex, which the move below would reset.
  if (!next || keyOf(next) === SDBattleLevel.levelToStr(chapter)) return;
  assign(chapter, { chapterId: next.chapterId, bossLevel: next.level, autoFightId: next.smallLevel, miniBossFightIndex: 0 });
  chapter.autoFightPass = next.gotoBossType === BOSS;
}

/** Whose cell is gone stands at the start of the highest board up to his level. Tenants live where devices are. */
function findBoard({ miniWorldMgr: board }: Player): void {
  const { normalWorld: data, streetWorld } = board;
  // Undefined when the world itself is gone; every tenant is then removed on the next line.
  const homes = CEMiniWorldBoard.cellTypeMap.get(data.worldId)?.get(E_MiniWorldCellType.DeviceArea);
  for (const cell of data.getTenantPlayerKeys().filter((one) => !homes?.get(one))) data.removeTenantPlayer(cell, true);
  if (!CEMiniWorldBoard.getCell(streetWorld.worldId, streetWorld.pos)) streetWorld.pos = 1;
  // Level 0 means there is no board to repair, and a cell that exists needs none.
  if (!board.level || CEMiniWorldBoard.getCell(data.worldId, data.pos)) return;
  // Counts on ascending keys: with boards 1 to 4 and level 6 the result is 4. Ids of zero or below
  // are passed over.
  const worldId = CEMiniWorldBoard.bord.getKeys().findLast((id) => id > 0 && id <= board.level);
  if (!worldId) return;
  // Tenants are keyed by cell, and cells of another board mean nothing here. On the same board
  // those who passed the check above may stay.
  if (worldId !== data.worldId) data.clearTenantPlayerMap(true);
  board.level = worldId;
  assign(data, { worldId, pos: 1, circle: 0, stepNum: 0, action: 0, actionParam: 0 });
}

/** From cases and stars that are gone heroes come home. */
function releaseHeroes({ eventMgr, meetingStarMgr }: Player): void {
  // The row is looked up by eventId, but the removal goes by index. Filtering first gives a list
  // of its own, which the removals don't disturb.
  for (const { index } of eventMgr.getEventValues().filter(({ eventId }) => !CDEventBase.getData(eventId)))
    eventMgr.removeEvent(index, true);
  for (const { id } of meetingStarMgr.getJoinInfoValues().filter(({ configId }) => !CDMeetingStar.getData(configId)))
    meetingStarMgr.removeJoinInfo(id, true);
}
