// The battle is lost: how far it went, what it brought all the same, and where strength is to be had.

import { AudioMgr } from '../../../api/audio/AudioMgr';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDEnergyExpend } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { GameReward } from '../../../data/struct';
import type { SBDWorld } from '../../../data/struct_battle';
import type { SceneNode } from '../../../engine';
import { E_BattleType, E_GameFeature, E_JumpType, E_LevelType, E_ResId, E_RewardType, E_TaskType } from '../../../shared/enums';
import { SDReward } from '../../../shared/server_data/SDReward';
import { WndFirstCharge } from '../../activity/first_charge/WndFirstCharge';
import { fill, orHide } from '../../kit/fill';
import { showRewards } from '../../kit/rewards';
import { guideNode } from '../../new_guide/guideNodes';
import { noteLoss } from '../../new_guide/missing';
import { bossBattleFail } from '../../new_guide/progress';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { FeatureUnLockUtils } from '../../utils/FeatureUnLockUtils';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { pages } from '../../utils/pages';
import { BDRecord } from '../data/BDRecord';
import { BattleFightBossResult } from './BattleFightBossResult';
import { ResultWindow } from './ResultWindow';
import { initScoreInfo } from './scores';
import { showEnd } from './showEnd';
import { stageName, trackChapter } from './stageName';

/** Energy that comes back where the table doesn't tell. */
const REFUND = 9;
const { Chapter, Tower, TimeSpaceRelics } = E_BattleType;

/**
 * A feature of 0 means that the way is open to everybody; `goFor` checks the others before it
 * leaves.
 */
const WAYS: readonly (readonly [button: string, to: E_JumpType, feature: E_GameFeature | 0])[] = [
  ['gift_way', E_JumpType.WelfareLimit, 0],
  ['hero_way', E_JumpType.Hero, E_GameFeature.Hero],
  ['weapon_way', E_JumpType.Weapon, E_GameFeature.WeaponFeature],
  ['player_way', E_JumpType.Talent, E_GameFeature.OtherGymFeature],
];

/** Why somebody has lost who still stood. */
function causeOf({ playType: { lightFormation }, gameTime }: SBDWorld): string | null {
  // The text is for a light formation that ran out of time. With an end time of 100 there is none
  // at 99, and at 100 there is one unless the process is done; 3 of 5 circles then read 3/5.
  if (!lightFormation || lightFormation.allDoneProcess || gameTime < lightFormation.endTime) return null;
  return `时间到，只点亮了${lightFormation.completeCount}/${lightFormation.circle.size()}个光阵`;
}

/**
 * Waits for two things that take their own time, the layout and the server's answer.
 * `initPrefabUI` and the answer both call `showAll`, which does its work once both are there. Only
 * campaign battles outside their own mode are reported from here; the others need the layout
 * alone.
 */
export class WndBattleLose extends ResultWindow {
  /**
   * The kills and the time are copied when the window opens, so a late answer doesn't change what
   * the page tells.
   */
  private killNum = 0;
  private playTime = 0;
  /**
   * Stays null unless the answer brought something. The window owns the bag and gives it up in
   * `destroy`.
   */
  private gameReward: GameReward | null = null;
  /**
   * Also set where no answer is needed, so it means that there is nothing left to wait for.
   */
  private netMsgLoaded = false;

  override init(world: SBDWorld, closed: (() => unknown) | null = null, isOwnMode = false): void {
    // Has to come first: `playType` and `destroy` both rely on the held world.
    this.hold(world, 'battle_result_fail', isOwnMode, closed);
    AudioMgr.playEffect('manual_fight_lost');
    // Without its record, the lost battle is not offered again by `askContinueBattle`.
    BDRecord.clearBossBattleRecord(world);
    this.killNum = world.monsterMgr.killMonsterCount;
    this.playTime = world.gameTime;
    this.loadUIPrefab('ui/battle/battle_lose');
    // It counts also for who closes the game here.
    if (this.playType === Chapter) {
      bossBattleFail();
      noteLoss(E_TaskType.PassBossLevel);
    } else if (this.playType === Tower) noteLoss(E_TaskType.ChallengeLevelCount);
    if (MyServer.UnUseServer || isOwnMode || this.playType !== Chapter) {
      this.netMsgLoaded = true;
      return;
    }
    const answer = (_ok: boolean, reply: object | null): void => {
      // After the window has gone nobody would destroy a newly made bag, so none is made.
      if (this.destroyed) return;
      this.takeReward(reply);
      this.netMsgLoaded = true;
      this.showAll();
      trackChapter(world, false);
    };
    BattleFightBossResult.reqFightBossResult(world, answer, false, false);
  }

