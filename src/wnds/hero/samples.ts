// The heroes: their team, the roster, and what they wear.
import { MyServer } from '../../data/MyServer';
import { sample } from '../../samples';
import { E_HeroConfigId } from '../../shared/enums';
import { E_HeroSharePage, WndHeroShareMain } from './WndHeroShareMain';
import { WndHeroConfirmDialog } from './WndHeroConfirmDialog';
import { WndHeroDownConfirm } from './WndHeroDownConfirm';
import { WndHeroShareUpgrade } from './WndHeroShareUpgrade';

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
