// Where the hand that explains quests leads from the screens of the business: back to the mansion, or to the coins on the floor.
import { CDDeviceLevel } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { SceneNode } from '../../engine';
import { E_ResId, E_TaskType } from '../../shared/enums';
import { SDRes } from '../../shared/server_data/SDRes';
import { earningsHooks } from '../new_guide/earnings';
import { GuideWeak } from '../new_guide/GuideWeak';
import { wayToMansion, weakNode } from '../new_guide/guideNodes';
import { JumpPageUtils } from '../utils/JumpPageUtils';

/** They are done in the mansion, without a button there that the hand would know of. */
const AT_HOME = [E_TaskType.RecruitVisitor, E_TaskType.HeroChat];

export function initBackBtnWeakGuide(back: SceneNode): void {
  wayToMansion(back);
  weakNode(back, AT_HOME);
}

/** The player can't pay for the device that he is led to, and coins lie in the hall that he is in. */
export function guideToPickUpCoin(): boolean {
  const { quest } = GuideWeak;
  if (quest?.questType !== E_TaskType.UnlockDevice) return false;
  if (SDRes.getResNum(MyServer.sdPlayer, E_ResId.Coin) >= (CDDeviceLevel.getData(quest.param[0])?.unlockCoin ?? 0)) return false;
  return JumpPageUtils.curVenue > 0 && earningsHooks.coinsOnFloor(JumpPageUtils.curVenue) > 0;
}
