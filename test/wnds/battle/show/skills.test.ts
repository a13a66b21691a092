/*
 * Lets the skills listed in two tables, two map effects and five map props loose in one battle and
 * checks that their pictures turn up. The tables serve twice: their keys choose which rows of the
 * game data are tried, and their values are the pictures that must have been seen. The watcher is
 * set before the first skill, and what it has not seen is asked for after each stage. Errors and
 * warnings on the console are gathered from before the battle opens and must be none at the end.
 */
import { expect, test, vi } from 'vitest';
import { NodeUtils } from '../../../../src/api/nodes/utils/NodeUtils';
import { assign } from '../../../../src/api/utils/assign';
import { CDBattleSkill, CDMonster, CDMonsterSkill } from '../../../../src/data/excel';
import type { MonsterActor } from '../../../../src/data/struct_battle';
import { startHeadless } from '../../../../src/engine/testing';
import { E_MapEffectType, E_MapPropType } from '../../../../src/shared/enums';
import { BDMonster } from '../../../../src/wnds/battle/data/actors/BDMonster';
import { BDMapEffect } from '../../../../src/wnds/battle/data/map/BDMapEffect';
import { BDMapProp } from '../../../../src/wnds/battle/data/map/BDMapProp';
import { tryOutSkill } from '../../../../src/wnds/battle/layers/trials';
import { openBattle, watchEffects } from '../../../support/battleWindow';
import { missingArt } from '../../../support/missingArt';
import { loadTables } from '../../../support/tables';
import '../../../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
t.step();
loadTables();

/** By family, or by the type of the monster's skill. */
const ART: Readonly<Record<number, string>> = {
  30000: 'zidanbaozha',
  40000: 'fei_cheng_top',
  60000: 'x_sword_f',
  80000: 'dian_yin_bo_top',
  90000: 'fire_path_top',
  100000: 'thor_hammer_top',
  110000: 'lighter_fire_big',
  250000: 'pingdiguo_top',
  260000: 'xuanzhuandan_top',
  270000: '270000_point',
  280000: 'yue_qian_zi_dan_top',
  300000: 'tuzizha',
};
/**
 * The keys are skill types here, not ids, so several skills may share one entry. A type without an
 * entry is not tried at all.
 */
const MONSTERS: Readonly<Record<number, string>> = {
  110: 'quadra_cut',
  111: 'meteorite_hit',
  113: 'monster_skill/swamp',
  116: 'jump_smoke',
  117: 'boomerang',
  121: 'tuzizha',
  122: 'thorn',
  123: 'windmill',
  125: 'warn_zone_circle',
  126: 'jia_gong_su',
  127: 'fly_wheel',
  129: 'fury',
};

test('all that players, monsters and maps can do is seen', { timeout: 60_000 }, async () => {
  const problems: unknown[][] = [];
  // Both are silenced and kept in one list, which is compared last, so a message from any stage
  // fails the test.
  for (const kind of ['error', 'warn'] as const) vi.spyOn(console, kind).mockImplementation((...args) => void problems.push(args));
  const { wnd, world } = await openBattle(t, 1, { unSelectSkill: true });
  const missing = watchEffects(wnd);

  const [row] = CDMonster.dataMap.getValues();
  const foes: (MonsterActor | null)[] = [];
  for (let i = 0; i < 8; i++) {
    const monster = BDMonster.create(world, row, 1e12, 1);
    // They stand in a ring of 150 around the origin, one radian apart: the first at 150, 0 and the
    // fourth at about -148, 21. The angles pass a full turn after the seventh, but no two places
    // are the same.
    if (monster) assign(monster, { x: 150 * Math.cos(i), y: 150 * Math.sin(i) });
    foes.push(monster);
  }
  // The family is the id without its last four digits: 30012 would give 30000. Families that are
  // not in the table are left out.
  for (const { id } of CDBattleSkill.dataMap.getValues()) if (ART[id - (id % 10000)]) tryOutSkill(world, id);
  // Some of it only follows a player who walks.
  t.touch('start', 300, 600);
  // The finger stays down 100 to the right of where it began, so the player keeps walking while
  // the art is checked.
  t.touch('move', 400, 600);
  expect(await missingArt(t, 12_000)).toEqual([]);
  t.touch('end', 400, 600);
  // Bombs wait until somebody touches whom they guard.
  const { x, y } = world.ctrlPlayer ?? {};
  // The pictures of the first table are asked for after this step, since some need the contact.
  for (const foe of foes) assign(foe, { x, y });
  await t.run(500);
  expect(missing(Object.values(ART))).toEqual([]);

  // The windmill's own blades are one of the pictures.
  const config = CDMonster.getData(70602) as CDMonster;
  for (const { id, type } of CDMonsterSkill.dataMap.getValues()) {
    if (!MONSTERS[type]) continue;
    // Each skill gets a boss of his own. His row is a new object on top of the shared one, with
    // this skill as the first and the other two empty, so that he has nothing else to choose.
    const boss = BDMonster.create(
      world,
      assign(Object.create(config), { skill1: id, skill2: 0, skill3: 0, attack1Speed: 500 }),
      1e12,
      0.001,
    );
    if (boss && world.ctrlPlayer) assign(boss, { x: world.ctrlPlayer.x + 120, y: world.ctrlPlayer.y });
  }
  expect(await missingArt(t, 12_000)).toEqual([]);
  expect(missing(Object.values(MONSTERS))).toEqual([]);

  const { Morass, PoisonGas } = E_MapEffectType;
  for (const id of [Morass, PoisonGas]) BDMapEffect.create(world, id);
  await t.run(5000);
  expect(missing(['zhen_dang_bo', 'poison_gas'])).toEqual([]);

  const { WindEye, Laser, Boom, ShadowMist, Thunderbolt } = E_MapPropType;
  for (const id of [WindEye, Laser, Boom, ShadowMist, Thunderbolt]) {
    const prop = BDMapProp.create(world, id);
    // The last argument is true from ShadowMist upwards, so it depends on the numeric order of the
    // enum.
    if (prop && world.ctrlPlayer) BDMapProp.pickUp(world.ctrlPlayer, prop, id >= ShadowMist);
  }
  await t.run(500);
  expect(missing(['tornado'])).toEqual([]);
  // The mist is checked by its node being switched on, not by a picture.
  expect(NodeUtils.getChildByName(wnd.battleLayer, 'darkness')?.active).toBe(true);
  expect(problems).toEqual([]);
  wnd.close();
});
