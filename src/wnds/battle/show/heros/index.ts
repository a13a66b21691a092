import type { View } from '../effects';

/** The effects of each hero's special skill and normal attack, by E_HeroConfigId. They are set up for each hero who joins. */
export const heroViews: Readonly<Record<number, readonly View[] | undefined>> = {};
