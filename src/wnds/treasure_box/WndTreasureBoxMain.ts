// Chests: five kinds, opened all at once. Opening them brings points, and points bring further chests.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { CDChestBasic } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_LuckDrawMgr, LuckDrawMgr } from '../../data/struct';
import { animate, type SceneNode } from '../../engine';
import { SDK_UMeng } from '../../sdk/SDK_UMeng';
import { E_AsyncEvent, E_BuryingType, E_RedPointType, E_ResId, E_TaskType } from '../../shared/enums';
import { CEChestPoint } from '../../shared/excel_extend/shop';
import { SDRes } from '../../shared/server_data/SDRes';
import { swing } from '../kit/claims';
import { fill } from '../kit/fill';
import { follow, onChange } from '../kit/follow';
import { ask, claim } from '../kit/requests';
import { flyTokens } from '../kit/tokens';
import { weakNode } from '../new_guide/guideNodes';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { WndGetRewardChest } from './WndGetRewardChest';

const { Chest1, Chest5 } = E_ResId;
/**
 * Counting and stepping through the kinds rely on the ids from Chest1 to Chest5 following each
 * other without a gap.
 */
const KINDS = Chest5 - Chest1 + 1;
/** Between bar and frame. */
const BAR_MARGIN = 8;
const BAR_SECONDS = 0.618;
const TOKEN = 'images/uis/treasure_box/bx_icon_score';
/** The points wait until the player has had this window before him for so many ticks. */
const TICKS_ON_TOP = 4;

/**
 * Read from the player at each call, so the number is current whenever the window is redrawn.
 */
const held = (chestId: number): number => SDRes.getResNum(MyServer.sdPlayer, chestId);

/**
 * Two parts work side by side. The chests are redrawn by showChest when the choice or the player's
 * resources change. The points are redrawn by showScore, which after the first time waits until
 * the windows opened over this one are gone, so that the player sees the bar move.
 */
export class WndTreasureBoxMain extends PrefabUIWnd {
  override fullScreen = true;
  override wndNeedReload = true;
  /**
   * Holds a chest's id and not a place in a list, in spite of the name.
   */
  private chestIndex: number = Chest1;
  private jump = false;
  /** Points when the window opened, and the price of the reward that was shown last. */
  private firstPoints = 0;
  private shownPrice = 0;

  /** With `jump` the chest stays chosen, even when the player has none of it. */
  override init(chestId: number = Chest1, jump = false): void {
    // The default covers a missing id; the fallback here also turns 0 into the first chest.
    this.chestIndex = chestId || Chest1;
    this.jump = jump;
    this.loadUIPrefab('ui/treasure_box/treasure_box_main');
  }

  override initPrefabUI(): void {
    GameItemUtils.initBg(this.need('roll_bg'), null, 0x6f5aa8, 0x7d68b8);
    const ids = CDChestBasic.dataMap.getKeys();
    // Without a jump the first chest that the player holds is chosen, in the table's order. If he
    // holds none, the choice from init stays.
    if (!this.jump) this.chestIndex = ids.find((id) => held(id) > 0) ?? this.chestIndex;
    // Cells are named by place, counted from 1, so the prefab needs a "bx_" and an "open_spot_"
    // for each row of the table.
    for (const [i, id] of ids.entries()) this.bindCell(this.need(`bx_${i + 1}`), id, i + 1);
    this.click('btn_back', () => this.close());
    this.click('btn_open', () => this.openAll());
    // Adding KINDS keeps the number from going below 0, as % would give a negative result. From
    // Chest1: (0 + 5 - 1) % 5 = 4, which is Chest5.
    this.click('switch_left', () => this.choose(Chest1 + ((this.chestIndex - Chest1 + KINDS - 1) % KINDS)));
    // From Chest5: (4 + 1) % 5 = 0, so it goes round to Chest1.
    this.click('switch_right', () => this.choose(Chest1 + ((this.chestIndex - Chest1 + 1) % KINDS)));
    // Opening chests and claiming rewards change the player's resources, and with them the counts,
    // the button and its text.
    follow(this.need('treasure_box'), () => this.showChest(), E_AsyncEvent.PlayerResUpdate);
    this.initScore();
  }

  private choose(chestId: number): void {
    this.chestIndex = chestId;
    this.showChest();
  }

  // ---- chests ----

  private bindCell(cell: SceneNode, id: number, number: number): void {
    // A tap on the chest already chosen does nothing.
    fill(cell, { icon: GameIconUtils.getChestSpr(id), '': () => id !== this.chestIndex && this.choose(id) });
    RedPointUtils.setRedPoint(cell, [[E_RedPointType.chestCanOpen, id]]);
    // The hand leads to the chest first and then to the button, which has a spot for each kind.
    weakNode(NodeUtils.need(cell, 'spot'), [E_TaskType.UseResCount], { param: id });
    weakNode(this.need(`open_spot_${number}`), [E_TaskType.UseResCount], { param: id });
  }

