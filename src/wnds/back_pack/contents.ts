// What packs hold, and what can be told of it.
import {
  CDAgentRecord,
  CDCustomer,
  CDEquipBasic,
  CDHeadFrameUnlock,
  CDHeroBase,
  CDItemType,
  CDMansionSkin,
  CDPlayerSkin,
  CDPlayerWeapon,
  CDTitleUnlock,
} from '../../data/excel';
import { E_ItemType, E_RewardType, type OpenedKind } from '../../shared/enums';
import { CERewardWeightGroup } from '../../shared/excel_extend/economy';
import { type Reward, rewardsOf } from '../kit/rewards';

const { Res, Hero, Weapon, UnlockCustomer, RecruitmentCustomer, AvatarFrame, Title, HeroEquipment, PlayerSkin, MansionSkin } = E_RewardType;

/** In the order by which the server knows the entries; nothing for other items. */
export function contentsOfPack({ type, param, param2, param3 }: CDItemType): Reward[] {
  // In packs of choice, param2 holds the ids, param3 the counts and param the kinds, three lists
  // that belong together by position.
  if (type === E_ItemType.SelectGiftPackage) return rewardsOf(param2, param3, param);
  if (type !== E_ItemType.GiftPackage) return [];
  // Here param names a weight group instead. A position in the returned list is what usePacks
  // sends as seq, so sorting or filtering the result would point the request at another entry.
  return CERewardWeightGroup.getGroupReward(param).map(({ rewardType, item, num }) => [rewardType, item, num]);
}

interface Texts {
  readonly name: string;
  readonly text: string;
}

/**
 * Null stands for an id without a row; textsOf turns it into blank texts.
 */
type TextsOf = (id: number) => Texts | null;

const customer: TextsOf = (id) => ({ name: CDCustomer.getData(id)?.name ?? '', text: CDCustomer.getData(id)?.petPhrase ?? '' });

/**
 * The type lets any kind be looked up, perhaps without result, while the satisfies clause makes
 * the compiler demand an entry for each OpenedKind.
 */
const TEXTS: Partial<Record<E_RewardType, TextsOf>> = {
  [Res]: (id) => CDItemType.getData(id),
  // A hero's name and phrase come from two tables under the same id, and either may be missing on
  // its own.
  [Hero]: (id) => ({ name: CDHeroBase.getData(id)?.name ?? '', text: CDAgentRecord.getData(id)?.petPhrase ?? '' }),
  [Weapon]: (id) => CDPlayerWeapon.getData(id),
  [UnlockCustomer]: customer,
  [RecruitmentCustomer]: customer,
  [AvatarFrame]: (id) => CDHeadFrameUnlock.getData(id),
  [Title]: (id) => CDTitleUnlock.getData(id),
  [HeroEquipment]: (id) => CDEquipBasic.getData(id),
  [PlayerSkin]: (id) => CDPlayerSkin.getData(id),
  [MansionSkin]: (id) => CDMansionSkin.getData(id),
} satisfies Record<OpenedKind, TextsOf>;

/**
 * Falls back twice: a kind without an entry is looked up among the items, and an id without a row
 * gives two blank texts, so callers need no null check.
 */
export const textsOf = ([kind, id]: Reward): Texts => (TEXTS[kind] ?? CDItemType.getData)(id) ?? { name: '', text: '' };
