/*
 * Registers named samples, each of which fills the local player with invented data and opens one
 * page or window of the board game. Each sample runs prepare, which writes to the shared player,
 * sets canned answers for requests, destroys the old world and resets the common parameters. What
 * is special to a sample, such as a full hall or a raised area, therefore has to come after
 * prepare and before the window opens, or soon after by a timer. The piece that prepare returns
 * goes to those windows that ask for one.
 */
import { IAsync } from '../../api/event/IAsync';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { CDDevice, CDDeviceArea } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Activity, Device, GameReward, MiniWorldEvent, Player, Venue } from '../../data/struct';
import { SMGChess } from '../../data/struct_monopoly';
import { sample } from '../../samples';
import { sampleRanks } from '../../samples/ranks';
import { answerWith } from '../../samples/server';
import {
  E_AsyncEvent,
  E_ExtendBuilding,
  E_GameFeature,
  E_MGChessboardType,
  E_MiniWorldAction,
  E_PlayerPropertyId,
  E_ResId,
  E_ServerActivityType,
} from '../../shared/enums';
import { MonopolyCommonParam } from '../utils/MonopolyCommonParam';
import { MGWorld } from './data/MGWorld';
import { MonopolyMain } from './MonopolyMain';
import { MonopolyStreetMain } from './MonopolyStreetMain';
import { explainedCycle } from './ui/cycle';
import { WndMonopolyBattle } from './ui/WndMonopolyBattle';
import { WndMonopolyBattleMain } from './ui/WndMonopolyBattleMain';
import { WndMonopolyBattleResult } from './ui/WndMonopolyBattleResult';
import { WndMonopolyBlockUpgrade } from './ui/WndMonopolyBlockUpgrade';
import { WndMonopolyBuffShow } from './ui/WndMonopolyBuffShow';
import { WndMonopolyDailyTask } from './ui/WndMonopolyDailyTask';
import { WndMonopolyDeviceDetail } from './ui/WndMonopolyDeviceDetail';
import { WndMonopolyFundRank } from './ui/WndMonopolyFundRank';
import { WndMonopolyHappyFund } from './ui/WndMonopolyHappyFund';
import { WndMonopolyHuntResult } from './ui/WndMonopolyHuntResult';
import { WndMonopolyHuntTreasure } from './ui/WndMonopolyHuntTreasure';
import { WndMonopolyLog } from './ui/WndMonopolyLog';
import { WndMonopolyPassport } from './ui/WndMonopolyPassport';
import { WndMonopolyPassportBuy } from './ui/WndMonopolyPassportBuy';
import { WndMonopolyRandomEvent } from './ui/WndMonopolyRandomEvent';
import { WndMonopolyReadyLevelUp } from './ui/WndMonopolyReadyLevelUp';
import { WndMonopolyReceiveTenant } from './ui/WndMonopolyReceiveTenant';
import { WndMonopolyRoadToRich } from './ui/WndMonopolyRoadToRich';
import { E_BoardPicture, E_BoardTrans, E_Rain, WndMonopolyTrans } from './ui/WndMonopolyTrans';
import { WndMonopolyUpgradeInfo } from './ui/WndMonopolyUpgradeInfo';
import { WndMonopolyWorldView } from './ui/WndMonopolyWorldView';

const { MiniWorld, MiniWorldDailyTask, MiniWorldLimitTask } = E_GameFeature;
const NAMES = ['星际第一武馆的糖醋排骨哥', '夜猫子教练', '月亮不营业', '沙袋杀手', '橘子汽水', '胖虎', '晚风', '豆浆油条'];
/**
 * The index ties all fields together: number 3 is p3 with avatar 1004, frame 2 and a power of 5200
 * + 2700 = 7900. The tenant in prepare repeats p1 and rival repeats p0, so the order of the names
 * matters.
 */
const people = NAMES.map((nickname, i) => ({
  playerId: `p${i}`,
  nickname,
  avatar: 1001 + i,
  avatarFrame: 1 + (i % 2),
  title: 1,
  power: 5200 + 900 * i,
}));

