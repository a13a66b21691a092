/** Every configuration table, so that also those without a reader of their own are loaded and counted. */
export * from './hero';
