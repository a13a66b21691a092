// Battles that run, and the screens over them.
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { CDMonster } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { BattleRecordParam } from '../../data/struct';
import { BattleBuff } from '../../data/struct/battle';
import type { SBDActor, SBDWorld } from '../../data/struct_battle';
import { sample } from '../../samples';
import { answerWith } from '../../samples/server';
import { E_BattleSkillSelType, E_BattleType, E_HeroConfigId, E_MapPropType, E_ResId } from '../../shared/enums';
import { WndConfirmDialog } from '../com/WndConfirmDialog';
import { BDLiving } from './data/actors/BDLiving';
import { BDMonster } from './data/actors/BDMonster';
import { BDWorld } from './data/BDWorld';
import { BDMapProp } from './data/map/BDMapProp';
import { BDPlayType_LightFormation } from './data/play_type/BDPlayType_LightFormation';
import { getBattleSelectList, getTurntableList } from './data/skill/skillOffers';
import { WndBattleBuffShow } from './ui/WndBattleBuffShow';
import './feature';
import { tryOutSkill } from './layers/trials';
import { BattleSelectSkillUtils } from './ui/BattleSelectSkillUtils';
import { WndAddEnergy } from './ui/WndAddEnergy';
import { WndBattle } from './ui/WndBattle';
import { WndBattleGif } from './ui/WndBattleGif';
import { WndBattleLose } from './ui/WndBattleLose';
import { WndBattlePause } from './ui/WndBattlePause';
import { WndBattleReborn, WndBattleRebornOnlyRes } from './ui/WndBattleReborn';
import { WndBattleSelectSkill } from './ui/WndBattleSelectSkill';
import { WndBattleWin } from './ui/WndBattleWin';
import { WndPassBossReward } from './ui/WndPassBossReward';
import { WndTurntable } from './ui/WndTurntable';
import { WndTurntableResult } from './ui/WndTurntableResult';

/**
 * What a sample adds to the plain battle of fight. Each part may be left out: begin and end then
 * do nothing, and the battle is done as soon as its seconds are over.
 */
interface Plan {
  /**
   * Runs before the first step, while gameTime is 0, when the player and the window's node already
   * exist, so it may change the player. It is called again in the next frame if a pause has kept
   * gameTime at 0.
   */
  readonly begin?: (world: SBDWorld) => unknown;
  /** When the picture may be taken. */
  readonly isDone?: (world: SBDWorld) => boolean;
  /**
   * Runs once, after hurry has been taken off the timer and the player has been let go. What it
   * opens or creates is not disturbed by further steps of hurry.
   */
  readonly end?: (world: SBDWorld) => unknown;
  /**
   * Copied over the defaults last, so a chapterId given here replaces chapter 1 while the play
   * type and the boss level stay.
   */
  readonly place?: Partial<BattleRecordParam>;
}

/**
 * With 16 ms for a step, a frame carries the battle up to 3200 ms further. Sixty seconds are 3750
 * steps, so at least 19 frames.
 */
const STEPS_IN_FRAME = 200;
/**
 * Serves twice: as health that no blow in a sample uses up, and negated as a debt of energy that
 * keeps the next level from coming.
 */
const UNDYING = 1e12;
/** The player walks in circles: ms for one degree. */
const STEER_MS = 30;

/** Strong players are offered to skip the battle. */
export function beginAnyway(world: SBDWorld): void {
  WndMgr.getWindowsByClass(WndConfirmDialog)?.close();
  // The steps of hurry run only while nothing pauses the game, so this pause, left in place, would
  // hold the battle at its beginning.
  world.removePauseGame('battle_ask_skip_wnd');
  if (world.bossBattle) world.bossBattle.skipDialogDone = true;
}

