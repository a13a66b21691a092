// The battle is won: what it has brought, and who did how much for it.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { MyImage } from '../../../api/nodes/MyImage';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { CDMonsterInvade } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { GameReward } from '../../../data/struct';
import type { SBDWorld } from '../../../data/struct_battle';
import type { SceneNode } from '../../../engine';
import { E_BattleConfig, E_BattleType, E_Guide_Battle, E_Guide_Main, E_ResId } from '../../../shared/enums';
import { CEBattleSkillUnlock } from '../../../shared/excel_extend/battle';
import { CEBossReward, CEChapterAuto } from '../../../shared/excel_extend/chapter';
import type { GameReply } from '../../../shared/protocols/serviceProto_gameServer';
import { SDReward } from '../../../shared/server_data/SDReward';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { type Reward, rewardsOf, showRewards } from '../../kit/rewards';
import { GuideMain } from '../../new_guide/GuideMain';
import { guideNode } from '../../new_guide/guideNodes';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { ResultWindow } from './ResultWindow';
import { initScoreInfo } from './scores';
import { showEnd } from './showEnd';
import { stageName, trackChapter } from './stageName';

type NetReward = Parameters<typeof SDReward.loadFromNet>[1];
/** Only the relics answer with what a stage has brought. */
type Reply = GameReply<'battle/time_space_relics/TimeSpaceRelicsPassChallengeLevel'>;

/**
 * Item ids from first to last, both ends included, that the guide may point at after a first win.
 */
const BOOKS = { first: 61000, last: 69000 };
const FIRST_TAG = 'images/battle/play_type/light_formation/tag_shoutong';

/**
 * What is shown depends on the mode. An ordinary stage has table rewards, kills and unlocked
 * skills; a tower has only congratulations in their place; a mode of its own takes its rewards
 * from the server's reply or the invasion table, or has none.
 */
export class WndBattleWin extends ResultWindow {
  private chapterId = 0;
  private bossLevel = 0;
  private killNum = 0;
  private showScore = false;
  /**
   * Read twice for the relics: once for the first-pass part and once for the usual reward. It
   * stays null when the opener passes no reply.
   */
  private apiRet: Reply | null = null;

  /** `chapterId` is the difficulty after an invasion. */
  override init(
    chapterId: number,
    bossLevel: number,
    killNum: number,
    world: SBDWorld,
    isOwnMode = false,
    showScore = false,
    closed: (() => unknown) | null = null,
    reply: object | null = null,
  ): void {
    this.hold(world, 'battle_result_win', isOwnMode, closed);
    AudioMgr.playEffect('manual_fight_success');
    this.chapterId = chapterId;
    this.bossLevel = bossLevel;
    this.killNum = killNum;
    this.showScore = showScore;
    this.apiRet = reply;
    this.loadUIPrefab('ui/battle/battle_win');
    trackChapter(world, true);
    // While debugging, the window leaves by itself, so that a run of battles needs no tap.
    if (E_BattleConfig.DebugBattleBug) ITimer.callLater(this, this.leave);
  }

  override initPrefabUI(node: SceneNode): void {
    const { held, isOwnMode, playType } = this;
    const isTower = playType === E_BattleType.Tower;
    showEnd(this, node);
    fill(node, {
      chapter_info: stageName(held.world, isOwnMode, this.chapterId) ?? undefined,
      congratulation: isTower,
      kills: !isOwnMode && !isTower,
      res_num: `${this.killNum}`,
      normal_reward: !isTower,
      status_info: this.showScore,
    });
    this.leaveByTap('scroll_view_root');
    // A tower brings no rewards here, so the list is not even built; its normal_reward block is
    // hidden above.
    if (!isTower) this.showRewards();
    this.showSkills(!isOwnMode && !isTower);
    this.showActor('Cheer');
    if (this.showScore) initScoreInfo(held.world, this.need('status_info'));
  }

  protected leaveFor(end: () => void): void {
    // When the hook is set, it is handed the end together with the outcome. Otherwise the end runs
    // at once, so leaving does not depend on the hook.
    if (JumpPageUtils.enterBattle) JumpPageUtils.enterBattle(end, 'win');
    else end();
  }

