// Draws, for every screen that has a card pool.
import { IAsync } from '../../api/event/IAsync';
import { E_AsyncEvent, type E_CardPoolType, type E_LuckDrawCount } from '../../shared/enums';
import type { GameReply } from '../../shared/protocols/serviceProto_gameServer';
import { ask } from '../kit/requests';
import { isWeaponPool } from './pools';
import { WndDrawCardResult } from './WndDrawCardResult';

export type DrawResult = GameReply<'luck_draw/LuckDrawCard'>;
/** The player has seen all: those that he had already, heroes or weapons, which became pieces. */
export type Seen = (again?: readonly number[], isWeapon?: boolean) => unknown;

export class DrawCardBase {
  /** Draws, and shows what came. Null for a refusal. */
  static async reqDraw(
    pool: E_CardPoolType,
    size: E_LuckDrawCount,
    skip = false,
    seen: (result: DrawResult) => Seen = () => () => IAsync.dispatch(E_AsyncEvent.FlyDrawPoint),
  ): Promise<DrawResult | null> {
    const result = await ask('luck_draw/LuckDrawCard', { cardPoolType: pool, drawCountType: size });
    if (!result) return null;
    WndDrawCardResult.open(result, size, seen(result), isWeaponPool(pool), pool, skip);
    IAsync.dispatch(E_AsyncEvent.RefreshRank, pool);
    return result;
  }
}
