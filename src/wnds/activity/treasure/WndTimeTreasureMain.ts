// Hunts for treasures among the stars. The player picks the grand prize himself, and the hunts of all players together bring
// rewards for each.
import { Button } from '../../../api/nodes/button/Button';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { assign } from '../../../api/utils/assign';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDEquipPoint, type CDLuckyDraw } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_LuckDrawInfo, LuckDrawInfo } from '../../../data/struct';
import { animate, random, type SceneNode } from '../../../engine';
import {
  E_AsyncEvent,
  E_CardPoolType,
  E_GamePlayInfo,
  E_LuckDrawCount,
  E_RedPointType,
  E_ResId,
  E_RewardType,
  E_ServerActivityType,
  E_ShopId,
} from '../../../shared/enums';
import { CEEquipBasic } from '../../../shared/excel_extend/equipment';
import { WndComPlayInfo } from '../../com/WndComPlayInfo';
import { WndGetReward } from '../../com/WndGetReward';
import type { DrawResult } from '../../draw_card/DrawCardBase';
import { showDrawCost } from '../../draw_card/drawCost';
import { drawInfo, entriesOf, poolRow } from '../../draw_card/pools';
import { countOf } from '../../draw_card/WndDrawPartyMain';
import { held } from '../../kit/amounts';
import { blink, boxesReached, claimState, showClaim } from '../../kit/claims';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { ask, claim, lookUp } from '../../kit/requests';
import { showRewards } from '../../kit/rewards';
import { countSeason } from '../../kit/season';
import { WndStoreMain } from '../../store/WndStoreMain';
import { resIcon } from '../../utils/GameIconUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { seenMarks } from '../../utils/seenMarks';
import { WndTimeTreasureReward } from './WndTimeTreasureReward';
import { WndTimeTreasureSelect } from './WndTimeTreasureSelect';

/**
 * Runs a treasure hunt: the player picks a grand prize, draws once or ten times, and collects
 * rewards for what all players have drawn together. The pick lives in seenMarks and is read
 * through pickedPrize, so showPicked has to run after each change. A single draw lets a light run
 * over the planets before the reward window opens. The remaining figures are redrawn by follow
 * when their data change, while the common total is fetched by showCount, kept in RedPointUtils
 * and drawn by showCommon.
 */
const POOL = E_CardPoolType.HeroEquip;
const { DRAW_CARD_COUNT, TOTAL_DRAW_COUNT, SERVER_ACHIEVEMENT_REWARD_LOG } = E_LuckDrawInfo;

/** Heights between which the planets float, and the seconds from one to the other. */
const FLOATS: Readonly<Record<string, readonly [up: number, down: number, seconds: number]>> = {
  small_1: [-10, 10, 1.5],
  small_2: [15, 0, 1.2],
  small_3: [15, -5, 1.3],
  small_4: [-25, 0, 1.5],
  small_5: [-5, 0, 1.2],
  small_6: [-20, 0, 1.5],
  big_1: [10, 0, 1.2],
  big_2: [10, -10, 1.5],
  big_3: [15, 0, 1.3],
};

/** The light that runs over the planets before a prize shows. */
const LIGHT_MS = 250;
/**
 * Nine lights of 250 ms each make 2250 ms before the light stops, if nobody taps.
 */
const LIGHTS = 9;
/**
 * How long the mark stays on the prize before the reward opens, also after a tap.
 */
const SHOW_MS = 500;
/** So many hunts before the sure prize the box glows. */
const NEAR = 9;
const BLINK_SECONDS = 1;

/** Places of the common rewards along their bar. */
const FIRST = 65;
/**
 * With 65 for the first, the next places are 195 and 325.
 */
const GAP = 130;
/**
 * Taken off the first stretch, so the bar ends this much short of a reward's place.
 */
const TICK = 3;

/** The first stretch of the bar is shorter than the others. */
export function barWidth(points: readonly number[], count: number): number {
  // Two boxes reached give 62 + 130 = 192, just before the second place at 195. A value below 1
  // fills that share of the first stretch, and 0 gives no bar.
  const reached = boxesReached(points, count);
  return Math.min(reached, 1) * (FIRST - TICK) + Math.max(reached - 1, 0) * GAP;
}

