/*
 * Puts the draw windows into the shared registries as soon as it is loaded: pages, jumps, home
 * checks and celebrations. The first two imports are there only for their effects, the badge rules
 * and the lessons, and would be missed if they were dropped as unused. A jump to a feast looks at
 * the pool at the moment of the jump and either opens the party or shows a tip.
 */
import './badges';
import './lessons';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { E_CardPoolType, E_GameFeature, E_JumpType } from '../../shared/enums';
import { celebrations } from '../com/comHooks';
import { homeChecks } from '../kit/homeChecks';
import { pageJump } from '../kit/pageJump';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { pages } from '../utils/pages';
import { isPoolThere } from './pools';
import { WndDrawCardMain } from './WndDrawCardMain';
import { WndDrawCardResult } from './WndDrawCardResult';
import { WndDrawPartyMain } from './WndDrawPartyMain';
import { WndFeastHeroPost } from './WndFeastHeroPost';
import { WndFeastWeaponPost } from './WndFeastWeaponPost';

const { NormalWeapon, FeastHero, FeastWeapon } = E_CardPoolType;

pages.draw.bring(WndDrawCardMain);
pageJump(E_JumpType.DrawHero, () => WndDrawCardMain.open(), E_GameFeature.Recruitment);
pageJump(E_JumpType.DrawWeapon, () => WndDrawCardMain.open(NormalWeapon), E_GameFeature.RecruitmentWeapon);

/** Nobody gets into a feast that is over. */
const toParty = (type: E_JumpType, pool: E_CardPoolType): void =>
  JumpPageUtils.addTarget(
    type,
    (_param, done) => {
      if (isPoolThere(pool)) WndDrawPartyMain.open(pool);
      else SuspendTip.add('活动已结束');
      // Called in both cases, so that the jump also learns when it led nowhere.
      done(isPoolThere(pool));
    },
    E_GameFeature.AllActivity,
  );
toParty(E_JumpType.FeastHero, FeastHero);
toParty(E_JumpType.FeastWeapon, FeastWeapon);
homeChecks.fill('WndFeastHeroPost.startCheck', WndFeastHeroPost.startCheck);
homeChecks.fill('WndFeastWeaponPost.startCheck', WndFeastWeaponPost.startCheck);
celebrations.push(WndDrawCardResult);
