import type { SceneNode } from '../../../engine';
export class HeroEquipTab {
  constructor(
    readonly page: SceneNode,
    readonly heroId: () => number,
  ) {}
  readonly draw = (): void => {};
}
