// The two royales, with a server that has only a few things to say.
import { IAsync } from '../../../api/event/IAsync';
import { Button } from '../../../api/nodes/button/Button';
import type { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { until } from '../../../api/timer/until';
import { assign } from '../../../api/utils/assign';
import { CDBattleKingLevel, CDHeroBase } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Activity, type BattleRecordParam } from '../../../data/struct';
import type { SBDWorld } from '../../../data/struct_battle';
import { sample } from '../../../samples';
import { sampleRanks } from '../../../samples/ranks';
import { answerWith } from '../../../samples/server';
import { E_BDWorldEvent, E_MapPropType, E_ResId } from '../../../shared/enums';
import { samplePeople } from '../../friend/samples';
import { untrained } from '../arena/samples';
import { type MatchPlayer, ShowBattleKingUtils } from '../battle_king/ShowBattleKingUtils';
import { WndBattleKingBattle } from '../battle_king/WndBattleKingBattle';
import { WndBattleKingHistory } from '../battle_king/WndBattleKingHistory';
import { WndBattleKingLevelUp } from '../battle_king/WndBattleKingLevelUp';
import { WndBattleKingMain } from '../battle_king/WndBattleKingMain';
import { WndBattleKingPlayInfo } from '../battle_king/WndBattleKingPlayInfo';
import { WndBattleKingRank } from '../battle_king/WndBattleKingRank';
import { WndBattleKingRewardInfo } from '../battle_king/WndBattleKingRewardInfo';
import { BDMapProp } from '../data/map/BDMapProp';
import { hit } from '../data/utils/effects';
import '../feature';
import { launchParam } from '../modes/launch';
import {
  Event_MyTimeExtreme_GameOver,
  Event_MyTimeExtreme_PlayerInfoUpdate,
  Event_MyTimeExtreme_ReceiveUseItem,
  Event_MyTimeExtreme_StartBattle,
} from '../time_extreme/roomEvents';
import { ShowTimeExtremeUtils } from '../time_extreme/ShowTimeExtremeUtils';
import { WndTimeExtremeBattle } from '../time_extreme/WndTimeExtremeBattle';
import { WndTimeExtremeHistory } from '../time_extreme/WndTimeExtremeHistory';
import { WndTimeExtremeLevelUp } from '../time_extreme/WndTimeExtremeLevelUp';
import { WndTimeExtremeMain } from '../time_extreme/WndTimeExtremeMain';
import { WndTimeExtremePlayInfo } from '../time_extreme/WndTimeExtremePlayInfo';
import { WndTimeExtremeRank } from '../time_extreme/WndTimeExtremeRank';
import { WndTimeExtremeRewardInfo } from '../time_extreme/WndTimeExtremeRewardInfo';
import type { RoyaleBattleWindow } from './RoyaleBattleWindow';
import type { RoyaleMainWindow } from './RoyaleMainWindow';

const SCORE = 560;
/**
 * Its score is SCORE plus the change, 560 + 100 = 660; the three numbers should be altered
 * together.
 */
const OUTCOME = { rank: 1, score: 660, scoreChange: 100, reward: { res: { idArr: [E_ResId.ArenaCoin], numArr: [100] } } };
/**
 * Spread into every sample hero and weapon.
 */
const grade = { level: 10, startLevel: 5, subStartLevel: 0 };

/** The player himself comes first. */
function players(count: number): MatchPlayer[] {
  const { playerId: ownId, playerInfo, weaponMgr } = MyServer.sdPlayer;
  const heroes = CDHeroBase.dataMap.getKeys();
  return samplePeople(count).map((person, i) => {
    // The first person takes the real player's id, by which the waiting room tells his plate from
    // the others.
    const playerId = i ? person.playerId : ownId;
    // `||` also replaces an empty nickname, which `??` would keep.
    const nickname = i ? person.nickname || '晚风' : playerInfo.nickname;
    // Three heroes for each person without overlap: person 1 gets the keys at 3, 4 and 5. Once the
    // table runs out, later people have fewer or none.
    const lineup = heroes.slice(3 * i, 3 * i + 3).map((heroId) => ({ heroId, ...grade }));
    // The order matters: the fields below override those of `person`, and untrained() comes last
    // and overrides both.
    return {
      ...person,
      playerId,
      nickname,
      lineup,
      heroArr: lineup,
      weapon: { weaponId: weaponMgr.useWeaponId, ...grade },
      info: { playerId, nickName: nickname, avatar: person.avatar ?? 1 },
      ...untrained(),
    };
  });
}

