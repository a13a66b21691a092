// A battle as players see it: what a frame costs with a full field, and how much is drawn.

import { assign } from '../src/api/utils/assign';
import { drawnCounts } from '../src/engine/render/screen';
import { startHeadless } from '../src/engine/testing';
import { E_BDWorldEvent } from '../src/shared/enums';
import { BDMonster } from '../src/wnds/battle/data/actors/BDMonster';
import '../src/game/GameInterface';
import { openBattle } from '../test/support/battleWindow';
import { loadTables } from '../test/support/tables';
import { bench, benchHeap, benchPauses } from './bench';

const MONSTERS = 200;

const t = await startHeadless({ scene: 'game' });
t.step();
loadTables();
const { wnd, world } = await openBattle(t);
const kinds = [70101, 70201, 70301, 70401];
for (let i = 0; i < MONSTERS; i++) {
  const monster = BDMonster.create(world, kinds[i % kinds.length], 1e12, 0.001);
  const angle = (i / MONSTERS) * 2 * Math.PI;
  const distance = 100 + 230 * world.dice.fraction();
  if (monster) assign(monster, { x: Math.cos(angle) * distance, y: Math.sin(angle) * distance });
}
await t.run(2000);
// Their number stays as it is, and no choice of skills stops them.
if (world.bossBattle) world.bossBattle.delayGenerateMonster = true;
world.offAll(E_BDWorldEvent.SelectSkill);
console.log(`  ${world.monsterMgr.inViewCount} monsters in view, ${drawnCounts().calls} draw calls`);
// First, so that it is always the same minute of the battle.
benchHeap('a frame with them', () => t.step());
bench('the same', () => t.step(), { limitMs: 12 });
await benchPauses('the same', () => t.step());
wnd.battleLayer.active = false;
bench('the same, unseen', () => t.step());
process.exit(0);
