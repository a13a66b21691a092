// What he asks the server for again and again.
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

/** The seconds that the first one takes which the server accepts. */
export const work = (list: readonly Chore[]): number =>
  list.find(([, service, request]) => !(isKeeping() && CONSUMING.includes(service)) && ask(service, request as never))?.[0] ?? 0;
