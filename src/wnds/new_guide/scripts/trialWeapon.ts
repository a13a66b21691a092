// After the first lost boss fight the player may win it with a weapon that can be had for some tasks.
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { E_Guide_Main, E_Guide_TrialWeapon } from '../../../shared/enums';
import { WndWeaponActivity } from '../../activity/WndWeaponActivity';
import { battleWindows } from '../../battle/data/slots';
import { isIdling } from '../../battle/lessonAids';
import { openTab } from '../aids';
import { GuideMain } from '../GuideMain';
import { createWeapon, LENT_WEAPON, ownsWeapon, takeWeaponBack, useLentWeapon } from '../lentWeapon';
import { lesson } from '../lessons';
import { hasEnergy, isHome, isOnTop } from '../moments';
import { type Act, goHome, inOrder, leave, line, press, tip, unless } from '../stages';
import { WndGuideTrailWeapon } from '../WndGuideTrailWeapon';

const { FailBattle, Trial } = E_Guide_TrialWeapon;
/**
 * Rests on the FailBattle step being recorded as done; both done and ready of the Trial lesson ask
 * for it.
 */
const hasLost = (): boolean => GuideMain.isStepDone(E_Guide_Main.TrialWeapon, FailBattle);

/** Not every screen asks before the fight. */
const accept: Act = (s) => {
  // The press on the question does nothing by itself. The result that is told decides between
  // going on and leaving, and a battle window in the stack is watched for too, for the case that
  // no question came.
  const { WndBattle } = battleWindows;
  s.light('battle_sure_to_fight_boss')
    .clicked('battle_sure_to_fight_boss', () => {})
    .told('enter_boss_battle_result', (ok) => (ok ? s.next() : s.leave()))
    .when(() => !!WndBattle && WndMgr.isWindowsInStack(WndBattle));
};

/** Whoever goes home without a fight gives the weapon back, and is asked again later. */
const fight: Act = (s) => {
  // Remembers that the battle window was once on top. Idling ends the stage only after that;
  // otherwise a player still idling before the fight would end it at once. Home without a fight
  // leaves, while home or idling after one goes on.
  let hasFought = false;
  const isOver = (): boolean => {
    hasFought ||= isOnTop(battleWindows.WndBattle);
    return isHome() || (hasFought && isIdling());
  };
  s.until(isOver, () => (hasFought ? s.next() : s.leave()));
};

// Has no stages and is never ready, so it does not start by itself; it gives the step a place
// among the lessons.
lesson(E_Guide_Main.TrialWeapon, FailBattle, { ready: () => false, stages: {} });
lesson(E_Guide_Main.TrialWeapon, Trial, {
  // After a loss, boss level 5 of chapter 1 is not yet done, but level 6 or any level of chapter 2
  // is. Without a loss only owning the weapon counts.
  done: ({ chapter: { chapterId, bossLevel } }) => ownsWeapon() || (hasLost() && (chapterId > 1 || bossLevel > 5)),
  ready: (player) => (isIdling() || isHome()) && hasLost() && player.chapter.autoFightPass && hasEnergy(player),
  stages: inOrder([
    unless(isHome, goHome('leave_auto_fight')),
    (s) => {
      WndGuideTrailWeapon.open();
      s.told('play_trial_weapon_move_complete', s.next).wait();
    },
    (s) => {
      // The weapon must exist before the player page is shown, as later stages press its entry
      // there by its id.
      createWeapon();
      press('enter_player', { tip: 140004, posType: 4, dx: 20 })(s);
    },
    openTab('sel_player_main_weapon_tap'),
    press(`player_weapon_sel_${LENT_WEAPON}`),
    (s) =>
      s.light('player_weapon_put_on', {}, LENT_WEAPON).clicked(
        'player_weapon_put_on',
        () => {
          useLentWeapon();
          s.next();
        },
        (weaponId) => weaponId === LENT_WEAPON,
      ),
    line(140002),
    press('leave_player'),
    press('enter_battle'),
    press('enter_boss_battle'),
    accept,
    fight,
    // Whoever was thrown out of the fight gets the weapon once more.
    (s) => {
      // Taken back as soon as the fight is over, although the lesson still goes on to the tasks.
      // The same function is also the lesson's `end`, so it has to bear being called again.
      takeWeaponBack();
      s.succeed();
      unless(isHome, goHome('leave_auto_fight'))(s);
    },
    (s) => {
      WndWeaponActivity.open();
      // Hand, border and masks are hidden: the node is lit just to give the tips something to
      // stand beside.
      const look = { hideBorder: true, hideHand: true, hideHandLight: true, hideMask: true, disableMask: true };
      s.light('show_weapon_active', look, undefined, () => s.tip(140002, s.next, { posType: 2, dy: -30 }));
    },
    tip(140003, { posType: 2, dy: -30, at: 'show_weapon_active' }),
    leave,
  ]),
  end: takeWeaponBack,
});
