// What packs hold, and what can be told of it.
import {
  CDAgentRecord,
  CDCustomer,
  CDEquipBasic,
  CDHeroBase,
  CDItemType,
  CDMansionSkin,
  CDPlayerSkin,
  CDPlayerWeapon,
} from '../../data/excel';
import { E_ItemType, E_RewardType } from '../../shared/enums';
import { CERewardWeightGroup } from '../../shared/excel_extend/economy';
import { type Reward, rewardsOf } from '../kit/rewards';

const { Hero, Weapon, UnlockCustomer, HeroEquipment, PlayerSkin, MansionSkin } = E_RewardType;

/** In the order by which the server knows the entries; nothing for other items. */
export function contentsOfPack({ type, param, param2, param3 }: CDItemType): Reward[] {
  if (type === E_ItemType.SelectGiftPackage) return rewardsOf(param2, param3, param);
  if (type !== E_ItemType.GiftPackage) return [];
  return CERewardWeightGroup.getGroupReward(param).map(({ rewardType, item, num }) => [rewardType, item, num]);
}

interface Texts {
  readonly name: string;
  readonly text: string;
}

const TEXTS: Partial<Record<E_RewardType, (id: number) => Texts | null>> = {
  [Hero]: (id) => ({ name: CDHeroBase.getData(id)?.name ?? '', text: CDAgentRecord.getData(id)?.petPhrase ?? '' }),
  [Weapon]: (id) => CDPlayerWeapon.getData(id),
  [UnlockCustomer]: (id) => ({ name: CDCustomer.getData(id)?.name ?? '', text: CDCustomer.getData(id)?.petPhrase ?? '' }),
  [HeroEquipment]: (id) => CDEquipBasic.getData(id),
  [PlayerSkin]: (id) => CDPlayerSkin.getData(id),
  [MansionSkin]: (id) => CDMansionSkin.getData(id),
};

export const textsOf = ([kind, id]: Reward): Texts => (TEXTS[kind] ?? CDItemType.getData)(id) ?? { name: '', text: '' };
