// A shop as it stands in the street: an empty lot with a sign, a building site, a parcel that waits to be opened, or a house.

import { AudioMgr } from '../../../api/audio/AudioMgr';
import { IAsync } from '../../../api/event/IAsync';
import { ISync } from '../../../api/event/ISync';
import { MathUtils } from '../../../api/math/MathUtils';
import { FlashLightUtils } from '../../../api/nodes/shader/FlashLightUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { CDBlockBuilding } from '../../../data/excel';
import { animate, type Motion, type Point, SceneNode } from '../../../engine';
import { SDK_Brisal } from '../../../sdk/brisal/SDK_Brisal';
import { E_AsyncEvent, E_BIZStreetBuilding, E_BIZWorldEvent, E_BIZZIndex, E_SyncEvent, E_TaskType } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { ask } from '../../kit/requests';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { NEW_GUIDE_CONTENT_EVENT } from '../../new_guide/guideEvents';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { pages } from '../../utils/pages';
import { E_ShopStage, finishTime, nextShop, recordOf, stageOf } from '../../utils/shopStage';
import { WndUtils } from '../../utils/WndUtils';
import { UnlockVenueEffectNode } from '../scenery/UnlockVenueEffectNode';
import type { BIZStreetLayer } from './BIZStreetLayer';
import { initDaiKaiFa } from './shopSign';

const PRESSED = 1.0618;
const PRESS_S = 0.381924;
/** How long the mansion keeps its news back while a shop has its moment, in world time. */
const LIGHT_MS = 1200;
const CELEBRATE_MS = 360;
/** Finished sites are looked at a little later, when the server agrees. */
const FINISH_MS = 128;
const SITE_SCALE = 0.7;
const { BasketballPark, SkatePark, FixingStore } = E_BIZStreetBuilding;
const SITE_SCALES: Partial<Record<number, number>> = { [BasketballPark]: 1.2, [SkatePark]: 1.2, [FixingStore]: 1 };
/** They are flat: the corners of their pictures are street, or a neighbour's. */
const PARKS: readonly number[] = [BasketballPark, SkatePark];
const STAR_MS = 100;
const OPEN_NODE = 'street_build_wait_to_open';

/** What the map has of a shop. */
interface Pieces {
  readonly house: SceneNode;
  readonly lot: SceneNode;
  readonly sign: SceneNode;
  /** They come with the house. */
  readonly decorations: readonly SceneNode[];
  /** The ground that the house covers. */
  readonly zone: readonly Point[];
}

export class StreetShop {
  readonly house: SceneNode;
  private stage: E_ShopStage | null = null;
  private pressing: Motion | null = null;
  private site: SceneNode | null = null;
  private parcel: SceneNode | null = null;
  /** Tells lessons that the player has tapped it. */
  private readonly report: () => void;

  /** The house keeps its place for taps while it can't be seen. */
  constructor(
    private readonly layer: BIZStreetLayer,
    readonly id: number,
    private readonly pieces: Pieces,
  ) {
    const { house, sign } = pieces;
    this.house = house;
    if (PARKS.includes(id) && pieces.zone.length < 4) console.warn(`建筑物点击范围异常 ${house.name}`);
    layer.renderSort.tie(sign, house);
    assign(layer.venueActor.venue.street?.getBuilding(id), { x: house.x, y: house.y });
    const reveal = (): void => layer.scrollTo(id);
    const told = guideNode('street_to_enter_build', house, undefined, id);
    this.report = () => told(id);
    const { BuildingWork, BuildingAccredit, BuildingLevel } = E_TaskType;
    weakNode(house, [BuildingWork, BuildingAccredit, BuildingLevel], { param: id, hasHandLight: true, reveal });
    if (stageOf(id) === E_ShopStage.Lot) {
      initDaiKaiFa(sign, id, layer);
      this.leadTo(sign);
    }
    this.updateBuildingShow();
  }

  private get isWanted(): boolean {
    const { taskConfig: quest } = GuideWeak;
    return this.id === (quest?.param[0] ?? nextShop(quest?.target));
  }

  /** For quests that want the shop open. */
  private leadTo(node: SceneNode): void {
    const reveal = (): void => this.layer.scrollTo(this.id);
    weakNode(node, [E_TaskType.UnlockBuilding], { angle: 270, outside: true, test: () => this.isWanted, reveal });
  }

  contains(point: Point): boolean {
    const { house, zone } = this.pieces;
    if (PARKS.includes(this.id)) return zone.some((_, i) => i % 4 === 0 && MathUtils.isPointInPolygon(point, zone.slice(i, i + 4)));
    const { x, y } = point;
    return Math.abs(x - house.x) <= house.width / 2 && y >= house.y && y <= house.y + house.height;
  }

  /** The player has tapped it, or what hangs over it. */
  choose(): void {
    // Another tap closes the menu. A lesson needs it open, and the player may have tapped before that.
    if (GuideMain.guideState.inGuide) IAsync.dispatch(E_AsyncEvent.HideBuildingButton);
    IAsync.dispatch(E_AsyncEvent.ShowBuildingButton, this.id);
    this.report();
  }

  press(isPressed: boolean): void {
    const { house } = this;
    const scale = isPressed ? PRESSED : 1;
    this.pressing?.stop();
    this.pressing = animate(house, [{ to: { scale }, in: (PRESS_S * Math.abs(scale - house.scale)) / (PRESSED - 1), ease: 'expoOut' }]);
  }

