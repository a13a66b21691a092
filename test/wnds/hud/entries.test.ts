/*
 * Holds the tables of entry buttons around the mansion against the layout, the main quest line and
 * the unlock log. The code at the top brings one player home a single time, and the tests then
 * share that running game and its player. Quests are tried by making each in turn the current main
 * task and asking GuideWeak what it would guide to. The last test overwrites the unlock log and
 * leaves the features shut, so a test that needs them open must stand before it.
 */
import { expect, test } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { CDMainQuest, CDUnlockFeature } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { TaskInfo, UnRecruitHero } from '../../../src/data/struct';
import { SceneNode } from '../../../src/engine';
import { E_BIZVenueType, E_GameFeature, E_GameFeatureUnlockType, E_HeroConfigId, E_ResId, E_TaskType } from '../../../src/shared/enums';
import { CEMainQuest } from '../../../src/shared/excel_extend/task';
import { hubEntries } from '../../../src/wnds/activity/entries';
import { WndMansion } from '../../../src/wnds/business/mansion/WndMansion';
import { campaignEntries } from '../../../src/wnds/campaign/entries';
import { leftEntries, welfareEntries } from '../../../src/wnds/hud/entries/left';
import { mainEntries } from '../../../src/wnds/hud/entries/main';
import { menuEntries } from '../../../src/wnds/hud/entries/menu';
import { offerEntries } from '../../../src/wnds/hud/entries/offers';
import { HUD_ROOT } from '../../../src/wnds/hud/flyIn';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { servesQuest, weakNodes } from '../../../src/wnds/new_guide/guideNodes';
import { JumpPageUtils } from '../../../src/wnds/utils/JumpPageUtils';
import { arrive } from '../../support/arrive';
import { openWindow } from '../../support/screens';

const { LiBai } = E_HeroConfigId;
/** To talk to him, who walks about the mansion until then. */
const CHAT_QUEST = 22;

GuideMain.isWanted = false;
const { t } = await arrive((player, now) => {
  // Every feature in the table gets the present time as its unlock time, so no button of the
  // mansion is missing merely because its feature is still shut.
  for (const feature of CDUnlockFeature.dataMap.getKeys()) player.guideMgr.putFeatureUnlockLog(feature, now);
  player.heroMgr.putUnRecruitHero(LiBai, UnRecruitHero.create({ heroId: LiBai }));
  player.taskMgr.parse({ mainTask: { [CHAT_QUEST]: { taskId: CHAT_QUEST } } }, false);
});
// While the window does not exist yet, the optional chaining yields undefined and the wait goes
// on. The extra 5000 ms let what follows the opening effect settle.
await t.until(() => WndMgr.getWindowsByClass(WndMansion)?.initMansionEffectDone, 20_000);
await t.run(5000);

/**
 * The tests read just node and feature of these entries, so a loose SceneNode and an empty
 * callback are enough for welfareEntries.
 */
const mansion = [...mainEntries, ...leftEntries, ...welfareEntries(new SceneNode(), () => {}), ...menuEntries, ...offerEntries];

test('each button over the mansion has its node in the layout ui/business/main', () => {
  const hud = NodeUtils.need(openWindow(WndMansion), HUD_ROOT);
  // Collects the names that are missing instead of a yes or no, so a failure tells which buttons
  // to look for.
  expect(mansion.flatMap(({ node }) => (NodeUtils.getChildByName(hud, node) ? [] : node))).toEqual([]);
});

/** Levels, days and popularity come by themselves; a main quest may be the very one that waits, or lie behind it. */
function isOpenAt(questId: number, feature = 0): boolean {
  // Without a row, or with another kind of condition, the feature counts as open. With a main
  // quest as condition, a comparison of 0 counts as shut: a quest cannot need what it unlocks
  // itself.
  const row = CDUnlockFeature.getData(feature);
  return row?.unlockConditionType !== E_GameFeatureUnlockType.MainTask || CEMainQuest.taskSortCompareNum(questId, row.parameters) < 0;
}

