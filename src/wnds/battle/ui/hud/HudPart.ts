import type { SceneNode } from '../../../../engine';
import type { BattleLogicLayer } from '../../layers/BattleLogicLayer';

/** Fills a part of what lies over a battle, as far as the layout has it, and keeps it up to date. */
export type HudPart = (layer: BattleLogicLayer, hud: SceneNode) => void;
