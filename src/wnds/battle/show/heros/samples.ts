// Heroes who use their special skills again and again.
import { ITimer } from '../../../../api/timer/ITimer';
import { MyServer } from '../../../../data/MyServer';
import { BattleRecordParam, Hero } from '../../../../data/struct';
import { sample } from '../../../../samples';
import { E_BattleType, E_BDHeroSkillReleaseType, E_HeroConfigId } from '../../../../shared/enums';
import { BDHero } from '../../data/actors/BDHero';
import { BDWorld } from '../../data/BDWorld';
import { WndBattle } from '../../ui/WndBattle';

const AT_ONCE = 3;
const AGAIN_MS = 2000;
/** By then there are monsters around the player. */
const BEGIN_MS = 12_000;

function release(ids: readonly E_HeroConfigId[]): void {
  const heroes = ids.map((configId) => Hero.create({ configId, level: 10, starLevel: 10 }));
  // The heroes go into the player's own data before the battle is opened, and nothing here takes
  // them out again afterwards.
  for (const hero of heroes) MyServer.sdPlayer.heroMgr.putHero(hero.configId, hero);
  const wnd = WndBattle.open(Object.assign(BattleRecordParam.create(), { playType: E_BattleType.Chapter, chapterId: 1, bossLevel: 5 }));
  const { world } = wnd.battleLayer;
  if (world.bossBattle) world.bossBattle.skipDialogDone = true;
  world.heroMgr.skillReleaseType = E_BDHeroSkillReleaseType.Auto;
  let filledAt = 0;
  const step = (): void => {
    if (!wnd.prefabUINode) return;
    // Runs the battle ahead in steps of 16 ms within a single frame, 750 of them from 0 to 12,000.
    // It stops as soon as something pauses the game and goes on in a later frame.
    while (world.gameTime < BEGIN_MS && !world.pauseGame.size()) BDWorld.update(world, 16);
    if (world.gameTime < filledAt + AGAIN_MS) return;
    // A filledAt of 0 means that the heroes have not joined yet, so they are created in the first
    // round only.
    if (!filledAt) for (const hero of heroes) BDHero.create(world, hero);
    filledAt = world.gameTime;
    // Refilled every 2000 ms of game time. With the release type set to Auto, full mp is what lets
    // them use their skills again.
    for (const hero of world.getHeroValues()) BDHero.setMp(hero, 1e9);
  };
  ITimer.frameLoop(1, wnd, step);
}

const { StartId, EnumCount } = E_HeroConfigId;
for (let first = StartId + 1; first < EnumCount; first += AT_ONCE) {
  // Counts on ids without gaps. With a StartId of 0 and an EnumCount of 9 the groups are 1 to 3, 4
  // to 6 and 7 to 8, the last one shorter.
  const ids = Array.from({ length: Math.min(AT_ONCE, EnumCount - first) }, (_, i) => first + i);
  sample(`heroes in battle/${first} to ${first + ids.length - 1}`, () => release(ids));
}
