/*
 * Opens battles in a headless game scene and checks what is drawn for them: art that follows
 * zones, the shows of actors, the camera, depth, pauses and steering by touch. The usual path is a
 * picture or attack turned into a template, a zone opened in the world, and followWarnZone, which
 * binds the two into a show with its own nodes. The started game t is shared by the tests and
 * drives their time, so what a test expects depends on how long it has let t run. The windows of
 * one test are cleared before the next begins.
 */
import { afterEach, expect, test } from 'vitest';
import { Ani } from '../../../../src/api/nodes/ani/Ani';
import { WndMgr } from '../../../../src/api/nodes/wnd/WndMgr';
import { ITimer } from '../../../../src/api/timer/ITimer';
import { assign } from '../../../../src/api/utils/assign';
import type { SBDWorld } from '../../../../src/data/struct_battle';
import { Mask, SceneNode } from '../../../../src/engine';
import { startHeadless } from '../../../../src/engine/testing';
import { E_BattleZIndex, E_ImageExtendType, E_MapSurfaceType } from '../../../../src/shared/enums';
import { BDMonster } from '../../../../src/wnds/battle/data/actors/BDMonster';
import { BDMonsterGenerator } from '../../../../src/wnds/battle/data/actors/BDMonsterGenerator';
import { openZone, place, setArc, setCircle, setRect, turn } from '../../../../src/wnds/battle/data/utils/effects';
import { BattleLayerBorder } from '../../../../src/wnds/battle/layers/BattleLayerBorder';
import { CameraFollow } from '../../../../src/wnds/battle/layers/CameraFollow';
import { ShowActorUtils } from '../../../../src/wnds/battle/layers/ShowActorUtils';
import { createTemplate, picture } from '../../../../src/wnds/battle/show/effects';
import { KNIFE } from '../../../../src/wnds/battle/show/heros/attacks';
import { openBattle } from '../../../support/battleWindow';
import { loadTables } from '../../../support/tables';
import '../../../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
t.step();
loadTables();
// The window manager outlives a test, so the windows are closed here, and time runs on for 100
// before the next battle is opened.
afterEach(async () => {
  WndMgr.clear();
  await t.run(100);
});

test('what the scene shows never changes the battle', { timeout: 30_000 }, async () => {
  // Plays a battle up to 9000 of game time and returns name, place and health of its actors. Both
  // runs open with the same 7 and differ only in whether the layer is active, so a difference in
  // the result comes from the drawing side.
  const end = async (isSeen: boolean): Promise<unknown[]> => {
    const { wnd, world } = await openBattle(t, 7);
    wnd.battleLayer.active = isSeen;
    await t.until(() => world.gameTime >= 9000, 20_000);
    const all = world.actor.getValues().map(({ aAName, x, y, living }) => [aAName, x, y, living?.hp]);
    WndMgr.clear();
    return all;
  };
  const seen = await end(true);
  // Two empty battles would be equal as well, so the first must have had more than five actors.
  // The comparison goes by position, which means a changed order of actors fails too.
  expect(seen.length).toBeGreaterThan(5);
  expect(await end(false)).toEqual(seen);
});

