// What the scenes leave to the features that dress them. They fill it in when the program loads.
import type { SceneNode } from '../../../engine';
import type { WndMansion } from '../mansion/WndMansion';

export const sceneHooks = {
  /** Dresses the mansion's map: what is open, what is being built, what moves. Returns how much of it is still loading. */
  dressMansion: (_map: SceneNode, _screen: WndMansion): (() => number) => {
    return () => 0;
  },
  /** Drops of sweat on a figure that strains itself. */
  sweat(_figure: SceneNode): void {},
};
