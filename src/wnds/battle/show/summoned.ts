// What heroes call to their side: health for those that can be hurt, and the effects of each kind.
import type { SceneNode } from '../../../engine';
import { E_ActorDeadType, E_BDWorldEvent, E_SummonedConfigId } from '../../../shared/enums';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { summonedViews } from './heros/helpers';
import { addBar, colourFor, hpShare } from './pins';

const { MeiRenYu, SmallMeiRenYu } = E_SummonedConfigId;

export function showSummoned(layer: BattleLogicLayer): void {
  const { world } = layer;
  const known = new Set<number>();
  world.on(E_BDWorldEvent.ActorCreate, layer, (actor) => {
    if (!actor.summoned) return;
    const { config, notHaveHp, notBeMonsterTarget } = actor.summoned;
    if (!notHaveHp && !notBeMonsterTarget && !world.bossBattle?.param.fms.heroHideShowHp) {
      const ready = (bar: SceneNode): void => {
        Object.assign(bar, { scaleX: 0.5, scaleY: 0.35 });
        colourFor(actor)(bar);
      };
      addBar(layer, actor, hpShare, { ready, isOver: ({ dead }) => dead.type !== E_ActorDeadType.UnDead });
    }
    const kind = config.id === SmallMeiRenYu ? MeiRenYu : config.id;
    if (known.has(kind)) return;
    known.add(kind);
    for (const view of summonedViews[kind] ?? []) view(layer);
  });
}
