/*
 * Follows orbs from their appearance to the level they pay for. They lie in the cells of a grid,
 * melt together when a cell is full, move to a flying list when picked up and add energy on
 * arrival; enough energy raises SelectSkill, and resetLevelConfig then moves on to the next level.
 * field builds the battle and by default stops the waves, so that counts and energy come from orbs
 * a test lays itself. The player's data is set once before the tests.
 */
import { beforeAll, expect, test } from 'vitest';
import { CDBattleEnergy, CDBattleLevelup, CDExpCreate } from '../../../../src/data/excel';
import { MyServer } from '../../../../src/data/MyServer';
import type { SBDLevelupRes, SBDLevelupResMgr, SBDWorld } from '../../../../src/data/struct_battle';
import { E_BattleSkillSelType, E_BDWorldEvent } from '../../../../src/shared/enums';
import { BDLevelupRes } from '../../../../src/wnds/battle/data/levelup/BDLevelupRes';
import { openZone, setCircle, setRect } from '../../../../src/wnds/battle/data/utils/effects';
import { addPlayer, run, runFrame, startBattle } from '../../../support/battle';
import { fixturePlayer } from '../../../support/player';

const kind = (type: number): CDBattleEnergy => CDBattleEnergy.getData(type) as CDBattleEnergy;

beforeAll(() => {
  MyServer.sdPlayer = fixturePlayer();
});

/** The player stands at the origin. Only `waves` brings orbs by itself. */
function field(waves = false): { world: SBDWorld; orbs: SBDLevelupResMgr; lying(): SBDLevelupRes[] } {
  const world = startBattle();
  addPlayer(world);
  BDLevelupRes.init(world);
  const orbs = world.bossBattle?.levelupRes as SBDLevelupResMgr;
  // A wait of 1e9 between waves is far longer than a test runs.
  if (!waves) orbs.addResCD.addSender(1, () => 1e9);
  if (!waves) orbs.unAddResTime = 0;
  return { world, orbs, lying: () => orbs.getResZoneValues().flatMap((cell) => cell.getResValues()) };
}

// Cells measure 128 each way and are numbered by rounding down. The row comes from y and stands
// first in the key: y = 130 is row 1 and x = -1 is column -1. A border belongs to the higher cell,
// so x = 128 is already column 1.
test.each([
  [-1, 130, 1, -1],
  [128, 0, 0, 1],
  [127.9, -0.1, -1, 0],
])('the point %f, %f lies in row %i, column %i', (x, y, row, column) => {
  expect(BDLevelupRes.getZoneKey(x, y)).toBe(`res_zone_${row}_${column}`);
});

test('orbs come in waves, the first at once', () => {
  const { world, orbs, lying } = field(true);
  const added: unknown[] = [];
  world.on(E_BDWorldEvent.LevelUpResAdd, added, (orb) => void added.push(orb.config.type));
  runFrame(world);
  expect(added).toEqual(Array(10).fill(1));
  expect(lying().every(({ x, y }) => Math.abs(x) <= 375 && Math.abs(y) <= 667)).toBe(true);
  // The two runs put the checks 50 ms before and 50 ms after the next wave is due.
  run(world, orbs.addResCDV - 50);
  expect(added).toHaveLength(10);
  run(world, 100);
  expect(added).toHaveLength(20);
});

test('the ninth orb of a cell melts into the smallest, which may become a larger one', () => {
  const { world, lying } = field();
  // Eight orbs fill the cell, and x = 300 and x = 310 both fall in column 2. The orb at index 3 is
  // the one of the smaller kind.
  for (let i = 0; i < 8; i++) BDLevelupRes.addRes(world, kind(i === 3 ? 1 : 2), 300, 10);
  const melt = (count: number): number[] => {
    for (let i = 0; i < count; i++) BDLevelupRes.addRes(world, kind(1), 310, 20);
    const { x, exp, config } = lying()[3];
    return [lying().length, x, exp, config.type];
  };
  // The calls run in order and build on each other: 10 + 10 = 20, two more make 40, one more 50.
  // At 50 the orb turns into type 2 and takes the newcomer's place at 310; until then it stays at
  // 300.
  expect([melt(1), melt(2), melt(1)]).toEqual([
    [8, 300, 20, 1],
    [8, 300, 40, 1],
    [8, 310, 50, 2],
  ]);
});

