// What the mansion does for the tutorial, and for the hand that explains quests: it shows the passers-by, and lets customers come.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { IAsync } from '../../../api/event/IAsync';
import { ISync } from '../../../api/event/ISync';
import { Loader } from '../../../api/io/Loader';
import { Button } from '../../../api/nodes/button/Button';
import { SimpleColorNode } from '../../../api/nodes/SimpleColorNode';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { CDConstant } from '../../../data/excel';
import type { VisitorActor } from '../../../data/struct_business';
import { animate, Prefab, SceneNode, Vector2 } from '../../../engine';
import {
  E_AsyncEvent,
  E_BIZConfig,
  E_BIZCustomerCreateFrom,
  E_BIZVenueType,
  E_BIZZIndex,
  E_Guide_Main,
  E_Guide_Short,
  E_SyncEvent,
  E_TaskType,
} from '../../../shared/enums';
import { dialogTitle } from '../../com/dialogTitle';
import { Passing } from '../../com/Passing';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { NEW_GUIDE_CONTENT_EVENT, NEW_GUIDE_FIND_NODE_EVENT } from '../../new_guide/guideEvents';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { BIZCamera } from '../common/BIZCamera';
import { BIZMansion } from '../data/mansion/BIZMansion';
import type { BIZBaseLayer } from '../layers/BIZBaseLayer';
import type { Doors } from './doors';

const { VisitorWalkMinY, VisitorWalkMaxY } = E_BIZConfig;
const ZONE = 'walk_zone_visitor';
const BLOCKER_Z = 999;
/** Stays free above the band in which people walk. */
const HEADROOM = 80;
const BANNER_Y = 0.26;
const BANNER_S = 5;
const RECRUIT_MS = 618;
/** Row of the number of customers whom the lesson lets come, and how many it is without one. */
const RECRUIT_ROW = 251;
const RECRUITS = 5;
/** Visitors within this share of the screen can be pointed at, and how long the tutorial's wish for one lasts. */
const SIGHT = 0.8;
/** They take the touches of those who pass behind them. */
const PANELS = ['main_task_info', 'wish_task_info', 'left', 'fu_li_layer'];
const ASKED_MS = 500;
const TO_GATE_MS = 888;
/** They are about visitors, who pass before the gate. */
const QUESTS: readonly number[] = [E_TaskType.RecruitCustomer, E_TaskType.ClickRecruitCustomer];

/** "Customers are coming" crosses the screen above everything but the words of a lesson, and a dialog's title. */
export function hearCustomersComing(screen: SceneNode): void {
  IAsync.on(E_AsyncEvent.PlayCustomerComeAni, screen, () =>
    Loader.loadRes('prefabs/new_guide/guide_tip_customer_coming', 'prefab', (_error, prefab) => {
      if (!screen.isValid) return;
      if (prefab instanceof Prefab) {
        AudioMgr.playEffect('customers_coming');
        const banner = NodeUtils.instantiate(prefab);
        const half = (WndMgr.sw + banner.width) / 2;
        assign(banner, { x: half, y: BANNER_Y * WndMgr.sh });
        WndMgr.baseLayer.addChild(banner, WndMgr.getZOrderIndex(E_WndPriority.PlayerGuide, 9));
        Passing.letThrough(banner);
        ITimer.frameLoop(1, banner, () => (banner.opacity = dialogTitle() ? 0 : 255));
        animate(banner, [{ to: { x: -half }, in: BANNER_S }, () => banner.destroy()]);
      }
      // Lessons wait for it, with or without a picture.
      IAsync.dispatch(E_AsyncEvent.StartPlayCustomerComeAni);
    }),
  );
}

/** While the lesson about visitors is still ahead. */
export function helpRecruitLesson(screen: SceneNode, scene: BIZBaseLayer, hud: SceneNode, map: SceneNode): void {
  if (!GuideMain.GUIDE_ENABLE || GuideMain.isStepDone(E_Guide_Main.Short, E_Guide_Short.RecruitCustomer)) return;
  const { venueActor } = scene;
  const zone = NodeUtils.need(map, ZONE);
  zone.height = VisitorWalkMaxY - VisitorWalkMinY;
  zone.y = VisitorWalkMinY + zone.height / 2 - venueActor.height / 2;

  let blockers: SceneNode[] = [];
  guideNode(ZONE, zone, () => {
    if (!blockers[0]?.isValid) blockers = blockAround(hud, zone);
    const to = new Vector2(scene.x, -(WndMgr.sh / 2 - (venueActor.height / 2 - VisitorWalkMinY)));
    BIZCamera.clampInView(venueActor, to);
    animate(scene, [{ to: { y: to.y }, in: 1 }]);
  });
  ISync.on(NEW_GUIDE_FIND_NODE_EVENT, scene, (name) => {
    if (name !== ZONE) for (const blocker of blockers.splice(0)) blocker.destroy();
  });
  ISync.on(NEW_GUIDE_CONTENT_EVENT, scene, (name, param) => {
    if (name !== 'start_recruit_customer') return false;
    let left = CDConstant.getData(RECRUIT_ROW)?.param || RECRUITS;
    const recruit = (): void => {
      BIZMansion.autoRecruitCustomer(null, E_BIZCustomerCreateFrom.PlayerGuide);
      if (--left > 0) return;
      ITimer.clear(screen, recruit);
      ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, 'stop_recruit_customer', param);
    };
    IAsync.on(E_AsyncEvent.StartPlayCustomerComeAni, screen, () => {
      ITimer.loop(RECRUIT_MS, screen, recruit);
      return true;
    });
    IAsync.dispatch(E_AsyncEvent.PlayCustomerComeAni);
    return true;
  });
}

