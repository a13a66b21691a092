// What lies over the automatic battle.

import { ISync } from '../../api/event/ISync';
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { StringUtils } from '../../api/utils/StringUtils';
import type { CDChapterAuto } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Chapter, E_HeroMgr, HeroMgr, HeroTeam, Player } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { SDK_UMeng } from '../../sdk/SDK_UMeng';
import { E_BuryingType, E_GameFeature, E_LevelType, E_RedPointType, E_ResId, E_TaskType } from '../../shared/enums';
import { WndBattleFormations } from '../battle/formation/WndBattleFormations';
import { WndBattle } from '../battle/ui/WndBattle';
import { WndPassBossReward } from '../battle/ui/WndPassBossReward';
import { WndBuyResDialog } from '../com/WndBuyResDialog';
import { WndTrans } from '../com/WndTrans';
import type { Entry } from '../hud/entry';
import { addEntry } from '../hud/entry';
import { showFigure } from '../kit/figure';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { GuideWeak } from '../new_guide/GuideWeak';
import { NEW_GUIDE_CONTENT_EVENT } from '../new_guide/guideEvents';
import { guideNode, weakNode } from '../new_guide/guideNodes';
import { GameIconUtils } from '../utils/GameIconUtils';
import { pages } from '../utils/pages';
import { campaignEntries, openIdleReward, showIdleTime } from './entries';
import { beckon, initResBuy, initTop, payAndFightBoss, showFightKind } from './header';
import { E_StageKind, QuickForwardUIUtils } from './QuickForwardUIUtils';
import { WndQuickFight } from './quick_fight/WndQuickFight';
import { WndHangupQuick } from './WndHangupQuick';

const R = E_RedPointType;
const T = E_TaskType;
const ABOVE = { angle: 270, outside: true };
/** From when on the chest of the idle reward looks fuller. */
const FULLER_MS = [5 * E_Timer.Minute, 15 * E_Timer.Minute];

/**
 * The entries drawn over the battle: some are shared with the campaign and picked by node name,
 * the rest belong here. `initAutoBattleHud` passes each to `addEntry`.
 */
const ENTRIES: readonly Entry[] = [
  ...campaignEntries.filter(({ node }) => node === 'chapter_reward' || node === 'btn_liupai'),
  {
    node: 'hangup_reward',
    open: openIdleReward,
    badge: [[R.hangOutRewardIsFull]],
    quests: [T.AfkRewardCount],
    hand: ABOVE,
    more: showChest,
  },
  {
    node: 'btn_quick',
    feature: E_GameFeature.HangupQuick,
    open: () => WndHangupQuick.open(),
    badge: [[R.QuickHangupCanShare]],
    isBadgeGated: true,
    quests: [T.FastAutoBattle],
    hand: { angle: 270 },
  },
  { node: 'btn_gong_ming', open: openResonance },
];

/** `hold` stops the battle behind it, for the fight with a boss. */
export function initAutoBattleHud(hud: SceneNode, hold: () => void): void {
  const need = (name: string): SceneNode => NodeUtils.need(hud, name);
  initTop(need('top_bg'));
  initResBuy(need('energy_bg'));
  for (const entry of ENTRIES) addEntry(hud, entry);
  // The mansion is opened before the window that holds this hud is closed, so there is a window to
  // come back to.
  const leave = (): void => {
    pages.mansion.open();
    WndMgr.getNodeWnd(hud)?.close();
  };
  addEntry(hud, { node: 'back_btn', lesson: 'leave_auto_fight', open: leave });
  const power = (): string => StringUtils.getBigNumberShow(Math.floor(MyServer.sdPlayer.playerInfo.power));
  follow(hud, () => fill(hud, { hero_battle_score: `战力 ${power()}` }), Player.TOTAL_EVENT_ID);
  initHeroList(need('hero_list_bg'));
  initFightBossBtn(need('fight_boss_btn'), hold);
}

function openResonance(): void {
  SuspendTip.add('点击共鸣');
  WndPassBossReward.open();
}

function showChest(button: SceneNode, hud: SceneNode): void {
  // The stage that is on display. It starts at 0, which no idle time yields, so the first report
  // always sets a picture; later ones do so just when the stage changes.
  let shown = 0;
  showIdleTime(hud, (idle) => {
    // One plus the number of limits reached: 4 minutes give 1, 5 minutes give 2 and 20 minutes
    // give 3, which is the last digit of the picture's name.
    const stage = 1 + FULLER_MS.filter((ms) => idle >= ms).length;
    if (stage !== shown) fill(button, { icon: `images/uis/battle/auto_fight/guaji_0${stage}` });
    shown = stage;
  });
}

