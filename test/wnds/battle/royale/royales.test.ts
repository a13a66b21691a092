/*
 * Plays two battle modes from their main windows to the result against a server in the same
 * process: one against opponents in the player's own world, the other in a room reached over a
 * socket. The small helpers find, await and tap nodes, and play() and giveUp() join them into the
 * usual way in and out. The tests also reach behind the screen, into the server's storage,
 * refusals and open lines, to set scores or cause failures. One sign-in serves them all, so what
 * beforeEach does not reset, such as stored scores and loaded standings, carries over from test to
 * test.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { ISync } from '../../../../src/api/event/ISync';
import { createWsClient } from '../../../../src/api/net/WsClient';
import { Button } from '../../../../src/api/nodes/button/Button';
import { NodeUtils } from '../../../../src/api/nodes/utils/NodeUtils';
import type { WndClass } from '../../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../../src/api/utils/assign';
import { MyServer } from '../../../../src/data/MyServer';
import type { PlayerActor, SBDWorld } from '../../../../src/data/struct_battle';
import { RichText, type SceneNode, TextLabel } from '../../../../src/engine';
import { settle } from '../../../../src/engine/platform/settle';
import { startHeadless } from '../../../../src/engine/testing';
import { serviceProto_roomServer } from '../../../../src/shared/protocols/serviceProto_roomServer';
import { WndBattleKingHistory } from '../../../../src/wnds/battle/battle_king/WndBattleKingHistory';
import { NEW_GUIDE_CLICK_EVENT } from '../../../../src/wnds/new_guide/guideEvents';
import '../../../../src/features';
import '../../../../src/game/GameInterface';
import { standingOf } from '../../../../server/standings';
import type { PrefabUIWnd } from '../../../../src/api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../../src/api/nodes/wnd/SuspendTip';
import {
  E_BattleSkillType,
  E_BDWorldEvent,
  E_GameFeature,
  E_MapPropType,
  E_MsgCode,
  E_ResId,
  E_ServerActivityType,
} from '../../../../src/shared/enums';
import { fillLength } from '../../../../src/wnds/battle/battle_king/cupPage';
import { ShowBattleKingUtils } from '../../../../src/wnds/battle/battle_king/ShowBattleKingUtils';
import { WndBattleKingBattle } from '../../../../src/wnds/battle/battle_king/WndBattleKingBattle';
import { WndBattleKingLevelUp } from '../../../../src/wnds/battle/battle_king/WndBattleKingLevelUp';
import { WndBattleKingMain } from '../../../../src/wnds/battle/battle_king/WndBattleKingMain';
import { WndBattleKingResult } from '../../../../src/wnds/battle/battle_king/WndBattleKingResult';
import { WndBattleKingRewardInfo } from '../../../../src/wnds/battle/battle_king/WndBattleKingRewardInfo';
import { BDWorld } from '../../../../src/wnds/battle/data/BDWorld';
import { BDMapProp } from '../../../../src/wnds/battle/data/map/BDMapProp';
import { hit } from '../../../../src/wnds/battle/data/utils/effects';
import type { RoyaleBattleWindow } from '../../../../src/wnds/battle/royale/RoyaleBattleWindow';
import { ShowTimeExtremeUtils } from '../../../../src/wnds/battle/time_extreme/ShowTimeExtremeUtils';
import { WndTimeExtremeBattle } from '../../../../src/wnds/battle/time_extreme/WndTimeExtremeBattle';
import { WndTimeExtremeLevelUp } from '../../../../src/wnds/battle/time_extreme/WndTimeExtremeLevelUp';
import { WndTimeExtremeMain } from '../../../../src/wnds/battle/time_extreme/WndTimeExtremeMain';
import { WndTimeExtremeResult } from '../../../../src/wnds/battle/time_extreme/WndTimeExtremeResult';
import { WndBattleEntrance } from '../../../../src/wnds/campaign/WndBattleEntrance';
import { WndConfirmDialog } from '../../../../src/wnds/com/WndConfirmDialog';
import { WndTrans } from '../../../../src/wnds/com/WndTrans';
import { GuideMain } from '../../../../src/wnds/new_guide/GuideMain';
import { signInRich } from '../../../support/richPlayer';
import { openWindow } from '../../../support/screens';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { server, role, give } = await signInRich(t);
/**
 * The spy lets the calls through, so tips still appear while said() can read their words.
 */