/** A battle of the campaign, fast until so many seconds have passed in it. Heroes are picked where they are offered. */
function fight(seconds: number, { begin, isDone = () => true, end, place }: Plan = {}): void {
  // The order matters: the freshly created param takes the defaults first and the fields of place
  // after them.
  const param = Object.assign(BattleRecordParam.create(), { playType: E_BattleType.Chapter, chapterId: 1, bossLevel: 5 }, place);
  const wnd = WndBattle.open(param);
  const { world } = wnd.battleLayer;
  beginAnyway(world);
  // One call for each frame. It first clears away an open pick, then waits for the player, and
  // then makes steps until the plan is done, the game is paused or the frame has had its share.
  const hurry = (): void => {
    const { player } = world.ctrlPlayer ?? {};
    const pick = WndMgr.getWindowsByClass(WndBattleSelectSkill);
    if (pick) {
      take(world);
      pick.close();
    }
    // The window is open before its node and player are there. Until then the frame passes without
    // a step, and begin is not called too early.
    if (!player || !wnd.prefabUINode) return;
    if (world.gameTime === 0) begin?.(world);
    // The pause is looked at before each step, because a step can itself bring up something that
    // pauses. The rest of the frame's steps are then dropped and the next frame goes on.
    for (let i = 0; i < STEPS_IN_FRAME && !world.pauseGame.size(); i++) {
      // isDone is asked only when the time is over, and then before each step. The boss sample
      // relies on this, since its isDone also changes the boss.
      if (world.gameTime >= seconds * 1000 && isDone(world)) {
        // Taken off before end is called, so that end cannot run a second time. The pair of owner
        // and function must be the one given to frameLoop below.
        ITimer.clear(wnd, hurry);
        player.inTouch = false;
        // The next pick would cover the picture.
        if (world.bossBattle?.levelupRes) world.bossBattle.levelupRes.energy = -UNDYING;
        end?.(world);
        return;
      }
      // A full circle takes 10800 ms: at 5400 ms the angle is 180, and at 10800 ms it is 0 again.
      assign(player, { inTouch: true, touchAngle: (world.gameTime / STEER_MS) % 360 });
      BDWorld.update(world, 16);
    }
  };
  ITimer.frameLoop(1, wnd, hurry);
}

/**
 * Picks the first offer that belongs to a hero, or else the first of the list. The caller closes
 * the window afterwards, as choosing here does not go through it.
 */
function take(world: SBDWorld): void {
  const offers = getBattleSelectList(world, E_BattleSkillSelType.LevelUp);
  BattleSelectSkillUtils.selProcess(world, E_BattleSkillSelType.LevelUp, offers.find(({ hero }) => hero) ?? offers[0]);
  // Offers are destroyed after selProcess has used the chosen one, and the chosen one goes with
  // the rest.
  for (const offer of offers) offer.destroy();
}

// With 0 seconds the plan is done before any step, so the picture shows the battle as it starts.
sample('battle/begins', () => fight(0));
sample('battle/crowd', () => fight(60));
sample('battle/boss', () => {
  // While this is 0 the boss has not been met. Later it holds the gameTime after which the picture
  // may be taken.
  let until = 0;
  const isMet = ({ monsterMgr: { bossMonster: boss }, gameTime }: SBDWorld): boolean => {
    if (!boss) return false;
    // He holds out against all that the player has learned by then.
    if (!until) BDLiving.setMaxHp(boss, UNDYING);
    // Filled up again before each step, so his bar stays near 80 percent whatever the player does
    // to him.
    boss.living.hp = 0.8 * UNDYING;
    // The first call with a boss sets the end: met at 60000 ms, until becomes 64000 and the answer
    // is no. It turns to yes at the first step past 64000.
    return gameTime > (until ||= gameTime + 4000);
  };
  // The player has circled about until now, so he is moved to 200 below the boss in y. The helper
  // put is declared further down, which works because this runs long after the module has loaded.
  const meet = ({ ctrlPlayer, monsterMgr: { bossMonster } }: SBDWorld): unknown =>
    bossMonster && put(ctrlPlayer, bossMonster.x, bossMonster.y - 200);
  fight(60, { isDone: isMet, end: meet });
});
sample('battle/onlookers', () => fight(20, { place: { battleMapId: 1102 } }));

/** Families of skills at their highest level. */
const skilled = (...families: number[]): void =>
  fight(12, {
    begin(world) {
      // The level is added to the number of the family: 30000 becomes skill 30006.
      for (const family of families) tryOutSkill(world, family + 6);
    },
  });
sample('battle/skills that strike', () => skilled(30000, 40000, 50000, 60000, 70000));
sample('battle/skills on the ground', () => skilled(80000, 90000, 110000, 250000, 270000));
sample('battle/skills that fly', () => skilled(100000, 120000, 260000, 280000, 290000));

/** Around the player. */
const put = (one: SBDActor | null, x: number, y: number): SBDActor | null => one && assign(one, { x, y });
/**
 * Gives back a function that fits the end of a plan. The prop is handed straight to the player, so
 * he need not walk to it.
 */
const curse = (id: E_MapPropType) => (world: SBDWorld) => {
  const prop = BDMapProp.create(world, id);
  if (prop && world.ctrlPlayer) BDMapProp.pickUp(world.ctrlPlayer, prop, true);
};
/** The sample's player is too weak for later chapters. */
const protect = ({ ctrlPlayer }: SBDWorld): unknown => ctrlPlayer?.putImmunePhysicalDamage('sample', 1);

sample('battle/mist', () => fight(15, { end: curse(E_MapPropType.ShadowMist) }));
sample('battle/transformed', () => fight(15, { end: curse(E_MapPropType.MagicallyChange) }));
sample('battle/turntable', () => fight(8, { end: (world) => put(BDMapProp.create(world, E_MapPropType.Turntable), 700, 900) }));
/**
 * The same numbering as in skilled, but at level 1: family 30000 becomes skill 30001.
 */
