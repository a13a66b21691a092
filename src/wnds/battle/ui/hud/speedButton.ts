// Twice the speed, for who may. The choice is kept.
import { Loader } from '../../../../api/io/Loader';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../../api/timer/ITimer';
import { MyServer } from '../../../../data/MyServer';
import type { SBDWorld } from '../../../../data/struct_battle';
import type { SceneNode } from '../../../../engine';
import { E_BattleType } from '../../../../shared/enums';
import { fill } from '../../../kit/fill';
import { mayUse } from '../../../vip/conveniences';
import { E_VipUnlockFeature, WndPrivilegeUnlockTip } from '../../../vip/WndPrivilegeUnlockTip';
import { HeldWorld } from '../HeldWorld';
import type { HudPart } from './HudPart';

/**
 * A function, not a constant, so the player id is read when the key is needed.
 */
const key = (): string => `battle_speed_up_${MyServer.sdPlayer.playerId}`;

/** The battle stands still until the player is back from the offer, and from the shop to which it may lead. */
function offer(button: SceneNode, world: SBDWorld): void {
  const wnd = WndMgr.getNodeWnd(button);
  // Held before the offer opens, and released by look below.
  const held = new HeldWorld(world, 'battle_speed_offer');
  WndPrivilegeUnlockTip.open(E_VipUnlockFeature.BattleSpeedUp);
  const look = (): void => {
    // As long as another window lies over the button's own, the battle stays held. If the button
    // has no window, the first look releases it.
    if (wnd && !WndMgr.isInTop(wnd)) return;
    // The loop is cleared together with the release, so release is called once for this hold.
    ITimer.clear(button, look);
    held.release();
  };
  ITimer.frameLoop(1, button, look);
}

/** While a trial holds everybody may. */
export function initBattleSpeedUpBtn(button: SceneNode, world: SBDWorld, isTrial = false): void {
  const isAllowed = (): boolean => isTrial || mayUse('doubleSpeed');
  const set = (isFast: boolean): void => {
    // playSpeed is 0 for normal and 1 for double speed, so it is a switch and not the factor shown
    // on the button.
    world.playSpeed = Number(isFast);
    fill(button, { speed: isFast ? 'x2' : 'x1' });
  };
  const toggle = (): void => {
    // Checked at each tap, so a right bought through the offer works at the next tap. The tap that
    // led to the offer does not change the speed.
    if (!isAllowed()) {
      offer(button, world);
      return;
    }
    set(!world.playSpeed);
    // set has just changed playSpeed, so '1' or '0' is stored, the form that the start below
    // compares with.
    Loader.setLocalStorage(key(), `${world.playSpeed}`);
  };
  fill(button, { '': [true, toggle] });
  // A stored '1' counts only with the right to use it. set does not write to storage, so a player
  // who has lost the right keeps the choice for later.
  set(isAllowed() && Loader.getLocalStorage(key()) === '1');
}

export const initSpeed: HudPart = ({ world }, hud) => {
  const button = NodeUtils.getChildByName(hud, 'btn_speed');
  // Other battle types leave the button without a handler here. No trial is passed, so the
  // player's own right decides.
  if (button && world.bossBattle?.param.playType === E_BattleType.Chapter) initBattleSpeedUpBtn(button, world);
};
