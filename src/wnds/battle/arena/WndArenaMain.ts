// The arena: the ranks of the player's group, and the way to everything else in it.

import { ISync } from '../../../api/event/ISync';
import type { ItemCells } from '../../../api/nodes/list/ItemCells';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDWarLevel } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { ExpendItem, PvpMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import {
  E_AsyncEvent,
  E_BattleFormations,
  E_BattleType,
  E_BuyItemType,
  E_RedPointType,
  E_SyncEvent,
  E_TaskType,
} from '../../../shared/enums';
import { countToNext } from '../../kit/countDown';
import { fill, orHide } from '../../kit/fill';
import { follow, onNewValue } from '../../kit/follow';
import { loaded } from '../../kit/loaded';
import { nameOf, showPerson } from '../../kit/person';
import { type RankEntry, UNRANKED } from '../../kit/ranks';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { isOnTop } from '../../new_guide/moments';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';
import { pages } from '../../utils/pages';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { seenMarks } from '../../utils/seenMarks';
import { BattleFormationsUtils } from '../formation/BattleFormationsUtils';
import { WndBattleFormations } from '../formation/WndBattleFormations';
import { timeLeftText } from '../modes/ladderViews';
import { nextPrice, showPrice } from '../modes/prices';
import { buyTickets, seasonEnd, showTickets } from './arenaViews';
import { ShowArenaUtils } from './ShowArenaUtils';
import { WndArenaRecord } from './WndArenaRecord';
import { WndArenaRewardInfo } from './WndArenaRewardInfo';
import { WndArenaStore } from './WndArenaStore';
import { WndArenaVS } from './WndArenaVS';
import { WndPvpPlayInfo } from './WndPvpPlayInfo';
import { WndShowRankLevel } from './WndShowRankLevel';

/**
 * Shows the ranks of the group and leads to the other windows of the arena. The ranks and the
 * defending line-up are requested while the prefab loads; when both the ranks and the prefab are
 * there, the buttons, badges, countdown and list are set up once. Later changes only mark the
 * ranks as outdated, and they are loaded again when the window is on top or takes the focus. The
 * loaded data lives in ShowArenaUtils, so drawing reads it from there and not from the reply.
 */
const PODIUM = 3;
const R = E_RedPointType;
const big = (value = 0): string => StringUtils.getBigNumberShow(value);

export class WndArenaMain extends PrefabUIWnd {
  override fullScreen = true;
  /**
   * True while the ranks are on their way, so that a focus or a new score does not ask a second
   * time.
   */
  private inReqNetData = false;
  /**
   * Set by whatever may have moved the ranks, and cleared when a request starts.
   */
  private wantToUpdateRank = false;
  /**
   * Null until the prefab is set up, which also tells the drawing methods whether there are nodes
   * to draw on.
   */
  private cells: ItemCells<RankEntry> | null = null;

  override init(): void {
    ISync.on(E_SyncEvent.ArenaChallengeUpdate, this, () => {
      this.wantToUpdateRank = true;
      // The news may come before the prefab is there, and then there is no button to show a price
      // on.
      if (this.cells) this.showCost();
    });
    loaded(this, 'ui/arena/arena_main', this.reqNetData(), () => this.initUI(), '竞技场信息载入失败');
  }

  override takeFocus(): void {
    // A duel or a change of score behind another window has only left its mark, so the ranks are
    // renewed here.
    this.updateRanks();
    super.takeFocus();
  }

  private updateRanks(): void {
    // The window may be closed before the answer comes, and its nodes must not be touched then.
    if (this.wantToUpdateRank && !this.inReqNetData) this.reqNetData().then(() => this.destroyed || this.showRanks());
  }

  private async reqNetData(): Promise<readonly RankEntry[] | null> {
    // Not awaited: the ranks can be shown without the line-up, and a failure here only leaves the
    // formations as they were.
    ShowArenaUtils.loadDefenseHeroList().then((ok) => ok && BattleFormationsUtils.setDefFormations(E_BattleFormations.Arena));
    // Cleared before the question and not after the answer: a change that arrives in between sets
    // it again and leads to another load later.
    this.wantToUpdateRank = false;
    this.inReqNetData = true;
    const ranks = await ShowArenaUtils.reqRank();
    this.inReqNetData = false;
    return ranks;
  }

  private initUI(): void {
    const hasBuff = !!MyServer.sdPlayer.battleMgr.getBattleBuff(E_BattleType.Arena);
    fill(this, {
      btn_back: () => this.close(),
      btn_add: buyTickets,
      btn_more: () => WndPvpPlayInfo.open(),
      btn_buff: [hasBuff, () => pages.battleBuff.open(E_BattleType.Arena, ['竞技场', '每周'])],
      btn_open_reward: () => WndArenaRewardInfo.open(),
      btn_record: () => WndArenaRecord.open(),
      btn_formation: editLineup,
      btn_store: () => WndArenaStore.open(),
    });
    RedPointUtils.setRedPoint(this.need('btn_buff'), [[R.ArenaWeeklyBuff]]);
    RedPointUtils.setRedPoint(this.need('btn_record'), [[R.PVPHasNewLog]]);
    RedPointUtils.setRedPoint(this.need('btn_formation'), [[R.ArenaCanPutOnHero]]);
    RedPointUtils.setRedPoint(this.need('btn_store'), [[R.ArenaStoreCanExchange]]);
    showTickets(this.need('tick_num'));
    countToNext(this.need('time_label'), seasonEnd, timeLeftText);
    this.initChallenge(this.need('btn_tiaozhan'));
    // The list starts empty and is filled by showRanks, which needs these cells and does nothing
    // without them.
    this.cells = this.list('scroll_view_root', 'other_score_prefab', [], showRow, { cellDy: 8 });
    this.showRanks();
    // Others challenge him meanwhile.
    const changed = (): void => {
      this.wantToUpdateRank = true;
      // Under another window the mark is enough, since takeFocus picks it up.
      if (isOnTop(this)) this.updateRanks();
    };
    onNewValue(this.need('my_score'), () => MyServer.sdPlayer.pvpMgr.score, changed, [PvpMgr, PvpMgr.index.SCORE]);
    announcePlace();
  }

  private initChallenge(button: SceneNode): void {
    // Gives the button its name for the guide; the function that comes back is called after the
    // tap, once the opponents' window has been opened.
    const told = guideNode('to_play_arena', button);
    weakNode(button, [E_TaskType.PVPCount, E_TaskType.PVPWinCount]);
    this.click('btn_tiaozhan', () => {
      WndArenaVS.open();
      told();
      GuideWeak.giveUp();
    });
    // The price depends on how many challenges and tickets are used up, so it follows both the
    // player's resources and the expended items.
    follow(button, () => this.showCost(), E_AsyncEvent.PlayerResUpdate, ExpendItem);
  }

  private showCost(): void {
    showPrice(this.need('btn_tiaozhan'), nextPrice(E_BuyItemType.PVPChallenge), 'cost_tick_label');
  }

  private showRanks(): void {
    // takeFocus can lead here before the prefab is set up; initUI draws the ranks itself later.
    if (!this.cells) return;
    const { rankLevel, myRank } = ShowArenaUtils;
    const list = ShowArenaUtils.rankList ?? [];
    const hint = promotionHint(rankLevel, myRank?.rank);
    // The time moves by 17 to make room for the hint and returns to 0 without one.
    this.need('time_row').y = hint ? 17 : 0;
    fill(this, {
      room_icon: ShowArenaUtils.getPlaceIcon(rankLevel),
      room_name: CDWarLevel.getData(rankLevel)?.placeName ?? '神秘场',
      hint: orHide(hint),
    });
    for (const [i, entry] of list.slice(0, PODIUM).entries()) showWinner(this.need(`rank_${i + 1}`), entry);
    showRow(this.need('my_score'), myRank ?? UNRANKED);
    // The first three stand on the podium, so the first row of the list is the fourth entry.
    this.cells.show(list.slice(PODIUM));
  }
}

/** Nobody rises from the highest division. */
function promotionHint(rankLevel: number, rank = Infinity): string | null {
  // With an upperPlayer of 10, rank 10 is told to hold its place, while rank 11 reads that the
  // first 10 rise. A player without a rank counts as Infinity and so reads the same as rank 11.
  const { upperPlayer = 0 } = CDWarLevel.getData(rankLevel) ?? {};
  if (!upperPlayer || !CDWarLevel.getData(rankLevel + 1)) return null;
  return rank <= upperPlayer ? '保持排名至下周一0点即可晋级' : `下周一0点排名前${upperPlayer}即可晋级`;
}

function showWinner(place: SceneNode, { score, player = { playerId: '' } }: RankEntry): void {
  // Taken by position: the first child of res_bg shows the points, the second the power.
  const [points, power] = NodeUtils.need(place, 'res_bg').children;
  fill(place, { head_icon: GameIconUtils.getPlayerHead(player.avatar || 1), player_name: nameOf(player) });
  fill(points, { num: big(score) });
  fill(power, { num: big(player.power) });
  GameItemUtils.showPlayerTitleByInfo(NodeUtils.need(place, 'title'), player);
}

function showRow(row: SceneNode, { rank, score, player = { playerId: '' } }: RankEntry): void {
  fill(row, { rank_index: rank, fight: big(player.power), score: big(score) });
  showPerson(row, player, undefined, false);
}

async function editLineup(): Promise<void> {
  // A line-up that is already loaded for this player answers without asking the server, so the
  // editor opens only with a known line-up.
  if (await ShowArenaUtils.loadDefenseHeroList()) WndBattleFormations.open(E_BattleFormations.Arena);
  else SuspendTip.add('获取防守阵容失败！');
}

/** A division that is higher than at the last visit; a device without one has no news. */
function announcePlace(): void {
  const { rankLevel } = ShowArenaUtils;
  // Without a stored division the comparison is with Infinity and nothing opens. With 2 stored, a
  // 3 opens the window; a fall from 3 to 2 is only stored, so rising to 3 again is announced
  // again.
  if (rankLevel > (seenMarks.arenaPlace.value || Infinity)) WndShowRankLevel.open();
  seenMarks.arenaPlace.value = rankLevel;
}
