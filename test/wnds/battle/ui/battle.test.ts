/*
 * Plays through the windows around a battle: picks, the wheel, victory, defeat, pause and what
 * comes before the fight. The tests open a battle, cause something by an event, a blow or a tap,
 * and wait for the window that should follow. Whether the battle stands still is read from its
 * game time or from the keys that hold it. Where the server matters, serve() puts a client in its
 * place that notes the path of each call in a shared list and gives a chosen answer.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../../../src/api/event/IAsync';
import { NodeUtils } from '../../../../src/api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../../src/api/nodes/wnd/PrefabUIWnd';
import type { Wnd } from '../../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../../src/api/utils/assign';
import { MyServer } from '../../../../src/data/MyServer';
import type { PlayerActor, SBDWorld } from '../../../../src/data/struct_battle';
import { TextLabel } from '../../../../src/engine';
import { startHeadless } from '../../../../src/engine/testing';
import {
  E_ActorDeadType,
  E_AsyncEvent,
  E_BattleSkillSelType,
  E_BattleSkillType,
  E_BattleType,
  E_BDWorldEvent,
  E_GameFeature,
  E_Guide_Main,
  E_Guide_TrialWeapon,
  E_ResId,
  E_TalentSkill,
} from '../../../../src/shared/enums';
import { SDBattleLevel } from '../../../../src/shared/server_data/SDBattleLevel';
import { SDManagePrivilege } from '../../../../src/shared/server_data/SDManagePrivilege';
import { SDPlayer } from '../../../../src/shared/server_data/SDPlayer';
import { BDMonster } from '../../../../src/wnds/battle/data/actors/BDMonster';
import { BDWorld } from '../../../../src/wnds/battle/data/BDWorld';
import { initTalentSkill, SHOW_CHAPTER_BUFF, WAIT_HERO_PICK, WAIT_TALENT_PICK } from '../../../../src/wnds/battle/data/bossSetUp';
import { BDPlayType_LightFormation } from '../../../../src/wnds/battle/data/play_type/BDPlayType_LightFormation';
import { hooks } from '../../../../src/wnds/battle/data/slots';
import { hit } from '../../../../src/wnds/battle/data/utils/effects';
import { selectSkillCheck } from '../../../../src/wnds/battle/layers/beforeFight';
import { BattleFightBossResult } from '../../../../src/wnds/battle/ui/BattleFightBossResult';
import { BattleSelectSkillUtils } from '../../../../src/wnds/battle/ui/BattleSelectSkillUtils';
import { fighterScores } from '../../../../src/wnds/battle/ui/scores';
import { WndBattleLose } from '../../../../src/wnds/battle/ui/WndBattleLose';
import { WndBattlePause } from '../../../../src/wnds/battle/ui/WndBattlePause';
import { WndBattleRebornOnlyRes } from '../../../../src/wnds/battle/ui/WndBattleReborn';
import { WndBattleSelectSkill } from '../../../../src/wnds/battle/ui/WndBattleSelectSkill';
import { WndBattleWin } from '../../../../src/wnds/battle/ui/WndBattleWin';
import { WndTurntable } from '../../../../src/wnds/battle/ui/WndTurntable';
import { WndTurntableResult } from '../../../../src/wnds/battle/ui/WndTurntableResult';
import { WndChapterBuff } from '../../../../src/wnds/campaign/WndChapterBuff';
import { WndConfirmDialog } from '../../../../src/wnds/com/WndConfirmDialog';
import { GuideMain } from '../../../../src/wnds/new_guide/GuideMain';
import { guideFacts } from '../../../../src/wnds/new_guide/lessonHooks';
import { WndPrivilegeUnlockTip } from '../../../../src/wnds/vip/WndPrivilegeUnlockTip';
import { openBattle } from '../../../support/battleWindow';
import { loadTables } from '../../../support/tables';
import '../../../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
t.step();
loadTables();

const calls: string[] = [];
type Answer = { isSucc: boolean; res?: object; err?: object };
function serve(answer: (path: string) => Answer = () => ({ isSucc: true, res: {} })): void {
  // The list is emptied in place, because tests and client share this one array.
  calls.length = 0;
  const callApi = async (path: string): Promise<Answer> => {
    calls.push(path);
    return answer(path);
  };
  MyServer.wsClient = { callApi } as unknown as typeof MyServer.wsClient;
}
// Taking the client away keeps the answers of one test from the next, which may not call serve()
// at all.
afterEach(async () => {
  WndMgr.clear();
  MyServer.wsClient = null;
  await t.run(100);
});

/**
 * Waits until a window of the class is open and the named node in it is active along with its
 * parents. The window is looked up again after the extra wait, so the caller gets what is open
 * then, and null if it has closed in the meantime.
 */
