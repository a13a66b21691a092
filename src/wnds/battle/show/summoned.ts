// What heroes call to their side: health for those that can be hurt, and the effects of each kind.
import type { SBDActor, SummonedActor } from '../../../data/struct_battle';
import type { SceneNode } from '../../../engine';
import { E_ActorDeadType, E_BDWorldEvent, E_SummonedConfigId } from '../../../shared/enums';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import type { View } from './effects';
import { burningTrail, ShowGeDouTu, ShowHuaMuLanSolider, ShowMeiRenYu, ShowZhaDanRen } from './heros/helpers';
import { addBar, colourFor, hpShare } from './pins';

/**
 * Adds a health bar to summoned units as they are created and sets up the effects of each kind.
 * ShowSummoned subscribes to the world's ActorCreate, and its set of known kinds belongs to that
 * one call. The bar is decided for every unit, the effects only for the first of a kind, so the
 * bar has to come before the early return.
 */
const unit = E_SummonedConfigId;

/** Set up with the first unit of their kind. Null for those who show nothing but themselves. */
const KINDS: Readonly<Record<number, View | null | undefined>> = {
  [unit.GeDouTu]: ShowGeDouTu,
  [unit.MeiRenYu]: ShowMeiRenYu,
  [unit.ZhaDanRen]: ShowZhaDanRen,
  [unit.LiuBeiShiBing]: burningTrail,
  [unit.HuaMuLan_Solider]: ShowHuaMuLanSolider,
  [unit.DiaoChanBattery]: null,
  [unit.ADS_Separation]: null,
  [unit.LiBai_Separation]: null,
};

export const ShowSummoned: View = (layer) => {
  const known = new Set<number>();
  layer.world.on(E_BDWorldEvent.ActorCreate, layer, (actor) => {
    if (!actor.summoned) return;
    initComListener(layer, actor as SummonedActor);
    const { id } = actor.summoned.config;
    // Both sizes of MeiRenYu share one view: whichever comes first sets it up, and the other finds
    // the kind known.
    const kind = id === unit.SmallMeiRenYu ? unit.MeiRenYu : id;
    if (known.has(kind)) return;
    known.add(kind);
    // A kind listed as null passes silently. Only an id that is absent from KINDS warns, and once,
    // since it is already in the set.
    if (KINDS[kind] === undefined) console.warn('not init Summoned Event Listener.');
    KINDS[kind]?.(layer);
  });
};

const isDead = ({ dead }: SBDActor): boolean => dead.type !== E_ActorDeadType.UnDead;

function initComListener(layer: BattleLogicLayer, actor: SummonedActor): void {
  const { notHaveHp, notBeMonsterTarget } = actor.summoned;
  // The last condition belongs to the whole battle: under it no summoned unit gets a bar, whatever
  // its own flags say.
  if (notHaveHp || notBeMonsterTarget || actor.world.bossBattle?.param.fms.heroHideShowHp) return;
  const ready = (bar: SceneNode): void => {
    bar.scaleX = 0.5;
    bar.scaleY = 0.35;
    colourFor(actor)(bar);
  };
  addBar(layer, actor, hpShare, { ready, isOver: isDead });
}
