/*
 * Plays quick fights through the real windows: steps paid with energy, the mini boss, the boss
 * with its clock, one-key forward with and without its privileges, and the automatic battle. Most
 * tests call begin, which clears the windows, sets stage, step and energy, and enters the run from
 * the campaign. The player and the game are shared by all tests, so privileges and team changes
 * carry over from one to the next, and the order of the tests matters.
 */
import { expect, test, vi } from 'vitest';
import type { PrefabUIWnd } from '../../../src/api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import type { WndClass } from '../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { TaskInfo } from '../../../src/data/struct';
import type { SBDActor, SBDWorld } from '../../../src/data/struct_battle';
import { startHeadless } from '../../../src/engine/testing';
import { E_ActorDeadType, E_GameFeature, E_LevelType, E_ResId, E_VipType } from '../../../src/shared/enums';
import { SDBattleLevel } from '../../../src/shared/server_data/SDBattleLevel';
import { BDActor } from '../../../src/wnds/battle/data/actors/BDActor';
import { BDWorld } from '../../../src/wnds/battle/data/BDWorld';
import { BigStarUtils } from '../../../src/wnds/big_star/BigStarUtils';
import { AutoBattleLayer } from '../../../src/wnds/campaign/AutoBattleLayer';
import { BgHangupBattleLayer } from '../../../src/wnds/campaign/BgHangupBattleLayer';
import { QuickForwardUICom } from '../../../src/wnds/campaign/QuickForwardUICom';
import { WndBattleUINew } from '../../../src/wnds/campaign/quick_fight/WndBattleUINew';
import { WndQuickFightBossInfo } from '../../../src/wnds/campaign/quick_fight/WndQuickFightBossInfo';
import { WndQuickFightLose } from '../../../src/wnds/campaign/quick_fight/WndQuickFightLose';
import { WndQuickFightWin } from '../../../src/wnds/campaign/quick_fight/WndQuickFightWin';
import { WndBgHangupBattle } from '../../../src/wnds/campaign/WndBgHangupBattle';
import { WndGameMain } from '../../../src/wnds/campaign/WndGameMain';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { WndTrans } from '../../../src/wnds/com/WndTrans';
import { ask } from '../../../src/wnds/kit/requests';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { guideFacts } from '../../../src/wnds/new_guide/lessonHooks';
import { WndPrivilegeUnlockTip } from '../../../src/wnds/vip/WndPrivilegeUnlockTip';
import { signInRich } from '../../support/richPlayer';
import { openWindow } from '../../support/screens';
import '../../../src/features';
import '../../../src/game/GameInterface';
import { QuickForwardUIUtils } from '../../../src/wnds/campaign/QuickForwardUIUtils';

/** To claim what the idle battles have earned. */
const CHEST_QUEST = 12;

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { role, give } = await signInRich(t);
GuideMain.GUIDE_ENABLE = false;
await give(({ guideMgr }) => guideMgr.putFeatureUnlockLog(E_GameFeature.Exploration, 1));
/**
 * The spy has no implementation of its own, so toasts still appear and their texts are merely
 * recorded.
 */
const toasts = vi.spyOn(SuspendTip, 'add');

/**
 * Gives the window only when a player could use it: loaded, and with no transition in the stack.
 * In other cases it gives null, so it can serve as a condition for t.until.
 */
const shown = <W extends PrefabUIWnd>(wnd: WndClass<W>): W | null => {
  const open = WndMgr.getWindowsByClass(wnd);
  return open?.prefabUINodeLoaded && !WndMgr.isWindowsInStack(WndTrans) ? open : null;
};
const run = (): WndBattleUINew => openWindow(WndBattleUINew);
/**
 * Not to be kept across a fight or a team change, since the run then gets a new battle layer and
 * with it a new world.
 */
const world = (): SBDWorld => run().battleLayer?.world as SBDWorld;
const energy = (): number => role.getRes(E_ResId.Energy);

/**
 * Keeps an actor alive through a long wait by shutting out both kinds of damage. A missing actor
 * is passed over.
 */
