// The heroes: their team, the roster, and what they wear.
import { CDHeroAdvance } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { sample } from '../../samples';
import { E_HeroConfigId, E_WeaponType } from '../../shared/enums';
import { WndHeroConfirmDialog } from './WndHeroConfirmDialog';
import { WndHeroDownConfirm } from './WndHeroDownConfirm';
import { E_HeroSharePage, WndHeroShareMain } from './WndHeroShareMain';
import { WndHeroShareUpgrade } from './WndHeroShareUpgrade';
import { WndHeroUpgradeChoosePiece } from './WndHeroUpgradeChoosePiece';
import { WndHeroUpgradeInfo } from './WndHeroUpgradeInfo';
import { WndHeroUpgradeInterface } from './WndHeroUpgradeInterface';
import { WndHeroUpgradeMain } from './WndHeroUpgradeMain';
import { WndHeroUpgradeSuccess } from './WndHeroUpgradeSuccess';
import { WndPlayerWeaponShare } from './WndPlayerWeaponShare';
import { WndWeaponUpgradeInterface } from './WndWeaponUpgradeInterface';
import { WndWeaponUpgradeSuccess } from './WndWeaponUpgradeSuccess';

const { SunWuKong, CaoCao, YaDianNa, ChangE, DaErWen, FanGao } = E_HeroConfigId;

sample('hero/team with free seats', () => WndHeroShareMain.open());
sample('hero/team complete', () => {
  for (const [seat, id] of [SunWuKong, YaDianNa, CaoCao, FanGao, ChangE, DaErWen].entries())
    MyServer.sdPlayer.heroMgr.startingHero.putHero(seat, id);
  WndHeroShareMain.open();
});
sample('hero/roster', () => WndHeroShareMain.open().showPage(E_HeroSharePage.Roster));
sample('hero/team power', () => WndHeroShareUpgrade.open(MyServer.sdPlayer.heroMgr));
sample('hero/team power at the top', () => {
  MyServer.sdPlayer.heroMgr.startingHero.level = 60;
  WndHeroShareUpgrade.open(MyServer.sdPlayer.heroMgr);
});
sample('hero/replace', () => WndHeroConfirmDialog.open());
sample('hero/take down', () => WndHeroDownConfirm.open(SunWuKong));

sample('hero/detail of a chief fighter', () => WndHeroUpgradeMain.open(SunWuKong, [SunWuKong, CaoCao], 0));
sample('hero/detail of another', () => WndHeroUpgradeMain.open(CaoCao, [SunWuKong, CaoCao], 1));
sample('hero/detail as a preview', () => WndHeroUpgradeMain.open(E_HeroConfigId.ZhuGeLiang, [], 0, true));

const atStar = (heroId: number, starLevel: number, subStarLevel: number): void => {
  Object.assign(MyServer.sdPlayer.heroMgr.getHero(heroId) ?? {}, { starLevel, subStarLevel });
};
sample('hero/stars, small step', () => WndHeroUpgradeInterface.open(CaoCao));
sample('hero/stars, new star', () => {
  atStar(CaoCao, 6, 4);
  WndHeroUpgradeInterface.open(CaoCao);
});
sample('hero/star information', () => WndHeroUpgradeInfo.open(SunWuKong));
sample('hero/choice of pieces', () => {
  for (const id of [CaoCao, SunWuKong, ChangE, DaErWen]) MyServer.sdPlayer.res.put(id + 10_000, 12);
  WndHeroUpgradeChoosePiece.choose(CaoCao, CDHeroAdvance.index.expendCamp, 40);
});
sample('hero/new star', () => WndHeroUpgradeSuccess.open(SunWuKong));

const { PoDao, BingShuangZhiJian } = E_WeaponType;
sample('weapon/stars, small step', () => WndWeaponUpgradeInterface.open(PoDao));
sample('weapon/stars, new star', () => {
  Object.assign(MyServer.sdPlayer.weaponMgr.getWeapon(BingShuangZhiJian) ?? {}, { subTopped: 4 });
  WndWeaponUpgradeInterface.open(BingShuangZhiJian);
});
sample('weapon/all stars', () => {
  Object.assign(MyServer.sdPlayer.weaponMgr.getWeapon(PoDao) ?? {}, { topped: 3, subTopped: 0 });
  WndWeaponUpgradeInterface.open(PoDao);
});
sample('weapon/new star', () => WndWeaponUpgradeSuccess.open(PoDao));
sample('weapon/resonance', () => WndPlayerWeaponShare.open());
