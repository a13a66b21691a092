// Lessons about the starting team, equipment and stars.
import { IAsync } from '../../api/event/IAsync';
import { ISync } from '../../api/event/ISync';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../data/MyServer';
import type { Player } from '../../data/struct';
import { E_GameFeature, E_Guide_Hero, E_Guide_Main, E_Guide_Short, E_RedPointType, E_TaskType } from '../../shared/enums';
import { SDHero } from '../../shared/server_data/SDHero';
import { GuideLight } from '../new_guide/GuideLight';
import { GuideTip } from '../new_guide/GuideTip';
import { GuideWeak } from '../new_guide/GuideWeak';
import { NEW_GUIDE_CLICK_EVENT, NEW_GUIDE_CONTENT_EVENT } from '../new_guide/guideEvents';
import { isNodeShown } from '../new_guide/guideNodes';
import { lesson, SOON_MS } from '../new_guide/lessons';
import { hasDone, isHome, isUnlocked } from '../new_guide/moments';
import { type Act, end, inOrder, LOOK, leave, line, onlyIf, press, show, tip, toMansion, unless, ZONE } from '../new_guide/stages';
import { holds } from '../utils/red_point/rules';
import { HeroEquipUtils } from './equipment/HeroEquipUtils';
import { EVENT_Move_Hero_Node } from './HeroDrag';
import { WndHeroShareMain } from './WndHeroShareMain';
import { WndHeroUpgradeMain } from './WndHeroUpgradeMain';

/** The cards of free heroes are before him, not the roster or a camp where he has none. */
const isAtHeroes = (): boolean => isNodeShown('long_press_hero_six');

const teamSize = (): number => SDHero.getStartingCount(MyServer.sdPlayer);

// ---- the starting team ----

const CARRY_TIP = [70002, null, { posType: 2, about: 'showing_hero_list' }] as const;
/** On the page of the heroes a hand shows how a card is carried to its seat. */
const carry = (on: boolean): void => void ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, `${on ? 'play' : 'stop'}_long_press_hero_to_put_on`);

// Leads from the list of heroes to a first seated card. Lighting the card and carrying it are two
// stages, so that a failed try can step back to the first of them.
lesson(E_Guide_Main.Hero, E_Guide_Hero.StartingOne, {
  passedWith: 130072,
  done: () => teamSize() > 0,
  // A hero must be owned already, or there would be no card to carry.
  ready: ({ heroMgr }) => isAtHeroes() && isUnlocked(E_GameFeature.Hero) && heroMgr.hero.size() > 0,
  stages: inOrder([
    show('hero_show_box', 70001, { ...LOOK, handShowAngle: 270 }),
    show('showing_hero_list', 70003, LOOK),
    (s) =>
      s
        .light('long_press_hero', { hideHand: true }, undefined, () => {
          s.tip(...CARRY_TIP);
          carry(true);
        })
        .clicked('long_press_hero'),
    // A card that falls back is to be picked up again.
    (s) => {
      s.light('long_press_hero_to_put_on', { hideHand: true }, undefined, () => carry(true));
      s.when(() => teamSize() > 0);
      // Runs when a card was moved. If the team is still empty the hand stops and the lesson goes
      // back one stage, to the lighting of the card; otherwise the condition above takes it on.
      IAsync.on(EVENT_Move_Hero_Node, s, () => {
        if (teamSize()) return;
        carry(false);
        s.goBy(-1);
      });
    },
    (s) => {
      carry(false);
      // Success is marked before the closing text, not after it.
      s.succeed();
      show('showing_hero_list', 70004, LOOK)(s);
    },
    // A quest may have led the player here: he goes on with it.
    (s) => {
      s.leave();
      GuideWeak.checkGuide();
    },
  ]),
  // Stops the hand also when the lesson ends before the stage that does so.
  end: () => carry(false),
});

/**
 * Both the team size to reach and the number of heroes that must be owned before the lesson can
 * start.
 */
const SIX = 6;

/**
 * One stage that repeats itself: it lights a card, then the seats once the card is clicked, and
 * starts over after each move. With four seated, the next move lights a card for the fifth.
 */
const fillTeam: Act = (s) => {
  const light = (name: string, found?: () => void): void => {
    // The old light and tip go first, even when the team is full and no new light follows.
    GuideLight.close();
    GuideTip.close();
    if (teamSize() < SIX) s.light(name, { hideHand: true }, undefined, found);
  };
  const prompt = (): void =>
    light('long_press_hero_six', () => {
      // With many heroes this lesson can come before the one about cards.
      if (!teamSize()) s.tip(...CARRY_TIP);
      carry(true);
    });
  IAsync.on(EVENT_Move_Hero_Node, s, prompt);
  ISync.on(NEW_GUIDE_CLICK_EVENT, s, (name) => void (name === 'long_press_hero' && light('showing_hero_list')));
  // Two ways out: the stage passes with six in the team, and the lesson is left if the hero window
  // is gone or a hero's own page is open.
  s.each(() => {
    // A tapped hero opens his page, and from there ways lead anywhere.
    if (!WndMgr.isWindowsInStack(WndHeroShareMain) || WndMgr.isWindowsInStack(WndHeroUpgradeMain)) s.leave();
    else if (teamSize() >= SIX) s.next();
  });
  // The first prompt comes after the listeners are set, so that no event it leads to is missed.
  prompt();
};

