// What sets the special guests apart. The functions keep the modules free to import each other.
import type { NpcActor } from '../../../../data/struct_business';
import { E_BIZNpcType, type E_GameFeature } from '../../../../shared/enums';
import { BIZNpcAml } from './BIZNpcAml';
import { BIZNpcDiPiXiaoHei } from './BIZNpcDiPiXiaoHei';
import { BIZNpcHCZ } from './BIZNpcHCZ';
import { BIZNpcJianMeiXiaoLiZi } from './BIZNpcJianMeiXiaoLiZi';

export interface NpcKind {
  /** Brings him; 0 for who always comes. */
  readonly feature: E_GameFeature | 0;
  /** Makes the part of his kind. */
  init(actor: NpcActor): void;
  /** One step, until he leaves. */
  update(actor: NpcActor): void;
  /** The player has tapped him often enough. */
  complete(actor: NpcActor): void;
  /**
   * Only for those who come along the mansion, after so many visitors: where he walks to, the height of his band around the
   * middle, and what he does there. The others stand in a line.
   */
  readonly walk?: { readonly isToMiddle: boolean; readonly band: number; readonly mark: string; arrive(actor: NpcActor): void };
}

export const npcKinds: Partial<Record<number, () => NpcKind>> = {
  [E_BIZNpcType.HeiChangZhiNcJiaoGuan]: () => BIZNpcHCZ,
  [E_BIZNpcType.DiPiXiaoHei]: () => BIZNpcDiPiXiaoHei,
  [E_BIZNpcType.ShanYaoAiMeiLi]: () => BIZNpcAml,
  [E_BIZNpcType.JianMeiXiaoLiZi]: () => BIZNpcJianMeiXiaoLiZi,
};