function protect(actor: SBDActor | null): void {
  actor?.putImmuneMagicDamage('test', 1);
  actor?.putImmunePhysicalDamage('test', 1);
}

async function press(wnd: WndClass<PrefabUIWnd>, name: string): Promise<void> {
  // Buttons come and go during a run, so the button itself must be visible and not just its
  // window. The window is looked up again after the pause.
  await t.until(() => shown(wnd)?.need(name).activeInHierarchy, 9000);
  await t.run(700);
  t.tap((shown(wnd) as PrefabUIWnd).need(name));
}

/**
 * Starts a run in chapter 1 at the given stage, with miniBossFightIndex steps already made and the
 * given energy. It returns when the window of the run can be used.
 */
async function begin(bossLevel: number, miniBossFightIndex: number, held = 50): Promise<void> {
  WndMgr.clear();
  await give((player) => {
    assign(player.chapter, { chapterId: 1, bossLevel, autoFightId: 1, miniBossFightIndex });
    // The log of an earlier win on this stage is set back to 0, since the tests play some stages
    // more than once.
    player.chapter.putPassLog(`1-${bossLevel}-1`, 0);
    player.putRes(E_ResId.Energy, held);
  });
  BigStarUtils.waitOpenInfo = null;
  WndGameMain.tranToOpen();
  await press(WndBgHangupBattle, 'fight_boss_btn');
  await t.until(() => shown(WndBattleUINew), 9000);
}

const { Experience } = E_ResId;
/**
 * Noted once before any test, so that allow(true) can give back what allow(false) has set to 0.
 */
const experience = role.getRes(Experience);
/** The month card and a high VIP level, or neither and a level that does not open it either. */
const allow = (isOn: boolean): Promise<void> =>
  give((player) => {
    const { vipMgr, guideMgr } = player;
    // The card runs 1e9 ms from now, which is more than eleven days and so outlasts every test; an
    // end at 0 is long past.
    assign(vipMgr.getVip(E_VipType.MonthVip), { endTime: isOn ? t.platform.now() + 1e9 : 0 });
    vipMgr.vipLevel = isOn ? 5 : 0;
    player.putRes(Experience, isOn ? experience : 0);
    // Set to 0 in both cases, so that the log of unlocked features does not decide whether one-key
    // is open.
    guideMgr.putFeatureUnlockLog(E_GameFeature.BattleOneKeyForward, 0);
  });

test('after the last boss nobody is left to be fought, and no fight is sold', async () => {
  WndMgr.clear();
  await give(({ chapter }) => {
    assign(chapter, { chapterId: 3, bossLevel: 5, autoFightId: 1, autoFightPass: true });
    // The last stage is marked as passed; from this alone follow the empty chapter config, the
    // refused purchase and the icon_won sign below.
    chapter.putPassLog('3-5-1', 1);
  });
  const held = energy();
  expect(QuickForwardUIUtils.getChapterConfig(1)).toBeNull();
  const paid = ask('battle/energy/UseEnergy', { levelType: E_LevelType.NormalLevel });
  await t.run(500);
  expect(await paid).toBeFalsy();
  expect(energy()).toBe(held);
  WndGameMain.tranToOpen();
  await t.until(() => shown(WndBgHangupBattle), 9000);
  const parts = (): boolean[] =>
    ['fight_boss_btn', 'ground', 'ZD_icon_boss', 'icon_won'].map((name) => !!shown(WndBgHangupBattle)?.need(name).active);
  expect(parts()).toEqual([false, false, false, true]);
  // The window stays open while the log changes, so the boss and his button have to come back by
  // themselves.
  await give(({ chapter }) => chapter.putPassLog('3-5-1', 0));
  expect(parts()).toEqual([true, true, true, false]);
});