async function shown<W extends Wnd>(type: abstract new (...args: never[]) => W, node: string): Promise<W> {
  const find = (): W | null => WndMgr.getWindowsByClass(type);
  await t.until(() => {
    const wnd = find();
    return wnd && NodeUtils.getChildByName(wnd, node)?.activeInHierarchy;
  });
  // Windows pop in.
  await t.run(500);
  return find() as W;
}
/**
 * Lands a huge blow on the player from a new monster. It does not check that he dies, which the
 * test of the second life makes use of.
 */
function kill(world: SBDWorld): void {
  const monster = BDMonster.create(world, 70101, 10, 10);
  if (!monster || !world.ctrlPlayer) throw new Error('nobody there');
  hit(monster, world.ctrlPlayer, 1e12, { type: E_BattleSkillType.Monster, id: 1 });
}

test('a pick stops the battle until it is made', async () => {
  const { world } = await openBattle(t);
  await t.run(300);
  world.dispatch(E_BDWorldEvent.SelectSkill);
  // Taken right after the event. The wait for the window lets at least 500 ms pass, so an equal
  // time afterwards shows that the battle stood still.
  const { gameTime } = world;
  // Its cards take a tap as soon as those of other windows.
  const pick = await shown(WndBattleSelectSkill, 'sel_skill_bg');
  expect(world.gameTime).toBe(gameTime);
  const taken: unknown[] = [];
  // The list is also handed over as the second argument of on(). One pick adds two entries, so a
  // second one would make the comparison below fail.
  world.on(E_BDWorldEvent.SelectSkillProcess, taken, (offer, origin) => void taken.push(!!offer, origin));
  t.tap(NodeUtils.need(pick, 'sel_skill_bg').children[1]);
  await t.run(500);
  expect(taken).toEqual([true, E_BattleSkillSelType.LevelUp]);
  expect(pick.destroyed).toBe(true);
  expect(world.gameTime).toBeGreaterThan(gameTime);
  // The next level brings the next one.
  world.dispatch(E_BDWorldEvent.SelectSkill);
  // The first window is destroyed by now, so the one found here has to be new.
  const next = await shown(WndBattleSelectSkill, 'sel_skill_bg');
  expect(next.destroyed).toBe(false);
  // The blow that asked for it was the last one.
  BDWorld.complete(world, true);
  expect(next.destroyed).toBe(true);
});

test('a card of the panel counts once, however often it is tapped while it slides out', async () => {
  const { wnd, world } = await openBattle(t);
  const pick = new PrefabUIWnd();
  wnd.addChild(pick, 9);
  // The panel is set up here without the window of the test before, with its taps bound directly
  // to the battle layer.
  pick.loadUIPrefab('ui/battle/battle_select_skill', (panel) => BattleSelectSkillUtils.initListener(wnd.battleLayer, panel), false);
  const taken: unknown[] = [];
  world.on(E_BDWorldEvent.SelectSkillProcess, taken, (offer) => void taken.push(offer));
  // A pick that waits in this queue is what gives the panel something to offer.
  world.battleSkill?.waitToSelectSkill.push(E_BattleSkillSelType.LevelUp);
  await t.run(1000);
  const card = pick.need('sel_skill_bg').children[1];
  for (const _ of [1, 2]) {
    t.tap(card);
    // So the second tap comes 100 ms after the first, while the card is still on its way out.
    await t.run(100);
  }
  expect(taken).toHaveLength(1);
});

test('the wheel stops at what the player gets', async () => {
  const { world } = await openBattle(t);
  await t.run(300);
  const taken: unknown[] = [];
  world.on(E_BDWorldEvent.SelectSkillProcess, taken, (offer, origin) => void taken.push(!!offer, origin));
  hooks.openTurntable(world);
  // The result window opens by itself once the wheel is done, so waiting for it covers the whole
  // spin.
  t.tap(NodeUtils.need(await shown(WndTurntableResult, 'btn_continue'), 'btn_continue'));
  await t.run(100);
  // Just the first pick is compared, as the wheel may give more than one.
  expect(taken.slice(0, 2)).toEqual([true, E_BattleSkillSelType.Turntable]);
  // Neither the wheel nor a key that holds the battle may be left behind.
  expect([WndMgr.getWindowsByClass(WndTurntable), world.pauseGame.size()]).toEqual([null, 0]);
});

