// Lessons about heroes in charge of a hall.
import { MyServer } from '../../data/MyServer';
import { E_BIZVenueType, E_GameFeature, E_Guide_Hero, E_Guide_Main, E_HeroConfigId } from '../../shared/enums';
import { SDHero } from '../../shared/server_data/SDHero';
import { isInHall } from '../new_guide/aids';
import { lesson } from '../new_guide/lessons';
import { isUnlocked } from '../new_guide/moments';
import { inOrder, line, press } from '../new_guide/stages';
import { pages } from '../utils/pages';

const { LiBai } = E_HeroConfigId;
const { FightHall } = E_BIZVenueType;

/**
 * Names no hall, so it is a question about LiBai himself and not about FightHall.
 */
const isInCharge = (): boolean => SDHero.isAccrediting(MyServer.sdPlayer, LiBai);

// Five spoken lines, ids 170001 to 170005, lead to three presses: open the choice, select LiBai,
// confirm.
lesson(E_Guide_Main.Hero, E_Guide_Hero.AccreditVenue, {
  passedWith: 25,
  // Any hero in slot 0 or 1 of the hall is enough, even if it is not LiBai. A hall the player
  // lacks counts as having no team.
  done({ business }) {
    const team = business.getVenue(FightHall)?.accreditMgr;
    return (!!team && (team.getAccreditHero(0) > 0 || team.getAccreditHero(1) > 0)) || isInCharge();
  },
  ready: ({ heroMgr }) => isInHall(FightHall) && !!heroMgr.getHero(LiBai) && isUnlocked(E_GameFeature.Accredit),
  stages: inOrder([
    ...Array.from({ length: 5 }, (_, i) => line(170001 + i)),
    press('venue_accredit_hero', { handOutOfZone: true }),
    press('accredit_hero_select', { param: LiBai, handOutOfZone: true }),
    (s) => {
      // The press is applied to the same stage object, so that the condition on the next line
      // belongs to this stage too.
      press('accredit_hero_confirm', { handOutOfZone: true })(s);
      s.when(isInCharge);
    },
    // Without him it comes again.
    (s) =>
      s.until(
        () => isInHall(FightHall) || !pages.venue.isOpen,
        () => {
          // Success has to be reported before leaving, and leaving happens in either case.
          if (isInCharge()) s.succeed();
          s.leave();
        },
      ),
  ]),
});
