// The two grounds of the arena: a hall whose crowd moves past, and a stage with swinging lights.
import { Loader } from '../../../api/io/Loader';
import { MyNode } from '../../../api/nodes/MyNode';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import type { SBDWorld } from '../../../data/struct_battle';
import { animate, Prefab, random, type SceneNode } from '../../../engine';

/**
 * Loads the prefab of an arena and hands it to `build`, where each ground picks out its moving
 * parts; `loaded` follows whether or not that worked. The crowd of the first ground is placed by
 * the game time in `update`. The lights of the second run on animations that start themselves
 * again, so it needs no `update`.
 */
const SCROLL_MS = 10_000;
const SWING = 12.8;

class ArenaGround extends MyNode {
  constructor(path: string, loaded: () => void) {
    super();
    WndMgr.fillScreen(this);
    Loader.loadRes(`prefabs/battle/map/${path}`, 'prefab', (_error, prefab) => {
      // The ground may have been destroyed while the prefab was loading.
      if (prefab instanceof Prefab && this.isValid) {
        const ground = NodeUtils.instantiate(prefab);
        this.addChild(ground);
        this.build(ground);
      }
      loaded();
    });
  }

  /**
   * Called from the load callback. Fields of a subclass get their initial values only after
   * `super()` returns, so a field set here lasts only if the callback comes later than that.
   */
  protected build(_ground: SceneNode): void {}

  update(_world: SBDWorld): void {}
}

export class BattleMapPvp_1 extends ArenaGround {
  private crowd: { readonly node: SceneNode; readonly x: number } | null = null;

  constructor(loaded: () => void) {
    super('pvp_map_1', loaded);
  }

  protected override build(ground: SceneNode): void {
    NodeUtils.need(ground, 'mask_bg').zIndex = 2;
    NodeUtils.need(ground, 'cover').zIndex = 3;
    const node = NodeUtils.need(ground, 'scroll_layer');
    // The starting x is kept, because each update counts from it and not from the last place.
    this.crowd = { node, x: node.x };
  }

  /** By half of its width, then from the start again. */
  override update({ gameTime }: SBDWorld): void {
    if (!this.crowd) return;
    const { node, x } = this.crowd;
    // At a game time of 12500 and a width of 2000 the crowd is 0.25 * 1000 = 250 right of its
    // start. The jump back goes unnoticed only if both halves of the node look alike.
    node.x = x + ((gameTime / SCROLL_MS) % 1) * (node.width / 2);
  }
}

export class BattleMapPvp_2 extends ArenaGround {
  constructor(loaded: () => void) {
    super('pvp_map_2', loaded);
  }

  protected override build(ground: SceneNode): void {
    for (const [i, light] of NodeUtils.need(ground, 'light_bg').children.entries()) {
      // Neighbours start on opposite sides and swing against each other.
      light.angle = i % 2 ? SWING : -SWING;
      swing(light, i % 2 ? 1 : -1);
    }
    for (const { children } of NodeUtils.need(ground, 'hand_light_bg').children) {
      const [light] = children;
      light.opacity = 0;
      blink(light);
    }
  }
}

function swing(light: SceneNode, side: number): void {
  // Drawn anew each round: 1.5 to 1.7 seconds a way and up to 14 degrees, so the lights drift
  // apart.
  const seconds = 1.5 + 0.2 * random();
  const angle = side * (SWING + 1.2 * random());
  animate(light, [{ to: { angle }, in: seconds }, { to: { angle: -angle }, in: seconds }, () => swing(light, side)]);
}

function blink(light: SceneNode): void {
  // Dark for 1 to 3 seconds between flashes, drawn anew each time.
  animate(light, [{ to: { opacity: 255 }, in: 1 }, 0.5, { to: { opacity: 0 }, in: 1 }, 1 + 2 * random(), () => blink(light)]);
}
