// Lets the player try on avatars, frames and titles, and wear those that he has.
import type { ItemCells } from '../../api/nodes/list/ItemCells';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { E_PlayerInfo, PlayerInfo } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { closable } from '../kit/closable';
import { everySecond } from '../kit/countDown';
import { fill } from '../kit/fill';
import { onChange } from '../kit/follow';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { FrameTitleUtils } from '../utils/FrameTitleUtils';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { DEFAULT, E_LookTab, type Look, lookKinds, showTitle } from './looks';

const { Head, HeadFrame, Title } = E_LookTab;
/**
 * initDoneMap and the node names are keyed by these values, and tick() and initSelectBox() walk
 * this list, so a kind left out here gets no tab and no expiry check.
 */
const TABS = [Head, HeadFrame, Title];
const LAYOUT = { cellDx: 12, cellDy: 12, paddingTop: 12, paddingLeft: 12 };

/**
 * Reads the player's data at each call, so a result that differs from the stored "wearing" means
 * that something changed since the last tick.
 */
const worn = (tab: E_LookTab): number => lookKinds[tab].worn(MyServer.sdPlayer);

export class WndChangeHead extends PrefabUIWnd {
  /** What the player looks at behind each tab. */
  private readonly selecting = { [Head]: worn(Head), [HeadFrame]: worn(HeadFrame), [Title]: worn(Title) };
  /**
   * A copy and not the same object: select() changes only "selecting", and tick() needs the two
   * apart to tell a thing tried on from a thing worn.
   */
  private readonly wearing = { ...this.selecting };
  /**
   * Filled when a tab's page is built. A tab without an entry has no list to redraw, which is why
   * initPlayerInfo() asks with "?.".
   */
  private readonly initDoneMap = new Map<E_LookTab, ItemCells<Look>>();
  private tabIndex = Head;

  override init(): void {
    this.loadUIPrefab('ui/setting/change_head');
  }

  override initPrefabUI(): void {
    closable(this);
    this.initSelectBox();
    // The tab and the selection are read at the click, not when the button is set up. Nothing is
    // redrawn here: the change of the player's data does that through the onChange below.
    this.click('btn_use', () => lookKinds[this.tabIndex].wear(this.selecting[this.tabIndex]));
    const { HEAD_ICON, AVATAR_FRAME, TITLE } = E_PlayerInfo;
    onChange(this.need('player_info'), () => this.initPlayerInfo(), [PlayerInfo, HEAD_ICON, AVATAR_FRAME, TITLE]);
    everySecond(this.need('time'), () => this.tick());
  }

  /** What he wears for a while may run out before his eyes. */
  private tick(): void {
    // Finds tabs where the player was looking at the very thing he wore, and it is no longer worn.
    // With 5 selected and 5 in "wearing" while worn() now gives 1, the selection moves to 1; had
    // he been trying on 7, it would stay 7.
    const ended = TABS.filter((tab) => this.selecting[tab] === this.wearing[tab] && worn(tab) !== this.wearing[tab]);
    for (const tab of ended) this.selecting[tab] = worn(tab);
    // Must come after the filter, which compares with the values of the tick before.
    for (const tab of TABS) this.wearing[tab] = worn(tab);
    // While the remaining time is on view it has to be written anew each second, even if nothing
    // ended.
    if (ended.length || this.need('time').active) this.initPlayerInfo();
  }

  private initSelectBox(): void {
    const tabs = TABS.map((key) => ({
      key,
      button: `tab_${key}`,
      page: `list_${key}`,
      build: (page: SceneNode) => this.initHeadBox(page, key),
    }));
    new Tabs(this.need('select_box'), tabs, this.tabIndex, (tab) => {
      // Set before the redraw, because initPlayerInfo() takes the tab to describe from this field.
      this.tabIndex = tab;
      this.initPlayerInfo();
    });
    // New avatars are announced where the window is opened.
    for (const tab of [HeadFrame, Title]) RedPointUtils.setRedPoint(this.need(`tab_${tab}`), [[lookKinds[tab].badge]]);
  }

  /** What the player may wear comes first. */
  private initHeadBox(page: SceneNode, tab: E_LookTab): void {
    const kind = lookKinds[tab];
    const isUsable = (id: number): boolean => kind.isUsable(MyServer.sdPlayer, id);
    // Usable ones first, then by id: with 1 and 4 usable among 1 to 4 the order is 1, 4, 2, 3. It
    // is worked out once for the page, so something unlocked later loses its lock in the next
    // drawing but keeps its place.
    const items = kind.rows().toSorted((a, b) => Number(isUsable(b.id)) - Number(isUsable(a.id)) || a.id - b.id);
    const draw = (cell: SceneNode, { id }: Look): void => {
      const isNoTitle = tab === Title && id === DEFAULT;
      fill(cell, {
        picture: isNoTitle ? null : [kind.picture(id), true],
        'no_title?': isNoTitle,
        in_use: id === worn(tab),
        lock: !isUsable(id),
        selected: id === this.selecting[tab],
        '': () => this.select(tab, id),
      });
      RedPointUtils.setRedPoint(cell, [[kind.badge, id]]);
    };
    this.initDoneMap.set(
      tab,
      rows(page, 'scroll_view_root', 'look_item', () => items, draw, LAYOUT),
    );
  }

  private select(tab: E_LookTab, id: number): void {
    // It is new when he gets it, not now.
    if (lookKinds[tab].isUsable(MyServer.sdPlayer, id)) lookKinds[tab].see(id, ITimer.getServerTime());
    // Locked things are selected too: trying on needs no ownership, and only btn_use depends on
    // it.
    this.selecting[tab] = id;
    this.initPlayerInfo();
  }

  /** The player with all that he is trying on, and what there is to say of the last thing. */
  private initPlayerInfo(): void {
    const { tabIndex: tab, selecting } = this;
    // The preview combines the selections of all three tabs, so an avatar chosen earlier stays on
    // while he goes through the frames.
    GameItemUtils.showPlayerHead(this.need('head'), selecting[Head], selecting[HeadFrame]);
    showTitle(this.need('player_title'), selecting[Title]);

    const kind = lookKinds[tab];
    const id = selecting[tab];
    const row = kind.rows().find((one) => one.id === id);
    // A selected id without a row in the table gives empty texts and no bonus instead of an error.
    const { name = '', text = '', continueTime = 0, buffType = 0, param1 = [], param2 = [] } = row ?? {};
    const isUsable = kind.isUsable(MyServer.sdPlayer, id);
    const isWorn = worn(tab) === id;
    // The default never runs out, and a locked thing has no time left to show.
    const isTimed = isUsable && id !== DEFAULT && continueTime > 0;
    // Exactly one of btn_lock, btn_use and using_state gets true. Attributes and amounts are
    // paired by index, and an attribute without an amount is dropped: param1 of two entries with
    // param2 of one gives a single bonus text.
    fill(this, {
      select_name: name,
      select_content: text,
      bonus: param1
        .slice(0, param2.length)
        .map((attribute, i) => GameDescUtils.getHeroEquipAttributeDesc(buffType, attribute, param2[i]))
        .join('　'),
      lock_tip: !isUsable,
      time: isTimed,
      btn_lock: !isUsable,
      btn_use: isUsable && !isWorn,
      using_state: isUsable && isWorn,
    });
    if (isTimed) FrameTitleUtils.leftTimeShow(this.need('time'), id, continueTime, tab === Title);
    // The cells work out in_use, lock and selected while being drawn, so the open tab's list must
    // be drawn again after each change.
    this.initDoneMap.get(tab)?.show();
  }
}
