// People who have something to give away, a portion for each tap.
import { AudioMgr } from '../../../../api/audio/AudioMgr';
import { ITimer } from '../../../../api/timer/ITimer';
import { assign } from '../../../../api/utils/assign';
import { MyServer } from '../../../../data/MyServer';
import { type SBIZActor, SBIZActorSpecialReward } from '../../../../data/struct_business';
import { E_ActorCanClickType, E_BIZNpcType, E_BIZWorldEvent, type E_ResId } from '../../../../shared/enums';
import { SDReward } from '../../../../shared/server_data/SDReward';
import { splitByChance } from '../draws';
import { storeFirstTap } from '../firstTaps';

const { ActorSpecialReward } = E_ActorCanClickType;
/** Frame time until the bar over him goes after a tap, and all of it after the last one. */
const BAR_MS = 2000;
const END_MS = 618;

/** The server knows by this whether the player has ever taken a portion. */
export const FIRST_TAP = 'first_show_SpecialCustomer_';

export class BIZSpecialReward {
  /** Splits the amount by chance into portions of at least `least`. */
  static give(actor: SBIZActor, resId: E_ResId, total: number, portions: number, least: number): void {
    const reward = assign(SBIZActorSpecialReward.create(), { resId });
    for (const [i, portion] of splitByChance(total, portions, least).entries()) reward.putReward(i, portion);
    actor.specialReward = reward;
    actor.putCanClick(ActorSpecialReward, 1);
  }

  /** Pays the next portion. False when nothing is left. */
  static click(actor: SBIZActor): boolean {
    const { specialReward: reward, world, npc, customer } = actor;
    if (!reward || reward.completeIndex >= reward.reward.size()) return false;
    if (npc?.config.id === E_BIZNpcType.DiPiXiaoHei) AudioMgr.playEffect('click_di_pi_xiao_hei');
    else if (customer) AudioMgr.playEffect('zhaolan');
    const amount = reward.getReward(reward.completeIndex++);
    SDReward.addResNum(MyServer.sdPlayer.business.income.unConfirm, reward.resId, amount);
    reward.lastClickTime = ITimer.getFrameTime();
    const isLast = reward.completeIndex >= reward.reward.size();
    if (isLast) actor.removeCanClick(ActorSpecialReward);
    if (reward.completeIndex === 1) storeFirstTap(actor, FIRST_TAP);
    world.dispatch(E_BIZWorldEvent.ShowActorSpecialReward, actor, amount);
    world.dispatch(E_BIZWorldEvent.UpdateActorSpecialReward, actor);
    if (isLast) ITimer.once(END_MS, actor, end);
    return true;
  }

  /** One step. */
  static update(actor: SBIZActor): void {
    const { specialReward: reward, world } = actor;
    if (!reward?.lastClickTime || ITimer.getFrameTime() - reward.lastClickTime < BAR_MS) return;
    reward.lastClickTime = 0;
    world.dispatch(E_BIZWorldEvent.UpdateActorSpecialReward, actor);
  }
}

function end(this: SBIZActor): void {
  this.world.dispatch(E_BIZWorldEvent.DelActorSpecialReward, this);
  this.specialReward?.destroy();
  this.specialReward = null;
}