/**
 * The name must be a key of FLOATS, or the destructuring throws. Heights are added to the position
 * at the time of the call, so this should run once for a planet at rest; a second call in
 * mid-flight would shift its path.
 */
function planetMove(planet: SceneNode): void {
  const [first, second, seconds] = FLOATS[planet.name];
  const legs = [first, second].map((height) => ({ to: { y: planet.y + height }, in: seconds }));
  animate(planet, legs, { times: Infinity });
}

/** The grand prize that the player has picked; 0 for none, and for one that this season does not offer. */
function pickedPrize(): number {
  const id = seenMarks.treasurePrize.value;
  // Checks the stored id against the quality this season's pool offers, so a pick left from an
  // earlier season reads as none.
  return CEEquipBasic.quality.get(poolRow(POOL).wishParams[0])?.get(id) ? id : 0;
}

export class WndTimeTreasureMain extends PrefabUIWnd {
  override fullScreen = true;
  private prizes: readonly (readonly [planet: SceneNode, prize: CDLuckyDraw])[] = [];
  /**
   * Set from the request to the reply, and again while the light runs; hunts asked for meanwhile
   * are dropped.
   */
  private isRunning = false;

  override init(): void {
    this.loadUIPrefab('ui/time_treasure/time_treasure_main');
  }

  override initPrefabUI(): void {
    const { TimeTreasureTaskReward } = E_RedPointType;
    const { pityNum } = poolRow(POOL);
    fill(this, {
      btn_back: () => this.close(),
      btn_what: () => WndComPlayInfo.open(E_GamePlayInfo.TimeTreasure),
      btn_add: () => WndStoreMain.open(E_ShopId.CashShop),
      btn_treasure: () => WndTimeTreasureReward.open(),
      btn_select: this.pick,
      lucky_box: () => SuspendTip.add(`幸运值达到${pityNum}后，下次招募必出大奖`),
    });
    // The number of draws comes from the name of the button, here and for the price.
    for (const button of this.need('draw_btn_bar').children) fill(button, { '': () => this.hunt(countOf(button.name)) });
    RedPointUtils.setRedPoint(this.need('btn_treasure'), [[TimeTreasureTaskReward]]);
    countSeason(this, E_ServerActivityType.HeroEquipDraw, {
      text: (ms) => `剩余时间：${TimerUtils.getTimeDesc(ms, 6)}`,
      over: '活动已到期',
    });
    this.showPlanets();
    this.showPicked();
    follow(this.need('res_bar'), () => this.showPurse(), E_AsyncEvent.PlayerResUpdate);
    follow(this.need('lucky_box'), () => this.showLuck(pityNum), [LuckDrawInfo, DRAW_CARD_COUNT]);
    // Hidden until the first total arrives, so that the bar does not show a count that has not
    // been fetched; showCount makes it visible.
    this.need('reward_box').opacity = 0;
    follow(this.need('my_count'), () => this.showCount(), [LuckDrawInfo, TOTAL_DRAW_COUNT]);
    follow(this.need('content'), () => this.showCommon(), [LuckDrawInfo, SERVER_ACHIEVEMENT_REWARD_LOG]);
    // Opening the window puts its mark to rest for today.
    if (!seenMarks.timeTreasure.isResting) seenMarks.timeTreasure.restToday();
  }

  private showPurse(): void {
    const { expendItem } = poolRow(POOL);
    fill(this, {
      diamond: StringUtils.getBigNumberShow(held(E_ResId.Diamond)),
      coupon_icon: resIcon(expendItem),
      coupon_num: StringUtils.getBigNumberShow(held(expendItem)),
    });
    for (const button of this.need('draw_btn_bar').children) showDrawCost(button, expendItem, countOf(button.name));
  }

  // ---- prizes ----

