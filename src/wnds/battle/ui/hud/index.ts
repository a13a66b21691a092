/*
 * Gathers the pieces that lie over a battle into one ordered list, so that whoever builds the
 * screen can run them in turn with the battle layer and the hud node. The pieces return nothing to
 * each other; what they share is the world and the hud. The pause button is small enough to be
 * defined here.
 */
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { fill } from '../../../kit/fill';
import { WndBattlePause } from '../WndBattlePause';
import { initActiveSkill } from './activeSkill';
import { initHeroReleaseSkillAuto } from './autoRelease';
import { showChapterBuff } from './chapterBuffs';
import type { HudPart } from './HudPart';
import { initDominatorBox, initLevelUpResBar } from './levelBar';
import { initHeroEnemyKill } from './messages';
import { initPropBuffs } from './propBuffs';
import { showRescue } from './rescue';
import { initSpeed } from './speedButton';
import { initTestInfo } from './testInfo';
import { initPlayProgress, initTimeoutShow } from './timeLabels';

const initPause: HudPart = ({ world }, hud) => {
  // The handler is bound by the name of the node inside the hud, so the name is checked first for
  // layouts without a pause button.
  if (NodeUtils.getChildByName(hud, 'btn_pause_game')) fill(hud, { btn_pause_game: () => WndBattlePause.open(world) });
};

/** What lies over a battle, in the order in which it is set up. Parts that a layout lacks are left out. */
export const hudParts: readonly HudPart[] = [
  initActiveSkill,
  initLevelUpResBar,
  initDominatorBox,
  initPause,
  initSpeed,
  showRescue,
  initTimeoutShow,
  initPlayProgress,
  showChapterBuff,
  initPropBuffs,
  initHeroReleaseSkillAuto,
  initTestInfo,
  initHeroEnemyKill,
];