test('a won battle is told to the server, then the player sees it', async () => {
  serve();
  const { world } = await openBattle(t);
  await t.run(300);
  BDWorld.complete(world, true);
  const won = await shown(WndBattleWin, 'title_win');
  expect(calls).toContain('battle/PassBossLevel');
  // Whoever was tapping goes on, and sees it all the same.
  const seen: boolean[] = [];
  // The taps come 0, 300, 600 and 900 ms after the window has settled. It must still be there
  // after 900 ms and be gone by 1200.
  for (const ms of [300, 300, 300, 300]) {
    t.tap(won.need('main_bg'));
    await t.run(ms);
    seen.push(!won.destroyed);
  }
  expect(seen).toEqual([true, true, true, false]);
});

test('whoever falls may pay for a second life, once', async () => {
  serve();
  const { world } = await openBattle(t);
  // With nine in stock a lack of them cannot be the reason why the second death brings no offer.
  MyServer.sdPlayer.res.put(E_ResId.BattleReborn, 9);
  vi.spyOn(SDManagePrivilege, 'getAdResurrectionCount').mockReturnValue(9);
  await t.run(300);
  kill(world);
  t.tap(NodeUtils.need(await shown(WndBattleRebornOnlyRes, 'btn_use_res'), 'btn_use_res'));
  await t.run(300);
  // The whole list is compared: as long as he can come back, no result may have been sent.
  expect(calls).toEqual(['battle/Resurrection']);
  const { living, dead } = world.ctrlPlayer as PlayerActor;
  // Nobody hurts him for a moment.
  kill(world);
  expect([dead.type, living.hp]).toEqual([E_ActorDeadType.UnDead, living.maxHpV]);
  // Long enough for his protection to end, so that the next blow kills and leads straight to the
  // defeat.
  await t.run(6000);
  kill(world);
  await shown(WndBattleLose, 'main_bg');
  expect(calls).toContain('battle/PassBossLevel');
});

test('giving up loses the battle', async () => {
  serve();
  const { wnd, world } = await openBattle(t);
  await t.run(300);
  t.tap(NodeUtils.need(wnd, 'btn_pause_game'));
  const pause = await shown(WndBattlePause, 'btn_give_up');
  expect(world.pauseGame.size()).toBeGreaterThan(0);
  t.tap(NodeUtils.need(pause, 'btn_give_up'));
  const confirm = NodeUtils.need(await shown(WndConfirmDialog, 'btn_confirm'), 'btn_confirm');
  // The tutorial lends a weapon after the first lost boss fight, also to who closes the game here.
  GuideMain.GUIDE_ENABLE = true;
  t.tap(confirm);
  await shown(WndBattleLose, 'main_bg');
  // The switch is static, so it has to be off again before the next test. It was turned on just
  // before the confirming tap to keep the tutorial out of the steps that lead there.
  GuideMain.GUIDE_ENABLE = false;
  expect(GuideMain.isStepDone(E_Guide_Main.TrialWeapon, E_Guide_TrialWeapon.FailBattle)).toBe(true);
  expect(guideFacts.lostStage).toBe(SDBattleLevel.levelToStr(MyServer.sdPlayer.chapter));
});

test('whoever loses only for the circles of light is told so', async () => {
  serve();
  const { world } = await openBattle(t);
  // The first number is how many circles are needed. None is done, so the text has to show 0/3.
  BDPlayType_LightFormation.create(world, [3, 100, 5000, 500]);
  const lost = await shown(WndBattleLose, 'cause');
  expect(NodeUtils.need(lost, 'cause', TextLabel).text).toContain('0/3');
});

test('the battle waits behind the offer of double speed', async () => {
  serve();
  const { wnd, world } = await openBattle(t);
  // Without this entry the feature counts as locked, and the button brings the offer.
  MyServer.sdPlayer.guideMgr.removeFeatureUnlockLog(E_GameFeature.BattleSpeed2);
  await t.run(300);
  t.tap(NodeUtils.need(wnd, 'btn_speed'));
  const offer = await shown(WndPrivilegeUnlockTip, 'btn_go');
  const { gameTime } = world;
  await t.run(1000);
  expect(world.gameTime).toBe(gameTime);
  offer.close();
  await t.run(1000);
  expect(world.gameTime).toBeGreaterThan(gameTime);
});

