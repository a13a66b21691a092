// Nothing is taken for nothing: every service that costs something is asked again and again, until it has nothing more to give.
import { expect, test, vi } from 'vitest';
import { spendings } from '../../server/goods';
import { notesOf } from '../../server/kept';
import { isServed } from '../../server/serve';
import type { HashMap } from '../../src/api/struct/HashMap';
import { assign } from '../../src/api/utils/assign';
import * as excel from '../../src/data/excel';
import type { StateRecord } from '../../src/data/StateRecord';
import type { Player } from '../../src/data/struct';
import { platform, setRandomSource } from '../../src/engine';
import { samplePlayer } from '../../src/samples/player';
import { E_ExtendBuilding } from '../../src/shared/enums';
import { serviceProto } from '../../src/shared/protocols/serviceProto_gameServer';
import { play, requestsOf, type Scene, twinOf } from '../support/scene';
import { loadTables } from '../support/tables';

/** Requests of each service, and how often each of them is sent. */
const [MOST, AGAIN] = [24, 3];
const RICH = 1e6;
/** The client plays, fights, calls customers and mends devices by itself; these only take the price. A lost fight costs as much. */
const AT_THE_CLIENT = [
  'mini_world/MWMiniGameStart',
  'battle/energy/UseEnergy',
  'battle/energy_challenge/EnergyPassChallengeLevel',
  'battle/MonsterInvadePassLevel',
  'business/customer/UseVitality',
  'business/device/DeviceFix',
];

vi.spyOn(console, 'log').mockImplementation(() => {});
vi.spyOn(console, 'error').mockImplementation(() => {});
loadTables();
const now = Date.UTC(2024, 5, 26, 4);
platform.now = () => now;
setRandomSource(() => 0.5);

let spent = 0;
spendings.push((_player, _id, count) => (spent += count));

const services = Object.keys(serviceProto.declared).filter((name) => name.includes('/') && isServed(name) && !AT_THE_CLIENT.includes(name));
const goods = excel.CDItemType.dataMap.getKeys();

/** Counters of deeds and purchases are no effect. */
const COUNTERS = /^(value|valueMap|count|paramCount|buyCount.*|updateTime|resMap|taskHistoryStatistics|res)$/;
const stateOf = (player: Player): string =>
  JSON.stringify([player.stringify(false), notesOf(player)], (key, value) => (COUNTERS.test(key) ? undefined : value));
const isEmpty = (value: unknown): boolean => !value || (typeof value === 'object' && Object.values(value).every(isEmpty));

/** Those that have taken something at least once. */
const costly = new Set<string>();
let hasChanged = false;

/** False when it took something and refused, or gave nothing for it. */
function isFair({ player, call }: Scene, name: string, request: object): boolean {
  // Refusals leave him as he is.
  if (hasChanged) for (const id of goods) player.putRes(id, RICH);
  const before = costly.has(name) ? stateOf(player) : '';
  spent = 0;
  let reply: object | null = null;
  try {
    reply = call(name, request);
  } catch {
    // No client asks so.
  }
  hasChanged = !!reply || spent > 0;
  if (!spent) return true;
  costly.add(name);
  return !!reply && (!isEmpty(reply) || goods.some((id) => player.getRes(id) > RICH) || stateOf(player) !== before);
}

/** All features are open to him. */
function begin(player: Player): Scene {
  const scene = play(player);
  assign(player.playerInfo, { loginTime: 0 });
  scene.call('player/ScheduledUpdate');
  for (const id of excel.CDUnlockFeature.dataMap.getKeys()) player.guideMgr.putFeatureUnlockLog(id, 1);
  player.overviewMgr.putExpansionLog(E_ExtendBuilding.MiniWorld, 1);
  assign(player.eventMgr, { experience: RICH });
  assign(player.heroMgr.startingHero, { isActive: true });
  return scene;
}

/** He can still pay, but nothing is there that he could pay for: no cases, no customers, no tasks. */
function withNothing(scene: Scene): Scene {
  const empty = (record: StateRecord): void => {
    for (const { name, kind } of record.$declared.fields) {
      const value = (record as unknown as Record<string, StateRecord & HashMap<number, StateRecord>>)[name];
      if (kind.kind === 'record') empty(value);
      else if (kind.kind === 'records' && !/expendItem|generalCount/.test(name)) value.clear();
    }
  };
  empty(scene.player);
  return scene;
}

test('what changes nothing costs nothing', () => {
  const rich = begin(samplePlayer(now));
  const states = [rich, withNothing(twinOf(rich))];
  const unfair = services.flatMap((name) => {
    const requests = requestsOf(name, rich);
    const some = requests.filter((_, i) => (i * 7919) % requests.length < MOST);
    return states.flatMap((state) => {
      const scene = twinOf(state);
      hasChanged = true;
      return some.flatMap((request) =>
        Array.from({ length: AGAIN }, () => isFair(scene, name, request)).includes(false) ? `${name} ${JSON.stringify(request)}` : [],
      );
    });
  });
  expect(unfair).toEqual([]);
  expect(costly.size).toBeGreaterThan(35);
}, 120_000);
