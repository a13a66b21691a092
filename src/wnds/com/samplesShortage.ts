// Something is missing.
import { assign } from '../../api/utils/assign';
import { CDItemType } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { sample } from '../../samples';
import { E_GameFeature, E_GetWayType, E_HeroConfigId, E_LevelLessType, E_PlayerPropertyId, E_ResId } from '../../shared/enums';
import { WndBuyResDialog } from './WndBuyResDialog';
import { WndPlayerLevelLess } from './WndPlayerLevelLess';
import { WndResLessTip } from './WndResLessTip';

/**
 * The ways to get an item come from its table entry; an id without an entry opens the window with
 * an empty list.
 */
const lack = (id: number): unknown => WndResLessTip.open(id, CDItemType.getData(id)?.getWay ?? [], 1);

sample('shortage/coins', () => lack(E_ResId.Coin));
sample('shortage/energy, with a hint at the card', () => {
  // The feature is logged as unlocked before the window opens, so that it can be taken into
  // account from the first drawing.
  MyServer.sdPlayer.guideMgr.putFeatureUnlockLog(E_GameFeature.VIPWelfare, 1);
  lack(E_ResId.Energy);
});
sample('shortage/hero piece', () => lack(E_HeroConfigId.CaoCao + 10_000));
// Popularity is a player property, not an item, so its ways are listed here by hand instead of
// going through `lack`.
sample('shortage/popularity', () => WndResLessTip.open(E_PlayerPropertyId.Popularity, [E_GetWayType.device, E_GetWayType.venue], 2));

sample('shortage/buy energy', () => WndBuyResDialog.open(E_ResId.Energy));
sample('shortage/bought out', () => {
  const count = MyServer.sdPlayer.generalCountMgr.getGeneralCount(E_ResId.Vitality);
  // Both ways of buying are set to 9 purchases before the dialog opens.
  assign(count, { buyCountByAd: 9, buyCountByDiamond: 9 });
  WndBuyResDialog.open(E_ResId.Vitality);
});

sample('shortage/level', () => WndPlayerLevelLess.open());
for (const type of [E_LevelLessType.HeroTotalLevel, E_LevelLessType.BuildBuilding])
  sample(`shortage/level for ${type === E_LevelLessType.HeroTotalLevel ? 'heroes' : 'a shop'}`, () => {
    // `open` takes no type, so the static field carries it and has to be set first.
    WndPlayerLevelLess.openType = type;
    WndPlayerLevelLess.open();
  });
