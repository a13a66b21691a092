/*
 * Follows map props and map effects through a battle: props are touched, broken open by hits,
 * reported by events or strewn by a level. Before each test a new world with one player goes into
 * world and player, with pick-up and generation of props switched on, and lay puts props into that
 * world. The map effects share one test body, and each row of its table brings the check to make
 * once the effect has been created.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { assign } from '../../../../src/api/utils/assign';
import { type CDChapterProp, CDMapProp } from '../../../../src/data/excel';
import { MyServer } from '../../../../src/data/MyServer';
import type { PlayerActor, PropActor, SBDActor, SBDWorld } from '../../../../src/data/struct_battle';
import {
  E_BattleConfig,
  E_BattleSkillType,
  E_BDActorEvent,
  E_BDWorldEvent,
  E_MapEffectType,
  E_MapPropType,
} from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDPlayer } from '../../../../src/wnds/battle/data/actors/BDPlayer';
import { BDLevelupRes } from '../../../../src/wnds/battle/data/levelup/BDLevelupRes';
import { BDMapEffect } from '../../../../src/wnds/battle/data/map/BDMapEffect';
import { BDMapProp } from '../../../../src/wnds/battle/data/map/BDMapProp';
import { hooks } from '../../../../src/wnds/battle/data/slots';
import { hit } from '../../../../src/wnds/battle/data/utils/effects';
import { addMonster, addPlayer, run, runFrame, startBattle } from '../../../support/battle';
import { fixturePlayer } from '../../../support/player';

const { JiTui, Magnet, Boom, SupplyBoxA, Turntable, ShadowMist } = E_MapPropType;
const BLOW = { type: E_BattleSkillType.Hero, id: 100 };
const lost = ({ living }: SBDActor): number => (living ? living.maxHpV - living.hp : 0);

let world: SBDWorld;
let player: PlayerActor;
beforeEach(() => {
  // Spies on hooks and console would otherwise carry their calls over into the next test, where
  // calls are counted.
  vi.restoreAllMocks();
  MyServer.sdPlayer = fixturePlayer();
  world = startBattle();
  world.bossBattle?.param.fms.parse({ pickUpMapProp: true, autoGenerateMapProp: true });
  player = addPlayer(world);
  runFrame(world);
});

/**
 * The fixed box of 50 by 50 makes touch depend on the position alone, whatever size the kind has.
 */
function lay(id: number, x = 0, y = 0): PropActor {
  const prop = BDMapProp.create(world, id) as PropActor;
  BDActor.setWidthHeight(prop, 50, 50);
  return assign(prop, { x, y });
}

test('props are picked up by touch, once, and do what their kind says', () => {
  BDLevelupRes.init(world);
  BDLevelupRes.addRes(world, null, 700, 0);
  const opened = vi.spyOn(hooks, 'openTurntable').mockImplementation(() => {});
  player.living.hp = 100;
  addPlayer(world, {}, 1);
  for (const id of [JiTui, Magnet, Turntable]) lay(id);
  const far = lay(JiTui, 200);
  run(world, 400);
  // The share is taken from the maximum of 1000, so 100 becomes 300. A prop taken twice would give
  // 500.
  expect(player.living.hp).toBe(100 + 1000 * 0.2);
  // With the first wave of orbs.
  expect([world.bossBattle?.levelupRes?.flyingRes.size(), opened.mock.calls.length]).toEqual([11, 1]);
  // The taken props have left the world by now, and the count for the kind has gone down with them
  // to the one out of reach.
  run(world, 1500);
  expect([world.getPropValues(), world.propMgr.getPropExistNum(JiTui)]).toEqual([[far], 1]);
});

test('a box is broken open by the power of all hits, and leaves what there is not enough of', () => {
  const box = lay(SupplyBoxA, 300);
  const log: unknown[] = [];
  box.on(E_BDActorEvent.MapPropHpUpdate, log, (change) => void log.push(change));
  run(world, 200);
  // A closed box is a target for the player's hits but cannot be picked up.
  expect([BDPlayer.filterTarget(box, player), BDMapProp.pickUp(player, box)]).toEqual([true, false]);
  // Fills two kinds up to their limit, far from the player so that he does not take them. The box
  // then has only a kind without shortage to give.
  for (let i = 0; i < E_BattleConfig.MapPropLimitCount; i++) for (const id of [JiTui, Boom]) lay(id, -900);
  // 1999.5 leaves the box closed and 1 more opens it, so the sum of the hits decides. The third
  // hit finds it open and is not reported.
  hit(player, box, 1999.5, BLOW);
  expect(box.prop.needHit).toBe(true);
  hit(player, box, 1, BLOW);
  hit(player, box, 1, BLOW);
  expect(log).toEqual([-1999.5, -1]);
  // The box may still be in the list at the same place, so it is left out by its prop.
  const [content] = world.getPropValues().filter(({ x, prop }) => x === 300 && prop !== box.prop);
  expect(content.prop.config.id).toBe(Magnet);
});

