// What the next level of a shop asks for and brings, and how long the shop still works on it.

import { AudioMgr } from '../../api/audio/AudioMgr';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDBlockBuilding, type CDBlockBuildingLevel, CDCustomerLabel } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Building, CustomerType } from '../../data/struct';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { E_AsyncEvent, E_ResId } from '../../shared/enums';
import { CECustomerLevel } from '../../shared/excel_extend/customer';
import { CEStreetBuilding } from '../../shared/excel_extend/street';
import type { GameReply } from '../../shared/protocols/serviceProto_gameServer';
import { SDRes } from '../../shared/server_data/SDRes';
import { needsOfShopLevel } from '../../shared/server_data/terms';
import { showNeed } from '../kit/amounts';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { countDown, stopCountDown } from '../kit/countDown';
import { fill } from '../kit/fill';
import { fitPanel } from '../kit/fitPanel';
import { follow } from '../kit/follow';
import { turn } from '../kit/motions';
import { ask } from '../kit/requests';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { levelGains, showGains } from './levelGains';
import { WndStreetUpgradeSuccess } from './WndStreetUpgradeSuccess';

/** Below the last row. */
const FOOT = 40;
/**
 * Besides being drawn, this path marks the condition about coins: levelUp compares icons to leave
 * it to the server.
 */
const COIN = 'images/common/icon/coin';

/**
 * One line of what the next level asks for. draw shows held against needed, and levelUp looks for
 * the first one where held is too small.
 */
interface Condition {
  readonly icon: string;
  readonly text: string;
  readonly held: number;
  readonly needed: number;
  /** Told to who lacks it. */
  readonly advice?: string;
}

/**
 * The shop is in one of three states, told by levelUpTime and the server's clock: not begun, busy,
 * or ready to be completed. draw derives them anew each time, so data from the server and the end
 * of the countdown both lead through it. The one button starts the work or completes it.
 */
export class WndStreetBuildingUpgrade extends PrefabUIWnd {
  private buildingId = 0;

  override init(buildingId: number): void {
    this.buildingId = buildingId;
    this.loadUIPrefab('ui/street/build_inside/street_building_upgrade');
  }

  override initPrefabUI(): void {
    closable(this);
    fill(this, {
      building_spr: GameIconUtils.getBuildingSpr(this.buildingId),
      title_name: CDBlockBuilding.getData(this.buildingId)?.name ?? '',
    });
    // Decided at the tap and not when the window is built, since the work may begin or end while
    // it is open. During the work draw hides the button, so a start time here means that the time
    // is over.
    this.click('btn_upgrade', () => (this.building?.levelUpTime ? this.complete() : this.levelUp()));
    // The conditions depend on coins, customers and the shop itself, so a change of any of them
    // draws the window again.
    follow(this.need('main_box'), () => this.draw(), Building, CustomerType, E_AsyncEvent.PlayerResUpdate);
    turn(this.need('rays'));
    fitPanel(this.need('main_box'), this.need('sheet'), FOOT);
  }

  private get building(): Building | null {
    return MyServer.sdPlayer.business.streetMgr.getBuilding(this.buildingId);
  }

  /** The top level has nothing behind it: there both are the same. */
  private get levels(): [now: CDBlockBuildingLevel | null, next: CDBlockBuildingLevel | null] {
    const levels = CEStreetBuilding.streetBuilding.get(this.buildingId);
    const now = levels?.get(this.building?.level ?? 0) ?? null;
    // With levels 1 to 10, level 4 gives rows 4 and 5, and level 10 gives row 10 twice. draw
    // recognises the top by the two being the same object, so a copy must not be returned here.
    return [now, levels?.get((now?.level ?? 0) + 1) ?? now];
  }

