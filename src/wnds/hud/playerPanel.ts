// Who the player is: name, head, level, VIP level, and how strong he and his house are.
import { ISync } from '../../api/event/ISync';
import { isDev } from '../../api/net/settings';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { StringUtils } from '../../api/utils/StringUtils';
import { MyServer } from '../../data/MyServer';
import { E_Player, Player } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { tellSDK } from '../../sdk/events';
import { E_AsyncEvent, E_GameFeature, E_MutualExclusionWnd, E_RedPointType, E_ResId, E_SDKEvent, E_SyncEvent } from '../../shared/enums';
import { CEPlayerLevel } from '../../shared/excel_extend/player';
import { CEVipLevel } from '../../shared/excel_extend/vip';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { SDRes } from '../../shared/server_data/SDRes';
import { battleWindows } from '../battle/data/slots';
import { ItemInfo } from '../com/ItemInfo';
import { WndPlayerLevelIncrease } from '../com/WndPlayerLevelIncrease';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { oncePerLogin } from '../kit/oncePerLogin';
import { GuideMain } from '../new_guide/GuideMain';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { GameParamUtils } from '../utils/GameParamUtils';
import { pages } from '../utils/pages';
import { RedPointUtils } from '../utils/RedPointUtils';
import { WndVipMain } from '../vip/WndVipMain';

const { NewPlayerTitle, NewPlayerAvatarFrame, NewPlayerAvatar, VipDailyGift, VipLevelReward } = E_RedPointType;
const PROSPEROUS_MS = 500;
const VIP_MARK = { z: 1, x: 30, y: 10, scale: 0.6 };
const short = StringUtils.getBigNumberShow;

/** A level that the player is still to be told of: how many, and what their properties stood at before. */
type Rise = readonly [levels: number, before: readonly number[]];
/**
 * Filled by the callback that initPlayerLevel gives to showLevel, and emptied by celebrate once
 * the newest has been shown.
 */
const rises: Rise[] = [];

/**
 * The head is shown in any layout; a hud without xingxing_di2 gets nothing more, since showLevel
 * needs that node for the bar's full width. celebrate clears the list when it runs, so it comes
 * before showLevel, whose callback fills it. Without celebrates, rises are dropped here.
 */
export function initPlayerLevel(hud: SceneNode, celebrates = false): void {
  showHead(hud);
  if (!NodeUtils.getChildByName(hud, 'xingxing_di2')) return;
  if (celebrates) celebrate();
  showLevel(hud, (rise) => void (celebrates && rises.push(rise)));
  showVip(hud);
  if (pages.gmTool.wnd && isDev() && !GameParamUtils.isAuditingVersion) fill(hud, { xingxing_di2: () => pages.gmTool.open() });
}

function showHead(hud: SceneNode): void {
  const head = NodeUtils.need(hud, 'head');
  let frame = 0;
  const show = (): void => {
    const { sdPlayer } = MyServer;
    // Keeps the last known frame when none is reported as in use.
    frame = SDPlayer.getUseAvatarFrame(sdPlayer) || frame;
    fill(hud, { player_name: sdPlayer.playerInfo.nickname || '馆长' });
    GameItemUtils.showPlayerHead(head, sdPlayer.playerInfo.headIcon || 1, frame);
    fill(head, { '': () => pages.settings.open() });
  };
  follow(head, show, [Player, E_Player.PLAYER_INFO]);
  // Frames run out.
  ITimer.frameLoop(1, head, () => {
    const used = SDPlayer.getUseAvatarFrame(MyServer.sdPlayer);
    // The test for more than 0 matters: show keeps the old frame on 0, so with frame 7 and used 0
    // the two would differ on each pass and the head would be redrawn again and again.
    if (used > 0 && used !== frame) show();
  });
  RedPointUtils.setRedPoint(head, [[NewPlayerTitle], [NewPlayerAvatarFrame], [NewPlayerAvatar]]);
}