/** A player who has played for some days, on a board of his choice. */
function prepare(level = 1, more: Record<string, unknown> = {}): SMGChess {
  const { sdPlayer } = MyServer;
  const now = ITimer.getServerTime();
  // Without the log of the expansion and the unlocked features the board would count as not yet
  // reached.
  sdPlayer.overviewMgr.putExpansionLog(E_ExtendBuilding.MiniWorld, now);
  for (const feature of [MiniWorld, MiniWorldDailyTask, MiniWorldLimitTask]) sdPlayer.guideMgr.putFeatureUnlockLog(feature, now);
  // The entries of more come last and replace whole blocks, not single fields. A sample that
  // passes its own normalWorld has to name everything it needs there, for the tenant and the
  // events below are not merged in.
  sdPlayer.miniWorldMgr.parse({
    level,
    shieldCount: 1,
    isRolledDice: true,
    isRunedCircle: true,
    recvLevelRewardLog: level > 1 ? { 1: now } : {},
    normalWorld: {
      worldId: level,
      pos: 2,
      multiple: 3,
      tenantPlayer: { 4: { playerId: 'p1', nickname: NAMES[1], avatar: 1002, avatarFrame: 1, title: 1 } },
      limitEvent: { 9: { id: 9, endTime: now + 10 * E_Timer.Minute }, 8: { id: 8, endTime: now + 25 * E_Timer.Minute } },
    },
    streetWorld: { pos: 3, multiple: 3 },
    dailyTask: {
      dailyTask: { 1: { taskId: 10, value: 5 }, 2: { taskId: 21, value: 1 }, 3: { taskId: 30 } },
      taskIntegral: 130,
      recvIntegralLog: { 1: now },
    },
    limitActivity: { activityId: 1, activityIntegral: 90, endTime: now + 5 * E_Timer.Day, passportFreeRewardLog: { 101: true } },
    ...more,
  });
  // The mini game has been running for a day and goes on for six more.
  const type = E_ServerActivityType.MiniWorldMiniGame;
  sdPlayer.activityMgr.putActivityInfo(
    type,
    Activity.create({ type, seq: 3, startTime: now - E_Timer.Day, endTime: now + 6 * E_Timer.Day }),
  );
  // Falls by 17 from place to place, from 190 down to 71 for the eighth.
  const scores = people.map((_, i) => 190 - 17 * i);
  // The challenge is answered by a function, so the opponent is built from the player as he is
  // when the request comes; the others are fixed here.
  answerWith({
    'mini_world/MWMiniGameInfo': { totalReward: 1_280_500 },
    'mini_world/MWUpdateTenant': {},
    'mini_world/MWPVPChallenge': () => ({ hasDefend: true, opponent: rival().stringify(false), otherPlayer: people }),
    'rank/GetRankList': sampleRanks(scores, 4),
  });
  // Clears what an earlier sample left behind. The settings below must follow init, as they are
  // written to the same object.
  MGWorld.destroy();
  MonopolyCommonParam.init();
  MonopolyCommonParam.endFirstEnter();
  // Equal to the activityId above, so the board takes this cycle as explained and does not open
  // that window by itself.
  explainedCycle.value = 1;
  MonopolyCommonParam.multiple = 3;
  // A loose piece that stands on no board, with the same multiple as the worlds above.
  return assign(SMGChess.create(), { multiple: 3 });
}

function rival(): Player {
  // A copy of the current player under another id, so it must be made after prepare. The id comes
  // after the spread, or the copied one would win.
  const player = Player.create({ ...(MyServer.sdPlayer.stringify(false) ?? {}), playerId: 'p0' });
  player.playerInfo.nickname = NAMES[0];
  player.playerInfo.headIcon = 1001;
  return player;
}

