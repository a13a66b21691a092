// Tasks, plots, guides, counters, items, and the store of texts that belongs to each player.
import { list, optional, real, text, uint } from '../../../api/net/kinds';
import { record } from '../../../api/net/record';
import { call, claim } from './common';

/**
 * Spread into the game server's table together with the other groups. A key that an earlier group
 * also has would silently replace that group's service, and `guild`, spread later, would replace
 * one from here, so names must differ across groups. `claim` takes the request fields alone, while
 * `call` states the reply as well. `GetStorage` may answer without a `value`, so a reader needs a
 * default, and `SetStorage` takes text, so other data must be turned into text first.
 */
export const other = {
  'task/RecvTaskReward': claim({ taskCategory: uint, taskId: uint, param: optional(uint) }),
  'task/RecvBusinessBookReward': claim({ bookId: uint }),
  'task/RecvFundReward': claim({ rewardId: uint }),
  'task/StatisticsTaskByClient': call({ taskType: uint, value: real, params: optional(list(uint)) }, {}),
  'task/OpenPlot': call({ plotId: uint }, {}),
  'task/RecvPlotReward': claim({ plotId: uint }),
  'task/PhotoTaskByClient': call({ photos: list(record({ deviceId: uint, customerIdArr: list(uint) })) }, {}),
  'guide/BeginnerGuide': call({ guideId: text }, {}),
  'guide/RecvTipsReward': claim({}),
  'guide/RecvFeatureReward': claim({ featureId: uint }),
  'guide/UnlockFeature': call({ featureId: uint }, {}),
  'general_count/BuyCount': call({ resId: uint, buyMethod: uint }, {}),
  'general_count/RecoverCount': call({ resId: uint }, {}),
  'backpack/UseItem': claim({ itemId: uint, itemNum: uint, seq: optional(uint) }),
  'expend_item/UseExpendItem': call({ expendItemId: uint }, {}),
  'ad/PlayAd': call({}, {}),
  'other/GetStorage': call({ key: text }, { value: optional(text) }),
  'other/SetStorage': call({ key: text, value: text }, {}),
  'gm_cmd/GmCmd': claim({ cmd: uint, argArr: list(text) }),
};
