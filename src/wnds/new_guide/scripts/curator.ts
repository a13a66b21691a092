// With what the tower pays the player raises a talent.
import { MyServer } from '../../../data/MyServer';
import { E_GameFeature, E_Guide_Main, E_Guide_Short, E_RedPointType } from '../../../shared/enums';
import { pages } from '../../utils/pages';
import { holds } from '../../utils/red_point/rules';
import { openTab } from '../aids';
import { lesson, SOON_MS } from '../lessons';
import { isHome, isUnlocked } from '../moments';
import { end, inOrder, leave, onlyIf, press, tip, unless } from '../stages';

/** The page tells meanwhile what the talent brings. */
const RISEN = { about: 'told_talent' } as const;
const isInTower = (): boolean => pages.tower.isOnTop();

lesson(E_Guide_Main.Short, E_Guide_Short.CuratorTraining, {
  ready: (player) =>
    (isInTower() || isHome()) && isUnlocked(E_GameFeature.VsBattle) && holds(player, E_RedPointType.DungeonUniverseCanReceiveReward),
  stages: inOrder([
    unless(() => isInTower() || pages.battleEntrance.isOnTop(), press('enter_battle_entrance')),
    unless(isInTower, press('enter_tower_battle')),
    press('receive_tower_battle_reward', { tip: 110001 }),
    tip(110002),
    // What the floor has paid may not be enough for a talent.
    (s) => (holds(MyServer.sdPlayer, E_RedPointType.BreakthroughKeyCanBreakthrough) ? press('leave_tower_battle')(s) : end(s)),
    onlyIf(() => pages.battleEntrance.isOpen, press('leave_battle_entrance')),
    // A jump may have led to the tower from any screen.
    (s) => {
      pages.mansion.returnTo();
      s.next();
    },
    press('enter_player'),
    openTab('sel_player_main_talent_tap'),
    (s) => {
      s.tip(110003).light('player_level_up_talent');
      const accepts = (levels: unknown): boolean => Number(levels) > 0;
      s.clicked('player_level_up_talent', () => s.succeed().after(SOON_MS, s.next), accepts);
    },
    tip(110004, RISEN),
    tip(110005, RISEN),
    leave,
  ]),
});
