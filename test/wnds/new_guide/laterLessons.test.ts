// Each lesson that a newcomer doesn't meet on his first way, on the real screens: its condition is set up, and it is seen through.
import { afterEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { Loader } from '../../../src/api/io/Loader';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { ResCleaner } from '../../../src/api/nodes/utils/ResCleaner';
import type { WndClass } from '../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import {
  CDBossReward,
  CDChapterPassReward,
  CDCustomer,
  CDDevice,
  CDEnergyExpend,
  CDGeneralCount,
  CDSmallBossChapter,
  CDUnlockFeature,
  CDVipLevel,
} from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { BattleRecordParam, CustomerType, GameReward, Hero, type Player, Venue } from '../../../src/data/struct';
import { assets, type SceneNode, Vector2 } from '../../../src/engine';
import { samplePlayer } from '../../../src/samples/player';
import {
  E_AsyncEvent,
  E_BattleType,
  E_BDWorldEvent,
  E_BIZCustomerCreateFrom,
  E_BIZCustomerType,
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_CardPoolType,
  E_ExtendBuilding,
  E_GameFeature,
  E_Guide_Battle,
  E_Guide_Event,
  E_Guide_Hero,
  E_Guide_Main,
  E_Guide_Monopoly,
  E_Guide_Short,
  E_Guide_Short_2,
  E_Guide_TrialWeapon,
  E_HeroConfigId,
  E_JumpType,
  E_LevelType,
  E_MansionSkinType,
  E_MiniWorldCellType,
  E_MiniWorldConfig,
  E_MutualExclusionWnd,
  E_PlayRule,
  E_PlotState,
  E_ResId,
  E_WeaponType,
} from '../../../src/shared/enums';
import { CEWeaponTopped } from '../../../src/shared/excel_extend/weapon';
import { SDHero } from '../../../src/shared/server_data/SDHero';
import { BDWorld } from '../../../src/wnds/battle/data/BDWorld';
import { AUTO_RELEASE_HERO_SKILL_STORAGE_PREV } from '../../../src/wnds/battle/ui/hud/autoRelease';
import { WndBattle } from '../../../src/wnds/battle/ui/WndBattle';
import { WndBattleWin } from '../../../src/wnds/battle/ui/WndBattleWin';
import { BIZWorld } from '../../../src/wnds/business/data/BIZWorld';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { BIZDeviceProject } from '../../../src/wnds/business/data/customer/venue/BIZDeviceProject';
import { BIZMansion } from '../../../src/wnds/business/data/mansion/BIZMansion';
import { WndMansion } from '../../../src/wnds/business/mansion/WndMansion';
import { WndQuickFightWin } from '../../../src/wnds/campaign/quick_fight/WndQuickFightWin';
import { WndBattleFormationsNew } from '../../../src/wnds/campaign/WndBattleFormationsNew';
import { WndGameMain } from '../../../src/wnds/campaign/WndGameMain';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { WndServiceItemArrange } from '../../../src/wnds/customer/service_item/WndServiceItemArrange';
import { WndFeastHeroPost } from '../../../src/wnds/draw_card/WndFeastHeroPost';
import { WndEventMain } from '../../../src/wnds/events/WndEventsMain';
import { EVENT_Move_Hero_Node } from '../../../src/wnds/hero/HeroDrag';
import { E_HeroSharePage, WndHeroShareMain } from '../../../src/wnds/hero/WndHeroShareMain';
import { WndHeroUpgradeMain } from '../../../src/wnds/hero/WndHeroUpgradeMain';
import { onTurn } from '../../../src/wnds/kit/Poster';
import { ask } from '../../../src/wnds/kit/requests';
import { MonopolyMain } from '../../../src/wnds/monopoly/MonopolyMain';
import { openBoard } from '../../../src/wnds/monopoly/openBoard';
import { GuideLight } from '../../../src/wnds/new_guide/GuideLight';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideTip } from '../../../src/wnds/new_guide/GuideTip';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { subStateOf } from '../../../src/wnds/new_guide/progress';
import { newMansionSkins, newPlayerSkins } from '../../../src/wnds/player/skin/newSkins';
import { JumpPageUtils } from '../../../src/wnds/utils/JumpPageUtils';
import { MonopolyCommonParam } from '../../../src/wnds/utils/MonopolyCommonParam';
import { PlotActivateUtils, plotPeople } from '../../../src/wnds/utils/PlotActivateUtils';
import { pages } from '../../../src/wnds/utils/pages';
import { arrive, delayFiles } from '../../support/arrive';
import { Pupil } from '../../support/Pupil';
import { cellsOf, openWindow } from '../../support/screens';
import { DEVELOPED } from '../../support/server';