const toasts = vi.spyOn(SuspendTip, 'add');
const { storage } = server.roles.all[0];
const { refusals } = server.trouble;
const { BattleKingMatch, ChickenPVPMatch } = E_ResId;
GuideMain.GUIDE_ENABLE = false;
// A new day brings the seasons.
role.playerInfo.loginTime = 0;
// The request must follow the reset of loginTime, and the 100 ms after it let the answer arrive
// before the first test.
MyServer.wsClient?.callApi('player/ScheduledUpdate', {});
await t.run(100);

// Open windows, refusals and recorded tips would otherwise leak into the next test. Five tickets
// at the start explain the later numbers: 4 after a game has begun, 5 when none has. Scores are
// not reset here, so a test that depends on one sets it.
beforeEach(async () => {
  WndMgr.clear();
  refusals.clear();
  toasts.mockClear();
  await give((player) => {
    for (const feature of [E_GameFeature.BattleKing, E_GameFeature.TimeExtreme]) player.guideMgr.putFeatureUnlockLog(feature, 1);
    for (const ticket of [BattleKingMatch, ChickenPVPMatch]) player.putRes(ticket, 5);
  });
});

type Screen = WndClass<PrefabUIWnd> | WndClass<RoyaleBattleWindow>;
const isOpen = (wnd: Screen): boolean => WndMgr.isWindowsInStack(wnd);
/**
 * The cast hides that there is no layout while the window is closed or still loading. Callers go
 * through shown() first, which tests for exactly that.
 */
const layoutOf = (wnd: Screen): SceneNode => WndMgr.getWindowsByClass(wnd as WndClass<PrefabUIWnd>)?.prefabUINode as SceneNode;
const node = (wnd: Screen, name: string): SceneNode => NodeUtils.need(layoutOf(wnd), name);
const text = (wnd: Screen, name: string): string | undefined => node(wnd, name).get(TextLabel)?.text;
/**
 * Gives the first argument of each tip since the last clearing, oldest first.
 */
const said = (): unknown[] => toasts.mock.calls.map(([words]) => words);

/**
 * A layout alone is not enough, because the transition window may still cover it. The 400 ms
 * afterwards give the window time to settle before it is read or tapped.
 */
async function shown(wnd: Screen, ms = 20_000): Promise<void> {
  await t.until(() => !!layoutOf(wnd) && !WndMgr.isWindowsInStack(WndTrans), ms);
  await t.run(400);
}

/**
 * Waits for the window by itself, so callers can chain presses across windows without calling
 * shown() in between.
 */
async function press(wnd: Screen, name: string): Promise<void> {
  await shown(wnd);
  t.tap(node(wnd, name));
}

/** From the main window into the running battle. */
async function play(main: Screen, battle: WndClass<RoyaleBattleWindow>): Promise<{ world: SBDWorld; own: PlayerActor }> {
  await press(main, 'btn_tiaozhan');
  await shown(battle);
  const { world } = openWindow(battle).battleLayer;
  // The battle window can be open while the game stands still, as in a room that waits for a
  // second player. A running gameTime shows that it has really begun.
  await t.until(() => world.gameTime > 0, 3000);
  return { world, own: world.ctrlPlayer as PlayerActor };
}

async function giveUp(battle: Screen): Promise<void> {
  await press(battle, 'btn_back');
  await press(WndConfirmDialog, 'btn_confirm');
}

/**
 * A hundred times the full health fells the target in one blow, whatever it has left. The kill is
 * credited to the one who strikes, which the results count.
 */
const fell = (by: PlayerActor, target: PlayerActor): void =>
  hit(by, target, 100 * target.living.maxHpV, { type: E_BattleSkillType.MapProp, id: 0 });
/**
 * Writes straight into the server's record and replaces it whole, so past games in it are gone
 * too. A record without seq keeps its score, unlike the one with seq -1 in the test of the new
 * season.
 */
