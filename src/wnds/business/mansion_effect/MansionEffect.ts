// Dresses the mansion's map: its front, the entrances of the halls, the ornaments, the sky and the night. All of it hangs below
// the map or the scene, and ends with them.
import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import { Business, E_Business, OverviewMgr, Venue } from '../../../data/struct';
import { SBIZMansionEffect } from '../../../data/struct_business';
import type { SceneNode } from '../../../engine';
import { E_AsyncEvent, E_BIZVenueType, E_BIZZIndex, E_ExtendBuilding } from '../../../shared/enums';
import { onChange } from '../../kit/follow';
import type { WndMansion } from '../mansion/WndMansion';
import { E_ME_Show } from '../scenery/E_ME_Show';
import { followTheNight, MANSION_NIGHT_MASK_DURATION } from '../scenery/night';
import { AccreditedDesk } from './entrance/AccreditedDesk';
import { FightingHall } from './entrance/FightingHall';
import { FloorHall } from './entrance/FloorHall';
import { MonopolyBtn } from './entrance/MonopolyBtn';
import { MansionEffectUtils } from './MansionEffectUtils';
import { Chomper } from './ornament/Chomper';
import { HouseLizard } from './ornament/HouseLizard';
import { MansionSky } from './ornament/MansionSky';
import { MansionTrans } from './ornament/MansionTrans';
import { PiggyBankCat } from './ornament/PiggyBankCat';
import { StandBird } from './ornament/StandBird';
import { BuildingBg } from './venue/BuildingBg';
import { MansionSkinBg } from './venue/MansionSkinBg';

/** These are drawn over the people. */
const NOT_IN_MAP_NODE = ['venue_light', 'venue_font_max'];
const CHECK_FRAMES = 10;
const DEBUG_BUILD_MS = 8000;
const TO_JAR_MS = 600;

export class MansionEffect {
  static wnd: WndMansion;
  /** What flies and crawls goes on where it was when the same player comes home again. */
  static effect: SBIZMansionEffect;
  private static effectPlayerId: string | null = null;
  /** Each map has its own: what was asked for an earlier one does not count. */
  private static loads = { count: 1 };
  private static pan = { nodeId: -1, until: 0 };

  /** The screen stays covered until this is 0. */
  static get unLoadedResCount(): number {
    return MansionEffect.loads.count;
  }

  static init(map: SceneNode, wnd: WndMansion): void {
    const { playerId } = MyServer.sdPlayer;
    MansionEffect.wnd = wnd;
    if (playerId !== MansionEffect.effectPlayerId) {
      MansionEffect.effect?.destroy();
      MansionEffect.effect = SBIZMansionEffect.create();
      MansionEffect.effectPlayerId = playerId;
    }
    MansionEffect.loads = { count: 0 };
    ITimer.callLater(map, MansionEffect.countLoad());
    if (E_ME_Show.DebugUnlockVenue) buildAgain(E_ME_Show.DebugUnlockVenue);

    MansionSkinBg.updateBg(map);
    BuildingBg.init(map);
    HouseLizard.init(map);
    Chomper.init(map);
    StandBird.init(NodeUtils.need(map, 'building_bg'));
    MansionTrans.init(map);
    AccreditedDesk.init(map);
    FightingHall.init(map);
    FloorHall.initAll(map);
    // The street has no door here, but somebody has to say that it is finished.
    MansionEffectUtils.confirmWhenBuilt(map, E_BIZVenueType.Street);
    MonopolyBtn.init(map);
    PiggyBankCat.init(map);
    showTipJar(NodeUtils.need(map, 'tip_jar'), map);
    MansionSky.init(map);
    followTheNight(NodeUtils.need(map, 'night_mask'), MANSION_NIGHT_MASK_DURATION);
    for (const [i, name] of NOT_IN_MAP_NODE.entries()) MansionEffect.overActors.addChild(NodeUtils.need(map, name), 1 + i);
  }

  static get overActors(): SceneNode {
    return MansionEffect.wnd.scene.layers[E_BIZZIndex.OverActor];
  }

  /** Something that the screen waits for. Call what comes back when it has ended, well or not. */
  static countLoad(): () => void {
    const { loads } = MansionEffect;
    loads.count++;
    return () => void loads.count--;
  }

  /** By its path below the mansion's pictures. */
  static loadDynamicSprite(node: SceneNode, name: string): void {
    Loader.loadDynamicSprite(node, `images/business/mansion/${name}`, MansionEffect.countLoad(), null, false);
  }

  /** Checks now, and again whenever something may have opened, until the check says that it is done. */
  static listenUpdate(node: SceneNode, check: () => boolean): void {
    let isDone = check();
    if (isDone) return;
    const again = (): void => {
      isDone ||= check();
      if (isDone) ITimer.clear(node, whileShown);
    };
    const whileShown = (): unknown => node.activeInHierarchy && again();
    onChange(node, again, Venue.TOTAL_EVENT_ID, [Business, E_Business.VENUE], OverviewMgr);
    ITimer.frameLoop(CHECK_FRAMES, node, whileShown);
  }

  /** Sets a part up, once, as soon as the player has what it needs. */
  static showWhen(node: SceneNode, isDue: () => unknown, show: () => unknown): void {
    MansionEffect.listenUpdate(node, () => {
      if (!isDue()) return false;
      show();
      return true;
    });
  }

  /** Brings a point of the node to the middle of the screen, unless the view is on its way there. */
  static gotoTargetNode(node: SceneNode, dx = 0, dy = 0, ms = 0): void {
    const now = ITimer.getFrameTime();
    if (node.id === MansionEffect.pan.nodeId && now < MansionEffect.pan.until) return;
    MansionEffect.pan = { nodeId: node.id, until: now + ms };
    const { x, y } = NodeUtils.coverNodePos(node, MansionEffect.wnd.scene, { x: dx, y: dy });
    IAsync.dispatch(E_AsyncEvent.VenueScrollInMiddle, { x, y, z: E_BIZVenueType.Mansion }, ms);
  }
}

/** The player sees where he has put it. */
function showTipJar(jar: SceneNode, map: SceneNode): void {
  let isNew = false;
  const hasOne = (): boolean => MyServer.sdPlayer.overviewMgr.getExpansionLog(E_ExtendBuilding.Tip) > 0;
  MansionEffect.showWhen(map, hasOne, () => {
    jar.active = true;
    if (isNew) MansionEffect.gotoTargetNode(jar, 0, 0, TO_JAR_MS);
  });
  isNew = true;
}

function buildAgain(hall: E_BIZVenueType): void {
  const venue = MyServer.sdPlayer.business.getVenue(hall);
  if (!venue) return;
  venue.unlockTime = 0;
  venue.buildingTime = ITimer.getServerTime() - MansionEffectUtils.constructionMs(hall) + DEBUG_BUILD_MS;
}
