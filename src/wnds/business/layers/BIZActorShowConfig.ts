// Where the figures of the business world lie, by the kind of the actor.

import { MathUtils } from '../../../api/math/MathUtils';
import { Skeleton } from '../../../api/nodes/ani/Skeleton';
import type { SBIZActor, SBIZActorShowConfig } from '../../../data/struct_business';
import { E_BIZActorMainType, E_BIZActorShowType, E_BIZZIndex, E_VisitorType } from '../../../shared/enums';
import { GameIconUtils } from '../../utils/GameIconUtils';

/**
 * Finds the art for an actor and writes it into the showConfig that the actor already carries.
 * loadConfig asks for a skeleton first and turns to a prefab if there is none. Both lookups answer
 * null when they find nothing, and then the config keeps its former values.
 */
const { Visitor, Customer, PlotCustomer, Npc, Hero, Independent, Device, Door } = E_BIZActorMainType;
/**
 * Kinds that are expected to have no art, so neither lookup failure warns about them.
 */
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

/**
 * One entry per kind, reading the part of the actor that belongs to that kind. A missing part is
 * passed on as an empty result, which getSkeletonUrl turns into null.
 */
const BONES: Partial<Record<number, (actor: SBIZActor) => string | null>> = {
  [Customer]: ({ customer }) => customer && GameIconUtils.getCustomerSkeletonUrl(customer.config.id),
  [PlotCustomer]: ({ plotCustomer }) => plotCustomer && GameIconUtils.getCustomerSkeletonUrl(plotCustomer.config.id),
  [Npc]: ({ npc }) => npc && GameIconUtils.getNpcSkeletonUrl(npc.config.id),
  [Hero]: ({ hero }) => hero && GameIconUtils.getHeroSkeletonUrl(hero.config.id),
  [Visitor]({ visitor }) {
    // Other visitors get their art from RIDES through getPrefabUrl: id 1004 leads to
    // prefabs/business/visitor/dai_bu_ting.
    if (visitor?.config.id !== E_VisitorType.Common) return null;
    // Drawn anew at each call, so loading the config of the same visitor twice may change his
    // look.
    const name = `Wei_Guke0${MathUtils.random(1, WALKERS)}`;
    return `visitor/${name}/${name}`;
  },
};

export class BIZActorShowConfig {
  /** Chooses how the scene shows an actor. One without art is there, but never seen. */
  static loadConfig(actor: SBIZActor): SBIZActorShowConfig {
    const { showConfig, actorMainType: kind } = actor;
    const bones = BIZActorShowConfig.getSkeletonUrl(actor);
    const url = bones ?? BIZActorShowConfig.getPrefabUrl(actor);
    if (url) {
      // The address alone does not tell which lookup found it, so the type is taken from bones.
      showConfig.type = bones ? E_BIZActorShowType.Skeleton : E_BIZActorShowType.Prefab;
      showConfig.url = url;
      // Keeps a layer that was chosen beforehand; a zero counts as not chosen.
      showConfig.layerZIndex ||= E_BIZZIndex.ActorCover;
    } else if (!UNSEEN.includes(kind)) console.warn(`biz 未找到相关配置显示：${actor.aAName}`);
    return showConfig;
  }

  static getSkeletonUrl(actor: SBIZActor): string | null {
    const { actorMainType: kind } = actor;
    if (!BONES[kind] && !UNSEEN.includes(kind)) console.warn(`biz 未知的角色 skeleton 搜索路径：main type = ${kind}`);
    const bones = BONES[kind]?.(actor);
    return bones ? Skeleton.getSkeletonFullUrl(bones) : null;
  }

  static getPrefabUrl({ visitor }: SBIZActor): string | null {
    const ride = visitor && RIDES[visitor.config.id];
    return ride ? `prefabs/business/visitor/${ride}` : null;
  }
}
