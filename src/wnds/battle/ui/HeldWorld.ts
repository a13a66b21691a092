import type { SBDWorld } from '../../../data/struct_battle';

/** A battle that stands still as long as a window holds it. It may end meanwhile, and its record serve another one. */
export class HeldWorld {
  private readonly uniqId: number;

  constructor(
    readonly world: SBDWorld,
    private readonly key: string,
  ) {
    this.uniqId = world.uniqId;
    world.putPauseGame(key, world.gameTime);
  }

  get isSame(): boolean {
    return this.world.isSame(this.uniqId);
  }

  release(): void {
    if (this.isSame) this.world.removePauseGame(this.key);
  }
}