test('what goes to the opponents is only told; from outside no other kind takes effect', () => {
  const told: unknown[] = [];
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const opened = vi.spyOn(hooks, 'openTurntable').mockImplementation(() => {});
  world.on(E_BDWorldEvent.PickUpMapProp, told, (prop) => void told.push(prop.prop.config.id));
  expect(BDMapProp.pickUp(player, lay(ShadowMist))).toBe(true);
  // With the last argument set only curses sent by others are accepted; this kind ends in a
  // warning, with neither event nor turntable.
  BDMapProp.pickUp(player, lay(Turntable), true);
  expect([told, opened.mock.calls.length, warn.mock.lastCall]).toEqual([[ShadowMist], 0, [`unknown map prop with type = ${Turntable}.`]]);
});

test('a level strews its props beside the player at their intervals, and never too many of the common ones', () => {
  // The arrays belong together by index. JiTui has no third interval, so none of it is laid.
  const row = { mapPropId: [Boom, Magnet, JiTui], time: [1000, 500], place: [300, 200], randProp: [], mapEffect: 0 };
  BDMapProp.initWorldChapterConfig(world, row as unknown as CDChapterProp);
  player.x = 1000;
  const count = (id: number): number => world.getPropValues().filter(({ prop }) => prop.config.id === id).length;
  run(world, 2200);
  // At an interval of 1000 ms, Boom comes twice within 2200 ms.
  expect([count(Boom), count(Magnet), count(JiTui)]).toEqual([2, expect.closeTo(3, -1), 0]);
  // The place of 300 by 200 reaches from the player at (1000, 0) towards smaller x and y.
  expect(world.getPropValues().every(({ x, y }) => x > 700 && x <= 1000 && y > -200 && y <= 0)).toBe(true);
  run(world, 10_000);
  // Boom stops at the limit, while Magnet is not bound by it and goes past.
  expect([count(Boom), count(Magnet) > E_BattleConfig.MapPropLimitCount]).toEqual([E_BattleConfig.MapPropLimitCount, true]);
  expect(BDMapProp.getConfig(CDMapProp.dataMap.getValues()[0])).toBe(CDMapProp.dataMap.getValues()[0]);
});

const speedOf = (actor: SBDActor): number => Math.round(actor.move.speedV);

test.each<[string, E_MapEffectType, number[], () => void]>([
  [
    'mud slows whoever is in it, once',
    E_MapEffectType.Morass,
    [1000, 3000, 4000, 4000, 2500],
    () => {
      BDActor.setConfigBaseMoveSpeed(player, 100);
      run(world, 2100);
      // 3000 of 10,000 takes 30 from 100. A second slowing on top would leave 40 or 49.
      expect(speedOf(player)).toBe(70);
      player.x = 9000;
      run(world, 100);
      expect(speedOf(player)).toBe(100);
    },
  ],
  [
    'thunder kills common monsters and takes a share of what others have',
    E_MapEffectType.Thunder,
    [5000, 3, 1000],
    () => {
      const monsters = [50, 100, 150].map((x) => addMonster(world, { x }));
      run(world, 5150);
      expect(monsters.filter(({ living }) => living.hp === 0)).toHaveLength(2);
      // Two strikes, each for a tenth of the HP he has at that moment: 100 of 1000, then 90 of
      // 900.
      expect(lost(player)).toBe(100 + 90);
    },
  ],
  [
    'wind lets everybody drift while it blows',
    E_MapEffectType.Wind,
    [2000, 5000, 5000, 1000],
    () => {
      BDActor.setConfigBaseMoveSpeed(player, 100);
      run(world, 1500);
      // Adding both axes makes the check independent of the axis along which he drifts; a
      // precision of -1 allows a difference below 5.
      const way = Math.abs(player.x) + Math.abs(player.y);
      expect(way).toBeCloseTo(50, -1);
    },
  ],
  [
    'lava burns the player’s side',
    E_MapEffectType.Lava,
    [1000],
    () => {
      run(world, 1900);
      // Its own row has the share.
      expect(lost(player)).toBe(40);
      expect(world.bossBattle?.param.getChapterBuff(-1)).not.toBeNull();
    },
  ],
])('%s', (_, id, param, check) => {
  const told: unknown[] = [];
  // Must listen before the effect is created, because the event is sent during create.
  world.on(E_BDWorldEvent.MapEffectNew, told, (row) => void told.push(row.id));
  BDMapEffect.create(world, id, param);
  expect(told).toEqual([id]);
  check();
});
