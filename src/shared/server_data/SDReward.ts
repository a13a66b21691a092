/** Bags of rewards: what is in them, how they are filled, shared out and shown. */
import { HashMap } from '../../api/struct/HashMap';
import { CDItemType } from '../../data/excel';
import { GameReward, type Player } from '../../data/struct';
import { E_RewardType, type OpenedKind } from '../enums';
import { SDHero } from './SDHero';
import { SDRes } from './SDRes';

const MAPS = [
  'res',
  'hero',
  'customer',
  'unlockCustomer',
  'weapon',
  'avatarFrame',
  'title',
  'heroEquip',
  'playerSkin',
  'mansionSkin',
] as const;
type MapName = (typeof MAPS)[number];

/** Kinds in the order in which a bag is walked. */
export const REWARD_TYPE_SHOW_PROPERTY: readonly E_RewardType[] = [
  E_RewardType.Title,
  E_RewardType.AvatarFrame,
  E_RewardType.PlayerSkin,
  E_RewardType.MansionSkin,
  E_RewardType.HeroEquipment,
  E_RewardType.Hero,
  E_RewardType.Weapon,
  E_RewardType.Gift,
  E_RewardType.UnlockCustomer,
  E_RewardType.RecruitmentCustomer,
  E_RewardType.Res,
];
const MAP_OF: Partial<Record<E_RewardType, MapName>> = {
  [E_RewardType.Title]: 'title',
  [E_RewardType.AvatarFrame]: 'avatarFrame',
  [E_RewardType.PlayerSkin]: 'playerSkin',
  [E_RewardType.MansionSkin]: 'mansionSkin',
  [E_RewardType.HeroEquipment]: 'heroEquip',
  [E_RewardType.Hero]: 'hero',
  [E_RewardType.Weapon]: 'weapon',
  [E_RewardType.UnlockCustomer]: 'customer',
  [E_RewardType.Res]: 'res',
} satisfies Record<Exclude<OpenedKind, E_RewardType.RecruitmentCustomer>, MapName>;

/** Pieces of heroes and of weapons among the resources. */
const HERO_PIECES = [11001, 11999] as const;
const WEAPON_PIECES = [30201, 30299] as const;

interface Ids {
  readonly idArr?: readonly number[];
}
interface Amounts extends Ids {
  readonly numArr?: readonly number[];
}
/** A reward in a reply of the game server: parallel lists. */
export interface NetReward {
  readonly res?: Amounts;
  readonly hero?: Ids & { readonly starArr?: readonly number[] };
  readonly customer?: Amounts;
  readonly weapon?: Ids;
  readonly avatarFrame?: Ids;
  readonly title?: Ids;
  readonly heroEquip?: Ids;
  readonly playerSkin?: Ids;
  readonly mansionSkin?: Ids;
}

/** Ends the walk when it returns true. */
type Visit<C, E> = (this: C, kind: E_RewardType, id: number, count: number, extra: E, bag: GameReward) => unknown;

const isWithout =
  (name: MapName) =>
  (bag: GameReward): boolean =>
    !bag[name].size();

export class SDReward {
  /** What the last `getNewUsefulItem` found. */
  static newUsefulItemList: number[] = [];

  static readonly isResEmpty = isWithout('res');
  static readonly isHeroEmpty = isWithout('hero');
  static readonly isWeaponEmpty = isWithout('weapon');
  static readonly isAvatarFrameEmpty = isWithout('avatarFrame');
  static readonly isTitleEmpty = isWithout('title');
  static readonly isHeroEquipEmpty = isWithout('heroEquip');
  static readonly isPlayerSkinEmpty = isWithout('playerSkin');
  static readonly isMansionSkinEmpty = isWithout('mansionSkin');
  static readonly isCustomerEmpty = isWithout('unlockCustomer');

  static isEmpty(bag: GameReward | null | undefined): boolean {
    if (bag) for (let i = 0; i < MAPS.length; i++) if (bag[MAPS[i]].size()) return false;
    return true;
  }

  static clear(bag: GameReward): void {
    bag.resetProperty(false);
  }

  static addResNum(bag: GameReward, resId: number, count: number, replace = false): void {
    bag.putRes(resId, replace ? count : bag.getRes(resId) + count);
  }

  /** Only resources can be joined. */
  static joinReward(source: GameReward, target: GameReward): void {
    SDReward.foreachRes(source, null, (kind, id, count) => {
      if (kind === E_RewardType.Res) SDReward.addResNum(target, id, count);
      else console.error('unknown com res type in SDReward -> _joinReward.');
    });
  }

