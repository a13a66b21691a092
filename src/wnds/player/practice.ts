// The talents: five attributes around a wheel rise in turn, and in its middle waits the next skill.
import { MathUtils } from '../../api/math/MathUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { MyServer } from '../../data/MyServer';
import { E_TalentMgr, E_TaskMgr, TalentMgr, TaskMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_FundType, E_GameFeature, E_JumpType, E_RedPointType, E_ResId, E_TaskType } from '../../shared/enums';
import { CETalentLevel } from '../../shared/excel_extend/talent';
import { SDActivity } from '../../shared/server_data/SDActivity';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { SDRes } from '../../shared/server_data/SDRes';
import { SDTalent } from '../../shared/server_data/SDTalent';
import { WndActivateTalentSkill } from '../com/WndActivateTalentSkill';
import { showCost } from '../kit/amounts';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { growFigure } from '../kit/growStage';
import { turn } from '../kit/motions';
import { ask, EACH_TAP } from '../kit/requests';
import { GuideMain } from '../new_guide/GuideMain';
import { guideNode, weakNode } from '../new_guide/guideNodes';
import { CommonEffectUtils } from '../utils/CommonEffectUtils';
import { isUnlocked } from '../utils/FeatureUnLockUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameParamUtils } from '../utils/GameParamUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { propertyText } from './amounts';
import { WndPlayerTalentSkill } from './WndPlayerTalentSkill';

/**
 * How many levels before a skill its lights begin to burn; `show` reckons with it.
 */
const LIGHTS = 3;
/** The tip lies below its slot. */
const TIP_DY = -124;
/** From it to the edge of the screen. */
const EDGE_GAP = 12;
/**
 * The two fields that a step of practice can change. Wheel, totals and button all follow this one
 * list, so they redraw for the same changes.
 */
const GROWTH = [TalentMgr, E_TalentMgr.TALENT, E_TalentMgr.ACTIVE_PROCESS_ID] as const;

/**
 * The wheel is made first because the level-up button needs it to tell which talent has risen.
 * Coins follow the player's resources, while the attributes follow the talents.
 */
export function initTalentBox(page: SceneNode): void {
  growFigure(NodeUtils.need(page, 'player_attr_wheel'));
  const wheel = initAttrWheel(page);
  const showCoins = (): void => fill(page, { skill_coin_num: SDRes.getResNum(MyServer.sdPlayer, E_ResId.BreakthroughKey) });
  follow(NodeUtils.need(page, 'skill_coin_box'), showCoins, E_AsyncEvent.PlayerResUpdate);
  follow(NodeUtils.need(page, 'practice_bottom'), () => initTalentAttr(page), GROWTH);
  fill(page, { btn_skills: () => WndPlayerTalentSkill.open() });
  initStrengthenAction(page, wheel);
  showFund(NodeUtils.need(page, 'btn_fund'));
}

function initAttrWheel(page: SceneNode): Wheel {
  const wheel = new Wheel(page);
  // Draws through the wheel each time, so the one object keeps its memory of the last tip across
  // redraws.
  follow(page, () => wheel.show(), GROWTH);
  guideNode('player_level_up_show_skill', NodeUtils.need(page, 'practice_skill'));
  return wheel;
}

function initTalentAttr(page: SceneNode): void {
  // Sums over all levels reached, not the gain of the last step; an attribute without an entry
  // shows 0.
  const totals = SDPlayer.getAttrByTalentLevel(MyServer.sdPlayer);
  for (const id of CETalentLevel.talentIdArr) fill(page, { [`attr_box/${id}/attr_num`]: propertyText(id, totals.get(id) ?? 0) });
}

/**
 * Draws the button and carries out the steps. A tap goes through these stages: price, request,
 * lesson, then either the window of a new skill or a tip on the wheel.
 */
