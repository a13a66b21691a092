// Battles that run, and the screens over them.
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { BattleRecordParam } from '../../data/struct';
import type { SBDWorld } from '../../data/struct_battle';
import { sample } from '../../samples';
import { E_BattleSkillSelType, E_BattleType } from '../../shared/enums';
import { BDWorld } from './data/BDWorld';
import { getBattleSelectList } from './data/skill/skillOffers';
import { tryOutSkill } from './layers/trials';
import { selProcess } from './ui/skillOffers';
import { WndBattle } from './ui/WndBattle';
import { WndBattleLose } from './ui/WndBattleLose';
import { WndBattlePause } from './ui/WndBattlePause';
import { WndBattleReborn, WndBattleRebornOnlyRes } from './ui/WndBattleReborn';
import { WndBattleSelectSkill } from './ui/WndBattleSelectSkill';
import { WndBattleWin } from './ui/WndBattleWin';

/** A battle of the campaign after so many seconds, in which the first of each three offers was picked. */
function fight(seconds: number, then: (world: SBDWorld) => unknown = () => {}, place: Partial<BattleRecordParam> = {}): void {
  const param = Object.assign(BattleRecordParam.create(), { playType: E_BattleType.Chapter, chapterId: 1, bossLevel: 5 }, place);
  const wnd = WndBattle.open(param);
  const { world } = wnd.battleLayer;
  if (world.bossBattle) world.bossBattle.skipDialogDone = true;
  const run = (): void => {
    if (world.pauseGame.size() > 0 || !wnd.prefabUINode) return;
    ITimer.clear(wnd, run);
    fightOn(world, seconds);
    then(world);
  };
  ITimer.frameLoop(1, wnd, run);
}

function fightOn(world: SBDWorld, seconds: number): void {
  const end = world.gameTime + seconds * 1000;
  while (world.gameTime < end) {
    BDWorld.update(world, 16);
    const pick = WndMgr.getWindowsByClass(WndBattleSelectSkill);
    if (pick) takeFirst(world);
    pick?.close();
    if (world.pauseGame.size()) break;
  }
}

function takeFirst(world: SBDWorld): void {
  const offers = getBattleSelectList(world, E_BattleSkillSelType.LevelUp);
  selProcess(world, E_BattleSkillSelType.LevelUp, offers[0]);
  for (const offer of offers) offer.destroy();
}

/** Families of skills at their highest level. */
const skilled = (...families: number[]): void =>
  fight(20, (world) => {
    for (const family of families) tryOutSkill(world, family + 6);
    fightOn(world, 5);
  });

sample('battle/begins', () => fight(0));
sample('battle/crowd', () => fight(60));
sample('battle/boss', () =>
  fight(60, (world) => {
    while (!world.bossBattle?.bossExist && !world.pauseGame.size() && world.gameTime < 200_000) fightOn(world, 1);
    fightOn(world, 3);
  }),
);
sample('battle/skills that strike', () => skilled(30000, 40000, 50000, 60000, 70000));
sample('battle/skills on the ground', () => skilled(80000, 90000, 110000, 250000, 270000));
sample('battle/skills that fly', () => skilled(100000, 120000, 260000, 280000, 290000));
sample('battle/pause', () => fight(5, (world) => WndBattlePause.open(world)));
sample('battle/pick', () => fight(5, (world) => WndBattleSelectSkill.open(world, E_BattleSkillSelType.LevelUp)));
sample('battle/return', () => fight(5, (world) => WndBattleRebornOnlyRes.open(world, () => {})));
sample('battle/return by video', () => fight(5, (world) => WndBattleReborn.open(world, () => {})));
sample('battle/won', () => fight(10, (world) => WndBattleWin.open(1, 5, 123, world, false, true)));
sample('battle/lost', () => {
  MyServer.wsClient = null;
  fight(10, (world) => WndBattleLose.open(world));
});
