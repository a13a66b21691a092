import type { SBDActor } from '../../../../data/struct_battle';

/** Who is behind a hit: for a bullet its firer, as long as that one is still there, else the sender itself. */
export function attackerOf(sender: SBDActor): SBDActor {
  const { fireActor = null, fireActorId = 0 } = sender.bullet ?? {};
  return fireActor?.isSame(fireActorId) ? fireActor : sender;
}
