// Heroes at work in the halls and shops.
import { sample } from '../../samples';
import { E_BIZStreetBuilding, E_BIZVenueType, E_HeroConfigId } from '../../shared/enums';
import { GameIconUtils } from '../utils/GameIconUtils';
import { BUILDING, VENUE } from './Place';
import { WndAccreditExtraPage } from './WndAccreditExtraPage';
import { WndAccreditHeroPage } from './WndAccreditHeroPage';
import { E_AccreditPage, WndAccreditInfoMain } from './WndAccreditInfoMain';
import { WndAccreditSkillActivate } from './WndAccreditSkillActivate';
import { WndVenueProfit } from './WndVenueProfit';

const { FightHall, GravityChamber } = E_BIZVenueType;

// Each sample passes a function, so its window opens when that function is called.
sample('accredit/choice for a hall', () => WndAccreditHeroPage.open(FightHall, VENUE));
sample('accredit/choice for a shop', () => WndAccreditHeroPage.open(E_BIZStreetBuilding.Barbecue, BUILDING));
// Only the hall is handed over; seats and coins come from MyServer, so the picture depends on the
// player data in use.
sample('accredit/income of a hall', () => WndVenueProfit.open(FightHall));
sample('accredit/income without heroes', () => WndVenueProfit.open(GravityChamber));
sample('accredit/page of a hero', () => WndAccreditExtraPage.open(FightHall, VENUE, E_HeroConfigId.CaoCao));
// The skill is put together by hand, as the window expects finished texts.
sample('accredit/skills in force', () => {
  const skill = { work_icon: GameIconUtils.getHeroJobSkillIcon('job_1'), skill_desc: '<color=#309f28>场馆每分钟收益提高5%</color>' };
  // The amounts agree with the text of 5%: 310 times 1.05 is 325.5, rounded up to 326.
  WndAccreditSkillActivate.open(E_HeroConfigId.CaoCao, [skill], 310, 326);
});
// Without an argument, init falls back to the page of places.
sample('accredit/places', () => WndAccreditInfoMain.open());
sample('accredit/skills', () => WndAccreditInfoMain.open(E_AccreditPage.Skills));
