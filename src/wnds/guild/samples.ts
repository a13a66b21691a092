/*
 * Registers samples that show the guild's windows with made-up data. Most go through inGuild(),
 * which calls enter() to prepare the player, GuildBase and the server's answers, and only then
 * opens the window; those for finding or founding a guild skip that step. A sample may change the
 * prepared state before it opens its window, as those for wishes do, or press a button in it
 * afterwards.
 */
import { Button } from '../../api/nodes/button/Button';
import type { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { CDGuildLevel, CDGuildRedPacket, CDHeroBase } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { TaskInfo } from '../../data/struct';
import { sample } from '../../samples';
import { answerWith } from '../../samples/server';
import { E_GuildJob, E_GuildLog, E_ResId } from '../../shared/enums';
import { CEGuildQuest } from '../../shared/excel_extend';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { samplePeople } from '../friend/samples';
import { GuildBase, type GuildBaseInfo, type GuildRedPacketInfo } from './GuildBase';
import { E_GuildConfirmType, E_GuildShowInfo, E_RedPacketState } from './GuildEnum';
import { GuildPlayerMove } from './GuildPlayerMove';
import { WndGuildChangeInfo } from './WndGuildChangeInfo';
import { WndGuildConfirm } from './WndGuildConfirm';
import { WndGuildCooperation } from './WndGuildCooperation';
import { WndGuildIconSelect } from './WndGuildIconSelect';
import { WndGuildLog } from './WndGuildLog';
import { WndGuildMain } from './WndGuildMain';
import { WndGuildManage } from './WndGuildManage';
import { WndGuildMemberInfo } from './WndGuildMemberInfo';
import { WndGuildOpenPacket } from './WndGuildOpenPacket';
import { WndGuildPublishWish } from './WndGuildPublishWish';
import { WndGuildRedPacket } from './WndGuildRedPacket';
import { WndGuildSendPacket } from './WndGuildSendPacket';
import { WndGuildShowInfo } from './WndGuildShowInfo';
import { WndGuildStore } from './WndGuildStore';
import { WndGuildTask } from './WndGuildTask';

/**
 * The public side of a guild, shared by the player's own one and the clubs in the search, which
 * override what should differ.
 */
const FACE = {
  _id: 'g1',
  name: '铁拳联盟',
  exp: 1300,
  memberCount: 9,
  iconShape: 101,
  iconImg: 202,
  iconColor: 301,
  isNeedApproval: true,
  joinNeedLevel: 0,
  tagArr: [1, 3, 5],
};

/** A guild with nine members, the player one of them. */
function enter(myJob = E_GuildJob.President, more: Partial<GuildBaseInfo> = {}): void {
  const { sdPlayer } = MyServer;
  const now = ITimer.getServerTime();
  const dailyTaskArr = CEGuildQuest.randomDailyQuest(sdPlayer.playerInfo.serverOpenTime);
  // The extra values come last, so a sample can replace any of those above, such as the
  // experience.
  const info = {
    ...FACE,
    myJob,
    notice: '每天来打卡，一起变强！\n周末一起抢红包～\n俱乐部任务先到先得\n不来请假',
    goodsUpdateTime: now - E_Timer.Hour,
    taskIntegral: 470,
    dailyTaskArr,
    weeklyTask: 200,
    weeklyTaskValue: 12_345,
    ...more,
  };
  const me = SDPlayer.playerDataToPlayerInfo(sdPlayer);
  // The jobs that the player leaves free go to the first of the others, and the rest are plain
  // members. With the player as president, two others hold a job; with the player as a member,
  // three do.
  const jobs = [E_GuildJob.President, E_GuildJob.VicePresident, E_GuildJob.Officer].filter((job) => job !== myJob);
  const memberList = [
    { playerId: me.playerId, playerInfo: { ...me, isOnline: true }, memberInfo: { job: myJob, contribution: 45 } },
    ...samplePeople(8).map((playerInfo, i) => ({
      playerId: playerInfo.playerId,
      playerInfo,
      memberInfo: { job: jobs[i] ?? E_GuildJob.Member, contribution: 70 - 8 * i },
    })),
  ];
  const heroes = CDHeroBase.dataMap.getKeys();
  // The first wish, the player's own, gets four helpers and the others as many as their index: 4,
  // 1, 2, 3. That gives wishes at different stages. The heroes are taken from every third key, so
  // they differ.
  const wish = (who: (typeof memberList)[number], i: number) => ({
    playerId: who.playerId,
    playerInfo: who.playerInfo,
    heroId: heroes[3 * i],
    helperList: ['s1-5', 's1-6', 's1-7', 's1-8'].slice(0, i ? i : 4),
  });
  // Set before the guild id below, because feature.ts lets GuildBase.changeGuild follow that id.
  // The same data also goes straight into GuildBase further down, so a window can read it without
  // waiting for an answer.
  answerWith({
    'guild/GetGuildInfo': { info },
    'guild/GetMemberList': { memberList },
    'guild/GetGuildHelpInfo': { helpList: memberList.slice(0, 4).map(wish) },
    'guild/GetGuildApply': { applyList: samplePeople(3) },
  });
  assign(sdPlayer.guildMgr, { guildId: FACE._id, recvRedPacketCount: 3, recvDiamondCount: 58, sendRedPacketCount: 1 });
  sdPlayer.putRes(E_ResId.GuildHelpStamp, 6);
  sdPlayer.putRes(E_ResId.GuildCoin, 420);
  GuildBase.curGuildBaseInfo = info;
  // Replaces the content and keeps the array, so whoever holds on to it sees the new members; the
  // list of wishes is replaced as a whole.
  GuildBase.curMemberList.splice(0, Infinity, ...memberList);
  GuildBase.curHelpInfoList = memberList.slice(0, 4).map(wish);
}

/**
 * Without a job the player is president, by the default of enter().
 */
const inGuild = (name: string, open: () => unknown, job?: E_GuildJob, more?: Partial<GuildBaseInfo>): void =>
  sample(`guild/${name}`, () => {
    enter(job, more);
    open();
  });
/**
 * Waits a moment, since a window gets its nodes only after its prefab has loaded. The timer is
 * bound to the window.
 */
const press = (wnd: PrefabUIWnd, name: string): unknown => ITimer.once(300, wnd, () => Button.click(wnd.need(name)));

/**
 * A function, so each sample gets objects of its own. The four cover the states of a row: approval
 * needed, already applied, open from level 20 and open to all.
 */
const clubs = () => [
  { ...FACE, isApplying: false },
  { ...FACE, _id: 'g2', name: '银河武馆', iconShape: 102, iconImg: 204, iconColor: 302, exp: 5200, tagArr: [2], isApplying: true },
  {
    ...FACE,
    _id: 'g3',
    name: '深夜拳击社',
    iconShape: 104,
    iconImg: 203,
    iconColor: 305,
    isNeedApproval: false,
    joinNeedLevel: 20,
    isApplying: false,
  },
  {
    ...FACE,
    _id: 'g4',
    name: '新人乐园',
    iconShape: 103,
    iconImg: 205,
    iconColor: 304,
    isNeedApproval: false,
    tagArr: [4, 6],
    isApplying: false,
  },
];
sample('guild/search', () => WndGuildShowInfo.open(clubs()));
sample('guild/search without guilds', () => WndGuildShowInfo.open([]));
sample('guild/create', () => WndGuildShowInfo.open([], E_GuildShowInfo.CreateGuild));
sample('guild/create tags', () => press(WndGuildShowInfo.open([], E_GuildShowInfo.CreateGuild), 'select_1'));

/** Members are on their way. */
const walk = (): void => {
  const wnd = WndGuildMain.open();
  // Takes many steps at once, so that the members are already spread along their ways when the map
  // is first seen; after that they take one step per frame.
  for (let i = 0; i < 900; i++) GuildPlayerMove.step();
  ITimer.frameLoop(1, wnd, GuildPlayerMove.step);
};
inGuild('main with members', walk);
inGuild('main merchant', () => {
  walk();
  const wnd = WndGuildMain.open();
  // Moves the map by hand to the merchant's place, after the same short wait as in press().
  ITimer.once(300, wnd, () => assign(wnd.need('guild_map'), { x: -200, y: 260 }));
});
inGuild('members', () => WndGuildMemberInfo.open());
inGuild('info of the president', () => press(WndGuildMemberInfo.open(), 'tab_2'));
// A plain member sees the info without the rights of an officer, here in a guild with the
// experience of the last level in the table.
inGuild('info of a member', () => press(WndGuildMemberInfo.open(), 'tab_2'), E_GuildJob.Member, {
  exp: CDGuildLevel.dataMap.getValues().at(-1)?.exp ?? 99_999,
});
inGuild('edit', () => WndGuildChangeInfo.open());
inGuild('flag', () => WndGuildIconSelect.open([101, 202, 301]));
inGuild('manage', () => WndGuildManage.open());
inGuild('applications', () => WndGuildManage.open(), E_GuildJob.Officer);
// Index 0 is the player and the next two hold jobs, so index 3 is the first plain member.
inGuild('appoint', () => WndGuildConfirm.open(E_GuildConfirmType.MemberAppointment, { target: GuildBase.curMemberList[3] }, () => {}));
inGuild('remove', () => WndGuildConfirm.open(E_GuildConfirmType.KickOutMember, { playerName: '云中鹤' }, () => {}));
inGuild('quit', () => WndGuildConfirm.open(E_GuildConfirmType.QuitGuild, null, () => {}));
inGuild('log', () => {
  // The entries run from nine days ago to now. One has a long name and one a name with a tag in
  // it, two cases that a line of text can easily get wrong.
  const time = ITimer.getServerTime();
  WndGuildLog.open([
    { logType: E_GuildLog.Create, time: time - 9 * E_Timer.Day, param: ['铁拳阿武'] },
    { logType: E_GuildLog.Join, time: time - 3 * E_Timer.Day, param: ['星际第一武馆的糖醋排骨哥'] },
    { logType: E_GuildLog.LevelUp, time: time - 2 * E_Timer.Day, param: [2] },
    { logType: E_GuildLog.AppointJob, time, param: ['铁拳阿武', '<b>月亮不营业', E_GuildJob.VicePresident] },
    { logType: E_GuildLog.Remove, time, param: ['铁拳阿武', '沙袋杀手'] },
  ]);
});

function packets(): GuildRedPacketInfo[] {
  const people = samplePeople(10);
  // Spreads the amounts without chance: 3, 10, 6, 13, 9 and so on. Since 7 and 11 have no common
  // divisor, all ten differ and lie between 3 and 13.
  const log = people.map((playerInfo, i) => ({ playerId: playerInfo.playerId, num: 3 + ((i * 7) % 11), playerInfo }));
  // The second packet has been taken by all ten people and the others by the first three. slice()
  // gives each of those a log of its own, so a sample can add to one without changing the rest.
  return [0, 1, 3, 6].map((row, i) => ({
    _id: `p${i}`,
    configId: CDGuildRedPacket.dataMap.getKeys()[row],
    pusherPlayerInfo: people[i],
    log: i === 1 ? log : log.slice(0, 3),
  }));
}
inGuild('red packets', () => {
  const { guildMgr, playerId } = MyServer.sdPlayer;
  // Fulfils the tasks of the first two packets. An id divisible by ten also gets a recvTime, which
  // marks it as used: 10 gives 1, while 11 gives 0.
  for (const { id, target } of CDGuildRedPacket.dataMap.getValues().slice(0, 2))
    guildMgr.putRedPacket(id, TaskInfo.create({ taskId: id, value: target, recvTime: id % 10 ? 0 : 1 }));
  const all = packets();
  // Puts the player among the takers of the last packet, so the list also has one that he has
  // already opened.
  all[3].log?.push({ playerId, num: 9, playerInfo: { playerId } });
  WndGuildRedPacket.open(all);
});
inGuild('no red packets', () => WndGuildRedPacket.open([]));
inGuild('send packet', () => WndGuildSendPacket.open(10, () => {}));
inGuild('opened packet', () => {
  const [packet] = packets();
  // With 21 the player has more than anyone else here, as the others get 13 at most.
  packet.log?.push({ playerId: MyServer.sdPlayer.playerId, num: 21, playerInfo: SDPlayer.playerDataToPlayerInfo(MyServer.sdPlayer) });
  WndGuildOpenPacket.open(packet, E_RedPacketState.Receive);
});
inGuild('too late', () => WndGuildOpenPacket.open(packets()[1], E_RedPacketState.CannotReceive));
inGuild('tasks', () => {
  const { guildMgr } = MyServer.sdPlayer;
  // The first three tasks are stored with a value of 999 and the rest with 1; only the first has
  // been taken. So the list can show tasks that are taken, ready and still under way.
  for (const [i, id] of (GuildBase.curGuildBaseInfo?.dailyTaskArr ?? []).entries())
    guildMgr.putDailyTask(id, TaskInfo.create({ taskId: id, value: i < 3 ? 999 : 1, recvTime: i ? 0 : 1 }));
  // Marks prize 1 as taken, next to the 470 points that enter() gives the guild.
  guildMgr.putRecvprocessRewardLog(1, true);
  WndGuildTask.open();
});
inGuild('wishes', () => {
  // A pushHelpTime above 0 says that the player's own wish is out, which fits the first entry that
  // enter() puts in the list.
  assign(MyServer.sdPlayer.guildMgr, { pushHelpTime: 1, pushHelpCount: 1 });
  WndGuildCooperation.open();
});
inGuild('wishes without an own one', () => {
  // Drops the first wish, which is the player's, and keeps the three of the others.
  GuildBase.curHelpInfoList = GuildBase.curHelpInfoList.slice(1);
  WndGuildCooperation.open();
});
inGuild('wishes of nobody', () => {
  GuildBase.curHelpInfoList = [];
  WndGuildCooperation.open();
});
inGuild('publish a wish', () => press(WndGuildPublishWish.open(), 'camp_1'));
inGuild('merchant', () => WndGuildStore.open({ goodsId: 2, bargains: 1 }));
