// Lets the player try on avatars, frames and titles, and wear those that he has.
import type { ItemCells } from '../../api/nodes/list/ItemCells';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { E_PlayerInfo, PlayerInfo } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { onChange } from '../kit/follow';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { FrameTitleUtils } from '../utils/FrameTitleUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import { RedPointUtils } from '../utils/RedPointUtils';
import { DEFAULT, type Look, lookKinds, showTitle } from './looks';

const TITLES = 2;

export class WndChangeHead extends PrefabUIWnd {
  /** What the player looks at on each page. */
  private readonly tried = lookKinds.map(({ worn }) => worn(MyServer.sdPlayer));
  private readonly lists: ItemCells<Look>[] = [];
  private page = 0;

  override init(): void {
    this.loadUIPrefab('ui/setting/change_head');
  }

  override initPrefabUI(): void {
    closable(this);
    const tabs = lookKinds.map((_, i) => ({
      ...{ key: i, button: `tab_${i + 1}`, page: `list_${i + 1}` },
      build: (page: SceneNode) => this.showList(page, i),
    }));
    new Tabs(this.need('select_box'), tabs, this.page, (page) => {
      this.page = page;
      this.show();
    });
    // New avatars are announced where the window is opened.
    for (const [i, { badge }] of lookKinds.entries()) if (i) RedPointUtils.setRedPoint(this.need(`tab_${i + 1}`), [[badge]]);
    this.click('btn_use', () => lookKinds[this.page].wear(this.tried[this.page]));
    const { HEAD_ICON, AVATAR_FRAME, TITLE } = E_PlayerInfo;
    onChange(this.need('player_info'), () => this.show(), [PlayerInfo, HEAD_ICON, AVATAR_FRAME, TITLE]);
  }

  private showList(page: SceneNode, kindIndex: number): void {
    const kind = lookKinds[kindIndex];
    const player = MyServer.sdPlayer;
    const items = [...kind.rows()].sort((a, b) => Number(kind.isUsable(player, b.id)) - Number(kind.isUsable(player, a.id)) || a.id - b.id);
    const draw = (cell: SceneNode, { id }: Look): void => {
      const isNoTitle = kindIndex === TITLES && id === DEFAULT;
      fill(cell, {
        ...{ picture: isNoTitle ? null : [kind.picture(id), true], 'no_title?': isNoTitle },
        ...{ in_use: id === kind.worn(player), lock: !kind.isUsable(player, id), selected: id === this.tried[kindIndex] },
        '': () => this.try(kindIndex, id),
      });
      RedPointUtils.setRedPoint(cell, [[kind.badge, id]]);
    };
    this.lists[kindIndex] = rows(page, 'scroll_view_root', 'look_item', () => items, draw, {
      cellDx: 12,
      cellDy: 12,
      paddingTop: 12,
      paddingLeft: 12,
    });
  }

  private try(kindIndex: number, id: number): void {
    lookKinds[kindIndex].see(id, ITimer.getServerTime());
    this.tried[kindIndex] = id;
    this.show();
  }

  private show(): void {
    const { page, tried } = this;
    const player = MyServer.sdPlayer;
    const [avatar, frame, title] = tried;
    GameItemUtils.showPlayerHead(this.need('head'), avatar, frame);
    showTitle(this.need('player_title'), title);

    const kind = lookKinds[page];
    const id = tried[page];
    const { name = '', text = '', continueTime = 0 } = kind.rows().find((row) => row.id === id) ?? {};
    const isUsable = kind.isUsable(player, id);
    const isWorn = kind.worn(player) === id;
    const isTimed = isUsable && id !== DEFAULT && continueTime > 0;
    fill(this, {
      ...{ select_name: name, select_content: text, lock_tip: !isUsable, time: isTimed },
      ...{ btn_lock: !isUsable, btn_use: isUsable && !isWorn, using_state: isUsable && isWorn },
    });
    if (isTimed) FrameTitleUtils.leftTimeShow(this.need('time'), id, continueTime, page === TITLES);
    this.lists[page]?.show();
  }
}

WndMgr.register(WndChangeHead, E_WndPriority.Normal);
