// The switch that lets a run go on by itself. It is a privilege, which everybody may try in a few early stages.

import { Loader } from '../../../api/io/Loader';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { MyServer } from '../../../data/MyServer';
import { Player } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { SDBattleLevel } from '../../../shared/server_data/SDBattleLevel';
import { pointWhile } from '../../battle/show/guideHand';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { GameDescUtils } from '../../utils/GameDescUtils';
import { E_VipUnlockFeature, WndPrivilegeUnlockTip } from '../../vip/WndPrivilegeUnlockTip';
import { crossSwords } from '../crossSwords';
import { QuickForwardUIUtils } from '../QuickForwardUIUtils';

/**
 * A function, not a constant, since the player is read at the moment of asking.
 */
const keyOf = (prefix: string): string => prefix + MyServer.sdPlayer.playerId;
const onKey = (): string => keyOf('QUICK_FIGHT_BATTLE_ONE_KEY_');
const trialKey = (): string => GameDescUtils.getLocalStorageKey('QUICK_FIGHT_TRY_BATTLE_ONE_KEY_');
/** The player has found the switch. */
const knownKey = (): string => keyOf('indicate_complete_one_key_forward_');
/**
 * A key that was never written counts as off, just as '0' does.
 */
const isSet = (key: string): boolean => Loader.getLocalStorage(key) === '1';
const { isCanOneKeyForward } = QuickForwardUIUtils;

/**
 * True while the player's stage allows the trial. Without a stage there is no trial.
 */
export function tryStateBattle(): boolean {
  const stage = QuickForwardUIUtils.getChapterConfig(1);
  return !!stage && SDBattleLevel.tryBattleState(MyServer.sdPlayer, stage);
}

/**
 * Keeps the state of the switch in three places that must agree: the field that the run reads, the
 * flag on the panel and the local storage. Changes therefore go through `set`, and those that
 * stand for the player's wish through `choose`.
 */
export class OneKeyForward {
  oneKeySelected = false;
  /**
   * Read once from the storage; from then on `choose` keeps it up to date.
   */
  private isKnown = isSet(knownKey());

  /** The panel is "one_key_bg". */
  constructor(private readonly panel: SceneNode) {
    // Trial and privilege remember their state under different keys, so a switch left on in the
    // trial does not by itself come back on under the privilege.
    const isTrial = tryStateBattle();
    fill(panel, { '': () => this.toggle(), one_key_flag: false, try: isTrial });
    // Must precede the line for the hand: outside the trial `choose` also marks the switch as
    // known, and then no hand is set up.
    if (isTrial ? isSet(trialKey()) : isCanOneKeyForward() && isSet(onKey())) this.choose(true);
    if (isTrial || !this.isKnown) pointWhile(NodeUtils.need(panel, 'btn_one_key'), this.wantsHand, { outside: true, x: -20 });
  }

  private toggle(): void {
    // The trial is asked about again with each tap, because the stage may have changed since the
    // panel was built.
    if (tryStateBattle() || isCanOneKeyForward()) this.choose(!this.oneKeySelected);
    else WndPrivilegeUnlockTip.open(E_VipUnlockFeature.OneClickForward);
  }

  /**
   * In the trial only the trial's key is added, so the switch still counts as unknown when the
   * privilege comes.
   */
  private choose(isOn: boolean): void {
    this.set(isOn);
    if (tryStateBattle()) Loader.setLocalStorage(trialKey(), `${Number(isOn)}`);
    else {
      this.isKnown = true;
      Loader.setLocalStorage(knownKey(), '1');
    }
  }

  /**
   * Also called by the run to switch off after a refused step. It leaves the trial's key and the
   * mark of the found switch alone, as this is no choice of the player.
   */
  set(isOn: boolean): void {
    this.oneKeySelected = isOn;
    fill(this.panel, { one_key_flag: isOn });
    Loader.setLocalStorage(onKey(), `${Number(isOn)}`);
  }

  /**
   * An arrow function in a field, because it is handed over as a bare callback and still needs
   * `this`.
   */
  private readonly wantsHand = (): boolean | null => {
    // Without the privilege the hand is wanted only in the trial, and only while the switch is
    // off.
    if (!isCanOneKeyForward()) return !this.oneKeySelected && tryStateBattle();
    return this.isKnown ? null : !this.oneKeySelected;
  };
}

/** Advertises the privilege that takes on the last mini boss without a tap, too. */
export function initAutoForwardBtn(button: SceneNode): void {
  crossSwords(button);
  fill(button, { '': () => WndPrivilegeUnlockTip.open(E_VipUnlockFeature.ChapterAutoForward) });
  // Whoever holds the privilege needs no advertisement, so the button goes for good.
  follow(button, () => QuickForwardUIUtils.isCanAutoForward() && button.destroy(), Player.TOTAL_EVENT_ID);
}
