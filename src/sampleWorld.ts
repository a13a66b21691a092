// What every sample finds: the tables of the sample world, and a player who has come some way.
import { ExcelData } from './data/ExcelData';
import { MyServer } from './data/MyServer';
import { platform } from './engine';
import { samplePlayer } from './samplePlayer';
import { samples } from './samples';
import { CEExcel } from './shared/excel_extend/CEExcel';
import { GameParamUtils } from './wnds/utils/GameParamUtils';

/** Opens a sample with a player of its own, whom it may change. The tables must be there. */
export function openSample(name: string): void {
  MyServer.sdPlayer = samplePlayer(platform.now());
  GameParamUtils.initData();
  samples.get(name)?.();
}
