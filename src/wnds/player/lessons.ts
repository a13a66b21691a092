// Lessons about the player's weapon.
import { E_Guide_Main, E_Guide_Player, E_Guide_Short, E_RedPointType } from '../../shared/enums';
import { lesson } from '../new_guide/lessons';
import { isHome } from '../new_guide/moments';
import { end, inOrder, press, show, tip } from '../new_guide/stages';
import { holds } from '../utils/red_point/rules';

// The stages run in the order given. `lock_player_main_weapon_tap` is one of the names for which
// the main window turns to its weapons, so the lesson depends on that table.
lesson(E_Guide_Main.Short, E_Guide_Short.WeaponStarLevelUp, {
  // One weapon raised above its first star, or with a first step towards the next, settles the
  // lesson. A weapon with `topped` 1 and `subTopped` 0 does not count.
  done: ({ weaponMgr }) => weaponMgr.getWeaponValues().some(({ topped, subTopped }) => topped > 1 || subTopped > 0),
  // Uses the same rule as the badge, so the lesson waits until strengthening is possible.
  ready: (player) => isHome() && holds(player, E_RedPointType.weaponCanStrengthen),
  stages: inOrder([
    tip(480001),
    press('enter_player'),
    press('lock_player_main_weapon_tap'),
    press('player_main_enter_weapon_upgrade'),
    // A weapon with all its stars shows a mark instead.
    (s) => s.light('lock_weapon_upgrade_button', {}, undefined, (_node, isAtTop) => (isAtTop ? s.next() : s.tip(480002, s.next))),
    show('lock_weapon_upgrade_top_box', 480003),
    show('lock_weapon_upgrade_unlock_skill_desc', 480004),
    tip(480005),
    end,
  ]),
});

/** Nobody needs these any more. */
for (const step of [E_Guide_Player.Stroll, E_Guide_Player.SmallGame, E_Guide_Player.SmallGameResult, E_Guide_Player.Talent])
  lesson(E_Guide_Main.Player, step, { done: () => true, ready: () => false, stages: {} });
