// What customers pay: it flies to a pile on the floor, and from there into the bar above when somebody picks it up. The icons are a
// picture of the pile; the simulation credits its whole amount.

import { AudioMgr } from '../../../api/audio/AudioMgr';
import { IAsync } from '../../../api/event/IAsync';
import { ISync } from '../../../api/event/ISync';
import { MathUtils } from '../../../api/math/MathUtils';
import { Button } from '../../../api/nodes/button/Button';
import { Label } from '../../../api/nodes/label/Label';
import { MyImage } from '../../../api/nodes/MyImage';
import { MyNode } from '../../../api/nodes/MyNode';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { MyServer } from '../../../data/MyServer';
import type { SBIZRewardArea, SBIZRewardFly, VenueActor } from '../../../data/struct_business';
import { animate, type Point, random, type SceneNode } from '../../../engine';
import {
  E_AsyncEvent,
  E_BIZActorEvent,
  E_BIZConfig,
  E_BIZVenueType,
  E_BIZZIndex,
  E_Guide_Main,
  E_Guide_Mansion,
  E_ResId,
  E_SyncEvent,
  E_TaskType,
} from '../../../shared/enums';
import { SDManagePrivilege } from '../../../shared/server_data/SDManagePrivilege';
import { BIZUiLayerUtils } from '../../hud/BIZUiLayerUtils';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { NEW_GUIDE_CLICK_EVENT } from '../../new_guide/guideEvents';
import { guideNode, unname, weakNode } from '../../new_guide/guideNodes';
import { resIcon } from '../../utils/GameIconUtils';
import { BIZPathFind } from '../data/BIZPathFind';
import { BIZReward } from '../data/venue/BIZReward';
import { BIZTouch } from '../data/venue/BIZTouch';
import type { BIZBaseLayer } from './BIZBaseLayer';

const { Coin, Diamond } = E_ResId;
const { Book, EnergyShards, EnergyCrystals, StarSoul, BattleReborn, CommonCampPiece, Chest1, Chest2, Chest3, Chest4, Chest5 } = E_ResId;
/** The bar has no entry for these: they vanish where they lie. */
const UNSHOWN = [Book, EnergyShards, EnergyCrystals, StarSoul, BattleReborn, CommonCampPiece, Chest1, Chest2, Chest3, Chest4, Chest5];
const LESSON_NODE = 'pick_up_venue_res';
const SCALE = 0.6;
const FLIGHT_S = E_BIZConfig.RewardFlyTime / 1000 + 0.1;
/** Where no cell is free near the pile. */
const SPREAD = { x: 50, y: 30 };
const ARC = 168;
const TOP_Z = 99_999;
const REBUILD_FRAMES = 5;
/** A finger that goes farther moves the view. */
const STILL = 30;
/** How long an icon waits before it flies up. */
const delayOf = (i: number): number => (i === 0 ? 0.15 : i === 1 ? 0.03 : i < 6 ? 0.015 * i : 0.005 * i);

const iconOf = (resId: number): MyImage => {
  const icon = new MyImage(resIcon(resId));
  icon.scale = SCALE;
  return icon;
};

/** In the lesson about the first customer the coins lie where the hand points. */
const isFirstPayment = (): boolean => {
  const { main, sub } = GuideMain.guideState;
  return GuideMain.GUIDE_ENABLE && main === E_Guide_Main.Mansion && sub === E_Guide_Mansion.NiuMoWang;
};

/** Cells around the pile where people can walk, as pairs; at least three if there are so many. */
function cellsAround(venue: VenueActor, area: Point): number[] {
  const { rowCount, colCount, walkAble } = venue.venue.pfInstance;
  const { row, col } = BIZPathFind.getRowCol(venue, area);
  const cells: number[] = [];
  for (let reach = 1; row >= 0 && cells.length < 6 && reach < Math.max(rowCount, colCount); reach++)
    for (let r = Math.max(0, row - reach); r <= Math.min(rowCount - 1, row + reach); r++)
      for (let c = Math.max(0, col - reach); c <= Math.min(colCount - 1, col + reach); c++) if (walkAble[r][c]) cells.push(r, c);
  return cells;
}