  static sendRewardToPlayer(player: Player, bag: GameReward): void {
    SDReward.foreachRes(bag, null, (kind, id, count) => SDRes.addComRes(player, kind, id, count));
  }

  static getRewardIdNumType(player: Player | null, bag: GameReward | null, kinds: number[], ids: number[], counts: number[]): void {
    if (!player || !bag) return;
    SDReward.foreachRes(bag, null, (kind, id, count) => {
      kinds.push(kind);
      ids.push(id);
      counts.push(count);
    });
  }

  /** Visits what is in the bag in the order in which it is shown, the highest id of each kind first. */
  static foreachRes<C, E = undefined>(bag: GameReward, caller: C, visit: Visit<C, E> | null | undefined, extra?: E): void {
    if (!visit) return;
    for (const kind of REWARD_TYPE_SHOW_PROPERTY) {
      const name = MAP_OF[kind];
      if (!name) continue;
      const [ids, counts] = [bag[name].getKeys(), bag[name].getValues()];
      const isOne = kind === E_RewardType.Hero || kind === E_RewardType.Weapon;
      for (let i = ids.length - 1; i >= 0; i--)
        if (visit.call(caller, kind, ids[i], isOne ? 1 : counts[i], extra as E, bag) === true) return;
    }
  }

  static getRewardShowCount(bag: GameReward): number {
    return MAPS.reduce((sum, name) => sum + (name === 'unlockCustomer' ? 0 : bag[name].size()), 0);
  }

  /** Hero piece → star of the hero that it stands for. With `exact` only counts that make up a whole hero are taken. */
  static getHeroPiece(bag: GameReward | null, exact = false): HashMap<number, number> {
    const stars = new HashMap<number, number>();
    for (const id of piecesIn(bag, HERO_PIECES)) {
      const star = exact ? [5, 6].find((one) => bag?.getRes(id) === SDHero.getHeroToPieceCount(one)) : 5;
      if (star) stars.put(id, star);
    }
    return stars;
  }

  /** Each piece as often as it is there. */
  static getWeaponPiece(bag: GameReward): number[] {
    return piecesIn(bag, WEAPON_PIECES).flatMap((id) => Array<number>(Math.max(bag.getRes(id), 1)).fill(id));
  }

  static loadFromNet(bag: GameReward, reply: { readonly reward?: NetReward | null } | null | undefined): void {
    const reward = reply?.reward;
    if (!reward) return;
    for (const name of ['res', 'customer'] as const)
      HashMap.mergeMapByArr(bag[name], reward[name]?.idArr ?? [], reward[name]?.numArr ?? []);
    for (const [i, id] of (reward.hero?.idArr ?? []).entries()) bag.putHero(id, reward.hero?.starArr?.[i] ?? 0);
    for (const name of ['weapon', 'avatarFrame', 'title', 'heroEquip', 'playerSkin', 'mansionSkin'] as const)
      for (const id of reward[name]?.idArr ?? []) bag[name].put(id, 1);
  }

  /** Those that can be used from the backpack. */
  static getNewUsefulItem(itemIds: readonly number[]): number[] {
    SDReward.newUsefulItemList = itemIds.filter((id) => CDItemType.getData(id)?.canUse === 1);
    return SDReward.newUsefulItemList;
  }

  /**
   * Shares the resources out to so many bags, the last one taking what doesn't divide. With a resource, only that one is
   * shared out, and the others go whole into bags of their own before.
   */
  static splitToSmall(bag: GameReward, parts: number, resId = 0): GameReward[] {
    const left = bag.res.clone();
    const bags: GameReward[] = [];
    for (let i = left.size() - 1; resId && i >= 0; i--) {
      const id = left.getKeys()[i];
      if (id === resId) continue;
      bags.push(GameReward.create({ res: { [id]: left.getValues()[i] } }));
      left.removeAtIndex(i);
    }
    const amounts = left.getValues();
    for (let part = 0; part < parts; part++) {
      const small = GameReward.create();
      for (const [i, id] of left.getKeys().entries()) {
        const share = Math.floor(amounts[i] / (parts - part));
        if (share <= 0) continue;
        small.putRes(id, share);
        amounts[i] -= share;
      }
      if (SDReward.isEmpty(small)) small.destroy();
      else bags.push(small);
    }
    return bags;
  }
}

function piecesIn(bag: GameReward | null, [first, last]: readonly [number, number]): number[] {
  return bag?.getResKeys().filter((id) => id >= first && id <= last) ?? [];
}
