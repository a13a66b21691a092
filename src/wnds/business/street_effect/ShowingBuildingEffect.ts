// Animations that belong to the houses of two shops. The street waits for them.
import type { SceneNode } from '../../../engine';
import { E_BIZStreetBuilding } from '../../../shared/enums';
import type { BIZBaseLayer } from '../layers/BIZBaseLayer';
import { addAni, type Placing } from '../scenery/props';

/**
 * Each entry is in the order of addAni's parameters after the parent, because it is spread
 * straight into that call.
 */
const EFFECTS: Partial<Record<number, readonly [group: string, frameMs: number, placing: Placing]>> = {
  [E_BIZStreetBuilding.ArcadeHall]: ['building/arcade_anime', 200, { x: -50, y: 190 }],
  [E_BIZStreetBuilding.Barbecue]: ['building/shao_kao', 120, { x: -35, y: 105, scale: 0.5 }],
};

export class ShowingBuildingEffect {
  static updateEffect(buildingId: number, house: SceneNode, layer: BIZBaseLayer): void {
    const effect = EFFECTS[buildingId];
    if (!effect) return;
    // Counted up before the loading starts and down in done, so the two must stay paired;
    // otherwise the layer's count never returns to its former value.
    layer.unLoadedResCount++;
    addAni(house, ...effect, { done: () => layer.unLoadedResCount-- });
  }
}