test('a run: each step is paid once, the mini boss is really fought, and the way leads back to an idle battle', async () => {
  await begin(1, 0);
  await press(WndBattleUINew, 'btn_go');
  // A second tap right after the first must not be paid again: one step costs 2, and the energy
  // goes from 50 to 48.
  t.tap(run().need('btn_go'));
  await t.until(() => run().inMoving);
  await t.run(500);
  expect([energy(), world().monster.size(), run().need('btn_go').active]).toEqual([48, 3, false]);
  await press(WndBattleUINew, 'btn_go');
  await t.until(() => run().inMoving);
  await press(WndBattleUINew, 'btn_go');
  await press(WndBattleUINew, 'btn_battle');
  // Three steps of 2 have been paid, 50 - 6 = 44, and the way to the mini boss is at its end with
  // no monsters left.
  expect([energy(), world().monster.size(), run().need('progress_ks').width]).toEqual([44, 0, 408]);

  // Taken before the fight, so that the difference holds only what the win brings.
  const coins = role.getRes(E_ResId.Coin);
  await press(WndQuickFightBossInfo, 'btn_fight');
  // This fight is not cut short by BDWorld.complete, so it gets up to 40 seconds to be won.
  await t.until(() => shown(WndQuickFightWin), 40_000);
  // The stage's reward, and that of its mini boss.
  expect([role.chapter.bossLevel, role.getRes(E_ResId.Coin) - coins]).toEqual([2, 1100]);
  await press(WndQuickFightWin, 'btn_back');
  await t.until(() => BgHangupBattleLayer.instance, 3000);
  expect([WndMgr.getWindowsByClass(WndBattleUINew), shown(WndBgHangupBattle)?.need('left_top_btn').active]).toEqual([null, true]);
});

test('the boss enrages once after ten seconds of battle; a loss is followed by a fresh battle without a clock', async () => {
  // With three steps already made the battle button is there at once.
  await begin(1, 3);
  await press(WndBattleUINew, 'btn_battle');
  await press(WndQuickFightBossInfo, 'btn_fight');
  await t.until(() => run().need('boss_timeout_bg').active, 3000);
  const first = world();
  const [boss] = first.getMonsterValues();
  // Over twenty seconds have to pass in this battle, so neither side may die meanwhile.
  for (const actor of [boss, first.ctrlPlayer]) protect(actor);
  const attack = boss.attackPowerV;
  // The pause alone is longer than the ten seconds. If the clock counted it, the boss would be
  // enraged before the first check.
  first.putPauseGame('test', 1);
  await t.run(11_000);
  first.removePauseGame('test');
  // Nine seconds of battle are too few and two more are enough; the limit lies between the two
  // checks.
  await t.run(9000);
  expect(boss.attackPowerV).toBe(attack);
  await t.run(2000);
  // A hundred times the first value shows that the rise came once, as a second one would have
  // multiplied it again. The clock disappears with it.
  expect([boss.attackPowerV, boss.monster.angry, run().need('boss_timeout_bg').active]).toEqual([100 * attack, true, false]);

  BDWorld.complete(first, false);
  await press(WndQuickFightLose, 'btn_back');
  expect(guideFacts.lostStage).toBe(SDBattleLevel.levelToStr(role.chapter));
  // What the idle battles have earned can't be had in this window any more: the hand leads out of it.
  await give(({ taskMgr }) => {
    // The chest quest becomes the only main task, so the hint that follows can come from no other.
    taskMgr.clearMainTaskMap();
    taskMgr.putMainTask(CHEST_QUEST, TaskInfo.create({ taskId: CHEST_QUEST }));
  });
  GuideWeak.checkGuide();
  expect(GuideMain.guideState.light?.node).toBe(run().need('btn_back'));
  // The guide is given up before the run goes on, so that its hint does not stay on the window.
  GuideWeak.giveUp();
  await press(WndBattleUINew, 'btn_battle');
  await press(WndQuickFightBossInfo, 'btn_fight');
  // The world is asked for anew in each check, because the fight starts with another one than the
  // lost battle.
  await t.until(() => !world().stopRunLogic, 3000);
  expect([world().monster.size(), run().need('boss_timeout_bg').active, role.chapter.bossLevel]).toEqual([1, false, 1]);
});

