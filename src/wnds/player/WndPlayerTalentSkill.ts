// The skills of the talents in the order in which they are activated.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDTalentSkill } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_TalentMgr, TalentMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { SDTalent } from '../../shared/server_data/SDTalent';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { rows } from '../kit/rows';
import { GameIconUtils } from '../utils/GameIconUtils';

export class WndPlayerTalentSkill extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/player/player_talent_skill');
  }

  override initPrefabUI(): void {
    closable(this);
    // A function and not a finished list, so the rows can be asked for again when one of the
    // events under `on` arrives.
    const skills = (): CDTalentSkill[] => CDTalentSkill.dataMap.getValues();
    rows(this.need('skill_list_box'), 'scroll_view_root', 'skill_item', skills, showSkill, {
      on: [[TalentMgr, E_TalentMgr.TALENT_SKILL, E_TalentMgr.ACTIVE_PROCESS_ID]],
      cellDy: 10,
    });
  }
}

/**
 * Draws one row. Ids serve as the order of activation: with `activeProcessId` 5, skills 1 to 5
 * show `get` and skill 6 shows `locked_word`. If 6 is the next skill its `tip` stays hidden, while
 * 7 and later show theirs. A skill whose id broke the rising order would be drawn in the wrong
 * state.
 */
function showSkill(cell: SceneNode, { id, unlockSkill, effectShow, smallType }: CDTalentSkill): void {
  const player = MyServer.sdPlayer;
  const isActive = id <= player.talentMgr.activeProcessId;
  fill(cell, {
    skill_name: unlockSkill,
    skill_desc: effectShow,
    skill_icon: GameIconUtils.getTalentSkillSpr(smallType),
    get: isActive,
    locked_word: !isActive,
    tip: !isActive && id !== SDTalent.getNextSkill(player)?.id,
  });
  // `lock` and `mask` are looked up below `skill_spr`, hence the second fill.
  fill(NodeUtils.need(cell, 'skill_spr'), { lock: !isActive, mask: !isActive });
}
