/** Records of the battle simulation: pooled, kept nowhere. */
export * from './actor';
export * from './battleSkill';
export * from './bossBattle';
export * from './bullet';
export { Dice } from './Dice';
export type * from './events';
export type * from './functions';
export * from './hero';
export * from './hit';
export * from './levelup';
export * from './mapProp';
export * from './monster';
export * from './player';
export * from './playType';
export * from './status';
export * from './summoned';
export * from './world';
export * from './zone';
