// A release adds tasks to the tables, and removes others, while players are busy with them.
import { beforeEach, expect, test, vi } from 'vitest';
import { allGuilds } from '../../server/guild';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { assign } from '../../src/api/utils/assign';
import * as excel from '../../src/data/excel';
import { type Player, TaskInfo } from '../../src/data/struct';
import { platform } from '../../src/engine';
import { samplePlayer } from '../../src/samples/player';
import { E_ActivityId, E_CardPoolType, E_ResId, E_TaskCategory, E_TaskType } from '../../src/shared/enums';
import { CERelicQuest, CERelicQuestChapter } from '../../src/shared/excel_extend/activity';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { foundGuild, play, type Scene } from '../support/scene';
import { loadTables } from '../support/tables';

vi.spyOn(console, 'log').mockImplementation(() => {});
loadTables();
/**
 * Months count from zero, so this is 30 June 2024, a Sunday. The club's test needs a day so late
 * in the week.
 */
const SUNDAY = Date.UTC(2024, 5, 30, 4);
let now = SUNDAY;
// The function reads the variable on each call, so a test moves the clock by assigning to now.
platform.now = () => now;
/**
 * The tests rely on both ids being absent from the tables. This one stands on tasks nobody was
 * rewarded for, TAKEN on one that somebody was.
 */
const GONE = 9999;
const TAKEN = 9998;

let scene: Scene;
beforeEach(() => {
  now = SUNDAY;
  scene = play(samplePlayer(now));
  // The last login is moved back before the update runs, so the update meets a player who was last
  // here a day ago.
  assign(scene.player.playerInfo, { loginTime: now - E_Timer.Day });
  scene.session.server.tokens.set('token', 'tester');
  scene.call('player/ScheduledUpdate');
});
const login = (): unknown => scene.call('player/LoginGame', { token: 'token', serverId: 's1' });

/**
 * The lists are reached through functions because each test gets a new player. Where a function
 * finds no list it gives undefined, which the test turns into a failure.
 */
const LISTS = {
  'limited weapon': ({ activityMgr }: Player) => activityMgr.getActivity(E_ActivityId.Weapon_HJQB)?.task,
  carnival: ({ activityMgr }: Player) => activityMgr.getActivity(E_ActivityId.SevenDay_NZ)?.getTaskMap(1)?.task,
  bingo: ({ activityMgr }: Player) => activityMgr.bingoActivity.task,
  'list of timed tasks': ({ activityMgr }: Player) => activityMgr.limitTimeTaskActivity.task,
  feast: ({ luckDrawMgr }: Player) => luckDrawMgr.getLuckDrawInfo(E_CardPoolType.FeastHero)?.task,
  sprint: ({ activityMgr }: Player) => activityMgr.getLimitRankActivityValues()[0].task,
  pass: ({ taskMgr }: Player) => taskMgr.passportTask,
};

test.each(Object.entries(LISTS))('the %s asks at once for what stands in its table now', (_, listOf) => {
  const tasks = listOf(scene.player) ?? expect.fail();
  const ids = (): number[] => tasks.getValues().map(({ taskId }) => taskId);
  const [lost, kept, ...others] = ids();
  // Overwriting the id does two things at once: an unknown task appears, and the first id goes
  // missing although the table still has it.
  assign(tasks.getValues()[0], { taskId: GONE });
  assign(tasks.getValues()[1], { value: 3 });
  // What he was rewarded for is no task any more, but counts as done.
  tasks.put(250, TaskInfo.create({ taskId: TAKEN, recvTime: now }));
  login();
  // From a, b, c the list has become GONE, b, c, TAKEN, and the login must turn it into a, b, c,
  // TAKEN. Both sides are sorted by number, since the order in the list does not matter here.
  expect(ids().toSorted((a, b) => a - b)).toEqual([lost, kept, ...others, TAKEN].toSorted((a, b) => a - b));
  // The progress of 3 shows that the login left this task alone and did not build the whole list
  // anew.
  expect(tasks.getValues().find(({ taskId }) => taskId === kept)?.value).toBe(3);
});

