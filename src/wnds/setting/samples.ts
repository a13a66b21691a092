/*
 * Registers named samples that open the settings windows and the level window. Some first change
 * the player's data in memory to bring about a certain state. That has to happen before the window
 * opens, because it reads the player while it is built.
 */
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDPlayerLevel, CDVenue } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { sample } from '../../samples';
import { E_BIZVenueType, E_ResId } from '../../shared/enums';
import { WndPlayerLevelInfo } from '../player/WndPlayerLevelInfo';
import { WndChangeHead } from './WndChangeHead';
import { WndChangeName } from './WndChangeName';
import { WndGiftCode } from './WndGiftCode';
import { WndSettingMain } from './WndSettingMain';

sample('setting/main', () => WndSettingMain.open());
sample('setting/looks', () => {
  const { settingsMgt } = MyServer.sdPlayer;
  // The frame counts as unlocked a day ago, so one with a limited term has a day of it used up.
  settingsMgt.putAvatarFrameUnlock(3, ITimer.getServerTime() - E_Timer.Day);
  // Unlocked at this moment, these avatars are usable and sorted ahead of the locked ones.
  for (const id of [1003, 1006, 2001]) settingsMgt.putAvatarUnlock(id, ITimer.getServerTime());
  WndChangeHead.open();
});
sample('setting/name', () => WndChangeName.open());
sample('setting/gift code', () => WndGiftCode.open());
sample('setting/level', () => WndPlayerLevelInfo.open());
sample('setting/level before a hall opens', () => {
  const { needPlayerLevel = 2 } = CDVenue.getData(E_BIZVenueType.Street) ?? {};
  // Sets the experience of the level just below the needed one: if level 5 is needed, that of
  // level 4. Without a row it becomes 0.
  MyServer.sdPlayer.putRes(E_ResId.Experience, CDPlayerLevel.getData(needPlayerLevel - 1)?.exp ?? 0);
  WndPlayerLevelInfo.open();
});
sample('setting/last level', () => {
  // Takes the table's last row, so it holds however many levels there are; an empty table gives 0.
  MyServer.sdPlayer.putRes(E_ResId.Experience, CDPlayerLevel.dataMap.getValues().at(-1)?.exp ?? 0);
  WndPlayerLevelInfo.open();
});
