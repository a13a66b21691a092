/*
 * Registers samples that open the strategy window at each of its four tabs, as well as the preview
 * and profit windows. The preview sample first changes the player's logs.
 */
import { CDUnlockFeature } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { sample } from '../../samples';
import { E_WndGameStrategy } from '../../shared/enums';
import { CEUnlockFeature } from '../../shared/excel_extend/common';
import { WndFunctionPreview } from '../function/WndFunctionPreview';
import { WndProfitMain } from '../function/WndProfitMain';
import { WndGameStrategy } from './WndGameStrategy';

const { get_way, improve_profit, daily_work, PlayerLevel } = E_WndGameStrategy;
for (const [name, tab] of Object.entries({ resources: get_way, income: improve_profit, work: daily_work, level: PlayerLevel }))
  sample(`strategy/${name}`, () => WndGameStrategy.open(tab));

sample('strategy/preview', () => {
  const { guideMgr } = MyServer.sdPlayer;
  const features = CEUnlockFeature.featurePreview.getValues().map(({ id }) => id);
  // Preview features at positions 0 to 2 keep their logs and those from position 3 on get 0.
  // Features outside the preview have index -1 and are left alone.
  for (const { id } of CDUnlockFeature.dataMap.getValues()) if (features.indexOf(id) > 2) guideMgr.putFeatureUnlockLog(id, 0);
  // A log of 1 makes the first row's present count as taken.
  guideMgr.putFeatureUnlockRewardLog(features[0], 1);
  WndFunctionPreview.open();
});
sample('strategy/profit', () => WndProfitMain.open());