/** All devices of the halls up to this one. */
function furnish(hall: number, missing = 0): void {
  const now = ITimer.getServerTime();
  const { business } = MyServer.sdPlayer;
  for (let id = 1; id <= hall; id++) {
    // A venue that exists is kept and completed; the devices it has already are not replaced.
    const venue = business.getVenue(id) ?? Venue.create({ id });
    venue.unlockTime = now;
    for (const device of CDDevice.dataMap.getValues().filter(({ venueId }) => venueId === id))
      if (!venue.getDevice(device.id)) venue.putDevice(device.id, Device.create({ id: device.id, unlockTime: { 1: now } }));
    business.putVenue(id, venue);
  }
  const last = business.getVenue(hall);
  // Takes the first devices out of the last hall: furnish(5, 3) leaves halls 1 to 4 full and three
  // gaps in hall 5. With 0 the slice is empty and nothing is removed. slice also copies the keys,
  // so removing does not disturb the loop.
  for (const id of (last?.getDeviceKeys() ?? []).slice(0, missing)) last?.removeDevice(id, true);
}

const coins = (amount: number): GameReward => GameReward.create({ res: { [E_ResId.Coin]: amount } });
/**
 * The index points at 45,000, the amount that both hunt samples hand over as coins.
 */
const hunt = { player: people[2], rewardArr: [45_000, 22_500, 7_500], rewardIndex: 0 };

for (const [name, level] of Object.entries({ 'first hall': 1, 'third hall': 3, 'last hall': 5 }))
  sample(`board/${name}`, () => {
    // The level is also the id of the board on which the player stands.
    prepare(level);
    MonopolyMain.open();
  });
sample('board/street', () => {
  prepare(1, { isInStreet: true });
  // prepare has destroyed the world, so it is built again before the street opens.
  MGWorld.create();
  MonopolyStreetMain.open();
});
sample('board/jail', () => {
  // Replaces the whole block, so this board has neither a tenant nor running events, but a pending
  // stay in jail on cell 16.
  prepare(2, { normalWorld: { worldId: 2, pos: 16, action: E_MiniWorldAction.Prison } });
  MonopolyMain.open();
});
sample('board/new devices', () => {
  prepare();
  // Forgets the known levels of the areas, before the board opens.
  MonopolyCommonParam.deviceAreaLevelMap.clear();
  // The devices come 900 ms after the board has been opened. They are all added first and
  // announced with one event, so both areas are there when it is handled.
  ITimer.once(900, MonopolyMain.open(), () => {
    for (const areaId of [11, 12]) for (const id of CDDeviceArea.getData(areaId)?.param ?? []) MonopolyCommonParam.addUnlockDeviceMap(id);
    IAsync.dispatch(E_AsyncEvent.ShowUnlockDevice);
  });
});
sample('board/about to rise', () => {
  // prepare marks the dice as rolled, without which a board at level 1 does not rise. Halls 1 and
  // 2 are then filled while the player is still at level 1.
  prepare();
  furnish(2);
  MyServer.sdPlayer.putProperty(E_PlayerPropertyId.Popularity, 10);
  MonopolyMain.open();
});

// prepare runs while the arguments are gathered, thus before the window opens.
sample('board/random event', () => WndMonopolyRandomEvent.open(1, prepare(), coins(4500)));
sample('board/random event without reward', () => WndMonopolyRandomEvent.open(5, prepare()));
for (const id of [7, 10])
  sample(`board/buff ${id}`, () => {
    prepare();
    WndMonopolyBuffShow.open(MiniWorldEvent.create({ id, endTime: ITimer.getServerTime() + 12 * E_Timer.Minute }));
  });
