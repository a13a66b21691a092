/*
 * The poster of the weapon feast. One info object holds its kind, activity, jump, picture path and
 * seen mark, and serves both the offer from startCheck and the poster itself.
 */
import { E_JumpType, E_MutualExclusionWnd, E_ServerActivityType } from '../../shared/enums';
import { offerPoster, Poster, type PosterInfo } from '../kit/Poster';
import { seenMarks } from '../utils/seenMarks';

const info: PosterInfo = {
  kind: E_MutualExclusionWnd.FeastWeapon,
  activity: E_ServerActivityType.FeastWeaponCardPool,
  jump: E_JumpType.FeastWeapon,
  path: 'ui/draw_card/feast_weapon_post',
  mark: seenMarks.feastWeaponPost,
};

export class WndFeastWeaponPost extends Poster {
  protected override readonly info = info;

  static startCheck(): void {
    offerPoster(WndFeastWeaponPost, info);
  }
}
