// Heroes and players who use their special skills again and again.
import { ITimer } from '../../../api/timer/ITimer';
import { CDMonster } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { BattleRecordParam, Hero, Weapon } from '../../../data/struct';
import type { SBDWorld } from '../../../data/struct_battle';
import { sample } from '../../../samples';
import { E_BattleType, E_BDHeroSkillReleaseType, E_HeroConfigId, E_WeaponType } from '../../../shared/enums';
import { BDHero } from '../data/actors/BDHero';
import { BDMonster } from '../data/actors/BDMonster';
import { WndBattle } from '../ui/WndBattle';

const AT_ONCE = 3;
const AGAIN_MS = 2000;
const FOES = 8;
const FOE_DISTANCE = 220;

/** Monsters that cannot die. */
function surround(world: SBDWorld): void {
  const [row] = CDMonster.dataMap.getValues();
  for (let i = 0; i < FOES; i++) {
    const monster = BDMonster.create(world, row, 1e12, 1);
    const angle = (2 * Math.PI * i) / FOES;
    if (monster) Object.assign(monster, { x: FOE_DISTANCE * Math.cos(angle), y: FOE_DISTANCE * Math.sin(angle) });
  }
}

function release(heroes: readonly Hero[]): void {
  for (const hero of heroes) MyServer.sdPlayer.heroMgr.putHero(hero.configId, hero);
  const wnd = WndBattle.open(Object.assign(BattleRecordParam.create(), { playType: E_BattleType.Chapter, chapterId: 3, bossLevel: 5 }));
  const { world } = wnd.battleLayer;
  if (world.bossBattle) world.bossBattle.skipDialogDone = true;
  world.heroMgr.skillReleaseType = E_BDHeroSkillReleaseType.Auto;
  let filledAt = Number.NEGATIVE_INFINITY;
  const step = (): void => {
    if (!wnd.prefabUINode) return;
    const { weapon } = world.ctrlPlayer?.player ?? {};
    if (!weapon || !world.gameTime || world.gameTime < filledAt + AGAIN_MS) return;
    if (filledAt < 0) {
      surround(world);
      for (const hero of heroes) BDHero.create(world, hero);
    }
    filledAt = world.gameTime;
    for (const hero of world.getHeroValues()) BDHero.setMp(hero, 1e9);
    Object.assign(weapon, { mp: weapon.config.mp, wantToRelease: true });
  };
  ITimer.frameLoop(1, wnd, step);
}

const { StartId, EnumCount } = E_HeroConfigId;
for (let first = StartId + 1; first < EnumCount; first += AT_ONCE) {
  const ids = Array.from({ length: Math.min(AT_ONCE, EnumCount - first) }, (_, i) => first + i);
  sample(`heroes in battle/${first} to ${first + ids.length - 1}`, () =>
    release(ids.map((configId) => Hero.create({ configId, level: 10, starLevel: 10 }))),
  );
}

const { PoDao, HeiJingQuanBi, PaoPaoQiang, HeiDongMoDaoShu, BingShuangZhiJian, MoYinQin } = E_WeaponType;
for (const id of [PoDao, HeiJingQuanBi, PaoPaoQiang, HeiDongMoDaoShu, BingShuangZhiJian, MoYinQin]) {
  sample(`weapons in battle/${id}`, () => {
    const { weaponMgr } = MyServer.sdPlayer;
    weaponMgr.putWeapon(id, Weapon.create({ id, level: 1, topped: 6 }));
    weaponMgr.useWeaponId = id;
    release([]);
  });
}