test('an area sends the orbs strictly inside it flying: out, round and to the player', () => {
  const { world, orbs, lying } = field();
  for (const x of [200, 260, 300, 900]) BDLevelupRes.addRes(world, kind(1), x, 0);
  const zone = openZone(world, { x: 200, y: -50 });
  // The rectangle starts at the zone's point and covers x from 200 to 300. The orbs at 200 and 300
  // lie on its edges and stay, so 260 alone flies.
  setRect(world, zone, 100, 100);
  BDLevelupRes.pickUpZoneRes(world, zone);
  expect([orbs.flyingRes.size(), lying().map(({ x }) => x)]).toEqual([1, [200, 300, 900]]);
  // Without its rectangle the zone is judged by its circle: the orb at 200 is 50 from the centre
  // and the one at 300 about 112, both within 120.
  zone.rect = null;
  setCircle(world, zone, 120);
  BDLevelupRes.pickUpZoneRes(world, zone);
  expect(lying().map(({ x }) => x)).toEqual([900]);
  const [orb] = orbs.getFlyingResValues();
  run(world, 320);
  // Beyond 310 the orb is farther out than any of the three lay, so it first moves away from the
  // player.
  expect([orb.x > 200 + 110, orb.x < 200 + 135]).toEqual([true, true]);
  expect(orbs.energy).toBe(0);
  run(world, 1500);
  // Energy counts on arrival: three orbs of 10 each.
  expect([orbs.energy, orbs.flyingRes.size()]).toEqual([30, 0]);
});

test('whoever stands on an orb gets it after its flight; enough of them ask for a pick, which ends the level', () => {
  const { world, orbs } = field();
  const asked: number[] = [];
  world.on(E_BDWorldEvent.SelectSkill, asked, () => void asked.push(orbs.energy));
  world.on(E_BDWorldEvent.ProcessGetLevelUpRes, asked, (orb) => {
    orb.skillChangeValue = 1;
  });
  // Takes two levels that one orb's 201 cannot pay for, so the first orb must not ask for a pick.
  const [first, second] = CDBattleLevelup.dataMap.getValues().filter(({ exp }) => exp > 201);
  orbs.config = first;
  BDLevelupRes.addRes(world, kind(3), 5, 5);
  run(world, 300);
  expect(orbs.energy).toBe(0);
  run(world, 1000);
  expect([orbs.energy, asked]).toEqual([201, []]);
  BDLevelupRes.addRes(world, kind(3), 5, 5);
  run(world, 1300);
  expect([orbs.energy, asked]).toEqual([402, [402]]);
  BDLevelupRes.resetLevelConfig(world);
  // Energy beyond the level's price is carried over to the next.
  expect([orbs.energy, orbs.config]).toEqual([402 - first.exp, second]);
  orbs.config = CDBattleLevelup.dataMap.getValues().at(-1) as CDBattleLevelup;
  // After the last level there is none to go to: it stays, and the energy is dropped instead of
  // carried over.
  BDLevelupRes.resetLevelConfig(world);
  expect([orbs.energy, orbs.config]).toEqual([0, CDBattleLevelup.dataMap.getValues().at(-1)]);
});

test('larger orbs come with the level, one row after the other', () => {
  const { world, orbs } = field();
  orbs.config = CDBattleLevelup.getData(20) as CDBattleLevelup;
  const ids = [1, 2, 3].map(() => {
    BDLevelupRes.addRes(world);
    return orbs.expConfig.id;
  });
  // Row 3 is used again because there is no row 4.
  expect(ids).toEqual([2, 3, 3]);
  expect(CDExpCreate.getData(4)).toBeNull();
  world.dispatch(E_BDWorldEvent.SelectSkillDone, E_BattleSkillSelType.LevelUp);
});

test('views hear which cells come into sight, and a while later which have left it', () => {
  const { world } = field();
  BDLevelupRes.addRes(world, kind(1), 0, 0);
  BDLevelupRes.addRes(world, kind(1), 2000, 0);
  const log: string[] = [];
  const look = (): string[] => {
    log.length = 0;
    // slice(9) cuts "res_zone_" off the key and leaves row and column.
    BDLevelupRes.updateZoneVisible(world, log, (cell, isVisible) => void log.push(`${cell.key.slice(9)} ${isVisible}`));
    return [...log];
  };
  // A new cell in view shows its orbs without being told.
  expect(look()).toEqual([]);
  if (world.ctrlPlayer) world.ctrlPlayer.x = 2300;
  run(world, 250);
  // 2000 / 128 is 15.6, so the far orb lies in column 15.
  expect(look()).toEqual(['0_15 true']);
  run(world, 600);
  expect(look()).toEqual([]);
  run(world, 500);
  // The cell at the origin is reported between 850 and 1350 ms after the player moved away.
  expect(look()).toEqual(['0_0 false']);
});