function initStrengthenAction(page: SceneNode, wheel: Wheel): void {
  const button = NodeUtils.need(page, 'btn_level_up');
  const draw = (): void => {
    // No cost means that nothing is left to train: the price is hidden and the word says so.
    // Otherwise the word depends on whether a skill is due or a talent.
    const cost = SDTalent.getCost(MyServer.sdPlayer);
    fill(button, { cost_box: !!cost, level_up_word: cost ? (SDTalent.isSkillDue(MyServer.sdPlayer) ? '激 活' : '修 炼') : '已修满' });
    if (cost) showCost(NodeUtils.need(button, 'cost_box'), cost.itemId[0], cost.itemNum[0]);
  };
  // Resources are followed too, since the price display has to change when the player gains or
  // spends some.
  follow(button, draw, GROWTH, E_AsyncEvent.PlayerResUpdate);
  RedPointUtils.setRedPoint(button, [[E_RedPointType.BreakthroughKeyCanBreakthrough]], E_GameFeature.OtherGymFeature);
  const tellLesson = guideNode('player_level_up_talent', button);
  guideNode('player_level_up_cost', NodeUtils.need(button, 'cost_box'));
  weakNode(button, [E_TaskType.TalentLevelUpCount, E_TaskType.TalentSkillCount], { outside: true });
  // Counts the steps that succeeded since the page was built; the lesson is given the running
  // number.
  let steps = 0;
  // Starts with the skill already active, so the first ordinary step doesn't announce an old one.
  let lastSkill = MyServer.sdPlayer.talentMgr.activeProcessId;
  // Requests may overlap, so the result is compared with `lastSkill` and not with a value taken
  // before the wait. Say it is 4 and two taps are under way: if the first answer makes it 5, the
  // window opens and 5 is stored; the second then finds 5 and shows a tip on the wheel.
  const step = async (): Promise<void> => {
    const { sdPlayer } = MyServer;
    if (!SDTalent.getCost(sdPlayer)) {
      SuspendTip.add('已修炼至最高等级');
      return;
    }
    // A lesson has brought what one step costs.
    if (!(await ask('player/talent/TalentLevelUp', {}, GuideMain.guideState.inGuide ? undefined : EACH_TAP))) return;
    // Reached only after a successful answer, so failed requests are not counted.
    tellLesson(++steps);
    // Only now it is known what this tap has done: others may have been on their way before it.
    const skill = sdPlayer.talentMgr.activeProcessId;
    // The page may have been destroyed during the wait, and the wheel's nodes with it, hence the
    // test. The skill's window is independent of the page and opens either way.
    if (skill !== lastSkill) WndActivateTalentSkill.open(skill);
    else if (page.isValid) wheel.tell(SDTalent.getLastTalent(sdPlayer));
    // Stored after the comparison; storing it earlier would make each skill look old.
    lastSkill = skill;
  };
  fill(button, { '': step });
}

/** The book of practice leaves once all of its rewards were taken. */
function showFund(button: SceneNode): void {
  turn(NodeUtils.need(button, 'light_out'));
  const draw = (): void => {
    // The button goes when the version is under audit or no reward rank is left, that is, at 0 or
    // below. Nothing here switches it on again.
    const isOver = GameParamUtils.isAuditingVersion || SDActivity.getFundRewardRank(MyServer.sdPlayer, E_FundType.Exercise) <= 0;
    if (isOver) button.active = false;
  };
  follow(button, draw, [TaskMgr, E_TaskMgr.FREE_FUND_TASK_REWARD_LOG, E_TaskMgr.FUND_TASK_REWARD_LOG]);
  const open = (): void => {
    // Looked up at the tap, so no redraw is needed when the fund is unlocked.
    if (isUnlocked(E_GameFeature.ExerciseFund)) JumpPageUtils.storePage(E_JumpType.WelfareExerciseFund);
    else SuspendTip.add('修炼手册基金暂未解锁');
  };
  fill(button, { '': open });
}

/**
 * Keeps the ring of talents and its two pop-ups, one for the next skill and one for a talent.
 * Opening either closes the other. `show` draws the state, `tell` moves the talent's tip; both
 * read the player's data afresh.
 */