/** A player in the middle of both seasons. */
function inSeason(open: () => unknown): () => void {
  // The work waits until the sample is opened, so the times count from that moment and the
  // player's data is read then.
  return () => {
    const { activityMgr, pvpMgr, heroMgr } = MyServer.sdPlayer;
    const now = ITimer.getServerTime();
    // Far enough ahead that the season does not end while a sample is being looked at.
    const endTime = now + 3.5 * E_Timer.Day;
    // Falls by 40 from 760 to 400; the sixth value is SCORE itself.
    const scores = Array.from({ length: 10 }, (_, i) => SCORE + 40 * (5 - i));
    const { rankList, myRank } = sampleRanks(scores, 6);
    for (const mode of [ShowBattleKingUtils, ShowTimeExtremeUtils]) {
      // Comes before the lines below, so that nothing init() sets can replace the sample values.
      mode.init();
      // A copy for each mode: a change to one standing must not show up in the other.
      mode.myRank = { ...myRank };
      activityMgr.putActivityInfo(mode.season, Activity.create({ type: mode.season, seq: 3, endTime, settlementTime: endTime }));
    }
    // Both modes get the same heroes in the same seats, counted from 0. A player with fewer than
    // five leaves the other seats as they were.
    for (const [seat, heroId] of heroMgr.getHeroKeys().slice(0, 5).entries()) {
      pvpMgr.putPvpBattleKingHero(seat, heroId);
      pvpMgr.putPvpChickenHero(seat, heroId);
    }
    // The best score lies above the present SCORE of 560, and the reward with id 1 is marked in
    // the next line.
    pvpMgr.pvpBattleKingMaxScore = 820;
    pvpMgr.putPvpBattleKingScoreReward(1, true);
    // Games from good to bad, an hour apart: the newest has rank 1, 4 kills, +30 and 850 points,
    // the fifth has rank 5, no kills, -18 and 170 points. Gains and losses both appear.
    const logList = players(5).map(({ lineup }, i) => ({
      createTime: now - i * E_Timer.Hour,
      rank: i + 1,
      killCount: 4 - i,
      lineup,
      heroArr: lineup,
      scoreChange: 30 - 12 * i,
      score: 850 - 170 * i,
    }));
    // Must be set before open(), because the main and the rank window ask for the ranking in
    // init().
    answerWith({
      'rank/GetRankList': { myRank, rankList },
      'pvp_battle_king/BattleKingGetLog': { logList },
      'pvp_battle_king/BattleKingGameResult': OUTCOME,
      'chicken/ChickenGetLog': { logList },
    });
    ShowBattleKingUtils.opponentList = players(5);
    // The waiting clock thus starts at about seven seconds instead of zero.
    ShowBattleKingUtils.startMatchTime = now - 7000;
    // Set before the loop below, which goes through the players of the room.
    ShowTimeExtremeUtils.roomData = { players: players(10), startMatchTime: now - 7000 };
    for (const [i, { playerId }] of ShowTimeExtremeUtils.players.entries())
      ShowTimeExtremeUtils.playerInfo.put(playerId, { hp: 100 - 11 * i, maxHp: 100, isDie: i === 9 });
    // Last, when the season, line-up, answers and rooms are ready for the window to read.
    open();
  };
}

async function wait(wnd: RoyaleMainWindow): Promise<void> {
  // setReady() needs the nodes of the prefab and the room that is built on them.
  await until(wnd, () => wnd.prefabUINodeLoaded);
  // Goes straight to the waiting room, past start(), so neither tickets nor a search for opponents
  // come into it.
  wnd.setReady(true);
}

async function press(wnd: PrefabUIWnd, name: string): Promise<void> {
  // The button does not exist before the prefab is loaded.
  await until(wnd, () => wnd.prefabUINodeLoaded);
  Button.click(wnd.need(name));
}

async function fight(
  open: (param: BattleRecordParam) => RoyaleBattleWindow,
  place: object,
  act: (world: SBDWorld) => unknown,
): Promise<void> {
  // The line-up of one mode serves both, as inSeason gave them the same heroes. `place` is spread
  // last and may override the boss level.
  const wnd = open(launchParam(ShowBattleKingUtils.lineup, { bossLevel: 1, ...place }));
  // The start must not be announced before the battle window is loaded and on top.
  await until(wnd, () => wnd.prefabUINode && WndMgr.isInTop(wnd));
  IAsync.dispatch(Event_MyTimeExtreme_StartBattle);
  // Waits until the battle's clock runs, so that `act` meets a world that has really begun.
  await until(wnd, () => wnd.battleLayer.world.gameTime > 0);
  act(wnd.battleLayer.world);
}

