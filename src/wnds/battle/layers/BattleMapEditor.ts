// Ground that was made by hand: a painted picture, and onlookers around it who stand among the fighters.
import { ISync } from '../../../api/event/ISync';
import { Loader } from '../../../api/io/Loader';
import { MathUtils } from '../../../api/math/MathUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import type { SBDWorld } from '../../../data/struct_battle';
import { animate, Prefab, type SceneNode, Sprite } from '../../../engine';
import { E_BattleConfig, E_BattleType, E_BattleZIndex, E_SyncEvent } from '../../../shared/enums';
import type { BattleLogicLayer } from './BattleLogicLayer';
import { BattleMapAtmosphere } from './BattleMapAtmosphere';
import { getZIndexInCover } from './showPass';

/**
 * Loads a layout, gives it its picture, and moves the onlookers out of their side groups into the
 * cover layer of the battle, where `update` sorts them by height. The list of onlookers is what
 * everything shares: `move` and `addCar` fill it, `update` walks it, and the save and load events
 * use it to carry the same nodes from one battle layer to the next.
 */
const LAYOUTS = 5;
const TOP_MARGIN = 68;
const CAR_SPEED = 68 / E_BattleConfig.WORLD_FPS;
const CALL_OUT_Z = 2048;
const BREATH_S = 0.618;

export class BattleMapEditor {
  private readonly onlookers: SceneNode[] = [];
  private car: SceneNode | null = null;

  constructor(
    private readonly map: SceneNode,
    private layer: BattleLogicLayer,
    name: string,
    loaded: () => void,
  ) {
    // The digits after the first underscore: a name ending in `_7` gives 7. Without an underscore
    // the whole name is parsed, and what yields no number, or 0, becomes 1.
    const number = Number.parseInt(name.slice(name.indexOf('_') + 1), 10) || 1;
    // Taken off but not destroyed: they stay in the list, and the load event hangs them into the
    // cover of the next layer.
    ISync.on(E_SyncEvent.SaveBattleMap, map, () => {
      for (const one of this.onlookers.toReversed()) one.removeFromParent();
    });
    ISync.on(E_SyncEvent.LoadBattleMap, map, (next) => {
      this.layer = next as BattleLogicLayer;
      for (const one of this.onlookers.toReversed()) this.cover.addChild(one);
    });
    // Layouts repeat while pictures do not: number 7 takes `map_2`, for 1 + 6 % 5 is 2, but
    // picture 7. `loaded` is called even if the prefab failed or the battle is gone, so that
    // nobody waits for ever.
    Loader.loadRes(`prefabs/battle/map/fight/map_${1 + ((number - 1) % LAYOUTS)}`, 'prefab', (_error, prefab) => {
      if (prefab instanceof Prefab && layer.isValid && map.isValid) this.build(NodeUtils.instantiate(prefab), number);
      loaded();
    });
  }

  private get cover(): SceneNode {
    return this.layer.layers[E_BattleZIndex.ActorCover];
  }

  private build(ground: SceneNode, number: number): void {
    this.map.addChild(ground, 1);
    Loader.loadDynamicSprite(NodeUtils.need(ground, 'bg'), `images/battle/map/big_bg/${number}`);
    const { world } = this.layer;
    const isChapter = world.bossBattle?.param.playType === E_BattleType.Chapter;
    for (const side of ['right', 'left', 'down', 'up']) {
      const group = NodeUtils.need(ground, side);
      // Works on a copy, because `move` takes each one out of `group.children` during the walk.
      const moved = [...group.children].reverse().map((one) => this.move(one, group));
      // Only nodes with a sprite of their own count for the extent of a side. A side without them
      // is not shifted and gets no car.
      const ys = moved.filter((one) => one.get(Sprite)).map(({ y }) => y);
      if (ys.length === 0) continue;
      const [low, high] = [Math.min(...ys), Math.max(...ys)];
      const edge = (WndMgr.sh / 2) * world.viewSale;
      // Brings the lowest of the upper row to 68 below the edge: with an edge of 640 and a `low`
      // of 500, all rise by 72 and the lowest stands at 572. The lower row is centred on the edge
      // instead.
      if (isChapter && side === 'up') for (const one of moved) one.y += edge - TOP_MARGIN - low;
      if (isChapter && side === 'down') for (const one of moved) one.y -= edge + (low + high) / 2;
      if (!isChapter && side === 'up') this.addCar(high, world);
    }
    this.update(world);
  }

  /** From its group among the fighters, standing on its lower edge. */
  private move(one: SceneNode, group: SceneNode): SceneNode {
    // Must come before the anchors are overwritten, as it needs the old ones. With a height of
    // 100, an anchor of 0.5, y 30 and a group at 200, the new y is 180, the lower edge. `update`
    // sorts by that y, and breathing stretches upwards from it.
    one.x += one.width * (0.5 - one.anchorX) * one.scaleX + group.x;
    one.y += one.height * (0.5 - one.anchorY) + group.y - one.height / 2;
    one.anchorX = 0.5;
    one.anchorY = 0;
    one.removeFromParent();
    this.cover.addChild(one);
    this.onlookers.push(one);
    if (one.get(Sprite)?.frame?.path.includes('_man')) breathe(one);
    BattleMapAtmosphere.process(one);
    return one;
  }

  private addCar(top: number, { moveBorderWidth }: SBDWorld): void {
    Loader.loadRes('prefabs/battle/map/deco/deco_float_car', 'prefab', (_error, prefab) => {
      if (!(prefab instanceof Prefab) || !this.layer.isValid) return;
      const car = NodeUtils.instantiate(prefab);
      car.x = MathUtils.random(-moveBorderWidth, moveBorderWidth);
      car.y = top + 2 + car.height / 2;
      this.cover.addChild(car);
      // Counted among the onlookers, so the car is sorted and changes layers with them.
      this.onlookers.push(car);
      this.car = car;
      const bob = [
        { to: { y: 6 }, in: 0.5 },
        { to: { y: 0 }, in: 0.5 },
      ];
      // The bobbing is left to a child, so the y by which the car is sorted stays still.
      animate(NodeUtils.need(car, 'float_car'), bob, { times: Infinity });
    });
  }

  update(world: SBDWorld): void {
    for (const one of this.onlookers) one.zIndex = getZIndexInCover(world, one.y) + (one.name === 'call_out' ? CALL_OUT_Z : 0);
    const { car } = this;
    if (!car) return;
    car.x += CAR_SPEED;
    // Once wholly past the right border it starts again as far out on the left: with a border of
    // 1000 and a width of 200, from just over 1200 to just under -1200.
    if (car.x > world.moveBorderWidth + car.width) car.x = -car.x;
  }
}

function breathe(one: SceneNode): void {
  const breath = [
    { to: { scaleY: 1.068 }, in: BREATH_S },
    { to: { scaleY: 1 }, in: BREATH_S },
  ];
  // A wait of up to 0.36 seconds keeps them from breathing in step.
  animate(one, [MathUtils.random(0, 360) / 1000, () => void animate(one, breath, { times: Infinity })]);
}
