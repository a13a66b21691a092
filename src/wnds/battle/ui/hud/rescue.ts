// Whom the player frees with this level.
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { E_BattleType, E_RewardType } from '../../../../shared/enums';
import { CEChapterPassReward } from '../../../../shared/excel_extend/chapter';
import { fill } from '../../../kit/fill';
import { GameIconUtils } from '../../../utils/GameIconUtils';
import { ShowActorUtils } from '../../layers/ShowActorUtils';
import { withPrefab } from '../../show/pins';
import type { HudPart } from './HudPart';

/**
 * Seconds of quiet between two calls for help.
 */
const REST_S = 10;

export const showRescue: HudPart = (layer, hud) => {
  const { playType, chapterId, bossLevel } = layer.world.bossBattle?.param ?? {};
  if (playType !== E_BattleType.Chapter || !chapterId || !bossLevel) return;
  // Two parallel lists: the reward at a position belongs to the type at the same position. A
  // chapter or level without an entry gives empty lists.
  const { rewardType = [], reward = [] } = CEChapterPassReward.chapters.get(chapterId)?.get(bossLevel) ?? {};
  // If no reward frees a customer, indexOf gives -1, reward[-1] is undefined, and the next line
  // ends the set-up.
  const customer = reward[rewardType.indexOf(E_RewardType.UnlockCustomer)];
  if (!customer) return;
  withPrefab(layer, 'battle/play_type/rescue_customer', null, (badge) => {
    // Loading may outlast the hud, and a badge without a parent has to be destroyed by hand.
    if (!hud.isValid) {
      badge.destroy();
      return;
    }
    hud.addChild(badge, 1);
    NodeUtils.updateAlignment(badge);
    fill(badge, { customer_icon: GameIconUtils.getCustomerImgUrl(customer) });
    // One round takes 11.5 seconds: 0.5 to grow from nothing, 1 to stand, then hidden for 10. The
    // first step restores opacity and scale, without which the second round would stay invisible.
    const call = [{ set: { opacity: 255, scale: 0 } }, { to: { scale: 1 }, in: 0.5 }, 1, { set: { opacity: 0 } }, REST_S];
    ShowActorUtils.animate(layer, NodeUtils.need(badge, 'pop_help'), call, Infinity);
  });
};