const setScore = (type: E_ServerActivityType, score: number): void => {
  storage[`royale_${type}`] = JSON.stringify({ score });
};

describe('the battle king', { timeout: 90_000 }, () => {
  test('from the hall to a win: ticket, cups, a promotion that waits for the player, and the reward for the cups', async () => {
    // With the 100 cups for a win, 450 becomes 550 and crosses the 500 at which the next level
    // begins.
    setScore(E_ServerActivityType.BattleKing, 450);
    WndBattleEntrance.open();
    await shown(WndBattleEntrance);
    expect(ShowBattleKingUtils.score).toBe(450);
    Button.click(node(WndBattleEntrance, 'btn_battle_king'));
    const { world, own } = await play(WndBattleKingMain, WndBattleKingBattle);
    // Five players stand in this one world and none in the map of others, and the ticket is
    // already taken when the battle runs.
    expect([world.campPlayer.size(), BDWorld.otherPlayerMap.size(), role.getRes(BattleKingMatch)]).toEqual([5, 0, 4]);

    const coins = role.getRes(E_ResId.ArenaCoin);
    // The own player comes first in the list, so slice(1) leaves the four opponents.
    for (const other of world.getCampPlayerValues().slice(1)) fell(own, other);
    await shown(WndBattleKingResult);
    const words = ['rank_word', 'info_word', 'score_word'].map((name) => text(WndBattleKingResult, name));
    expect(words).toEqual(['第1名', '击败4人', '杯数 550（+100）']);
    // The coins are read from the server's player, which shows that they are booked while the
    // result is still open. The promotion has to wait until that window is confirmed.
    expect([MyServer.sdPlayer.getRes(E_ResId.ArenaCoin) - coins, isOpen(WndBattleKingLevelUp)]).toEqual([50, false]);
    // Reports the same game a second time under the same logId. The answer must repeat the score
    // of 550 without adding another 50 coins.
    const again = MyServer.wsClient?.callApi('pvp_battle_king/BattleKingGameResult', {
      logId: ShowBattleKingUtils.roomLogId,
      rank: 1,
      killCount: 4,
    });
    await t.run(100);
    expect([(await again)?.res?.score, role.getRes(E_ResId.ArenaCoin) - coins]).toEqual([550, 50]);

    await press(WndBattleKingResult, 'btn_confirm');
    await shown(WndBattleKingLevelUp);
    expect(text(WndBattleKingLevelUp, 'next_level/score_range')).toBe('500~1000');
    // Nothing is tapped here: the window has to close by itself within five seconds.
    await t.until(() => !isOpen(WndBattleKingLevelUp), 5000);
    await press(WndBattleKingMain, 'btn_reward');
    await shown(WndBattleKingRewardInfo);
    // Inactive children are passed over, so the tap lands on a cell that the player can see.
    const [first] = node(WndBattleKingRewardInfo, 'content/reward_list/cells').children.filter(({ active }) => active);
    t.tap(first);
    await t.run(200);
    expect([role.pvpMgr.getPvpBattleKingScoreReward(1), NodeUtils.need(first, 'complete').active]).toEqual([true, true]);
  });

  test('who gives up takes the place of the next to fall; a lower level is not celebrated', async () => {
    // 500 is the lowest score of its level, so the loss of 5 cups leads into the level below.
    setScore(E_ServerActivityType.BattleKing, 500);
    WndBattleKingMain.open();
    const { world, own } = await play(WndBattleKingMain, WndBattleKingBattle);
    // One opponent falls first and takes the fifth place, which leaves the fourth for the player
    // who then gives up.
    fell(own, world.getCampPlayerValues()[1]);
    await giveUp(WndBattleKingBattle);
    await shown(WndBattleKingResult);
    expect([text(WndBattleKingResult, 'rank_word'), ShowBattleKingUtils.score]).toEqual(['第4名', 495]);
    await press(WndBattleKingResult, 'btn_confirm');
    // Leaves enough time for a celebration to open, so that its absence means something.
    await t.run(3000);
    expect(isOpen(WndBattleKingLevelUp)).toBe(false);
    await press(WndBattleKingMain, 'btn_history');
    await shown(WndBattleKingHistory);
    const words = ['rank_level_word', 'kill_word', 'score_update_word_del'].map((name) =>
      text(WndBattleKingHistory, `scroll_view_root/${name}`),
    );
    expect(words).toEqual(['4', '击败1人', '-5']);
  });

  test('left to themselves, the opponents fight it out', async () => {
    WndBattleKingMain.open();
    const { world } = await play(WndBattleKingMain, WndBattleKingBattle);
    // Twenty times the speed brings the whole battle to its end within the twelve seconds allowed
    // below.
    world.runSpeed = 20;
    await shown(WndBattleKingResult, 12_000);
    const hurtByOthers = world.playType.poisonZone?.mayBeKill.size();
    // A zero in either place fails: the poison zone must have recorded somebody, and the battle
    // must have reached a finished state.
    expect([hurtByOthers, world.battleCompleteState]).not.toContain(0);
  });

  test('leaving the waiting room starts no game and costs nothing', async () => {
    const told = vi.fn();
    ISync.on(NEW_GUIDE_CLICK_EVENT, WndBattleKingMain.open(), (name) => told(name));
    await press(WndBattleKingMain, 'btn_tiaozhan');
    await t.until(() => ShowBattleKingUtils.opponentList.length === 3, 4000);
    expect(told).toHaveBeenCalledWith('battle_king_start_fight');
    // Two of the four places are filled at this moment, so the player leaves in the middle of the
    // matching.
    expect(node(WndBattleKingMain, 'show_layer').children.map(({ children }) => children.length)).toEqual([1, 1, 0, 0]);
    t.tap(node(WndBattleKingMain, 'btn_back'));
    // Seven seconds would be enough for a forgotten timer to start the battle after all. The
    // ticket must still be there, and no figure may be left in the zone.
    await t.run(7000);
    expect([isOpen(WndBattleKingBattle), role.getRes(BattleKingMatch), node(WndBattleKingMain, 'player_zone').children]).toEqual([
      false,
      5,
      [],
    ]);
  });

  test('without a standing the window closes; one from before will do', async () => {
    // Each request for the standing now fails, yet the first opening succeeds with the one loaded
    // earlier. Once init() has dropped it, the second opening has nothing to show and closes with
    // a tip.
    refusals.set('rank/GetRankList', E_MsgCode.ParamError);
    WndBattleKingMain.open();
    await shown(WndBattleKingMain);
    WndMgr.clear();
    ShowBattleKingUtils.init();
    WndBattleKingMain.open();
    await t.run(2000);
    expect([isOpen(WndBattleKingMain), said().at(-1)]).toEqual([false, '格斗王信息载入失败，请稍后重试！']);
  });

  test('a new season begins without points', async () => {
    // The stored points belong to another season than the running one, so the 5000 must not be
    // carried over.
    storage[`royale_${E_ServerActivityType.BattleKing}`] = JSON.stringify({ seq: -1, score: 5000 });
    ShowBattleKingUtils.reqRank(true);
    await t.run(100);
    expect(ShowBattleKingUtils.score).toBe(0);
  });

  test('the bar of the cups is bent by the places of its rows', () => {
    const stops = [
      { score: 200, at: 100 },
      { score: 800, at: 250 },
    ];
    // Each stretch between two stops is filled in proportion. 100 is half the way to 200 and gives
    // 50; 500 is half the way from 200 to 800 and gives 100 + 75 = 175; 9000 stops at the last
    // place, 250.
    expect([100, 500, 800, 9000].map((score) => fillLength(stops, score))).toEqual([50, 175, 250, 250]);
  });
});

