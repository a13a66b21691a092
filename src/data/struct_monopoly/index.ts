/** Every record of the board mode's own world. */
export * from './board';
export * from './customer';
export * from './events';
