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
import './feature';
import { tryOutSkill } from './layers/trials';
import { selProcess } from './ui/skillOffers';
import { WndBattle } from './ui/WndBattle';
import { WndBattleLose } from './ui/WndBattleLose';
import { WndBattlePause } from './ui/WndBattlePause';
import { WndBattleReborn, WndBattleRebornOnlyRes } from './ui/WndBattleReborn';
import { WndBattleSelectSkill } from './ui/WndBattleSelectSkill';
import { WndBattleWin } from './ui/WndBattleWin';

interface Plan {
  readonly begin?: (world: SBDWorld) => unknown;
  /** When the picture may be taken. */
  readonly isDone?: (world: SBDWorld) => boolean;
  readonly then?: (world: SBDWorld) => unknown;
  readonly place?: Partial<BattleRecordParam>;
}

const STEPS_IN_FRAME = 200;
/** The player walks in circles: ms for one degree. */
const STEER_MS = 30;

/** A battle of the campaign, fast until so many seconds have passed in it. Heroes are picked where they are offered. */
function fight(seconds: number, { begin, isDone = () => true, then, place }: Plan = {}): void {
  const param = Object.assign(BattleRecordParam.create(), { playType: E_BattleType.Chapter, chapterId: 1, bossLevel: 5 }, place);
  const wnd = WndBattle.open(param);
  const { world } = wnd.battleLayer;
  if (world.bossBattle) world.bossBattle.skipDialogDone = true;
  const hurry = (): void => {
    const { player } = world.ctrlPlayer ?? {};
    const pick = WndMgr.getWindowsByClass(WndBattleSelectSkill);
    if (pick) {
      take(world);
      pick.close();
    }
    if (!player || !wnd.prefabUINode) return;
    if (world.gameTime === 0) begin?.(world);
    for (let i = 0; i < STEPS_IN_FRAME && !world.pauseGame.size(); i++) {
      if (world.gameTime >= seconds * 1000 && isDone(world)) {
        ITimer.clear(wnd, hurry);
        player.inTouch = false;
        then?.(world);
        return;
      }
      Object.assign(player, { inTouch: true, touchAngle: (world.gameTime / STEER_MS) % 360 });
      BDWorld.update(world, 16);
    }
  };
  ITimer.frameLoop(1, wnd, hurry);
}

function take(world: SBDWorld): void {
  const offers = getBattleSelectList(world, E_BattleSkillSelType.LevelUp);
  selProcess(world, E_BattleSkillSelType.LevelUp, offers.find(({ hero }) => hero) ?? offers[0]);
  for (const offer of offers) offer.destroy();
}

sample('battle/begins', () => fight(0));
sample('battle/crowd', () => fight(60));
let bossTime = 0;
sample('battle/boss', () => {
  bossTime = 0;
  fight(60, { isDone: ({ monsterMgr, gameTime }) => !!monsterMgr.bossMonster && gameTime > (bossTime ||= gameTime + 4000) });
});
sample('battle/onlookers', () => fight(20, { place: { battleMapId: 1102 } }));

/** Families of skills at their highest level. */
const skilled = (...families: number[]): void =>
  fight(12, {
    begin(world) {
      for (const family of families) tryOutSkill(world, family + 6);
    },
  });
sample('battle/skills that strike', () => skilled(30000, 40000, 50000, 60000, 70000));
sample('battle/skills on the ground', () => skilled(80000, 90000, 110000, 250000, 270000));
sample('battle/skills that fly', () => skilled(100000, 120000, 260000, 280000, 290000));

const over = (then: (world: SBDWorld) => unknown): void => fight(5, { then });
sample('battle/pause', () => over((world) => WndBattlePause.open(world)));
sample('battle/pick', () => over((world) => WndBattleSelectSkill.open(world, E_BattleSkillSelType.LevelUp)));
sample('battle/return', () => over((world) => WndBattleRebornOnlyRes.open(world, () => {})));
sample('battle/return by video', () => over((world) => WndBattleReborn.open(world, () => {})));
sample('battle/won', () => over((world) => WndBattleWin.open(1, 5, 123, world, false, true)));
sample('battle/lost', () => {
  MyServer.wsClient = null;
  over((world) => WndBattleLose.open(world));
});
