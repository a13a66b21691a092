import type { DPNum } from '../../../../api/struct/DPNum';
import type { SBDActor } from '../../../../data/struct_battle';
import { E_BDActorEvent, E_BDWorldEvent, E_Camp, E_CampMask, type E_NumDepth } from '../../../../shared/enums';
import { BDPlayer } from '../actors/BDPlayer';
import { Bonus } from './stats';

export interface CampBonusKind {
  /** Which number of each actor. */
  readonly of: (actor: SBDActor) => DPNum;
  readonly depth: E_NumDepth;
  readonly value: (actor: SBDActor) => number;
  /** The value is a share of what the number is without it. */
  readonly isShare?: boolean;
  /** Bits of E_CampMask, without them everybody. */
  readonly who?: number;
}

/** A bonus for everybody on the side of its source, also for those who come later. It ends with its source. */
export class CampBonus {
  private readonly bonuses = new Map<SBDActor, { readonly uniqId: number; readonly bonus: Bonus }>();

  constructor(
    source: SBDActor,
    private readonly kind: CampBonusKind,
  ) {
    const { world, campIndex } = source;
    for (const actor of BDPlayer.getCampActorList(source, [], false, kind.who)) this.give(actor);
    world.on(E_BDWorldEvent.ActorCreate, source, (actor) => {
      if (actor.camp === E_Camp.Player && actor.campIndex === campIndex && maskOf(actor) & (kind.who ?? E_CampMask.All)) this.give(actor);
    });
    source.on(E_BDActorEvent.Destroy, source, () => this.end());
  }

  /** After a change of what the value depends on. */
  refresh(): void {
    for (const [actor, { uniqId, bonus }] of this.bonuses) {
      if (actor.isSame(uniqId)) bonus.set(this.kind.value(actor));
      else this.bonuses.delete(actor);
    }
  }

  end(): void {
    for (const { bonus } of this.bonuses.values()) bonus.end();
    this.bonuses.clear();
  }

  private give(actor: SBDActor): void {
    const { uniqId } = actor;
    if (this.bonuses.get(actor)?.uniqId === uniqId) return;
    const { of, depth, value, isShare } = this.kind;
    const bonus = isShare ? Bonus.share(of(actor), depth, value(actor)) : Bonus.amount(of(actor), depth, value(actor));
    this.bonuses.set(actor, { uniqId, bonus });
  }
}

function maskOf({ player, hero, summoned }: SBDActor): number {
  if (player) return E_CampMask.Player;
  if (hero) return E_CampMask.Hero;
  return summoned ? E_CampMask.Summoned : 0;
}