  private showPlanets(): void {
    // Entries with a pityType above 0 get no planet here.
    const common = entriesOf(POOL).filter(({ pityType }) => pityType <= 0);
    // The first big prize goes to big_1, the second to big_2 and so on, so the layout needs at
    // least as many planets of a kind as there are prizes of it.
    const place = (kind: 'big' | 'small', prizes: readonly CDLuckyDraw[]) =>
      prizes.map((prize, i) => [this.need(`${kind}_${i + 1}`), prize] as const);
    const isBig = ({ isBigIcon }: CDLuckyDraw): boolean => isBigIcon > 0;
    this.prizes = [
      ...place('big', common.filter(isBig)),
      ...place(
        'small',
        common.filter((prize) => !isBig(prize)),
      ),
    ];
    // All floating planets go dark first; those without a prize this season stay that way.
    for (const planet of this.need('planet_node').children) if (planet.name in FLOATS) planet.active = false;
    for (const [planet, { rewardType, rewardId, rewardNum }] of this.prizes) {
      planet.active = true;
      GameItemUtils.showRewardTypeItemHideQuality = true;
      GameItemUtils.showWithoutNumber(
        GameItemUtils.setRewardItemDef(NodeUtils.need(planet, 'res_icon'), 0.9),
        rewardId,
        rewardNum,
        rewardType,
      );
      fill(planet, { res_num: `x${rewardNum}` });
      planetMove(planet);
    }
  }

  /**
   * An arrow field, because it is handed over as a bare handler for both the button and the chosen
   * item and still needs its window.
   */
  private readonly pick = (): void => {
    const { wishParams } = poolRow(POOL);
    WndTimeTreasureSelect.open(pickedPrize(), wishParams[0], (id) => {
      // Stored before the redraw, which reads the pick back from the mark.
      seenMarks.treasurePrize.value = id;
      this.showPicked();
    });
  };

  private showPicked(): void {
    const id = pickedPrize();
    // The button and the chosen item take turns: without a pick the button asks for one, with a
    // pick a tap on the item opens the choice again.
    fill(this, { btn_select: !id, select_item: id > 0, pick_word: id ? 'x1' : '请自选大奖' });
    if (id) showRewards(this.need('select_item'), [[E_RewardType.HeroEquipment, id, 1]], { scale: 1, tap: this.pick });
  }

  private showLuck(pityNum: number): void {
    // This is the number of the coming draw. With a pityNum of 80 and 79 draws made, it is 80 and
    // the tag shows; the glow begins at 71.
    const luck = drawInfo(POOL).drawCardCount + 1;
    fill(this, { lucky_num: luck, tag: luck === pityNum });
    blink(this.need('lucky_light'), luck >= pityNum - NEAR, BLINK_SECONDS);
  }

  // ---- hunting ----

  private async hunt(count: number): Promise<void> {
    // Held for the whole hunt, so the result is compared with the prize that was sent, even if the
    // pick changes during the request.
    const wish = pickedPrize();
    if (this.isRunning) return;
    if (!wish) {
      SuspendTip.add('请先选择装备');
      return;
    }
    const drawCountType = count === 1 ? E_LuckDrawCount.OneDraw : E_LuckDrawCount.TenDraw;
    this.isRunning = true;
    const res = await ask('luck_draw/LuckDrawCard', { cardPoolType: POOL, drawCountType, wishIdArr: [wish] });
    // Released before the reply is checked, so a failed request leaves the buttons usable.
    this.isRunning = false;
    if (!res) return;
    const { heroEquipMgr } = MyServer.sdPlayer.heroMgr;
    // The reply lists ids of single pieces of equipment, not of their kind, so each is looked up
    // among the player's own to compare its configId.
    const isWon = res.reward?.heroEquip?.idArr?.some((id) => heroEquipMgr.getHeroEquip(id)?.configId === wish) ?? false;
    // A prize that was won is used up as a pick; the player has to choose again before the next
    // hunt.
    if (isWon) seenMarks.treasurePrize.value = 0;
    // The reward opens even if this window has closed during the request; its own nodes are
    // touched only while it exists.
    const end = (): void => {
      WndGetReward.openIfNetRewardNotEmpty({ isSucc: true, res });
      if (!this.destroyed) this.showPicked();
    };
    // Ten draws, or a closed window, go straight to the reward.
    if (count === 1 && !this.destroyed) this.startOneDrawAnime(this.wonPlanet(res, isWon), end);
    else end();
  }