class Wheel {
  private readonly popSkill: SceneNode;
  private readonly popTips: SceneNode;
  /** Whom the tip was about last. */
  private told = 0;

  constructor(private readonly page: SceneNode) {
    this.popSkill = NodeUtils.need(page, 'pop_skill');
    this.popTips = NodeUtils.need(page, 'pop_tips');
    guideNode('told_talent', this.popTips);
    // A second tap closes the skill again, and the talent's tip is closed in both cases.
    const toggleSkill = (): void => {
      this.popSkill.active = !this.popSkill.active;
      this.popTips.active = false;
    };
    fill(page, { practice_skill: toggleSkill });
  }

  show(): void {
    const player = MyServer.sdPlayer;
    const { talentMgr } = player;
    const skill = SDTalent.getNextSkill(player);
    // Once no skill is left, title and icon keep what they showed last.
    if (skill) {
      fill(this.popSkill, { title: skill.unlockSkill, content: skill.effectShow });
      fill(this.page, { skill_icon: GameIconUtils.getTalentSkillSpr(skill.smallType) });
    }
    for (const [i, light] of NodeUtils.need(this.page, 'skill_level_light').children.entries()) {
      const on = NodeUtils.need(light, 'on');
      // The lights count down to the next skill. If it needs level 12 and the player has 10, then
      // 10 + 3 - 12 = 1 and one light burns; at 11 there are two, at 12 all three. Below level 10
      // none burn, and without a next skill all do.
      const isLit = !skill || i + 1 <= talentMgr.level + LIGHTS - skill.level;
      // Must come before `on.active` is set, as it compares with the old state: a light shakes
      // when it goes on, not at each redraw.
      if (isLit && !on.active) CommonEffectUtils.shake(light);
      on.active = isLit;
    }
    for (const [i, talent] of CETalentLevel.talentIdArr.entries()) {
      const level = talentMgr.getTalent(talent);
      const slot = this.slot(i);
      // Talents rise one after another above the common level. At level 10 with talents 11, 11,
      // 10, 10, 10, the first two are lit and the other three grey.
      const isAhead = level > talentMgr.level;
      fill(slot, { attr_level: `Lv.${level}`, select_light: isAhead, '': () => this.tell(talent) });
      slot.gray = !isAhead;
    }
  }

  /**
   * Slots are counted from 0 in the list of talents but from 1 in the node names.
   */
  private slot(i: number): SceneNode {
    return NodeUtils.need(this.page, `player_attr_wheel/attr_${i + 1}`);
  }

  /** Tells about a talent; asked again, no more. */
  tell(talent: number): void {
    this.popSkill.active = false;
    // A talent at level 0 borrows the row of level 1, so there is something to read before the
    // first step.
    const row = CETalentLevel.talentLevel.get(talent)?.get(Math.max(MyServer.sdPlayer.talentMgr.getTalent(talent), 1));
    if (!row) return;
    const { popTips } = this;
    fill(popTips, { title: row.name, content: row.text });
    // The slot and the tip have different parents, so the slot's place is first turned into the
    // coordinates of the tip's parent.
    const { x, y } = NodeUtils.coverNodePos(this.slot(CETalentLevel.talentIdArr.indexOf(talent)), popTips.parent as SceneNode);
    // The farthest the tip may move from the middle. With a parent 720 wide and a tip of 300 this
    // is 420 / 2 - 12 = 198, so a slot at 250 gets its tip at 198.
    const reach = ((popTips.parent as SceneNode).width - popTips.width) / 2 - EDGE_GAP;
    popTips.x = MathUtils.clamp(x, -reach, reach);
    popTips.y = y + TIP_DY;
    // Another talent always opens the tip; the same one turns it off, or on again if it was closed
    // meanwhile. `told` may change only after this line.
    popTips.active = talent !== this.told || !popTips.active;
    this.told = talent;
  }
}
