// The guessing game of the street's management: which shops are right, which the player has picked, and since when it pays.
import { Loader } from '../../api/io/Loader';
import { MathUtils } from '../../api/math/MathUtils';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDBlockBuilding, CDIrrelevantChat, CDIrrelevantNews, CDRelevantChat, CDRelevantNews } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { StreetManage, TipInfo } from '../../data/struct';
import { GameDescUtils } from '../utils/GameDescUtils';

/**
 * Looked up afresh on each call, so the functions below work on whatever the player's data holds
 * at that moment.
 */
export const manageOf = (): StreetManage => MyServer.sdPlayer.business.streetMgr.streetManage;

/** Shops count with a value above 0. */
const keysOf = (map: { getKeys(): number[]; get(key: number): number | null }): number[] =>
  map.getKeys().filter((id) => (map.get(id) ?? 0) > 0);
/**
 * A shop can stay in the map with the value 0 and still not count: { 1: 1, 2: 0 } gives [1].
 */
export const rightShops = (): number[] => keysOf(manageOf().rightBuilding);
export const pickedShops = (): number[] => keysOf(manageOf().selectBuilding);
export const rightPicks = (): number[] => pickedShops().filter((id) => rightShops().includes(id));

/**
 * An id without a row gives an empty name, so namesOf returns as many entries as it was given ids.
 */
export const nameOf = (id: number): string => CDBlockBuilding.getData(id)?.name ?? '';
export const namesOf = (ids: readonly number[]): string[] => ids.map(nameOf);

/** "A、B和C" */
export const listed = (names: readonly string[]): string => names.map((name, i) => (['', '、'][i] ?? '和') + name).join('');

/** How long the choice has paid since the player last collected it; null when it doesn't. Before it pays, the former one has to end. */
export function effectTime(now = ITimer.getServerTime()): number | null {
  const { settingTime, lastRecvRewardTime, maxEffectiveTime: end } = manageOf();
  // Collecting restarts the count. Set at 1000, collected at 4000, ending at 9000: at 6000 the
  // choice has paid for 2000.
  const start = Math.max(settingTime, lastRecvRewardTime);
  // A start of 0 means that nothing was set or collected yet. Time past the end isn't counted (at
  // 12000 the example stays at 5000), and a start still ahead of now gives 0, not a negative time.
  return !start || start > end ? null : Math.max(Math.min(now, end) - start, 0);
}

const lit = (text: string, name: string, colour: string): string => text.replaceAll('xxx', `<color=${colour}>${name}</c>`);

export function newsOf({ isRelated, contentId }: TipInfo, colour: string): { title: string; content: string } {
  // The flag decides in which table contentId is looked up, so the id means nothing without it.
  const row = isRelated ? CDRelevantNews.getData(contentId) : CDIrrelevantNews.getData(contentId);
  return {
    title: row?.informationTitle ?? '',
    content: lit(row?.informationContent ?? '', isRelated ? nameOf(row?.buildingId ?? 0) : '', colour),
  };
}

export function chatOf({ isRelated, contentId }: TipInfo): string {
  // Unrelated lines go out as they are, with no name put in for 'xxx'.
  if (!isRelated) return CDIrrelevantChat.getData(contentId)?.informationContent ?? '';
  const row = CDRelevantChat.getData(contentId);
  return lit(row?.informationContent ?? '', row?.buildingName ?? '', '#279adc');
}

// ---- who chats today, the same until midnight ----

export type Sender = readonly [building: number, hero: number];
/**
 * Holds the hero's place in a pair when the shop has none to chat.
 */
const NOBODY = -1;

/**
 * Gives the draw kept on this device, or null whenever a new one has to be made.
 */
function stored(count: number): Sender[] | null {
  const [time, map] = ['street_business_random_time_', 'street_business_random_map_'].map((key) =>
    Loader.getLocalStorage(GameDescUtils.getLocalStorageKey(key)),
  );
  // The stored time is the midnight that ends the draw. A missing or unreadable time counts as 0
  // and so as expired.
  if (!map || ITimer.getServerTime() > (Number(time) || 0)) return null;
  try {
    const { 0: buildings, 1: heroes } = JSON.parse(map) as Record<number, unknown>;
    // A draw made when the street had fewer shops is too short now and gets replaced.
    if (!Array.isArray(buildings) || !Array.isArray(heroes) || buildings.length < count) return null;
    // The two arrays belong together by index; a missing or zero hero becomes NOBODY.
    return buildings.map((id, i): Sender => [Number(id) || 0, Number(heroes[i]) || NOBODY]);
  } catch {
    return null;
  }
}

/** Fewer than asked for while the street has fewer shops. */
export function getShowBuildingAndHero(count: number): Sender[] {
  const { streetMgr } = MyServer.sdPlayer.business;
  // The loop below splices ids out, so it needs a list of its own.
  const candidates = [...streetMgr.getBuildingKeys()];
  // With 2 shops and a count of 3, a stored draw of 2 has to be enough; otherwise each call would
  // draw again.
  const known = stored(Math.min(count, candidates.length));
  if (known) return known;
  const drawn: Sender[] = [];
  while (drawn.length < count && candidates.length) {
    // The drawn id leaves the candidates, so no shop comes up twice.
    const [id] = candidates.splice(MathUtils.random(0, candidates.length - 1), 1);
    const heroes =
      streetMgr
        .getBuilding(id)
        ?.accreditMgr.getAccreditHeroValues()
        .filter((hero) => hero > 0) ?? [];
    drawn.push([id, heroes.length ? MathUtils.pick(heroes) : NOBODY]);
  }
  // Sorted before it is stored, so later calls return the same order as this one.
  drawn.sort((a, b) => a[0] - b[0]);
  const tomorrow = TimerUtils.getDayZeroTime(ITimer.getServerTime()) + E_Timer.Day;
  const key = GameDescUtils.getLocalStorageKey;
  Loader.setLocalStorage(key('street_business_random_time_'), `${tomorrow}`);
  // The shape that stored() reads: shop ids under 0, their heroes under 1.
  Loader.setLocalStorage(
    key('street_business_random_map_'),
    JSON.stringify({ 0: drawn.map(([id]) => id), 1: drawn.map(([, hero]) => hero) }),
  );
  return drawn;
}
