/*
 * Opens a real battle in a headless game and checks what its layers show when the battle data
 * changes. Before a test a new battle is opened and its world and battle layer are kept in two
 * shared variables. The tests then change actors or dispatch world events, let time pass with
 * t.run() or a single t.step(), and read the nodes or the list of drawn things. Nothing is
 * compared before that time has passed unless the change must show at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ISync } from '../../../../src/api/event/ISync';
import { NodeUtils } from '../../../../src/api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../../src/api/utils/assign';
import { CDMonster, CDMonsterSkill } from '../../../../src/data/excel';
import {
  type HeroActor,
  type MonsterActor,
  type PlayerActor,
  type PropActor,
  type SBDActor,
  SBDHit,
  SBDMonsterSkill,
  type SBDWorld,
} from '../../../../src/data/struct_battle';
import { SceneNode } from '../../../../src/engine';
import { startHeadless } from '../../../../src/engine/testing';
import { E_BattleZIndex, E_BDHeroSkillReleaseType, E_BDWorldEvent, E_HeroConfigId, E_MapPropType } from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDHero } from '../../../../src/wnds/battle/data/actors/BDHero';
import { BDMonster } from '../../../../src/wnds/battle/data/actors/BDMonster';
import { BDLevelupRes } from '../../../../src/wnds/battle/data/levelup/BDLevelupRes';
import { BDMapProp } from '../../../../src/wnds/battle/data/map/BDMapProp';
import { BDStorageDash } from '../../../../src/wnds/battle/data/skill/monster/BDStorageDash';
import type { BattleLayer } from '../../../../src/wnds/battle/layers/BattleLayer';
import { ShowBDActor } from '../../../../src/wnds/battle/show/numbers';
import { NEW_GUIDE_FIND_NODE_EVENT } from '../../../../src/wnds/new_guide/guideEvents';
import { ownerOf } from '../../../support/battle';
import { openBattle } from '../../../support/battleWindow';
import { loadTables } from '../../../support/tables';
import '../../../../src/game/GameInterface';

/**
 * The engine is started and the tables are loaded once for the whole module, before the first
 * battle is opened, while battles are made anew for each test.
 */
const t = await startHeadless({ scene: 'game' });
t.step();
loadTables();

const { Text, ActorCover, ImportantInfo } = E_BattleZIndex;
const event = E_BDWorldEvent;
const [SOLDIER, ELITE, BOSS] = [70101, 70401, 70203];
const owner = ownerOf([E_HeroConfigId.CaoCao]);

let world: SBDWorld;
let layer: BattleLayer;
// The short run at the end gives the new battle some frames before a test adds its own actors.
beforeEach(async () => {
  const battle = await openBattle(t, 1, {}, owner);
  world = battle.world;
  layer = battle.wnd.battleLayer;
  await t.run(50);
});
// Spies go first, so that the real methods are back while the windows close and the remaining time
// runs.
afterEach(async () => {
  vi.restoreAllMocks();
  WndMgr.clear();
  await t.run(100);
});

/** One who stands still, out of the player's reach. */
function addMonster(id: number, x = -300, y = 300): MonsterActor {
  // The changed values sit on a new object whose prototype is the table row. Other fields are
  // still read from the row, and the row itself, which later tests use too, keeps its speed and
  // skills.
  const row = assign(Object.create(CDMonster.getData(id)), { moveSpeed: 0, skill1: 0, skill2: 0 });
  const monster = assign(BDMonster.create(world, row, 1e9, 1) as MonsterActor, { x, y });
  monster.monster.isBoss = id === BOSS;
  return monster;
}

/**
 * A missing parent counts as one without children, so a node that never came up gives 0 or a
 * failed comparison instead of an exception.
 */
const living = (parent: SceneNode | null | undefined): SceneNode[] => parent?.children.filter(({ isValid }) => isValid) ?? [];
const blow = (more: Partial<SBDHit>): SBDHit => Object.assign(SBDHit.create(), more);
/**
 * A text counts if it is not empty, hangs somewhere below the Text layer and has an x above -9999.
 * Number nodes that lie farther out to the left are still valid but are left out here.
 */
const numbers = (): string[] =>
  t.drawn().flatMap(({ node, text }) => (text && node.x > -9999 && NodeUtils.isChildOf(node, layer.layers[Text]) ? text : []));

