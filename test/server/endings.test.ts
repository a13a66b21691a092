/*
 * These tests move a player's clock and seasons into the past, let the daily update run, and check
 * which prizes come by mail. The first tests share one signed-in player and go through ask and
 * lookUp, with t.run giving the replies time to arrive. The last two build scenes of their own and
 * call the session directly, because they put faults into the work of the day. No test waits for
 * real days: shifting loginTime and the season times back has the same effect.
 */
import { expect, test, vi } from 'vitest';
import { eachDay } from '../../server/days';
import { endings } from '../../server/endings';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { assign } from '../../src/api/utils/assign';
import { CDLimitRankBasic, CDLuckyFishLexicon, CDOnlineReward, CDPayAmountActivityReward } from '../../src/data/excel';
import { type Mail, Player } from '../../src/data/struct';
import { samplePlayer } from '../../src/samples/player';
import { E_CardPoolType, E_ResId, E_ServerActivityType } from '../../src/shared/enums';
import { CEPermitLevel } from '../../src/shared/excel_extend/pass';
import { ask, lookUp } from '../../src/wnds/kit/requests';
import { play } from '../support/scene';
import { signedIn } from '../support/signedIn';

const { t, server, player } = await signedIn();
const { BattleKing, PayAmount } = E_ServerActivityType;
const { activityMgr, luckDrawMgr, mailMgr, playerInfo } = player;

test('sprints, parties, the lottery, the arena and the royales mail their prizes once when they have ended, even after a long absence', async () => {
  // Returns only the mails that this update has added, which works because new mails stand at the
  // end of the list. Each is told as its title, its diamonds (0 if there are none) and the number
  // of kinds of reward in it.
  const update = async (): Promise<[string, number, number][]> => {
    const before = mailMgr.getMailKeys().length;
    ask('player/ScheduledUpdate', {});
    await t.run(100);
    const mails = mailMgr.getMailValues().slice(before);
    return mails.map(({ title, reward }) => [title, reward.getValues().find(({ id }) => id === E_ResId.Diamond)?.num ?? 0, reward.size()]);
  };
  const [sprint] = activityMgr.getLimitRankActivityValues();
  // The first sprint is one through the campaign. He has passed all of it. So has an invented player, who stands behind him.
  for (let level = 0; level < 30; level++) player.chapter.putPassLog(String(level), 1);
  assign(luckDrawMgr.getLuckDrawInfo(E_CardPoolType.FeastHero), { totalDrawCount: 135 });
  // He has fought in the arena and in a royale.
  lookUp('pvp/PVPGetRank', {});
  await t.run(100);
  player.pvpMgr.score = 1;
  server.roles.all[0].storage[`royale_${BattleKing}`] = JSON.stringify({ seq: 1, score: 500, logs: [] });
  for (const line of CDLuckyFishLexicon.dataMap.getKeys()) activityMgr.luckyFishActivity.putLuckyNum(line, 1);
  // While the seasons still run, an update mails nothing, whatever he has reached in them.
  expect(await update()).toEqual([]);

  // All of it was twelve days ago.
  const past = 12 * E_Timer.Day;
  playerInfo.loginTime = ITimer.getServerTime() - past;
  // All three times move by the same twelve days, so each season keeps its length and simply lies
  // further back, as it would after a real absence.
  for (const season of [...activityMgr.getActivityInfoValues(), sprint, activityMgr.luckyFishActivity]) {
    season.startTime -= past;
    season.endTime -= past;
    season.showTime -= past;
  }
  // For the tasks that he has done meanwhile, for his time online, and for what all have drawn together.
  const left = ['未领取的奖励', 200, 8];
  // Six mails, two for each amount; the last one holds a second kind of reward besides the
  // diamonds.
  const lottery = [500, 500, 2000, 2000, 4500, 4500].map((diamonds, i) => ['锦鲤大奖', diamonds, i < 5 ? 1 : 2]);
  const ranks = [
    [`${CDLimitRankBasic.getData(sprint.id)?.rankName}排名奖励`, 400, 2],
    ['格斗盛宴排名奖励', 900, 2],
    ['王者之战赛季奖励', 200, 1],
    ['竞技场每日奖励', 20, 2],
    ['竞技场赛季奖励', 20, 2],
  ];
  // Both sides are sorted, since the order in which the mails arrive is not part of the rule.
  // Twelve are due: six from the lottery, five for ranks and one for what was left.
  expect((await update()).sort()).toEqual([...lottery, ...ranks, left].sort());
  // The same seasons are still in the past, but a second update must not pay them again.
  expect(await update()).toEqual([]);

  // He takes all of it unread, and clears the list.
  ask('mail/RecvMailReward', { mailId: '', isRecvAll: true });
  // Deleting covers read mails only, so the rewards have to be taken first. Were taken mails not
  // treated as read, those with rewards would remain and fail the check below.
  ask('mail/DeleteMail', { isDeleteRead: true });
  await t.run(100);
  expect(mailMgr.getMailValues().filter(({ reward }) => reward.size())).toEqual([]);
});

