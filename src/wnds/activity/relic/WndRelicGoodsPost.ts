/*
 * Describes the relic poster and sends the player from it to the relic window. The same `info`
 * serves the offer in `startCheck` and the poster itself, so both use one mark and one activity.
 */
import { E_GameFeature, E_MutualExclusionWnd, E_ServerActivityType } from '../../../shared/enums';
import { offerPoster, Poster, type PosterInfo } from '../../kit/Poster';
import { pages } from '../../utils/pages';
import { seenMarks } from '../../utils/seenMarks';
import { WndRelicGoodsMain } from './WndRelicGoodsMain';

const info: PosterInfo = {
  kind: E_MutualExclusionWnd.RelicGoodsPost,
  activity: E_ServerActivityType.Relic,
  feature: E_GameFeature.RelicGoods,
  path: 'ui/relic_goods/relic_goods_post',
  mark: seenMarks.relicGoodsPost,
};

export class WndRelicGoodsPost extends Poster {
  protected override readonly info = info;

  static startCheck(): void {
    offerPoster(WndRelicGoodsPost, info);
  }

  /** The way back leads through the hall of activities. */
  protected override go(): void {
    this.close();
    // Opened before the relic window, so that the hall is already there when that one is closed.
    pages.activities.open();
    WndRelicGoodsMain.open();
  }
}
