// What the mansion will need is fetched behind the loading bar, by skin and by how far the player is.
import type { Player } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_BIZVenueType, E_GameFeature } from '../../../shared/enums';
import { FeatureUnLockUtils } from '../../utils/FeatureUnLockUtils';
import { loadPrefab, put } from '../scenery/props';
import { FLOOR_HALLS } from './entrance/FloorHall';
import { MansionEffectUtils } from './MansionEffectUtils';
import { MansionSkinBg } from './venue/MansionSkinBg';

const FAR_AWAY = 99_999;

/**
 * Adds to the caller's array in place and returns nothing. Each open-check gets the player handed
 * in, so the list depends on that player's halls and skin.
 */
export function preLoadPrefab(paths: string[], player: Player): void {
  const dir = MansionEffectUtils.getSkinDir(player);
  const isOpen = (hall: E_BIZVenueType): boolean => MansionEffectUtils.isVenueShowOpen(hall, player);
  const skin = (name: string): string => `skin/${dir}/${name}`;
  const addPreload = (isNeeded: boolean, ...names: string[]): void => {
    // Names are tested one by one, so a path that is already in the list, from an earlier call or
    // from the caller, is not added twice. With the skin `def`, `skin('plaza')` ends up as
    // `business/mansion/skin/def/plaza`.
    for (const path of names.map((name) => `business/mansion/${name}`)) if (isNeeded && !paths.includes(path)) paths.push(path);
  };
  addPreload(true, 'vitality', 'accredited_desk', skin('desk_skin'));
  addPreload(dir === 'def', 'chomper_p', skin('pipe'));
  addPreload(isOpen(E_BIZVenueType.FightHall), skin('fighting_hall'), skin('sign_open'), 'piggy_bank_cat', skin('piggy_bank_cat_skin'));
  addPreload(MansionEffectUtils.isPlazaBuilt(player), skin('plaza'));
  for (const { hall, prefab } of FLOOR_HALLS) addPreload(isOpen(hall), prefab);
  addPreload(isOpen(E_BIZVenueType.Bathroom), skin('building_bird'));
  addPreload(FeatureUnLockUtils.isFeatureUnlock(player, E_GameFeature.MiniWorld), skin('monopoly_entrance'));
}

/** An unseen copy of the map goes with its parent; its pictures stay loaded. */
export function loadMansionBg(parent: SceneNode): void {
  // Opacity 0 and the far offset keep the copy out of sight. It is still put into the scene,
  // because `updateBg` looks up its picture nodes and loads the skin's pictures into them.
  loadPrefab('business/venue/mansion', parent, (map) => MansionSkinBg.updateBg(put(parent, map, { opacity: 0, x: FAR_AWAY, y: FAR_AWAY })));
}