test('what somebody reached before he stayed away has no place in the running seasons', async () => {
  const { FeastHeroCardPool, Challenge } = E_ServerActivityType;
  // The rival begins as a full copy of the player, with the same running seasons, and gets his own
  // id so that the standings can tell the two apart.
  const rival = Player.create(player.stringify(false));
  rival.playerId = 'rival';
  const { storage } = server.roles.add('rival', 's1', rival);
  const leads = async (type: E_ServerActivityType): Promise<boolean> => {
    const reply = lookUp('rank/GetRankList', { type });
    await t.run(100);
    return (await reply)?.rankList?.[0]?.player?.playerId === 'rival';
  };
  // The three standings are asked one after another, and each answer is whether the rival stands
  // first.
  const places = async (): Promise<boolean[]> => [await leads(FeastHeroCardPool), await leads(BattleKing), await leads(Challenge)];
  assign(rival.luckDrawMgr.getLuckDrawInfo(E_CardPoolType.FeastHero), { totalDrawCount: 999 });
  // A royale's score is stored with the number of its season. The rival's current number is taken
  // so that his 9999 counts in the running one at first.
  const { seq = 0 } = rival.activityMgr.getActivityInfo(BattleKing) ?? {};
  storage[`royale_${BattleKing}`] = JSON.stringify({ seq, score: 9999, logs: [] });
  rival.battleMgr.challengeMgr.level = 99;
  expect(await places()).toEqual([true, true, true]);
  // His results stay as they are and only his seasons move back two weeks. If the standings looked
  // at the results alone, he would still lead.
  for (const season of rival.activityMgr.getActivityInfoValues()) {
    season.startTime -= 14 * E_Timer.Day;
    season.endTime -= 14 * E_Timer.Day;
  }
  // The tower begins anew each week.
  rival.playerInfo.loginTime -= 7 * E_Timer.Day;
  expect(await places()).toEqual([false, false, false]);
});

test('activities that have begun together end on different nights', () => {
  const ends = activityMgr.getActivityInfoValues().map(({ endTime }) => endTime);
  // For each end this counts how many share it. The largest group must stay under a third of all:
  // with nine activities, at most two could end together.
  const together = ends.map((end) => ends.filter((other) => other === end).length);
  expect(Math.max(...together)).toBeLessThan(ends.length / 3);
});

