/** Everything that the game server keeps for a player and the client mirrors. */
export * from './ad';