sample('board/rent', () => {
  // Key 4 is the cell for which prepare has entered a tenant.
  const chess = prepare();
  WndMonopolyReceiveTenant.open(chess, MyServer.sdPlayer.miniWorldMgr.normalWorld.getTenantPlayer(4), 12_300);
});
sample('board/on the way', () => {
  prepare();
  // The empty callback opens nothing, so the curtain can be looked at alone.
  WndMonopolyTrans.open(() => {}, E_BoardTrans.Street, E_Rain.Street);
});
sample('board/raid ahead', () => {
  prepare();
  WndMonopolyTrans.open(() => {}, E_BoardTrans.Event, E_BoardPicture.Raid);
});
sample('board/hunt', () => WndMonopolyHuntTreasure.open(hunt, coins(45_000), prepare()));
sample('board/hunt result', () => {
  prepare();
  WndMonopolyHuntResult.open(hunt, coins(45_000));
});
sample('board/raid', () => WndMonopolyBattleMain.open(prepare()));
sample('board/raid fought', () => {
  prepare();
  // Both callbacks are empty: no result window follows the fight.
  WndMonopolyBattle.open(
    rival(),
    true,
    () => {},
    () => {},
  );
});
for (const isWin of [true, false])
  sample(`board/raid ${isWin ? 'won' : 'lost'}`, () => {
    prepare();
    // The two arrays belong together by index: 12,300 of the resource at the same place. The
    // reward is the same for a win and a loss.
    WndMonopolyBattleResult.open(null, rival(), isWin, { res: { idArr: [E_ResId.Coin], numArr: [12_300] } });
  });

sample('board/level needs', () => {
  prepare(2);
  WndMonopolyReadyLevelUp.open(2);
});
sample('board/level reached', () => {
  prepare(2);
  WndMonopolyUpgradeInfo.open(2);
});
sample('board/cells raised', () => {
  prepare();
  // The levels of both areas are entered first, then the window is opened for the same two ids.
  MonopolyCommonParam.deviceAreaLevelMap.put(11, 4);
  MonopolyCommonParam.deviceAreaLevelMap.put(12, 1);
  WndMonopolyBlockUpgrade.open([11, 12]);
});
sample('board/device', () => {
  prepare();
  // Takes the third device of the table instead of a fixed id, so it works with any table of at
  // least three rows.
  WndMonopolyDeviceDetail.open(CDDevice.dataMap.getKeys()[2], 2, false);
});
sample('board/world view', () => {
  prepare(2);
  WndMonopolyWorldView.open();
});
sample('board/world view of the last board', () => {
  // The id of the last board serves as the level. Its hall lacks three devices.
  prepare(E_MGChessboardType.TherapyRoom_Chessboard);
  furnish(5, 3);
  WndMonopolyWorldView.open();
});
sample('board/level rewards', () => {
  prepare(3);
  const view = WndMonopolyWorldView.open();
  // The rewards are shown 300 ms after the view has been opened, on a timer that belongs to the
  // view.
  ITimer.once(300, view, () => view.showRewards());
});

sample('board/daily tasks', () => {
  prepare();
  WndMonopolyDailyTask.open();
});
sample('board/passport', () => {
  prepare();
  WndMonopolyPassport.open();
});
sample('board/passport offer', () => {
  prepare();
  WndMonopolyPassportBuy.open();
});
sample('board/road to riches', () => {
  prepare();
  WndMonopolyRoadToRich.open(3);
});
sample('board/fund', () => {
  prepare();
  // The total is the same as in the canned answer of prepare, so a later request does not change
  // the number. The next sample differs in the first argument alone.
  WndMonopolyHappyFund.open(false, { totalReward: 1_280_500 });
});
sample('board/fund share', () => {
  prepare();
  WndMonopolyHappyFund.open(true, { totalReward: 1_280_500 });
});
sample('board/fund ranking', () => {
  prepare();
  WndMonopolyFundRank.open(ITimer.getServerTime() + 3 * E_Timer.Day, 3);
});
sample('board/log', () => {
  prepare();
  const now = ITimer.getServerTime();
  const { Rent, TreasureHunt, PVP } = E_MiniWorldAction;
  // The second value becomes actionParam and tells the two PVP entries apart; for the first two
  // acts it stays undefined.
  const acts = [[Rent], [TreasureHunt], [PVP, 1], [PVP, 0]];
  WndMonopolyLog.open(
    acts.map(([action, actionParam], i) => ({
      createTime: now - i * 7 * E_Timer.Hour,
      playerInfo: people[i],
      action,
      actionParam,
      resNumArr: [1500 * (i + 1)],
    })),
  );
});