test('art is as large as its zone asks for, turns and goes with it', async () => {
  const { wnd, world } = await openBattle(t);
  const layer = wnd.battleLayer;
  // 90 x 90.
  const art = createTemplate(layer, picture('images/battle/bullet/fly_wheel', E_BattleZIndex.FlyActor));
  const { None, FixWidth, FixHeight, FixAll, FixScale } = E_ImageExtendType;
  const rect = (w: SBDWorld, zone: ReturnType<typeof openZone>): void => setRect(w, zone, 180, 45);
  const circle = (w: SBDWorld, zone: ReturnType<typeof openZone>): void => setCircle(w, zone, 90);
  const arc = (w: SBDWorld, zone: ReturnType<typeof openZone>): void => setArc(w, zone, 90, 60);
  // The zone of 180 x 45 against art of 90 x 90 gives 180 / 90 = 2 across and 45 / 90 = 0.5 down.
  // FixWidth and FixHeight each take one of these and leave the other side at 1, FixAll takes
  // both, and FixScale uses the smaller for both sides. A circle of 90 counts with its diameter,
  // 180 / 90 = 2, whereas the arc of 90 stays at 1.
  for (const [fit, shape, scaleX, scaleY] of [
    [None, rect, 1, 1],
    [FixWidth, rect, 2, 1],
    [FixHeight, rect, 1, 0.5],
    [FixAll, rect, 2, 0.5],
    [FixScale, rect, 0.5, 0.5],
    [FixAll, circle, 2, 2],
    [FixAll, arc, 1, 1],
  ] as const) {
    // Zones turn in radians and nodes in degrees, so PI / 2 here is expected as 90 on the node.
    const zone = openZone(world, { x: 10, y: 20 }, Math.PI / 2);
    shape(world, zone);
    const show = ShowActorUtils.followWarnZone(layer, zone, art, { fit, follows: true });
    await t.run(100);
    const { scaleRotationNode: node } = show;
    expect([node.scaleX, node.scaleY, node.angle], `${E_ImageExtendType[fit]}, ${shape.name}`).toEqual(
      [scaleX, scaleY, 90].map((one) => expect.closeTo(one)),
    );
    // The show was made with follows, so moving the zone afterwards has to move the picture as
    // well.
    place(world, zone, { x: 50, y: 60 });
    turn(world, zone, 0);
    await t.run(50);
    expect([show.showNode.x, show.showNode.y]).toEqual([50, 60]);
    // The show goes together with its zone at once; no time passes between the two lines.
    zone.destroy();
    expect(show.destroyed).toBe(true);
  }
});

test('the offset of an attack grows with its reach', async () => {
  const { wnd, world } = await openBattle(t);
  const layer = wnd.battleLayer;
  const usual = world.ctrlPlayer?.player.weapon.config.attackDistance ?? 0;
  const art = createTemplate(layer, KNIFE, world.ctrlPlayer);
  const zone = openZone(world, { x: 0, y: 0 });
  // The zone reaches twice as far as the weapon of the player usually does, so the offset of the
  // art has to double too.
  setRect(world, zone, 2 * usual, 50);
  const show = ShowActorUtils.followWarnZone(layer, zone, art, { follows: true });
  // The show has its ani only after a while, and before that there is neither x nor width to read.
  await t.until(() => show.ani);
  // Taking half the width from x leaves the offset alone. With a width of 100 and a dx of 10, x
  // would be 70, and 70 - 50 = 20 is twice dx.
  expect((show.ani?.x ?? 0) - (show.ani?.width ?? 0) / 2).toBe(2 * art.dx);
});

test('a camera jumps above whom it follows, and from then on goes after him softly', async () => {
  const { wnd } = await openBattle(t);
  const [camera, runner] = [new SceneNode(), assign(new SceneNode(), { x: 50 })];
  for (const node of [camera, runner]) wnd.addChild(node);
  const follow = assign(camera.add(CameraFollow), { followNode: runner });
  t.step();
  // The first step goes all the way: x is that of the runner and y is 100 more than his.
  expect([camera.x, camera.y]).toEqual([50, 100]);
  runner.x = 150;
  t.step(50);
  // The runner is now 100 ahead, and in a step of 50 the camera makes up 10 of that: 50 + 10 = 60.
  expect(camera.x).toBeCloseTo(60);
  follow.setFollow(false);
  t.step(50);
  // There are still 90 to go to the runner at 150, so a camera that went on following would have
  // moved in this step.
  expect(camera.x).toBeCloseTo(60);
});

