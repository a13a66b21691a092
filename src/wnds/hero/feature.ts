/*
 * Importing this module hooks the hero windows into the program: the bare imports run for their
 * effects, the two windows go to their page entries, a step joins the login steps, and two jumps
 * open the shared window on different pages.
 */
import './badges';
import './lessons';
import { enterSteps } from '../../game/loginSteps';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { pageJump } from '../kit/pageJump';
import { pages } from '../utils/pages';
import { HeroEquipUtils } from './equipment/HeroEquipUtils';
import { E_HeroSharePage, WndHeroShareMain } from './WndHeroShareMain';
import { WndHeroUpgradeMain } from './WndHeroUpgradeMain';

pages.hero.bring(WndHeroUpgradeMain);
pages.heroShare.bring(WndHeroShareMain);
enterSteps.fill('HeroEquipUtils.loadEquipmentClickTime', HeroEquipUtils.loadEquipmentClickTime);

pageJump(E_JumpType.Hero, () => WndHeroShareMain.open().updatePage(E_HeroSharePage.Fighter), E_GameFeature.Hero);
pageJump(E_JumpType.HeroRoster, () => WndHeroShareMain.open().updatePage(E_HeroSharePage.Roster), E_GameFeature.Hero);
