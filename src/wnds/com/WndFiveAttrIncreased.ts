// One of the player's five dimensions has gained levels: what that brings is revealed piece by piece.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { Loader } from '../../api/io/Loader';
import { FlashLightUtils } from '../../api/nodes/shader/FlashLightUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../api/timer/ITimer';
import { CDDevice, CDDeviceLevel, CDDeviceType, CDItemType, CDPlayerProperty, CDVenue } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { GameReward } from '../../data/struct';
import { animate, Color, type SceneNode, TextLabel } from '../../engine';
import { E_BIZVenueType, type E_PlayerPropertyId } from '../../shared/enums';
import { CEPlayerExp } from '../../shared/excel_extend/player';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';

/**
 * Shows the rise of one dimension and then, section by section, what comes with it. `init` just
 * stores its arguments; once the prefab is there, `initPrefabUI` works out the present level and
 * `buildSections` fills the sections and queues the visible ones. `effectList` holds each of these
 * until its animation is over, and while it holds any, a touch beside the box has no effect. After
 * that `goOn` closes the window and either opens another for a rise that waits in local storage,
 * passing the callback along, or calls the callback.
 */
const FIRST_REVEAL = 250;
/**
 * Each further section waits this much longer: the first starts at 250, the second at 450, the
 * third at 650.
 */
const NEXT_REVEAL = 200;
/** The level tip's parts pass the first place on their way to the second. */
const LEVEL_Y = [-90, -60] as const;
/**
 * Limits the cells in the device section; further devices that match are left out.
 */
const MOST_DEVICES = 3;
/**
 * The longer side of a device's picture is brought to this length.
 */
const DEVICE_SIZE = 100;
const TITLE_FORM = 3;
/** The light adds to the colour of a text, and both texts have to stay readable on the pale panel. */
const LIGHTS = { attr_text: new Color(140, 60, 0), add_text: new Color(170, 0, 0) };

/**
 * Called from `goOn`, by the window that opens no successor.
 */
type Done = ((ok: true) => unknown) | null;

/** A dimension that rose meanwhile, and by how much. Whoever raises it leaves it on the device. */
export const pendingKeys = (): [property: string, levels: string] => {
  // The player's id is part of both keys, so that players who share a device keep their waiting
  // rises apart.
  const { playerId } = MyServer.sdPlayer;
  return [`__add_property__${playerId}`, `__add_level__${playerId}`];
};

export class WndFiveAttrIncreased extends PrefabUIWnd {
  propertyId: E_PlayerPropertyId = 0;
  addLevel = 0;
  /**
   * The level after the rise. The one before is not stored but worked out as `curLevel -
   * addLevel`.
   */
  curLevel = 0;
  /** Sections that are still being revealed, or will be. */
  private readonly effectList: SceneNode[] = [];
  /**
   * Handed to the next window when another rise is waiting, so that it is called once, at the end
   * of the chain.
   */
  private cb: Done = null;

  override init(_reward: GameReward | null, propertyId: E_PlayerPropertyId, addLevel: number, callback: Done = null): void {
    this.propertyId = propertyId;
    this.addLevel = addLevel;
    this.cb = callback;
    this.loadUIPrefab('ui/com/five_attr_increased');
  }

  override initPrefabUI(): void {
    const { propertyId } = this;
    const player = MyServer.sdPlayer;
    const title = this.need('title_spr');
    Loader.loadDynamicSprite(title, GameIconUtils.getPlayerAttrUrl(propertyId, TITLE_FORM));
    // Has to be known before `buildSections`, which takes both level texts and the choice of
    // devices from it.
    this.curLevel = SDPlayer.calculatePlayerLevel(player, propertyId);
    this.buildSections();
    const box = this.need('box');
    // Comes after the sections have been filled and switched on or off, so that the layout goes by
    // what is really shown. The alignment follows, as it depends on the resulting size.
    NodeUtils.updateLayout(box);
    NodeUtils.updateAlignment(this.prefabUINode);
    animate(title, [{ set: { scale: 0 } }, { to: { scale: 1 }, in: 0.2 }]);
    animate(box, [{ set: { scaleY: 0 } }, { to: { scaleY: 1 }, in: 0.2 }]);
    AudioMgr.playEffect('reward');
    // A touch beside the box leads to `goOn` instead of simply closing, since another rise may
    // have to follow.
    NodeUtils.touchNodesOutside([box], this, () => this.goOn());
  }

  // ---- sections ----

  private buildSections(): void {
    // With a present level of 7 and a gain of 2 the two texts read 5 and 7.
    this.need('pre_level', TextLabel).text = `${this.curLevel - this.addLevel}`;
    this.need('next_level', TextLabel).text = `${this.curLevel}`;
    // There may be no row for the property's present value. The bonus and the reward then stay
    // hidden, while the levels and any devices are still shown.
    const row = CEPlayerExp.getConfig(this.propertyId, MyServer.sdPlayer.getProperty(this.propertyId));
    const devices = this.unlockedDevices();
    // The order here is the order of the reveal. A hidden section takes no place in it: without
    // bonus and reward the devices come second, at 450 instead of 850.
    const sections: readonly (readonly [name: string, isShown: boolean])[] = [
      ['increase_tip', true],
      ['increase_attr', !!row && (row.addProType > 0 || row.addVenueGains > 0)],
      ['increase_reward', !!row?.rewardItem],
      ['unlock_device', devices.length > 0],
    ];
    if (row) this.showBonus(row);
    if (row?.rewardItem) GameItemUtils.showRes(this.need('reward_item'), row.rewardItem, row.rewardNum);
    this.showDevices(devices);
    // Runs after the contents are filled in, because `reveal` takes just those parts that are
    // active at that moment.
    for (const [name, isShown] of sections) {
      const section = this.need(name);
      section.active = isShown;
      if (isShown) this.reveal(section, name);
    }
  }