test('the border is decorated by the theme of its ground', () => {
  // Places are turned into yes or no because only their range matters: x from -100 to 10 and y
  // from 0 to 100. What tells Cave from Lava is scaleX, -1 or 1, and Forest gets no child at all.
  const decorate = (type: E_MapSurfaceType): unknown[] => {
    const piece = assign(new SceneNode(), { width: 200, height: 400 });
    BattleLayerBorder.addDecorationOnBoarder(piece, 1, type);
    return piece.children.map(({ x, y, scaleX }) => [x >= -100 && x <= 10, y >= 0 && y <= 100, scaleX]);
  };
  const { Cave, Lava, Forest } = E_MapSurfaceType;
  expect([Cave, Lava, Forest].map(decorate)).toEqual([[[true, true, -1]], [[true, true, 1]], []]);
});

test('pictures that end by themselves stand still with the battle', async () => {
  const { wnd, world } = await openBattle(t);
  const layer = wnd.battleLayer;
  const art = createTemplate(
    layer,
    picture('images/battle/bullet/fly_wheel', E_BattleZIndex.FlyActor, { autoDestroy: true, stayTime: 300 }),
  );
  const zone = openZone(world, { x: 0, y: 0 });
  const show = ShowActorUtils.followWarnZone(layer, zone, art);
  await t.run(150);
  // A pause is held under a key, and the same key has to be given to lift it.
  world.putPauseGame('test', 1);
  // Time runs on for 1000, far beyond the stayTime of 300. The picture survives only if its clock
  // stands still with the world.
  await t.run(1000);
  expect(show.destroyed).toBe(false);
  world.removePauseGame('test');
  // Without the pause 150 + 250 = 400 have gone by, which is more than 300, so now it must be
  // gone.
  await t.run(250);
  expect(show.destroyed).toBe(true);
});

test('an effect finds no trace of the one before', async () => {
  const { wnd, world } = await openBattle(t);
  const layer = wnd.battleLayer;
  const art = createTemplate(layer, picture('images/battle/com/warn_zone_circle', E_BattleZIndex.Halo));
  // Each call opens a new zone with the same place and radius, so two shows laid this way should
  // look exactly alike.
  const lay = (): ReturnType<typeof ShowActorUtils.followWarnZone> => {
    const zone = openZone(world, { x: 10, y: 20 });
    setCircle(world, zone, 50);
    return ShowActorUtils.followWarnZone(layer, zone, art, { fit: E_ImageExtendType.FixScale });
  };
  // Takes down all that a later user of the three nodes could notice: transform, size, visibility,
  // valid children and the number of components.
  const look = ({ showNode, scaleRotationNode, tweenNode }: ReturnType<typeof lay>): unknown =>
    [showNode, scaleRotationNode, tweenNode].map((node) => {
      const { x, y, scaleX, scaleY, angle, opacity, width, height, anchorX, zIndex, active } = node;
      const below = node.children.filter(({ isValid }) => isValid).map(({ name }) => name);
      return { x, y, scaleX, scaleY, angle, opacity, width, height, anchorX, zIndex, active, below, count: node.components.length };
    });
  const first = lay();
  const before = look(first);
  const { showNode, tweenNode } = first;
  // From here on the node is spoiled in every way that look can see: changed fields, an extra
  // component, a foreign child. The snapshot was taken before, so it holds the untouched state.
  assign(tweenNode, { x: 5, scale: 3, angle: 7, opacity: 9, width: 11, anchorX: 0, active: false });
  tweenNode.add(Mask);
  showNode.addChild(new SceneNode('mark'), 5);
  let calls = 0;
  // A tween and a frame loop are left running on the node when its show is destroyed. If either
  // outlived it, calls would rise above 0, and the tween would push x of the next effect towards
  // 100.
  ShowActorUtils.animate(layer, tweenNode, [{ by: { x: 100 }, in: 0.05 }, () => calls++]);
  ITimer.frameLoop(1, tweenNode, () => calls++, null, layer.worldTimer);
  first.destroy();

  const second = lay();
  // The second show gets the very same node. With a fresh one the comparison that follows would
  // prove nothing about cleaning up.
  expect(second.tweenNode).toBe(tweenNode);
  expect(look(second)).toEqual(before);
  await t.run(200);
  expect([calls, tweenNode.x]).toEqual([0, 0]);
});

