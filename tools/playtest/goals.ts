import * as t from '../../src/data/excel';
import { E_PlayerPropertyId, E_ResId, E_TaskType } from '../../src/shared/enums';
import { CEPermitLevel } from '../../src/shared/excel_extend/pass';
import { SDBattleLevel } from '../../src/shared/server_data/SDBattleLevel';
import { SDBusiness } from '../../src/shared/server_data/SDBusiness';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { born, clock, DAYS, HOUR, me, openHalls, openShops, quest, today } from './player';

export const STAGES = 15;

const seen = new Set<string>();
/** By day: how often there was a feature, hall, shop, device, hero, weapon, customer, stage or rank that he had not had before. */
export const news = Array<number>(DAYS).fill(0);
const begin = () => ({ now: '', since: born, slowest: '', longest: 0 });
/** The stage and the main quest that he is at, since when, and which one has taken the most hours. */
export const steps = { stage: begin(), quest: begin() };

export function look(): void {
  const { guideMgr, heroMgr, business, chapter, weaponMgr } = me;
  const there = {
    feature: t.CDUnlockFeature.dataMap.getKeys().filter((id) => guideMgr.getFeatureUnlockLog(id)),
    place: [...openHalls(), ...openShops()].map(({ id }) => id),
    device: business.getVenueValues().flatMap((venue) => venue.getDeviceKeys()),
    hero: heroMgr.getHeroKeys(),
    weapon: weaponMgr.getWeaponKeys(),
    customer: business.customerMgr.getTypeInfoKeys(),
    stage: chapter.passLog.getKeys(),
    rank: [business.level],
  };
  const known = seen.size;
  for (const [kind, ids] of Object.entries(there)) for (const id of ids) seen.add(`${kind} ${id}`);
  if (seen.size > known) news[today() - 1]++;
  if (chapter.passLog.size() < STAGES) measure('stage', SDBattleLevel.levelToStr(chapter));
  if (quest()) measure('quest', `${quest()?.questId}`, quest()?.questType !== E_TaskType.PassBossLevel);
}

/** A quest that asks for a stage takes as long as that does, and doesn't count. */
function measure(kind: keyof typeof steps, now: string, counts = true): void {
  const step = steps[kind];
  if (step.now !== now) Object.assign(step, { now, since: clock.now });
  const hours = (clock.now - step.since) / HOUR;
  if (counts && hours > step.longest) Object.assign(step, { slowest: now, longest: hours });
}

/** How far he has come towards the last level. */
export function passShare(): number {
  const { id, exp } = me.passportMgr;
  return (100 * exp) / (CEPermitLevel.levelNeedExp.get(id)?.getValues().at(-1) ?? 1);
}

/** What heroes earn by themselves, in percent of all coins. */
export function shareOfHeroes(): number {
  const [all, others] = [false, true].map((noHero) => SDPlayer.getPlayerAttr(me, true, noHero).get(E_PlayerPropertyId.CoinPerMin) ?? 0);
  return (100 * (all - others)) / (SDBusiness.getIncomePerMin(me).get(E_ResId.Coin) ?? 1);
}