function showLevel(hud: SceneNode, rise: (rise: Rise) => void): void {
  const bar = NodeUtils.need(hud, 'level_progress');
  const fullWidth = NodeUtils.need(hud, 'xingxing_di2').width;
  // 0 means that nothing has been drawn yet. The first draw thus sets the level to compare with
  // and reports no rise, however high the player already is.
  let shown = 0;
  const show = (): void => {
    const exp = SDRes.getResNum(MyServer.sdPlayer, E_ResId.Experience);
    const row = CEPlayerLevel.getConfig(exp);
    const next = CEPlayerLevel.getNextConfig(exp);
    // Experience without a matching row leaves the bar, the label and the remembered level as they
    // were.
    if (!row) return;
    if (shown && row.level > shown) {
      // Going from a shown level 4 to 6 reports 2 levels, with the earlier values read from the
      // entry for level 5. A property missing there counts as 0.
      const before = CEPlayerLevel.addAttrNumMap.get(row.level - 1);
      rise([row.level - shown, row.propertyType.map((type) => before?.get(type) ?? 0)]);
      tellSDK(E_SDKEvent.SDK_SetRoleInfo, false);
    }
    shown = row.level;
    // Both are measured from the start of the level: with 150 experience, a row at 100 and the
    // next at 300, gained is 50 and needed 200, so a quarter of the bar is filled. At the last
    // level needed is meaningless and goes unused: the bar is full and the label gets no text.
    const [gained, needed] = [exp - row.exp, (next?.exp ?? 0) - row.exp];
    bar.width = fullWidth * (next ? Math.min(gained / needed, 1) : 1);
    fill(hud, { player_level: row.level, player_level_word: next ? `${short(gained)}/${short(needed)}` : undefined });
  };
  follow(bar, show, E_AsyncEvent.PlayerResUpdate, Player.TOTAL_EVENT_ID);
}

/** Over the idle battle, which is where the player sees himself grow. The newest level is told alone. */
const celebrate = oncePerLogin(() => {
  rises.length = 0;
  ISync.on(E_SyncEvent.MutualExclusionWnd_LoopCheck, WndMgr.gameRunNode, (turn) => {
    const { WndBgHangupBattle: idle } = battleWindows;
    // Any failed condition here or in the guide check below returns with the list untouched, so
    // the rise waits for a later turn. WndBgHangupBattle may be absent from battleWindows, hence
    // the test of idle.
    if (turn !== E_MutualExclusionWnd.PlayerLevelUp || !rises.length || !idle || !WndMgr.isInTop(idle)) return;
    if (GuideMain.isInGuideOrWaitToGuide()) return;
    // The length check above guarantees a last element, which the cast relies on. Older rises are
    // thrown away with it on the next line.
    WndPlayerLevelIncrease.open(...(rises.at(-1) as Rise));
    rises.length = 0;
  });
});

function showVip(hud: SceneNode): void {
  const tag = NodeUtils.need(hud, 'tag_vip');
  // The level is worked out from the VIP experience on each resource update, so no level is stored
  // here that could fall behind.
  const show = (): void => fill(tag, { vip_level: CEVipLevel.getLevelByExp(MyServer.sdPlayer.getRes(E_ResId.VipExp))?.text ?? '' });
  follow(tag, show, E_AsyncEvent.PlayerResUpdate);
  GameParamUtils.auditingHideBtn(tag, () => FeatureUnLockUtils.unlock(tag, E_GameFeature.VIP, true));
  fill(tag, { '': () => WndVipMain.open() });
  const { z, x, y, scale } = VIP_MARK;
  RedPointUtils.setRedPoint(tag, [[VipDailyGift], [VipLevelReward]], E_GameFeature.VIP, z, x, y, false, scale);
}

export function initProsperousAndFightScore(hud: SceneNode): void {
  const [house, team] = ['prosperous_bg', 'fight_score_bg'].map((name) => NodeUtils.need(hud, name));
  const showHouse = (): void => fill(house, { num_word: short(MyServer.sdPlayer.business.prosperous) });
  // The house's number is polled twice a second, while the team's follows an event. The direct
  // call after the loop fills the number at once instead of after the first interval.
  ITimer.loop(PROSPEROUS_MS, house, showHouse);
  showHouse();
  follow(team, () => fill(team, { num_word: short(MyServer.sdPlayer.playerInfo.power) }), E_AsyncEvent.AllUpdateShowNode);
  // A tap on either number opens its explanation at the number's own node.
  const explain = (node: SceneNode, text: string): void => fill(node, { '': () => ItemInfo.add(node, 0, false, text) });
  explain(house, '繁荣度：表示当前整体经营的总指标，由场馆的解锁进度和馆长的队伍实力共同决定。');
  explain(team, '战斗力：由当前启用的编队阵容中的格斗家和馆长的战力共同组成。');
}