  private draw(): void {
    const [now, next] = this.levels;
    // Without a row for the present level there is nothing to compare, and the window keeps what
    // it shows.
    if (!now || !next) return;
    const begun = this.building?.levelUpTime ?? 0;
    // A start of 0 means not begun and stays 0. Otherwise the end lies unlockTime seconds after
    // it: a level that takes 600 is ready ten minutes after the start.
    const end = begun && begun + next.unlockTime * E_Timer.Second;
    // Measured by the server's time, since the start comes from there and the clock of the device
    // may differ.
    const isBusy = end > ITimer.getServerTime();
    const isTop = now === next;
    showGains(
      this,
      levelGains(now, next).filter((gain) => gain.pre !== gain.next),
    );
    copies(this.need('condition_list'), this.need('condition'), this.conditions(next), (row, { icon, text, held, needed }) => {
      fill(row, { icon, text });
      showNeed(NodeUtils.need(row, 'num'), held, needed);
    });
    const state = this.need('state');
    // Conditions are shown before the start and no longer after it. Once the time is over but not
    // confirmed, begun is still set and isBusy is false, so the button comes back with the text
    // for completing.
    fill(this, {
      rays: isTop,
      attr_title: isTop ? '当前效果' : '升级效果',
      condition_box: !isTop && !begun,
      duration: `耗时 ${TimerUtils.getTimeDesc(next.unlockTime * E_Timer.Second, 1)}`,
      btn_upgrade: !isTop && !isBusy,
      'btn_upgrade/text': begun ? '完 成' : '升 级',
      state: ['已达到最大等级', isTop || isBusy],
    });
    const text = (ms: number): string => `升级中 ${TimerUtils.getTimeDesc(ms, 1)}`;
    // When the countdown ends, draw runs again and finds the shop no longer busy, which brings the
    // button. In the other states an older countdown must stop, or it would go on writing over the
    // text.
    if (isBusy) countDown(state, end, { text, done: () => this.draw() });
    else stopCountDown(state);
  }

  /**
   * Used for drawing and for the check before the start, so both go by the same numbers. Without
   * needs for this level the list is empty.
   */
  private conditions({ needCoin }: CDBlockBuildingLevel): Condition[] {
    const { sdPlayer } = MyServer;
    const needs = needsOfShopLevel(sdPlayer, this.buildingId);
    if (!needs) return [];
    const { visitors, regulars } = needs;
    // The names of closeness are the same for customers of all stars.
    const closeness = CECustomerLevel.qualityLevelMap.get(1)?.get(regulars.closeness)?.qualityDesc ?? '';
    // visitors and regulars bring held and needed with them through the spread. A condition that
    // needs 0 is dropped. The order matters, because levelUp names the first one that is lacking.
    return [
      { icon: COIN, text: '金币', held: SDRes.getResNum(sdPlayer, E_ResId.Coin), needed: needCoin },
      { icon: resIcon(E_ResId.RecruitCustomer), text: '累计顾客', ...visitors },
      {
        icon: GameIconUtils.getCustomerTag(regulars.label),
        text: `${closeness}的${CDCustomerLabel.getData(regulars.label)?.text ?? ''}顾客`,
        advice: '，去给他们送礼物吧',
        ...regulars,
      },
    ].filter(({ needed }) => needed > 0);
  }

  private async levelUp(): Promise<void> {
    const [, next] = this.levels;
    // What coins are missing the server says, with a way to get them.
    const lacking = next && this.conditions(next).find(({ icon, held, needed }) => held < needed && icon !== COIN);
    // Only one shortage is told at a time, with the advice behind it if there is any. No request
    // is sent then.
    if (lacking) SuspendTip.add(`${lacking.text}不足${lacking.advice ?? ''}`);
    else if (await ask('business/building/BuildingLevelUp', { buildingId: this.buildingId })) {
      SuspendTip.add('开始升级');
      this.close();
    }
  }

  private async complete(): Promise<void> {
    const { buildingId } = this;
    // The callback runs only after the server has agreed, so on a failure this window stays open.
    // It is closed before the one about the success opens.
    await WndStreetBuildingUpgrade.reqBuildingLevelUpComplete(buildingId, () => {
      this.close();
      WndStreetUpgradeSuccess.open(buildingId);
    });
  }

  /** When the time for the next level is over. */
  static async reqBuildingLevelUpComplete(
    buildingId: number,
    done: (reply: GameReply<'business/building/BuildingLevelUpComplete'>) => unknown,
  ): Promise<void> {
    // Static and without use of a window, so it can be called with just an id. On a failed request
    // neither the sound nor the callback follows.
    const reply = await ask('business/building/BuildingLevelUpComplete', { buildingId });
    if (!reply) return;
    AudioMgr.playEffect('build_complete');
    done(reply);
    if (!SDK_Brisal.inUse) return;
    // The level is read after the reply. Shops without a name in the table are reported by their
    // id.
    SDK_Brisal.track('StreetBuilding', {
      streetbuilding_id: buildingId,
      streetbuilding_name: CDBlockBuilding.getData(buildingId)?.name ?? `街区建筑${buildingId}`,
      streetbuilding_level: MyServer.sdPlayer.business.streetMgr.getBuilding(buildingId)?.level ?? 2,
    });
  }
}
