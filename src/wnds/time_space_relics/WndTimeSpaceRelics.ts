// The time-space relics: each difficulty is beaten once by hand, and can be left to the heroes from then on.

import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDTimeSpaceBasic } from '../../data/excel';
import { E_TimeSpaceRelics, E_VipMgr, TimeSpaceRelics, TimeSpaceRelicsChangeLog, VipMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_BattleFormations, E_BattleType, E_ResId } from '../../shared/enums';
import { BattleFormationsUtils } from '../battle/formation/BattleFormationsUtils';
import { closableUnder, initChallengeCountBox, initFormationBox, onResChange } from '../battle/modes/boxes';
import { offerSavedBattle } from '../battle/modes/launch';
import { WndDominatorSetHero } from '../dominator/WndDominatorSetHero';
import { follow, type Source } from '../kit/follow';
import { rows } from '../kit/rows';
import { guideNode } from '../new_guide/guideNodes';
import { showRelic } from './relicCell';
import { TimeSpaceRelicsUtils } from './TimeSpaceRelicsUtils';
import { hasEnergy, WndTimeSpaceRelicsAutoFight } from './WndTimeSpaceRelicsAutoFight';
import { WndTimeSpaceRelicsBattle } from './WndTimeSpaceRelicsBattle';

const FIRST_SHOWN = 5;
/** The one to beat next and two more. */
const SHOWN_AHEAD = 3;
const LOWER_WITHOUT_TIP = 50;
const LEAVE = 'to_leave_time_space_relics';

export class WndTimeSpaceRelics extends PrefabUIWnd {
  /**
   * Does nothing until the prefab is ready, so destroy can call it even when the window goes
   * before that.
   */
  private toldLeave = (): void => {};

  override init(): void {
    this.loadUIPrefab('ui/time_space_relics/time_space_relics');
  }

  override initPrefabUI(root: SceneNode): void {
    const { TimeSpaceRelics: kind } = E_BattleFormations;
    // The height is noted before the tip can move the root. Each later change starts from this
    // value, so the shifts don't add up.
    const { y } = root;
    closableUnder(this, WndTimeSpaceRelicsBattle);
    BattleFormationsUtils.setDefFormations(kind);
    // Without the tip the window moves down to use its room: a height of 0 becomes -50, and 0
    // again should the tip return.
    WndTimeSpaceRelicsAutoFight.initVipSkipTip(root, (isShown) => {
      root.y = isShown ? y : y - LOWER_WITHOUT_TIP;
    });
    initChallengeCountBox(this.need('challenge_count_box'), E_ResId.Energy);
    initChapterBox(this.need('chapter_box'));
    // A function and not a list, so both the box and the window for choosing heroes get the lineup
    // as it is when they ask.
    const lineup = (): readonly number[] => TimeSpaceRelicsUtils.record.getHeroValues();
    initFormationBox(
      this.need('hero_formation_box'),
      lineup,
      () => WndDominatorSetHero.open(lineup(), kind),
      TimeSpaceRelics.TOTAL_EVENT_ID,
    );
    const rowOf = (id: number): CDTimeSpaceBasic | null => CDTimeSpaceBasic.getData(id);
    // A saved fight is only of use while its difficulty is the one right after the highest beaten.
    // Taking it up costs one round, hence the 1 for hasEnergy.
    offerSavedBattle(
      E_BattleType.TimeSpaceRelics,
      (id) => rowOf(id)?.level === TimeSpaceRelicsUtils.record.level + 1,
      (param, lift) => WndTimeSpaceRelicsBattle.open(param, lift),
      (id) => hasEnergy(rowOf(id) as CDTimeSpaceBasic, 1),
    );
    this.toldLeave = guideNode(LEAVE, this.need('close_tip'));
  }

  override destroy(): boolean {
    // A second call ends here, so the guide node is taken back only once.
    if (this.destroyed) return false;
    this.toldLeave();
    return super.destroy();
  }
}

function initChapterBox(box: SceneNode): void {
  const beaten = (): number => TimeSpaceRelicsUtils.record.level;
  // With nothing beaten this shows 5 rows, with 4 beaten it shows 7. Past the end of the table
  // slice just gives what there is.
  const shown = (): CDTimeSpaceBasic[] => CDTimeSpaceBasic.dataMap.getValues().slice(0, Math.max(FIRST_SHOWN, beaten() + SHOWN_AHEAD));
  // The level adds rows, the logs change the state of an automatic fight, and the VIP change
  // matters because a privilege can skip the waiting.
  const on: Source[] = [TimeSpaceRelics.TOTAL_EVENT_ID, TimeSpaceRelicsChangeLog, [VipMgr, E_VipMgr.VIP]];
  const cells = rows(box, 'scroll_view_root', 'chapter_item', shown, showRelic, { on, cellDy: 15, paddingTop: 10 });
  // Energy is not among the sources above, so a change of it has to redraw the cells separately.
  onResChange(box, E_ResId.Energy, () => cells.show());
  const view = NodeUtils.need(box, 'scroll_view_root');
  // Rows count from 0 and levels from 1, so the number of beaten levels is the index of the next
  // one: with 4 beaten, index 4 is level 5. When all are beaten the last row is taken instead.
  const reveal = (): void => ScrollViewUtils.scrollItemInVisible(view, Math.min(beaten(), shown().length - 1));
  // Follows the level alone, so that other changes don't scroll the list away under the player. It
  // comes after rows, which makes the cells to scroll to.
  follow(view, reveal, [TimeSpaceRelics, E_TimeSpaceRelics.LEVEL]);
}
