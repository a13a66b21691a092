/** Every configuration table, so that also those without a reader of their own are loaded and counted. */
export * from './arena';
export * from './battle';
export * from './battleMap';
export * from './battleMode';
export * from './chapter';
export * from './customer';
export * from './customerEvent';
export * from './device';
export * from './environment';
export * from './hero';
export * from './plot';
export * from './street';
export * from './talk';
export * from './venue';
