// The owner strolls to the shops to work on himself. Each shop trains one of his attributes, best in the states that it prefers.
import { Loader } from '../../../api/io/Loader';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDBlockBuilding, CDGeneralCount, CDPlayerProperty } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { E_ResId } from '../../../shared/enums';
import { CEPlayerExp } from '../../../shared/excel_extend/player';
import { SDGeneralCount } from '../../../shared/server_data/SDGeneralCount';
import { SDRes } from '../../../shared/server_data/SDRes';
import { WndBuyResDialog } from '../../com/WndBuyResDialog';
import { pendingKeys, WndFiveAttrIncreased } from '../../com/WndFiveAttrIncreased';
import type { WorldStates } from '../../env/worldStates';
import { fill } from '../../kit/fill';

const { ActionValue } = E_ResId;

export const attributeOf = (buildingId: number): number => CDBlockBuilding.getData(buildingId)?.unlockProperty[0] ?? 0;
export const attributeName = (attribute: number): string => CDPlayerProperty.getData(attribute)?.type ?? '';

/** Dates, times of day, weathers and moods share their ids. */
export function getBuildingPreference(buildingId: number): number[] {
  const row = CDBlockBuilding.getData(buildingId);
  return row ? [row.preferWeather, row.preferDate, row.preferTime, row.preferMood].flat().filter((id) => id > 0) : [];
}

/** Each entry that holds now; a state that is listed twice counts twice. */
export const matchesOf = (buildingId: number, states: WorldStates): number[] => {
  const now: readonly number[] = Object.values(states);
  return getBuildingPreference(buildingId).filter((id) => now.includes(id));
};

export const heldActions = (): number => SDRes.getResNum(MyServer.sdPlayer, ActionValue);

/** Action points, the time until the next one, and the way to more. */
export function showActions(box: SceneNode): void {
  const draw = (): void => {
    const { sdPlayer } = MyServer;
    const most = CDGeneralCount.getData(ActionValue)?.maxLimit ?? 0;
    const { period = 0 } = SDGeneralCount.getCountRecoverConfig(sdPlayer, ActionValue) ?? {};
    const left = Math.max(period - (ITimer.getServerTime() - SDGeneralCount.getUpdateTime(sdPlayer, ActionValue)), 0);
    const isFull = heldActions() >= most;
    fill(box, {
      text_action_value: `${heldActions()}/${most}`,
      'recover_time?': isFull ? null : [TimerUtils.getTimeDesc(left, 1), true],
    });
  };
  ITimer.loop(200, box, draw);
  fill(box, { btn_add_action: () => WndBuyResDialog.open(ActionValue) });
  draw();
}

export const expOf = (attribute: number): number => MyServer.sdPlayer.getProperty(attribute);

/** What is missing to the next level; empty at the last one. */
export function nextLevelText(attribute: number, name = ''): string {
  const next = CEPlayerExp.getNextConfig(attribute, expOf(attribute));
  if (!next) return '';
  const left = (CEPlayerExp.levelNeedAllExp.get(attribute)?.get(next.level) ?? 0) - expOf(attribute);
  return `还需<color=#e9653c> ${left} </c>点升级至<color=#e9653c>${name}Lv${next.level} ${next.name}</c>`;
}

// ---- levels that wait for their pop-up while a game or a talk goes on ----

const read = (): number[] => pendingKeys().map((key) => Number(Loader.getLocalStorage(key)) || 0);

export function parkLevels(attribute: number, levels: number): void {
  const [parked, before] = read();
  const [propertyKey, levelKey] = pendingKeys();
  Loader.setLocalStorage(propertyKey, `${attribute}`);
  Loader.setLocalStorage(levelKey, `${levels + (parked === attribute ? before : 0)}`);
}

/** Takes those of the attribute back. */
export function takeParked(attribute: number): number {
  const [parked, levels] = read();
  if (parked !== attribute) return 0;
  for (const key of pendingKeys()) Loader.clearLocalStorage(key);
  return levels;
}

export function showParked(): void {
  const [attribute] = read();
  const levels = attribute ? takeParked(attribute) : 0;
  if (levels > 0) WndFiveAttrIncreased.open(null, attribute, levels);
}

// ---- the last stroll, for the window with its result ----

export const lastStroll = {
  get buildingId(): number {
    return Number(Loader.getLocalStorage('buildingId')) || 0;
  },
  get gain(): number {
    return Number(Loader.getLocalStorage('totalSum')) || 0;
  },
  keep(buildingId: number, gain: number): void {
    Loader.setLocalStorage('buildingId', `${buildingId}`);
    Loader.setLocalStorage('totalSum', `${gain}`);
  },
};
