/*
 * Checks when a running battle is written to storage and what a later battle makes of the stored
 * copy. start builds a world and connects BDRecord with it, change sends an event after which a
 * save may follow, and reading goes into a second world started afterwards. Storage and the map of
 * worlds outlive a test, so the records of the play types used here are cleared and the worlds
 * destroyed after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { LocalStorage } from '../../../../src/api/io/LocalStorage';
import { SuspendTip } from '../../../../src/api/nodes/wnd/SuspendTip';
import { assign } from '../../../../src/api/utils/assign';
import { BattleRecordParam, Weapon } from '../../../../src/data/struct';
import type { SBDWorld } from '../../../../src/data/struct_battle';
import { platform } from '../../../../src/engine';
import { E_BattleSkillType, E_BattleType, E_BDWorldEvent, E_WeaponType } from '../../../../src/shared/enums';
import { BDRecord } from '../../../../src/wnds/battle/data/BDRecord';
import { BDWorld } from '../../../../src/wnds/battle/data/BDWorld';
import { hit } from '../../../../src/wnds/battle/data/utils/effects';
import { addMonster, run, runFrame, startTeamBattle } from '../../../support/battle';
import { fixturePlayer } from '../../../support/player';

const { Tower, Dominator, Chapter } = E_BattleType;

beforeEach(() => {
  // More than silence: the test of unreadable records asks this spy whether an error was logged.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  LocalStorage.init();
});
afterEach(() => {
  vi.restoreAllMocks();
  for (const type of [Tower, Dominator, Chapter]) BDRecord.clearBossBattleRecord(type);
  // Loops over a copy, so that destroying a world cannot disturb the iteration.
  for (const world of [...BDWorld.worldMap.getValues()]) BDWorld.destroy(world);
});

function start(playType = Tower, place: object = { chapterId: 1, bossLevel: 1 }, owner = fixturePlayer()): SBDWorld {
  const world = startTeamBattle(playType, [owner], BattleRecordParam.create(place));
  BDRecord.init(world);
  return world;
}

const change = (world: SBDWorld): void => world.dispatch(E_BDWorldEvent.TalentInfoUpdate);

test('a battle is kept after its first second, once a frame, each play type apart', () => {
  const write = vi.spyOn(BDRecord, 'writeBossBattleRecord');
  const world = start();
  run(world, 900);
  change(world);
  runFrame(world);
  // At 900 ms the change comes too early, and it does not lead to a write in the next frame
  // either.
  expect([write.mock.calls.length, BDRecord.isHaveRecord(Tower)]).toEqual([0, false]);
  run(world, 200);
  // Two changes before the same frame make a single write.
  change(world);
  change(world);
  runFrame(world);
  expect([write.mock.calls.length, BDRecord.isHaveRecord(Tower), BDRecord.isHaveRecord(Dominator)]).toEqual([1, true, false]);
  // The number is left open at its end, so a time from 1100 to 1199 matches. The key carries the
  // player and the play type, which keeps the records apart.
  expect(platform.storage.getItem('_qv_wx_BOSS_BATTLE_RECORD_SAVE_KEY_player-1_5')).toContain('"gameTime":11');
  BDRecord.clearBossBattleRecord(world);
  expect(BDRecord.isHaveRecord(Tower)).toBe(false);
  // The same steps leave no record for this Chapter battle.
  const chapter = start(Chapter, { chapterId: 1, bossLevel: 5 });
  run(chapter, 1100);
  change(chapter);
  runFrame(chapter);
  expect(BDRecord.isHaveRecord(Chapter)).toBe(false);
});

test.each<[string, (world: SBDWorld) => void]>([
  ['a boss is there', ({ bossBattle }) => assign(bossBattle, { bossExist: true })],
  ['no wave is left', ({ bossBattle }) => assign(bossBattle, { monsterIndex: -1 })],
  ['the battle is over', (world) => BDWorld.complete(world, false)],
  ['the player has fallen', ({ ctrlPlayer }) => assign(ctrlPlayer?.living, { hp: 0 })],
])('nothing is kept when %s', (_, prepare) => {
  const world = start();
  prepare(world);
  // A direct call does not wait for the first second, as the rebirth test shows, which saves at
  // time 0. So it is the prepared state that prevents the record.
  BDRecord.writeBossBattleRecord(world);
  expect(BDRecord.isHaveRecord(world)).toBe(false);
});

test('a rebirth that the weapon has given is spent in the battle that goes on, too', () => {
  const id = E_WeaponType.HeiDongMoDaoShu;
  const owner = fixturePlayer();
  owner.weaponMgr.putWeapon(id, Weapon.create({ id, level: 1, topped: 6 }));
  owner.weaponMgr.useWeaponId = id;
  const left = (world: SBDWorld): number | undefined => world.ctrlPlayer?.player.weapon.wsHeiDongMoDaoShu?.rebornCount;
  // Saves, starts a second battle with the same owner and reads the record into it, then tells how
  // many rebirths are left there.
  const goOn = (world: SBDWorld): number | undefined => {
    BDRecord.writeBossBattleRecord(world);
    const next = start(Tower, undefined, owner);
    BDRecord.readBossBattleRecord(next);
    return left(next);
  };
  const world = start(Tower, undefined, owner);
  expect([left(world), goOn(world)]).toEqual([1, 1]);
  if (world.ctrlPlayer) hit(addMonster(world), world.ctrlPlayer, 1e15, { type: E_BattleSkillType.Monster, id: 1 });
  // A new battle of this owner begins with 1, so the 0 in the second world can only come from the
  // record.
  expect([left(world), goOn(world)]).toEqual([0, 0]);
});

test('a battle saved on another level is dropped, and so is one that cannot be read', () => {
  const world = start();
  run(world, 1100);
  const save = (): void => BDRecord.writeBossBattleRecord(world);
  save();
  const next = start(Tower, { chapterId: 1, bossLevel: 2 });
  BDRecord.readBossBattleRecord(next);
  // Reading a record of another level leaves the new battle at its start and also deletes the
  // record.
  expect([next.gameTime, BDRecord.isHaveRecord(Tower)]).toEqual([0, false]);

  const key = `_qv_wx_${BDRecord.getRecordKey(Tower)}`;
  // Text cut off, null and an object without fields. The save is repeated in each round because a
  // failed read removes the main entry too.
  for (const damaged of ['{"chapterId":', 'null', '{}']) {
    save();
    platform.storage.setItem(`${key}_ps`, damaged);
    expect([BDRecord.readBossBattleParam(Tower), platform.storage.getItem(key)]).toEqual([null, null]);
  }
  // Damaged text is dealt with quietly, without a logged error.
  expect(console.error).not.toHaveBeenCalled();

  save();
  // Now the small entry is intact and the main one broken, so the failure comes only while the
  // battle itself is being read.
  platform.storage.setItem(key, '{"gameTime":');
  const tip = vi.spyOn(SuspendTip, 'add').mockImplementation(() => {});
  const again = start();
  BDRecord.readBossBattleRecord(again);
  // The flag must be down again after a failure, too, or the game would seem to be reading still.
  expect([tip.mock.calls, BDRecord.inReadBattleRecord, again.gameTime]).toEqual([[['进度读取失败']], false, 0]);
});
