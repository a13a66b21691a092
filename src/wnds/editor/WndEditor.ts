// The editor of a venue, which opens in place of the game in the scenes "map-…" (`/?scene=map-fight-hall`). It turns cells between
// free and blocked, and stores the devices that the scene lays out.

import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { Button } from '../../api/nodes/button/Button';
import { Label } from '../../api/nodes/label/Label';
import { MyNode } from '../../api/nodes/MyNode';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { Wnd } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { assign } from '../../api/utils/assign';
import { CDDeviceType } from '../../data/excel';
import type { VenueActor } from '../../data/struct_business';
import { Align, app, Color, type NodeTouch, type Point, Prefab, type SceneNode } from '../../engine';
import { E_BIZVenueType, E_EDWorldEventType } from '../../shared/enums';
import { CEDevice } from '../../shared/excel_extend/device';
import { BIZDeviceNodeData } from '../business/data/BIZDeviceNodeData';
import { BIZPathFind } from '../business/data/BIZPathFind';
import { BIZWorld } from '../business/data/BIZWorld';
import { FLAT, makeDeviceNode } from '../business/hall/HallDevices';
import { BIZGraphics } from '../business/layers/BIZGraphics';
import { BIZMap, EVENT_BIZ_MAP_LOAD_COMPLETE } from '../business/layers/BIZMap';
import { MansionSkinBg } from '../business/mansion_effect/venue/MansionSkinBg';
import { deviceData } from '../business/venueFiles';
import { fill } from '../kit/fill';
import { initBg } from '../utils/itemEffects';
import { EDDevice } from './EDDevice';
import { E_EDOperateMainType, EDWorld } from './EDWorld';

/**
 * The touch layer covers the venue, so the button has to lie above it and the view below.
 */
enum E_EDWndZIndex {
  Editor = 1,
  Touch = 2,
  UI = 3,
}

/**
 * Cells are drawn over the devices, otherwise a hall's floor would cover them.
 */
enum E_EDZIndex {
  Map = 1,
  Device = 2,
  Debug = 4,
}

const PLACE = '行列坐标：';
/** Of two devices the lower one lies in front. */
const BEHIND = 5000;
/**
 * Tint of the button while cells are being edited; white means that touches move the view.
 */
const EDITING = new Color(255, 120, 120);

export class WndEditor extends Wnd {
  override fullScreen = true;

  /**
   * The world must have been created before this, because the venue is taken from it. All three
   * layers share that one venue object, and through it the view's node and the touch events.
   */
  override init(venueType: E_BIZVenueType): void {
    const venue = BIZWorld.world?.getVenue(venueType);
    if (!venue) throw new Error(`there is no venue ${venueType}: the business has not begun`);
    WndMgr.fillScreen(this);
    initBg(this, venueType);
    this.addChild(new EDLayer(venue), E_EDWndZIndex.Editor);
    this.addChild(new EDTouchLayer(venue), E_EDWndZIndex.Touch);
    this.addChild(new EDUILayer(venue), E_EDWndZIndex.UI);
  }
}

/** The venue's view: its map, the scene's levels of devices, and its cells. */
class EDLayer extends MyNode {
  constructor(venue: VenueActor) {
    super();
    // The touch layer converts its positions through this node, so cells are found correctly after
    // the view has moved.
    venue.venue.node = this;
    const devices = new MyNode();
    // Registered before the map is created, so that its completion cannot be missed. Only the
    // mansion has its background replaced.
    IAsync.on(EVENT_BIZ_MAP_LOAD_COMPLETE, this, (venueType, map) => {
      if (map && venueType === E_BIZVenueType.Mansion) MansionSkinBg.updateBg(map);
    });
    this.addChild(new BIZMap(venue), E_EDZIndex.Map);
    this.addChild(devices, E_EDZIndex.Device);
    this.addChild(new BIZGraphics(venue, true), E_EDZIndex.Debug);
    // `filter` yields an array of its own, so moving levels out of the canvas does not disturb the
    // loop.
    for (const level of app.scene?.canvas.children.filter(({ name }) => name.includes('level')) ?? []) devices.addChild(level);
    // A scene that lays out levels is the source: its devices are written to the file as soon as
    // the editor opens. A scene without levels is shown from the stored file instead, and the
    // window may be gone by the time that is loaded, hence the check of `isValid`.
    if (devices.children.length) EDDevice.saveDeviceData(venue, devices);
    else deviceData.load(() => devices.isValid && showDevices(devices, venue.venue.venueType));
  }
}

