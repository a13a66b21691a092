// Where the coins of a hall come from: its devices, and the heroes who work there.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { HashMap } from '../../api/struct/HashMap';
import { CDHeroBase } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { type E_BIZVenueType, E_ResId } from '../../shared/enums';
import { SDBusiness } from '../../shared/server_data/SDBusiness';
import { SDHero } from '../../shared/server_data/SDHero';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { GameItemUtils } from '../utils/GameItemUtils';
import { Place, VENUE } from './Place';

/**
 * The inner colour covers only the sign and the number; the text before and the unit after keep
 * the outer one. A call with 30, an empty text and a plus gives +30/分, with +30 in the inner
 * colour.
 */
const perMinute = (coins: number, before = '', sign = ''): string =>
  `<color=#512811>${before}<color=#309f28>${sign}${coins}</c>/分</color>`;

export class WndVenueProfit extends PrefabUIWnd {
  private venueType = 0;

  override init(venueType: E_BIZVenueType): void {
    // Kept for initPrefabUI, which takes no arguments, and therefore set before loading starts.
    this.venueType = venueType;
    this.loadUIPrefab('ui/business/venue_profit');
  }

  override initPrefabUI(): void {
    closable(this);
    const { venueType } = this;
    const { sdPlayer } = MyServer;
    const place = new Place(VENUE, venueType);
    // The flag leaves the heroes out of the sum. Of the resources in the result only coins are
    // used, and none counts as 0.
    const coins = (noHero: boolean): number =>
      SDBusiness.getIndependentVenueIncomePerMin(sdPlayer, venueType, new HashMap(), noHero).get(E_ResId.Coin) ?? 0;
    // The heroes' part is the difference: 326 with them and 310 without gives 16. It is not added
    // up from the shares shown in the slots.
    const [basic, all] = [coins(true), coins(false)];
    fill(this, {
      'top_box/profit_value': perMinute(all, `${place.name}收益效率：`),
      'basic_box/profit_value': perMinute(basic),
      'accredit_box/profit_value': perMinute(all - basic),
    });
    // One cell for each seat, empty ones included; an id of 0 marks an empty seat.
    copies(this.need('accredit_list'), this.need('slot'), place.seats, (cell, heroId) => {
      const isTaken = heroId > 0;
      // Switches between the two looks of a slot; the name and the share are written further down,
      // for taken seats only.
      fill(cell, { no_hero: !isTaken, tip: !isTaken, hero_with_star: isTaken, hero_name: isTaken, add_list: isTaken });
      if (!isTaken) return;
      const share = SDHero.calcHeroAccreditIncomePerMin(sdPlayer, venueType, 0, heroId).get(E_ResId.Coin) ?? 0;
      GameItemUtils.showHeroHead(NodeUtils.need(cell, 'hero_with_star'), heroId);
      fill(cell, { hero_name: CDHeroBase.getData(heroId)?.name ?? '', add_value: perMinute(share, '', '+') });
    });
  }
}
