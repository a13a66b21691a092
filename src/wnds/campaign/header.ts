// What all screens of the campaign show: where the player stands, his energy, and the looks of the button that leads to a fight.

import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../api/timer/ITimer';
import { CDChapterShowConfig, CDGeneralCount } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Chapter } from '../../data/struct';
import type { MotionStep, SceneNode } from '../../engine';
import { animate } from '../../engine';
import { E_AsyncEvent, E_BattleType, E_LevelType, E_ResId } from '../../shared/enums';
import { CEChapterAuto } from '../../shared/excel_extend/chapter';
import { BDRecord } from '../battle/data/BDRecord';
import { WndBattle } from '../battle/ui/WndBattle';
import { WndBuyResDialog } from '../com/WndBuyResDialog';
import { WndTrans } from '../com/WndTrans';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask } from '../kit/requests';
import { GameIconUtils } from '../utils/GameIconUtils';
import { pages } from '../utils/pages';
import { E_StageKind, QuickForwardUIUtils } from './QuickForwardUIUtils';

const NO_PLANET = 'images/dynamic_icon/chapter/def_icon';
/** By E_StageKind. */
const KINDS = ['ZD_icon_unBoss', 'icon_jingying', 'ZD_icon_boss'];

/** Fills "top_bg". */
export function initTop(top: SceneNode): void {
  const draw = (): void => {
    const { chapterId, bossLevel } = MyServer.sdPlayer.chapter;
    const chapter = CDChapterShowConfig.getData(chapterId);
    const kind = QuickForwardUIUtils.nextKind(E_StageKind.Normal);
    const hasWonAll = QuickForwardUIUtils.hasWonAll();
    fill(top, {
      auto_level_word: hasWonAll ? '已全部通关' : `第${bossLevel}关`,
      icon_won: hasWonAll,
      ...Object.fromEntries(KINDS.map((name, i) => [name, !hasWonAll && i === kind])),
      'chapter_icon/icon': chapter ? GameIconUtils.getPlanetSpr(chapterId) : NO_PLANET,
      chapter_label: chapter?.name || '神秘',
    });
  };
  follow(top, draw, Chapter.TOTAL_EVENT_ID);
  fill(top, { chapter_icon: () => pages.chapterSelect.open() });
}

/** Fills "energy_bg". */
export function initResBuy(box: SceneNode): void {
  const limit = CDGeneralCount.getData(E_ResId.Energy)?.maxLimit ?? 0;
  follow(box, () => fill(box, { energy_show: `${MyServer.sdPlayer.getRes(E_ResId.Energy)}/${limit}` }), E_AsyncEvent.PlayerResUpdate);
  fill(box, { btn_add_energy: () => WndBuyResDialog.open(E_ResId.Energy) });
}

// ---- "fight_boss_btn" ----

const BECKON_MS = 1500;
/** Of the boss's sign and of the elite's: what flashes, what beats twice, and what beats once. */
const BECKONING = [
  ['btn_boss5', 'btn_boss2', 'btn_boss4'],
  ['btn_light', 'btn_qiangdi', 'btn_qiangdi2'],
];

const beat = (seconds: number): MotionStep[] => [
  { to: { scale: 1.1 }, in: seconds },
  { to: { scale: 1 }, in: seconds },
];

/** Calls for a tap again and again, unless it is grey. */
export function beckon(button: SceneNode): void {
  const signs = BECKONING.map((names) => names.map((name) => NodeUtils.need(button, name)));
  ITimer.loop(BECKON_MS, button, () => {
    for (const [light, quick, slow] of signs) {
      if (button.gray || !light.activeInHierarchy) continue;
      animate(light, [{ to: { opacity: 255 }, in: 0.1 }, { to: { opacity: 0, scale: 1.3 }, in: 0.8 }, { set: { scale: 1 } }]);
      animate(quick, beat(0.25), { times: 2 });
      animate(slow, beat(0.5));
    }
  });
}

/** The campaign's first boss says nothing of energy yet. */
export function showFightKind(button: SceneNode, isBoss: boolean): void {
  const showsCost = isBoss && QuickForwardUIUtils.getChapterConfig(1) !== CEChapterAuto.firstBossChapter;
  const cost = `x${QuickForwardUIUtils.energyCost(E_LevelType.NormalLevel)}`;
  fill(button, { fight_boss_icon: isBoss, fight_jy_icon: !isBoss, energy_cost_tip: showsCost, energy_cost_show: cost });
  NodeUtils.need(button, 'text').y = showsCost ? 20 : 4;
}

/** Holds a battle of the campaign while the boss is fought in another one. */
export const GOTO_BOSS = 'auto_fight_goto_boss_battle';

/** Pays with energy and begins the fight behind a curtain. Tells whether it has come to that. */
export async function payAndFightBoss(caption: string): Promise<boolean> {
  const isPaid = !!(await ask('battle/energy/UseEnergy', { levelType: E_LevelType.NormalLevel }));
  if (isPaid) {
    // Whatever was saved, the fight begins anew.
    BDRecord.clearBossBattleRecord(E_BattleType.Chapter);
    WndTrans.open((lift) => WndBattle.open(null, lift), caption);
  }
  return isPaid;
}