const { Battle, Hero: Heroes, Monopoly, Short, Short_2, TrialWeapon } = E_Guide_Main;
const { FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;
const { CaoCao, LiBai, SunWuKong } = E_HeroConfigId;
/** So long without news, and none are left. */
const CALM_MS = 10_000;
const HALLS = [GravityChamber, AbilityChamber, Bathroom, TherapyRoom];

interface Case {
  /** The lessons that are open; all of them are to be done in the end. */
  readonly lessons: readonly (readonly [group: E_Guide_Main, ...steps: number[]])[];
  /** Where the main line stands; at its head unless said. */
  readonly quest?: number;
  /** Changes the player on the server. */
  readonly given?: (role: Player, now: number) => unknown;
  /** Leads from the mansion to where the lesson begins. */
  readonly go?: () => unknown;
  /** What the player does by himself, between his taps. */
  readonly meanwhile?: () => unknown;
  /** A button that he presses by himself. */
  readonly habit?: RegExp;
}

const give = (role: Player, ...ids: readonly number[]): void => {
  for (const id of ids) role.putRes(id, 100_000);
};
const enter = (hall: E_BIZVenueType) => () => JumpPageUtils.enterVenue?.(hall, () => {});

function beforeFirstBoss({ chapter }: Player): void {
  assign(chapter, { chapterId: 1, bossLevel: 5, autoFightPass: true });
  chapter.removePassLog('1-5-1');
}

function fightBoss(playRule: E_PlayRule): void {
  assign(CDBossReward.getData(5), { playRule, playParam: [2, 100, 5000, 100_000] });
  Loader.setLocalStorage(AUTO_RELEASE_HERO_SKILL_STORAGE_PREV + MyServer.sdPlayer.playerId, 'false');
  // Only what was paid for can be won. Other lessons count the energy that is left.
  const levelType = E_LevelType.NormalLevel;
  role.putRes(E_ResId.Energy, role.getRes(E_ResId.Energy) + (CDEnergyExpend.getData(levelType)?.expend ?? 0));
  void MyServer.deliver('battle/energy/UseEnergy', { levelType });
  WndBattle.open(assign(BattleRecordParam.create(), { playType: E_BattleType.Chapter, chapterId: 1, bossLevel: 5 }));
}

function orderService(): void {
  const hall = BIZWorld.world?.getVenue(FightHall);
  if (!hall || hall.venue.getDeviceProjectValues().length) return;
  const customer = BIZCustomer.create(hall, E_BIZCustomerType.XiaoHongMao, E_BIZCustomerCreateFrom.PlayerGuide);
  if (!customer) return;
  BIZDeviceProject.orderForStory(customer, 1000);
  // Heroes leave the customers of a story to the player.
  BIZDeviceProject.create(customer).notAngryForever = false;
}

const runningBattle = () => (BDWorld.bossWorld?.gameTime && !BDWorld.bossWorld.pauseGame.size() ? BDWorld.bossWorld : null);
/** Heroes are offered from the second level on. */
function gainLevels(): void {
  const world = runningBattle();
  const levels = world?.bossBattle?.levelupRes;
  if (!levels || levels.skillSelectIndex > 1) return;
  levels.skillSelectIndex = 2;
  world.dispatch(E_BDWorldEvent.SelectSkill);
}

const endBattle = (isWon: boolean) => (): void => {
  const world = runningBattle();
  if (world && !world.battleCompleteState) BDWorld.complete(world, isWon);
};

function walkIntoCircle(): void {
  const { ctrlPlayer, playType } = BDWorld.bossWorld ?? {};
  const zone = playType?.lightFormation?.getCircleValues()[0]?.zone;
  if (ctrlPlayer && zone) assign(ctrlPlayer, { x: zone.x, y: zone.y });
}

/** The player throws the dice on the second board, and each throw leads to such a cell. */
const onBoard = (step: E_Guide_Monopoly, cell: E_MiniWorldCellType): Case => ({
  lessons: [[Monopoly, step]],
  given(role) {
    role.miniWorldMgr.parse({ level: 2, isInStreet: false, normalWorld: { worldId: 2, pos: 2, circle: 1 } }, false);
    give(role, E_ResId.Dice);
  },
  go() {
    assign(E_MiniWorldConfig, { Test_Cell_Type: cell });
    openBoard();
  },
  habit: /btn_dice$/,
});

const CASES: Record<string, Case> = {
  training: { lessons: [[Short, E_Guide_Short.SpecializedTraining]], go: () => JumpPageUtils.openSpecialTrainingPage(FightHall, true) },
  'gifts for a customer': {
    lessons: [
      [Short, E_Guide_Short.CustomerCollection, E_Guide_Short.RecSendGiftToCustomerReward],
      [Short_2, E_Guide_Short_2.Customer_Skill_Show],
    ],
    given(role) {
      const id = E_BIZCustomerType.Zhanzhao;
      role.business.customerMgr.putTypeInfo(id, CustomerType.create({ id, favorability: 300 }));
      give(role, ...(CDCustomer.getData(id)?.giftItem ?? []));
    },
    go: () => pages.customerBook.open(),
  },
  ...Object.fromEntries(
    HALLS.map((hall, i): [string, Case] => [
      `the game of hall ${hall}`,
      {
        lessons: [
          [Short_2, E_Guide_Short_2.ToPlay_VenueSmallGame_Gravity + i],
          [Short, E_Guide_Short.VenueSmallGame_Gravity + i],
        ],
      },
    ]),
  ),
  'hero equipment': {
    lessons: [[Short, E_Guide_Short.WearHeroEquip]],
    given: ({ heroMgr }) => {
      for (const piece of heroMgr.heroEquipMgr.getHeroEquipValues()) piece.heroId = 0;
    },
  },
  'star of a hero': { lessons: [[Short, E_Guide_Short.HeroStarLevelUp]], given: (role) => give(role, SunWuKong + 10_000, E_ResId.Coin) },
  'star of a weapon': {
    lessons: [[Short, E_Guide_Short.WeaponStarLevelUp]],
    given(role) {
      assign(role.weaponMgr.getWeapon(E_WeaponType.PoDao), { topped: 1, subTopped: 0 });
      give(role, ...(CEWeaponTopped.getNextLevelConfig(E_WeaponType.PoDao, 1, 0)?.expendId ?? []));
    },
  },
  'six in the starting team': { lessons: [[Heroes, E_Guide_Hero.StartingSix]] },
  errand: {
    lessons: [[Heroes, E_Guide_Hero.HeroTask]],
    given: ({ business }) => {
      for (const { heroTask } of business.streetMgr.getBuildingValues()) heroTask.acceptTime = 0;
    },
  },
  'ten draws': {
    lessons: [[Short_2, E_Guide_Short_2.DrawCardInNormal]],
    given: (role) => give(role, E_ResId.DrawCoupon),
    go() {
      MyServer.sdPlayer.guideMgr.removeFeatureUnlockLog(E_GameFeature.RecruitmentWeapon);
      pages.draw.open();
    },
  },
  club: { lessons: [[Short_2, E_Guide_Short_2.GuildOpen]] },
  arena: {
    lessons: [[Short, E_Guide_Short.FirstPlayArena]],
    given: (role) => give(role, E_ResId.PVPChallenge),
    go: () => pages.arena.open(),
  },
  invasion: {
    quest: 8011,
    lessons: [
      [Short_2, E_Guide_Short_2.Battle_Entrance_MonsterInvasion],
      [Short, E_Guide_Short.InvasionBattle],
    ],
    given: (role) => give(role, E_ResId.MonsterInvade),
  },
  tower: { quest: 200002, lessons: [[Short_2, E_Guide_Short_2.Battle_Entrance_DungeonUniverse]] },
  'reward of the tower, and talents': {
    lessons: [[Short, E_Guide_Short.CuratorTraining]],
    given(role, now) {
      role.battleMgr.challengeMgr.parse({ level: 1, challengePassLog: { 1: { level: 1, passTime: now } } }, false);
      give(role, E_ResId.BreakthroughKey);
    },
  },
  'work in the street': {
    lessons: [[Heroes, E_Guide_Hero.AccreditStreetBuilding]],
    given: ({ business }) =>
      business.streetMgr.getBuilding(E_BIZStreetBuilding.EquipmentStore)?.workMgr.parse({ scheduleTime: 0, workHero: { 0: -1 } }, false),
    go: () => pages.street.open(),
  },
  'first case': {
    lessons: [[E_Guide_Main.Event, E_Guide_Event.PlayMain]],
    // Where all places are taken nobody is told how the next case comes.
    given({ eventMgr }) {
      eventMgr.clearEventMap(true);
      eventMgr.index = 0;
    },
  },
  'LiBai joins a run': {
    lessons: [[Battle, E_Guide_Battle.TeamHero]],
    given: ({ heroMgr }) => heroMgr.putHero(LiBai, Hero.create({ configId: LiBai, level: 1, starLevel: 5 })),
    go: () => pages.quickForward.open(null, () => {}),
  },
  'LiBai in charge, and at work': {
    lessons: [
      [Heroes, E_Guide_Hero.AccreditVenue],
      [Short, E_Guide_Short.LiBaiDeviceProject],
    ],
    given(role) {
      role.heroMgr.putHero(LiBai, Hero.create({ configId: LiBai, level: 1, starLevel: 5 }));
      role.business.getVenue(FightHall)?.accreditMgr.parse({ accreditHero: { 0: -1, 1: -1 } }, false);
    },
    go: enter(FightHall),
    meanwhile: orderService,
  },
  'the first boss, and steering': {
    lessons: [
      [Battle, E_Guide_Battle.BgHangupBattleToBoss, E_Guide_Battle.BattleFightMovePlayer],
      [Short_2, E_Guide_Short_2.BattleFightMovePlayer],
    ],
    given: beforeFirstBoss,
  },
  'a lost battle': {
    lessons: [[Battle, E_Guide_Battle.LeaveLoseBattle]],
    given: beforeFirstBoss,
    go: () => fightBoss(E_PlayRule.None),
    meanwhile: endBattle(false),
  },
  'the lent weapon': {
    lessons: [[TrialWeapon, E_Guide_TrialWeapon.Trial]],
    given(role) {
      beforeFirstBoss(role);
      role.weaponMgr.removeWeapon(E_WeaponType.HeiJingQuanBi);
    },
    meanwhile: endBattle(false),
  },
  'the first win': {
    lessons: [[Battle, E_Guide_Battle.ChapterBattleFirstWin]],
    given: beforeFirstBoss,
    go: () => fightBoss(E_PlayRule.None),
    meanwhile: endBattle(true),
  },
  'choice of a skill': {
    lessons: [[Battle, E_Guide_Battle.BattleSelectSkill]],
    given: beforeFirstBoss,
    go: () => fightBoss(E_PlayRule.None),
    meanwhile: gainLevels,
  },
  'the board and its dice': { lessons: [[Monopoly, E_Guide_Monopoly.UnLockMonopoly, E_Guide_Monopoly.PlayDice]] },
  'level of the board': onBoard(E_Guide_Monopoly.LevelUpChess, E_MiniWorldCellType.Start),
  shield: onBoard(E_Guide_Monopoly.Shield, E_MiniWorldCellType.Defense),
  fund: onBoard(E_Guide_Monopoly.HappyFund, E_MiniWorldCellType.HappyFund),
  'treasure hunt': onBoard(E_Guide_Monopoly.KickTheGuild, E_MiniWorldCellType.KickTheGuild),
  'board of the street': onBoard(E_Guide_Monopoly.Street, E_MiniWorldCellType.Transportation),
  'star on a cell': {
    lessons: [[Monopoly, E_Guide_Monopoly.TileStarUp]],
    given: ({ miniWorldMgr }) => miniWorldMgr.parse({ isInStreet: false, level: 1, normalWorld: { worldId: 1, pos: 1 } }, false),
    go() {
      MonopolyCommonParam.deviceAreaLevelMap.clear();
      for (const id of MyServer.sdPlayer.business.getVenue(FightHall)?.getDeviceKeys() ?? []) MonopolyCommonParam.addUnlockDeviceMap(id);
      openBoard();
    },
  },
  relics: {
    lessons: [[Short_2, E_Guide_Short_2.Battle_Entrance_TimeSpaceRelics]],
    given: ({ battleMgr }) => (battleMgr.timeSpaceRelics.level = 0),
  },
  ladder: {
    lessons: [[Short_2, E_Guide_Short_2.Battle_Entrance_BattleKing]],
    given: (role) => give(role, E_ResId.BattleKingMatch),
  },
  royale: { lessons: [[Short, E_Guide_Short.FirstEnterTimeExtreme]], go: () => pages.timeExtreme.open() },
  dominator: {
    quest: 200060,
    lessons: [
      [
        Short_2,
        E_Guide_Short_2.Battle_Entrance_Dominator,
        E_Guide_Short_2.Dominator_Battle_Select_Buff,
        E_Guide_Short_2.Dominator_Battle_Tip_Boss,
        E_Guide_Short_2.Dominator_Battle_GameOver,
      ],
    ],
    given: (role) => give(role, E_ResId.DominatorTest),
  },
  'automatic skills': { lessons: [[Short, E_Guide_Short.ToOpenHeroAutoReleaseSkill]], go: () => fightBoss(E_PlayRule.None) },
  'formation defence': { lessons: [[Short, E_Guide_Short.FirstPlayFormationDefense]], go: () => fightBoss(E_PlayRule.FormationDefense) },
  'circles of light': {
    lessons: [[Short, E_Guide_Short.FirstPlayLightFormation]],
    go: () => fightBoss(E_PlayRule.LightFormation),
    meanwhile: walkIntoCircle,
  },
};

// The server takes its luck when it starts. On the board a treasure is to lie wherever there may be one.
const luck = Math.random;
let isLoaded = false;
Math.random = () => (isLoaded ? 0 : luck());

const {
  t,
  server,
  player: role,
} = await arrive((player, now) => {
  player.parse({ ...samplePlayer(now).stringify(false), playerId: player.playerId }, false);
  for (const feature of CDUnlockFeature.dataMap.getKeys()) player.guideMgr.putFeatureUnlockLog(feature, now);
  // A new day brings the seasons.
  player.playerInfo.loginTime = 0;
  // At the head of the main line no lesson comes too late, and no story interferes.
  player.taskMgr.parse({ mainTask: { 1: { taskId: 1 } } }, false);
  player.taskMgr.removeMainTask(132);
  for (const id of HALLS) {
    const row = CDDevice.dataMap.getValues().find(({ venueId, isDefaultUnlock }) => venueId === id && !isDefaultUnlock);
    const device = row ? { [row.id]: { id: row.id, showLevel: 1, unlockTime: { 1: now } } } : {};
    player.business.putVenue(id, Venue.create({ id, buildingTime: now - 1e7, unlockTime: now, device }));
  }
}, DEVELOPED);
const pupil = new Pupil(t);

function openOnly(lessons: Case['lessons']): void {
  for (let group = E_Guide_Main.Comic; group < E_Guide_Main.EnumCount; group++) {
    const sub = subStateOf(group);
    sub.complete = false;
    for (let step = 1; step < 30; step++) sub.putState(step, 1);
  }
  // One of these stays open in any case, or the tutorial would be over for this login.
  for (const step of [E_Guide_Short.FirstEnterTimeExtreme, E_Guide_Short.FirstPlayArena]) subStateOf(Short).removeState(step);
  for (const [group, ...steps] of lessons) for (const step of steps) subStateOf(group).removeState(step);
}
openOnly([]);
// What the day has brought comes first: some of it greets him, the rest comes once he has touched something himself.
for (let part = 0; part < 2; part++) {
  let calm = t.clock.now + CALM_MS;
  await pupil.playUntil(() => {
    if (!pages.mansion.isOnTop()) calm = t.clock.now + CALM_MS;
    return t.clock.now > calm;
  }, 120_000);
  for (const phase of ['start', 'end'] as const) t.touch(phase, 5, 5);
}

afterEach(async () => {
  pupil.trail.length = pupil.errors.length = 0;
  GuideMain.checkToRunNextGuide();
  openOnly([]);
  pupil.habit = null;
  WndMgr.popTo(WndMgr.getWindowsByClass(WndMansion) as WndMansion);
  // A battle that a lesson has begun is fought to its end.
  await pupil.playUntil(() => pages.mansion.isOnTop(), 200_000);
});

/** Leads the player to where the lessons begin. */
async function begin({ lessons, quest = 1, given, go, habit }: Case): Promise<void> {
  await pupil.playUntil(() => pages.mansion.isOnTop() && GuideMain.isMansionReady(), 120_000);
  role.taskMgr.clearMainTaskMap();
  role.taskMgr.parse({ mainTask: { [quest]: { taskId: quest } } }, false);
  given?.(role, t.platform.now());
  server.sessionOf(role.playerId)?.pushPlayer();
  await pupil.wait(500);
  openOnly(lessons);
  pupil.taught.clear();
  pupil.covered.clear();
  pupil.habit = habit ?? null;
  isLoaded = !!habit;
  go?.();
}

/** And sees them through, until they are done or the test holds. */
async function learn(one: Case, isOver: () => unknown): Promise<void> {
  await begin(one);
  const { lessons, meanwhile } = one;
  const names = lessons.flatMap(([group, ...steps]) => steps.map((step) => GuideMain.getGuideSubKey(group, step)));
  const isDone = (): boolean => {
    meanwhile?.();
    return (isOver() || names.every((name) => pupil.taught.has(name))) && !GuideMain.isInGuideOrWaitToGuide();
  };
  await pupil.playUntil(isDone, 200_000);
}

test.each(Object.entries(CASES))('%s', async (_name, lessons) => {
  await learn(lessons, () => false);
  const held = [...(BDWorld.runningWorld?.pauseGame.getKeys() ?? []), ...(BIZWorld.world?.getPauseKeys() ?? [])];
  expect(held.filter((key) => /guide|next|buff_zone/i.test(key))).toEqual([]);
  expect([...pupil.covered]).toEqual([]);
  // He may be asked for patience, but not again and again.
  expect(pupil.trail.filter((move) => move.includes('稍等')).length).toBeLessThan(3);
});

/** Whatever comes for nothing is used up for today, but for the dice that lead to a lesson. */
function useUp(player: Player): void {
  for (const resId of CDGeneralCount.dataMap.getKeys()) if (resId !== E_ResId.Dice) player.putRes(resId, 0);
  for (const group of player.expendItemMgr.getExpendItemMapValues())
    for (const item of group.getExpendItemValues()) assign(item, { buyCountByFree: 99, buyCountByAd: 99, buyCountByShared: 99 });
}

test.each(Object.entries(CASES))('%s: nobody is made to pay for what he had for nothing before', async (_name, lessons) => {
  let diamonds = 0;
  const given = (player: Player, now: number): void => {
    lessons.given?.(player, now);
    useUp(player);
    diamonds = player.getRes(E_ResId.Diamond);
  };
  // A lesson that needs what is missing never begins.
  let calmSince = Infinity;
  const isCalm = (): boolean => {
    calmSince = GuideMain.isInGuideOrWaitToGuide() ? Infinity : Math.min(calmSince, t.clock.now);
    return t.clock.now - calmSince > 2 * CALM_MS;
  };
  await learn({ ...lessons, given }, isCalm);
  expect(role.getRes(E_ResId.Diamond)).toBeGreaterThanOrEqual(diamonds);
});

test('who loses the battle before he has found a circle of light is free of its lesson', async () => {
  openOnly([[Short, E_Guide_Short.FirstPlayLightFormation]]);
  fightBoss(E_PlayRule.LightFormation);
  await pupil.playUntil(() => GuideMain.guideState.loopWait, 20_000);
  assign(BDWorld.bossWorld?.playType.lightFormation, { endTime: 0 });
  await pupil.playUntil(() => pages.mansion.isOnTop() && !GuideMain.isInGuideOrWaitToGuide(), 30_000);
  expect(GuideMain.isStepDone(Short, E_Guide_Short.FirstPlayLightFormation)).toBe(false);
});

test('whoever jumps away from the heroes while he should fill the team is free at once', async () => {
  await pupil.playUntil(() => pages.mansion.isOnTop() && GuideMain.isMansionReady(), 120_000);
  for (let seat = 0; seat < 6; seat++) MyServer.sdPlayer.heroMgr.startingHero.putHero(seat, 0);
  openOnly([[Heroes, E_Guide_Hero.StartingSix]]);
  await pupil.playUntil(() => GuideMain.guideState.inGuide && GuideMain.guideState.third === 3, 20_000);
  await pupil.wait(1000);
  // Nobody has told him yet how to do it.
  expect(GuideMain.guideState.tip?.tipWord).toContain('长按');
  pages.mansion.returnTo();
  await pupil.wait(500);
  expect(GuideMain.isInGuideOrWaitToGuide()).toBe(false);
});

/** With the fourth one another page opens. */
function winRewards({ chapter }: Player): void {
  for (const { passKey, getRewardKey } of CDChapterPassReward.dataMap.getValues().slice(0, 4)) {
    chapter.putPassLog(passKey, 1);
    chapter.removeRecvProcessRewardLog(getRewardKey);
  }
}
const sixSeats: Case = {
  lessons: [[Heroes, E_Guide_Hero.StartingSix]],
  given({ heroMgr: { startingHero } }) {
    for (const seat of startingHero.getHeroKeys()) startingHero.putHero(seat, 0);
  },
};
function sendLiBaiHome({ heroMgr }: Player): void {
  heroMgr.putHero(LiBai, Hero.create({ configId: LiBai, level: 1, starLevel: 5 }));
  const team = heroMgr.getHeroTeam(heroMgr.onBattleTeam);
  for (const seat of team?.getHeroKeys() ?? []) if (team?.getHero(seat) === LiBai) team.putHero(seat, -1);
}

/** The next frame comes before his next tap. */
function hide(lit: SceneNode): void {
  lit.active = false;
  GuideMain.checkSwallowEvent();
}

function lookAtHero(): void {
  WndHeroUpgradeMain.open(CaoCao, [CaoCao], 0);
  t.platform.after(1000, () => IAsync.dispatch(EVENT_Move_Hero_Node));
}

const openDevices = (): void => IAsync.dispatch(E_AsyncEvent.ShowDeviceUnlockBox, true);

const smallShop: Case = {
  ...CASES['work in the street'],
  given(player, now) {
    CASES['work in the street'].given?.(player, now);
    assign(player.business.streetMgr.getBuilding(E_BIZStreetBuilding.EquipmentStore) ?? expect.fail(), { level: 1 });
  },
};
function sendWorker(): void {
  const [hero] = MyServer.sdPlayer.heroMgr.getHeroKeys().filter((id) => !SDHero.isWorking(MyServer.sdPlayer, id));
  void ask('business/building/ScheduleHeroWork', { buildingId: E_BIZStreetBuilding.EquipmentStore, heroIdList: [hero] });
}

/** The player has never thrown the dice, and the first throw leads to such a cell. */
const firstThrow = (cell: number, ...lessons: readonly E_Guide_Monopoly[]): Case => ({
  lessons: [[Monopoly, E_Guide_Monopoly.PlayDice, ...lessons]],
  given(role, now) {
    role.overviewMgr.putExpansionLog(E_ExtendBuilding.MiniWorld, now);
    role.miniWorldMgr.parse({ level: 1, isRolledDice: false, isInStreet: false, normalWorld: { worldId: 1, pos: 1 } }, false);
    give(role, E_ResId.Dice);
  },
  go() {
    assign(E_MiniWorldConfig, { Test_Cell_Type: cell });
    openBoard();
  },
});

test('whose first throw leads to a treasure learns at once how to find it', async () => {
  const one = firstThrow(E_MiniWorldCellType.KickTheGuild, E_Guide_Monopoly.KickTheGuild);
  await learn({ ...one, habit: /btn_dice$/ }, () => pupil.taught.size);
  expect([...pupil.taught]).toEqual(['KickTheGuild']);
});

test('whose first throw leads to an event hears the rest about the dice after it', async () => {
  const one = firstThrow(E_MiniWorldCellType.RandomEvent);
  const go = (): void => {
    one.go?.();
    isLoaded = true;
  };
  await learn({ ...one, go }, () => false);
});

test.each<[string, Case, lit?: string, happen?: (lit: SceneNode) => unknown]>([
  ['the dice are refused', firstThrow(0), 'monopoly_play_dice', () => role.putRes(E_ResId.Dice, 0)],
  [
    'the list of devices is open',
    { ...CASES['LiBai in charge, and at work'], lessons: [[Heroes, E_Guide_Hero.AccreditVenue]] },
    undefined,
    openDevices,
  ],
  ['the only place in the shop is taken before the lesson gets there', smallShop, 'street_to_enter_build', sendWorker],
  ['the roster is open', { ...sixSeats, go: () => WndHeroShareMain.open().updatePage(E_HeroSharePage.Roster) }],
  ['a hero is looked at before his seat is sure', sixSeats, 'long_press_hero_six', lookAtHero],
  ["a shop's menu goes", CASES['work in the street'], 'to_street_building_inside', hide],
  [
    'more rewards wait than the first',
    { lessons: [[Short, E_Guide_Short.GetPassChapterReward]], given: winRewards, go: () => WndGameMain.tranToOpen() },
  ],
  [
    'LiBai comes after a run',
    { ...CASES['LiBai joins a run'], given: sendLiBaiHome, go: () => WndQuickFightWin.open(new CDSmallBossChapter(), GameReward.create()) },
  ],
])('when %s nobody is held', async (_name, one, lit, happen) => {
  let isDue = false;
  const meanwhile = (): void => {
    const { inGuide, light } = GuideMain.guideState;
    if (isDue || !(lit ? GuideLight.listenEventName === lit && light?.showInView : inGuide)) return;
    isDue = true;
    happen?.(light?.node as SceneNode);
  };
  await learn({ ...one, meanwhile }, () => isDue);
  // No lesson was stuck.
  expect(pupil.errors).toEqual([]);
});

const recruit = (): void => {
  for (let i = 0; i < 4; i++) BIZMansion.autoRecruitCustomer(null, E_BIZCustomerCreateFrom.PlayerGuide);
};

function refreshRelics(player: Player): void {
  player.battleMgr.timeSpaceRelics.level = 0;
  give(player, E_ResId.Energy);
}

test.each<[string, Case, happen?: () => void]>([
  ['the last visitor comes', { quest: 6, lessons: [[Short, E_Guide_Short.RecruitCustomer]] }, recruit],
  ['a new battle was shown', { ...CASES.relics, given: refreshRelics }],
])('who is elsewhere when %s is free there, and led on at home', async (_name, one, happen) => {
  await begin(one);
  await pupil.playUntil(() => GuideMain.isInGuideOrWaitToGuide() && GuideMain.guideState.third === 1, 60_000);
  enter(FightHall)();
  await pupil.wait(2000);
  happen?.();
  const since = t.clock.now;
  await pupil.playUntil(() => t.clock.now - since > 20_000, 30_000);
  expect([GuideMain.isInGuideOrWaitToGuide(), GuideMain.guideState.inGuide]).toEqual([true, false]);
  pages.mansion.returnTo();
  await pupil.playUntil(() => !GuideMain.isInGuideOrWaitToGuide() && pupil.taught.size, 60_000);
});

test.each(['gifts for a customer', 'LiBai in charge, and at work'])('%s: who is led home from there is free', async (name) => {
  await begin(CASES[name]);
  await pupil.playUntil(() => GuideMain.guideState.loopWait, 60_000);
  pages.mansion.returnTo();
  await pupil.wait(500);
  expect(GuideMain.isInGuideOrWaitToGuide()).toBe(false);
});

test('whoever looks at the planets while his team runs is free there, and led on when he is back', async () => {
  const given = ({ chapter }: Player): unknown => assign(chapter, { chapterId: 1, bossLevel: 1 }).removePassLog('1-1-1');
  const go = (): unknown => pages.quickForward.open(null, () => {});
  await begin({ lessons: [[Battle, E_Guide_Battle.WatchAutoFight]], given, go });
  await pupil.playUntil(() => GuideMain.guideState.loopWait, 60_000);
  pages.chapterSelect.open();
  await pupil.wait(20_000);
  expect([pupil.errors, GuideMain.guideState.inGuide]).toEqual([[], false]);
  WndMgr.close(pages.chapterSelect.wnd as WndClass);
  await pupil.playUntil(() => pupil.taught.size, 60_000);
});

test.each([
  ['who has tapped on the shop before the lesson asks for it', 0],
  ['whose shop has just finished its next level', 1],
])('%s is led inside all the same', async (_who, levelUpTime) => {
  const { EquipmentStore } = E_BIZStreetBuilding;
  const one = CASES['work in the street'];
  const given = (player: Player, now: number): void => {
    one.given?.(player, now);
    assign(player.business.streetMgr.getBuilding(EquipmentStore) ?? expect.fail(), { levelUpTime });
  };
  await begin({ ...one, given });
  await pupil.playUntil(() => GuideLight.listenEventName === 'street_to_enter_build', 60_000);
  if (!levelUpTime) IAsync.dispatch(E_AsyncEvent.ShowBuildingButton, EquipmentStore);
  await pupil.playUntil(() => pages.streetInside.isOpen, 10_000);
  await pupil.playUntil(() => !GuideMain.isInGuideOrWaitToGuide(), 60_000);
});

test('from a tower that a jump out of a hall has opened the talents are reached, too', async () => {
  const go = (): unknown => JumpPageUtils.enterVenue?.(FightHall, () => JumpPageUtils.storePage(E_JumpType.Tower));
  await learn({ ...CASES['reward of the tower, and talents'], go }, () => false);
});

test('ten draws are taught in the normal pool, whichever the player looks at', async () => {
  const { Normal, Special } = E_CardPoolType;
  const drawn = (): (number | undefined)[] => [Normal, Special].map((pool) => role.luckDrawMgr.getLuckDrawInfo(pool)?.totalDrawCount);
  const [normal = 0, special] = drawn();
  const given = (player: Player): void => {
    give(player, E_ResId.DrawCoupon);
    pages.draw.open(Special);
  };
  const go = (): void => void MyServer.sdPlayer.guideMgr.removeFeatureUnlockLog(E_GameFeature.RecruitmentWeapon);
  await learn({ lessons: [[Short_2, E_Guide_Short_2.DrawCardInNormal]], given, go }, () => false);
  expect(drawn()).toEqual([normal + 10, special]);
});

test('the duckling who is called back for his quest keeps nobody who leaves him, and is served as the lesson shows', async () => {
  const go = (): void => {
    PlotActivateUtils.plotStateMap.put(20, E_PlotState.FinishPlot);
    plotPeople.recall();
    enter(FightHall)();
  };
  const duckling: Case = { quest: 15, lessons: [[Short, E_Guide_Short.UglyDucklingDeviceProject]], go };
  await begin(duckling);
  await pupil.playUntil(() => pupil.taught.size, 60_000);
  pages.mansion.returnTo();
  await pupil.wait(500);
  expect(GuideMain.isInGuideOrWaitToGuide()).toBe(false);
  // When he has lost his patience he can be called again.
  const guests = () => BIZWorld.world?.getVenue(FightHall)?.venue.getCustomerValues() ?? [];
  await pupil.playUntil(() => !guests().some(({ customer }) => customer.fromType === E_BIZCustomerCreateFrom.PlotWish), 200_000);
  await begin(duckling);
  // A finger that has tapped on since before the view moved to him opens his order.
  await t.until(() => pages.venue.isOnTop(), 20_000);
  for (let taps = 0; taps < 60 && !WndMgr.isWindowsInStack(WndServiceItemArrange); taps++) {
    for (const phase of ['start', 'end'] as const) t.touch(phase, WndMgr.sw / 2, WndMgr.sh / 2);
    await pupil.wait(150);
  }
  expect(WndMgr.isWindowsInStack(WndServiceItemArrange)).toBe(true);
  await pupil.playUntil(() => pupil.taught.size && !GuideMain.isInGuideOrWaitToGuide(), 200_000);
  expect([...pupil.covered]).toEqual([]);
});

function readyForBoss(player: Player): void {
  beforeFirstBoss(player);
  give(player, E_ResId.Energy);
}

test('before the first boss the player takes along whom he likes, and stays with his team', async () => {
  const { heroMgr } = MyServer.sdPlayer;
  const team = (): number[] =>
    heroMgr
      .getHeroTeam(heroMgr.onBattleTeam)
      ?.getHeroValues()
      .filter((id) => id > 0) ?? [];
  const given = (player: Player): void => {
    readyForBoss(player);
    const seats = player.heroMgr.getHeroTeam(player.heroMgr.onBattleTeam);
    for (const seat of seats?.getHeroKeys() ?? []) seats?.putHero(seat, seat ? -1 : CaoCao);
  };
  await begin({ lessons: [[Battle, E_Guide_Battle.BgHangupBattleToBoss]], given });
  const isChosen = (): boolean => GuideLight.listenEventName === 'leave_battle_formation' && !!GuideMain.guideState.light?.showInView;
  await pupil.playUntil(isChosen, 60_000);
  const [other] = cellsOf(openWindow(WndBattleFormationsNew).need('scroll_view_root')).filter(
    (card) => !NodeUtils.need(card, 'battle_in').active,
  );
  t.tap(other);
  await pupil.wait(500);
  expect(team()).toHaveLength(3);
  // A long press counts as a tap.
  const { x, y } = other.toWorld(new Vector2());
  t.touch('start', x, y);
  await pupil.wait(1000);
  t.touch('end', x, y);
  await pupil.wait(500);
  expect([team().length, WndMgr.isWindowsInStack(WndHeroUpgradeMain)]).toEqual([2, false]);
});

const STEERING: Case['lessons'] = [
  [Battle, E_Guide_Battle.BattleFightMovePlayer],
  [Short_2, E_Guide_Short_2.BattleFightMovePlayer],
];
const canSteer = (): boolean => STEERING.some(([group, step]) => GuideMain.isStepDone(group, step));

test('who skips his first boss reads nothing about fighting, and learns to steer when he fights', async () => {
  const row = CDBossReward.getData(5);
  const { skipNeedPower = 0, skipHeroPower = 0 } = row ?? {};
  assign(row, { skipNeedPower: 1, skipHeroPower: 0 });
  const lessons: Case['lessons'] = [[Battle, E_Guide_Battle.BgHangupBattleToBoss], ...STEERING];
  await learn({ lessons, given: readyForBoss }, () => WndMgr.isWindowsInStack(WndBattleWin));
  await pupil.wait(1000);
  expect([GuideMain.guideState.tip, canSteer()]).toEqual([null, false]);
  assign(row, { skipNeedPower, skipHeroPower });
});

test('where a formation fights nobody is asked to steer', async () => {
  const go = (): void => fightBoss(E_PlayRule.FormationDefense);
  await learn({ lessons: STEERING, given: beforeFirstBoss, go }, () => (BDWorld.bossWorld?.gameTime ?? 0) > 3000);
  expect(canSteer()).toBe(false);
});

test.each([
  ['himself', 'playerSkin', 4, newPlayerSkins],
  ['the mansion', 'mansionSkin', E_MansionSkinType.DragonBoat, newMansionSkins],
] as const)('a hand leads from a new look for %s to where it is put on', async (_name, look, id, news) => {
  role.settingsMgt[`${look}Unlock`].put(id, t.platform.now());
  server.sessionOf(role.playerId)?.pushPlayer();
  // What else he was given comes first.
  const reward = GameReward.create();
  reward.putRes(E_ResId.Coin, 1);
  const other = WndGetReward.open(reward);
  news.checkToOpen(id);
  await pupil.wait(15_000);
  expect(pages[look].isOpen).toBe(false);
  other.close();
  // A poster that becomes due meanwhile waits.
  await pupil.playUntil(() => GuideWeak.inGuide, 20_000);
  let hasPosted = false;
  onTurn(
    E_MutualExclusionWnd.FeastHero,
    () => !hasPosted,
    () => (hasPosted = !!WndFeastHeroPost.open()),
  );
  await pupil.wait(3000);
  await pupil.playUntil(() => role.playerInfo[look] === id, 60_000);
  await pupil.playUntil(() => hasPosted && pages.mansion.isOnTop(), 30_000);
});

test('who may choose a hero before his first boss is not kept waiting, and reads afterwards how to fight', async () => {
  const given = (player: Player): void => {
    readyForBoss(player);
    player.vipMgr.vipLevel = CDVipLevel.dataMap.size() - 1;
  };
  const row = CDBossReward.getData(5);
  const { skipNeedPower = 0 } = row ?? {};
  assign(row, { skipNeedPower: 1e9, playRule: E_PlayRule.None });
  await learn({ lessons: [[Battle, E_Guide_Battle.BgHangupBattleToBoss]], given }, () => false);
  await pupil.playUntil(() => runningBattle(), 10_000);
  role.vipMgr.vipLevel = 0;
  assign(row, { skipNeedPower });
});

test.each<[string, Case, firstTip: number]>([
  ['first case', CASES['first case'], 130001],
  ['first boss', { lessons: [[Battle, E_Guide_Battle.BgHangupBattleToBoss]], given: readyForBoss }, 1200001],
])('%s: where files come late the lesson waits for them', async (_name, lessons, firstTip) => {
  const { read } = assets.source;
  delayFiles(t.platform, 2000);
  ResCleaner.clean();
  const tips = vi.spyOn(GuideTip, 'open').mockClear();
  const since = t.clock.now;
  await learn(lessons, () => false);
  assets.source.read = read;
  expect(tips.mock.calls[0]?.[0]).toBe(firstTip);
  // A lesson that is broken off rests for a minute.
  expect(t.clock.now - since).toBeLessThan(60_000);
});

test.each<[string, Case, lost: RegExp, wnd: WndClass]>([
  ['first case', CASES['first case'], /events_main/, WndEventMain],
  ['dice', { lessons: [[Monopoly, E_Guide_Monopoly.PlayDice]], go: () => void openBoard() }, /monopoly\/chessboard$/, MonopolyMain],
])('%s: a layout that never comes locks nobody into the lesson', async (_name, lessons, lost, wnd) => {
  const { read } = assets.source;
  assets.source.read = (...args) => void (lost.test(args[0]) || read(...args));
  ResCleaner.clean();
  await begin(lessons);
  await pupil.playUntil(() => WndMgr.isWindowsInStack(wnd), 60_000);
  const since = t.clock.now;
  const isOver = (): boolean => {
    // The lesson says that it is stuck.
    pupil.errors.length = 0;
    return t.clock.now - since > 50_000;
  };
  await pupil.playUntil(isOver, 60_000);
  assets.source.read = read;
  expect(GuideMain.guideState.inGuide).toBe(false);
  WndMgr.close(wnd);
  await t.run(100);
  expect(GuideMain.isInGuideOrWaitToGuide()).toBe(false);
});
