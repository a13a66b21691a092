// The grounds of the player's guild: a map to drag about, with an entrance to each thing that members do together.
import { IAsync } from '../../api/event/IAsync';
import { MathUtils } from '../../api/math/MathUtils';
import { Ani } from '../../api/nodes/ani/Ani';
import { Button } from '../../api/nodes/button/Button';
import { MyImage } from '../../api/nodes/MyImage';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { animate, MAX_Z, random, type SceneNode } from '../../engine';
import { E_AsyncEvent, E_RedPointType } from '../../shared/enums';
import { SDGuild } from '../../shared/server_data/SDGuild';
import { fill } from '../kit/fill';
import { RedPointUtils } from '../utils/RedPointUtils';
import { Event_Update_Guild_Info, GuildBase } from './GuildBase';
import { GuildEffect } from './GuildEffect';
import { E_GuildEnter } from './GuildEnum';
import { GuildItemUtils } from './GuildItemUtils';
import { GuildWnd } from './GuildWnd';
import { findGuild, openGuildPage } from './guildPages';

const K = E_RedPointType;
const { Info, RedPacket, Cooperation, Task, Store } = E_GuildEnter;
type Badges = Parameters<typeof RedPointUtils.setRedPoint>[1];
/**
 * setEnter reads a row from left to right: the page to open, the node that takes the tap, and the
 * red points handed to that node's board_title.
 */
const ENTRANCES: readonly (readonly [enter: E_GuildEnter, node: string, badges: Badges])[] = [
  [Info, 'enter_info', [[K.GuildNeedCheckApply]]],
  [RedPacket, 'enter_red_packet', [[K.GuildRedPacketCanReceive], [K.GuildRedPacketCanSend]]],
  [Cooperation, 'enter_cooperation', [[K.GuildCanCooperate], [K.GuildCanPublishWish], [K.GuildCanReceiveWish]]],
  [Task, 'enter_task', [[K.GuildTaskRewardCanReceive], [K.GuildTaskProgressReward]]],
  [Store, 'enter_store', [[K.GuildStoreOpen]]],
];
/** A finger that has gone so far drags the map and enters nowhere. */
const DRAG = 16.8;
/**
 * Goes through moveBg like a drag, so the edges hold for the opening position too.
 */
const START = { x: 285, y: -300 };
const FRAME_MS = 200;

export class WndGuildMain extends GuildWnd {
  override fullScreen = true;
  /**
   * Null until the prefab is there, and for good if the player has no guild; show, moveBg and
   * destroy ask for it first.
   */
  private guildMap: SceneNode | null = null;
  /**
   * Set once the merchant's figure was asked for and not reset, since show runs again at each
   * update and would add another.
   */
  private hasMerchant = false;
  private hasWalkers = false;

  /**
   * Without a guild the prefab is not loaded: the window closes and the search for a guild takes
   * its place.
   */
  override init(): void {
    if (GuildBase.guildId) this.loadUIPrefab('ui/guild/guild_main');
    else {
      this.close();
      findGuild();
    }
  }

  override initPrefabUI(): void {
    const map = this.need('guild_map');
    this.guildMap = map;
    fill(this, { btn_back: () => this.close() });
    // Hidden while nothing is known of the guild; show makes it visible once the texts are filled
    // in.
    this.need('guild_info').opacity = 0;
    // Listening starts before loadAll, so that no update is missed which comes while things load.
    IAsync.on(Event_Update_Guild_Info, map, () => this.show());
    GuildBase.loadAll();
    map.on('touch-move', ({ dx, dy }) => this.moveBg(map.x + dx, map.y + dy));
    this.moveBg(START.x, START.y);
    this.setEnter();
    this.setMapEffect(map);
    // What is known from before is shown at once; the event then draws it anew.
    if (GuildBase.curGuildBaseInfo) this.show();
  }

  /**
   * Runs at the opening and at each update, so whatever is added to the map here needs a flag that
   * keeps it to one time.
   */
  private show(): void {
    const info = GuildBase.curGuildBaseInfo;
    if (!info || !this.guildMap) return;
    const panel = this.need('guild_info');
    fill(panel, {
      guild_name: info.name,
      guild_level: `俱乐部等级: ${GuildItemUtils.getLevelText(info.exp)}`,
      guild_member: `俱乐部成员: ${GuildItemUtils.getMembersText(info)}`,
    });
    GuildItemUtils.showFlagOf(NodeUtils.need(panel, 'guild_area_flag'), info);
    panel.opacity = 255;
    this.showMerchant();
    // Tells others once that the map is there; destroy sends the counterpart with false.
    if (!this.hasWalkers) IAsync.dispatch(E_AsyncEvent.GuildMapCreateDestroy, true, this.guildMap);
    this.hasWalkers = true;
  }

