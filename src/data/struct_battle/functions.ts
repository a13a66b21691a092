import type { BulletActor, SBDActor } from './actor';

/** Whether a search on behalf of `by` keeps a candidate. */
export type ActorFilter = (candidate: SBDActor, by: SBDActor | null) => boolean;

/** Runs each step of a bullet: finds whom it touches and lets it act. */
export type BulletHit = (bullet: BulletActor) => void;