lesson(E_Guide_Main.Hero, E_Guide_Hero.StartingSix, {
  passedWith: 8013,
  done: () => teamSize() >= SIX,
  // May start at home or among the heroes; the stage that enters the hero page is skipped for a
  // player who is there already.
  ready: ({ heroMgr }) => (isAtHeroes() || isHome()) && heroMgr.hero.size() >= SIX && isUnlocked(E_GameFeature.Hero),
  stages: inOrder([
    line(80001),
    unless(isAtHeroes, press('enter_hero')),
    fillTeam,
    press('chief_power', { tip: 80001 }),
    (s) => {
      s.succeed();
      show('chief_power_wnd', 80002, { posType: 1, hideHand: true })(s);
    },
    leave,
  ]),
  // Needed here because prompt starts the hand and nothing in fillTeam stops it.
  end: () => carry(false),
});

// ---- equipment and stars ----

const firstHero = (player: Player): number => SDHero.getStartingTeam(player)[0] ?? player.heroMgr.getHeroKeys()[0] ?? 0;

/**
 * The team is counted when the stage runs, not when the lesson is set up. The choice matches
 * firstHero: the first of the team, or the first hero owned if the team is empty.
 */
const openFirstHero: Act = (s) => press(teamSize() ? 'select_first_start_hero' : 'select_first_un_start_hero')(s);

/**
 * Limits the loop of the lesson below, even if the tab still offers more.
 */
const MOST_PIECES = 4;
const WORN = { about: 'hero_equip_worn' } as const;
/**
 * Shared by the stages of the lesson below, which set it to 0 before the loop, so a second run
 * does not start with an old count.
 */
let worn = 0;

/** The tab with the equipment opens with the relics, which bring it. */
lesson(E_Guide_Main.Short, E_Guide_Short.WearHeroEquip, {
  // One piece on any hero is enough; an id of 0 is an empty place.
  done: ({ heroMgr }) => heroMgr.getHeroValues().some(({ equip }) => equip.getValues().some((id) => id > 0)),
  ready: (player) =>
    isHome() &&
    isUnlocked(E_GameFeature.HeroEquipment) &&
    isUnlocked(E_GameFeature.TimeSpaceRelics) &&
    HeroEquipUtils.isHeroHaveBattleEquip(firstHero(player)),
  stages: {
    ...inOrder([
      tip(400001),
      press('enter_hero'),
      openFirstHero,
      press('select_hero_equip_tap'),
      tip(400002, WORN),
      (s) => {
        worn = 0;
        // The loop fills stages 10 to 13 and the closing ones start at 20. The numbers must not
        // overlap, since the groups are spread into one object and a later key would replace an
        // earlier one.
        s.goTo(10);
      },
    ]),
    // Piece by piece, as long as the tab offers any.
    ...inOrder(
      [
        (s) =>
          s.after(SOON_MS, () => {
            // Decided anew in each round: after the fourth piece, or when the tab offers nothing
            // to wear, it goes on to the closing stages.
            if (worn < MOST_PIECES && isNodeShown('select_hero_equip_to_wear')) press('select_hero_equip_to_wear')(s);
            else s.goTo(20);
          }),
        press('select_hero_equip_put_on'),
        (s) => {
          worn++;
          // The second gives the window time to go by itself; whether it still has to be left is
          // tested after the wait, not before.
          s.after(1000, () => onlyIf(() => isNodeShown('leave_hero_equip_on_off'), press('leave_hero_equip_on_off'))(s));
        },
        (s) => s.goTo(10),
      ],
      10,
    ),
    ...inOrder([tip(400003, WORN), end], 20),
  },
});

// If the click on the star button does not succeed, the lesson is marked as passed and left,
// because the stages after it speak of a result that would not be there.
lesson(E_Guide_Main.Short, E_Guide_Short.HeroStarLevelUp, {
  done: (player) => hasDone(player, E_TaskType.HeroStarLevelUpCount),
  // Asks about the same hero whom openFirstHero opens; testing another could lead the player to
  // one who cannot rise.
  ready: (player) => isHome() && holds(player, E_RedPointType.heroCanIncreaseStar, firstHero(player)),
  stages: inOrder([
    tip(420001),
    toMansion,
    press('enter_hero'),
    openFirstHero,
    press('open_hero_star_level_up'),
    show('show_hero_star_level_up_attribute', 420002, ZONE),
    (s) => s.light('to_level_up_hero_star').clicked('to_level_up_hero_star', (ok) => (ok ? s.next() : s.succeed().leave())),
    show('show_hero_star_level_up_map', 420003, ZONE),
    show('show_hero_star_level_up_skill', 420004, ZONE),
    tip(420005),
    end,
  ]),
});

/** Nobody needs it any more. */
lesson(E_Guide_Main.Hero, E_Guide_Hero.RecruitLiBai, { done: () => true, ready: () => false, stages: {} });
