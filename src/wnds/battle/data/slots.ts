// What single skills and heroes bring to the core of the battle. Each fills its place in a `feature.ts`.
import type { AttackTargetActor, SBDHit } from '../../../data/struct_battle';
import type { E_AttackTargetType } from '../../../shared/enums';

/** What happens to a kind of attack target when it is hit. */
export const attackTargetHits = new Map<E_AttackTargetType | number, (target: AttackTargetActor, hit: SBDHit) => void>();
