// Three days in the running game: what the server has to fill for the screens, what begins anew with a day, and what must not.
import { expect, test } from 'vitest';
import { WndMgr } from '../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../src/api/timer/E_Timer';
import { ITimer } from '../src/api/timer/ITimer';
import { TimerUtils } from '../src/api/timer/TimerUtils';
import { assign } from '../src/api/utils/assign';
import { CDExerciseReward, CDGeneralCount, CDLimitTimeActQuest } from '../src/data/excel';
import { MyServer } from '../src/data/MyServer';
import type { StateRecord } from '../src/data/StateRecord';
import { ChallengeLog, type Player } from '../src/data/struct';
import { samplePlayer } from '../src/samples/player';
import { E_BIZCustomerType, E_BIZStreetBuilding, E_MessageType, E_RedPointType, E_ResId } from '../src/shared/enums';
import { CEExerciseBasic } from '../src/shared/excel_extend/battleMode';
import type { GameReply } from '../src/shared/protocols/serviceProto_gameServer';
import { WndMansion } from '../src/wnds/business/mansion/WndMansion';
import { WndStreet } from '../src/wnds/business/street/WndStreet';
import { WndCustomerUnlockTips } from '../src/wnds/customer/WndCustomerUnlockTips';
import { GuideMain } from '../src/wnds/new_guide/GuideMain';
import { holds } from '../src/wnds/utils/red_point/rules';
import { arrive } from './support/arrive';

const { EquipmentStore, TattooStore } = E_BIZStreetBuilding;
/** What the sample holds and the server has to make. */
const MADE = /prosperous|afk(Income|Time)|recruitTime|unRecruitCustomer|today|yesterday|dailyRes|tips|building\.reward|earnSpeed/i;
/** What stays empty for a reason. */
const HONEST = [
  /^business\.income\.|device\.use(Num|Du)$/, // the client's own
  /rece?i?v|Log$|levelUpTime|jobTime|venueGame|autoConsume|robbed|allDeviceLevel|heroTask|NotFirst/i, // left to deeds that nobody does here
  /customerPool|extraTaskCount|adHeroId|lastConfirmReward|Info\.heroId|chat\.heroId/, // nobody reads it
  /(luck|news)Info\.isRelated$/, // one of the two on each day, by lot
  /building\.reward$/, // the client takes it as it enters
];
/** Whose end the screens announce. */
const ENDING = /Online|Weekly|PiggyBank|NewHappy|LastHalfHour/;

// biome-ignore lint/suspicious/noExplicitAny: fields of all kinds
type Slots = Record<string, any>;
type Field = StateRecord['$declared']['fields'][number];

/** Every plain field of a record and of those within it, with its path. */
function each(record: StateRecord, path: string, see: (path: string, record: Slots, field: Field) => void): void {
  // The same object seen by field name, so that fields can be read and written without knowing the
  // class.
  const slots = record as unknown as Slots;
  for (const field of record.$declared.fields) {
    // Names are joined with dots, as in 'taskMgr.dailyEndTime'. The entries of a collection share
    // one path without their key, so a path can be seen several times in one walk.
    const at = path ? `${path}.${field.name}` : field.name;
    if (field.kind.kind === 'record') each(slots[field.name], at, see);
    else if (field.kind.kind === 'records') for (const one of slots[field.name].getValues()) each(one, at, see);
    else see(at, slots, field);
  }
}
/**
 * A map counts as filled as soon as one of its values is neither zero nor empty; having keys is
 * not enough.
 */
const isFilled = (record: Slots, { name, kind }: Field): boolean =>
  kind.kind === 'map' ? record[name].getValues().some(Boolean) : !!record[name];

GuideMain.isWanted = false;
/**
 * One game and one player serve all tests below. Days that pass in one test have passed for the
 * next, so their order matters.
 */
const { t, player } = await arrive((role: Player, now: number) => {
  // Kept aside because the sample brings an id of its own, and the role must keep the one it
  // arrived with.
  const { playerId } = role;
  role.parse({ ...samplePlayer(now).stringify(false), playerId }, false);
  // One of his shops makes star souls, and he was here the day before.
  assign(role.business.streetMgr.getBuilding(EquipmentStore), { level: 6 });
  assign(role.playerInfo, { loginTime: now - E_Timer.Day, logoutTime: now - E_Timer.Day, online: false });
  // Empties what the server has to make. Otherwise the sample's own values would pass for the
  // server's work.
  each(role, '', (path, record, field) => {
    if (MADE.test(path)) record[field.name] = field.kind.reset(record[field.name], true);
  });
});

