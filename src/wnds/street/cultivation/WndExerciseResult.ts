// What a stroll has brought, and the game or the talk behind it. The owner can have it twice.

import { AudioMgr } from '../../../api/audio/AudioMgr';
import { MathUtils } from '../../../api/math/MathUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDSmallGameId, CDTalkReward } from '../../../data/excel';
import type { SceneNode } from '../../../engine';
import { SDKMain } from '../../../sdk/SDKMain';
import { SystemUtils } from '../../../sdk/SystemUtils';
import { E_PlayAdType, E_ResBuyMethod } from '../../../shared/enums';
import { CEPlayerExp } from '../../../shared/excel_extend/player';
import { SDStreet } from '../../../shared/server_data/SDStreet';
import { WndFiveAttrIncreased } from '../../com/WndFiveAttrIncreased';
import { fill } from '../../kit/fill';
import { ask } from '../../kit/requests';
import { asReceived } from '../../kit/rewards';
import { guideNode } from '../../new_guide/guideNodes';
import { GameIconUtils, resIcon } from '../../utils/GameIconUtils';
import { hasAds } from '../shopWork';
import { attributeName, attributeOf, expOf, lastStroll, nextLevelText, takeParked } from './strolls';

/**
 * Shows what a stroll in a shop brought, and the second gain of a game or talk that came with it,
 * each as a bar running up to the present experience. `initPrefabUI` works out both gains and
 * hands them to `count`, which draws frame by frame and then sets `playComplete`, without which
 * the buttons do nothing. `double` asks the server for the gain once more and replaces the window
 * with a new one whose gains are doubled. `destroy` finally announces the levels reached, unless a
 * doubled window is taking over.
 */
enum E_Kind {
  Stroll = 1,
  Game = 2,
  Talk = 3,
}

/**
 * The taller one is for two blocks, used whenever there is a second gain.
 */
const HEIGHTS = { stroll: 650, more: 900 };
const { AD, Diamond } = E_ResBuyMethod;
const { ExerciseCultivation } = E_PlayAdType;

interface Gain {
  readonly attribute: number;
  readonly gain: number;
  readonly item?: readonly [id: number, count: number];
}

/** Large gains take longer. */
export const barSeconds = (gain: number, perSecond: number): number => MathUtils.clamp(gain / perSecond, 1, 3);

export class WndExerciseResult extends PrefabUIWnd {
  openType = E_Kind.Stroll;
  buildingId = 0;
  addLevel = 0;
  private specialId = 0;
  private sgLevel = 0;
  private selectId = 0;
  private isDouble = false;
  /**
   * The attribute whose new levels are announced at the end: that of the game or talk, or the
   * stroll's when there is no second gain or its attribute is 0.
   */
  private addSpAttrId = 0;
  /**
   * Set by whichever bar ends first, and read at the moment of each tap.
   */
  private playComplete = false;
  /**
   * Tells `destroy` that there is nothing to announce, either because a doubled window follows or
   * because it has already run.
   */
  private clickDouble = false;

  override init(openType: E_Kind, addLevel = 0, specialId = 0, sgLevel = 0, selectId = 0, isDouble = false): void {
    this.openType = openType;
    this.addLevel = addLevel;
    this.specialId = specialId;
    this.sgLevel = sgLevel;
    this.selectId = selectId;
    this.isDouble = isDouble;
    this.loadUIPrefab('ui/street/exercise_result');
  }

