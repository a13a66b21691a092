/*
 * Starts battles with summoned units and checks whom they belong to, how they fight and follow,
 * when they end and which stats they get. The entries put into the shared `members.summoned` table
 * at load give two kinds their behaviour, and the death callback there writes to the shared `log`.
 * Kinds without an entry serve as the case nobody handles. `fight` makes a new world for the test
 * that calls it, while the table and `log` outlive a test, so the one check of `log` looks at its
 * beginning.
 */
import { expect, test, vi } from 'vitest';
import { assign } from '../../../../src/api/utils/assign';
import type { SBDActor, SummonedActor } from '../../../../src/data/struct_battle';
import { E_ActorDeadType, E_BattleType, E_BDActorEvent, E_SummonedConfigId } from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDSummoned } from '../../../../src/wnds/battle/data/actors/BDSummoned';
import { members } from '../../../../src/wnds/battle/data/slots';
import { summon } from '../../../../src/wnds/battle/data/utils/heroes';
import { base } from '../../../../src/wnds/battle/data/utils/stats';
import { addMonster, run, runFrame, startTeamBattle } from '../../../support/battle';
import { fixturePlayer } from '../../../support/player';

const { GeDouTu, MeiRenYu, ZhaDanRen, MuJi } = E_SummonedConfigId;
const lost = ({ living }: SBDActor): number => (living ? living.maxHpV - living.hp : 0);

const log: unknown[] = [];
members.summoned = {
  [GeDouTu]: {
    // The later test on called creatures subtracts exactly this 50 and 500, so the numbers must
    // change together.
    create(unit) {
      base(unit.attackPower, 50);
      base(unit.living.maxHp, 500);
      unit.living.hp = 500;
    },
    dead: (unit) => void log.push('dead', unit.summoned.config.id),
  },
  [ZhaDanRen]: { create: (unit) => void assign(unit.summoned, { doNotAddCount: true, canNotMove: true, canNotAttack: true }) },
};

/**
 * The default for `by` replaces undefined alone, so an explicit null reaches `BDSummoned.create`
 * as "no owner".
 */
function fight(): { player: SBDActor; count(): number; summon(id: number, by?: SBDActor | null): SummonedActor | null } {
  const world = startTeamBattle(E_BattleType.Tower, [fixturePlayer()]);
  const player = world.ctrlPlayer;
  if (!player) throw new Error('no player');
  return { player, count: () => player.player.summonedCount, summon: (id, by = player) => BDSummoned.create(world, by, id) };
}

test('units belong to a side, fight near their owner, and end with their time', () => {
  const { player, count, summon } = fight();
  const { world } = player;
  const unit = summon(GeDouTu);
  if (!unit) throw new Error('no unit');
  // Without an owner a GeDouTu is refused, as is the id 1, whereas a ZhaDanRen falls to the
  // player.
  expect([summon(GeDouTu, null), summon(1), summon(ZhaDanRen, null)?.summoned.belongActor, count()]).toEqual([null, null, player, 1]);
  const monster = addMonster(world, { x: 200, hp: 1e9 });
  run(world, 4000);
  expect([unit.summoned.attackTarget === monster, lost(monster) > 0, Math.round(unit.x) > 60]).toEqual([true, true, true]);
  const limit = unit.summoned.followDistanceV;
  // Puts the player at a share of the follow distance beside the unit and runs one frame. At 1.05
  // the unit does not follow yet and at 1.2 it does, so it starts somewhat beyond the limit.
  const stray = (share: number): boolean => {
    player.x = unit.x + share * limit;
    player.y = unit.y;
    runFrame(world);
    return unit.summoned.followActor;
  };
  expect([stray(1.05), stray(1.2)]).toEqual([false, true]);
  // Following goes on far inside the limit, to about 0.38 of it, which keeps the unit from
  // switching back and forth at the edge.
  while (unit.summoned.followActor) runFrame(world);
  expect(BDActor.getActorDistance(unit) / limit).toBeCloseTo(0.38, 1);
  // The unit was summoned before the first frame, so its life ends near game time `lifeTime`; 50
  // more is the margin.
  run(world, unit.summoned.config.lifeTime - world.gameTime + 50);
  expect([unit.dead.type > E_ActorDeadType.UnDead, log.slice(0, 2)]).toEqual([true, ['dead', GeDouTu]]);
});

test('creatures that a skill calls have whole HP and power, and stand around their owner', () => {
  const { player } = fight();
  // The HP of 0.4 arrives as 1 and the power of 60.7 as 60, both on top of the base values from
  // the table.
  const units = summon(player, GeDouTu, 3, { hp: 0.4, power: 60.7, distance: 50, spread: 5 });
  const added = [500, 50];
  expect(units.map(({ living, attackPowerV }) => [living.hp - added[0], attackPowerV - added[1]])).toEqual([
    [1, 60],
    [1, 60],
    [1, 60],
  ]);
  for (const unit of units) expect(Math.abs(BDActor.getActorDistance(unit) - 50)).toBeLessThan(6);
  expect(summon(player, E_SummonedConfigId.StartId, 3, { hp: 1, power: 1, distance: 1 })).toEqual([]);
});

test('a kind without a special neither fights nor goes; a unit whose owner has gone follows the player', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { player, summon } = fight();
  const [hen, rabbit] = [summon(MuJi), summon(GeDouTu)];
  // MuJi has no entry in `members.summoned` and is reported once, yet a unit may still come of it;
  // GeDouTu adds no message.
  expect(error).toHaveBeenCalledExactlyOnceWith('unknown summoned config when init with id = 2004.');
  const monster = addMonster(player.world, { x: 60, hp: 1e9 });
  monster.on(E_BDActorEvent.ReceiveHit, monster, (hit) => void expect(hit.sender).not.toBe(hen));
  // This unit belongs to the rabbit, not the player, until the rabbit is destroyed below.
  const late = summon(GeDouTu, rabbit);
  run(player.world, 500);
  if (rabbit) BDActor.destroy(rabbit);
  run(player.world, 500);
  expect(late?.summoned.belongActor).toBe(player);
  expect(BDSummoned.getSummonedByConfigId(player.world, MeiRenYu)).toBeNull();
});
