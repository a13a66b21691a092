// The dominators: one for each difficulty. The harm done to him decides the reward, and his fall opens the next one.

import { ISync } from '../../api/event/ISync';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDEnergyBoss, CDItemType } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_EnergyChallenge, EnergyChallenge, EnergyChallengeLog } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_BattleConfig, E_BattleFormations, E_BattleType, E_ResId, E_TaskType } from '../../shared/enums';
import { SDDominator } from '../../shared/server_data/SDDominator';
import { BattleFormationsUtils } from '../battle/formation/BattleFormationsUtils';
import { closableUnder, hasTicket, initChallengeCountBox, initFormationBox, onResChange, showMonster } from '../battle/modes/boxes';
import { launchParam, offerSavedBattle } from '../battle/modes/launch';
import { WndTrans } from '../com/WndTrans';
import { showCost } from '../kit/amounts';
import { countToNext, nextMorning } from '../kit/countDown';
import { fill, orHide } from '../kit/fill';
import { follow } from '../kit/follow';
import { claim } from '../kit/requests';
import { rows } from '../kit/rows';
import { GuideWeak } from '../new_guide/GuideWeak';
import { NEW_GUIDE_CLICK_EVENT } from '../new_guide/guideEvents';
import { guideNode, unname, weakNode } from '../new_guide/guideNodes';
import { WndDominatorBattle } from './WndDominatorBattle';
import { WndDominatorSetHero } from './WndDominatorSetHero';

const { DominatorTest } = E_ResId;
const BOSS_HEIGHT = 130;

const record = (): EnergyChallenge => MyServer.sdPlayer.battleMgr.energyChallenge;
/**
 * A record without a level counts as level 1, so the first dominator is open from the start.
 */
const level = (): number => record().level || 1;
/**
 * On level 3 the dominators 1 to 3 are open and 4 is locked. A missing row is never open, which
 * also refuses a saved battle whose dominator is no longer in the table.
 */
const isOpen = (boss: CDEnergyBoss | null): boolean => !!boss && boss.level <= level();

export class WndDominatorMain extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/dominator/dominator_main');
  }

  override initPrefabUI(): void {
    closableUnder(this, WndDominatorBattle);
    BattleFormationsUtils.setDefFormations(E_BattleFormations.Dominator);
    initChallengeCountBox(this.need('challenge_count_box'), DominatorTest);
    countToNext(this.need('count_down'), nextMorning, (ms) => `${TimerUtils.getTimeDesc(ms, 1)}后恢复次数`);
    initChapterBox(this.need('chapter_box'));
    // A function rather than a value: the box and the edit window read the line-up anew each time,
    // so a change made in between is not lost.
    const lineup = (): readonly number[] => record().getHeroValues();
    const edit = (): unknown => WndDominatorSetHero.open(lineup(), E_BattleFormations.Dominator);
    initFormationBox(this.need('hero_formation_box'), lineup, edit, [EnergyChallenge, E_EnergyChallenge.HERO]);
    // The saved battle is offered with two checks of ours: its dominator must be open, and a
    // ticket must be at hand. The returned flag tells whether the player was asked.
    const isAsked = offerSavedBattle(
      E_BattleType.Dominator,
      (id) => isOpen(CDEnergyBoss.getData(id)),
      (param, lift) => WndDominatorBattle.open(param, lift),
      () => hasTicket(DominatorTest),
    );
    // The lesson that leads into the battle cannot reach its button under the question.
    if (isAsked) ITimer.callLater(this, () => ISync.dispatch(NEW_GUIDE_CLICK_EVENT, 'enter_dominator_battle_pass'));
  }
}

/**
 * The list is redrawn by three things: a change of the challenge record, a change of its log, and
 * a change in the number of tickets. The last is not among the events in on, so it has its own
 * listener.
 */
