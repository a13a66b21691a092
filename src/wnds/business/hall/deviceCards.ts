// What the strip of devices and their catalogue have in common: the words on a card, and how the player is led to one.
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { StringUtils } from '../../../api/utils/StringUtils';
import { type CDDevice, type CDDeviceLevel, CDDeviceType, CDPlayerProperty } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { Device } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_BIZWorldEvent, E_PlayerPropertyId, E_ResId, E_SyncEvent, E_TaskType } from '../../../shared/enums';
import { CEDeviceLevel } from '../../../shared/excel_extend/device';
import { CEPlayerExp, CEPlayerLevel } from '../../../shared/excel_extend/player';
import { SDDevice } from '../../../shared/server_data/SDDevice';
import { type BoardNeeds, SDMiniWorld } from '../../../shared/server_data/SDMiniWorld';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { SDRes } from '../../../shared/server_data/SDRes';
import { cheapestGrowth } from '../../../shared/server_data/terms';
import { WndTrans } from '../../com/WndTrans';
import { GuideLight } from '../../new_guide/GuideLight';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { weakNode } from '../../new_guide/guideNodes';
import { WndGuideLight } from '../../new_guide/WndGuideLight';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { BIZWorld } from '../data/BIZWorld';

const { Popularity, CoinPerMin } = E_PlayerPropertyId;
const big = StringUtils.getBigNumberShow;

export const plain = (text: string): string => `<color=#512811>${text}</color>`;
export const judged = (text: string | number, isEnough: boolean): string => `<color=${isEnough ? '#309f28' : '#ec3b3b'}>${text}</color>`;

export const owned = ({ venueId, id }: CDDevice): Device | null => MyServer.sdPlayer.business.getVenue(venueId)?.getDevice(id) ?? null;
export const levelOf = (row: CDDevice): number => SDDevice.getMaxLevel(owned(row));
export const rowOf = ({ id }: CDDevice, level: number): CDDeviceLevel | null => CEDeviceLevel.deviceLevelMap.get(id)?.get(level) ?? null;
export const byRank = (a: CDDevice, b: CDDevice): number => a.rank - b.rank || a.deviceType - b.deviceType || a.id - b.id;

export const deviceIcon = ({ venueId, deviceType }: CDDevice, level: number): string =>
  GameIconUtils.getDeviceIconUrl(venueId, level, CDDeviceType.getData(deviceType)?.imgName ?? '');

/** Devices of all halls, and how many the player may have. */
export function deviceCap(): { readonly count: number; readonly most: number; readonly isLimit: boolean } {
  const { sdPlayer } = MyServer;
  const most = CEPlayerLevel.getConfig(SDRes.getResNum(sdPlayer, E_ResId.Experience))?.deviceMax ?? 0;
  const count = SDDevice.getAllVenueUnlockDeviceCount(sdPlayer);
  return { count, most, isLimit: count >= most };
}

export function capText(): string {
  const { count, most, isLimit } = deviceCap();
  return isLimit ? judged(`${count}/${most}`, false) : judged(count, true) + plain(`/${most}`);
}

/** The coins that the player has, beside a price. */
export function priceText(price: number): string {
  const held = SDRes.getResNum(MyServer.sdPlayer, E_ResId.Coin);
  return `<b>${judged(big(held), held >= price)}</b>${plain(`/${big(price)}`)}`;
}

export const isFamous = ({ unlockPop }: CDDeviceLevel): boolean => MyServer.sdPlayer.getProperty(Popularity) >= unlockPop;
export const isSkilled = ({ unlock5d: [attribute = 0, level = 0] }: CDDeviceLevel): boolean =>
  SDPlayer.calculatePlayerLevel(MyServer.sdPlayer, attribute) >= level;

/** The attribute that a level needs, with the title that comes with it. */
export const skillText = ({ unlock5d: [attribute = 0, level = 0] }: CDDeviceLevel): string =>
  `${CDPlayerProperty.getData(attribute)?.type ?? ''}Lv.${level}  ${CEPlayerExp.levelAllConfig.get(attribute)?.get(level)?.name ?? ''}`;

// ---- leading to a device ----

const { Property, MWUnLuckBoard, UnlockDevice, PhotoDevice } = E_TaskType;
/** Quests that a better hall brings closer. */
export const GROWTH_QUESTS: readonly E_TaskType[] = [Property, MWUnLuckBoard];

/** What the next board of the dice game still lacks, while the quest asks for one. */
function boardNeeds(): BoardNeeds | null {
  const { sdPlayer } = MyServer;
  return GuideWeak.taskConfig?.questType === MWUnLuckBoard ? SDMiniWorld.getNeeds(sdPlayer, sdPlayer.miniWorldMgr.level + 1) : null;
}

export function isGrowthQuest(): boolean {
  const [needs, quest] = [boardNeeds(), GuideWeak.taskConfig];
  if (needs) return !needs.popularity || !needs.devices;
  return quest?.questType === Property && [Popularity, CoinPerMin].includes(quest.param[0]);
}

