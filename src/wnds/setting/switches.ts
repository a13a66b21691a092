// The switches for music, effects and vibration. They hold for the device, whoever plays on it.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { Loader } from '../../api/io/Loader';
import type { HashMap } from '../../api/struct/HashMap';
import { BDScreen } from '../battle/data/utils/BDScreen';

export interface Switch {
  readonly name: string;
  readonly key: string;
  readonly reason: string;
  /** Why it is silent: ours may be one of several reasons. */
  readonly reasons: () => HashMap<string, boolean>;
  readonly silence?: () => unknown;
  readonly resume?: () => unknown;
}

export const switches: readonly Switch[] = [
  {
    name: 'music',
    key: '__music_toggle_state__everyone__',
    reason: 'WndSettingMain_PLAY_STOP_MUSIC',
    reasons: () => AudioMgr.setStopMusic,
    silence: AudioMgr.wndSetStopMusic,
    resume: AudioMgr.wndSetResumeMusic,
  },
  {
    name: 'music_effect',
    key: '__effect_toggle_state__everyone__',
    reason: 'WndSettingMain_PLAY_STOP_EFFECT',
    reasons: () => AudioMgr.setStopEffect,
    silence: AudioMgr.stopAllEffects,
  },
  {
    name: 'shake',
    key: '__shake_toggle_state__everyone__',
    reason: 'WndSettingMain_PLAY_STOP_SHAKE',
    reasons: () => BDScreen.vibratePauseMap,
  },
];

export const isOn = ({ key }: Switch): boolean => (Loader.getLocalStorage(key) || '1') === '1';

export function turn(one: Switch, on: boolean): void {
  Loader.setLocalStorage(one.key, on ? '1' : '0');
  apply(one);
}

export function apply(one: Switch): void {
  const { reason, reasons, silence, resume } = one;
  if (isOn(one)) {
    reasons().remove(reason);
    resume?.();
  } else {
    reasons().put(reason, true);
    silence?.();
  }
}

/** Before the login's music begins: nothing is playing yet. */
export function loadSwitches(): void {
  for (const { key, reason, reasons } of switches) if (Loader.getLocalStorage(key) === '0') reasons().put(reason, true);
}