  override initPrefabUI(root: SceneNode): void {
    // Taken from the last stroll and not passed to `init`. The attribute and the gain of the first
    // bar come from that same record.
    this.buildingId = lastStroll.buildingId;
    const times = this.isDouble ? 2 : 1;
    const stroll = { attribute: attributeOf(this.buildingId), gain: lastStroll.gain * times };
    const more = this.secondGain(times);
    this.addSpAttrId = more?.attribute || stroll.attribute;
    fill(this, {
      line_block: !!more,
      events_result: !!more,
      double_tips: this.isDouble,
      btn_ad: !this.isDouble && hasAds(),
      btn_extra: !this.isDouble,
      'btn_extra/price': SDStreet.doubleStrollDiamonds,
    });
    root.height = more ? HEIGHTS.more : HEIGHTS.stroll;
    NodeUtils.updateAlignment(root);
    this.count(this.need('develop_result'), stroll, 20, true);
    if (more) this.count(this.need('events_result'), more, 3, false);

    const told = guideNode('building_leave_result_reward', this.need('btn_receive'));
    guideNode(this.openType === E_Kind.Game ? 'building_show_game_reward' : 'building_show_result_reward', this.need('result_box'));
    // Wraps a button's action so that it is dropped while the bars still run. The flag is looked
    // up on each tap, not when the buttons are wired.
    const onceShown = (act: () => unknown) => () => this.playComplete && act();
    fill(this, {
      btn_receive: onceShown(() => {
        this.close();
        told();
      }),
      btn_ad: onceShown(() =>
        SystemUtils.playAd(ExerciseCultivation, async () => {
          // The event is sent only when the ad has been played and the server has granted the
          // doubling.
          if (await this.double(AD)) SDKMain.buryingAd(ExerciseCultivation, 'AD_double', '', '点击闲逛获得双倍收益');
        }),
      ),
      btn_extra: onceShown(() => this.double(Diamond)),
    });
  }

  /** Of the game or the talk. A game is played once, whatever its stroll brings. */
  private secondGain(times: number): Gain | null {
    const { openType, specialId, sgLevel, selectId } = this;
    if (openType === E_Kind.Game) {
      // `sgLevel` is the index into the gains. With no row for the game, or no entry at that
      // index, the gain is 0, but it is still an object, so the second block is shown.
      const { add5dType = 0, add5dNum = [] } = CDSmallGameId.getData(specialId) ?? {};
      return { attribute: add5dType, gain: add5dNum[sgLevel] ?? 0 };
    }
    const row = openType === E_Kind.Talk ? CDTalkReward.getData(specialId) : null;
    // A plain stroll ends here, and so does a talk without a table row: no second block and the
    // lower window.
    if (!row) return null;
    // Option 1 takes the first set of columns, and any other `selectId` takes the second.
    const [attribute, gain, items, counts] =
      selectId === 1
        ? [row.reward15d, row.reward15dNum, row.reward1Item, row.reward1ItemNum]
        : [row.reward25d, row.reward25dNum, row.reward2Item, row.reward2ItemNum];
    // Only the first item of the row is shown. Its count is doubled along with the attribute gain.
    const [[, id, count]] = asReceived(items, counts);
    return { attribute, gain: gain * times, item: [id, count * times] };
  }