test('one-key forward goes on while the energy lasts, and then shows what the steps have brought', async () => {
  await allow(false);
  // Energy 5 pays two steps, 5 to 3 to 1. The third can't be paid, so the index stops at 2, the
  // button turns grey and the collected rewards are shown.
  await begin(2, 0, 5);
  await press(WndBattleUINew, 'one_key_bg');
  await press(WndBattleUINew, 'btn_go');
  await t.until(() => shown(WndGetReward), 9000);
  expect([role.chapter.miniBossFightIndex, energy(), run().need('btn_go').gray]).toEqual([2, 1, true]);
  expect(toasts).toHaveBeenCalledWith('体力不足，请补充体力！');

  // Outside the stages of the trial it is a privilege.
  await begin(1, 0);
  await press(WndBattleUINew, 'one_key_bg');
  await t.until(() => shown(WndPrivilegeUnlockTip));
  // The tap on the switch brings up the tip about the privilege and leaves one-key off.
  expect(run().need('one_key_flag').active).toBe(false);
});

test('with both privileges the runs follow each other up to the boss', async () => {
  await allow(true);
  await begin(3, 2);
  // Stage 4 is played as well, so its old win has to be taken back too.
  await give(({ chapter }) => chapter.putPassLog('1-4-1', 0));
  // Nobody has tapped the switch; with the privileges it is on from the start.
  expect(run().need('one_key_flag').active).toBe(true);
  await press(WndBattleUINew, 'btn_go');
  await t.until(() => role.chapter.bossLevel === 5 && !WndMgr.isWindowsInStack(WndBattleUINew), 90_000);
  await t.run(2000);
  // Stage 3 needs one more step and stage 4 all three: four steps at 2 each, 50 - 8 = 42. At the
  // boss stage the run closes, and nextInitAutoForward must not be left on for the next run.
  expect([energy(), WndMgr.getWindowsByClass(WndBattleUINew), QuickForwardUICom.nextInitAutoForward]).toEqual([42, null, false]);
});

test('a refused step switches one-key off; a new team takes its place at once', async () => {
  // allow is not called here, so the privileges given by the test before still hold.
  await begin(1, 0);
  // Changed on the role directly while the run's window is already open. It still offers btn_go,
  // but three steps count as made, so the request for energy is refused and nothing is paid.
  role.chapter.miniBossFightIndex = 3;
  const before = run().battleLayer;
  await press(WndBattleUINew, 'btn_go');
  await t.run(500);
  expect(toasts).toHaveBeenCalledWith('请求使用体力失败，请稍候重试！');
  expect([run().need('one_key_flag').active, energy()]).toEqual([false, 50]);

  const heroes = world().hero.size();
  // A -1 empties the seat. The run answers by destroying its battle layer and building another
  // with one hero fewer.
  await give(({ heroMgr }) => heroMgr.getHeroTeam(heroMgr.onBattleTeam)?.putHero(0, -1));
  expect([before?.destroyed, world().hero.size()]).toEqual([true, heroes - 1]);
});

test('the automatic battle brings crowd after crowd, and a changed team with the next one', async () => {
  WndMgr.clear();
  BgHangupBattleLayer.stopRun();
  const layer = new AutoBattleLayer();
  WndMgr.gameRunNode.addChild(layer);
  const first = layer.battleLayer;
  // Kills the present crowd and leaves time for what comes after it. It works on the first layer
  // throughout, so it can be called only while that one is still in use.
  const clear = async (): Promise<void> => {
    await t.until(() => first.world.monster.size() > 0 && layer.wndUILoaded, 3000);
    // Goes through a copy, as killing actors may change the collection during the loop.
    for (const monster of [...first.world.getMonsterValues()]) BDActor.dead(monster, E_ActorDeadType.CanRemove);
    await t.run(300);
  };
  await clear();
  // A new crowd of 15 enters the same battle; no new layer is made for it.
  expect([layer.battleLayer === first, first.world.monster.size()]).toEqual([true, 15]);
  // Seat 0 is already empty from the test before, so seat 1 is cleared. The running battle goes on
  // with the old team, and its layer is replaced only after the next crowd has fallen.
  await give(({ heroMgr }) => heroMgr.getHeroTeam(heroMgr.onBattleTeam)?.putHero(1, -1));
  await clear();
  expect(first.destroyed).toBe(true);
  layer.destroy();
});