/** From the middle of the pile. */
function getDropPos(venue: VenueActor, area: Point, cells: readonly number[]): Point {
  if (isFirstPayment()) return { x: 0, y: -SPREAD.y };
  const cell = BIZPathFind.drawPos(venue, cells);
  if (!cell) return { x: MathUtils.random(-SPREAD.x, SPREAD.x), y: MathUtils.random(-SPREAD.y, SPREAD.y) };
  const { gridWidth, gridHeight } = venue.venue.pfInstance;
  const dx = (random() - 0.5) * (gridWidth - 2);
  const dy = (0.5 - Math.abs(dx) / gridWidth) * (gridHeight - 2) * (random() < 0.5 ? -1 : 1);
  return { x: cell.x - area.x + dx, y: cell.y - area.y + dy };
}

interface Icon {
  readonly resId: number;
  readonly node: MyImage;
}

class Pile {
  readonly icons: Icon[] = [];
  private readonly cells: number[];

  constructor(
    private readonly owner: BIZLayerPickupRes,
    private readonly venue: VenueActor,
    private readonly layer: BIZBaseLayer,
    private readonly area: SBIZRewardArea,
  ) {
    this.cells = cellsAround(venue, area);
  }

  private count(resId: number): number {
    return this.icons.filter((one) => one.resId === resId).length;
  }

  /** What has landed and what is about to; five of a kind stand for any number. */
  private most(resId: number): number {
    const flying = this.area.getFlyValues().filter(({ reward }) => reward.getRes(resId)).length;
    return Math.min(this.area.getDropCount(resId) + flying, E_BIZConfig.PickUpResSameResInAreaShowMaxCount);
  }

  /** What was credited while it was in the air lies there no more. */
  trim(): void {
    for (const { resId, node } of this.icons.splice(0)) {
      if (this.count(resId) < this.most(resId)) this.icons.push({ resId, node });
      else node.destroy();
    }
  }

  private drop(resId: number, offset: Point): void {
    const { area, icons, layer, venue, owner } = this;
    // The pile may have been credited, or made good, while the coin was in the air.
    if (this.count(resId) >= this.most(resId)) return;
    const node = iconOf(resId);
    node.anchorY = 0;
    layer.layers[E_BIZZIndex.ActorCover].addChild(node.pos(area.x + offset.x, area.y + offset.y));
    icons.push({ resId, node });
    const reveal = (): void => IAsync.dispatch(E_AsyncEvent.VenueScrollInMiddle, node);
    guideNode(LESSON_NODE, node, reveal);
    // Fingers that move or scale the view may begin on it.
    node.passTouches = true;
    const tap = (): void => {
      if (SDManagePrivilege.isCanOneClickPickupRes(MyServer.sdPlayer)) venue.dispatch(E_BIZActorEvent.VenuePickAllUpRes);
      else this.pickUp();
    };
    Button.addDefaultListener(
      node,
      ({ x, y, startX, startY }) => {
        // It travels with a view that is dragged.
        if (Math.hypot(x - startX, y - startY) > STILL) return;
        BIZTouch.letGo();
        if (!UNSHOWN.includes(resId)) AudioMgr.doNotPlayDefClickEffect();
        ITimer.frameOnce(1, layer, tap);
      },
      'none',
    );
    const hand = { angle: 270, outside: true, hasHandLight: false, reveal };
    const isChosen = (): boolean => owner.guidedIcon(resId) === node;
    weakNode(node, [E_TaskType.GetResCount], { ...hand, param: resId, test: isChosen });
    if (resId === Coin)
      weakNode(node, [E_TaskType.UnlockDevice], { ...hand, test: () => BIZUiLayerUtils.guideToPickUpCoin() && isChosen() });
  }

  /** As many as the pile has now: while nobody looked it may have grown, or have been taken. */
  rebuild(): void {
    const { area, venue, cells } = this;
    this.trim();
    for (const resId of area.dropCount.getKeys())
      for (let n = this.count(resId); n < area.getDropCount(resId); n++) this.drop(resId, getDropPos(venue, area, cells));
  }

