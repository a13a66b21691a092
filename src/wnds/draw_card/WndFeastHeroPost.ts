/*
 * Offers a poster for the hero feast and picks its picture by who is featured. One shared info
 * object serves both the offer in startCheck and the opened window, so the two can't disagree.
 */
import { Loader } from '../../api/io/Loader';
import { E_CardPoolType, E_HeroConfigId, E_JumpType, E_MutualExclusionWnd, E_ServerActivityType } from '../../shared/enums';
import { offerPoster, Poster, type PosterInfo } from '../kit/Poster';
import { seenMarks } from '../utils/seenMarks';
import { featuredOf } from './pools';

const { HouYi, DaErWen, NvWa, FuXi, YaDianNa, SunWuKong } = E_HeroConfigId;
/** Whom each picture shows; the first stands for all others, too. */
const PICTURES: readonly (readonly number[])[] = [
  [HouYi, DaErWen],
  [NvWa, FuXi],
  [YaDianNa, SunWuKong],
];

const info: PosterInfo = {
  kind: E_MutualExclusionWnd.FeastHero,
  activity: E_ServerActivityType.FeastHeroCardPool,
  jump: E_JumpType.FeastHero,
  path: 'ui/draw_card/feast_hero_post',
  mark: seenMarks.feastHeroPost,
};

export class WndFeastHeroPost extends Poster {
  protected override readonly info = info;

  static startCheck(): void {
    offerPoster(WndFeastHeroPost, info);
  }

  override initPrefabUI(): void {
    super.initPrefabUI();
    // Gives each featured hero the index of his picture, or -1 if he is in none.
    const pictures = featuredOf(E_CardPoolType.FeastHero).map(({ rewardId }) => PICTURES.findIndex((pair) => pair.includes(rewardId)));
    // The first hero with a picture decides: -1 and 2 lead to pic_hero_3, as the files count from
    // 1. If nobody has one, 0 leads to pic_hero_1.
    const picture = pictures.find((at) => at >= 0) ?? 0;
    Loader.loadDynamicSprite(this.need('main_post'), `images/uis/draw_party/pic_hero_${picture + 1}`);
  }
}
