/*
 * Describes one poster in a single constant, which serves both the window itself and the static
 * check that offers it, so that the two cannot differ in activity, feature, jump, prefab path or
 * mark.
 */
import { E_GameFeature, E_JumpType, E_MutualExclusionWnd, E_ServerActivityType } from '../../../shared/enums';
import { offerPoster, Poster, type PosterInfo } from '../../kit/Poster';
import { seenMarks } from '../../utils/seenMarks';

const info: PosterInfo = {
  kind: E_MutualExclusionWnd.TimeTreasurePost,
  activity: E_ServerActivityType.HeroEquipDraw,
  feature: E_GameFeature.TimeTreasure,
  jump: E_JumpType.TimeTreasure,
  path: 'ui/time_treasure/time_treasure_post',
  mark: seenMarks.timeTreasurePost,
};

export class WndTimeTreasurePost extends Poster {
  protected override readonly info = info;

  static startCheck(): void {
    offerPoster(WndTimeTreasurePost, info);
  }
}
