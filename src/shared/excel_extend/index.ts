/** Every extension index; `CEExcel` builds them by name. */
export * from './hero';
