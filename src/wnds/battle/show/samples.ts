// Everything that can be seen in a battle, one by one, among monsters who stand still and cannot die.
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { CDMonster, CDMonsterSkill } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { BattleRecordParam, Hero, Weapon } from '../../../data/struct';
import type { MonsterActor, SBDWorld } from '../../../data/struct_battle';
import { sample } from '../../../samples';
import {
  E_BattleType,
  E_BDHeroSkillReleaseType,
  E_BDWorldEvent,
  E_HeroConfigId,
  E_MapEffectType,
  E_MapPropType,
  E_MonsterType,
  E_WeaponType,
} from '../../../shared/enums';
import { BDActor } from '../data/actors/BDActor';
import { BDHero } from '../data/actors/BDHero';
import { BDMonster } from '../data/actors/BDMonster';
import { BDWorld } from '../data/BDWorld';
import { BDMapEffect } from '../data/map/BDMapEffect';
import { BDMapProp } from '../data/map/BDMapProp';
import { tryOutSkill } from '../layers/trials';
import { beginAnyway } from '../samples';
import { WndBattle } from '../ui/WndBattle';

/**
 * Registers battle scenes under names, most of them in loops over ids. Registering builds nothing:
 * a scene's own callback prepares heroes or weapons where needed and then calls `stage`. That
 * opens a battle, starts its world and, one timer step later, runs `begin` to place the actors.
 * Scenes that must repeat something pass `again` or start a loop of their own. Heroes and weapons
 * are written into the player's shared managers before the battle is opened.
 */
const AGAIN_MS = 2500;
const FOES = 6;
const FOE_DISTANCE = 240;
const CIRCLE = 110;
/** For one radian. */
const STEER_MS = 500;
/**
 * Serves twice: as the amount given to each created monster, and as the energy with which heroes
 * are filled.
 */
const UNDYING = 1e12;
const SOLDIER = 70101;

/** `begin` comes with the first step, `again` then and from time to time. */
function stage(battleMapId: number, begin: (world: SBDWorld) => unknown, again?: (world: SBDWorld) => unknown): void {
  const place = { playType: E_BattleType.Chapter, chapterId: 1, bossLevel: 5, battleMapId, unSelectSkill: true };
  // Starts from a complete default record and overwrites only the fields of `place`.
  const wnd = WndBattle.open(Object.assign(BattleRecordParam.create(), place));
  const { world, worldTimer } = wnd.battleLayer;
  beginAnyway(world);
  // A default for all scenes. `begin` runs later, so a scene can still choose another way, as the
  // one for hero marks does.
  world.heroMgr.skillReleaseType = E_BDHeroSkillReleaseType.Auto;
  // `again` needs what `begin` has placed, so the order matters. After this first call it returns
  // every 2500 ms.
  const start = (): void => {
    begin(world);
    again?.(world);
    if (again) ITimer.loop(AGAIN_MS, wnd, () => again(world), null, worldTimer);
  };
  ITimer.once(1, wnd, start, null, worldTimer);
}

/** The grounds take turns. */
const mapFor = (number: number): number => 1001 + (number % 10);

/**
 * The row becomes the prototype and `changes` lie over it, so `moveSpeed: 0` holds for this
 * monster while the shared table stays as it was. Returns null when no monster was created.
 */
function addMonster(world: SBDWorld, id: number, x: number, y: number, changes: Partial<CDMonster> = {}): MonsterActor | null {
  const monster = BDMonster.create(world, Object.assign(Object.create(CDMonster.getData(id)), changes), UNDYING, 10);
  return monster && assign(monster, { x, y });
}

/**
 * Six foes, 60 degrees apart at a distance of 240: index 1 stands at about (120, 208). Entries may
 * be null.
 */
function surround(world: SBDWorld): (MonsterActor | null)[] {
  return Array.from({ length: FOES }, (_, i) => {
    const angle = (2 * Math.PI * i) / FOES;
    return addMonster(world, SOLDIER, FOE_DISTANCE * Math.cos(angle), FOE_DISTANCE * Math.sin(angle), { moveSpeed: 0 });
  });
}

