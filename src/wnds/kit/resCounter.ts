// Labels that follow an amount of the player's and make a gain visible.
import { IAsync } from '../../api/event/IAsync';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent } from '../../shared/enums';
import { SDRes } from '../../shared/server_data/SDRes';
import { CommonEffectUtils } from '../utils/CommonEffectUtils';
import { showAddEffect } from '../utils/itemEffects';
import { fill } from './fill';

export interface CounterLook {
  text?: (amount: number) => string;
  /** Icons that fly to the label arrive first. */
  delayMs?: number;
  /** Of the "+n" that rises from the label; 0: none does. */
  gainSize?: number;
  gainRise?: number;
  /** It swells with a gain, with any change as long as something is left, or never. */
  shake?: 'gain' | 'change' | 'never';
}

/** A gain is what exceeds the highest amount that the label has shown. */
export function countRes(label: SceneNode, resId: number, look: CounterLook = {}): void {
  const { text = String, delayMs = 0, gainSize = 32, gainRise = 10, shake = 'gain' } = look;
  const held = (): number => SDRes.getResNum(MyServer.sdPlayer, resId);
  let most = held();
  const show = (): void => {
    const now = held();
    const gain = now - most;
    fill(label, { '': text(now) });
    if (gain > 0 && gainSize) showAddEffect(label, resId, gain, gainSize, 0.5, gainRise);
    if (shake === 'change' ? now > 0 : shake === 'gain' && gain > 0) CommonEffectUtils.shake(label);
    most = Math.max(most, now);
  };
  IAsync.on(E_AsyncEvent.PlayerResUpdate, label, (id) => {
    if (id !== resId) return;
    if (delayMs) ITimer.once(delayMs, label, show);
    else show();
  });
  fill(label, { '': text(most) });
}
