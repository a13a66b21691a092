// What heroes do beside fighting: the starting team, work in the street, a hall of their own, errands.
import { IAsync } from '../../../api/event/IAsync';
import { ISync } from '../../../api/event/ISync';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../../data/MyServer';
import type { Building, Player } from '../../../data/struct';
import {
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_GameFeature,
  E_Guide_Hero,
  E_Guide_Main,
  E_Guide_Player,
  E_HeroConfigId,
} from '../../../shared/enums';
import { SDHero } from '../../../shared/server_data/SDHero';
import { SDStreet } from '../../../shared/server_data/SDStreet';
import { EVENT_Move_Hero_Node } from '../../hero/HeroDrag';
import { WndHeroShareMain } from '../../hero/WndHeroShareMain';
import { pages } from '../../utils/pages';
import { GuideLight } from '../GuideLight';
import { GUIDE_RESET_WORK_HERO, NEW_GUIDE_CLICK_EVENT, NEW_GUIDE_CONTENT_EVENT } from '../guideEvents';
import { type Lesson, lesson, SOON_MS } from '../lessons';
import { isInHall } from './aids';
import { showShop, toStreet } from './mansion';
import { isHome, isOnTop, isUnlocked } from './moments';
import { type Act, inOrder, line, press, show, tip, tips, unless } from './stages';

const { LiBai } = E_HeroConfigId;
const { FightHall } = E_BIZVenueType;
const { EquipmentStore } = E_BIZStreetBuilding;
const teach = (step: E_Guide_Hero, made: Lesson): void => lesson(E_Guide_Main.Hero, step, made);

const isAtHeroes = (): boolean => isOnTop(WndHeroShareMain);
/** A frame around something to look at. */
const LOOK = { hideHandLight: true, handOutOfZone: true } as const;
const leave: Act = (s) => s.leave();
const team = (): number => SDHero.getStartingCount(MyServer.sdPlayer);

// ---- the starting team ----

/** On the page of the heroes a hand shows how a card is carried to its seat. */
const carry = (on: boolean): void => void ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, `${on ? 'play' : 'stop'}_long_press_hero_to_put_on`);

teach(E_Guide_Hero.StartingOne, {
  passedWith: 130072,
  done: () => team() > 0,
  ready: ({ heroMgr }) => isAtHeroes() && isUnlocked(E_GameFeature.Hero) && heroMgr.hero.size() > 0,
  stages: inOrder([
    show('hero_show_box', 70001, { ...LOOK, handShowAngle: 270 }),
    show('showing_hero_list', 70003, LOOK),
    press('long_press_hero', { tip: 70002, hideHand: true }),
    // A card that falls back is to be picked up again.
    (s) => {
      // The hand starts when the node has been found, since it is played on the page that holds
      // it.
      s.light('long_press_hero_to_put_on', { hideHand: true }, undefined, () => carry(true));
      const check = (): void => {
        if (team()) s.next();
      };
      // Polled besides the event below, so that a hero who gets his seat in another way also moves
      // the lesson on.
      s.each(check);
      // Fires when a carried card has been let go. Stages count from 1, so goTo(3) returns to the
      // press on 'long_press_hero', and the hand is started anew from there.
      IAsync.on(EVENT_Move_Hero_Node, s, () => {
        carry(false);
        if (team()) s.next();
        else s.goTo(3);
      });
    },
    (s) => {
      carry(false);
      s.succeed();
      show('showing_hero_list', 70004, LOOK)(s);
    },
    leave,
  ]),
  // The hand belongs to the page, not to the stage, and would go on playing if the lesson were
  // left while a card is being carried.
  end: () => carry(false),
});

const SIX = 6;

