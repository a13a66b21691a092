// What every sample finds: the tables of the sample world, and a player who has come some way.
import { Loader } from '../api/io/Loader';
import { ITimer } from '../api/timer/ITimer';
import { ExcelData } from '../data/ExcelData';
import { CDUnlockFeature } from '../data/excel';
import { MyServer } from '../data/MyServer';
import type { Player } from '../data/struct';
import { platform } from '../engine';
import { CEExcel } from '../shared/excel_extend/CEExcel';
import { SDBusiness } from '../shared/server_data/SDBusiness';
import { SDPlayer } from '../shared/server_data/SDPlayer';
import { GameParamUtils } from '../wnds/utils/GameParamUtils';
import { samples } from './index';
import { letMonthsPass, samplePlayer } from './player';

/** The sample may change the player: each has one of its own. The first one waits for the tables. */
export function openSample(name: string, isLate = false): void {
  ITimer.clearAll(openSample);
  if (!CEExcel.isExtendLoadComplete()) {
    ExcelData.loadData();
    ITimer.frameLoop(1, openSample, () => {
      if (ExcelData.loadedCount === ExcelData.loadMaxCount && CEExcel.init()) openSample(name, isLate);
    });
    return;
  }
  const open = samples.get(name);
  if (!open) {
    console.error(`no sample "${name}"; there are\n${[...samples.keys()].join('\n')}`);
    return;
  }
  MyServer.sdPlayer = samplePlayer(platform.now());
  if (isLate) letMonthsPass(MyServer.sdPlayer, platform.now());
  MyServer.wsClient = null;
  const { guideMgr } = MyServer.sdPlayer;
  reckon(MyServer.sdPlayer);
  for (const feature of CDUnlockFeature.dataMap.getKeys())
    if (!guideMgr.getFeatureUnlockLog(feature)) guideMgr.putFeatureUnlockLog(feature, platform.now());
  GameParamUtils.initData();
  // Cells are made from this layout, which is there when a player has entered the game.
  Loader.loadRes('prefabs/ui/com/item_all', 'prefab', open);
}

/** The figures that the server keeps up to date, so that they agree with those that screens work out. */
function reckon(player: Player): void {
  const income = SDBusiness.getIncomePerMin(player);
  for (const resId of player.business.getEarnSpeedKeys()) player.business.putEarnSpeed(resId, income.get(resId) ?? 0);
  player.playerInfo.power = SDPlayer.getBattleTotalPower(player, 0);
}