  private showChest(): void {
    const chestId = this.chestIndex;
    // A chest without a row gets an empty name and empty lines instead of an error.
    const { chestName = '', text = [], textValue = [] } = CDChestBasic.getData(chestId) ?? {};
    const line = (i: number): string => {
      // Chest5 uses its first value in both lines, the others one value for each line. With values
      // 3 and 7 the second line shows 7, but for Chest5 it shows 3. Every "xx" in a line is
      // replaced, and a line without text stays empty.
      const value = textValue[chestId === Chest5 ? 0 : i];
      return text[i] ? `<b>${text[i].replaceAll('xx', `<size=36><color=#ffd24a>${value}</color></size>`)}</b>` : '';
    };
    fill(this, {
      box_icon: GameIconUtils.getChestSpr(chestId),
      box_name: chestName,
      desc_1: line(0),
      desc_2: line(1),
      button_text: held(chestId) > 0 ? '一键开启' : '暂无宝箱',
    });
    // Just the look: openAll checks the count itself and answers a tap with a tip when there is
    // nothing to open.
    this.need('btn_open').gray = held(chestId) <= 0;
    for (const [i, id] of CDChestBasic.dataMap.getKeys().entries()) {
      const isChosen = id === chestId;
      // Of the two spots for a kind one is on at a time: that on the chest while it is not chosen,
      // and that on the button once it is. The guide's hand moves on accordingly.
      fill(this.need(`bx_${i + 1}`), { num: `x${held(id)}`, chosen: isChosen, spot: !isChosen });
      fill(this, { [`open_spot_${i + 1}`]: isChosen });
    }
    // Set again at each redraw, because the one button serves all kinds and its badge must belong
    // to the chosen one.
    RedPointUtils.setRedPoint(this.need('btn_open'), [[E_RedPointType.chestCanOpen, chestId]]);
  }

  private async openAll(): Promise<void> {
    // Chest and count are noted before the request. The player may choose another chest while it
    // is under way, and both the report and the show must still be about the one opened.
    const chestId = this.chestIndex;
    const count = held(chestId);
    if (count <= 0) {
      SuspendTip.add('暂无宝箱，可以通过挂机收益获得宝箱');
      return;
    }
    const reply = await ask('luck_draw/LuckDrawChest', { chestId, count });
    // Without a reply nothing is reported and no show begins.
    if (!reply) return;
    if (SDK_UMeng.inUse) SDK_UMeng.buryingPoint(E_BuryingType.Chest, 'Chest', 'Chest', `Chest_${chestId - Chest1 + 1}`, count);
    WndGetRewardChest.open(reply, chestId);
  }

  // ---- points ----

  private initScore(): void {
    // Must come before showScore, which compares with it and so sets the bar without any movement
    // the first time.
    this.firstPoints = MyServer.sdPlayer.luckDrawMgr.chestIntegral;
    const reward = this.need('score_reward');
    // The icon's grey look, set by showScore, also decides what a tap does: grey gives a tip,
    // otherwise all rewards within reach are claimed at once.
    RedPointUtils.setRedPoint(reward, [[E_RedPointType.chestCanReceivePointReward]]);
    fill(reward, {
      '': () => (reward.gray ? SuspendTip.add('积分不够') : claim('luck_draw/RecvChestIntegralReward', { isAllRecv: true })),
    });
    this.showScore();
    // Registered after the first drawing. Points gained and points used both count, since a claim
    // changes the price of the next reward.
    onChange(reward, () => this.waitToShowScore(), [LuckDrawMgr, E_LuckDrawMgr.CHEST_INTEGRAL, E_LuckDrawMgr.USED_CHEST_INTEGRAL]);
  }

  private waitToShowScore(): void {
    let ticks = 0;
    const box = this.need('score_box');
    // Several changes may come shortly after each other. Clearing first leaves one loop running,
    // and it starts counting from 0.
    ITimer.clearAll(box);
    ITimer.frameLoop(1, box, () => {
      // The ticks must follow each other: a window on top after three of them sets the count back
      // to 0. On the fourth in a row the loop ends and the points are drawn.
      ticks = WndMgr.isInTop(this) ? ticks + 1 : 0;
      if (ticks < TICKS_ON_TOP) return;
      ITimer.clearAll(box);
      this.showScore();
    });
  }

  private showScore(): void {
    const { chestIntegral: points, usedChestIntegral } = MyServer.sdPlayer.luckDrawMgr;
    // Without a row for the points used the price is 1, so the division below still has a divisor.
    const { expendPoint = 1, reward = 0 } = CEChestPoint.getConfigByPoint(usedChestIntegral) ?? {};
    // Capped at 1, so that surplus points do not push the bar out of its frame. At a price of 100,
    // 40 points give 0.4, and 130 give 1 though the text still reads 130/100.
    const share = Math.min(points / expendPoint, 1);
    const icon = this.need('score_reward');
    fill(this, { score: `积分：${points}/${expendPoint}`, score_reward: resIcon(reward) });
    icon.gray = share < 1;
    swing(icon, share >= 1);

    const bar = this.need('score_box/progress');
    // The margin is taken off before the share: a box 308 wide at 0.4 gives a bar of 120.
    const width = (this.need('score_box').width - BAR_MARGIN) * share;
    // Compared before the shown price is overwritten. The same price is taken to mean that points
    // came in, and another that the next reward is now on show.
    const isSameReward = this.shownPrice === expendPoint;
    this.shownPrice = expendPoint;
    // At the number of points from the opening the bar is set at once, with no tokens.
    if (points === this.firstPoints) bar.width = width;
    else {
      // With the price unchanged the bar waits a second while tokens fly from the chest to the
      // score. With a new price it moves right away.
      animate(bar, [isSameReward ? 1 : 0, { to: { width }, in: BAR_SECONDS }]);
      if (isSameReward) flyTokens(this.need('box_icon'), this.need('score_icon'), TOKEN);
    }
  }
}