test('each actor has one picture, which goes with him', async () => {
  const { wnd, world } = await openBattle(t);
  const layer = wnd.battleLayer;
  const boss = BDMonster.create(world, 70203, 1000, 10);
  if (!boss) throw new Error('no boss');
  boss.monster.isBoss = true;
  await t.run(300);
  const first = layer.getActorShow(boss);
  expect(first?.sysNode?.parent).toBeTruthy();
  // Binding an actor who already has a show replaces it: the old one is destroyed and the new one
  // has an ani of its own.
  layer.bind(boss);
  await t.run(100);
  expect([first?.destroyed, layer.getActorShow(boss)?.ani?.isValid]).toEqual([true, true]);
  // Counts the bars of bosses in their layer. After binding twice there must still be one, and
  // none once the boss is gone.
  const bars = (): number =>
    layer.layers[E_BattleZIndex.ImportantInfo].children.filter(({ name }) => name === 'progress_boss_top_bg').length;
  expect(bars()).toBe(1);
  boss.living.hp = 0;
  const { uniqId } = boss;
  world.removeActor(uniqId);
  boss.destroy();
  await t.run(100);
  expect(bars()).toBe(0);
});

test('whoever is to come is loaded by the beginning of the fight', async () => {
  // Animations left over from earlier battles would count as loaded, so unused ones are dropped
  // before this battle opens.
  Ani.cleanUnUseAni(0);
  const { world } = await openBattle(t);
  const kinds = [...BDMonsterGenerator.getLastTimes(world).keys()];
  // With an empty list of kinds the check for missing ones would pass without testing anything.
  expect(kinds.length).toBeGreaterThan(2);
  expect(kinds.filter((id) => !Ani.isLoaded(`monster/${id}`))).toEqual([]);
});

test('a boss never hides the player', async () => {
  const { wnd, world } = await openBattle(t);
  const boss = BDMonster.create(world, 70203, 1000, 10);
  if (!boss || !world.ctrlPlayer) throw new Error('nobody there');
  world.monsterMgr.bossMonster = boss;
  await t.run(300);
  const depths = [0, boss.halfHeight + 20].map((above) => {
    assign(boss, { x: world.ctrlPlayer?.x, y: (world.ctrlPlayer?.y ?? 0) - above });
    // Called by hand, so that the depths are worked out for the new places without letting the
    // battle move on.
    wnd.battleLayer.frameUpdate();
    return [world.ctrlPlayer, boss].map((one) => wnd.battleLayer.getActorShow(one)?.showNode.zIndex ?? 0);
  });
  // At the same y the player has the greater zIndex. Once the y of the boss is less by halfHeight
  // + 20, the player's is no longer greater.
  expect(depths.map(([own, his]) => own > his)).toEqual([true, false]);
});

test('the finger steers from where its drag began, which trails behind it', async () => {
  const { wnd, world } = await openBattle(t);
  const { player } = world.ctrlPlayer ?? {};
  const [x, y] = [375, 500];
  // Sends one touch, given as its distance from the starting point, and lets the game take it in.
  // The result is false while nothing is steered, otherwise the angle in whole degrees.
  const at = async (type: 'start' | 'move' | 'end', dx: number, dy: number): Promise<unknown> => {
    t.touch(type, x + dx, y + dy);
    await t.run(34);
    return player?.inTouch && Math.round(player.touchAngle);
  };
  expect(wnd.prefabUINode).toBeTruthy();
  expect(await at('start', 0, 0)).toBe(false);
  // A drag of 10 by 10 is still too short to steer.
  expect(await at('move', 10, 10)).toBe(false);
  expect(await at('move', 200, 0)).toBe(0);
  // 135 of the way are forgotten by now.
  expect(await at('move', 135, 0)).toBe(0);
  // 115 lies to the right of where the finger went down, but 20 to the left of the start that has
  // trailed to 135, so the direction turns round to 180.
  expect(await at('move', 115, 0)).toBe(180);
  expect(await at('end', 115, 0)).toBe(false);
});
