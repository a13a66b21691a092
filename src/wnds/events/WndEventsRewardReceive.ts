// How a case has ended, and what the customer gives for it. Who wants the best reward all the same can pay for it.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDConstant, CDEventBase, CDHeroBase, CDLableId } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { E_BIZEventResult, E_ConstantParam } from '../../shared/enums';
import { SDEvent } from '../../shared/server_data/SDEvent';
import { WndGetRewardIntimate } from '../customer/WndGetRewardIntimate';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill, orHide } from '../kit/fill';
import { claim } from '../kit/requests';
import { showRewards } from '../kit/rewards';
import { GameIconUtils } from '../utils/GameIconUtils';
import { rewardsFor } from './cases';

const { CLevel, BLevel, ALevel, SLevel } = E_BIZEventResult;
/**
 * The number in each text is how many heroes met the wish: 0 for C, 1 for B and 2 for A. SLevel is
 * left out on purpose of the lookup, which then falls back to PERFECT.
 */
const VERDICTS: Readonly<Record<number, string>> = {
  [CLevel]: '<color=#512811><color=#e9653c>0</c>个格斗家满足了顾客的需求，结果不太好。</color>',
  [BLevel]: '<color=#512811>有<color=#e9653c>1</c>个格斗家满足了顾客的需求，还可以更好。</color>',
  [ALevel]: '<color=#512811>有<color=#e9653c>2</c>个格斗家满足了顾客的需求，干得不错！</color>',
};
/**
 * Taken off the main box's height when there is no offer to show.
 */
const OFFER_HEIGHT = 290;
const PERFECT = '<color=#512811>完美满足了顾客的需求，拿到了满分！</color>';

/**
 * Shows the outcome from the case as it stands in the record, then lets the player take the reward
 * as it is or with the paid improvement. Both ways run through take(), which closes the window
 * only after the server has agreed.
 */
export class WndEventsRewardReceive extends PrefabUIWnd {
  private eventsIndex = 0;
  private customerId = 0;

  override init(index: number, customerId: number): void {
    this.eventsIndex = index;
    this.customerId = customerId;
    AudioMgr.playEffect('reward');
    this.loadUIPrefab('ui/events/events_reward_receive');
  }

  override initPrefabUI(): void {
    closable(this);
    const { sdPlayer } = MyServer;
    const event = sdPlayer.eventMgr.getEvent(this.eventsIndex);
    const row = CDEventBase.getData(event?.eventId ?? 0);
    // Without the case or its row nothing is filled in, but closable() has already run, so the
    // window can be left.
    if (!event || !row) return;
    const { dealResultLevel: result } = event;
    // Empty seats are stored as 0 and would otherwise be looked up as heroes.
    const sent = event.getDeployNormalHeroValues().filter((id) => id > 0);
    const label = CDLableId.getData(row.needLabel)?.label ?? '';
    const nameOf = (id: number): string => CDHeroBase.getData(id)?.name ?? '';
    const fitting = SDEvent.getFitLabelHero(sdPlayer, row.id, sent).map((id) => `<color=#577bd0>${nameOf(id)}</c>`);
    const hint = `<color=#84664a>（拥有<color=#e9653c>${label}</c>特质的格斗家有${fitting.join('，')}）</color>`;
    // This relies on SLevel being the highest value of the results.
    const hasOffer = result < SLevel;
    fill(this, {
      rank_spr: GameIconUtils.getEventHandleRank(result),
      player_spr: GameIconUtils.getCustomerImgUrl(this.customerId),
      rank_desc: VERDICTS[result] ?? PERFECT,
      tips: orHide(fitting.length ? hint : null),
      line_block: hasOffer,
      events_up_reward_box: hasOffer,
      consume_num: CDConstant.getData(E_ConstantParam.EventSExpend)?.param ?? 0,
      // The two buttons differ only in the flag that goes to the server.
      btn_receive: () => this.take(false),
      btn_extra: () => this.take(true),
    });
    // Labels that these heroes have shown for the first time.
    const revealed = sent.filter(
      (id) =>
        label &&
        CDHeroBase.getData(id)?.agentLabel.includes(row.needLabel) &&
        !sdPlayer.heroMgr.getHero(id)?.heroAgent.getTag(row.needLabel),
    );
    // A hero gets a line if the label is in his base data but not yet marked in his own record. A
    // case without a label gives no lines.
    copies(this.need('label_list'), this.need('label_text'), revealed, (line, id) =>
      fill(line, { '': `<b><color=#512811><color=#577bd0>${nameOf(id)}</c>的<color=#e9653c>${label}</c>标签已经可以显示了！</color></b>` }),
    );
    showRewards(this.need('events_reward_layout'), rewardsFor(row, result));
    // The best rewards stand beside the real ones, so the player can compare before paying.
    if (hasOffer) showRewards(this.need('events_reward_layout_up'), rewardsFor(row, SLevel));
    else this.need('main_box').height -= OFFER_HEIGHT;
    // Comes after the height may have changed, so the layout follows the new size.
    NodeUtils.updateAlignment(this.need('main_box'));
  }

  private async take(isAd: boolean): Promise<void> {
    const { eventsIndex, customerId } = this;
    const { eventMgr, business } = MyServer.sdPlayer;
    // Read before the claim, because afterwards the place may no longer hold this case, and the id
    // is still needed for the tracking.
    const eventId = eventMgr.getEvent(eventsIndex)?.eventId ?? 0;
    const reply = await claim('event/RecvEventReward', { siteNum: eventsIndex, isAd });
    // After a failed claim the window stays open, and the reward can be tried again.
    if (!reply) return;
    const known = business.customerMgr.getTypeInfo(customerId);
    // Opens only for a customer in the player's records and only if the favour has grown.
    if (known && reply.addFavorability) WndGetRewardIntimate.open(customerId, reply.addFavorability, known.favorability);
    const { eventName = '', grade = 0 } = CDEventBase.getData(eventId) ?? {};
    // Without a name in the table the id stands in: case 1042 is reported as 万事屋1042, and a
    // missing row gives grade 0.
    if (SDK_Brisal.inUse)
      SDK_Brisal.track('Event', { event_config_id: eventId, event_name: eventName || `万事屋${eventId}`, event_grade: grade });
    this.close();
  }
}
