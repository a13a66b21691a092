// What a world shows of itself: the scale of the view, a camera that follows the player, and the borders that it keeps to.
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import type { SBDWorld } from '../../../data/struct_battle';
import { E_BattleConfig, E_BattleMode, E_BDWorldEvent } from '../../../shared/enums';

export function _setViewScale(world: SBDWorld, scale: number): void {
  world.viewSale = scale;
  world.halfViewWidth = WndMgr.sw / (2 * scale);
  world.halfViewHeight = WndMgr.sh / (2 * scale);
}

/** Over so many ms of world time. */
export function startViewScale(world: SBDWorld, scale: number, duration: number): void {
  world.viewScaleStart = world.viewSale;
  world.viewScaleFinal = scale;
  world.viewScaleStartTime = world.gameTime;
  world.viewScaleDuration = duration;
  if (duration <= 0) _setViewScale(world, scale);
  world.dispatch(E_BDWorldEvent.ViewScaleUpdate);
}

/** Each step, also while the scale stays: the screen may have been turned. */
export function updateViewScale(world: SBDWorld): void {
  const { viewScaleStart, viewScaleFinal, viewScaleDuration } = world;
  if (viewScaleDuration <= 0) {
    _setViewScale(world, world.viewSale);
    return;
  }
  const share = (world.gameTime - world.viewScaleStartTime) / viewScaleDuration;
  if (share >= 1) world.viewScaleDuration = 0;
  _setViewScale(world, share >= 1 ? viewScaleFinal : viewScaleStart + (viewScaleFinal - viewScaleStart) * share);
}

export function followPlayer(world: SBDWorld): void {
  const { ctrlPlayer, bossBattle, autoBattle } = world;
  if (!ctrlPlayer || bossBattle?.param.fms.lockScreen) return;
  // In an auto battle the camera waits until the cover is gone.
  if (!bossBattle && !autoBattle?.autoCover.maskDestroyTime) return;
  if (!world.canNotMoveCameraX) world.viewCenterX = ctrlPlayer.x;
  if (!world.canNotMoveCameraY) world.viewCenterY = ctrlPlayer.y;
}

/** A view larger than the border keeps to its left and lower edge. */
export function clampViewInBorder(world: SBDWorld): void {
  if (world.battleMode !== E_BattleMode.Boss) return;
  const { viewBorderWidth, viewBorderHeight, halfViewWidth, halfViewHeight } = world;
  const [x, y] = [atLeast(viewBorderWidth, WndMgr.sw), atLeast(viewBorderHeight, WndMgr.sh)];
  if (viewBorderWidth > 0) world.viewCenterX = within(world.viewCenterX, halfViewWidth, -x, x);
  if (viewBorderHeight > 0) world.viewCenterY = within(world.viewCenterY, halfViewHeight, -y, y + E_BattleConfig.MapTypeUIOffset);
}

/** However small the map is, its border holds a screen. */
const atLeast = (border: number, screen: number): number =>
  Math.max(border, Math.round((screen / 2) * E_BattleConfig.DebugMapMoveMaxScale));

function within(centre: number, half: number, low: number, high: number): number {
  if (centre - half < low) return low + half;
  return centre + half > high ? high - half : centre;
}