/** Floor and walls of a hall are devices, too: without them there would be nothing to see under the cells. */
function showDevices(layer: SceneNode, venueType: E_BIZVenueType): void {
  // Each device is drawn as it looks at level 1; one without a record for that level adds nothing.
  for (const { id, deviceType } of CEDevice.deviceMap.get(venueType) ?? [])
    for (const entry of BIZDeviceNodeData.getDeviceNode(venueType, 1, id)?.node ?? []) {
      const node = makeDeviceNode(entry, venueType, 1, (one, path) => Loader.loadDynamicSprite(one, path, null, null, false));
      // Show types listed in FLAT have a fixed order. The others are sorted by height: y 300 gives
      // 4700 and y 100 gives 4900, so the lower device covers the higher one.
      layer.addChild(node, FLAT[CDDeviceType.getData(deviceType)?.showType ?? ''] ?? Math.round(BEHIND - entry.y));
    }
}

class EDTouchLayer extends MyNode {
  constructor(venue: VenueActor) {
    super();
    this.width = venue.width;
    this.height = venue.height;
    // The node is looked up at every touch, and without one the touch's own coordinates serve.
    const at = (touch: NodeTouch): Point => venue.venue.node?.toLocal(touch) ?? touch;
    // No click handler is given: EDWorld tells taps from strokes itself. A move also passes the
    // raw touch, whose dx and dy shift the camera.
    Button.addDefaultListener(
      this,
      null,
      'none',
      (touch) => EDWorld.touchStart(at(touch), venue),
      (touch) => EDWorld.touchMove(at(touch), venue, touch),
      (touch) => EDWorld.touchEnd(at(touch), venue),
    );
  }
}

class EDUILayer extends MyNode {
  constructor(venue: VenueActor) {
    super();
    NodeUtils.addDefaultWidget(this);
    const posLabel = new Label(PLACE, 0xffffff, 30, 3);
    posLabel.add(Align, { top: 30 });
    this.addChild(posLabel);
    // Shows the cell under the finger in either mode. A negative row means that the point lies
    // outside the grid.
    venue.useEvent().on(E_EDWorldEventType.TouchStart, this, (position: Point) => {
      const { row, col } = BIZPathFind.getRowCol(venue, position);
      posLabel.text = `${PLACE}${row}, ${col}`;
    });
    // The button appears only once its prefab has arrived, and not at all if the window was closed
    // meanwhile.
    Loader.loadRes('prefabs/business/btn-1', 'prefab', (_error, prefab) => {
      if (prefab instanceof Prefab && this.isValid) this.addWalkButton(prefab);
    });
  }

  private addWalkButton(prefab: Prefab): void {
    const { EditWalk, None } = E_EDOperateMainType;
    const button = assign(NodeUtils.instantiate(prefab), { name: 'edit-walk', width: 200 });
    button.add(Align, { left: 50, bottom: 50 });
    this.addChild(button);
    // The button joins after the layer was first laid out, so its margins have to be applied now.
    NodeUtils.updateAlignment(this);
    // Flips between the two modes. The mode lives in EDWorld, where the touch handlers read it at
    // each move and at each end, so a change takes effect at once.
    const toggle = (): void => {
      EDWorld.operateMainType = EDWorld.operateMainType === EditWalk ? None : EditWalk;
      button.color = EDWorld.operateMainType === EditWalk ? EDITING : Color.WHITE;
    };
    fill(button, { label: '编辑行走区域', '': toggle });
  }
}