  updateBuildingShow(): void {
    const { id, house } = this;
    const { lot, sign, decorations } = this.pieces;
    const stage = stageOf(id);
    const before = this.stage;
    this.stage = stage;
    if (stage === before) return;
    sign.active = stage === E_ShopStage.Lot;
    lot.active = stage <= E_ShopStage.UnderConstruction;
    house.opacity = stage === E_ShopStage.Open ? 255 : 0;
    for (const piece of decorations) piece.active = stage === E_ShopStage.Open;
    this.site?.destroy();
    this.parcel?.destroy();
    this.site = this.parcel = null;
    if (stage === E_ShopStage.UnderConstruction) this.createBuildAni();
    else if (stage === E_ShopStage.Ready) this.createGiftBox();
    else if (stage === E_ShopStage.Open && before !== null) this.celebrate();
  }

  /** Before the house, where it sorts with it. */
  private place(node: SceneNode): void {
    const { x, y, parent } = this.house;
    assign(node, { x, y });
    parent?.addChild(node);
    this.layer.renderSort.tie(node, this.house);
  }

  private createBuildAni(): void {
    const { id, layer } = this;
    const start = recordOf(id)?.buildingTime ?? 0;
    const end = finishTime(id);
    const { x, y, height } = this.house;
    this.site = assign(new UnlockVenueEffectNode(start, end), { x, y: y + height / 3, scale: SITE_SCALES[id] ?? SITE_SCALE });
    layer.layers[E_BIZZIndex.OverActor].addChild(this.site, 100);
    ITimer.once(end - ITimer.getServerTime() + FINISH_MS, layer, () => this.updateBuildingShow());
  }

  private createGiftBox(): void {
    const { id, layer } = this;
    layer.load('business/mansion/building_wait_open', (parcel) => {
      if (this.stage !== E_ShopStage.Ready) return parcel.destroy();
      this.parcel = parcel;
      this.place(parcel);
      // Over the dark, so that they can be read by night.
      const words = NodeUtils.need(parcel, 'text');
      layer.layers[E_BIZZIndex.ClickUI].addChild(assign(words, { x: parcel.x, y: parcel.y + words.y }));
      parcel.on(E_SyncEvent.NodeDestroy, () => words.destroy());
      const box = NodeUtils.need(parcel, 'box');
      animate(
        box,
        [
          { to: { scaleY: 0.9 }, in: 0.1545 },
          { to: { scaleY: 1.05 }, in: 0.1545 },
          { to: { scaleY: 0.95 }, in: 0.07725 },
          { to: { scaleY: 1 }, in: 0.07725 },
          2.073,
        ],
        { times: Infinity },
      );
      const stars = NodeUtils.need(parcel, 'star_bg');
      const glitter = [...stars.children];
      const flashes: Motion[] = [];
      let next = 0;
      // Each star is over when its turn comes again.
      ITimer.loop(STAR_MS, stars, () => {
        if (!stars.activeInHierarchy) return;
        const at = next++ % glitter.length;
        const star = glitter[at];
        star.x = MathUtils.random(-stars.width / 2, stars.width / 2);
        star.y = MathUtils.random(0, stars.height);
        if (flashes[at]) flashes[at].restart();
        else flashes[at] = animate(star, [{ set: { scale: 0 } }, { to: { scale: 1 }, in: 0.5 }, 0.1, { set: { scale: 0 } }]);
      });
      const told = guideNode(OPEN_NODE, box);
      this.leadTo(box);
      fill(box, {
        '': () => {
          told();
          if (GuideWeak.inGuide) GuideWeak.giveUp();
          AudioMgr.playEffect('build_complete');
          if (WndUtils.GUIDE_DEBUG_BUILD_BUILDING_ID === id) ITimer.once(FINISH_MS, layer, () => this.openForDebug());
          else this.open();
        },
      });
    });
  }

  private async open(): Promise<void> {
    const { id } = this;
    const isOpened = !!(await ask('business/building/BuildingUnlockComplete', { buildingId: id }));
    ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, OPEN_NODE, isOpened);
    if (!isOpened || !SDK_Brisal.inUse) return;
    SDK_Brisal.track('StreetBuilding', {
      streetbuilding_id: id,
      streetbuilding_name: CDBlockBuilding.getData(id)?.name ?? `街区建筑${id}`,
      streetbuilding_level: recordOf(id)?.level ?? 1,
    });
  }

  /** On this device alone, so that the lesson can be played again. */
  private openForDebug(): void {
    const record = recordOf(this.id);
    if (record) record.unlockTime = ITimer.getServerTime();
    this.updateBuildingShow();
    ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, OPEN_NODE, true);
  }

  private celebrate(): void {
    const { id, house, layer } = this;
    for (const piece of this.pieces.decorations) FlashLightUtils.show(piece, null, 60, 0.2, 1000, 2, 200);
    FlashLightUtils.show(house, null, 60, 0.2, 500, 1, 200);
    layer.venueActor.world.dispatch(E_BIZWorldEvent.UnlockStreetBuildingLight, LIGHT_MS);
    // Lessons and offers wait until the player has seen it.
    const moment = new SceneNode('opening');
    layer.addChild(moment);
    WndUtils.nodeList.push(moment);
    ITimer.once(CELEBRATE_MS, moment, () => {
      pages.shopOpened.open(id);
      moment.destroy();
    });
  }
}