/** Only the band with the visitors can be touched. */
function blockAround(hud: SceneNode, zone: SceneNode): SceneNode[] {
  const make = (anchorY: number): SceneNode => {
    const blocker = assign(new SimpleColorNode(), { anchorY });
    Button.addDefaultListener(blocker, () => {}, 'none');
    hud.addChild(blocker, BLOCKER_Z);
    return blocker;
  };
  const [upper, lower] = [make(0), make(1)];
  const edge = (side: number): number => NodeUtils.coverNodePos(zone, hud, { x: 0, y: (side * zone.height) / 2 }).y;
  const place = (): void => {
    upper.y = edge(1) + HEADROOM;
    lower.y = edge(-1);
  };
  ITimer.frameLoop(1, lower, place);
  place();
  return [upper, lower];
}

/** The hand follows the visitor who is nearest to the middle of the screen, as long as he is to be seen and touched. */
export function listenWeakGuide(scene: BIZBaseLayer, doors: Doors, hud: SceneNode): void {
  const target = new SceneNode('nearest_visitor');
  scene.layers[E_BIZZIndex.EventTip].addChild(target);
  let visitor: VisitorActor | null = null;
  let visitorId = 0;
  let askedAt = 0;
  let shownFor = 0;

  const distance = ({ x }: VisitorActor): number => Math.abs(x + scene.x);
  let panels: SceneNode[] = [];
  const isSeen = (one: VisitorActor): boolean => {
    const show = scene.actorShows.get(one.uniqId);
    if (!show?.skeleton || !show.showNode.activeInHierarchy || distance(one) >= (SIGHT * WndMgr.sw) / 2 / scene.scale) return false;
    // His middle, and the hand above his head: on a button it would seem to mean that one.
    const places = [0.5, 1.5].map((part) => scene.toWorld({ x: one.x, y: one.y + part * one.height }));
    return !panels.some((panel) => places.some((place) => panel.holds(place)));
  };
  const follow = (): void => {
    const { inGuide, quest, guideIndex } = GuideWeak;
    if (guideIndex !== shownFor && scene.activeInHierarchy && QUESTS.includes(quest?.questType ?? 0)) {
      shownFor = guideIndex;
      doors.gotoDoor(E_BIZVenueType.FightHall, TO_GATE_MS);
    }
    if (!inGuide && ITimer.getFrameTime() - askedAt > ASKED_MS) {
      target.active = false;
      return;
    }
    panels = PANELS.flatMap((name) => NodeUtils.getChildByName(hud, name) ?? []).filter((panel) => panel.activeInHierarchy);
    if (!visitor?.isSame(visitorId) || !isSeen(visitor)) {
      const seen = scene.venueActor.venue.getVisitorValues().filter(isSeen);
      visitor = seen.toSorted((a, b) => distance(a) - distance(b))[0] ?? null;
      visitorId = visitor?.uniqId ?? 0;
    }
    target.active = !!visitor;
    if (!visitor) return;
    const { x, y, width, height } = visitor;
    assign(target, { x, y: y + height / 2, width, height });
  };
  ITimer.frameLoop(1, target, follow);
  target.active = false;

  weakNode(target, QUESTS, { angle: 270, outside: true });
  ISync.on(E_SyncEvent.GuideRecruitCustomer, target, (notInStrongGuide = false, force = false) => {
    askedAt = ITimer.getFrameTime();
    follow();
    const light = visitor && GuideWeak.addClickNode(target, true, notInStrongGuide, force);
    if (light) assign(light, { handShowAngle: 270, hideHandLight: true, handOutOfZone: true, handScale: 0.6 });
    if (!JumpPageUtils.jumpNeedGuide) return;
    JumpPageUtils.jumpNeedGuide = false;
    JumpPageUtils.jumpGuideState = true;
  });
}
