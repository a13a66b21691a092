// The player grows.

import { IAsync } from '../../api/event/IAsync';
import { Wnd } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { E_PlayerInfo, PlayerInfo } from '../../data/struct';
import { sample } from '../../samples';
import { E_BIZVenueType, E_PlayerPropertyId, E_ResId } from '../../shared/enums';
import { CEPlayerExp, CEPlayerLevel } from '../../shared/excel_extend/player';
import { FightingCapacityEffect } from './FightingCapacityEffect';
import { WndFiveAttrIncreased } from './WndFiveAttrIncreased';
import { WndPlayerLevelIncrease } from './WndPlayerLevelIncrease';

/** Lets power rise and earnings fall, again and again. */
class WndChanges extends Wnd {
  override init(): void {
    const { playerInfo, business } = MyServer.sdPlayer;
    // The starting power is set before the effect is initialised and before the first change, so
    // the first rise goes from 12,000 to 13,250 and the next one to 14,500.
    playerInfo.power = 12_000;
    WndMgr.resetGameRunNode(false);
    FightingCapacityEffect.init();
    const change = (): void => {
      playerInfo.power += 1250;
      business.putEarnSpeed(E_ResId.Coin, business.getEarnSpeed(E_ResId.Coin) - 30);
      // Sent after both values are written, so that a listener reading them finds the new power
      // and the new earnings together.
      IAsync.dispatch(PlayerInfo.EVENT_ID, 0, E_PlayerInfo.POWER);
    };
    change();
    ITimer.loop(1200, this, change);
  }

  override destroy(): boolean {
    // The top layer is not part of this window, so it has to be emptied separately. This removes
    // all its children, whoever added them.
    WndMgr.topLayer.clearChildren();
    return super.destroy();
  }
}

sample('growth/power and earnings', () => WndChanges.open());

const raise = (name: string, property: E_PlayerPropertyId, level: number): void =>
  sample(`growth/${name}`, () => {
    // Stores the total experience that the table gives for the level, or 0 if the table lacks the
    // property or the level. It has to be in the player data before the window opens, since the
    // level itself is not passed on.
    MyServer.sdPlayer.property.put(property, CEPlayerExp.levelNeedAllExp.get(property)?.get(level) ?? 0);
    WndFiveAttrIncreased.open(null, property, 1);
  });
raise('courage', E_PlayerPropertyId.Courage, 3);
raise('cleverness with a reward', E_PlayerPropertyId.Iq, 10);

sample('growth/player level', () => {
  const level = 5;
  // The player data is prepared first, because the window is not told the level. The attribute
  // gains are looked up under the level before, here 4 for level 5, and become an empty list if
  // there is no such entry.
  MyServer.sdPlayer.res.put(E_ResId.Experience, CEPlayerLevel.getLevelNeedExp(level) ?? 0);
  MyServer.sdPlayer.business.removeVenue(E_BIZVenueType.Street);
  WndPlayerLevelIncrease.open(1, CEPlayerLevel.addAttrNumMap.get(level - 1)?.getValues() ?? []);
});