  private showRewards(): void {
    const first = this.read(this.apiRet?.firstPassReward);
    // The first-pass rewards stand in front, and dress relies on that. With 2 of them and 3 usual
    // ones, indexes 0 and 1 get the tag and 2 to 4 do not. Changing the order here would tag the
    // wrong cells.
    const all = [...first, ...this.rewards()];
    const isFirstWin =
      this.playType === E_BattleType.Chapter && !GuideMain.isStepDone(E_Guide_Main.Battle, E_Guide_Battle.ChapterBattleFirstWin);
    showRewards(this.need('scroll_view_root'), all, {
      scale: 1,
      dress: (cell, [, id], index) => {
        this.popIn(cell, index);
        // A cell may already carry a tag. It goes first, so that no cell ends up with two and a
        // usual reward shows none.
        cell.child('first_tag')?.destroy();
        if (index < first.length) addTag(cell);
        // From here on it is only about the guide: its marks are for a chapter battle whose
        // first-win step is still open.
        if (!GuideMain.GUIDE_ENABLE || !isFirstWin) return;
        if (id >= BOOKS.first && id <= BOOKS.last) guideNode('show_battle_first_win_book', cell);
        if (id === E_ResId.BusinessBadge) guideNode('show_battle_first_win_badge', cell);
      },
    });
  }

  /** The tables say what a stage brings. The server has given it already. */
  private rewards(): Reward[] {
    const { chapterId, bossLevel, isOwnMode, playType } = this;
    if (!isOwnMode) {
      // Looked up by chapter, then by boss level. A missing chapter or row gives an empty list
      // instead of an error.
      const row = CEBossReward.chapters.get(chapterId)?.get(bossLevel);
      return row ? rewardsOf(row.reward, row.rewardNum) : [];
    }
    // For the relics no table is asked: the reply itself is read as the reward.
    if (playType === E_BattleType.TimeSpaceRelics) return this.read(this.apiRet);
    // Here chapterId is the difficulty, and it picks the invasion row. A missing play type is
    // treated like an invasion; other modes of their own get no row and so an empty list.
    const row = playType === undefined || playType === E_BattleType.Invasion ? CDMonsterInvade.getData(chapterId) : null;
    return row ? rewardsOf(row.rewardItem, row.rewardNum) : [];
  }

  private read(reply: NetReward): Reward[] {
    const bag = GameReward.create();
    // Three lists that run side by side: entry i of each belongs to the same reward. Mind the
    // order: the kinds go first into getRewardIdNumType but last into rewardsOf.
    const [kinds, ids, counts]: number[][] = [[], [], []];
    SDReward.loadFromNet(bag, reply);
    SDReward.getRewardIdNumType(MyServer.sdPlayer, bag, kinds, ids, counts);
    // The bag is only a means of reading the reply. It can go once the lists are filled, because
    // the result is built from them alone.
    bag.destroy();
    return rewardsOf(ids, counts, kinds);
  }

  /** Battle skills that may be offered from now on. */
  private showSkills(isStage: boolean): void {
    // Unlocks are filed under the last small level of a boss level. Outside ordinary stages there
    // is no such level, so the list stays empty and the whole block is hidden.
    const last = isStage ? CEChapterAuto.getBossLevelLastSmallLevel(this.chapterId, this.bossLevel) : null;
    const opened = (last && CEBattleSkillUnlock.unlockMapUI.get(last.id)?.unlockSkill) ?? [];
    fill(this, { unlock_skill: opened.length > 0 });
    copies(this.need('skill_list'), this.need('skill_item'), opened, (cell, id) => {
      fill(cell, { quality_bg: GameIconUtils.getSkillBg(id), icon: GameIconUtils.getSkillIcon(id) });
    });
  }
}

function addTag(cell: SceneNode): void {
  const tag = assign(new MyImage(FIRST_TAG), { name: 'first_tag', anchorX: 0, anchorY: 1 });
  // The tag is anchored at its own upper left corner and set on that of the cell, whose origin is
  // taken to be its middle. For a cell of 120 by 100 that is (-60, 50).
  cell.addChild(tag.pos(-cell.width / 2, cell.height / 2), 9);
  NodeUtils.updateLayout(cell);
}