/** The cheapest level that the player could buy now; of equal prices the first. Where all devices are asked for, new ones come first. */
export function cheapest(devices: readonly CDDevice[]): CDDeviceLevel | null {
  const missing = boardNeeds()?.devices === false ? devices.filter((row) => !levelOf(row)) : [];
  // At the limit better ones would not help: the first that is missing tells what is in the way.
  return missing.length && deviceCap().isLimit ? rowOf(missing[0], 1) : (cheapestOf(missing) ?? cheapestOf(devices));
}

const cheapestOf = (devices: readonly CDDevice[]): CDDeviceLevel | null => cheapestGrowth(MyServer.sdPlayer, devices);

/** The hand points at the button for quests about this device, and for those about a better hall when it is the cheapest. */
export function offerUnlock(button: SceneNode, row: CDDevice, devices: readonly CDDevice[]): void {
  weakNode(button, [UnlockDevice, PhotoDevice], { test: () => GuideWeak.deviceConfig === row });
  weakNode(button, GROWTH_QUESTS, { test: () => isGrowthQuest() && cheapest(devices)?.deviceId === row.id });
}

/** The cards of a list of devices. They are few, and show one device after the other. */
export class DeviceCards {
  private readonly cards = new Map<SceneNode, number>();
  private lit = 0;
  private litCard: SceneNode | null = null;

  constructor(
    private readonly view: SceneNode,
    private readonly devices: () => readonly CDDevice[],
  ) {
    if (GuideMain.GUIDE_ENABLE) this.leadLesson();
    let shownFor = 0;
    // The window takes its listeners off the world.
    BIZWorld.world?.on(E_BIZWorldEvent.ToBuildPhotoDevice, WndMgr.getNodeWnd(view) ?? view, (row: CDDevice) => {
      GuideWeak.deviceConfig = row;
      if (shownFor !== GuideWeak.guideIndex && view.activeInHierarchy && this.scrollTo(row.id)) shownFor = GuideWeak.guideIndex;
    });
  }

  /** A card has been drawn. */
  put(card: SceneNode, { id }: CDDevice): void {
    for (const [other, shown] of this.cards) if (shown === id) this.cards.delete(other);
    this.cards.set(card, id);
  }

  private get(deviceId: number): SceneNode | null {
    for (const [card, shown] of this.cards) if (shown === deviceId && card.activeInHierarchy) return card;
    return null;
  }

  /** False for a device that is not in the list. */
  scrollTo(deviceId: number): boolean {
    const at = this.devices().findIndex(({ id }) => id === deviceId);
    if (at >= 0) ScrollViewUtils.scrollItemInVisible(this.view, at);
    return at >= 0;
  }

  /** Dims all but the card from when it can be seen until it can't any more. Guides have the light first. */
  highLightDeviceZone(deviceId: number): void {
    if (GuideMain.isInGuideOrWaitToGuide() || GuideWeak.inGuide) return;
    this.lit = deviceId;
    this.endLight();
    ITimer.frameLoop(1, this.view, this.watchLight);
    this.view.on(E_SyncEvent.NodeDestroy, this.endLight);
  }

  private readonly watchLight = (): void => {
    const wnd = WndMgr.getNodeWnd(this.view);
    const card = wnd && WndMgr.isInTop(wnd, null, [WndGuideLight, WndTrans]) ? this.get(this.lit) : null;
    if (this.litCard) {
      if (card !== this.litCard || GuideMain.guideState.light?.node !== card) this.endLight();
    } else if (GuideMain.isInGuideOrWaitToGuide() || GuideWeak.inGuide) this.endLight();
    else if (card) {
      this.litCard = card;
      assign(GuideLight.setWeakGuideNode(card), { hideMask: false, hideHand: true, hideHandLight: true });
    }
  };

  private readonly endLight = (): void => {
    if (this.litCard && GuideMain.guideState.light?.node === this.litCard) GuideLight.close();
    this.litCard = null;
    ITimer.clear(this.view, this.watchLight);
  };

  /** The light of a lesson goes over to the button of the device that is to be built, and the list stays with it. */
  private leadLesson(): void {
    let isHeld = false;
    ITimer.frameLoop(1, this.view, () => {
      const { light, toBuildDevice, toBuildDeviceGuide } = GuideMain.guideState;
      const card = light && toBuildDeviceGuide && toBuildDevice && !levelOf(toBuildDevice) ? this.get(toBuildDevice.id) : null;
      const button = card && NodeUtils.need(card, 'btn_unlock');
      if (!light || !button?.activeInHierarchy) return;
      if (light.node !== button) light.node = button;
      const scroll = isHeld ? null : ScrollViewUtils.find(this.view);
      if (scroll) GuideLight.whenStopCanNotScroll(scroll);
      isHeld = true;
    });
  }
}
