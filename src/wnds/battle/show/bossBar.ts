// The health of a boss over his head, with a row of marks for what acts on him.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { SBDActor } from '../../../data/struct_battle';
import type { SceneNode } from '../../../engine';
import { E_ActorDeadType, E_BattleConfig, E_BDWorldEvent } from '../../../shared/enums';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { addBar, hpShare } from './pins';

const ABOVE = 18;
const DEPTH = 1999;

/** By actor. */
const actorBuffLayer = new WeakMap<SBDActor, SceneNode>();

/** Puts a mark into the boss's row; without one the row only hides when it is empty. */
export function addBossBuffState(actor: SBDActor, mark: SceneNode | null): void {
  const row = actorBuffLayer.get(actor);
  if (mark && row?.isValid) {
    mark.y = 0;
    row.addChild(mark);
  } else if (mark) {
    mark.destroy();
    console.log(`actor buff add before show hp.${actor.monster?.config.name}`);
  }
  if (row?.isValid) row.active = row.children.some((one) => one.isValid);
}

/** Bosses have one, and whoever is marked with `forceShowHp`. `ActorShowHp` waits for a level with more than one great opponent. */
export function initShowBossHp(layer: BattleLogicLayer): void {
  const { world } = layer;
  world.on(E_BDWorldEvent.ActorCreate, layer, (actor) => {
    if (!actor.monster?.isBoss && !actor.monster?.forceShowHp) return false;
    addBossBar(layer, actor);
    return true;
  });
  world.on(E_BDWorldEvent.ActorShowHp, layer, (actor) => {
    addBossBar(layer, actor);
    return true;
  });
}

function addBossBar(layer: BattleLogicLayer, actor: SBDActor): void {
  addBar(layer, actor, hpShare, {
    prefab: 'ui/battle/progress_boss_top_bg',
    depth: DEPTH,
    dy: ({ halfHeight, z }, { height }) => halfHeight + height / 2 + ABOVE + z * E_BattleConfig.PosZAddYRatio,
    isHidden: ({ dead }) => dead.type !== E_ActorDeadType.UnDead,
    ready(bar) {
      actorBuffLayer.set(actor, NodeUtils.need(bar, 'buff_layer'));
      addBossBuffState(actor, null);
    },
    // It comes and goes with the boss.
    each: (bar) => void (bar.opacity = layer.getActorShow(actor)?.sysNode?.opacity ?? 0),
  });
}
