// How handlers take costs and hand out rewards.
import { ITimer } from '../src/api/timer/ITimer';
import type { Player } from '../src/data/struct';
import { E_MsgCode, E_RewardType, E_TaskType, type OpenedKind } from '../src/shared/enums';
import type { Prize } from '../src/shared/Prize';
import type { GameReply } from '../src/shared/protocols/serviceProto_gameServer';
import { GoodsUtils, type ResolvedReward } from '../src/shared/server_data/GoodsUtils';
import { SDGeneralCount } from '../src/shared/server_data/SDGeneralCount';
import { SDHero } from '../src/shared/server_data/SDHero';
import { SDRes } from '../src/shared/server_data/SDRes';
import { SDWeapon } from '../src/shared/server_data/SDWeapon';
import { refusalOf, type Terms } from '../src/shared/server_data/terms';
import { countDeed } from './deeds';
import { Kept } from './kept';

type NetReward = GameReply<'backpack/UseItem'>['reward'];

/** What is handed over or opened piece by piece: so many in one call, at most. Whoever has more asks again. */
export const MOST_PIECES = 10_000;

/** Who takes notice of what players spend, but not of what a reset has given back. Features add theirs. */
export const spendings: ((player: Player, resId: number, count: number) => unknown)[] = [
  (player, resId, count) => countDeed(player, E_TaskType.UseResCount, count, [resId]),
];

/** What a reset has given back. It counted when it was spent the first time. */
const returned = new Kept<Record<number, number>>('returned');

/** To be called beside handing it out. */
export function noteReturned(player: Player, resId: number, count: number): void {
  const all = returned.get(player) ?? {};
  returned.set(player, { ...all, [resId]: (all[resId] ?? 0) + count });
}

/** So much of it is spent for the first time. */
function countNew(player: Player, resId: number, count: number): number {
  const again = Math.min(returned.get(player)?.[resId] ?? 0, count);
  if (again) noteReturned(player, resId, -again);
  return count - again;
}

/** Takes the price of a deed, all of it or nothing: then the code says what is missing, or what else stands in the way. */
export function pay(player: Player, terms: Terms): E_MsgCode {
  const refusal = refusalOf(player, terms);
  if (refusal || typeof terms === 'number') return refusal;
  const { ids, counts } = terms;
  for (const [i, id] of ids.entries()) {
    const held = SDRes.getResNum(player, id);
    const count = SDGeneralCount.getGeneralCount(player, id);
    // A full one begins to refill now.
    if (count && held >= (SDGeneralCount.getCountRecoverConfig(player, id)?.maxValue ?? Number.POSITIVE_INFINITY))
      count.updateTime = ITimer.getServerTime();
    player.putRes(id, held - counts[i]);
    const fresh = countNew(player, id, counts[i]);
    for (const note of spendings) note(player, id, fresh);
  }
  return E_MsgCode.Success;
}

export const spend = (player: Player, ids: readonly number[], counts: readonly number[]): E_MsgCode => pay(player, { ids, counts });

type Part = keyof NonNullable<NetReward>;
/** Where a reply tells of each kind. */
const PARTS: Partial<Record<E_RewardType, Part>> = {
  [E_RewardType.Res]: 'res',
  [E_RewardType.Hero]: 'hero',
  [E_RewardType.UnlockCustomer]: 'customer',
  [E_RewardType.RecruitmentCustomer]: 'customer',
  [E_RewardType.HeroEquipment]: 'heroEquip',
  [E_RewardType.Weapon]: 'weapon',
  [E_RewardType.AvatarFrame]: 'avatarFrame',
  [E_RewardType.Title]: 'title',
  [E_RewardType.PlayerSkin]: 'playerSkin',
  [E_RewardType.MansionSkin]: 'mansionSkin',
} satisfies Record<OpenedKind, Part>;

const isOwned = ({ heroMgr, weaponMgr }: Player, kind: E_RewardType, id: number): boolean =>
  (kind === E_RewardType.Hero && !!heroMgr.getHero(id)) || (kind === E_RewardType.Weapon && !!weaponMgr.getWeapon(id));

function pieceOf(kind: E_RewardType, id: number): number {
  if (kind === E_RewardType.Hero) return SDHero.getHeroPieceId(id);
  return kind === E_RewardType.Weapon ? SDWeapon.getWeaponPieceId(id) : 0;
}

export const emptyParcel = (): ResolvedReward => ({ rewardType: [], rewardItem: [], rewardNum: [] });
let openParcel: ResolvedReward | null = null;

/** What is granted meanwhile goes into the parcel, not to the player. */
export function pack(parcel: ResolvedReward, work: () => void): void {
  openParcel = parcel;
  try {
    work();
  } finally {
    openParcel = null;
  }
}

/**
 * Hands over what the lists name, bags opened, and gives it in the form of a reply. Heroes and weapons that the player has already
 * are told as the pieces that they have become. Equal ones are summed up, but not with what a `reward` given along tells already.
 */
export function grant(
  player: Player,
  kinds: readonly number[],
  ids: readonly number[],
  counts: readonly number[],
  reward: NonNullable<NetReward> = {},
): { reward: NetReward } {
  if (openParcel) {
    GoodsUtils.resolving(kinds, ids, counts, player, openParcel);
    return { reward: {} };
  }
  const { rewardType, rewardItem, rewardNum } = GoodsUtils.resolving(kinds, ids, counts, player);
  const tell = (name: 'res' | 'customer', id: number, count: number): void => {
    const amounts = (reward[name] ??= { idArr: [], numArr: [] });
    amounts.idArr?.push(id);
    amounts.numArr?.push(count);
  };
  for (const [i, kind] of (rewardType as E_RewardType[]).entries()) {
    const [id, count] = [rewardItem[i], rewardNum[i]];
    // What has not grown to a whole one yet is no reward.
    if (kind === E_RewardType.Res && !count) continue;
    const piece = pieceOf(kind, id);
    const held = player.getRes(piece);
    const isNew = !isOwned(player, kind, id);
    SDRes.addComRes(player, kind, id, count);
    const pieces = player.getRes(piece) - held;
    if (piece && pieces) tell('res', piece, pieces);
    const part = PARTS[kind];
    if (part === 'res' || part === 'customer') tell(part, id, count);
    // Equipment is told by the new pieces.
    else if (part === 'heroEquip')
      (reward.heroEquip ??= { idArr: [] }).idArr.push(...player.heroMgr.heroEquipMgr.getHeroEquipKeys().slice(-count));
    else if (part === 'hero') {
      if (!isNew) continue;
      const heroes = (reward.hero ??= { idArr: [], starArr: [] });
      heroes.idArr.push(id);
      heroes.starArr.push(player.heroMgr.getHero(id)?.starLevel ?? 0);
    } else if (part && isNew) (reward[part] ??= { idArr: [] }).idArr.push(id);
  }
  return { reward };
}

export const grantPrize = (player: Player, { rewardType, rewardItem, rewardNum }: Prize): ReturnType<typeof grant> =>
  grant(player, rewardType, rewardItem, rewardNum);

/** For a mail that brings it. */
export const attachmentsOf = ({ rewardType, rewardItem, rewardNum }: Prize): [kind: E_RewardType, id: number, count: number][] =>
  rewardItem.map((id, i) => [rewardType[i], id, rewardNum[i]]);

/** Resources and items need no kinds. */
export const grantItems = (player: Player, ids: readonly number[], counts: readonly number[]): ReturnType<typeof grant> =>
  grant(
    player,
    ids.map(() => E_RewardType.Res),
    ids,
    counts,
  );