test('the limited weapon can be had without a task that is gone, and is not to be earned twice', () => {
  const { player, call } = scene;
  const activityId = E_ActivityId.Weapon_HJQB;
  const info = player.activityMgr.getActivity(activityId) ?? expect.fail();
  // Whatever the list holds is marked as rewarded, so the GONE task added next is the one thing
  // left that could hold up the weapon.
  for (const task of info.getTaskValues()) task.recvTime = now;
  info.putTask(GONE, TaskInfo.create({ taskId: GONE }));
  login();
  expect(call('activity/RecvWeaponActivityReward', { activityId })).not.toBeNull();
  // In the test above, a login fills such a gap. Here the weapon has already been received, so the
  // gap has to stay.
  info.removeTask(1, true);
  login();
  expect(info.getTask(1)).toBeNull();
});

test.each(['today', 'by mail tomorrow'])('the reward for all tasks of the day comes without one that is gone: %s', (when) => {
  const { player, call } = scene;
  const tasks = player.taskMgr.getDailyTaskValues();
  const all = tasks.find(({ taskId }) => excel.CDDayQuest.getData(taskId)?.questType === E_TaskType.AllDailyTask) ?? expect.fail();
  const [gone, ...others] = tasks.filter((task) => task !== all);
  for (const task of others) assign(task, { recvTime: now, value: 1e6 });
  assign(gone, { taskId: GONE });
  if (when === 'today') {
    login();
    // Of six tasks five remain: the four in others and the one for all of them. The lost one goes
    // without a substitute.
    expect(player.taskMgr.dailyTask.size()).toBe(others.length + 1);
    expect(call('task/RecvTaskReward', { taskCategory: E_TaskCategory.Daily, taskId: all.taskId })).not.toBeNull();
  } else {
    // Nobody claims the reward before the day ends, so the next login has to send it. Other mail
    // may come along, hence toContain below.
    now += E_Timer.Day;
    login();
    const prizes = player.mailMgr.getMailValues().flatMap(({ reward }) => reward.getValues().map(({ id }) => id));
    expect(prizes).toContain(E_ResId.BreakthroughKey);
  }
});

test('a task that joins a finished chapter of the relics counts for the levels', () => {
  const { relicActivity } = scene.player.activityMgr;
  const [chapter] = CERelicQuestChapter.chapter.get(relicActivity.id) ?? [];
  const [added, ...others] = CERelicQuest.task.get(chapter.id) ?? [];
  // With the chapter's reward and the other tasks logged as received, the first task looks like
  // one that was added afterwards.
  relicActivity.putTaskChapterRewardRecvLog(chapter.id, now);
  for (const { id } of others) relicActivity.putTaskRewardRecvLog(id, now);
  // Just the next call gets this progress, exactly the target; later calls reach the real function
  // again.
  vi.spyOn(SDTask, 'getRelicTaskProcess').mockReturnValueOnce(added.target);
  expect(scene.call('activity/relic/RelicRecvTaskReward', { taskId: added.id })).not.toBeNull();
});

test("another task takes the place of the club's for the week, as far as the others would have come", () => {
  foundGuild(scene, '铁拳');
  scene.call('guild/GetGuildInfo');
  // The test holds on to this object and reads it again after the second request, so the new task
  // has to be written into it and not into a copy.
  const { weekly } = allGuilds().find(({ _id }) => _id === scene.player.guildMgr.guildId) ?? expect.fail();
  // The 7 is not carried over as it stands. The new task must come out at nine tenths of its own
  // target, say 180 of 200, and toBe allows no rounding.
  assign(weekly, { task: GONE, value: 7 });
  scene.call('guild/GetGuildInfo');
  // By Sunday that is nearly all of it.
  expect(weekly.value / (excel.CDGuildQuest.getData(weekly.task)?.target ?? 0)).toBe(0.9);
});