async function pass(ms: number): Promise<void> {
  // Each turn covers 50 ms, a step of 49 and a run of 1, so 300 ms take 6 turns. A remainder costs
  // a whole turn: 120 ms take 3.
  for (let left = ms; left > 0; left -= 50) {
    t.step(49);
    await t.run(1);
  }
}

async function ask(name: string, request: object = {}): Promise<GameReply<'business/SearchOfflineIncome'>> {
  // Sent but not yet awaited, so that game time can pass between the request and its reply. The
  // cast gives all services the one reply type that the tests read.
  const reply = MyServer.wsClient?.callApi(name as 'business/SearchOfflineIncome', request);
  await pass(300);
  const result = await reply;
  // Also reached when there is no client; the service name then still tells which call failed.
  if (!result?.isSucc) throw new Error(`${name}: ${result?.err.message}`);
  return result.res;
}

/** After a long frame the game signs in anew. */
async function sleep(ms: number): Promise<void> {
  t.step(ms);
  await t.until(() => MyServer.isReady);
}
/**
 * A whole day in one step keeps the time of day, so it crosses exactly one midnight.
 */
const midnight = (): Promise<void> => sleep(E_Timer.Day);

async function playOneDay(look = () => {}): Promise<void> {
  await pass(30_000);
  const { streetManage } = player.business.streetMgr;
  // Sends only the buildings for which getRightBuilding gives something, not every key.
  await ask('business/street_manager/SetMgrStrategy', {
    buildingIdList: streetManage.getRightBuildingKeys().filter((id) => streetManage.getRightBuilding(id)),
  });
  await ask('battle/RecvBattleAfkReward');
  // Called after the rewards are taken and before the street opens, a moment that a look at the
  // end of the day would miss.
  look();
  const street = WndStreet.open();
  await pass(70_000);
  street.close();
}

test('a shop has kept its star souls, and whoever waited for another one presents himself', async () => {
  const { streetMgr, customerMgr } = player.business;
  expect(streetMgr.getBuilding(EquipmentStore)?.getDailyResGetted(E_ResId.StarSoul)).toBeGreaterThan(0);
  // Makes sure that he has not presented himself before the unlocking, or the card below would
  // prove nothing.
  expect(customerMgr.getTypeInfo(E_BIZCustomerType.Zhuliye)).toBe(null);
  await ask('business/building/BuildingUnlockComplete', { buildingId: TattooStore });
  // His card waits until the day's greetings are closed.
  await t.until(() => {
    const card = WndMgr.getWindowsByClass(WndCustomerUnlockTips);
    // Closes every window but the mansion and returns no card, so the wait goes on and checks
    // again. Windows that open later are closed on a later check.
    if (!card) WndMgr.foreachWindows((one) => void (one instanceof WndMansion || one.close()));
    return card;
  });
  // Closed so that the card does not stay open during the following tests.
  WndMgr.close(WndCustomerUnlockTips);
});

test('within three days the server fills what screens read', async () => {
  const empty = new Map<string, boolean>();
  // Stays true only while a path has been empty at every look. With empty, filled, empty it
  // becomes true, false, false, so one filled moment or one filled entry of a collection is
  // enough.
  const look = (): void =>
    each(player, '', (path, record, field) => empty.set(path, empty.get(path) !== false && !isFilled(record, field)));
  // Three looks a day, nine in all: during play, at its end and just after midnight. Some values
  // exist only at one of these moments.
  for (let day = 0; day < 3; day++) {
    await playOneDay(look);
    look();
    await midnight();
    look();
  }
  const talks = player.messageMgr.getHeroMessageValues().flatMap((thread) => thread.getMessageListValues());
  expect(talks.map(({ messageType }) => messageType)).toContain(E_MessageType.Chat);
  // Only these three branches are judged, though the looks record every path.
  const left = [...empty].flatMap(([path, isEmpty]) => (isEmpty && /^(business|vipMgr|rankMgr)\./.test(path) ? path : []));
  expect(left.filter((path) => !HONEST.some((reason) => reason.test(path)))).toEqual([]);
});

