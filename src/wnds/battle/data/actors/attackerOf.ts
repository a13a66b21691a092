import type { SBDActor } from '../../../../data/struct_battle';

/** Who is behind a hit: for a bullet its firer, as long as that one is still there, else the sender itself. */
export function attackerOf(sender: SBDActor): SBDActor {
  const { bullet } = sender;
  return bullet?.fireActor?.isSame(bullet.fireActorId) ? bullet.fireActor : sender;
}
