// Where the figures of the business world lie, by the kind of the actor.

import { MathUtils } from '../../../api/math/MathUtils';
import { Skeleton } from '../../../api/nodes/ani/Skeleton';
import type { SBIZActor, SBIZActorShowConfig } from '../../../data/struct_business';
import { E_BIZActorMainType, E_BIZActorShowType, E_BIZZIndex, E_VisitorType } from '../../../shared/enums';
import { GameIconUtils } from '../../utils/GameIconUtils';

const { Visitor, Customer, PlotCustomer, Npc, Hero, Independent, Device, Door } = E_BIZActorMainType;
const UNSEEN: readonly number[] = [Independent, Device, Door];

/** What passers-by ride. */
const RIDES: Readonly<Record<number, string>> = {
  1002: 'hua_ban_che',
  1003: 'shuang_ren_mo_tuo',
  1004: 'dai_bu_ting',
  1005: 'chu_zu_che',
  1006: 'ba_shi',
};
/** Those on foot look like one of so many. */
const WALKERS = 3;

const BONES: Partial<Record<number, (actor: SBIZActor) => string | null>> = {
  [Customer]: ({ customer }) => customer && GameIconUtils.getCustomerSkeletonUrl(customer.config.id),
  [PlotCustomer]: ({ plotCustomer }) => plotCustomer && GameIconUtils.getCustomerSkeletonUrl(plotCustomer.config.id),
  [Npc]: ({ npc }) => npc && GameIconUtils.getNpcSkeletonUrl(npc.config.id),
  [Hero]: ({ hero }) => hero && GameIconUtils.getHeroSkeletonUrl(hero.config.id),
  [Visitor]({ visitor }) {
    if (visitor?.config.id !== E_VisitorType.Common) return null;
    const name = `Wei_Guke0${MathUtils.random(1, WALKERS)}`;
    return `visitor/${name}/${name}`;
  },
};

/** Chooses how the scene shows an actor. One without art is there, but never seen. */
export function findArt(actor: SBIZActor): SBIZActorShowConfig {
  const { showConfig, actorMainType: kind, visitor } = actor;
  const ride = visitor && RIDES[visitor.config.id];
  const bones = BONES[kind]?.(actor);
  if (bones) Object.assign(showConfig, { type: E_BIZActorShowType.Skeleton, url: Skeleton.getSkeletonFullUrl(bones) });
  else if (ride) Object.assign(showConfig, { type: E_BIZActorShowType.Prefab, url: `prefabs/business/visitor/${ride}` });
  else if (!UNSEEN.includes(kind)) console.warn(`biz 未找到相关配置显示：${actor.aAName}`);
  if (showConfig.type) showConfig.layerZIndex ||= E_BIZZIndex.ActorCover;
  return showConfig;
}