  private wonPlanet({ reward }: DrawResult, isGrand: boolean): SceneNode | null {
    const [id] = reward?.res?.idArr ?? [];
    // Should several planets carry the same reward id, the last one is taken, and small ones come
    // after big ones. Without a match there is no planet to mark.
    return isGrand ? this.need('final') : (this.prizes.findLast(([, { rewardId }]) => rewardId === id)?.[0] ?? null);
  }

  /** A light jumps from planet to planet and leaves the mark on the one with the prize. A tap shortens it. */
  private startOneDrawAnime(won: SceneNode | null, done: () => void): void {
    const layer = this.need('skip_bg');
    const mark = this.need('draw_end');
    const lights = [this.need('final'), ...this.prizes.map(([planet]) => planet)].map((planet) => NodeUtils.need(planet, 'light'));
    let steps = 0;
    // Lights one planet and darkens the rest; null darkens them all.
    const show = (lit: SceneNode | null): void => {
      for (const light of lights) light.active = light === lit;
    };
    const end = (): void => {
      this.isRunning = layer.active = mark.active = false;
      done();
    };
    const stop = (): void => {
      // Loop and tap handler both go first, so neither another step nor a second tap can schedule
      // the end twice.
      ITimer.clear(layer, step);
      Button.removeDefaultListener(layer);
      show(null);
      // Without a planet the mark stays off, but the pause and the reward still follow.
      if (won) assign(mark, { x: won.x, y: won.y, active: true });
      ITimer.once(SHOW_MS, layer, end);
    };
    const step = (): void => {
      // The counter goes up after the comparison: calls one to nine light a planet, the tenth
      // stops.
      if (steps++ === LIGHTS) stop();
      else show(lights[Math.floor(random() * lights.length)]);
    };
    this.isRunning = true;
    fill(layer, { '': [true, stop] });
    ITimer.loop(LIGHT_MS, layer, step);
    // The first light shows at once instead of after the first interval.
    step();
  }

  // ---- what all players have reached together ----

  private async showCount(): Promise<void> {
    fill(this, { my_count: `我的抽取次数：${drawInfo(POOL).totalDrawCount}` });
    const reply = await lookUp('luck_draw/GetDrawServerAchievement', { cardPoolType: POOL });
    // On failure the total known so far stays, and a reward box that is still hidden remains so.
    if (!reply) return;
    // Stored before the check for a closed window, because the total is kept outside it.
    RedPointUtils.timeTreasureCount = reply.drawCount ?? 0;
    if (this.destroyed) return;
    fill(this, { total_num: RedPointUtils.timeTreasureCount });
    this.need('reward_box').opacity = 255;
    // The new total does not touch the reward log that showCommon follows, so it is called by
    // hand.
    this.showCommon();
  }

  private showCommon(): void {
    const count = RedPointUtils.timeTreasureCount;
    const steps = CDEquipPoint.dataMap.getValues();
    const bar = this.need('progress');
    bar.width = barWidth(
      steps.map(({ point }) => point),
      count,
    );
    bar.active = bar.width > 0;
    copies(this.need('content'), this.need('step'), steps, (cell, { id, point, rewardType, rewardItem, rewardNum }, i) => {
      cell.x = FIRST + GAP * i;
      fill(cell, { num: point });
      // Needs both the common count and the player's own log: at 500 draws a step of 300 is
      // reached, and the log tells whether it has been taken.
      const state = claimState(count >= point, drawInfo(POOL).getServerAchievementRewardLog(id) > 0);
      const take = (): unknown => claim('luck_draw/RecvDrawServerAchievementReward', { cardPoolType: POOL, rewardId: id });
      // Shows the first reward of each step. It claims on a tap while the state is ready.
      showRewards(NodeUtils.need(cell, 'reward_list'), [[rewardType[0], rewardItem[0], rewardNum[0]]], {
        tap: state === 'ready' ? take : undefined,
        dress: (one) => showClaim(one, state, BLINK_SECONDS),
      });
    });
  }
}