  private reveal(section: SceneNode, name: string): void {
    // `push` returns the new length, so the places run 0, 1, 2 and so on. This holds because the
    // sections are all queued in one go, before the first of them is taken out again in
    // `revealed`.
    const place = this.effectList.push(section) - 1;
    const parts = section.children.filter((part) => part.active);
    // The parts stay active and are merely transparent until `lift` fades them in.
    for (const part of parts) part.opacity = 0;
    const lift = (): void => {
      for (const part of parts) {
        // Positions are read when the timer fires and not while the section is built, so they are
        // those that the layout has given. A part at 0 fades in on its way to 10 and then rises to
        // 40. The level tip has fixed heights instead.
        const [first, last] = name === 'increase_tip' ? LEVEL_Y : [part.y + 10, part.y + 40];
        animate(part, [
          { to: { y: first, opacity: 255 }, in: 0.1 },
          { to: { y: last }, in: 0.2 },
        ]);
      }
      // 0.3 is the length of the two steps above, 0.1 and 0.2, so the section counts as revealed
      // when its parts have come to rest.
      animate(section, [0.3, () => this.revealed(section, name)]);
    };
    ITimer.once(FIRST_REVEAL + place * NEXT_REVEAL, section, lift);
  }

  private revealed(section: SceneNode, name: string): void {
    // A section is queued once and comes through here once, so it is found in the list. When the
    // last has gone, `goOn` reacts to touches.
    this.effectList.splice(this.effectList.indexOf(section), 1);
    if (name !== 'increase_attr') return;
    const shine = (label: keyof typeof LIGHTS): void => FlashLightUtils.show(this.need(label), LIGHTS[label], 45, 0.5, 1000, 2, 500);
    shine('attr_text');
    // The amount lights up 500 later than the text beside it.
    ITimer.once(500, section, shine, ['add_text']);
  }

  /** A property of the player's, or the income of a venue. */
  private showBonus(row: NonNullable<ReturnType<typeof CEPlayerExp.getConfig>>): void {
    // A property has precedence: the venue's texts are used when `addProType` is 0.
    const { addProType, addProNum, addVenueGains, addGainsType, addGainsNum, addSeverFixed } = row;
    const icon = this.need('text_list/icon');
    icon.active = addProType > 0;
    if (addProType) Loader.loadDynamicSprite(icon, GameIconUtils.getPlayerPropertyUrl(addProType, 'white'));
    const income = `${CDVenue.getData(addVenueGains)?.name ?? ''}${CDItemType.getData(addGainsType)?.name ?? ''}收益`;
    // An unknown property gives an empty text and number type 1 instead of an error.
    const { type = '', numType = 1 } = CDPlayerProperty.getData(addProType) ?? {};
    this.need('attr_text', TextLabel).text = addProType ? type : income;
    // `addGainsNum` counts hundredths of a percent: 250 becomes 2.5%. The street gets a fixed
    // amount without a percent sign.
    const gains = addVenueGains === E_BIZVenueType.Street ? `${addSeverFixed}` : `${addGainsNum / 100}%`;
    this.need('add_text', TextLabel).text = `+${addProType ? GameDescUtils.getNumStringByNumType(addProNum, numType) : gains}`;
  }

  private unlockedDevices(): CDDeviceLevel[] {
    // Keyed by device, so that one with several matching rows gets a single cell, for the row that
    // comes first in the table.
    const found = new Map<number, CDDeviceLevel>();
    for (const row of CDDeviceLevel.dataMap.getValues()) {
      const [property, level] = row.unlock5d;
      if (property === this.propertyId && level === this.curLevel && !found.has(row.deviceId)) found.set(row.deviceId, row);
    }
    return [...found.values()].slice(0, MOST_DEVICES);
  }

  private showDevices(rows: readonly CDDeviceLevel[]): void {
    const list = this.need('device_list');
    const deviceBox = this.need('device_box');
    list.clearChildren();
    for (const { deviceId, level, name } of rows) {
      const cell = NodeUtils.instantiate(deviceBox);
      cell.active = true;
      // The copy brings the template's position along, which means nothing inside the list.
      cell.x = cell.y = 0;
      list.addChild(cell);
      NodeUtils.need(cell, 'device_name', TextLabel).text = name;
      const device = CDDevice.getData(deviceId);
      const picture = NodeUtils.need(cell, 'device');
      Loader.loadDynamicSprite(
        picture,
        GameIconUtils.getDeviceIconUrl(device?.venueId ?? 0, level, CDDeviceType.getData(device?.deviceType)?.imgName ?? ''),
        () => {
          // Waits for the picture, whose size is not known earlier. One of 200 by 50 gets the
          // scale 0.5. The 1 keeps the division from running into a size of 0.
          picture.scale = DEVICE_SIZE / Math.max(picture.width, picture.height, 1);
        },
      );
    }
  }

  // ---- the end ----

  private goOn(): void {
    if (this.effectList.length) return;
    const keys = pendingKeys();
    // A missing or unreadable entry becomes 0, which below means that nothing is waiting.
    const [property, levels] = keys.map((key) => Number(Loader.getLocalStorage(key)) || 0);
    const { cb, propertyId } = this;
    this.close();
    // The dimension that has just been shown is not shown a second time; the chain ends here as
    // well.
    if (!property || property === propertyId) {
      cb?.(true);
      return;
    }
    WndFiveAttrIncreased.open(null, property, levels, cb);
    // Both values have been passed on by now. Left in place, they would bring up the same rise
    // again after a later one of another dimension.
    for (const key of keys) Loader.clearLocalStorage(key);
  }
}