/** The player has felled so many, and the circle is close. */
const fightKing = (kills: number): Promise<void> =>
  fight(
    (param) => WndBattleKingBattle.open(param),
    { chapterId: 301, battleMapId: 1009 },
    (world) => {
      // Takes the first of the camp players as the player himself; the rest are targets.
      const [own, ...opponents] = world.getCampPlayerValues();
      const glove = BDMapProp.create(world, E_MapPropType.BoxingGlove);
      // create() may yield nothing, and the battle then goes on without the glove.
      if (glove) BDMapProp.pickUp(own, glove);
      // Ten times the full health, so that a reduction of the damage still leaves a deadly blow.
      // With kills = 2 the first two opponents are hit.
      for (const one of opponents.slice(0, kills)) hit(own, one, 10 * one.living.maxHpV, { type: 0, id: 0 });
      // Needs at least four opponents. With two kills the fourth has not been hit and is moved to
      // a known spot.
      assign(opponents[3], { x: 200, y: -420 });
      assign(world.playType.poisonZone, { curRadius: 680 });
    },
  );

const fightRoyale = (act: (world: SBDWorld) => unknown): Promise<void> =>
  fight((param) => WndTimeExtremeBattle.open(param), { chapterId: 1, battleMapId: 1016 }, act);

/**
 * The names beginning with "king" open the battle king, those with "online" the time extreme. The
 * value is called when the sample is opened, after inSeason has prepared the data.
 */
const SAMPLES: Record<string, () => unknown> = {
  'king main': () => WndBattleKingMain.open(),
  'king room': () => wait(WndBattleKingMain.open()),
  'king battle': () => fightKing(2),
  'king result': () => fightKing(4),
  'king rank': () => WndBattleKingRank.open(),
  'king history': () => WndBattleKingHistory.open(),
  'king cups': () => WndBattleKingRewardInfo.open(),
  'king season': () => press(WndBattleKingRewardInfo.open(), 'tab_2'),
  'king rules': () => WndBattleKingPlayInfo.open(),
  'king promotion': () => WndBattleKingLevelUp.open(CDBattleKingLevel.getData(3)),
  'online main': () => WndTimeExtremeMain.open(),
  'online room': () => wait(WndTimeExtremeMain.open()),
  'online battle': () =>
    fightRoyale((world) => {
      // In the order of the room, so ids[9] is the player whom inSeason marked as dead.
      const ids = ShowTimeExtremeUtils.players.map(({ playerId }) => playerId);
      IAsync.dispatch(Event_MyTimeExtreme_PlayerInfoUpdate, ids[9]);
      IAsync.dispatch(Event_MyTimeExtreme_ReceiveUseItem, E_MapPropType.ImprisoningShackles, ids[3], ids.slice(0, 2));
      world.dispatch(E_BDWorldEvent.SelectSkill);
    }),
  'online mist': () =>
    fightRoyale(() =>
      IAsync.dispatch(Event_MyTimeExtreme_ReceiveUseItem, E_MapPropType.ShadowMist, '迟到的人', [MyServer.sdPlayer.playerId]),
    ),
  'online result': () =>
    fightRoyale(() => {
      // A copy, since OUTCOME is also the answer for the battle king. It has to be in place before
      // the end of the game is announced in the next line.
      ShowTimeExtremeUtils.outcome = { ...OUTCOME, rank: 6, scoreChange: 35 };
      IAsync.dispatch(Event_MyTimeExtreme_GameOver);
    }),
  'online rank': () => WndTimeExtremeRank.open(),
  'online history': () => WndTimeExtremeHistory.open(),
  'online places': () => WndTimeExtremeRewardInfo.open(),
  'online stars': () => {
    // Done before the window opens, so that it finds the new score when it is built.
    ShowTimeExtremeUtils.resetRankLevel(800);
    press(WndTimeExtremeRewardInfo.open(), 'tab_2');
  },
  'online props': () => press(WndTimeExtremePlayInfo.open(), 'tab_2'),
  'online promotion': () => WndTimeExtremeLevelUp.open(),
};
// Importing the module registers the samples, each under its name with "royale/" in front.
// inSeason wraps every one, so opening a sample sets the season up afresh.
for (const [name, open] of Object.entries(SAMPLES)) sample(`royale/${name}`, inSeason(open));
