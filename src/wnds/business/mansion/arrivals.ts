// Who comes into the mansion because the player has won or may win him: customers that he is owed, and heroes who could join
// him. They come one after the other.
import { IAsync } from '../../../api/event/IAsync';
import { MathUtils } from '../../../api/math/MathUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import { HeroMgr } from '../../../data/struct';
import type { HeroActor, VenueActor } from '../../../data/struct_business';
import {
  E_AsyncEvent,
  E_BIZCustomerCreateFrom,
  E_BIZCustomerSpecialCome,
  E_BIZCustomerType,
  E_HeroConfigId,
  E_TaskType,
  E_UnRecruitCustomerType,
} from '../../../shared/enums';
import { PlotActivateUtils } from '../../utils/PlotActivateUtils';
import { BIZActor } from '../data/BIZActor';
import { BIZCustomer } from '../data/customer/BIZCustomer';
import { BIZHero } from '../data/hero/BIZHero';
import { BIZMansion } from '../data/mansion/BIZMansion';
import { resetRandomMovePathForStrollInFloor1 } from '../data/mansion/strollPath';
import type { BIZBaseLayer } from '../layers/BIZBaseLayer';
import { BIZLayerHero } from '../layers/BIZLayerHero';

/**
 * Lets heroes and owed customers walk in, each kind at its own pace. update has to be called again
 * and again: it compares the frame time with two stamps and tries one hero and one customer at
 * most. A stamp moves only when a candidate has been found, so an idle queue costs no waiting time
 * later. Heroes come from the list of the unrecruited, customers from counts per source and id,
 * which go down as they are admitted.
 */
const { DrawCard, System, XLZ, SmallGame } = E_UnRecruitCustomerType;
const come = E_BIZCustomerSpecialCome;
/**
 * A source that is missing here still brings its customer, only without a special entrance.
 */
const COMES: Partial<Record<number, E_BIZCustomerSpecialCome>> = {
  [DrawCard]: come.Draw,
  [System]: come.Overview,
  [XLZ]: come.XiaoLiZi,
  [SmallGame]: come.SmallGame,
};
const HERO_MS = 618;
const CUSTOMER_MS = 888;

export class Arrivals {
  private lastDrawHeroTime = 0;
  private lastGenCustomerTime = 0;

  constructor(
    private readonly mansion: VenueActor,
    private readonly scene: BIZBaseLayer,
  ) {}

  update(): void {
    const now = ITimer.getFrameTime();
    if (now - this.lastDrawHeroTime >= HERO_MS) this.drawHero(now);
    // Customers also wait for the places of the mansion; heroes do not.
    if (BIZMansion.places && now - this.lastGenCustomerTime >= CUSTOMER_MS) this.genCustomer(now);
  }

  // ---- heroes ----

  private drawHero(now: number): void {
    const { heroMgr } = MyServer.sdPlayer;
    const { venue } = this.mansion;
    // Asked in every frame as long as nobody is to come.
    const ids = heroMgr.getUnRecruitHeroKeys();
    let at = 0;
    // Passes over heroes whom the player already has and those who are already in the venue. If
    // that is all of them, the index ends past the list and id is undefined.
    while (at < ids.length && (heroMgr.getHero(ids[at]) || venue.getConfigHero(ids[at]))) at++;
    const id = ids[at];
    if (!id) return;
    // Set before the actor is created, so a failed creation is tried again after HERO_MS and not
    // in the next frame.
    this.lastDrawHeroTime = now;
    const hasTalked = id !== E_HeroConfigId.LiBai || PlotActivateUtils.isActivateStartPlotLiBai();
    const actor = BIZHero.create(this.mansion, id, true, hasTalked);
    if (actor) this.introduce(actor, hasTalked);
  }

  /**
   * Puts the offer over the hero's head, at once or after a talk, and sees to it that he goes when
   * he is won.
   */
  private introduce(actor: HeroActor, hasTalked: boolean): void {
    const { uniqId, hero } = actor;
    const { id } = hero.config;
    const offer = (): void => {
      BIZLayerHero.addNeedRecruitTip(actor, this.scene);
      if (id !== E_HeroConfigId.LiBai) return;
      MyServer.report('task/StatisticsTaskByClient', { taskType: E_TaskType.HeroChat, value: 1, params: [id] });
    };
    if (hasTalked) offer();
    else
      BIZLayerHero.addNeedTalk(actor, this.scene, () => {
        // The talk may end after the actor has gone or been given to somebody else, or after the
        // hero was won; then there is no offer left to make.
        if (!actor.isSame(uniqId) || !hero.unRecruit) return;
        hero.unRecruit.talkDone = true;
        resetRandomMovePathForStrollInFloor1(actor, hero.unRecruit.rm);
        offer();
      });
    IAsync.on(HeroMgr.EVENT_ID, actor, () => {
      // The event tells of heroes in general, so he stays until this very id is among the player's
      // heroes.
      if (!MyServer.sdPlayer.heroMgr.getHero(id)) return false;
      BIZActor.destroy(actor);
      return true;
    });
  }

  // ---- customers ----

  private genCustomer(now: number): void {
    const owed = MyServer.sdPlayer.business.customerMgr.unRecruitCustomer;
    // Asked in every frame as long as nobody waits.
    let total = 0;
    for (let i = 0; i < owed.size(); i++) {
      const counts = owed.getValues()[i].unRecruitCustomer.getValues();
      for (let j = 0; j < counts.length; j++) total += counts[j];
    }
    if (!total) return;
    // A full house leaves the stamp alone, so the next customer can come as soon as there is room.
    // The message appears once per full spell: its flag is set again only when somebody gets past
    // this check.
    if (BIZCustomer.customerIdMap.size() >= BIZCustomer.venueCustomerMaxCount) {
      if (BIZCustomer.canTipCustomerWaitToCome) IAsync.dispatch(E_AsyncEvent.ReceiveCustomerLimitMessage, `还有${total}位顾客正在来的路上`);
      BIZCustomer.canTipCustomerWaitToCome = false;
      return;
    }
    this.lastGenCustomerTime = now;
    BIZCustomer.canTipCustomerWaitToCome = true;
    // A draw weighted by count. With counts 2 and 3 the total is 5; walking from the back, 0 to 2
    // fall below zero at the second entry, 3 and 4 at the first. An entry with count 0 can't be
    // hit.
    let at = MathUtils.random(0, total - 1);
    for (let i = owed.size() - 1; i >= 0; i--) {
      const counts = owed.getValues()[i].unRecruitCustomer;
      for (let j = counts.size() - 1; j >= 0; j--) {
        const [id, count] = [counts.getKeys()[j], counts.getValues()[j]];
        at -= count;
        if (at >= 0) continue;
        // An id of 0 comes as XiaoHongMao, but the count is lowered under its own key. If nobody
        // could be created, the debt stays and is drawn again later.
        if (this.admit(owed.getKeys()[i], id || E_BIZCustomerType.XiaoHongMao)) counts.put(id, count - 1);
        return;
      }
    }
  }

  private admit(source: E_UnRecruitCustomerType, id: number): boolean {
    const customer = BIZMansion.autoRecruitCustomer(null, E_BIZCustomerCreateFrom.Draw, id);
    if (!customer) return false;
    const special = COMES[source];
    if (special) BIZCustomer.createSpecial(customer, special);
    BIZCustomer.updateCustomerCreateCount(this.mansion.world, source, id);
    return true;
  }
}