/** In circles: some skills show only behind a player who moves. */
function walk(world: SBDWorld): void {
  // Sets the place directly from the game time, so one full circle takes about 3142 ms.
  const steer = (): void => {
    const angle = world.gameTime / STEER_MS;
    assign(world.ctrlPlayer, { x: CIRCLE * Math.cos(angle), y: CIRCLE * Math.sin(angle) });
  };
  // Runs with the world from now on; no caller here stops it.
  BDWorld.putAloneFunc(world, world, steer, null);
}

// Both bounds are markers and are left out themselves.
for (let configId = E_HeroConfigId.StartId + 1; configId < E_HeroConfigId.EnumCount; configId++) {
  sample(`heroes in battle/${configId}`, () => {
    const hero = Hero.create({ configId, level: 10, starLevel: 10 });
    MyServer.sdPlayer.heroMgr.putHero(configId, hero);
    const begin = (world: SBDWorld): void => {
      surround(world);
      BDHero.create(world, hero);
    };
    // Refills every hero at the start and every 2.5 s, so that with automatic release the skills
    // keep coming.
    stage(mapFor(configId), begin, (world) => world.getHeroValues().map((one) => BDHero.setMp(one, UNDYING)));
  });
}

const { PoDao, HeiJingQuanBi, PaoPaoQiang, HeiDongMoDaoShu, BingShuangZhiJian, MoYinQin } = E_WeaponType;
for (const id of [PoDao, HeiJingQuanBi, PaoPaoQiang, HeiDongMoDaoShu, BingShuangZhiJian, MoYinQin]) {
  sample(`weapons in battle/${id}`, () => {
    const { weaponMgr } = MyServer.sdPlayer;
    weaponMgr.putWeapon(id, Weapon.create({ id, level: 1, topped: 6 }));
    // Must be chosen before `stage`, because the scene later works with the weapon the player
    // carries in battle.
    weaponMgr.useWeaponId = id;
    stage(mapFor(id), surround, ({ ctrlPlayer }) => {
      const weapon = ctrlPlayer?.player.weapon;
      // Energy is set to the weapon's own full amount and the release is requested each time, so
      // no input is needed.
      if (weapon) assign(weapon, { mp: weapon.config.mp, wantToRelease: true });
    });
  });
}

// Number 3 is listed as 30000 and tries out skill 30006.
for (const family of [3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 25, 26, 27, 28, 29, 30]) {
  sample(`skills in battle/${family * 10_000}`, () =>
    stage(mapFor(family), (world) => {
      surround(world);
      tryOutSkill(world, family * 10_000 + 6);
      // Comes last and moves only the player; the foes keep their places.
      walk(world);
    }),
  );
}

/** By the type of the skill: a monster who has the pictures for it. */
const CASTERS = {
  114: 70203,
  110: 70401,
  111: 70501,
  112: 70502,
  113: 70302,
  115: 70302,
  116: 70203,
  117: 70203,
  121: 70501,
  122: 70302,
  123: 70306,
  124: 70502,
  125: 70602,
  126: 70302,
  127: 70602,
  128: 70502,
  129: 70501,
  130: 70502,
};
// `Object.entries` gives the keys as text, hence the conversions before types are compared.
for (const [type, id] of Object.entries(CASTERS)) {
  sample(`monsters in battle/${type}`, () =>
    stage(mapFor(Number(type)), (world) => {
      // Takes the first row of this type. If there is none, 0 is passed and the caster gets no
      // first skill.
      const skill1 = CDMonsterSkill.dataMap.getValues().find((row) => row.type === Number(type))?.id ?? 0;
      // The other two skills are emptied, so that only the one under test can be seen.
      const caster = addMonster(world, id, -150, 200, { skill1, skill2: 0, skill3: 0, attack1Speed: 1500, moveSpeed: 0 });
      // Set by hand from the table, as `addMonster` doesn't do it.
      if (caster) caster.monster.isBoss = caster.monster.config.type === E_MonsterType.Boss;
      // The lane of a charge turns after him.
      if (Number(type) === 114) walk(world);
    }),
  );
}

