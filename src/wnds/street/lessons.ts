// Lessons about heroes at work in the street, and their errands.
import { IAsync } from '../../api/event/IAsync';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../data/MyServer';
import type { Building, Player } from '../../data/struct';
import { E_BIZStreetBuilding, E_GameFeature, E_Guide_Hero, E_Guide_Main } from '../../shared/enums';
import { SDHero } from '../../shared/server_data/SDHero';
import { SDStreet } from '../../shared/server_data/SDStreet';
import { showShop, toStreet } from '../new_guide/aids';
import { GUIDE_RESET_WORK_HERO } from '../new_guide/guideEvents';
import { lesson, SOON_MS } from '../new_guide/lessons';
import { isHome, isUnlocked } from '../new_guide/moments';
import { type Act, inOrder, LOOK, leave, press, show, succeed, tip, unless, untilLeft } from '../new_guide/stages';
import { pages } from '../utils/pages';
import { hasteRefusal } from './shopWork';

const { EquipmentStore } = E_BIZStreetBuilding;

// ---- at work in the street ----

const isFree = (player: Player, heroId: number): boolean => !SDHero.isWorking(player, heroId);

/** He may have gone in by himself, and sent somebody: nobody else has a place there then. */
const isManned = (): boolean => SDStreet.isWorkingHero(MyServer.sdPlayer, EquipmentStore);

/** The page answers 1 when its hero has found other work meanwhile. */
const chooseWorker: Act = (s) =>
  s.light('street_accredit_sel_hero', { handShowAngle: 270 }).clicked('street_accredit_sel_hero', (state) => {
    if (state !== 1) {
      s.next();
      return;
    }
    IAsync.dispatch(GUIDE_RESET_WORK_HERO);
    s.again();
  });

/** It goes with a tap beside it, or on its other button: then the shop is lit anew. */
const useMenu: Act = (s) =>
  s
    .light('to_street_building_inside', { lightAddWidth: -20, lightAddHeight: -10 }, undefined, (menu) =>
      s.when(
        () => !menu.active,
        () => s.goBy(-1),
      ),
    )
    .clicked('to_street_building_inside');

/** Until the server has agreed. */
const confirmWorker: Act = (s) =>
  s.light('street_accredit_hero_confirm').clicked('street_accredit_hero_confirm', (ok) => (ok ? s.next() : s.again()));

lesson(E_Guide_Main.Hero, E_Guide_Hero.AccreditStreetBuilding, {
  passedWith: 132,
  done: ({ business }) => business.streetMgr.getBuildingValues().some(({ workMgr }) => workMgr.getWorkHeroValues().some((id) => id > 0)),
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
    unless(() => pages.streetInside.isOpen, useMenu),
    show('show_street_accredit_skill', 50002, { ...LOOK, lightAddHeight: -2, posType: 4, dy: -20, at: 'new_guide_zone_1' }),
    show('show_street_accredit_attribute', 50003, { ...LOOK, posType: 4, at: 'new_guide_zone_1' }),
    unless(isManned, chooseWorker),
    unless(isManned, confirmWorker),
    (s) => {
      s.succeed();
      show('new_guide_zone_2', 50004, { ...LOOK, handShowAngle: 270, posType: 2, dy: -100 })(s);
    },
    (s) => {
      if (hasteRefusal(EquipmentStore)) s.leave();
      else
        s.light('street_accredit_speed_up', {}, undefined, () => s.tip(50005, null, { posType: 2, dy: -28 })).clicked(
          'street_accredit_speed_up',
          (ok) => (ok ? s.next() : s.leave()),
        );
    },
    press('street_accredit_receive_reward', { tip: 50006, posType: 1, dy: 28 }),
    tip(50007, { posType: 2, dy: -266 }),
    leave,
  ]),
});

// ---- errands ----

/** From the last shop on: the first that has one, or had the first one accepted. */
function errand(player: Player): Building | undefined {
  return player.business.streetMgr
    .getBuildingValues()
    .toReversed()
    .find(
      ({ id, heroTask: { heroId, taskGroupId, acceptTime } }) =>
        SDStreet.isBuildingOpen(player, id) && (acceptTime > 0 || heroId * taskGroupId > 0),
    );
}
const shop = (): number => errand(MyServer.sdPlayer)?.id ?? 0;

lesson(E_Guide_Main.Hero, E_Guide_Hero.HeroTask, {
  passedWith: 8011,
  done: (player) => (errand(player)?.heroTask.acceptTime ?? 0) > 0,
  ready: (player) => (isHome() || pages.street.isOnTop()) && !!errand(player),
  stages: inOrder([
    (s) => {
      if (!pages.street.isOnTop()) s.tip(240001);
      toStreet(s);
    },
    showShop(shop),
    (s) => press('street_hero_task_head_icon', { param: shop(), tip: 240002, wait: SOON_MS })(s),
    succeed,
    tip(240003, { about: 'show_hero_task' }),
    tip(240004, { about: 'show_hero_task_reward' }),
    tip(240005, { about: 'show_hero_task_reward' }),
    // He may take the errand before he goes, and it may lead him away.
    untilLeft('leave_hero_task_wnd', { hideMask: true, disableMask: true }),
    (s) => s.after(SOON_MS, () => (pages.street.isOnTop() ? press('enter_street_hero_shop')(s) : s.leave())),
    (s) => tip(240006, { dy: 138 - WndMgr.sh / 2 })(s),
    leave,
  ]),
});