  /** Never beyond the edges. */
  private moveBg(x: number, y: number): void {
    const map = this.guildMap;
    if (!map) return;
    // Half of what the scaled map has beyond the screen, on either side of 0. A map 2000 wide at
    // scale 1 on a screen of 1200 gives 400, so a drag to x = 450 stops at 400. The map has to be
    // at least as large as the screen, or the two limits change places.
    const [maxX, maxY] = [(map.width * map.scaleX - WndMgr.sw) / 2, (map.height * map.scaleY - WndMgr.sh) / 2];
    map.x = Math.min(Math.max(x, -maxX), maxX);
    map.y = Math.min(Math.max(y, -maxY), maxY);
  }

  /** Moves of a touch that began on an entrance reach the map as well, which lies around it. */
  private setEnter(): void {
    // One flag for all entrances: a new touch clears it, a far enough move sets it, and the tap at
    // the end looks at it. A move of 10 by 14 is about 17.2 and counts as a drag, 10 by 10 is
    // about 14.1 and still enters. Once set it stays so until the next touch, even if the finger
    // comes back to where it began.
    let isDragged = false;
    for (const [enter, name, badges] of ENTRANCES) {
      const node = this.need(name);
      Button.addDefaultListener(
        node,
        () => isDragged || openGuildPage(enter),
        'scale',
        () => (isDragged = false),
        ({ x, y, startX, startY }) => (isDragged ||= Math.hypot(x - startX, y - startY) >= DRAG),
      );
      RedPointUtils.setRedPoint(NodeUtils.need(node, 'board_title'), badges);
    }
  }

  private setMapEffect(map: SceneNode): void {
    const [car, carShadow, plane, planeShadow, flag] = ['store_car', 'store_car_shadow', 'air_plane', 'plane_shadow', 'waving_flag'].map(
      (name) => this.need(name),
    );
    GuildEffect.setGuildStoreCarEffect(car, carShadow);
    plane.zIndex = MAX_Z;
    GuildEffect.setGuildMovingAirPlane(plane, planeShadow, map);
    Ani.createAsync('ui/guild_waving_flag', 'guild_waving_flag', (ani) => ani && flag.addChild(ani), flag, undefined, FRAME_MS);
    // The smaller y is, the further in front the flag stands: y = 100 gives 9900. From 0 downwards
    // its height is added, so y = -50 with a height of 80 gives 10130.
    flag.zIndex = 10_000 - flag.y + (flag.y <= 0 ? flag.height : 0);
    for (const cloud of this.need('cloud_node').children) GuildEffect.setGuildMapCloudMove(cloud);
  }

  private showMerchant(): void {
    // While nothing is known of the guild, 0 stands in for the time of the goods.
    const isThere = SDGuild.isMerchantThere(GuildBase.curGuildBaseInfo?.goodsUpdateTime ?? 0);
    const store = this.need('enter_store');
    fill(store, { goods_box: isThere });
    // The goods box above follows the time at each call; what comes below is done once.
    if (!isThere || this.hasMerchant) return;
    // Set before the animation is made, as that takes time and an update in between would start a
    // second one.
    this.hasMerchant = true;
    Ani.createAsync(
      'ui/guild_merchant_loud',
      'guild_merchant_loud',
      (ani) => ani && store.addChild(ani.pos(-5, 165)),
      store,
      undefined,
      FRAME_MS,
    );
    ITimer.loop(E_Timer.Second, store, () => floatNote(store));
  }

  override destroy(): boolean {
    // Sent before the base class clears up, while the map still exists. The check of destroyed
    // keeps a repeated call from sending it again.
    if (this.guildMap && !this.destroyed) IAsync.dispatch(E_AsyncEvent.GuildMapCreateDestroy, false, this.guildMap);
    return super.destroy();
  }
}

/** The merchant sings. */
function floatNote(store: SceneNode): void {
  const note = new MyImage(`images/uis/guild/main/lm_enter_srm_${MathUtils.random(1, 4)}`).pos(0, 150);
  note.name = 'floating_note';
  note.scale = 0.5;
  // Behind his horn.
  store.addChild(note, -1);
  // Where the note ends up, drawn by lot around a middle: random() = 0.5 gives x 0, y 200, angle 0
  // and scale 1, while 0.25 gives x -50, y 175, angle -90 and scale 0.9.
  const to = {
    x: 200 * (random() - 0.5),
    y: 150 + 100 * random(),
    angle: 360 * (random() - 0.5),
    opacity: 0,
    scale: 0.8 + 0.4 * random(),
  };
  // The note removes itself at the end; with a new one each second they would otherwise pile up in
  // the store node.
  animate(note, [{ to, in: 2 + 2 * random(), ease: 'sineOutIn' }, () => note.destroy()]);
}
