// What a draw has brought, as the reveal shows it.
import { HashMap } from '../../api/struct/HashMap';
import { SDHero } from '../../shared/server_data/SDHero';
import { SDWeapon } from '../../shared/server_data/SDWeapon';
import type { DrawResult } from './DrawCardBase';

export interface Amount {
  readonly id: number;
  readonly num: number;
}
export interface Drawn {
  /** Heroes, each once, or weapons as often as they came. */
  readonly stars: readonly number[];
  /** Those of them that the player had already. */
  readonly again: readonly number[];
  readonly customers: readonly Amount[];
  readonly items: readonly Amount[];
}

const amounts = ({
  idArr = [],
  numArr = [],
}: {
  readonly idArr?: readonly number[];
  readonly numArr?: readonly number[];
} = {}): Amount[] => (numArr.length ? idArr.flatMap((id, i) => (numArr[i] ? { id, num: numArr[i] } : [])) : []);

export function sortOut({ reward = {} }: Pick<DrawResult, 'reward'>, isWeapon: boolean): Drawn {
  const { heroIdArr = [], heroPieceNumArr = [], weaponIdArr = [], weaponPieceNumArr = [] } = reward.res ?? {};
  const [again, pieces] = isWeapon ? [weaponIdArr, weaponPieceNumArr] : [heroIdArr, heroPieceNumArr];
  const fresh = (isWeapon ? reward.weapon?.idArr : reward.hero?.idArr) ?? [];
  const ofPiece = isWeapon ? SDWeapon.getWeaponId : SDHero.getHeroId;
  /** Pieces that stand for a hero or a weapon are no items. */
  const isStandIn = ({ id, num }: Amount): boolean => {
    const at = again.indexOf(ofPiece(id));
    return at >= 0 && num >= pieces[at];
  };
  return {
    stars: isWeapon ? [...fresh, ...again] : [...new Set([...fresh, ...again])],
    again,
    customers: amounts(reward.customer),
    items: amounts(reward.res).filter((item) => !isStandIn(item)),
  };
}

/** Star of each hero that came. */
export function starsOf({ reward = {} }: Pick<DrawResult, 'reward'>): HashMap<number, number> {
  const stars = new HashMap<number, number>();
  const { heroIdArr = [], heroStarArr = [] } = reward.res ?? {};
  for (const [i, id] of heroIdArr.entries()) if (!stars.get(id)) stars.put(id, heroStarArr[i]);
  HashMap.mergeMapByArr(stars, reward.hero?.idArr ?? [], reward.hero?.starArr ?? []);
  return stars;
}
