// The dominators.

import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { CDEnergyBoss } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { SBDWorld } from '../../data/struct_battle';
import { sample } from '../../samples';
import { E_BattleFormations, E_HeroConfigId, E_ResId } from '../../shared/enums';
import { launchParam } from '../battle/modes/launch';
import { WndDominatorBattle } from './WndDominatorBattle';
import { WndDominatorMain } from './WndDominatorMain';
import { WndDominatorResult } from './WndDominatorResult';
import { WndDominatorSetHero } from './WndDominatorSetHero';
import './feature';

const { SunWuKong, CaoCao } = E_HeroConfigId;

function fight(): WndDominatorBattle {
  // The first row of the table supplies the whole battle, so the table must not be empty:
  // destructuring undefined would throw.
  const { id, chapterId, bossLevel, mapId } = CDEnergyBoss.dataMap.getValues()[0];
  return WndDominatorBattle.open(launchParam([SunWuKong, CaoCao], { battleConfigId: id, chapterId, bossLevel, battleMapId: mapId }));
}

/** The dominator has come at once, and has lost this share of his health. */
function meet(share: number, then: (world: SBDWorld) => unknown = () => {}): void {
  const wnd = fight();
  const { world } = wnd.battleLayer;
  assign(world.bossBattle, { dominatorSkillSelectDone: true, monsterIndex: 1, playTime: E_Timer.Minute });
  // The boss may not exist yet when the window opens, so this runs every frame until his living
  // part is there. It then stops itself first, so that the health is set and the callback run a
  // single time.
  const look = (): void => {
    const { living } = world.monsterMgr.bossMonster ?? {};
    if (!living) return;
    ITimer.clear(wnd, look);
    // A share of 0.35 leaves 65 of 100 health.
    living.hp = living.maxHpV * (1 - share);
    then(world);
  };
  // Window and function together are the pair by which look clears itself.
  ITimer.frameLoop(1, wnd, look);
}

sample('dominator/levels', () => {
  // Level 1 records the boss's hp1 as damage, or undefined if the row is absent; level 2 records
  // 8000.
  const challengePassLog = { 1: { level: 1, passTime: 1, damage: CDEnergyBoss.getData(1)?.hp1 }, 2: { level: 2, damage: 8000 } };
  MyServer.sdPlayer.battleMgr.energyChallenge.parse({ level: 2, hero: { 0: SunWuKong, 1: CaoCao }, challengePassLog });
  MyServer.sdPlayer.putRes(E_ResId.DominatorTest, 2);
  WndDominatorMain.open();
});
// The -1 is an empty seat, which init filters out, so two heroes are chosen at the start.
sample('dominator/lineup', () => WndDominatorSetHero.open([CaoCao, -1, SunWuKong], E_BattleFormations.Dominator));
sample('dominator/skills', fight);
sample('dominator/battle', () => meet(0.35));
sample('dominator/result', () => meet(0.65, (world) => WndDominatorResult.open(world, () => {})));
sample('dominator/no reward', () => meet(0.05, (world) => WndDominatorResult.open(world, () => {})));
