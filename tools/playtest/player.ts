// The player that `npm run playtest` plays, and his line to the server.
import { LocalServer } from '../../server/LocalServer';
import { Roles } from '../../server/Roles';
import { Session } from '../../server/Session';
import { answer } from '../../server/serve';
import { lastCalls } from '../../server/world';
import { MathUtils } from '../../src/api/math/MathUtils';
import { Random } from '../../src/api/math/Random';
import { useSettings } from '../../src/api/net/settings';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import * as t from '../../src/data/excel';
import type { Player } from '../../src/data/struct';
import { platform, type Socket, setRandomSource } from '../../src/engine';
import type { HeadlessPlatform } from '../../src/engine/platform/HeadlessPlatform';
import { E_GameFeature, E_MsgCode, E_ResId } from '../../src/shared/enums';
import type { GameApi, GameReply, GameRequest } from '../../src/shared/protocols/serviceProto_gameServer';
import { SDFeature } from '../../src/shared/server_data/SDFeature';
import { SDHero } from '../../src/shared/server_data/SDHero';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { loadTables } from '../../test/support/tables';
import '../../server/handlers';
import { temper } from './tempers';
import { weigh } from './worth';

/** He is kept in the file PLAYERS after his last day. */
const { PLAYERS } = process.env;
export const DAYS = Number(process.env['DAYS'] ?? 14);
/** So named, he is spared the lessons of things that he has done for days. */
const ACCOUNT = 'dev_playtest';
const SERVER = 's1';
const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;

export const luck = new Random(Number(process.env['SEED'] ?? 1));
/** From the first login on, so that a seed repeats its two weeks. */
export function seed(): void {
  MathUtils.comRandom.setSeed(1 + Math.floor(luck.randBySeed(1e6)));
  setRandomSource(() => luck.randBySeed(1));
}
seed();
export const pickOne = <V>(list: readonly V[]): V => list[Math.floor(luck.randBySeed(list.length))];

/** Why he could not do what he tried last. */
export let obstacle = '';
export function refuse(why: string): false {
  obstacle = why;
  return false;
}
const { ResNotEnough, PropertyNotEnough } = E_MsgCode;
const nameOf = (code: number): string =>
  code > ResNotEnough && code < PropertyNotEnough ? `no ${E_ResId[code - ResNotEnough]}` : (E_MsgCode[code] ?? `${code}`);

class Phone extends Session {
  /** Null when it is refused. That changes nothing, so nothing follows from it. */
  ask<K extends GameApi>(name: K, request: GameRequest<K>): GameReply<K> | null {
    const { taskCategory } = request as { taskCategory?: number };
    const result = weigh(this.player, today(), name, taskCategory, () => answer(name, this.player, request, this));
    if (!result.isSucc) {
      refuse(nameOf(Number(result.err.code)));
      return null;
    }
    this.settle();
    return result.res as GameReply<K>;
  }
}

export const { clock } = platform as HeadlessPlatform;
/** A midnight in UTC+8: always the same Wednesday, unless he is to be played on today. */
export const born = PLAYERS ? TimerUtils.getDayZeroTime(Date.now()) - DAYS * 24 * HOUR : Date.UTC(2024, 0, 9, 16);
clock.now = born;
export const today = (): number => Math.floor((clock.now - born) / 24 / HOUR) + 1;
useSettings({ serverUrl: 'http://127.0.0.1:8081/', scramblerKey: '0123456789abcdefghijklmnopqrstuvwxyz' });
loadTables();
const server = new LocalServer(new Roles('', ACCOUNT));
server.tokens.set(ACCOUNT, ACCOUNT);

let phone: Phone;
export let me = null as unknown as Player;
export const ask: Phone['ask'] = (name, request) => phone.ask(name, request);
export const has = (id: number): number => me.getRes(id);
export const isUnlocked = (feature: E_GameFeature): boolean => me.guideMgr.getFeatureUnlockLog(feature) > 0;
export const power = (): number => SDPlayer.getBattleTotalPower(me, 0);
export const quest = (): t.CDMainQuest | null => t.CDMainQuest.getData(me.taskMgr.getMainTaskKeys()[0]);
export const openShops = () => me.business.streetMgr.getBuildingValues().filter(({ unlockTime }) => unlockTime);
export const openHalls = () => me.business.getVenueValues().filter(({ id, unlockTime }) => id && unlockTime);

/** What he had when he left, and what of it was gone when he came back. */
let left = new Map<number, number>();
export const gone = new Map<string, number>();

export function logIn(): void {
  phone = new Phone(server, { send() {}, close() {} } as unknown as Socket, 'json', '');
  server.sessions.add(phone);
  ask('player/LoginGame', { token: ACCOUNT, serverId: SERVER, nickName: server.roles.all.length ? undefined : '馆长' });
  me = server.roles.all[0].player;
  for (const [id, count] of left) if (has(id) < count) gone.set(E_ResId[id], count - has(id));
}

export function logOut(): void {
  left = new Map(t.CDItemType.dataMap.getKeys().map((id) => [id, has(id)]));
  // What he asks goes past the line, which would note it.
  lastCalls.set(me, clock.now);
  phone.hangUp();
}

/** Screens open some features, and he has skipped them. */
export function openSkipped(): void {
  const { guideMgr } = me;
  const isDue = (row: t.CDUnlockFeature): boolean => row.unLockByClient > 0 && SDFeature.isReached(me, row);
  const reached = t.CDUnlockFeature.dataMap.getValues().flatMap((row) => (isDue(row) ? row.id : []));
  for (const feature of [E_GameFeature.Accredit, E_GameFeature.Exploration, ...reached])
    if (!guideMgr.getFeatureUnlockLog(feature)) guideMgr.putFeatureUnlockLog(feature, clock.now);
}

/** Beside whoever else is in the file. */
export function keep(): void {
  if (!PLAYERS) return;
  const roles = new Roles(PLAYERS);
  const last = roles.find(ACCOUNT, SERVER);
  if (last) roles.all.splice(roles.all.indexOf(last), 1);
  openSkipped();
  roles.all.push(...server.roles.all);
  roles.write();
}

/** Rating and stars; nobody is worth least. */
export function worthOf(id: number): number {
  const { starLevel = -9, subStarLevel = 0 } = me.heroMgr.getHero(id) ?? {};
  return (t.CDHeroBase.getData(id)?.score ?? 0) * 2 + 3 * (starLevel + subStarLevel / 5);
}
/** The best one first; or as the lists of the game show them. */
export const ranking = (): number[] =>
  temper.takesFirst
    ? me.heroMgr
        .getHeroValues()
        .toSorted(SDHero.byStars)
        .map(({ configId }) => configId)
    : [...me.heroMgr.getHeroKeys()].sort((a, b) => worthOf(b) - worthOf(a));