  fly({ reward, x, y }: SBIZRewardFly): void {
    const { area, layer, venue, cells } = this;
    if (!reward.getResKeys().length) console.warn(` ${venue.aAName} 掉落了空资源`);
    const start = { x: x + (x > area.x ? -20 : 20), y };
    for (const resId of reward.getResKeys()) {
      const offset = getDropPos(venue, area, cells);
      const end = { x: area.x + offset.x, y: area.y + offset.y + 25.2 };
      const top = { x: start.x + 0.3 * (end.x - start.x), y: start.y + 0.3 * (end.y - start.y) + ARC };
      const coin = iconOf(resId);
      coin.name = 'coin';
      layer.addChild(coin.pos(start.x, start.y), TOP_Z);
      animate(coin, [
        { curve: [start, top, end], in: FLIGHT_S },
        () => {
          coin.destroy();
          this.drop(resId, offset);
        },
      ]);
    }
  }

  pickUp(): void {
    const { area, layer, venue } = this;
    const bar = layer.parent && NodeUtils.getChildByName(layer.parent, 'res_bar');
    if (!bar) return;
    const icons = this.icons.splice(0).filter(({ node }) => node.isValid);
    if (BIZUiLayerUtils.guideToPickUpCoin()) GuideWeak.giveUp();
    if (GuideWeak.taskConfig?.questType === E_TaskType.GetResCount) for (const { node } of icons) GuideWeak.mayBeComplete(node);
    area.pickupTime = venue.world.gameTime;
    for (const [k, resId] of area.reward.getResKeys().entries()) showGain(layer, area, resId, area.reward.getRes(resId), k);
    if (!this.flyToBar(icons, bar)) BIZReward.pickUpReward(venue, area.areaId);
    if (icons.length) ISync.dispatch(NEW_GUIDE_CLICK_EVENT, LESSON_NODE);
  }

  /** The pile is credited when the first one arrives. Tells whether any is on its way. */
  private flyToBar(icons: readonly Icon[], bar: SceneNode): boolean {
    const { area, venue } = this;
    const { areaId } = area;
    const venueId = venue.uniqId;
    const flying = new Set<number>();
    let isCredited = false;
    const credit = (): void => {
      if (!isCredited && venue.isSame(venueId)) BIZReward.pickUpReward(venue, areaId);
      isCredited = true;
    };
    for (const [i, { resId, node }] of icons.entries()) {
      // Controls that are hidden move nothing.
      const entry = bar.activeInHierarchy ? entryOf(bar, resId) : null;
      if (!entry) {
        node.destroy();
        continue;
      }
      flying.add(resId);
      // Also when the screen is closed meanwhile.
      node.on(E_SyncEvent.NodeDestroy, credit);
      const amount = area.reward.getRes(resId);
      flyUp(node, entry, delayOf(i), () => flying.delete(resId) && addRes(entry, resId, amount));
    }
    if (flying.has(Coin) || flying.has(Diamond)) AudioMgr.playEffect('collect');
    return flying.size > 0;
  }
}

function entryOf(bar: SceneNode, resId: number): SceneNode | null {
  if (UNSHOWN.includes(resId)) return null;
  if (resId !== Coin && resId !== Diamond) console.warn(`未知的资源类型:${resId}，先默认走金币`);
  const entry = NodeUtils.getChildByName(bar, resId === Diamond ? 'diamond' : 'coin');
  if (!entry) console.warn(`掉落特殊资源：${resId}`);
  return entry ?? NodeUtils.getChildByName(bar, 'diamond');
}

/** The counter of coins rolls up to its new number. */
function addRes(entry: SceneNode, resId: number, amount: number): void {
  if (resId === Coin && NodeUtils.getChildByName(entry, 'coin_value')) IAsync.dispatch(E_AsyncEvent.UpdateGoldMinEffect, amount, resId);
}

