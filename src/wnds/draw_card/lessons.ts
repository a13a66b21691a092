// Lessons about the first hero who is drawn, and about ten draws at once.
import { MyServer } from '../../data/MyServer';
import { E_GameFeature, E_Guide_Battle, E_Guide_Main, E_Guide_Short, E_Guide_Short_2, E_ResId } from '../../shared/enums';
import { SDLuckDraw } from '../../shared/server_data/SDLuckDraw';
import { GuideMain } from '../new_guide/GuideMain';
import { lesson, lessonInBoth, SOON_MS } from '../new_guide/lessons';
import { isHome, isPastChapter1, isUnlocked } from '../new_guide/moments';
import { end, inOrder, leave, line, press } from '../new_guide/stages';
import { pages } from '../utils/pages';

lesson(E_Guide_Main.Battle, E_Guide_Battle.RecruitHero, {
  // One hero is not enough: the lesson counts as done from the second on.
  done: ({ heroMgr }) => heroMgr.hero.size() >= 2,
  ready: (player) => isHome() && isUnlocked(E_GameFeature.Recruitment) && SDLuckDraw.canDrawHero(player),
  stages: inOrder([
    line(30001),
    press('enter_recruit_hero', { wait: SOON_MS }),
    (s) => {
      // The tap alone does not move the lesson on. The handler is empty because the next step
      // depends on the result told below.
      s.light('recruit_once').clicked('recruit_once', () => {});
      // After a good draw the lesson waits 3880 ms before it goes on. After a failed one it
      // leaves, as the stages that follow would wait for a reveal that never comes.
      s.told('recruit_once_result', (ok) => {
        if (MyServer.sdPlayer.heroMgr.hero.size()) s.succeed();
        if (ok) s.after(3880, s.next);
        else s.leave();
      });
    },
    // The hero is shown first.
    (s) => s.until(() => pages.draw.isOnTop(), s.next),
    press('leave_draw_card'),
    leave,
  ]),
});

// One lesson registered under two guides, with the same conditions for both. It speaks ten lines,
// 160001 to 160010, and then ends.
lessonInBoth([E_Guide_Main.Battle, E_Guide_Battle.RecruitHeroDialog], [E_Guide_Main.Short, E_Guide_Short.RecruitHeroDialog], {
  done: isPastChapter1,
  // The first draw may bring mere pieces.
  ready: ({ heroMgr }) => isHome() && heroMgr.hero.size() >= 2 && GuideMain.isStepDone(E_Guide_Main.Battle, E_Guide_Battle.RecruitHero),
  stages: inOrder([...Array.from({ length: 10 }, (_, i) => line(160001 + i)), end]),
});

lesson(E_Guide_Main.Short_2, E_Guide_Short_2.DrawCardInNormal, {
  // Unlocking weapon recruitment settles this lesson, even if the player never drew ten at once.
  done: () => isUnlocked(E_GameFeature.RecruitmentWeapon),
  // Nine coupons do not start it: the button it lights is the one for ten draws.
  ready: (player) => pages.draw.isOnTop() && player.getRes(E_ResId.DrawCoupon) >= 10,
  stages: inOrder([
    (s) =>
      s
        .light('recruit_tenth')
        .clicked('recruit_tenth', () => {})
        .told('recruit_tenth_result', s.next),
    end,
  ]),
});