test('numbers tell a blow, and only a sign tells a kill; a flood of them is not kept', async () => {
  const monster = addMonster(SOLDIER);
  await t.run(100);
  for (const forceKill of [false, true]) {
    // Two events in two rounds make four dispatches, yet two texts are expected below: the round
    // with forceKill must add no number.
    for (const one of [event.Crit, event.ActorReceiveHit] as const) world.dispatch(one, monster, blow({ power: 123_456, forceKill }));
  }
  t.step();
  expect(numbers().sort()).toEqual(['-123456', '123K']);
  await t.run(500);
  // Counted when the first numbers have run their time, so that the difference below is due to the
  // flood alone. Of its 200 blows 128 may add a node that stays valid, and none of them may still
  // be drawn.
  const before = living(layer.layers[Text]).length;
  for (let i = 0; i < 200; i++) world.dispatch(event.ActorReceiveHit, monster, blow({ power: 1 }));
  await t.run(500);
  expect(numbers()).toEqual([]);
  // The one of the first blow was there before.
  expect(living(layer.layers[Text]).length - before).toBe(128);
});

test('a number of pictures lies around its middle and leaves gaps for what it has no picture of', () => {
  const glyphs = new SceneNode();
  for (const name of ['red_1', 'red_dot']) glyphs.addChild(assign(new SceneNode(name), { width: 14, height: 40 }));
  ShowBDActor.battleNumLabelResNode = glyphs;
  // The row is 44 wide, so its first child lies at -44 / 2 = -22. The others follow in steps of
  // 10, less than the 14 of a picture: -12 and -2. There is no picture for the K, but it has its
  // place all the same.
  const row = ShowBDActor.createWithBigNumString('1.K', 'red');
  expect([row.width, row.height, ...row.children.map(({ x }) => x)]).toEqual([44, 40, -22, -12, -2]);
});

test('the later of two marks takes the place for good; a boss has each once in his row', async () => {
  const [monster, boss] = [addMonster(SOLDIER), addMonster(BOSS, 200)];
  await t.run(100);
  // One child of the show node is there without any mark, hence the 1 taken off. If the monster
  // had no show at all this would give -1 and the test would fail.
  const marks = (): number => living(layer.getActorShow(monster)?.showNode).length - 1;
  const row = NodeUtils.need(layer.layers[ImportantInfo], 'buff_layer');
  // Sends the events to both actors, then gives the marks of the soldier and those in the row of
  // the boss, or false once that row is switched off.
  const tell = (...events: number[]): unknown => {
    for (const one of events) for (const actor of [monster, boss]) world.dispatch(one as typeof event.BloodExist, actor);
    return [marks(), row.active && living(row).length];
  };
  expect(tell(event.BloodExist, event.VertigoExist, event.VertigoExist)).toEqual([1, 2]);
  // The first mark does not return to the soldier when the later one ends, although its own end
  // has not been told yet. The boss still has it in his row.
  expect(tell(event.VertigoDisappear)).toEqual([0, 1]);
  expect(tell(event.BloodDisappear)).toEqual([0, false]);
});

test('of twelve who die at once the last nine burst', async () => {
  // They stand at -330, -270 and so on up to 330, so x alone tells them apart. Without the first
  // three the places begin at -330 + 180 = -150.
  const monsters = Array.from({ length: 12 }, (_, i) => addMonster(SOLDIER, -330 + 60 * i));
  await t.run(100);
  const places = monsters.map(({ x }) => x);
  for (const one of monsters) BDActor.dead(one);
  t.step();
  const bursts = layer.notActorShowMap.getValues().filter(({ showConfig }) => showConfig.url === 'monster_debuff/monster_dead');
  // The map gives its values in the opposite order of the deaths, so they are turned round before
  // they are compared.
  expect(bursts.map(({ showNode }) => showNode.x).reverse()).toEqual(places.slice(3));
});

test('who appears and stands still looks at the player all the same', async () => {
  // One stands on the left and one on the right. addMonster() sets their speed to 0, so the side
  // they face cannot come from a step they took.
  const monsters = [-300, 300].map((x) => addMonster(SOLDIER, x));
  await t.run(100);
  expect(monsters.map((one) => layer.getActorShow(one)?.sysNode?.scaleX)).toEqual([1, -1]);
});

test('the ring of an elite leaves the view with him', async () => {
  const elite = addMonster(ELITE);
  await t.run(100);
  const ring = layer.actorCircleMap.get(elite.uniqId);
  // The ring lies at his feet, half his height below his middle.
  expect([ring?.active, ring?.y]).toEqual([true, elite.y - elite.halfHeight]);
  elite.x = -700;
  await t.run(300);
  expect(ring?.active).toBe(false);
});

