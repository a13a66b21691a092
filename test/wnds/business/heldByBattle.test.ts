/*
 * Checks when a battle makes the business wait, by putting a battle into one of two shared fields
 * of BDWorld and asking businessHooks.isHeldByBattle. For a battle in runningWorld its type, its
 * monsters and a pause decide; for one in autoWorld a number of monsters decides.
 */
import { expect, test } from 'vitest';
import { assign } from '../../../src/api/utils/assign';
import { E_BattleType } from '../../../src/shared/enums';
import { BDWorld } from '../../../src/wnds/battle/data/BDWorld';
import { businessHooks } from '../../../src/wnds/business/data/businessHooks';
import { addMonster, startBattle } from '../../support/battle';
import '../../../src/features';

const { Chapter, BgHangup, Quick } = E_BattleType;

test.each([
  { playType: Chapter, monsters: 0, isPaused: false, isHeld: true },
  { playType: Chapter, monsters: 1, isPaused: true, isHeld: false },
  { playType: BgHangup, monsters: 1, isPaused: false, isHeld: false },
  { playType: Quick, monsters: 0, isPaused: false, isHeld: false },
  { playType: Quick, monsters: 1, isPaused: false, isHeld: true },
])(
  'a battle of type $playType with $monsters monsters (paused: $isPaused) holds the business: $isHeld',
  ({ playType, monsters, isPaused, isHeld }) => {
    const battle = startBattle();
    BDWorld.runningWorld = battle;
    assign(battle.bossBattle?.param, { playType });
    // A Chapter battle holds the business even with no monsters, while a Quick one needs at least
    // one.
    for (let i = 0; i < monsters; i++) addMonster(battle);
    if (isPaused) battle.putPauseGame('menu', 1);
    expect(businessHooks.isHeldByBattle()).toBe(isHeld);
    // Destroying the battle has to end the hold, also in the rows where it was in force.
    BDWorld.destroy(battle);
    expect(businessHooks.isHeldByBattle()).toBe(false);
  },
);

test('a battle behind the screens holds it from its 65th monster on', () => {
  const battle = startBattle();
  BDWorld.autoWorld = battle;
  // With no battle in runningWorld the answer can come from autoWorld alone.
  BDWorld.runningWorld = null;
  for (let i = 0; i < 64; i++) addMonster(battle);
  expect(businessHooks.isHeldByBattle()).toBe(false);
  addMonster(battle);
  expect(businessHooks.isHeldByBattle()).toBe(true);
});
