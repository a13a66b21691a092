// The game servers to choose from: those with a role of the account, new ones, and all of them in groups of ten.
import { IAsync } from '../../api/event/IAsync';
import type { ReplyOf } from '../../api/net/services';
import { Button } from '../../api/nodes/button/Button';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { HashMap } from '../../api/struct/HashMap';
import { type SceneNode, TextLabel } from '../../engine';
import { E_ServerStatus } from '../../shared/enums';
import type { serviceProto } from '../../shared/protocols/serviceProto_loginServer';
import { updateTabBtn } from '../utils/screenStates';

/**
 * One entry of the serverList in the GetServerList reply, taken from the protocol's own type so
 * that the two cannot drift apart.
 */
export type ServerInfo = ReplyOf<(typeof serviceProto)['declared']['GetServerList']>['serverList'][number];

const EVENT_CHANGE_TAB = 'EVENT_Change_Tab_WndServerSelect';
/**
 * Both special tabs share the key space of the groups, whose keys count up from 0. A group would
 * reach key 9999 at position 99991, so shorter lists cannot collide with them.
 */
const ROLE_TAB = 10_000;
const NEW_TAB = 9999;
const GROUP = 10;

export class WndServerSelect extends PrefabUIWnd {
  /** Servers by their position in the whole list, from 1, for each tab. */
  private readonly serverMap = new HashMap<number, HashMap<number, ServerInfo>>();
  /**
   * The tab on show. initServerMap moves it elsewhere when no server has a role.
   */
  private tabIndex = ROLE_TAB;
  /** The lists that were seen. */
  private readonly doneViewMap = new Map<number, SceneNode>();
  private cb: (server: ServerInfo) => void = () => {};

  /**
   * The map is filled before the prefab is asked for, because initPrefabUI builds the tabs and the
   * first list from it.
   */
  override init(serverList: readonly ServerInfo[], cb: (server: ServerInfo) => void): void {
    this.cb = cb;
    this.initServerMap(serverList);
    this.loadUIPrefab('ui/setting/server_select');
  }

  private initServerMap(serverList: readonly ServerInfo[]): void {
    serverList.forEach((server, i) => {
      const position = i + 1;
      // Positions count from 1 and groups from 0: positions 1 to 10 give key 0, and position 11
      // gives ceil(1.1) - 1 = 1. A server can be filed under up to three tabs, with the same
      // position in each.
      this.file(Math.ceil(position / GROUP) - 1, position, server);
      if (server.status === E_ServerStatus.New) this.file(NEW_TAB, position, server);
      if (server.playerInfo) this.file(ROLE_TAB, position, server);
    });
    // Without a role tab the choice falls on the last key, which initTabList puts first by
    // reversing the keys. An empty server list leaves 0, for which showServers draws an empty
    // list.
    if (!this.serverMap.get(ROLE_TAB)) this.tabIndex = this.serverMap.getKeys().at(-1) ?? 0;
  }

  private file(tab: number, position: number, server: ServerInfo): void {
    const servers = this.serverMap.get(tab) ?? new HashMap<number, ServerInfo>();
    servers.put(position, server);
    this.serverMap.put(tab, servers);
  }

  override initPrefabUI(): void {
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    // These two nodes serve as templates for the lists and their cells, so they are hidden
    // themselves.
    for (const name of ['scroll_view_root_prefab', 'server_page']) this.need(name).active = false;
    this.initTabList();
    this.showServers();
  }

  private initTabList(): void {
    const keys = this.serverMap.getKeys().toReversed();
    const drawTab = (cell: SceneNode, key: number): void => this.drawTab(cell, key);
    const tabs = this.list('tab_list/scroll_view_root', 'tab_node', keys, drawTab, { paddingTop: 10, paddingLeft: 10, cellDy: 18 });
    // A tap in drawTab changes tabIndex first and then sends this event. Redrawing the tabs moves
    // the highlight, and showServers swaps the lists.
    IAsync.on(EVENT_CHANGE_TAB, this, () => {
      tabs.show();
      this.showServers();
    });
  }

  /**
   * Key 1 reads "11-20服", since 1 * 10 + 1 = 11 and 2 * 10 = 20. The last group keeps its full
   * range even when it holds fewer servers.
   */
  private drawTab(cell: SceneNode, key: number): void {
    NodeUtils.need(cell, 'lbl', TextLabel).text =
      key === ROLE_TAB ? '有角色' : key === NEW_TAB ? '推 荐' : `${key * GROUP + 1}-${(key + 1) * GROUP}服`;
    updateTabBtn(cell, key === this.tabIndex);
    Button.setDefaultListener(cell, () => {
      if (key === this.tabIndex) return;
      this.tabIndex = key;
      IAsync.dispatch(EVENT_CHANGE_TAB);
    });
  }

  /**
   * A tab's list is built on its first showing and then kept, so coming back to it only switches
   * the active view.
   */
  private showServers(): void {
    const { doneViewMap, tabIndex } = this;
    if (!doneViewMap.has(tabIndex)) doneViewMap.set(tabIndex, this.initServerList(this.serverMap.get(tabIndex)?.getValues() ?? []));
    for (const [key, view] of doneViewMap) view.active = key === tabIndex;
  }

  private initServerList(servers: readonly ServerInfo[]): SceneNode {
    const view = NodeUtils.instantiate(this.need('scroll_view_root_prefab'));
    this.need('view_root').addChild(view);
    // The copy is taken from a template that initPrefabUI hid, so it has to be switched on.
    view.active = true;
    const draw = (cell: SceneNode, server: ServerInfo): void => this.drawServer(cell, server);
    const options = { paddingTop: 10, paddingLeft: 12, cellDy: 20 };
    ScrollViewUtils.showItems(view, this.need('server_page'), servers.toReversed(), draw, options);
    return view;
  }

  private drawServer(cell: SceneNode, server: ServerInfo): void {
    const { name, status, playerInfo } = server;
    NodeUtils.need(cell, 'server_name', TextLabel).text = name;
    const role = NodeUtils.need(cell, 'have_player', TextLabel);
    role.node.active = !!playerInfo;
    if (playerInfo) role.text = `${playerInfo.level}级 ${playerInfo.nickName}`;
    NodeUtils.need(cell, 'no_player').active = !playerInfo;
    // Of the cell's children named "state_", the one ending in the server's status stays visible:
    // status 3 shows state_3. Children with other names are left as they are.
    for (const child of cell.children) if (child.name.startsWith('state_')) child.active = child.name === `state_${status}`;
    Button.setDefaultListener(cell, () => {
      // The choice is handed over before the window closes.
      this.cb(server);
      this.close();
    });
  }
}