test('no quest of the main line leads to what opens only behind it', () => {
  const shut = CDMainQuest.dataMap.getValues().flatMap(({ questId, questTitle, skip }) => {
    // The brackets get past the visibility check of TypeScript. A skip without a target gives
    // undefined, which isOpenAt takes as feature 0.
    const feature = JumpPageUtils['targets'].get(skip)?.feature;
    return isOpenAt(questId, feature) ? [] : `${questId} ${questTitle}: ${E_GameFeature[feature ?? 0]}`;
  });
  expect(shut).toEqual([]);
});

test('each quest of the main line has an open button in the mansion that names its type, so that the hand leads there', () => {
  const { taskMgr } = MyServer.sdPlayer;
  const hud = NodeUtils.need(openWindow(WndMansion), HUD_ROOT);
  // Keyed by the node itself, because the weak nodes carry nodes and not names. A node that is not
  // in the map gives undefined and is judged as feature 0.
  const featureOf = new Map(mansion.map(({ node, feature = 0 }) => [NodeUtils.getChildByName(hud, node), feature]));
  const isServed = ({ questId }: CDMainQuest): boolean => {
    // The quest before must go first, so that checkGuide finds this one alone and the taskConfig
    // read below belongs to it.
    taskMgr.clearMainTaskMap(true);
    taskMgr.putMainTask(questId, TaskInfo.create({ taskId: questId }));
    GuideWeak.checkGuide();
    const { taskConfig: quest } = GuideWeak;
    return !!quest && [...weakNodes].some((one) => servesQuest(one, quest) && isOpenAt(questId, featureOf.get(one.node)));
  };
  const unserved = CDMainQuest.dataMap.getValues().filter((quest) => !isServed(quest));
  expect(unserved.map(({ questId, questTitle }) => `${questId} ${questTitle}`)).toEqual([]);
});

test.each([
  [E_BIZVenueType.FightHall, 'door_1'],
  [E_BIZVenueType.Street, 'btn_street_enter'],
])('to the coins that lie in place %i leads %s', (place, name) => {
  const quest = assign(new CDMainQuest(), { questType: E_TaskType.GetResCount, param: [E_ResId.Coin, place] });
  GuideWeak.taskConfig = quest;
  // All matches are gathered, so a second node that also serves this quest fails the test just as
  // none would.
  expect([...weakNodes].flatMap((one) => (servesQuest(one, quest) ? one.node.name : []))).toEqual([name]);
});

test('entries are shut as long as their feature is; these have none, or look after themselves', () => {
  // A numeric enum also maps its numbers back to names, so its values hold both; the filter keeps
  // the numbers.
  const features = Object.values(E_GameFeature).filter((feature) => typeof feature === 'number');
  const activities = (isOpen: boolean): string[] => {
    // An unlock time of 1 counts as open and 0 as shut.
    for (const feature of features) MyServer.sdPlayer.guideMgr.putFeatureUnlockLog(feature, Number(isOpen));
    return hubEntries().flatMap(({ node, isShown }) => (isShown() ? node : []));
  };
  expect(activities(true)).toEqual(hubEntries().map(({ node }) => node));
  const forAll = ['btn_hero_party', 'btn_weapon_party', 'btn_lucky', 'btn_permanent_gift', 'btn_limit_task', 'btn_turntable'];
  expect(activities(false)).toEqual(forAll);

  // A feature of 0 counts as none here. The Set drops names that stand in both lists and keeps the
  // order of first appearance, mansion before campaign.
  const free = [...mansion, ...campaignEntries].flatMap(({ node, feature }) => (feature ? [] : node));
  expect([...new Set(free)]).toEqual([
    ...['btn_street_enter', 'btn_kuanghuan', 'btn_fu_li', 'btn_share', 'btn_limit_gift_b', 'btn_mansion_skin', 'btn_player_skin'],
    ...['chapter_reward', 'hangup_reward', 'btn_big_star', 'btn_formation', 'btn_liupai'],
  ]);
});