test('whoever dies is seen dying, and a boss without the bar of his health', async () => {
  const [soldier, boss] = [addMonster(SOLDIER), addMonster(BOSS)];
  await t.run(300);
  const player = world.ctrlPlayer as PlayerActor;
  const bar = NodeUtils.need(layer, 'progress_boss_top_bg');
  const state = (): unknown[] => [soldier, boss, player].map((one) => layer.getActorShow(one)?.showNode.opacity);
  expect([state(), bar.active]).toEqual([[255, 255, 255], true]);
  for (const one of [soldier, boss, player]) BDActor.dead(one);
  await t.run(100);
  expect([state(), bar.active]).toEqual([[255, 255, 255], false]);
  // The fade is done on the tween node while the opacity of the show node stays at 255. After 100
  // ms it must be under way but not over, and a missing node counts as 0 and fails.
  const faded = layer.getActorShow(soldier)?.tweenNode.opacity ?? 0;
  expect(faded > 0 && faded < 255).toBe(true);
});

test('the lane that warns of a charge turns as the monster aims', async () => {
  const monster = addMonster(BOSS);
  const player = world.ctrlPlayer as PlayerActor;
  // Any skill with an id from 11400 to 11499 will do, as the id divided by 100 and rounded down is
  // 114 for all of them.
  const skillConfig = CDMonsterSkill.dataMap.getValues().find(({ id }) => Math.floor(id / 100) === 114) as CDMonsterSkill;
  // The charge is started by hand because addMonster() leaves the monster without skills of his
  // own.
  BDStorageDash.start(monster, player, assign(SBDMonsterSkill.create(), { skillConfig }));
  await t.run(100);
  const lane = layer.notActorShowMap.getValues().find(({ showConfig }) => showConfig.url.endsWith('warn_zone_rect'));
  const angle = (): number => lane?.scaleRotationNode.angle ?? 0;
  const before = angle();
  // This puts the player straight below the monster, who stands at -300, 300.
  assign(player, { x: -300, y: -300 });
  await t.run(100);
  expect(Math.abs(angle() - before)).toBeGreaterThan(10);
  expect(angle()).toBeCloseTo(((monster.storageDash?.zone.radian ?? 0) * 180) / Math.PI);
});

test('a boss waits unseen on his mark, also one whose art is loaded', async () => {
  // The second round meets art that the first one has already loaded, so the boss could be shown
  // sooner than in the first.
  for (let i = 0; i < 2; i++) {
    const boss = addMonster(BOSS);
    boss.monster.bossShowTime = 500;
    const state = (): unknown[] => [
      layer.getActorShow(boss)?.sysNode?.opacity,
      layer.notActorShowMap.getValues().some(({ showConfig, destroyed }) => !destroyed && showConfig.url.endsWith('boss_area')),
    ];
    // The looks at 300 ms and 600 ms lie on either side of the 500 ms he has to wait.
    await t.run(300);
    expect(state()).toEqual([0, true]);
    await t.run(300);
    expect(state()).toEqual([255, false]);
  }
});

test('music that stops and begins again before its mark has come leaves one mark', async () => {
  const player = world.ctrlPlayer as SBDActor;
  const marks = (): number => living(layer.layers[ActorCover]).filter(({ name }) => name === `buff_list_${player.uniqId}`).length;
  for (const one of [event.AtkUpgradeExist, event.AtkUpgradeDisappear, event.AtkUpgradeExist] as const) world.dispatch(one, player);
  await t.run(100);
  expect(marks()).toBe(1);
  // No time runs between this event and the count, so the mark has to go during the dispatch
  // itself.
  world.dispatch(event.AtkUpgradeDisappear, player);
  expect(marks()).toBe(0);
});

