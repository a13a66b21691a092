// Lessons about the dominator's battle.
import { E_Guide_Main, E_Guide_Short_2 } from '../../shared/enums';
import { BDWorld } from '../battle/data/BDWorld';
import { battlePause } from '../battle/lessonAids';
import { isNodeShown } from '../new_guide/guideNodes';
import { guideFacts } from '../new_guide/lessonHooks';
import { lesson, SOON_MS } from '../new_guide/lessons';
import { isOnTop } from '../new_guide/moments';
import { end, inOrder, press, show, slowTip, tip, ZONE } from '../new_guide/stages';
import { WndDominatorBattle } from './WndDominatorBattle';
import { WndDominatorResult } from './WndDominatorResult';

/**
 * A click that reports less than this repeats the stage: 1 and 2 go round again, 3 moves on. A
 * value that is no number also repeats, since NaN >= 3 is false.
 */
const PICKS = 3;
const buffs = battlePause('battle_show_buff_zone');

lesson(E_Guide_Main.Short_2, E_Guide_Short_2.Dominator_Battle_Select_Buff, {
  ready: () => isNodeShown('dominator_ready_select_skill'),
  stages: inOrder([
    show('dominator_ready_show_select_skill_zone', 490003, ZONE),
    (s) =>
      s
        .light('dominator_ready_select_skill')
        .clicked('dominator_ready_select_skill', (picked) => (Number(picked) >= PICKS ? s.next() : s.again())),
    tip(490004),
    press('dominator_ready_enter_battle'),
    // Whoever begins another battle at once doesn't wait for this one.
    (s) => {
      // Id of the first running battle seen here, 0 until there is one. The ||= below keeps it, so
      // a later battle can be told apart from it.
      let battle = 0;
      const isRunning = (): boolean => {
        const world = BDWorld.runningWorld;
        battle ||= world?.uniqId ?? 0;
        // Ends the wait when another battle runs or this one passes 888: at 888 it still waits, at
        // 889 it goes on.
        return !!world && (world.uniqId !== battle || world.gameTime > 888);
      };
      // The next stage needs this same battle with its zone in view; otherwise goBy(2) steps over
      // it to the end.
      s.until(isRunning, () => (BDWorld.runningWorld?.uniqId === battle && isNodeShown('battle_show_buff_zone') ? s.next() : s.goBy(2)));
    },
    (s) =>
      s.light('battle_show_buff_zone', {}, undefined, () => {
        // Freed again by the lesson's end, so the two must stay paired.
        buffs.hold();
        slowTip(490005, SOON_MS)(s);
      }),
    end,
  ]),
  end: buffs.free,
});

const boss = battlePause('nextDominator_Battle_Tip_Boss');
/** Later nobody looks at it any more. */
const NEWS_MS = 1000;

lesson(E_Guide_Main.Short_2, E_Guide_Short_2.Dominator_Battle_Tip_Boss, {
  ready() {
    const world = BDWorld.runningWorld;
    const { worldId, time } = guideFacts.bossShown;
    // A boss recorded at 5000 can start the lesson up to 5999, and only in the world that recorded
    // him.
    return !!world && isOnTop(WndDominatorBattle) && world.uniqId === worldId && world.gameTime - time < NEWS_MS;
  },
  stages: inOrder([
    (s) => {
      boss.hold();
      slowTip(490006, SOON_MS)(s);
    },
    end,
  ]),
  end: boss.free,
});

lesson(E_Guide_Main.Short_2, E_Guide_Short_2.Dominator_Battle_GameOver, {
  ready: () => isOnTop(WndDominatorResult),
  stages: inOrder([tip(490007), end]),
});