const learn = (world: SBDWorld): void => {
  for (const family of [30000, 50000, 80000, 130000, 260000]) tryOutSkill(world, family + 1);
};
sample('battle/wheel', () => fight(5, { begin: learn, end: (world) => WndTurntable.open(world) }));
sample('battle/prizes of the wheel', () =>
  fight(5, {
    begin: learn,
    end(world) {
      // getTurntableList fills this array with places in the wheel that it returns. The prizes are
      // then looked up by these places.
      const slots: number[] = [];
      const wheel = getTurntableList(world, slots, 5);
      WndTurntableResult.open(
        world,
        slots.map((slot) => wheel[slot]),
        () => {},
      );
    },
  }),
);
sample('battle/weapon at work', () => WndBattleGif.open(1003, 0));
sample('battle/hero at work', () => WndBattleGif.open(0, E_HeroConfigId.SunWuKong));
sample('battle/rule of light', () => fight(12, { place: { chapterId: 2 }, begin: protect }));
sample('battle/rule of defence', () =>
  fight(12, {
    place: { chapterId: 3 },
    begin(world) {
      protect(world);
      // hurry goes on steering in each step, so this hold is what keeps the player where he
      // stands.
      world.ctrlPlayer?.move.putCanNotMove('sample', 1);
    },
  }),
);
sample('battle/later monsters', () =>
  fight(0, {
    begin: protect,
    end(world) {
      for (const [i, id] of [70111, 70121, 70131, 70221, 70311, 71203, 70312, 70511, 70512, 71602].entries()) {
        // Ten monsters on an ellipse, 0.63 radians apart, which is about a tenth of a circle. The
        // first stands at x 270, y 0, and the sixth, at 3.15 radians, almost opposite at x -270, y
        // -4.
        put(BDMonster.create(world, id, UNDYING, 0.01), 270 * Math.cos(i * 0.63), 440 * Math.sin(i * 0.63));
      }
    },
  }),
);
sample('battle/circles of light', () => fight(5, { end: (world) => BDPlayType_LightFormation.create(world, [4, 110]) }));
sample('battle/skills of monsters', () =>
  fight(6, {
    begin(world) {
      for (const [i, skill] of [111, 113, 122, 123, 126, 127].entries()) {
        // The new object has the row of the table as its prototype: the four fields set here hide
        // those of the row, the others are read through it, and the shared table stays unchanged.
        // Skill 111 becomes 11101.
        const row = assign(Object.create(CDMonster.getData(70602)), {
          skill1: skill * 100 + 1,
          skill2: 0,
          skill3: 0,
          attack1Speed: 2000,
        });
        put(BDMonster.create(world, row, UNDYING, 0.01), 260 * Math.cos(i), 420 * Math.sin(i));
      }
    },
  }),
);

/**
 * Five seconds of battle give the window something to stand over.
 */
const over = (end: (world: SBDWorld) => unknown): void => fight(5, { end });
sample('battle/pause', () => over((world) => WndBattlePause.open(world)));
sample('battle/pick', () => over((world) => WndBattleSelectSkill.open(world, E_BattleSkillSelType.LevelUp)));
sample('battle/return', () => over((world) => WndBattleRebornOnlyRes.open(world, () => {})));
sample('battle/return by video', () => over((world) => WndBattleReborn.open(world, () => {})));
sample('battle/won', () => over((world) => WndBattleWin.open(1, 5, 123, world, false, true)));
sample('battle/lost', () => {
  // The answer is laid ready before the battle starts, well ahead of the window that opens at its
  // end.
  answerWith({ 'battle/PassBossLevel': { reward: { res: { idArr: [E_ResId.Energy], numArr: [9] } } } });
  over((world) => WndBattleLose.open(world));
});
sample('battle/bonuses of a mode', () => {
  const weapons = { weaponBuff: { 1000: 1, 1003: 1 }, weaponAttrBuff: { 1000: 1, 1003: 2 } };
  const heroes = { heroBuff: { [E_HeroConfigId.LiBai]: 1, [E_HeroConfigId.SunWuKong]: 1 }, heroAttrBuff: 1 };
  // Stored under the same battle type with which the window is opened next, since the window is
  // not handed the bonuses themselves.
  MyServer.sdPlayer.battleMgr.putBattleBuff(E_BattleType.Arena, BattleBuff.create({ ...weapons, ...heroes }));
  WndBattleBuffShow.open(E_BattleType.Arena, ['竞技场', '每周']);
});
sample('battle/energy', () => WndAddEnergy.open());
sample('battle/main line', () => WndPassBossReward.open());
