// The invasion: a crowd for each difficulty, which the line-up fights by itself. Who has beaten one may take its reward again.

import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDMonsterInvade } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_MonsterInvade, MonsterInvade } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_BattleFormations, E_ResId, E_TaskType } from '../../shared/enums';
import { BattleFormationsUtils } from '../battle/formation/BattleFormationsUtils';
import { WndBattleFormations } from '../battle/formation/WndBattleFormations';
import { closableUnder, hasTicket, initChallengeCountBox, initFormationBox, onResChange, showMonster } from '../battle/modes/boxes';
import { WndTrans } from '../com/WndTrans';
import { showCost } from '../kit/amounts';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { rows } from '../kit/rows';
import { GuideWeak } from '../new_guide/GuideWeak';
import { guideNode, unname, weakNode } from '../new_guide/guideNodes';
import { WndBattleInvasion } from './WndBattleInvasion';

const { MonsterInvade: TICKET } = E_ResId;
const MONSTER_HEIGHT = 90;

/**
 * A function, not a stored value, so each use reads the player's current record.
 */
const record = (): MonsterInvade => MyServer.sdPlayer.battleMgr.monsterInvade;

export class WndDungeonInvasion extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/dungeon/dungeon_invasion');
  }

  override initPrefabUI(): void {
    const { MonsterInvasion } = E_BattleFormations;
    closableUnder(this, WndBattleInvasion);
    // Runs before the formation box is set up, so the box finds a line-up to show.
    BattleFormationsUtils.setDefFormations(MonsterInvasion);
    initChallengeCountBox(this.need('challenge_count_box'), TICKET);
    initChapterBox(this.need('chapter_box'));
    const edit = (): unknown => WndBattleFormations.open(MonsterInvasion);
    // The heroes are passed as a getter together with the record's event, so the box can read them
    // again after the line-up changes.
    initFormationBox(this.need('hero_formation_box'), () => record().getHeroValues(), edit, MonsterInvade.TOTAL_EVENT_ID);
  }
}

/**
 * Lists all levels and keeps them current: the cells follow the record's total event, are shown
 * again when the ticket amount changes, and the view scrolls on when the level changes.
 */
function initChapterBox(box: SceneNode): void {
  const levels = CDMonsterInvade.dataMap.getValues();
  const on = [MonsterInvade.TOTAL_EVENT_ID];
  const cells = rows(box, 'scroll_view_root', 'chapter_item', () => levels, showLevel, { on, cellDy: 12, paddingTop: 10 });
  onResChange(box, TICKET, () => cells.show());
  const view = NodeUtils.need(box, 'scroll_view_root');
  // level counts beaten levels while the list index starts at 0, so with ids running from 1 the
  // same number points at the next level: after beating 3, index 3 is level 4. With 10 levels all
  // beaten, min(10, 9) stays on the last one.
  const reveal = (): void => ScrollViewUtils.scrollItemInVisible(view, Math.min(record().level, levels.length - 1));
  follow(view, reveal, [MonsterInvade, E_MonsterInvade.LEVEL]);
}

/**
 * The record's level splits the list. With level 3, ids 1 to 3 offer a sweep, id 4 offers the
 * challenge, and ids from 5 on show the lock and no cost.
 */
function showLevel(cell: SceneNode, { id, monster1, monster2, rewardItem, rewardNum }: CDMonsterInvade): void {
  const { level } = record();
  const isNext = id === level + 1;
  const button = NodeUtils.need(cell, isNext ? 'btn_challenge' : 'btn_sweep');
  // Comes before guideNode: clearing names afterwards would take away the one just given.
  unname(cell);
  const told = isNext ? guideNode('monster_invade_start_fight', button) : null;
  // The weak guide points at the next level. When the highest beaten level has no successor in the
  // table, it points at that level's sweep instead, so there is still a button to lead to.
  if (isNext || (id === level && !CDMonsterInvade.getData(id + 1))) weakNode(button, [E_TaskType.MonsterInvadeCount]);
  const go = (): void => {
    GuideWeak.giveUp();
    // Asked once for both branches. Without a ticket neither the battle nor the sweep starts, but
    // the guide is still told of the press.
    const canPay = hasTicket(TICKET);
    // lift comes from the transition and is handed on through the battle window's init to begin.
    if (canPay && isNext) WndTrans.open((lift) => WndBattleInvasion.open(id, lift), '徘徊者入侵');
    else if (canPay) claim('battle/MonsterInvadeSweep', { levelId: id });
    told?.();
  };
  // icon_lock and consume_layout are exact opposites, and at most one of the two buttons is shown;
  // a locked level has neither.
  fill(cell, {
    level: `难度${id}`,
    icon_lock: id > level + 1,
    consume_layout: id <= level + 1,
    btn_challenge: [isNext, go],
    btn_sweep: [id <= level, go],
  });
  showCost(NodeUtils.need(cell, 'consume_layout'), TICKET, 1, 'res_icon', 'need_num');
  // monster2 is preferred; a level where it is 0 shows monster1.
  showMonster(NodeUtils.need(cell, 'monster_spr'), monster2 || monster1, MONSTER_HEIGHT);
  showRewards(NodeUtils.need(cell, 'reward_list'), rewardsOf(rewardItem, rewardNum));
}