function initHeroList(box: SceneNode): void {
  // Both rows become one line of seats, the second continuing where the first ends. The position
  // in it is the seat that the team is asked for, so the order of the nodes in the prefab matters.
  const cells = ['hero_list_1', 'hero_list_2'].flatMap((name) => NodeUtils.need(box, name).children);
  const told = guideNode('put_hero_enter_team', box);
  const edit = (): void => {
    WndBattleFormations.open();
    told();
  };
  Button.addDefaultListener(box, edit, 'none');
  weakNode(box, [T.OnBattleTeamHeroCount]);
  const draw = (): void => {
    const { heroMgr } = MyServer.sdPlayer;
    for (const [seat, cell] of cells.entries()) {
      // No team, or nobody in the seat, comes out as 0: the cell then shows the plus sign and its
      // figure is taken away.
      const heroId = heroMgr.getHeroTeam(heroMgr.onBattleTeam)?.getHero(seat) ?? 0;
      fill(cell, { icon_add: heroId <= 0 });
      showFigure(NodeUtils.need(cell, 'skeleton'), heroId > 0 ? GameIconUtils.getHeroSkeletonUrl(heroId) : null);
    }
  };
  // Redraws when a team changes and also when another team becomes the one that fights.
  follow(box, draw, HeroTeam.TOTAL_EVENT_ID, [HeroMgr, E_HeroMgr.ON_BATTLE_TEAM]);
}

// ---- on to a fight ----

function initFightBossBtn(button: SceneNode, hold: () => void): void {
  // One button serves two lessons, the run and the boss. A tap reports the one whose fight it
  // starts.
  const toldRun = guideNode('go_to_quick_fight', button);
  const toldBoss = guideNode('enter_boss_battle', button);
  // The button is there once the automatic battle has been passed; what it looks like depends on
  // whether a boss comes next.
  const draw = (): void => {
    const stage = QuickForwardUIUtils.getChapterConfig(1);
    const isBoss = stage?.gotoBossType === E_StageKind.Boss;
    button.active = MyServer.sdPlayer.chapter.autoFightPass;
    showFightKind(button, isBoss);
  };
  const tap = (): void => {
    // Looked up again on the tap, as the chapter may have moved on since the button was drawn.
    const stage = QuickForwardUIUtils.getChapterConfig(1);
    // Stands before the check, so a tap on a boss reaches the guide even if the fight is then
    // refused.
    if (stage?.gotoBossType === E_StageKind.Boss) GuideWeak.mayBeComplete(button);
    if (!mayFight(stage)) return;
    const { chapterId, level } = stage;
    const about = [`BC_${chapterId}_${level}`, `挑战${chapterId}第${level}关1次`] as const;
    // Counted after the check, so refused taps are left out. A fight with a boss is counted before
    // it is paid for.
    SDK_UMeng.buryingPoint(E_BuryingType.Battle_Counts, 'Battle_Counts', `Battle_Counts_${chapterId}`, ...about);
    if (stage.gotoBossType === E_StageKind.Boss) {
      toldBoss();
      gotoFightBoss(hold);
    } else {
      // The run opens behind the curtain and is given `lift`, so that it can raise it itself.
      WndTrans.open((lift) => WndQuickFight.open(null, lift), '挑战强敌');
      toldRun();
    }
  };
  fill(button, { '': tap });
  follow(button, draw, Chapter.TOTAL_EVENT_ID);
  weakNode(button, [T.PassBossLevel], ABOVE);
  beckon(button);
}

/** Tells the player why not. */
function mayFight(stage: CDChapterAuto | null): stage is CDChapterAuto {
  // The first reason that applies is the one told. True is returned just for a stage that exists
  // and is not a normal one, which is what lets the caller use it without a check for null.
  const player = MyServer.sdPlayer;
  // Lack of energy stops a fight with a boss alone; a run is let through with whatever is left.
  const isShort = player.getRes(E_ResId.Energy) < QuickForwardUIUtils.energyCost(E_LevelType.NormalLevel);
  if (!player.chapter.autoFightPass) SuspendTip.add('还不能挑战哦');
  else if (!stage) SuspendTip.add('未找到可挑战关卡');
  else if (stage.gotoBossType === E_StageKind.Normal) SuspendTip.add('不能挑战普通关卡');
  else if (stage.gotoBossType === E_StageKind.Boss && isShort) {
    // Besides the tip the player gets the dialog to buy energy at once; the fight still has to be
    // tapped again.
    SuspendTip.add('体力不足');
    WndBuyResDialog.open(E_ResId.Energy);
  } else return true;
  return false;
}

async function gotoFightBoss(hold: () => void): Promise<void> {
  // Without a server the battle opens straight away: nothing is paid and the guide gets no event.
  if (MyServer.UnUseServer) {
    WndBattle.open();
    hold();
    return;
  }
  const isPaid = await payAndFightBoss('挑战Boss');
  // The battle behind goes on if the payment does not come about. The guide is told either way,
  // with the result, so that it can tell a fight begun from one that was not.
  if (isPaid) hold();
  ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, 'enter_boss_battle', isPaid);
}