test('a hero who waits for a tap glows, is offered to lessons, and takes the tap', async () => {
  world.heroMgr.skillReleaseType = E_BDHeroSkillReleaseType.Click;
  const hero = (world.getHeroValues()[0] ?? BDHero.create(world, owner.heroMgr.getHeroValues()[0])) as HeroActor;
  // Asks for the node as a lesson would. The answer must come during the dispatch; no answer and
  // an answer of null both end as undefined.
  const offered = (): SceneNode | undefined => {
    let found: SceneNode | undefined;
    ISync.dispatch(NEW_GUIDE_FIND_NODE_EVENT, 'click_hero_to_release_skill', (node) => void (found = node ?? undefined));
    return found;
  };
  BDHero.setMp(hero, 0);
  await t.run(200);
  const glow = NodeUtils.need(layer, 'skill_shadow');
  const mana = NodeUtils.need(layer, 'mp_bar_bg').children[0];
  expect([glow.active, offered(), mana.width]).toEqual([false, undefined, 0]);

  BDHero.setMp(hero, 1e9);
  // The glow comes within 50 ms, but the node is not offered yet. It has to be there 650 ms later.
  await t.run(50);
  expect([glow.active, offered()]).toEqual([true, undefined]);
  await t.run(650);
  expect([offered()?.height, mana.width]).toEqual([3 * hero.halfHeight, 46]);
  // With his update switched off the hero does not act on the tap, so the time it wrote can be
  // read and what follows comes from elsewhere.
  vi.spyOn(BDHero, 'update').mockReturnValue();
  t.tap(offered() as SceneNode);
  expect(hero.hero.clickReleaseSkillTime).toBe(world.gameTime);
  const tip = vi.spyOn(SuspendTip, 'add').mockReturnValue();
  await t.run(600);
  // One tip is expected, and its text says that there is no enemy nearby.
  expect(tip.mock.calls).toEqual([[expect.stringContaining('身边没有敌人')]]);
});

test('an arrow at the edge points to the oldest turntable while that is out of view', async () => {
  const [first] = [3000, -3000].map((x) => assign(BDMapProp.create(world, E_MapPropType.Turntable) as SBDActor, { x, y: x / 10 }));
  await t.run(100);
  const arrow = NodeUtils.need(layer.parent as SceneNode, 'drop_box_direction_tip');
  // The arrow stops 68 short of the side of the view. Both turntables have a y of a tenth of their
  // x, so the arrow does as well: a half width of 375 would give 307 and 30.7.
  const side = WndMgr.sw / 2 - 68;
  expect([arrow.active, arrow.x, arrow.y]).toEqual([true, expect.closeTo(side), expect.closeTo(side / 10)]);
  // Now the first is in view. The second is still far out at -3000, but the arrow does not turn to
  // it before the first is dead.
  first.x = 300;
  await t.run(50);
  expect(arrow.active).toBe(false);
  BDActor.dead(first);
  await t.run(50);
  expect([arrow.active, arrow.x]).toEqual([true, expect.closeTo(-side)]);
});

test('a thunderbolt is three bolts that stay where they came down, each followed by its sparks', async () => {
  const player = world.ctrlPlayer as PlayerActor;
  const prop = BDMapProp.create(world, E_MapPropType.Thunderbolt) as PropActor;
  const seen = new Map<SceneNode, Set<number>>();
  let isDrawn = false;
  BDMapProp.pickUp(player, prop, true);
  BDActor.dead(prop);
  for (let i = 0; i < 100; i++) {
    // The player walks 200 in all, so a bolt or spark that followed him would be seen at more than
    // one x.
    player.x += 2;
    await t.run(20);
    // Looked at after every 20 ms, since the picture may be gone by the end.
    isDrawn ||= t.drawn().some(({ texture }) => texture.includes('skill_lightning'));
    for (const one of living(layer.layers[E_BattleZIndex.LightningEtc])) seen.set(one, (seen.get(one) ?? new Set<number>()).add(one.x));
  }
  expect(isDrawn).toBe(true);
  // Nodes stretched in height are counted as bolts, the others as sparks. The number behind is how
  // many different x values the node had.
  const kinds = [...seen].map(([node, places]) => `${node.scaleY > 1 ? 'bolt' : 'sparks'} at ${places.size}`);
  expect(kinds.sort()).toEqual([...Array(3).fill('bolt at 1'), ...Array(3).fill('sparks at 1')]);
  expect(living(layer.layers[E_BattleZIndex.LightningEtc])).toEqual([]);
});

test('an orb is drawn where it lies until it is collected', async () => {
  await t.run(300);
  BDLevelupRes.addRes(world, null, 333, 222);
  // The x of 333 tells this orb from others that may lie about.
  const isDrawn = (): boolean => t.drawn().some(({ node, texture }) => texture.includes('energy/res_') && node.x === 333);
  await t.run(300);
  expect(isDrawn()).toBe(true);
  // That is less than 4 away from the orb, near enough to collect it.
  assign(world.ctrlPlayer, { x: 330, y: 220 });
  await t.run(1500);
  expect(isDrawn()).toBe(false);
});
