import type { BulletActor, SBDActor } from './actor';

/** Whether a search on behalf of `by` keeps a candidate. */
export type ActorFilter = (candidate: SBDActor, by: SBDActor | null) => boolean;

/** Lets a bullet act on the actors that it touches; true when that was its end. */
export type BulletHit = (bullet: BulletActor, touched: readonly SBDActor[]) => boolean;