test('a new day begins anew, with full tickets', async () => {
  // Entries that recover by themselves are left out, because they could fill up without a new day.
  const tickets = CDGeneralCount.dataMap.getValues().flatMap(({ id, recover }) => (recover ? [] : id));
  // Emptied first, so anything above 0 after midnight was given by the new day.
  for (const id of tickets) player.putRes(id, 0);
  const counted: [string, Slots, Field][] = [];
  each(player, '', (path, record, field) => {
    // Only the last name of a path counts. The pattern admits no further dot, so a field within a
    // record whose name begins with daily is not taken for that reason.
    if (!/\.(today|daily)\w*$/.test(path)) return;
    if (field.kind.kind === 'map') record[field.name].put(1, 1);
    else record[field.name] = 1;
    // The record itself is kept, so the check after midnight reads the same object and needs no
    // second walk.
    counted.push([path, record, field]);
  });
  await midnight();
  expect(tickets.filter((id) => !player.getRes(id))).toEqual([]);
  // Two times.
  expect(counted.filter(([, record, field]) => isFilled(record, field)).map(([path]) => path)).toEqual([
    'taskMgr.dailyEndTime',
    'guildMgr.dailyTaskUpdateTime',
  ]);
});

test('what was earned before midnight is there after it', async () => {
  await playOneDay();
  await sleep(E_Timer.Hour);
  const offers = async (): Promise<number[]> => {
    const services = ['business/SearchOfflineIncome', 'battle/SearchBattleAfkReward', 'business/street_manager/SearchStreetMgrReward'];
    const sums: number[] = [];
    // The services are asked one after another, so the sums keep their order. Amounts of 10 and 20
    // give 30, and a reply without a reward gives 0.
    for (const one of services) sums.push((await ask(one)).reward?.res?.numArr?.reduce((sum, count) => sum + count, 0) ?? 0);
    return sums;
  };
  const isLit = (kind: number): boolean => {
    try {
      return holds(MyServer.sdPlayer, kind, null);
    } catch {
      return false; // It is only asked about something.
    }
  };
  const badges = () => Object.keys(E_RedPointType).filter((name) => isLit(E_RedPointType[name as keyof typeof E_RedPointType]));
  const before = await offers();
  const lit = badges();
  await midnight();
  const after = await offers();
  // Each sum is compared with its own service. From [30, 5, 0] to [32, 5, 0] passes, while [32, 4,
  // 0] would report the 5. Growth is allowed.
  expect(before.filter((sum, i) => after[i] < sum)).toEqual([]);
  const now = badges();
  // Badges may be added, but one that was lit may go out only if its name is in ENDING.
  expect(lit.filter((name) => !now.includes(name) && !ENDING.test(name))).toEqual([]);
});

test('a Sunday that ends the week, the month and all seasons takes nothing that was earned', async () => {
  // Ends on the day for which getWeekDay gives 0. If that is today, no day passes.
  while (TimerUtils.getWeekDay(ITimer.getServerTime())) await midnight();
  const { challengeMgr } = player.battleMgr;
  // Copied now, because the coming midnight sets the level back to 1 and the prize belongs to the
  // old one.
  const { level } = challengeMgr;
  // Marks every exercise of the current level as passed, so that its prize is due.
  for (const id of CEExerciseBasic.exerciseMap.get(level)?.getKeys() ?? [])
    challengeMgr.putChallengePassLog(id, ChallengeLog.create({ id, passTime: 1 }));
  const prize = CDExerciseReward.dataMap.getValues().find(({ chapterId }) => chapterId === level);
  // The coming midnight. All seasons end there, so the single sleep below ends them together with
  // the day and the week.
  const end = TimerUtils.getDayZeroTime(ITimer.getServerTime()) + E_Timer.Day;
  for (const season of player.activityMgr.getActivityInfoValues()) assign(season, { endTime: end, showTime: end });
  const task = player.activityMgr.limitTimeTaskActivity.getTaskValues()[0];
  // Large enough for the task to count as done, since its reward is expected in the mail.
  task.value = 1e6;
  await midnight();
  const rewards = MyServer.sdPlayer.mailMgr.getMailValues().flatMap((mail) => mail.getRewardValues().map(({ id }) => id));
  const due = [...(prize?.rewardItem ?? []), ...(CDLimitTimeActQuest.getData(task.taskId)?.rewardItem ?? [])];
  // The first part guards the second: with nothing due, no reward could be missing and the check
  // would pass without testing anything.
  expect([due.length > 1, due.filter((id) => !rewards.includes(id))]).toEqual([true, []]);
  expect([challengeMgr.level, challengeMgr.getChallengePassLogKeys()]).toEqual([1, []]);
});