describe('the online royale', { timeout: 90_000 }, () => {
  // Speaks for the room by pushing a message down the first open line, so a game must be connected
  // before it is called.
  const fromRoom = (name: string, message: object): void => [...server.rooms.lines][0].pushMessage(name, message);
  const isReady = (): boolean => !!WndMgr.getWindowsByClass(WndTimeExtremeMain)?.inReady;

  test('items go both ways, a loss is told, and the room pays the place', async () => {
    // The tenth place brings 10 points, and 95 + 10 = 105 is enough for the promotion expected at
    // the end.
    setScore(E_ServerActivityType.PVPChicken, 95);
    WndTimeExtremeMain.open();
    const { world, own } = await play(WndTimeExtremeMain, WndTimeExtremeBattle);
    const { players, playerInfo, wsClient } = ShowTimeExtremeUtils;
    const portraits = node(WndTimeExtremeBattle, 'player_info_zone').children;
    expect([players.length, portraits.length, MyServer.sdPlayer.getRes(ChickenPVPMatch)]).toEqual([10, 10, 4]);

    const heard: unknown[] = [];
    wsClient?.listenMsg('MsgPlayerUseItem', ({ itemId, playerId, targetIdArr }) =>
      heard.push([itemId, playerId, targetIdArr.includes(playerId)]),
    );
    // Laid at the player's own feet, the item is picked up without any steering.
    assign(BDMapProp.create(world, E_MapPropType.ShadowMist), { x: own.x, y: own.y });
    await t.run(1200);
    // One message went out, and its targets do not include the sender. For the same reason no mist
    // appears in his own world.
    expect([heard, world.propMgr.prop10001.size()]).toEqual([[[E_MapPropType.ShadowMist, role.playerId, false]], 0]);

    const props = world.getPropValues().length;
    // The same item now comes from another player and is aimed at this one, together with a supply
    // box.
    for (const itemId of [E_MapPropType.ShadowMist, E_MapPropType.SupplyBoxA])
      fromRoom('MsgPlayerUseItem', { itemId, playerId: players[1].playerId, targetIdArr: [role.playerId] });
    await t.run(400);
    // The mist does not strike at once: it is absent after 400 ms and there after 800 ms. The
    // supply box leaves the number of props as it was.
    expect(world.propMgr.prop10001.size()).toBe(0);
    await t.run(400);
    expect([world.propMgr.prop10001.size(), world.getPropValues().length]).toEqual([1, props]);

    hit(own, own, own.living.maxHpV / 4, { type: E_BattleSkillType.MapProp, id: 0 });
    await t.run(100);
    // The room keeps health as a whole number, so the local value is rounded down before the two
    // are compared.
    expect(playerInfo.get(role.playerId)?.hp).toBe(Math.floor(own.living.hp));
    fell(own, own);
    await shown(WndTimeExtremeResult);
    expect(['rank_word', 'score_word'].map((name) => text(WndTimeExtremeResult, name))).toEqual(['第10名', '积分 105（+10）']);
    await press(WndTimeExtremeResult, 'btn_confirm');
    await shown(WndTimeExtremeLevelUp);
    // The line to the room is already closed while the player still looks at his promotion.
    expect(server.rooms.lines.size).toBe(0);
    // Two taps a second apart are made, and the window must be gone within half a second of the
    // second one.
    t.tap(node(WndTimeExtremeLevelUp, 'rank_level'));
    await t.run(1000);
    t.tap(node(WndTimeExtremeLevelUp, 'rank_level'));
    await t.until(() => !isOpen(WndTimeExtremeLevelUp), 500);
  });

  test('the bar of the levels stays while a pick waits beside the battle', async () => {
    WndTimeExtremeMain.open();
    const { world } = await play(WndTimeExtremeMain, WndTimeExtremeBattle);
    // Raises the pick directly, without having to earn a level first.
    world.dispatch(E_BDWorldEvent.SelectSkill);
    await t.run(100);
    const isShown = ['levelup_exp_bg', 'time_extreme_select_skill/layer'].map((name) => node(WndTimeExtremeBattle, name).active);
    expect(isShown).toEqual([true, true]);
    // The result is not laid over it.
    await giveUp(WndTimeExtremeBattle);
    await shown(WndTimeExtremeResult);
    // activeInHierarchy also turns false when a parent is switched off, so it does not matter at
    // which node the layer is hidden.
    expect(node(WndTimeExtremeBattle, 'time_extreme_select_skill/layer').activeInHierarchy).toBe(false);
  });

  test('who outlasts all others wins, while his own battle still runs', async () => {
    // An invitation made beforehand gives access to the room that the window is then matched into.
    const { token } = server.rooms.invite(server.roles.all[0]);
    const { room } = server.rooms.tokens.get(token) ?? {};
    WndTimeExtremeMain.open();
    const { world } = await play(WndTimeExtremeMain, WndTimeExtremeBattle);
    // The last robot falls after five minutes.
    if (room) room['playedMs'] = 297_000;
    await t.run(1500);
    // The player and one robot are left after 298.5 seconds, and the last robot falls within the
    // next three.
    expect(ShowTimeExtremeUtils.playerInfo.getValues().filter(({ isDie }) => !isDie)).toHaveLength(2);
    await shown(WndTimeExtremeResult, 3000);
    // State 0 means that the local battle has not finished: the victory comes from the room alone.
    expect([text(WndTimeExtremeResult, 'rank_word'), world.battleCompleteState]).toEqual(['第1名', 0]);
  });

  test('two players share a room: it starts when both are ready, and who leaves has lost', async () => {
    const guest = assign(role.clone(), { playerId: 'guest' });
    // The guest gets a copy of the storage, so that his result is not written into the host's
    // record.
    const invitation = server.rooms.invite({ ...server.roles.all[0], player: guest, storage: { ...storage } });
    const client = createWsClient('ws://127.0.0.1:8081/room', serviceProto_roomServer);
    const joined = client.connect().then(() => client.callApi('JoinRoom', invitation));
    WndTimeExtremeMain.open();
    await press(WndTimeExtremeMain, 'btn_tiaozhan');
    await shown(WndTimeExtremeBattle);
    const { world } = openWindow(WndTimeExtremeBattle).battleLayer;
    // Both sides hold the same logId, so they share a room. The host is ready by now, but time
    // stands at 0 until the guest is too.
    expect([(await joined).res?.logId, world.gameTime]).toEqual([ShowTimeExtremeUtils.roomLogId, 0]);
    // An invitation is good for one entry, so the second attempt with it must be refused.
    const twice = client.callApi('JoinRoom', invitation);
    client.callApi('GameReady', {});
    await t.until(() => world.gameTime > 0, 500);
    client.disconnect();
    await t.run(200);
    // Leaving counts as falling, which makes nine of the ten players remain in the line checked
    // below.
    expect([(await twice).err?.code, ShowTimeExtremeUtils.playerInfo.get('guest')?.isDie]).toEqual([E_MsgCode.TokenInvalid, true]);
    expect(node(WndTimeExtremeBattle, 'hero_kill_enemy_num_bg/tips').get(RichText)?.text).toContain('目前剩余<color=#e9653c>9</c>人');
  });

  test('giving up in full health is a loss', async () => {
    WndTimeExtremeMain.open();
    await play(WndTimeExtremeMain, WndTimeExtremeBattle);
    await giveUp(WndTimeExtremeBattle);
    await shown(WndTimeExtremeResult);
    expect(text(WndTimeExtremeResult, 'rank_word')).toBe('第10名');
  });

  test('whoever falls asleep does not outlast those who fight, and hears of it when he wakes', async () => {
    WndTimeExtremeMain.open();
    await play(WndTimeExtremeMain, WndTimeExtremeBattle);
    const { wsClient } = ShowTimeExtremeUtils;
    // The line stays open and can still receive, but nothing goes out any more, neither heartbeats
    // nor messages. The room has to notice the silence by itself, and its verdict must still reach
    // the window.
    wsClient?.['stopHeartbeat']();
    assign(wsClient?.['socket'] ?? expect.fail(), { send() {} });
    await shown(WndTimeExtremeResult, 25_000);
    expect(text(WndTimeExtremeResult, 'rank_word')).toBe('第10名');
  });

  test('whoever hides the page for longer than a glance leaves the room, and finds his result', async () => {
    WndTimeExtremeMain.open();
    await play(WndTimeExtremeMain, WndTimeExtremeBattle);
    const isOver: boolean[] = [];
    // Two absences of 15 seconds are forgiven and do not add up to 30, because each return starts
    // the count anew. The one of 25 seconds ends the game.
    for (const seconds of [15, 15, 25]) {
      t.platform.show(false);
      // No frames, but the line and its heartbeats go on.
      for (let second = 0; second < seconds; second++) {
        // Time moves second by second, with pending promises settled in between, so that
        // heartbeats and their answers can take turns as they would in a real wait.
        t.clock.advance(1000);
        await settle();
      }
      t.platform.show(true);
      await t.run(500);
      isOver.push(isOpen(WndTimeExtremeResult));
    }
    await shown(WndTimeExtremeResult);
    expect([isOver, text(WndTimeExtremeResult, 'rank_word')]).toEqual([[false, false, true], expect.stringMatching(/^第\d/)]);
  });

  test('a room that refuses is tried three times, each over a connection of its own', async () => {
    const accepted = vi.spyOn(server.rooms, 'accept');
    refusals.set('JoinRoom', E_MsgCode.CountFull);
    WndTimeExtremeMain.open();
    await press(WndTimeExtremeMain, 'btn_tiaozhan');
    // A second tap during the matching must not begin another round of attempts: three connections
    // are expected, not six.
    t.tap(node(WndTimeExtremeMain, 'btn_tiaozhan'));
    await t.run(2000);
    expect([accepted.mock.calls.length, server.rooms.lines.size, role.getRes(ChickenPVPMatch)]).toEqual([3, 0, 5]);
    // The three refusals lead to a single tip, which has to go on after the fixed words.
    expect(said()).toEqual([expect.stringMatching(/^加入房间失败！./)]);
  });

  test('a window that closes while it matches leaves nobody in a room', async () => {
    WndTimeExtremeMain.open();
    await press(WndTimeExtremeMain, 'btn_tiaozhan');
    // Once a client exists the matching is under way, which is the moment at which closing the
    // window could leave a line behind.
    await t.until(() => !!ShowTimeExtremeUtils.wsClient, 1000);
    WndMgr.clear();
    await t.run(1000);
    expect(server.rooms.lines.size).toBe(0);
  });

  test('a lost connection leads out of the waiting room with the ticket, and ends a game', async () => {
    // Closes the line from the server's side with 1006, the WebSocket code for a connection that
    // ended without a proper close.
    const drop = (): void => [...server.rooms.lines][0].socket.close(1006);
    WndTimeExtremeMain.open();
    await press(WndTimeExtremeMain, 'btn_tiaozhan');
    await t.until(isReady, 1000);
    drop();
    await t.run(200);
    expect([isReady(), said(), role.getRes(ChickenPVPMatch)]).toEqual([false, ['与战斗服务器的连接已断开！'], 5]);
    // The room may not have heard of it when the player comes again.
    await press(WndTimeExtremeMain, 'btn_tiaozhan');
    await t.until(isReady, 1000);
    // Without its handler the room does not learn of the break, so the player returns while it
    // still counts him as present.
    [...server.rooms.lines][0].socket.onClose = null;
    drop();
    await t.run(200);
    await play(WndTimeExtremeMain, WndTimeExtremeBattle);
    drop();
    await shown(WndTimeExtremeResult);
    // The server has booked the game all the same.
    await t.until(() => text(WndTimeExtremeResult, 'rank_word') !== '战斗结束', 2000);
    const [game] = standingOf(server.roles.all[0], E_ServerActivityType.PVPChicken).logs;
    // Place and score are compared with the server's own log, since how the game ended there is
    // not known beforehand.
    expect([text(WndTimeExtremeResult, 'rank_word'), text(WndTimeExtremeResult, 'score_word')]).toEqual([
      `第${game.rank}名`,
      expect.stringMatching(`^积分 ${game.score}（`),
    ]);
    // And has paid for it.
    expect(openWindow(WndTimeExtremeResult).need('reward_box').active).toBe(true);
  });

  test('a server that stays away for half a minute is waited for no longer', async () => {
    WndTimeExtremeMain.open();
    await play(WndTimeExtremeMain, WndTimeExtremeBattle);
    // The server has to be down before the lines are cut, or the client could simply connect
    // again.
    server.trouble.isDown = true;
    server.dropLines();
    await t.until(() => isOpen(WndTimeExtremeResult), 20_000);
    // The result window opens first and keeps asking. Only after a longer wait does it say that no
    // result could be had.
    await t.until(() => text(WndTimeExtremeResult, 'score_word') === '未能获取结算结果', 40_000);
    server.trouble.isDown = false;
  });
});
