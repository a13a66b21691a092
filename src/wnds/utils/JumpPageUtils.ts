// Leads the player to other screens. Tables name them by number; the features that own them say how to get there.
import { IAsync } from '../../api/event/IAsync';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import type { CDDevice } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { GameReward } from '../../data/struct';
import { E_AsyncEvent, E_BIZVenueType, type E_CardPoolType, type E_GameFeature, E_JumpType } from '../../shared/enums';
import { SDReward } from '../../shared/server_data/SDReward';
import { SDVenue } from '../../shared/server_data/SDVenue';
import { WndGuideLight } from '../new_guide/WndGuideLight';
import { isUnlocked } from './FeatureUnLockUtils';
import { GameParamUtils } from './GameParamUtils';
import { pages } from './pages';

/** Where a player comes from who enters the campaign. */
export type BattleVisit = 'home' | 'win' | 'jump';
/** Calls back with whether the player got there. */
export type Jump = (param: number, done: (ok: boolean) => void) => unknown;

interface Target {
  readonly jump: Jump;
  /** Without it nobody gets there. */
  readonly feature: E_GameFeature | 0;
}

/** Whoever is held up on his way to a hall may look around there later in peace. */
const PATIENCE_MS = 10_000;

export class JumpPageUtils {
  private static readonly targets = new Map<E_JumpType, Target>();

  // Kept by the screens that are open:
  /** Hall or street, 0 when neither is. */
  static curVenue: E_BIZVenueType | 0 = 0;
  /** Pool of the draw party. */
  static curCardPoolType: E_CardPoolType | 0 = 0;
  /** Type of the device that a task wants to see on a photo; the hall turns to it and forgets it. */
  static photoDevice = 0;

  /** The jump comes from a task: the target shall point at what to press … */
  static jumpNeedGuide = false;
  /** … and has begun to. */
  static jumpGuideState = false;

  /** How to get behind a curtain into a hall, and to the battles; the screens bring it. */
  static enterVenue: ((venue: E_BIZVenueType, arrived: () => void) => unknown) | null = null;
  static enterBattle: ((arrived?: () => void, visit?: BattleVisit) => unknown) | null = null;

  /** Called by features when the program loads. */
  static addTarget(type: E_JumpType, jump: Jump, feature: E_GameFeature | 0 = 0): void {
    JumpPageUtils.targets.set(type, { jump, feature });
  }

  static hasTarget(type: E_JumpType): boolean {
    return JumpPageUtils.targets.has(type);
  }

  static storePage(type: E_JumpType, param: number | null = 0, done: ((ok: boolean) => unknown) | null = null): void {
    endWait();
    const target = JumpPageUtils.targets.get(type);
    const end = (ok: boolean): void => {
      if (!ok) JumpPageUtils.jumpNeedGuide = false;
      done?.(ok);
    };
    if (target && (!target.feature || isUnlocked(target.feature))) target.jump(param ?? 0, end);
    else {
      SuspendTip.add('功能暂未解锁');
      end(false);
    }
  }

  /** Jumps that do more than open a screen. */
  static doSpecialOpenPage(type: E_JumpType, allowed: boolean): void {
    const { enterBattle } = JumpPageUtils;
    if (!allowed || !enterBattle) SuspendTip.add('功能暂未解锁');
    else if (type === E_JumpType.HangUpRewards) enterBattle(showAfkReward);
  }

  /** With a device, only when the player has it. Tells whether he gets there. */
  static openSpecialTrainingPage(venue: E_BIZVenueType, allowed: boolean, deviceId = 0): boolean {
    if (!isOpen(venue)) SuspendTip.add('场馆未解锁');
    else if (deviceId && !MyServer.sdPlayer.business.getVenue(venue)?.getDevice(deviceId)) SuspendTip.add('设施未解锁');
    else if (allowed) {
      const open = (): void => pages.specialTraining.open(venue);
      if (JumpPageUtils.curVenue === venue) open();
      else enterHall(venue, open);
      return true;
    }
    return false;
  }

  /** Goes on when the player has the hall before him. Tells whether he gets there. */
  static jumpToVenue(venue: E_BIZVenueType, arrived: () => unknown = () => {}): boolean {
    if (!isOpen(venue)) SuspendTip.add('场馆未解锁');
    return goTo(venue, arrived);
  }

  static jumpToVenueAndOpenDeviceLevelUp(venue: E_BIZVenueType): boolean {
    return goToDevices(venue, 0);
  }

  /** Without a device: to the devices of the hall that is open, or else of the fighting hall. */
  static jumpToDevice(device: Pick<CDDevice, 'id' | 'venueId'> | null): boolean {
    const { curVenue } = JumpPageUtils;
    const anyHall = curVenue && curVenue !== E_BIZVenueType.Street ? curVenue : E_BIZVenueType.FightHall;
    GameParamUtils.deviceJump = device?.id ?? 0;
    return goToDevices(device?.venueId ?? anyHall, device?.id ?? 0);
  }
}

const isOpen = (venue: E_BIZVenueType): boolean => SDVenue.isVenueOpen(MyServer.sdPlayer, venue);

function goToDevices(venue: E_BIZVenueType, deviceId: number): boolean {
  if (isOpen(venue) && JumpPageUtils.curVenue !== venue) GameParamUtils.deviceTrans = true;
  return goTo(venue, () => {
    IAsync.dispatch(E_AsyncEvent.ShowDeviceUnlockBox, true);
    if (deviceId) IAsync.dispatch(E_AsyncEvent.JumpScrollToDevice, deviceId);
  });
}

/** The player is in one place at a time: the way from the street into a hall leads past the mansion. */
function enterHall(venue: E_BIZVenueType, arrived: () => void): void {
  if (JumpPageUtils.curVenue === E_BIZVenueType.Street) pages.mansion.returnTo();
  JumpPageUtils.enterVenue?.(venue, arrived);
}

/** Closes what lies over the hall, or enters it, and goes on when the player has it before him. */
function goTo(venue: E_BIZVenueType, arrived: () => unknown): boolean {
  const { curVenue, enterVenue } = JumpPageUtils;
  if (!isOpen(venue) || (curVenue !== venue && !enterVenue)) return false;
  endWait();
  if (curVenue === venue) {
    pages.venue.returnTo();
    arrived();
    return true;
  }
  enterHall(venue, () => {});
  const since = ITimer.getFrameTime();
  waiting = (): void => {
    const isThere = JumpPageUtils.curVenue === venue && pages.venue.isOnTop([WndGuideLight]);
    if (isThere || ITimer.getFrameTime() - since > PATIENCE_MS) endWait();
    if (isThere) arrived();
  };
  ITimer.frameLoop(1, WndMgr.gameRunNode, waiting);
  return true;
}

let waiting: (() => void) | null = null;

function endWait(): void {
  if (waiting) ITimer.clear(WndMgr.gameRunNode, waiting);
  waiting = null;
}

/** Asks what the idle battle has earned, and shows it. False when there is no answer. */
export async function showAfkReward(): Promise<boolean> {
  const reply = await MyServer.read('battle/SearchBattleAfkReward', {});
  if (!reply.isSucc) return false;
  const earned = GameReward.create();
  SDReward.loadFromNet(earned, reply.res);
  pages.afkReward.open(earned);
  earned.destroy();
  return true;
}