  private takeReward(reply: object | null): void {
    const bag = GameReward.create();
    SDReward.loadFromNet(bag, reply as Parameters<typeof SDReward.loadFromNet>[1]);
    // An empty bag goes back at once, and `gameReward` keeps its null.
    if (SDReward.isEmpty(bag)) bag.destroy();
    else this.gameReward = bag;
  }

  override initPrefabUI(node: SceneNode): void {
    // Keeps the unfilled layout out of sight while the answer is on its way.
    node.opacity = 0;
    this.showAll();
  }

  /** When both the layout and the server's answer are there. */
  private showAll(): void {
    const { prefabUINode: node, isOwnMode, held, playType } = this;
    if (!node || !this.netMsgLoaded) return;
    showEnd(this, node);
    // A campaign battle is both a stage and refunded, so it shows time, kills and energy. A tower
    // battle is neither, and its facts are hidden as a whole.
    const isStage = !isOwnMode && playType !== undefined && playType !== Tower;
    const isRefunded = playType === TimeSpaceRelics || playType === Chapter;
    // Picks the table row for the energy returned. A missing row and a return of 0 both lead to
    // `REFUND`, that is 9.
    const levelType = playType === TimeSpaceRelics ? E_LevelType.TimeSpaceRelics : E_LevelType.NormalLevel;
    fill(node, {
      chapter_info: stageName(held.world, isOwnMode) ?? undefined,
      cause: orHide(causeOf(held.world)),
      facts: isStage || isRefunded,
      survived: isStage,
      game_play_time: TimerUtils.getTimeDesc(this.playTime, 2),
      kills: isStage,
      res_num: `${this.killNum}`,
      status_info: !isOwnMode,
      time_space_relics_info: isRefunded,
      return_num_word: `${CDEnergyExpend.getData(levelType)?.failReturn || REFUND}`,
    });
    this.leaveByTap('reward_list');
    this.showActor('Rest');
    this.showReward(isStage);
    for (const [button, to, feature] of WAYS) fill(node, { [button]: () => this.goFor(to, feature) });
    // In its own mode the page hides this box, so no scores are filled in.
    if (!isOwnMode) initScoreInfo(held.world, this.need('status_info'));
    guideNode('leave_battle_lose', this.need('new_guide_node'));
  }

  private showReward(isStage: boolean): void {
    const { res } = this.gameReward ?? {};
    // Keys and values are paired by position: ids 3 and 8 with amounts 50 and 2 give 50 of 3 and 2
    // of 8.
    const all = res?.getKeys().map((id, i) => [E_RewardType.Res, id, res.getValues()[i]] as const) ?? [];
    // The energy that comes back is told above.
    const rewards = all.filter(([, id]) => id !== E_ResId.Energy);
    fill(this, { reward_box: isStage && rewards.length > 0 });
    showRewards(this.need('reward_list'), rewards, { scale: 1, dress: (cell, _reward, index) => this.popIn(cell, index) });
  }

  /**
   * A locked feature only brings a hint and the page stays. Otherwise the jump is handed to
   * `leave`, which runs it after this window has closed.
   */
  private goFor(to: E_JumpType, feature: E_GameFeature | 0): void {
    if (feature && !FeatureUnLockUtils.isFeatureUnlock(MyServer.sdPlayer, feature)) {
      FeatureUnLockUtils.showUnlockTipToast(MyServer.sdPlayer, feature);
    } else this.leave(() => JumpPageUtils.storePage(to));
  }

  /**
   * The mansion is opened before `end`, so a jump asked for by `goFor` comes after it and not
   * beneath it.
   */
  protected leaveFor(end: () => void): void {
    pages.mansion.open();
    end();
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    // Asked before the parent's `destroy`, which runs the `closed` callback: that may close the
    // battle window and destroy the parameters from which `playType` is read.
    if (this.playType === Chapter && !ButtonActiveUtils.functionPopShow.get(E_GameFeature.FirstRechargePopup))
      WndFirstCharge.battleLoseOpen();
    this.gameReward?.destroy();
    return super.destroy();
  }
}
