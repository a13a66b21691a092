// What he asks the server for again and again.
import { E_CardPoolType } from '../../src/shared/enums';
import type { GameApi, GameRequest } from '../../src/shared/protocols/serviceProto_gameServer';
import { steps } from './goals';
import { ask, clock, HOUR } from './player';
import { temper } from './tempers';

export type Chore = { [K in GameApi]: readonly [seconds: number, service: K, request: GameRequest<K>] }[GameApi];
export const each = <V>(list: readonly V[], chore: (one: V) => Chore): Chore[] => list.map(chore);

/** They use up what could be kept for later. */
const CONSUMING: readonly GameApi[] = [
  'luck_draw/LuckDrawCard',
  'backpack/UseItem',
  'shop/BuyGoods',
  'player/talent/TalentLevelUp',
  'player/weapon/WeaponLevelUp',
];
export const isKeeping = (): boolean => clock.now - steps.quest.since < temper.patience * HOUR;
/** The coupons of these pools end with them. */
const ENDING: readonly number[] = [E_CardPoolType.FeastHero, E_CardPoolType.FeastWeapon, E_CardPoolType.HeroEquip];
const canWait = (service: GameApi, request: object): boolean =>
  CONSUMING.includes(service) && !('cardPoolType' in request && ENDING.includes(Number(request.cardPoolType)));

/** The seconds that the first one takes which the server accepts. */
export const work = (list: readonly Chore[]): number =>
  list.find(([, service, request]) => !(isKeeping() && canWait(service, request)) && ask(service, request as never))?.[0] ?? 0;