test('a result that nobody answers is sent four times at most, that of the idle battle once; a refusal is not repeated', async () => {
  // The type of the error decides: a network error is tried again, an answer of the server that
  // says no is not.
  const lost = { isSucc: false, err: { type: 'NetworkError', message: '' } };
  const refused = { isSucc: false, err: { type: 'ApiError', message: '' } };
  const { world } = await openBattle(t);
  const { param } = world.bossBattle ?? {};
  if (!param) throw new Error('no battle');
  const told: boolean[] = [];
  // One listener serves all three cases, so its list is emptied along with the calls at the start
  // of each.
  IAsync.on(E_AsyncEvent.BossBattleUpLoadResult, world, (ok) => void told.push(ok));
  // The last number counts all sends, the first one included, so 4 means three repeats.
  for (const [playType, answer, times] of [
    [E_BattleType.Chapter, lost, 4],
    [E_BattleType.Chapter, refused, 1],
    [E_BattleType.BgHangup, lost, 1],
  ] as const) {
    serve(() => answer);
    told.length = 0;
    param.playType = playType;
    BattleFightBossResult.reqFightBossResult(world, null, true, false);
    await t.run(1500);
    // However many sends there were, the outcome is told once.
    expect([calls.length, told]).toEqual([times, [false]]);
  }
  // The three cases changed the one battle that is open, so its type is put back before it is
  // closed.
  param.playType = E_BattleType.Chapter;
});

test('before the fight one thing comes after the other, by what holds the battle', async () => {
  const { world } = await openBattle(t);
  const battle = world.bossBattle;
  if (!battle) throw new Error('no battle');
  const isPicking = (): boolean => !!WndMgr.getWindowsByClass(WndBattleSelectSkill);
  const talents = battle.getTalentSkill(0);
  assign(talents, { selectThreeTimes: 1 });
  // Sets the battle to where the bonuses and the talents are still due and the choice of a hero is
  // not.
  assign(battle, { showChapterBuffDone: false, firstPayHeroSelectDone: true, talentSkillSelectDone: false });
  // Three keys hold the battle. The last one keeps even the bonuses back, so the first check must
  // change nothing.
  for (const key of [SHOW_CHAPTER_BUFF, WAIT_TALENT_PICK, 'battle_ask_skip_wnd']) world.putPauseGame(key, 1);
  selectSkillCheck(world);
  expect(battle.showChapterBuffDone).toBe(false);
  world.removePauseGame('battle_ask_skip_wnd');
  // This key does not stop the bonuses from being shown, but it holds back the talents until it is
  // removed further down.
  world.putPauseGame(WAIT_HERO_PICK, 1);
  selectSkillCheck(world);
  // The bonuses count when the player has seen them.
  WndMgr.close(WndChapterBuff);
  selectSkillCheck(world);
  // Nothing else may hold the battle when talents are due.
  expect([battle.showChapterBuffDone, isPicking()]).toEqual([true, false]);
  world.removePauseGame(WAIT_HERO_PICK);
  selectSkillCheck(world);
  expect(isPicking()).toBe(true);
});

test('the bonuses of a level go at a tap anywhere, on them, too', async () => {
  const { world } = await openBattle(t);
  const wnd = WndChapterBuff.open(world);
  await t.run(600);
  t.tap(wnd.need('bg'));
  // No time runs after the tap, so the window must be gone at once.
  expect(wnd.isValid).toBe(false);
});

test('where picks do not stop the battle those of a talent wait beside it, and it begins at once', async () => {
  const { world } = await openBattle(t);
  const { bossBattle, battleSkill } = world;
  assign(bossBattle?.param.fms, { selectSkillNotStopBattle: true });
  // One talent answers with 2 and all others with nothing, so exactly two picks must be waiting in
  // the queue.
  vi.spyOn(SDPlayer, 'getTalentSkillConfigParam').mockImplementation((_player, talent) => (talent === E_TalentSkill.KTQX ? [2] : []));
  initTalentSkill(world);
  selectSkillCheck(world);
  const { Talent } = E_BattleSkillSelType;
  // The talents count as done although their picks still wait, and no key holds the battle.
  expect([battleSkill?.waitToSelectSkill, bossBattle?.talentSkillSelectDone, world.pauseGame.size()]).toEqual([[Talent, Talent], true, 0]);
});

test('the damage of common skills is shared out by attack power', async () => {
  const { world } = await openBattle(t);
  const { player, selectSkill } = world.calculatePower;
  player.normal = 100;
  player.skill = 50;
  selectSkill.put(30000, 400);
  // The player has 100 + 50 of his own, and all 400 of the common skill fall to him: 550.
  expect(fighterScores(world)[0]).toEqual({ id: 0, value: 550 });
});