sample('marks in battle/states', () => {
  const { BloodExist, FrostExist, SlowDownExist, VertigoExist, SleepExist } = E_BDWorldEvent;
  // Filled by `begin` and read by `mark` half a second later, hence outside both.
  let marked: (MonsterActor | null)[] = [];
  let boss: MonsterActor | null = null;
  const begin = (world: SBDWorld): void => {
    marked = surround(world);
    boss = addMonster(world, 70203, 0, -440, { moveSpeed: 0, skill1: 0, skill2: 0 });
    if (boss) boss.monster.isBoss = true;
    addMonster(world, 70401, 0, 380, { moveSpeed: 0, skill1: 0 });
    ITimer.once(500, world, mark, [world]);
  };
  const mark = (world: SBDWorld): void => {
    // Soldier `i` gets event `i`, and the boss gets all five at once. The sixth soldier stays
    // unmarked, and actors that could not be created are passed over.
    for (const [i, event] of ([BloodExist, FrostExist, SlowDownExist, VertigoExist, SleepExist] as const).entries()) {
      for (const one of [marked[i], boss]) if (one) world.dispatch(event, one);
    }
  };
  stage(mapFor(1), begin);
});

sample('marks in battle/heroes', () =>
  stage(mapFor(0), (world) => {
    // Replaces the automatic release that `stage` has set, so that the hero with full energy waits
    // and his ready mark stays visible.
    world.heroMgr.skillReleaseType = E_BDHeroSkillReleaseType.Click;
    const [ready, fallen] = [E_HeroConfigId.CaoCao, E_HeroConfigId.LiBai].map((configId) => {
      const hero = Hero.create({ configId, level: 10, starLevel: 10 });
      MyServer.sdPlayer.heroMgr.putHero(configId, hero);
      return BDHero.create(world, hero);
    });
    if (ready) BDHero.setMp(ready, UNDYING);
    // Dies only after half a second, so he is first seen alive.
    if (fallen) ITimer.once(500, world, () => BDHero.dead(fallen));
  }),
);

sample('marks in battle/ground', () =>
  stage(mapFor(3), (world) => {
    for (const id of [E_MapEffectType.Morass, E_MapEffectType.PoisonGas]) BDMapEffect.create(world, id);
    const { WindEye, Laser, JiTui, Magnet, Boom, SupplyBoxA, Turntable } = E_MapPropType;
    for (const [i, id] of [WindEye, Laser, JiTui, Magnet, Boom, SupplyBoxA, Turntable].entries()) {
      // Seven props 0.9 radians apart end at 5.4, short of a full turn of 6.28, so the last
      // doesn't land on the first.
      assign(BDMapProp.create(world, id), { x: 250 * Math.cos(i * 0.9), y: 250 * Math.sin(i * 0.9) });
    }
  }),
);

const { ShadowMist, MagicallyChange, Thunderbolt } = E_MapPropType;
// The third value is the pause between two curses: thunderbolts follow every 300 ms, the others
// every 2500.
for (const [name, id, everyMs] of [
  ['mist', ShadowMist, AGAIN_MS],
  ['transformation', MagicallyChange, AGAIN_MS],
  ['thunderbolt', Thunderbolt, 300],
] as const) {
  sample(`curses in battle/${name}`, () =>
    stage(mapFor(id), (world) => {
      // Creates a prop and has the player pick it up at once, without walking to it. Without a
      // player or a prop this round is left out.
      const suffer = (): void => {
        const { ctrlPlayer: player } = world;
        const prop = player && BDMapProp.create(world, id);
        if (!prop) return;
        // Filled before each curse, so that damage can't add up over the rounds.
        player.living.hp = player.living.maxHpV;
        BDMapProp.pickUp(player, prop, true);
        // Ends the used prop, so that the loop doesn't pile them up on the map.
        BDActor.dead(prop);
      };
      surround(world);
      suffer();
      ITimer.loop(everyMs, world, suffer);
    }),
  );
}
