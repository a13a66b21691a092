// What the player has just been given. Nearly every claim in the game ends here.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { IAsync } from '../../api/event/IAsync';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../data/MyServer';
import { GameReward } from '../../data/struct';
import { animate, type SceneNode, TextLabel } from '../../engine';
import { E_AsyncEvent, E_RewardType } from '../../shared/enums';
import { GoodsUtils } from '../../shared/server_data/GoodsUtils';
import { type NetReward, SDReward } from '../../shared/server_data/SDReward';
import { GameItemUtils } from '../utils/GameItemUtils';
import { comHooks } from './comHooks';
import { WndGetHeroReward } from './WndGetHeroReward';

/**
 * Shows the contents of a reward bag as a grid of cells and then leads on to the entrance of any
 * heroes in it. `init` keeps a clone, because a caller may destroy its own bag straight after
 * opening, as `openIfNetRewardNotEmpty` does. `initPrefabUI` spreads the clone over three parallel
 * arrays, has them sorted and joins them into the entries that the list draws. `close` reads the
 * heroes out while the clone still exists; `destroy` gives it up and announces the end with an
 * event.
 */
interface Entry {
  readonly kind: E_RewardType;
  readonly id: number;
  readonly count: number;
}

const PER_ROW = 5;
const MOST_ROWS = 4;
const ROW_HEIGHT = 176;
/** Above and below the cells. */
const MARGINS = 60;

export class WndGetReward extends PrefabUIWnd {
  /**
   * Belongs to this window: a clone from `init` on, which `destroy` gives up.
   */
  private reward = GameReward.create();

  /** Takes any reply of the game server, and shows nothing for one that gives nothing. */
  static openIfNetRewardNotEmpty(reply: { readonly isSucc: boolean; readonly res?: object } | null | undefined): void {
    const bag = GameReward.create();
    // A missing reply is passed on as undefined, so the caller need not check for one.
    SDReward.loadFromNet(bag, reply?.res as { reward?: NetReward } | undefined);
    if (!SDReward.isEmpty(bag)) WndGetReward.open(bag);
    bag.destroy();
  }

  override init(bag: GameReward): void {
    this.reward = bag.clone();
    this.loadUIPrefab('ui/com/get_reward');
  }

  override isSingle(): boolean {
    return false;
  }

  override initPrefabUI(): void {
    const [kinds, ids, counts]: number[][] = [[], [], []];
    SDReward.getRewardIdNumType(MyServer.sdPlayer, this.reward, kinds, ids, counts);
    // Sorts the three arrays together. An index has to mean the same reward in all of them,
    // because the next line joins them by it.
    GoodsUtils.sortRewardOrder(kinds, ids, counts);
    const entries = ids.map((id, i): Entry => ({ kind: kinds[i], id, count: counts[i] }));

    const list = this.need('scroll_view_root');
    const rows = Math.ceil(entries.length / PER_ROW);
    // The height stops growing at four rows: 23 entries make 5 rows, but the list stays 704 high
    // and the box around it 764.
    list.height = Math.min(rows, MOST_ROWS) * ROW_HEIGHT;
    this.need('main_box').height = list.height + MARGINS;
    NodeUtils.updateAlignment(this.prefabUINode);
    // Remembers entries and not cells, so an entry that is drawn again does not pop up a second
    // time. Comparing by identity works because the entries are made once, above.
    const seen = new Set<Entry>();
    const draw = (cell: SceneNode, entry: Entry, index: number): void => {
      this.showEntry(cell, entry);
      // Only the first 20 entries pop up. The delay grows with the index, so later ones would stay
      // invisible for too long.
      if (!seen.has(entry) && index < PER_ROW * MOST_ROWS) appear(cell.children[0], index);
      seen.add(entry);
    };
    this.list('scroll_view_root', 'reward_cell', entries, draw, { rowColSize: PER_ROW, autoInMiddle: true });

    animate(this.need('light'), [{ by: { angle: -360 }, in: 12 }], { times: Infinity });
    AudioMgr.playEffect('reward');
    ScrollViewUtils.touchOutsideCloseWnd(list, this);
    NodeUtils.touchNodesOutside([list], this);
  }

  private showEntry(cell: SceneNode, { kind, id, count }: Entry): void {
    // The bag holds a star count for heroes; other kinds have none to show.
    const star = kind === E_RewardType.Hero ? this.reward.getHero(id) : null;
    // Equipment that the player has got is one of his pieces.
    const isConfigId = kind === E_RewardType.HeroEquipment && !MyServer.sdPlayer.heroMgr.heroEquipMgr.getHeroEquip(id);
    GameItemUtils.showAllForRewardType(cell.children[0], id, count, kind, false, true, star, isConfigId);
    // The name is read without saying for which entry, so this has to follow directly after the
    // call above. An empty name gives way to a general word with the id.
    NodeUtils.need(cell, 'reward_name', TextLabel).text = GameItemUtils.showAllForRewardTypeItemName || `秘宝${id}`;
  }

  /** Heroes deserve an entrance of their own, unless the player is led elsewhere. New looks wait for theirs. */
  override close(noUpdate = false): void {
    // The bag has gone back to its pool.
    if (this.destroyed) return;
    // Copies, because closing may destroy the bag while the heroes are still needed below. Keys
    // are hero ids and values their stars, at matching indices.
    const heroes = this.reward.getHeroKeys().slice();
    const stars = this.reward.getHeroValues().slice();
    // Has to come before the closing, as long as the bag can still be read.
    comHooks.newLooks(this.reward);
    super.close(noUpdate);
    if (heroes.length && !noUpdate && !WndMgr._inClearProcess) WndGetHeroReward.open(heroes, stars);
  }

  override destroy(): boolean {
    const done = super.destroy();
    // A repeated call ends here, so the bag is given back once and the event is sent once.
    if (!done) return false;
    this.reward.destroy();
    IAsync.dispatch(E_AsyncEvent.CloseGetReward);
    return true;
  }
}

function appear(item: SceneNode, index: number): void {
  // Read before the animation sets it to 0, so that the item grows back to the size it had. Cells
  // follow each other by 0.04 seconds: index 0 starts after 0.1, index 10 after 0.5.
  const { scale } = item;
  animate(item, [{ set: { scale: 0 } }, index * 0.04 + 0.1, { to: { scale }, in: 0.25, ease: 'backOut' }]);
}

WndMgr.register(WndGetReward, E_WndPriority.ImportantTip);
