// The weapons and heroes that a battle mode favours for the time being. A tap on one shows it at work.

import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import { CDHeroBase, CDPlayerProperty } from '../../../data/excel';
import { CDHeroRandPro, CDRandPlayerPro } from '../../../data/excel/battle';
import { MyServer } from '../../../data/MyServer';
import type { BattleBuff } from '../../../data/struct/battle';
import { E_BattleFormations, E_BattleType, E_RewardType } from '../../../shared/enums';
import { closable } from '../../kit/closable';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { seenMarks } from '../../utils/seenMarks';
import { modes } from '../formation/BattleFormationsUtils';
import { WndBattleGif } from './WndBattleGif';

/**
 * Shows which weapons and heroes the current bonuses of a mode favour, and marks those the player
 * already uses. When the layout has loaded, the mode's buff is read once and passed to both lists,
 * together with the stored lineup that belongs to the mode. The ids in the buff lead to table rows
 * that hold the actual bonus. Without a buff both lists stay empty.
 */
const { Arena, TimeExtreme, BattleKing } = E_BattleType;
/**
 * Modes that are not listed here fall back to the `Com` lineup.
 */
const LINEUPS: Readonly<Record<number, E_BattleFormations | undefined>> = {
  [Arena]: E_BattleFormations.Arena,
  [TimeExtreme]: E_BattleFormations.TimeExtreme,
  [BattleKing]: E_BattleFormations.BattleKing,
};

/** 1500 → +15% */
const signed = (rate = 0): string => `+${rate / 100}%`;

export class WndBattleBuffShow extends PrefabUIWnd {
  /** The texts name the mode, and how often its bonuses change. */
  override init(type: E_BattleType, [place, cycle]: readonly [place: string, cycle: string]): void {
    // Noted before the layout is loaded, so that the visit counts even if the player leaves at
    // once. Other modes leave this mark alone.
    if (type === Arena) seenMarks.arenaBuff.value = ITimer.getServerTime();
    this.loadUIPrefab('ui/battle/battle_buff_show', () => {
      const buff = MyServer.sdPlayer.battleMgr.getBattleBuff(type);
      closable(this);
      fill(this, { refresh_pos: place, refresh_time: cycle });
      this.showWeapons(buff);
      this.showHeroes(buff, modes[LINEUPS[type] ?? E_BattleFormations.Com]?.stored() ?? []);
    });
  }

  /** Each has a bonus of its own. */
  private showWeapons(buff: BattleBuff | null): void {
    copies(this.need('weapon_list'), this.need('weapon_item'), buff?.getWeaponBuffKeys() ?? [], (cell, id) => {
      // Two steps lead to the bonus: the weapon's id gives the id of a row, and the row gives the
      // property and its rate. A rate of 250 reads +2.5%, and a missing row +0%.
      const bonus = CDRandPlayerPro.getData(buff?.getWeaponAttrBuff(id));
      fill(cell, {
        '': () => WndBattleGif.open(id, 0),
        icon: GameIconUtils.getResIcon(E_RewardType.Weapon, id),
        buff_title: CDPlayerProperty.getData(bonus?.addPlayerPro)?.type ?? '',
        buff_effect: signed(bonus?.addPlayerNum),
        in_use: id === MyServer.sdPlayer.weaponMgr.useWeaponId,
      });
    });
  }

  /** They share one. */
  private showHeroes(buff: BattleBuff | null, lineup: readonly number[]): void {
    // The shared rate stands once beside the list, so the cells below carry none.
    fill(this, { hero_effect: signed(CDHeroRandPro.getData(buff?.heroAttrBuff)?.addHeroNum) });
    copies(this.need('hero_list'), this.need('hero_item'), buff?.getHeroBuffKeys() ?? [], (cell, id) => {
      fill(cell, {
        '': () => WndBattleGif.open(0, id),
        icon: GameIconUtils.getHeroIcon(id),
        name: CDHeroBase.getData(id)?.name,
        in_use: lineup.includes(id),
      });
    });
  }
}