const fillTeam: Act = (s) => {
  const light = (name: string, found?: () => void): void => {
    // The old light goes in any case, but with six heroes no new one is made, so the stage ends
    // with nothing lit.
    GuideLight.close();
    if (team() < SIX) s.light(name, { hideHand: true }, undefined, found);
  };
  const prompt = (): void => light('long_press_hero_six', () => carry(true));
  // Each move of a card, whether it reached a seat or not, leads back to the first prompt until
  // the team is full.
  IAsync.on(EVENT_Move_Hero_Node, s, prompt);
  // Picking up a card shifts the light from the cards to the list.
  ISync.on(NEW_GUIDE_CLICK_EVENT, s, (name) => void (name === 'long_press_hero' && light('showing_hero_list')));
  s.each(() => {
    // Both the full team and the closed page are watched here, as neither is certain to come with
    // a move event.
    if (team() >= SIX) s.next();
    // A tapped card opens its hero, and from there ways lead anywhere.
    else if (!WndMgr.isWindowsInStack(WndHeroShareMain)) s.leave();
  });
  // The first prompt has to be given by hand; the listeners answer to what the player does
  // afterwards.
  prompt();
};

teach(E_Guide_Hero.StartingSix, {
  passedWith: 8013,
  done: () => team() >= SIX,
  ready: ({ heroMgr }) => (isAtHeroes() || isHome()) && heroMgr.hero.size() >= SIX && isUnlocked(E_GameFeature.Hero),
  stages: inOrder([
    line(80001),
    unless(isAtHeroes, press('enter_hero')),
    fillTeam,
    press('chief_power', { tip: 80001 }),
    (s) => {
      // The team is full and its power has been opened, so the success is recorded before the
      // explanation and not after it.
      s.succeed();
      show('chief_power_wnd', 80002, { posType: 1, hideHand: true })(s);
    },
    leave,
  ]),
  end: () => carry(false),
});

// ---- at work in the street ----

const isFree = (player: Player, heroId: number): boolean => !SDHero.isWorking(player, heroId);

/** The page answers 1 when its hero has found other work meanwhile. */
const chooseWorker: Act = (s) =>
  s.light('street_accredit_sel_hero', { handShowAngle: 270 }).clicked('street_accredit_sel_hero', (state) => {
    // Any answer but 1, a missing one included, lets the stage go on to the confirmation.
    if (state !== 1) {
      s.next();
      return;
    }
    // Sent before the restart, so that the page can react before the stage lights its choice
    // again.
    IAsync.dispatch(GUIDE_RESET_WORK_HERO);
    s.again();
  });

/** Until the server has agreed. */
const confirmWorker: Act = (s) =>
  s.light('street_accredit_hero_confirm').clicked('street_accredit_hero_confirm', (ok) => (ok ? s.next() : s.again()));

teach(E_Guide_Hero.AccreditStreetBuilding, {
  passedWith: 132,
  done: ({ business }) => business.streetMgr.getBuildingValues().some(({ workMgr }) => workMgr.getWorkHeroValues().some((id) => id > 0)),
  // At least one hero must be without work, or chooseWorker would have nobody to offer.
  ready: (player) =>
    pages.street.isOnTop() &&
    isUnlocked(E_GameFeature.StreetWork) &&
    SDStreet.isBuildingOpen(player, EquipmentStore) &&
    player.heroMgr.getHeroKeys().some((id) => isFree(player, id)),
  stages: inOrder([
    tip(50001),
    unless(
      () => pages.streetInside.isOpen,
      showShop(() => EquipmentStore),
    ),
    unless(() => pages.streetInside.isOpen, press('street_to_enter_build', { param: EquipmentStore })),
    unless(() => pages.streetInside.isOpen, press('to_street_building_inside', { lightAddWidth: -20, lightAddHeight: -10 })),
    show('show_street_accredit_skill', 50002, { ...LOOK, lightAddHeight: -2, posType: 4, dy: -20, at: 'new_guide_zone_1' }),
    show('show_street_accredit_attribute', 50003, { ...LOOK, posType: 4, at: 'new_guide_zone_1' }),
    chooseWorker,
    confirmWorker,
    (s) => {
      // From here on the worker is confirmed by the server. A speed-up that fails further down
      // leaves the lesson, but the success stands.
      s.succeed();
      show('new_guide_zone_2', 50004, { ...LOOK, handShowAngle: 270, posType: 2, dy: -100 })(s);
    },
    (s) =>
      s
        .light('street_accredit_speed_up', {}, undefined, () => s.tip(50005, null, { posType: 2, dy: -28 }))
        .clicked('street_accredit_speed_up', (ok) => (ok ? s.next() : s.leave())),
    press('street_accredit_receive_reward', { tip: 50006, posType: 1, dy: 28 }),
    tip(50007, { posType: 2, dy: -266 }),
    leave,
  ]),
});