  /** Runs the bar from what the owner had up to what he has. */
  private count(block: SceneNode, { attribute, gain, item }: Gain, perSecond: number, hasSound: boolean): void {
    const exp = expOf(attribute);
    // The player's data already holds the gain, so the start is found by going back. With 130 now
    // and a gain of 40 the bar starts at 90.
    const before = exp - gain;
    const first = CEPlayerExp.getConfig(attribute, before)?.level ?? 0;
    // Experience in total for a level, not from the level before; a level without an entry counts
    // as 0.
    const needed = (level: number): number => CEPlayerExp.levelNeedAllExp.get(attribute)?.get(level) ?? 0;
    const left = nextLevelText(attribute);
    fill(block, {
      attr_icon: GameIconUtils.getPlayerAttrUrl(attribute),
      left_tips: left ? [`<color=#84664a>${left}</color>`, true] : null,
      pop_tip: false,
    });
    const box = NodeUtils.need(block, 'add_box');
    const start = ITimer.getFrameTime();
    // Starting as already heard is what keeps the second bar silent, so two level-ups do not sound
    // at once.
    let isHeard = !hasSound;
    const draw = (): void => {
      // A gain of 40 at 20 per second takes 2 seconds, so after half a second the share is 0.25
      // and the value 90 + 10 = 100. The duration is at least 1 second, so a gain of 0 does not
      // divide by zero. The share stops at 1 and the bar ends exactly on the present value.
      const share = Math.min((ITimer.getFrameTime() - start) / E_Timer.Second / barSeconds(gain, perSecond), 1);
      const value = Math.floor(before + gain * share);
      const now = CEPlayerExp.getConfig(attribute, value);
      const next = CEPlayerExp.getNextConfig(attribute, value);
      const low = needed(now?.level ?? 0);
      // The place between this level's threshold and the next: with 100 and 200, an amount of 150
      // gives 0.5. At the highest level there is no next row and the bar is full.
      const shareOf = (amount: number): number => (next ? MathUtils.clamp((amount - low) / (needed(next.level) - low)) : 1);
      // While the level is still the first one, a second bar marks where the player started. Once
      // a level is passed that mark would lie outside the bar, so it is hidden.
      const isSame = now?.level === first;
      const filled = shareOf(value);
      fill(block, {
        progress_down: filled,
        progress_up: isSame ? [shareOf(before), true] : false,
        attr_info: `${attributeName(attribute)} Lv${now?.level ?? 0}`,
        attr_desc: now?.name ?? '',
      });
      // Plays once, at the first change of level, even if the bar passes several. Reaching the
      // highest level by itself does not play it, as there is no next one.
      if (!isSame && next && !isHeard) {
        isHeard = true;
        AudioMgr.playEffect('five_attr_increase');
      }
      if (share < 1) return;
      // The loop is cleared with the same node and function it was started with. Otherwise the
      // final step would run again each frame.
      ITimer.clear(box, draw);
      this.playComplete = true;
      // Puts the bubble at the end of the bar, measured from the middle: filled to 0.75 at a width
      // of 400 it stands at 0.25 * 400 = 100.
      NodeUtils.need(box, 'pop_tip').x = (filled - 0.5) * NodeUtils.need(box, 'progress_box').width;
      const hasItem = !!item?.[0];
      fill(block, { pop_tip: true, add_num: `+${gain}`, res_box: hasItem });
      if (hasItem) fill(block, { res_icon: resIcon(item[0]), res_num: `+${StringUtils.getBigNumberShow(item[1])}` });
    };
    ITimer.frameLoop(1, box, draw);
    // Draws the first state at once, so the prefab's own values are not seen until the loop's
    // first turn.
    draw();
  }

  /** The doubled result takes this one's place and tells of all levels at the end. */
  private async double(method: E_ResBuyMethod): Promise<boolean> {
    const reply = await ask('business/building/PlayerCultivationByOther', { buildingId: this.buildingId, method });
    // The window may be gone by the time the reply comes. Nothing is opened then, but the caller
    // still learns whether the doubling was granted.
    if (!reply || this.destroyed) return !!reply;
    // Must be set before `close`, because `destroy` reads it to keep silent about the levels.
    this.clickDouble = true;
    const { openType, addLevel, specialId, sgLevel, selectId } = this;
    this.close();
    // Levels add up: 1 from the stroll and 1 from the doubling open the new window with 2. The
    // last argument doubles the shown gains and hides both doubling buttons, so there is no third
    // time.
    WndExerciseResult.open(openType, (reply.addLevel ?? 0) + addLevel, specialId, sgLevel, selectId, true);
    return true;
  }

  override destroy(): boolean {
    // Both values are read before anything is torn down, and the flag is then set, so a second
    // `destroy` counts 0 levels.
    const { clickDouble, addSpAttrId } = this;
    const done = super.destroy();
    this.clickDouble = true;
    // `takeParked` is called only by the window that will make the announcement. A window being
    // doubled, or one without an attribute, leaves the parked levels alone.
    const levels = clickDouble || !addSpAttrId ? 0 : this.addLevel + takeParked(addSpAttrId);
    if (levels > 0) WndFiveAttrIncreased.open(null, addSpAttrId, levels);
    return done;
  }
}