test('what a pass or a recharge has earned him and he has not taken comes by mail before the next season', async () => {
  const { passportMgr, taskMgr } = player;
  const { payAmountActivity } = activityMgr;
  // Begins the next day and returns its new mails. Daily tasks, pass tasks and online rewards are
  // cleared or marked as taken beforehand, because they would otherwise be mixed into the mail
  // that is compared below.
  const tomorrow = async (): Promise<Mail[]> => {
    const before = mailMgr.getMailKeys().length;
    taskMgr.clearDailyTaskMap(true);
    taskMgr.clearPassportTaskMap(true);
    for (const id of CDOnlineReward.dataMap.getKeys()) activityMgr.putRecvOnlineRewardLog(id, 1);
    playerInfo.loginTime -= E_Timer.Day;
    ask('player/ScheduledUpdate', {});
    await t.run(100);
    return mailMgr.getMailValues().slice(before);
  };
  // One day goes by first, so that what the earlier tests left over is settled before the pass and
  // the recharge are set up.
  await tomorrow();
  // Exactly the experience for level 2, so the prizes of levels 1 and 2 are due. The 30 paid
  // likewise earns each recharge prize up to that sum.
  passportMgr.exp = CEPermitLevel.levelNeedExp.get(passportMgr.id)?.get(2) ?? 0;
  passportMgr.finishTime = 0;
  payAmountActivity.payAmount = 30;
  for (const season of activityMgr.getActivityInfoValues()) if (season.type === PayAmount) season.showTime = 0;
  const levels = CEPermitLevel.levelAllConfig.get(passportMgr.id);
  const prizes = [levels?.get(1), levels?.get(2), ...CDPayAmountActivityReward.dataMap.getValues().filter(({ payNum }) => payNum <= 30)];
  // Amounts are added up by item, since the mail is expected to hold one entry for each: 100 and
  // 50 of one item would be due as 150.
  const due = new Map<number, number>();
  for (const prize of prizes)
    for (const [i, id] of prize?.rewardItem.entries() ?? []) due.set(id, (due.get(id) ?? 0) + (prize?.rewardNum[i] ?? 0));

  const mail = (await tomorrow()).find(({ title }) => title === '未领取的奖励');
  expect(new Map(mail?.getRewardValues().map(({ id, num }) => [id, num]))).toEqual(due);
  // One check for both counters, which begin again at 0 once their prizes have been sent.
  expect(passportMgr.exp + payAmountActivity.payAmount).toBe(0);
});

test('a fault at the end of one season neither pays another one again nor holds up the day', () => {
  const scene = play(samplePlayer(ITimer.getServerTime()));
  const { playerInfo, activityMgr } = scene.player;
  playerInfo.loginTime -= E_Timer.Day;
  scene.call('player/ScheduledUpdate');
  playerInfo.loginTime -= E_Timer.Day;
  // One tick after the last login, so each season counts as having ended while he was away.
  for (const season of activityMgr.getActivityInfoValues()) season.endTime = playerInfo.loginTime + 1;
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  // This spy only counts and lets the real ending run, while the one below replaces its ending
  // with a fault.
  const paid = vi.spyOn(endings, E_ServerActivityType.PVPChicken);
  const fault = vi.spyOn(endings, BattleKing).mockImplementation(() => {
    throw new Error('a fault');
  });
  // The client asks each second until the day has begun.
  for (let second = 0; second < 3; second++) scene.session['call']('player/ScheduledUpdate', {});
  // Three requests, yet each ending ran once and one error was logged: the failed ending is not
  // tried again, and the other does not pay twice.
  expect([paid.mock.calls.length, fault.mock.calls.length, errors.mock.calls.length]).toEqual([1, 1, 1]);
  // The endings and the console are shared by the whole module, so the replacements must not reach
  // the next test.
  for (const spy of [errors, paid, fault]) spy.mockRestore();
});

test('a fault in one piece of work for a new day keeps back nothing that was earned', () => {
  const scene = play(samplePlayer(ITimer.getServerTime()));
  const { playerInfo, taskMgr, mailMgr } = scene.player;
  const begin = (): unknown => {
    playerInfo.loginTime -= E_Timer.Day;
    return scene.session['call']('player/ScheduledUpdate', {});
  };
  begin();
  // Finished but not collected, these tasks are what the mail at the change of day has to bring.
  for (const task of taskMgr.getDailyTaskValues()) task.value = 1e6;
  const mails = mailMgr.getMailKeys().length;
  let isFaulty = true;
  // Work registered here stays registered, so it is the flag, switched off after the one faulty
  // day, that makes it harmless later.
  eachDay(() => {
    if (isFaulty) throw new Error('a fault');
  });
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  const reply = begin();
  isFaulty = false;
  // The request still succeeds and the mail still arrives, with the fault logged once.
  expect([reply, mailMgr.getMailKeys().length, errors.mock.calls.length]).toMatchObject([{ isSucc: true }, mails + 1, 1]);
  errors.mockRestore();
});
