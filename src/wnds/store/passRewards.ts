// What the present pass gives.
import type { CDPermitLevel } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_PassportType, E_ResId, E_RewardType } from '../../shared/enums';
import { CEPermitLevel } from '../../shared/excel_extend/pass';
import type { PassTrack } from '../kit/passes';
import { claim } from '../kit/requests';
import { type Reward, rewardsIn, rewardsOf } from '../kit/rewards';

const paidRewards = ({ supperRewardType, supperReward, supperRewardNum }: CDPermitLevel): Reward[] =>
  rewardsOf(supperReward, supperRewardNum, supperRewardType);

/**
 * Any type other than Free counts, so the normal and the advanced pass open the same paid track.
 */
export const isBought = (): boolean => MyServer.sdPlayer.passportMgr.type !== E_PassportType.Free;

/**
 * Derived from experience on every call; 0 when no level row matches.
 */
export function currentLevel(): number {
  const { id, exp } = MyServer.sdPlayer.passportMgr;
  return CEPermitLevel.getConfig(id, exp)?.level ?? 0;
}
export const isReached = ({ level }: CDPermitLevel): boolean => level <= currentLevel();

/** The free track and the paid one. `unlock` sells the pass. */
export function tracksOf(row: CDPermitLevel, unlock?: () => unknown): [free: PassTrack, paid: PassTrack] {
  const { passportMgr } = MyServer.sdPlayer;
  // Both tracks share this request, which names the level but not the track.
  const take = (): unknown => claim('passport/RecvPassportReward', { level: row.level });
  return [
    { rewards: rewardsIn(row), isTaken: passportMgr.getRecvFreeRewardLog(row.id) > 0, isOpen: true, claim: take },
    { rewards: paidRewards(row), isTaken: passportMgr.getRecvPayRewardLog(row.id) > 0, isOpen: isBought(), claim: take, unlock },
  ];
}

/** Where an amount of experience stands: the level that is being filled, and how far. */
export function progressAt(exp: number): { level: number; share: number; text: string } {
  const { id } = MyServer.sdPlayer.passportMgr;
  const current = CEPermitLevel.getConfig(id, exp)?.level ?? 0;
  const next = CEPermitLevel.getNextConfig(id, exp);
  if (!next) return { level: current, share: 1, text: '已满级' };
  // The table holds the total needed to reach a level, while `needExp` covers one step. If level 3
  // took 300 in total and the next step needs 100, then 340 gives 40 gained, a share of 0.4 and
  // the text "40/100", told for level 4.
  const gained = exp - (CEPermitLevel.levelNeedExp.get(id)?.get(current) ?? 0);
  return { level: next.level, share: gained / next.needExp, text: `${gained}/${next.needExp}` };
}

/** All of the pass's rewards, equal ones added up. A hero comes first, then coupons and pieces, whatever their levels. */
export function totalRewards(of: (row: CDPermitLevel) => Reward[] = (row) => [...paidRewards(row), ...rewardsIn(row)]): Reward[] {
  // Keyed by the reward's id, so 50 and 30 of one id become 80. A Map keeps the order of
  // insertion, which leaves the remaining rewards in the order in which the levels first name
  // them. The hero is held apart and not added up.
  const sums = new Map<number, Reward>();
  let hero: Reward | null = null;
  const rows = CEPermitLevel.levelAllConfig.get(MyServer.sdPlayer.passportMgr.id)?.getValues() ?? [];
  for (const [kind, id, count] of rows.flatMap(of))
    if (kind === E_RewardType.Hero) hero = [kind, id, count];
    else sums.set(id, [kind, id, count + (sums.get(id)?.[2] ?? 0)]);
  const first = [E_ResId.DrawCoupon, E_ResId.CommonCampPiece].flatMap((id) => {
    const reward = sums.get(id);
    // Taken out of the map so that the spread of the remaining sums doesn't list it a second time.
    sums.delete(id);
    return reward ? [reward] : [];
  });
  return [...(hero ? [hero] : []), ...first, ...sums.values()];
}

export const totalPaidRewards = (): Reward[] => totalRewards(paidRewards);
/** What a purchase opens at once that also gives levels. */
export function paidRewardsAfter(addedLevels: number): Reward[] {
  const { passportMgr } = MyServer.sdPlayer;
  // At level 8 with 10 added levels, rows up to level 18 qualify, except those whose paid reward
  // was already taken.
  const isOpened = ({ id, level }: CDPermitLevel): boolean =>
    level <= currentLevel() + addedLevels && passportMgr.getRecvPayRewardLog(id) <= 0;
  // Rows that stay closed give an empty list, so the summing and ordering of totalRewards still
  // apply to the others.
  return totalRewards((row) => (isOpened(row) ? paidRewards(row) : []));
}