function initChapterBox(box: SceneNode): void {
  const bosses = CDEnergyBoss.dataMap.getValues();
  const on = [EnergyChallenge.TOTAL_EVENT_ID, EnergyChallengeLog];
  const cells = rows(box, 'scroll_view_root', 'chapter_item', () => bosses, showLevel, { on, cellDy: 12, paddingTop: 10 });
  onResChange(box, DominatorTest, () => cells.show());
  const view = NodeUtils.need(box, 'scroll_view_root');
  // The list counts from 0 and levels from 1: on level 4 it scrolls to item 3. Tied to the level,
  // so that a newly opened dominator comes into view.
  follow(view, () => ScrollViewUtils.scrollItemInVisible(view, level() - 1), [EnergyChallenge, E_EnergyChallenge.LEVEL]);
}

/**
 * Called again at each redraw, so everything is derived afresh from the player's record and
 * nothing is kept in the cell.
 */
function showLevel(cell: SceneNode, boss: CDEnergyBoss): void {
  const big = StringUtils.getBigNumberShow;
  // A dominator that was never fought has no log; both values are then 0, which means no damage
  // and not passed.
  const { damage = 0, passTime = 0 } = record().getChallengePassLog(boss.id) ?? {};
  // A higher one who was only hurt may bring less than the one below.
  const reward = SDDominator.getReward(boss, damage / boss.hp1);
  const button = NodeUtils.need(cell, 'btn_challenge');
  unname(cell);
  // Only the dominator of the player's current level gets the lesson's node. For the others told
  // is null, and the call at the end of challenge() does nothing.
  const told = boss.level === level() ? guideNode('enter_dominator_battle', button) : null;
  if (told) weakNode(button, [E_TaskType.EnergyChallengeCount]);
  const challenge = (): void => {
    // The hand is dismissed before anything else, so it goes away even when there is no ticket for
    // the battle.
    GuideWeak.giveUp();
    if (hasTicket(DominatorTest)) fight(boss);
    told?.();
  };
  // The ticket check comes first; without a ticket no request is sent.
  const sweep = (): unknown => hasTicket(DominatorTest) && claim('battle/energy_challenge/EnergySweep', { levelId: boss.id });
  // The range runs from the health share in the first entry of attHp up to full health. The lower
  // end is rounded up: one tenth of 1005 is 100.5 and shows as 101. Sweeping is allowed after a
  // victory or as soon as the best damage earns a reward, so a dominator need not have fallen.
  fill(cell, {
    level: `难度${boss.level}`,
    range_text: `${big(Math.ceil((boss.hp1 * boss.attHp[0]) / E_BattleConfig.PERCENT_BASE))}~${big(boss.hp1)}`,
    highest_damage: `最高伤害：${big(damage)}`,
    finish_state: passTime > 0,
    icon_lock: !isOpen(boss),
    consume_layout: isOpen(boss),
    btn_challenge: [isOpen(boss), challenge],
    btn_sweep: [passTime > 0 || reward > 0, sweep],
    sweep_gain: orHide(reward > 0 ? `扫荡得${reward}${CDItemType.getData(boss.rewardItem[0])?.name ?? ''}` : null),
  });
  showCost(NodeUtils.need(cell, 'consume_layout'), DominatorTest, 1, 'res_icon', 'need_num');
  showMonster(NodeUtils.need(cell, 'boss_spr'), boss.monster1, BOSS_HEIGHT);
}

/**
 * The row's id goes in twice, as battleConfigId and as configId; WndDominatorResult finds the
 * dominator again through the first.
 */
function fight({ id, chapterId, bossLevel, mapId }: CDEnergyBoss): void {
  const place = { battleConfigId: id, configId: id, chapterId, bossLevel, battleMapId: mapId };
  // The line-up is read when the transition calls back, not at the tap. The lift function is
  // handed on to the battle, which passes it to fight().
  WndTrans.open((lift) => WndDominatorBattle.open(launchParam(record().getHeroValues(), place), lift), '战斗');
}
