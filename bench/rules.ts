// What the shared rules cost that screens ask on every change: nothing of it is kept, all is computed afresh.
import sample from '../assets/tables';
import { CDHeroAdvance, CDHeroBase } from '../src/data/excel';
import { Player } from '../src/data/struct';
import { CEExcel } from '../src/shared/excel_extend/CEExcel';
import { SDPlayer } from '../src/shared/server_data/SDPlayer';
import { fillTables } from '../tools/tables/rows';
import { bench } from './bench';

const HEROES = 100;
const FIRST = 1001;
const ids = Array.from({ length: HEROES }, (_, i) => FIRST + i);
const keyed = <V>(keys: readonly number[], value: (key: number) => V) => Object.fromEntries(keys.map((key) => [key, value(key)]));

fillTables(sample);
// The sample has a third of them; the others are like the first.
const steps = CDHeroAdvance.dataMap.getValues().filter((row) => row.heroId === FIRST);
for (const id of ids.slice(CDHeroBase.dataMap.size())) {
  CDHeroBase.dataMap.put(id, Object.assign(new CDHeroBase(), CDHeroBase.getData(FIRST), { id }));
  for (const step of steps) CDHeroAdvance.dataMap.put(id * 100 + step.id, Object.assign(new CDHeroAdvance(), step, { heroId: id }));
}
CEExcel.init();

/** Everybody wears a whole suit, and the player has all that raises his own attributes. */
const player = Player.create({
  heroMgr: {
    hero: keyed(ids, (id) => ({
      configId: id,
      level: 150,
      starLevel: 9,
      subStarLevel: 3,
      equip: keyed([1, 2, 3, 4], (part) => id * 10 + part),
    })),
    heroEquipMgr: {
      heroEquip: keyed(
        ids.flatMap((id) => [1, 2, 3, 4].map((part) => id * 10 + part)),
        (id) => ({
          id,
          configId: 510 + (id % 10),
          level: 40,
          heroId: Math.floor(id / 10),
          randomAttr: keyed([1, 2, 3, 4], (slot) => ({ attrType: 2, attrId: 200 + slot, attrValue: 100 })),
        }),
      ),
    },
    startingHero: { hero: keyed([0, 1, 2, 3, 4, 5], (seat) => FIRST + seat), isActive: true, level: 50 },
    heroTeam: { 0: { hero: keyed([0, 1, 2, 3, 4, 5], (seat) => FIRST + seat) } },
  },
  weaponMgr: {
    useWeaponId: 1000,
    weapon: keyed([1000, 1001, 1002, 1003, 1004, 1005], (id) => ({ id, level: 60, topped: 4, subTopped: 2 })),
  },
  property: keyed([101, 102, 103, 104, 105], () => 2000),
  talentMgr: { talent: keyed([201, 202, 205, 208, 209], () => 40) },
  vipMgr: { vipLevel: 12 },
});

bench('attributes and power of a player with 100 heroes', () => SDPlayer.getBattleMaxHeroPower(player, HEROES), { limitMs: 2 });
bench("the player's own attributes", () => SDPlayer.getPlayerAttr(player));
