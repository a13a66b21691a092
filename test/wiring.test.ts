// What features promise each other: nothing that one of them counts on is left to nobody.
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import '../server/handlers';
import '../server/LocalServer';
import { isServed } from '../server/serve';
import * as excel from '../src/data/excel';
import { emptySteps } from '../src/game/loginSteps';
import { E_JumpType, E_RedPointType, E_TaskType } from '../src/shared/enums';
import { serviceProto } from '../src/shared/protocols/serviceProto_gameServer';
import { TASK_STATES } from '../src/shared/server_data/taskStates';
import { homeChecks } from '../src/wnds/kit/homeChecks';
import { JumpPageUtils } from '../src/wnds/utils/JumpPageUtils';
import { pages } from '../src/wnds/utils/pages';
import { loadTables } from './support/tables';
import '../src/features';
import '../src/wnds/editor/devTools';

const code = (folder: string, without: RegExp): string =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.ts') && !without.test(file))
    .map((file) => readFileSync(`${folder}/${file}`, 'utf8'))
    .join('\n');
const client = code('src', /sample|^(?:engine|shared)\/|red_point\/(?!feature|sources)|ProtoRpcTracker/);

const namesOf = (members: object): string[] => Object.values(members).filter((name) => typeof name === 'string' && name !== 'EnumCount');

/** What the rows of all tables hold in these columns. */
function asked(...columns: string[]): number[] {
  loadTables();
  const rows = Object.values<{ dataMap: { getValues(): object[] } }>(excel).flatMap(({ dataMap }) => dataMap.getValues());
  return [...new Set(rows.flatMap((row) => columns.flatMap((column) => Reflect.get(row, column) || [])))];
}

test('each kind of badge stands on a button', () => {
  const unused = namesOf(E_RedPointType).filter((kind) => !new RegExp(`\\b${kind}\\b`).test(client));
  // The carnival has no page for its store.
  expect(unused).toEqual(['NewHappyCanReceiveReward', 'NewHappyCanReceiveFreeReward']);
});

test('each kind of jump, and each that a table names, leads somewhere', () => {
  const types = [...Object.values(E_JumpType).filter((type) => typeof type === 'number'), ...asked('skip', 'skipWindow', 'jump')];
  expect(types.filter((type) => !JumpPageUtils.hasTarget(type)).map((type) => E_JumpType[type] ?? type)).toEqual([]);
});

test('each step, page and hook is filled by a feature', () => {
  expect([...emptySteps(), ...homeChecks.empty]).toEqual([]);
  expect(Object.entries(pages).flatMap(([name, { wnd }]) => (wnd ? [] : name))).toEqual([]);

  const groups = client.matchAll(/^export const (\w*[hH]ooks|\w+Sources?|battleWindows|members|platformOffers) = \{\n(.*?)^\};/gms);
  const hooks = [...groups].flatMap(([, group, body]) => [...body.matchAll(/^ {2}(\w+)[(:]/gm)].map(([, name]) => `${group}.${name}`));
  expect(hooks).toContain('badgeSources.guild');
  expect(hooks.filter((hook) => !client.includes(`${hook} =`))).toEqual([]);
});

test('each service that the client calls has a handler', () => {
  const called = Object.keys(serviceProto.declared).filter((name) => name.includes('/') && client.includes(`'${name}'`));
  expect(called.length).toBeGreaterThan(100);
  expect(called.filter((name) => !isServed(name))).toEqual([]);
});

test('what a quest of the tables asks for is a state of the player, or the server counts it', () => {
  const server = code('server', /gameMaster/);
  const deeds = asked('questType').filter((type) => !(type in TASK_STATES));
  expect(deeds).toContain(E_TaskType.PVPCount);
  expect(deeds.map((type) => E_TaskType[type]).filter((name) => !new RegExp(`E_TaskType\\.${name}\\b`).test(server))).toEqual([]);
});
