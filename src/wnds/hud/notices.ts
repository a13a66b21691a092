// Lines that slide across the screen: how the idle battle goes, customers on their way, hints, the weather and the mood.
import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDChapterShowConfig, CDFeeling, CDWeather } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Business, E_Business } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_BIZVenueType } from '../../shared/enums';
import { BIZCustomer } from '../business/data/customer/BIZCustomer';
import { Attention } from '../com/Attention';
import { worldStates } from '../env/worldStates';
import { fill } from '../kit/fill';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';

const { Street } = E_BIZVenueType;
const BOARD = 'images/uis/main/bg_attention';
const HINT_MS = 5 * E_Timer.Minute;
/**
 * Wins are told up to this count; a loss is told once.
 */
const MOST_WINS = 3;
const MOOD_PAUSE_MS = 30_000;

export function addAttentionListener(hud: SceneNode): void {
  IAsync.on(E_AsyncEvent.AutoBattleFinish, hud, (isWin) => tellResult(hud, isWin));
  IAsync.on(E_AsyncEvent.ReceiveCustomerLimitMessage, hud, (text) => Attention.init(hud, text, BOARD, 'images/uis/main/icon_guest_full'));
  const hint = (): void => Attention.init(hud, '解锁和购买新设施、新场馆，可以提升人气值噢。', BOARD);
  // With the Street venue already there, neither the repeating hint nor its listener is set up.
  // The two listeners above must come before this return, as they are needed either way.
  if (MyServer.sdPlayer.business.getVenue(Street)) return;
  ITimer.loop(HINT_MS, hud, hint);
  IAsync.on(Business.EVENT_ID, hud, (_id: unknown, property: number) => {
    // Other business changes, and venue changes that still leave Street missing, answer false and
    // keep the hint repeating.
    if (property !== E_Business.VENUE || !MyServer.sdPlayer.business.getVenue(Street)) return false;
    ITimer.clear(hud, hint);
    return true;
  });
}

/** Only the first ones that he can see: the player knows then. */
function tellResult(hud: SceneNode, isWin: boolean): void {
  // Leaving before the counter is touched means that a result nobody could see doesn't use up one
  // of the tellings.
  if (!hud.activeInHierarchy) return;
  const { chapterId, bossLevel, autoFightPass } = MyServer.sdPlayer.chapter;
  const key = GameDescUtils.getLocalStorageKey(`__Is_Show_Auto_Battle_${isWin ? 'Win' : 'Lose'}__`);
  // Wins and losses count under separate keys. A missing or unreadable entry counts as 0.
  const told = Number(Loader.getLocalStorage(key)) || 0;
  // Stored win counts 0, 1 and 2 still let a line through, 3 doesn't. A win without autoFightPass
  // is skipped uncounted, so it can be told later.
  if (told >= (isWin ? MOST_WINS : 1) || (isWin && !autoFightPass)) return;
  Loader.setLocalStorage(key, `${told + 1}`);
  // A chapter without a row still gets a name: chapter 3 at boss level 5 becomes 神秘3-5.
  const level = `${CDChapterShowConfig.getData(chapterId)?.name ?? '神秘'}${chapterId}-${bossLevel}`;
  const text = isWin ? `已通过${level}，可以去挑战boss了` : `${level}挑战失败，快去提升一下战斗力吧。`;
  const look = isWin ? 'win' : 'lose';
  Attention.init(hud, text, `images/uis/main/tongzhi_${look}`, `images/common/embellish/tongzhi_${look}2`);
}

/** Date, time of day, weather and mood. */
export function updateEnv(hud: SceneNode): void {
  const row = NodeUtils.getChildByName(hud, 'env/state_layout');
  // This is tested once: if the row or its parent is off now, no listeners are added, and
  // switching it on later won't bring the states to life.
  if (MyServer.UnUseServer || !row?.active || !row.parent?.active) return;
  // A copy, because show merges changes into it and the object from worldStates() should stay as
  // it is.
  const states = { ...worldStates() };
  // Takes just the changed states but refills the whole row from the merged ones. An id of 0 or
  // less switches its icon off.
  const show = (changed: Partial<typeof states>): void => {
    Object.assign(states, changed);
    for (const [name, id] of Object.entries(states)) fill(row, { [name]: id > 0 ? [true, GameIconUtils.getStateSprUrl(id)] : false });
  };
  const tell = (text: string | undefined, id: number): void => {
    if (text) Attention.init(hud, text, BOARD, GameIconUtils.getStateSprUrl(id));
  };
  // Lets the first mood through whatever the frame time is.
  let lastMood = Number.NEGATIVE_INFINITY;
  IAsync.on(E_AsyncEvent.UpdateDate, row, (date) => show({ date }));
  IAsync.on(E_AsyncEvent.UpdateTime, row, (time) => show({ time }));
  IAsync.on(E_AsyncEvent.UpdateWeather, row, (weather) => {
    show({ weather });
    tell(CDWeather.getData(weather)?.tips, weather);
  });
  IAsync.on(E_AsyncEvent.UpdateMood, row, (mood) => {
    show({ mood });
    // The icon has changed by now; the pause holds back just the line. Told at 10 s, a mood at 35
    // s stays silent and one at 40 s is told again. A mood without tips starts the pause too.
    if (ITimer.getFrameTime() - lastMood < MOOD_PAUSE_MS) return;
    lastMood = ITimer.getFrameTime();
    tell(CDFeeling.getData(mood)?.tips, mood);
  });
  // Draws the starting states without sliding any line in.
  show({});
}

/** Where the layout has switched the label on. */
export function countCustomers(hud: SceneNode): void {
  const label = NodeUtils.need(hud, 'customer_num_word');
  if (!label.active) return;
  const show = (): void => fill(label, { '': BIZCustomer.customerIdMap.size() });
  ITimer.frameLoop(1, label, show);
  show();
}