/** Keeps its place on the screen when it changes over to the bar. Nobody can pick it up any more. */
function flyUp(icon: MyImage, entry: SceneNode, delay: number, land: () => void): void {
  const { x, y } = NodeUtils.coverNodePos(icon, entry);
  const target = NodeUtils.need(entry, 'icon');
  Button.removeDefaultListener(icon);
  unname(icon);
  entry.addChild(icon.pos(x, y), 999);
  const side = target.x < x ? 1 : -1;
  const aside = (): number => x + side * (20 + MathUtils.random(0, 10));
  animate(icon, [
    delay,
    { to: { scale: 0.8 }, in: 0.01 },
    {
      curve: [
        { x: aside(), y: y + 100 },
        { x: aside(), y: y + ARC },
        { x: target.x, y: target.y - 30 },
      ],
      in: 0.45,
    },
    { to: { opacity: 0 }, in: 0.1 },
    () => {
      icon.destroy();
      land();
      animate(entry, [
        { to: { scale: 1.2 }, in: 0.2 },
        { to: { scale: 1 }, in: 0.2 },
      ]);
    },
  ]);
}

function showGain(layer: BIZBaseLayer, { x, y }: Point, resId: number, amount: number, k: number): void {
  const line = assign(new MyNode(), { name: '_res_add_box_', x, y: y + 30 });
  const icon = new MyImage(resIcon(resId)).pos(-25, 0);
  icon.scale = 0.5;
  const label = new Label(`+${amount}`, 0xa4f159, 24, 3, 0x291405, 0);
  label.anchorX = 0;
  line.addChild(icon);
  line.addChild(label);
  line.opacity = 0;
  layer.layers[E_BIZZIndex.EventTip].addChild(line, TOP_Z);
  animate(line, [
    0.5 * k,
    { to: { opacity: 255 }, in: 0.01 },
    { by: { y: 40 }, in: 0.5 },
    { to: { opacity: 0 }, in: 0.2 },
    () => line.destroy(),
  ]);
}

export class BIZLayerPickupRes {
  /** By area. */
  private readonly piles = new Map<number, Pile>();
  private guided: Icon | undefined;

  static init(venue: VenueActor, layer: BIZBaseLayer): void {
    if (venue.venue.venueType !== E_BIZVenueType.Mansion) new BIZLayerPickupRes(venue, layer);
  }

  /** While nobody looks, nothing flies; the piles are made good when the scene shows again. */
  private constructor(
    private readonly venue: VenueActor,
    private readonly layer: BIZBaseLayer,
  ) {
    const { piles } = this;
    const rebuild = (): void => {
      for (const area of venue.venue.getRewardValues()) this.pileOf(area).rebuild();
    };
    ITimer.frameOnce(REBUILD_FRAMES, layer, rebuild);
    let wasShown = true;
    ITimer.frameLoop(1, layer, () => {
      if (layer.activeInHierarchy && !wasShown) rebuild();
      wasShown = layer.activeInHierarchy;
    });
    const fly = (payment: SBIZRewardFly): void => {
      const area = venue.venue.getReward(payment.areaId);
      if (area && layer.activeInHierarchy) this.pileOf(area).fly(payment);
    };
    for (const area of venue.venue.getRewardValues()) for (const payment of area.getFlyValues()) fly(payment);
    venue.on(E_BIZActorEvent.FlyPay_Create, layer, fly);
    venue.on(E_BIZActorEvent.RewardZone_Update, layer, ({ areaId }: SBIZRewardArea) => piles.get(areaId)?.trim());
    venue.on(E_BIZActorEvent.VenuePickUpRes, layer, (areaId: number) => {
      if (layer.activeInHierarchy) piles.get(areaId)?.pickUp();
    });
    venue.on(E_BIZActorEvent.VenuePickAllUpRes, layer, () => {
      for (const pile of piles.values()) if (pile.icons.length) pile.pickUp();
    });
  }

  private pileOf(area: SBIZRewardArea): Pile {
    const pile = this.piles.get(area.areaId) ?? new Pile(this, this.venue, this.layer, area);
    this.piles.set(area.areaId, pile);
    return pile;
  }

  /** At which the hand points: the one nearest to the middle of the screen, for as long as that lies there. */
  guidedIcon(resId: number): SceneNode | undefined {
    const icons = [...this.piles.values()].flatMap((pile) => pile.icons).filter((icon) => icon.resId === resId);
    const offMiddle = ({ node }: Icon): number => Math.abs(node.x * this.layer.scale + this.layer.x);
    if (!icons.some(({ node }) => node === this.guided?.node)) [this.guided] = icons.sort((a, b) => offMiddle(a) - offMiddle(b));
    return this.guided?.node;
  }
}
