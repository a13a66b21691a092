/*
 * Ties the player's pages to the rest of the game when it is loaded: windows are given to the page
 * registry, jump types lead to tabs of the main window, and checks for new looks are put where the
 * home page and the reward window can call them. The first two imports are there for their effects
 * alone, which register badge rules and lessons. New skins arrive by two ways, through a reward or
 * through the settings record, and both end in `checkToOpen`.
 */
import './badges';
import './lessons';
import { IAsync } from '../../api/event/IAsync';
import { CDPlayerSkin } from '../../data/excel';
import { E_SettingsMgr, SettingsMgr } from '../../data/struct';
import { E_GameFeature, E_JumpType, E_SkinGetWay } from '../../shared/enums';
import { comHooks } from '../com/comHooks';
import { homeChecks } from '../kit/homeChecks';
import { pageJump } from '../kit/pageJump';
import { offerSources } from '../utils/offerSources';
import { pages } from '../utils/pages';
import { newMansionSkins, newPlayerSkins } from './skin/newSkins';
import { PlayerSkinUtils } from './skin/PlayerSkinUtils';
import { WndPlayerSkinBuy } from './skin/WndPlayerSkinBuy';
import { WndPlayerSkinUnlock } from './skin/WndPlayerSkinUnlock';
import { E_PlayerPage, WndPlayerMain } from './WndPlayerMain';

const { Character, Practice, Weapons } = E_PlayerPage;

pages.playerMain.bring(WndPlayerMain);
// Three jump types open the same window at different tabs, each bound to its own feature.
pageJump(E_JumpType.Player, () => WndPlayerMain.open(Character), E_GameFeature.Player);
pageJump(E_JumpType.Talent, () => WndPlayerMain.open(Practice), E_GameFeature.OtherGymFeature);
pageJump(E_JumpType.Weapon, () => WndPlayerMain.open(Weapons), E_GameFeature.WeaponFeature);

pages.playerSkin.bring(WndPlayerSkinUnlock);
pages.playerSkinSale.bring(WndPlayerSkinBuy);
// A function, so the list is read when it is asked for and not at loading.
offerSources.getPlayerSkins = () => PlayerSkinUtils.PLAYER_SKIN_ACTIVITY_LIST;
homeChecks.fill('WndPlayerSkinBuy.startCheck', WndPlayerSkinBuy.startCheck);
homeChecks.fill('WndPlayerSkinUnlock.startCheck', newPlayerSkins.startCheck);
comHooks.newLooks = (reward) => {
  for (const id of reward.getPlayerSkinKeys()) newPlayerSkins.checkToOpen(id);
  for (const id of reward.getMansionSkinKeys()) newMansionSkins.checkToOpen(id);
};
// What comes with a level of the association is no reward: only the record tells of it.
IAsync.on(SettingsMgr.EVENT_ID, newPlayerSkins, (_id: unknown, field: number, skin: number) => {
  // Both conditions are needed. Skins from other sources may also come through the reward hook
  // above, and without the test for Vip such a skin would be checked twice.
  const isVipLook = field === E_SettingsMgr.PLAYER_SKIN_UNLOCK && CDPlayerSkin.getData(skin)?.getWay === E_SkinGetWay.Vip;
  if (isVipLook) newPlayerSkins.checkToOpen(skin);
});
homeChecks.fill('WndMansionSkinUnlockTip.startCheck', newMansionSkins.startCheck);