// ---- in charge of the fighting hall ----

const isInCharge = (): boolean => SDHero.isAccrediting(MyServer.sdPlayer, LiBai);

teach(E_Guide_Hero.AccreditVenue, {
  passedWith: 25,
  done({ business }) {
    // This team is the hall's accreditMgr and hides the counting function of the same name within
    // done.
    const team = business.getVenue(FightHall)?.accreditMgr;
    // Either of the hall's two places being taken is enough, whoever holds it. LiBai in charge
    // counts as well, even if the hall itself has no record yet.
    return (!!team && (team.getAccreditHero(0) > 0 || team.getAccreditHero(1) > 0)) || isInCharge();
  },
  ready: ({ heroMgr }) => isInHall(FightHall) && !!heroMgr.getHero(LiBai) && isUnlocked(E_GameFeature.Accredit),
  stages: inOrder([
    ...Array.from({ length: 5 }, (_, i) => line(170001 + i)),
    press('venue_accredit_hero', { handOutOfZone: true }),
    press('accredit_hero_select', { param: LiBai, handOutOfZone: true }),
    (s) => {
      press('accredit_hero_confirm', { handOutOfZone: true })(s);
      // The press tells that the button was tapped, the poll that LiBai really is in charge; the
      // latter also covers a confirmation that takes effect without this press.
      s.each(() => {
        if (isInCharge()) s.next();
      });
    },
    // Without him it comes again.
    (s) =>
      s.until(
        () => isInHall(FightHall),
        () => {
          // Leaving comes in both cases, the success in one: a player who returns to the hall
          // without having put LiBai in charge keeps the lesson open.
          if (isInCharge()) s.succeed();
          s.leave();
        },
      ),
  ]),
});

// ---- errands ----

/** From the last shop on: the first that has one, or had the first one accepted. */
function errand(player: Player): Building | undefined {
  // toReversed makes a copy, so the player's own order of buildings stays as it is. The product is
  // above 0 when hero and task group are both set: hero 12 with group 0 gives 0, and that shop is
  // passed over unless its errand was accepted.
  return player.business.streetMgr
    .getBuildingValues()
    .toReversed()
    .find(
      ({ id, heroTask: { heroId, taskGroupId, acceptTime } }) =>
        SDStreet.isBuildingOpen(player, id) && (acceptTime > 0 || heroId * taskGroupId > 0),
    );
}
/**
 * A function, because the errand may change between stages; 0 means that no shop has one.
 */
const shop = (): number => errand(MyServer.sdPlayer)?.id ?? 0;

teach(E_Guide_Hero.HeroTask, {
  passedWith: 8011,
  // Depends on the shop that errand picks: an accepted errand in a shop further to the front
  // doesn't count while a later shop offers one that is still open.
  done: (player) => (errand(player)?.heroTask.acceptTime ?? 0) > 0,
  ready: (player) => (isHome() || pages.street.isOnTop()) && !!errand(player),
  stages: inOrder([
    (s) => {
      // The tip is for a player who comes from elsewhere; toStreet runs in both cases and brings
      // the stage to its end.
      if (!pages.street.isOnTop()) s.tip(240001);
      toStreet(s);
    },
    showShop(shop),
    (s) => press('street_hero_task_head_icon', { param: shop(), tip: 240002, wait: SOON_MS })(s),
    (s) => s.succeed().next(),
    ...tips(240003, 240004, 240005),
    press('leave_hero_task_wnd'),
    press('enter_street_hero_shop'),
    (s) => tip(240006, { dy: 138 - WndMgr.sh / 2 })(s),
    leave,
  ]),
});

// ---- lessons that nobody needs any more ----

const past: Lesson = { done: () => true, ready: () => false, stages: {} };
// The step stays registered, reports itself as done and is never ready, so it has no stages to
// show. The loop below does the same for four steps of the player's group.
teach(E_Guide_Hero.RecruitLiBai, past);
for (const step of [E_Guide_Player.Stroll, E_Guide_Player.SmallGame, E_Guide_Player.SmallGameResult, E_Guide_Player.Talent])
  lesson(E_Guide_Main.Player, step, past);
