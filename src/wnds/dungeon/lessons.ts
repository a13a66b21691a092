// Lessons about the invasion.
import { E_Guide_Main, E_Guide_Short } from '../../shared/enums';
import { BDWorld } from '../battle/data/BDWorld';
import { autoBattleWindow } from '../battle/data/slots';
import { battlePause } from '../battle/lessonAids';
import { lesson } from '../new_guide/lessons';
import { isOnTop } from '../new_guide/moments';
import { end, inOrder, tip } from '../new_guide/stages';

/**
 * One pause shared by the whole lesson: the first stage holds it and the lesson's end frees it.
 */
const invasion = battlePause('new_guide_dialog');

lesson(E_Guide_Main.Short, E_Guide_Short.InvasionBattle, {
  // Waits for both: the battle window on top and a world already running, so there is a battle to
  // hold.
  ready: () => isOnTop(autoBattleWindow.WndBattleInvasion) && !!BDWorld.runningWorld,
  stages: inOrder([
    (s) => {
      // Held before the first tip appears, and kept through the tips that follow.
      invasion.hold();
      s.tip(30001, s.next, { dy: 88 });
    },
    tip(30002, { dy: 88 }),
    tip(30003, { dy: 88 }),
    end,
  ]),
  end: invasion.free,
});
