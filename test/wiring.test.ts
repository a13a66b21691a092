// What features promise each other: nothing that one of them counts on is left to nobody.
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { parseSync } from 'rolldown/utils';
import { expect, test } from 'vitest';
import '../server/handlers';
import '../server/LocalServer';
import { newPlayer } from '../server/newPlayer';
import { isServed } from '../server/serve';
import * as excel from '../src/data/excel';
import type { StateRecord } from '../src/data/StateRecord';
import * as struct from '../src/data/struct';
import { emptySteps } from '../src/game/loginSteps';
import * as enums from '../src/shared/enums';
import {
  E_BuyItemType,
  E_Command,
  E_FriendAction,
  E_JumpType,
  E_PrivilegeType,
  E_RedPointType,
  E_ResId,
  E_RewardType,
  E_ShopId,
  E_SkinGetWay,
  E_TaskCountType,
  E_TaskType,
  E_VipPrivilegeType,
} from '../src/shared/enums';
import { serviceProto } from '../src/shared/protocols/serviceProto_gameServer';
import { TASK_STATES } from '../src/shared/server_data/taskStates';
import { homeChecks } from '../src/wnds/kit/homeChecks';
import { JumpPageUtils } from '../src/wnds/utils/JumpPageUtils';
import { pages } from '../src/wnds/utils/pages';
import { hasRedPointRule } from '../src/wnds/utils/red_point/rules';
import { loadTables } from './support/tables';
import '../src/features';
import '../src/wnds/editor/devTools';

/** Without comments: a mention is no use. */
function codeOf(file: string): string {
  // Paths are relative to the folder that the tests run in, so every folder named below counts
  // from the root of the project.
  const text = readFileSync(file, 'utf8');
  // The comments are cut from the last to the first, because a cut shifts only the text behind it.
  // With comments at 0–5 and 20–30, cutting 20–30 first leaves the places 0 and 5 true; the other
  // way round the second cut would hit code.
  return parseSync(file, text).comments.reduceRight((code, { start, end }) => code.slice(0, start) + code.slice(end), text);
}
/**
 * The pattern is tried on the path inside the folder, before the folder's name is put in front. So
 * "^shared\/" means the top of "src", while the files come back as "src/shared/...".
 */
const modules = (folder: string, without: RegExp): [file: string, text: string][] =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.ts') && !without.test(file))
    .map((file) => [`${folder}/${file}`, codeOf(`${folder}/${file}`)]);
const code = (folder: string, without: RegExp): string =>
  modules(folder, without)
    .map(([, text]) => text)
    .join('\n');
/**
 * Left out is what names things without using them: shared holds the enumerations, where each name
 * would be found, and the rules of the badges would make each badge look as if it stood on a
 * button. Widen this text and the searches below pass too easily.
 */
const client = code('src', /sample|^(?:engine|shared)\/|badges\.ts|red_point\/rules|ProtoRpcTracker/);
const server = code('server', /gameMaster/);
/**
 * The pattern fits only an empty path, so nothing is left out here.
 */
const rules = code('src/shared/server_data', /^$/);

/**
 * An enumeration of numbers also maps back from number to name, so { A: 0 } has the values 'A' and
 * 0; the strings among them are the names. If two members share a number, only the later name is
 * found.
 */
const namesOf = (members: object): string[] => Object.values(members).filter((name) => typeof name === 'string' && name !== 'EnumCount');

/**
 * Whatever the module of tables exports must have a dataMap: one export without it breaks each
 * test that asks for rows.
 */
function allRows(): Record<string, unknown>[] {
  loadTables();
  return Object.values<{ dataMap: { getValues(): object[] } }>(excel).flatMap(
    ({ dataMap }) => dataMap.getValues() as Record<string, unknown>[],
  );
}

/** What the rows of all tables hold in these columns. */
const asked = (...columns: string[]): number[] => [
  ...new Set(allRows().flatMap((row) => columns.flatMap((column) => (row[column] as number[]) || []))),
];

test('each kind of badge has a rule', () => {
  // The rules are asked by number; the names come back only so that a failure can be read.
  const kinds = Object.values(E_RedPointType).filter((kind) => typeof kind === 'number');
  expect(kinds.filter((kind) => !hasRedPointRule(kind)).map((kind) => E_RedPointType[kind])).toEqual([]);
});

test('each kind of badge stands on a button', () => {
  // Whole words are sought, or a kind whose name begins another one would count as used. The
  // expectation below is the exact list: once one of the two gets a button, the test fails until
  // its name is taken out here.
  const unused = namesOf(E_RedPointType).filter((kind) => !new RegExp(`\\b${kind}\\b`).test(client));
  // The carnival has no page for its store.
  expect(unused).toEqual(['NewHappyCanReceiveReward', 'NewHappyCanReceiveFreeReward']);
});

test('each kind of jump, and each that a table names, leads somewhere', () => {
  // Tables may name numbers that the enumeration does not have. They are checked all the same and
  // reported as bare numbers. A zero or an empty column asks for nothing and drops out in asked().
  const types = [...Object.values(E_JumpType).filter((type) => typeof type === 'number'), ...asked('skip', 'skipWindow', 'jump')];
  expect(types.filter((type) => !JumpPageUtils.hasTarget(type)).map((type) => E_JumpType[type] ?? type)).toEqual([]);
});

test('each step, page and hook is filled by a feature', () => {
  expect([...emptySteps(), ...homeChecks.empty]).toEqual([]);
  // A page without its window is reported by its name; flatMap takes a string as one item and does
  // not split it.
  expect(Object.entries(pages).flatMap(([name, { wnd }]) => (wnd ? [] : name))).toEqual([]);

  // Groups are found by how they are written: the brace ends the first line, and the body runs to
  // the first "};" at the start of a line. A group written on a single line is not seen.
  const groups = client.matchAll(/^export const (\w*[hH]ooks|\w+Sources?|battleWindows|members|platformOffers) = \{\n(.*?)^\};/gms);
  // Exactly two spaces stand before a direct member, so what lies deeper inside a hook is not
  // taken for one. The result reads like "offerSources.getSprintRank", and that text followed by "
  // =" must be found somewhere in the client.
  const hooks = [...groups].flatMap(([, group, body]) => [...body.matchAll(/^ {2}(\w+)[(:]/gm)].map(([, name]) => `${group}.${name}`));
  // One known hook must be among them; if the pattern stopped fitting, the list would be empty and
  // the next check would pass without checking anything.
  expect(hooks).toContain('offerSources.getSprintRank');
  expect(hooks.filter((hook) => !client.includes(`${hook} =`))).toEqual([]);
});

test('each service that the client calls has a handler', () => {
  // A service counts as called when its full name stands in single quotes in the client. Names put
  // together from parts go unnoticed.
  const called = Object.keys(serviceProto.declared).filter((name) => name.includes('/') && client.includes(`'${name}'`));
  // Guards the search itself: with hardly any names found, the next line would prove nothing.
  expect(called.length).toBeGreaterThan(100);
  expect(called.filter((name) => !isServed(name))).toEqual([]);
});

test('what a quest of the tables asks for is a state of the player, or the server counts it', () => {
  const uncounted = (types: readonly number[]): string[] =>
    types.map((type) => E_TaskType[type]).filter((name) => !new RegExp(`E_TaskType\\.${name}\\b`).test(server));
  // A type in TASK_STATES can be read from the player at any time, so the server need not count
  // it. What remains are deeds, and the server's code must name each of them as E_TaskType.
  const deeds = asked('questType').filter((type) => !(type in TASK_STATES));
  expect(deeds).toContain(E_TaskType.PVPCount);
  expect(uncounted(deeds)).toEqual([]);
  const isOpen = ({ countType, achievementId }: Record<string, unknown>): boolean =>
    countType !== E_TaskCountType.History && !achievementId;
  // Here the states are not taken out. A quest with the count type History, or one of an
  // achievement, may ask for a state; any other needs a type that the server counts, even if
  // TASK_STATES has it too.
  const fromNow = allRows().flatMap((row) => (row.questType && isOpen(row) ? [row.questType as number] : []));
  expect(uncounted([...new Set(fromNow)]), 'quests that count from their beginning on ask for deeds, not for states').toEqual([]);
});

// ---- the other way round: what the client hears, reads and offers comes from somewhere ----

test('each command and each act of a friend is sent', () => {
  // New customers come without being pushed.
  expect(namesOf(E_Command).filter((name) => !server.includes(`E_Command.${name}`))).toEqual(['PushCustomer']);
  // The server names an act either as a key in brackets, taken out of the enumeration beforehand,
  // or in full.
  expect(namesOf(E_FriendAction).filter((name) => !new RegExp(`\\[${name}\\]|E_FriendAction\\.${name}\\b`).test(server))).toEqual([]);
});

test('each event that is heard is raised', () => {
  const [heard, raised] = [new Set<string>(), new Set<string>()];
  const all = modules('src', /sample|^shared\/enums/);
  // Who stands in no other module is never made, and raises nothing.
  const used = new Set(
    all.flatMap(([file, text]) =>
      [...text.matchAll(/^(?:import|export|\} from)\b.*'(\..+)'; *$/gm)].map(([, path]) => join(dirname(file), path)),
    ),
  );
  // The main module is let through because nobody imports it. For the others the path is compared
  // without its ending, and a folder's index counts as the folder: './kit' imported in src/wnds
  // becomes 'src/wnds/kit', which is also what 'src/wnds/kit/index.ts' is cut down to.
  for (const [file, text] of all) {
    if (file !== 'src/main.ts' && !used.has(file.replace(/(\/index)?\.ts$/, ''))) continue;
    // Modules may give an enumeration a shorter name, or take single events out of it (next). Both
    // are led back to the full name, so that an event heard under one spelling meets the same
    // event raised under another.
    const aliases = new Map([...text.matchAll(/^const (\w+) = (E_\w*Event);/gm)].map(([, alias, kind]) => [alias, kind]));
    const own = [...text.matchAll(/^const \{([^}]*)\} = (E_\w*Event);/gm)].flatMap(([, list, kind]) =>
      list.split(',').flatMap((name) => (name.trim() ? [[name.trim(), kind]] : [])),
    );
    // Without the types of what events carry.
    for (const line of text.split('\n').filter((one) => !/^\s*\[E_\w+\.\w+\]: |^const \{/.test(one))) {
      // The line decides for all events on it: with on(, once( or hear( they are heard, without
      // they are raised. A call broken over several lines therefore has its event counted as
      // raised, unless the event stands beside the on(.
      const found = /\b(on|once|hear)\(/.test(line) ? heard : raised;
      for (const [, kind, name] of line.matchAll(/\b(\w+)\.(\w+)/g))
        if (/^E_\w*Event$/.test(aliases.get(kind) ?? kind)) found.add(`${aliases.get(kind) ?? kind}.${name}`);
      // A name taken out of its enumeration stands alone; behind a dot or inside a longer word it
      // is something else.
      for (const [name, kind] of own) if (new RegExp(`(?<![.\\w])${name}\\b`).test(line)) found.add(`${kind}.${name}`);
    }
  }
  // Keeps the patterns honest: if they found little, there would be little to miss.
  expect(heard.size).toBeGreaterThan(200);
  expect([...heard].filter((name) => !raised.has(name)).sort()).toEqual([
    'E_BDWorldEvent.ActorShowHp',
    'E_BDWorldEvent.CleanExistMonster',
    'E_BDWorldEvent.FormationDefenseSelectSkill',
    'E_BDWorldEvent.StorageDashSizeUpdate',
    'E_BIZWorldEvent.UI_OpenDoor',
    'E_SDKEvent.UMeng_Logout', // told on a line that listens to something else
  ]);
});

test('each field of the player that the client reads is filled by the server', () => {
  const capital = (name: string): string => name[0].toUpperCase() + name.slice(1);
  const read = new Set(code('src', /sample|^(?:engine|shared|data)\//).match(/\w+/g));
  // Taking fields out of an object, as in "{ a, b } = one", looks like a short way to write them.
  // It is removed first, or reading a field would count as filling it.
  const makers = `${server}\n${rules}`.replace(/\{[^{}]*\} = /g, '');
  // Counts as writing: an assignment, ++ on either side, a value in an object literal, a call of
  // put..., and a name standing alone in a literal. Setting 0 or false does not count, since that
  // is no more than a beginning.
  const writes = /\b(\w+)(?: (?:=|[-+]=|\|\|=) (?!0;|false;)|\+\+|: (?!0\b))|\+\+[\w.]*\.(\w+)|\bput(\w+)\(|(?<=[{,] )(\w+)(?=,| \})/g;
  // Of the groups of the pattern just one is filled in each match. From putSignLog( it takes
  // "SignLog", with a capital, which is why the fields below are looked up in both spellings.
  const written = new Set([...makers.matchAll(writes)].map((match) => match.slice(1).find(Boolean) ?? ''));
  const unfilled = Object.entries(struct).flatMap(([record, type]) => {
    const fields: StateRecord['$declared']['fields'] = Reflect.get(type, 'prototype')?.$declared?.fields ?? [];
    // The endings of the getters by kind of field. A map called signLog is read through
    // getSignLog, getSignLogKeys or getSignLogValues; scalars and nested records have no such
    // getters and are sought by their plain name.
    const ends = { scalar: [], list: [''], map: ['', 'Keys', 'Values'], records: ['', 'Keys', 'Values'], record: [] };
    return fields.flatMap(({ name, kind: { kind } }) => {
      const isRead = read.has(name) || ends[kind].some((end) => read.has(`get${capital(name)}${end}`));
      // A nested record is passed over, since it is its fields that get filled.
      return kind === 'record' || !isRead || written.has(name) || written.has(capital(name)) ? [] : `${record}.${name}`;
    });
  });
  // The client's own records, and counters whose names are put together.
  const others = /^(Battle(Record|FuncModule)|UpdateIncomeSync|GameReward|Reward\b)|\.(useNum|useDu|buyCountBy\w+)$/;
  expect(unfilled.filter((name) => !others.test(name))).toEqual([]);
});

test('each privilege that is sold has a rule, and each rule has somebody who sells it', () => {
  const sold = new Set(asked('privilegeType').map((type) => E_VipPrivilegeType[type]));
  // In this one module the enumeration goes by the name "type", so it is spelled out before the
  // search.
  const askers = `${readFileSync('src/shared/server_data/SDManagePrivilege.ts', 'utf8').replace(/\btype\./g, 'E_VipPrivilegeType.')}
    ${rules} ${server} ${code('src/wnds/battle', /sample/)} ${readFileSync('src/wnds/vip/conveniences.ts', 'utf8')}`;
  const isAsked = (name: string): boolean => new RegExp(`E_VipPrivilegeType\\.${name}\\b`).test(askers);
  const names = namesOf(E_VipPrivilegeType);
  expect(names.filter((name) => sold.has(name) && !isAsked(name))).toEqual([
    'JustGetRes', // the purchase itself pays it
  ]);
  // Nobody sells more cases yet.
  expect(names.filter((name) => !sold.has(name) && isAsked(name))).toEqual(['EventCountLimit']);
  expect(namesOf(E_PrivilegeType).filter((name) => !new RegExp(`\\b${name}\\b`).test(rules + client))).toEqual([]);
});

test('each shop with goods can be entered', () => {
  // Numbers without a name in E_ShopId are dropped.
  const shops = asked('shopId').flatMap((id) => E_ShopId[id] ?? []);
  // Windows of their own sell the last two.
  expect(shops.filter((name) => !client.includes(`E_ShopId.${name}`)).sort()).toEqual(['PushGoods', 'SpecialStore']);
});

test('each kind of reward can be granted, and each look and customer can be had', () => {
  const given = new Set<string>();
  // A column that ends in rewardType or itemType is read together with the column right behind it,
  // so the order of columns matters. Where both hold lists they go in step: types [A, B] with ids
  // [7, 8] give "A 7" and "B 8".
  for (const row of allRows())
    for (const [column, next] of Object.keys(row).map((name, i, all) => [name, all[i + 1]]))
      if (/(reward|item)Type$/i.test(column))
        for (const [i, kind] of [row[column]].flat().entries()) given.add(`${E_RewardType[kind as number]} ${[row[next]].flat()[i]}`);
  const kinds = new Set([...given].map((one) => one.split(' ')[0]));
  expect([...kinds].filter((kind) => !rules.includes(`[E_RewardType.${kind}]`))).toEqual([]);

  // What everybody begins with, and what comes by a rule.
  const begins = newPlayer('', '', { id: '', name: '' }, 1);
  const { settingsMgt: looks, business } = begins;
  // Names what nobody can get: neither a row gives it, nor does has() know another way to it.
  const left = (kind: string, { dataMap }: { dataMap: { getValues(): { id: number; name: string }[] } }, has: (id: number) => unknown) =>
    dataMap.getValues().flatMap(({ id, name }) => (given.has(`${kind} ${id}`) || has(id) ? [] : name));
  // A customer also comes if a new player has him already, or if his row states a condition.
  const comes = (id: number): boolean => !!business.customerMgr.getTypeInfo(id) || !!excel.CDCustomer.getData(id)?.condition;
  expect([
    ...left(
      'PlayerSkin',
      excel.CDPlayerSkin,
      (id) => looks.getPlayerSkinUnlock(id) || excel.CDPlayerSkin.getData(id)?.getWay === E_SkinGetWay.Vip,
    ),
    ...left('MansionSkin', excel.CDMansionSkin, (id) => looks.getMansionSkinUnlock(id)),
    ...left('Title', excel.CDTitleUnlock, (id) => looks.getTitleUnlock(id)),
    ...left('AvatarFrame', excel.CDHeadFrameUnlock, (id) => looks.getAvatarFrameUnlock(id)),
    ...left('UnlockCustomer', excel.CDCustomer, comes),
  ]).toEqual([]);
});

test('the end of an enumeration lies behind all of its members', () => {
  const short = Object.entries(enums).flatMap(([name, members]) => {
    // Without an EnumCount the end is Infinity and nothing can lie behind it. With members 0, 1, 2
    // and EnumCount 3 all is well; a member added behind it would get 4, be at or past the end,
    // and be reported.
    const { EnumCount = Infinity, ...others } = members as unknown as Record<string, unknown>;
    return Object.values(others).some((value) => typeof value === 'number' && value >= Number(EnumCount)) ? name : [];
  });
  expect(short).toEqual([]);
});

test('each resource has a source and a use', () => {
  const [given, asked] = [new Set<unknown>(), new Set<unknown>()];
  // The table of the items is left out: it describes them, and its columns say nothing about who
  // gives or takes.
  for (const row of allRows())
    for (const [column, value] of row instanceof excel.CDItemType ? [] : Object.entries(row)) {
      // Columns are told apart by name alone. If a name fits both patterns, the price wins;
      // columns that end in num or type hold no ids.
      const isPrice = /^(expend\w*|currencyType|needItem|item|itemId|changeItem)$/.test(column);
      const isReward = /reward|drop|gift|select|pointRes/i.test(column) && !/(num|type)$/i.test(column);
      if (isPrice || isReward) for (const id of [value].flat()) (isPrice ? asked : given).add(id);
    }
  // Whatever the server or its rules mention is left to them, and only the rest is checked against
  // the tables.
  const names = namesOf(E_ResId).filter((name) => !new RegExp(`\\b${name}\\b`).test(server + rules));
  const left = (has: (item: excel.CDItemType) => unknown): string[] =>
    names.filter((name) => {
      const item = excel.CDItemType.getData(E_ResId[name as keyof typeof E_ResId]);
      return item && !has(item);
    });
  // Other sizes of bags that there are; and nobody speaks of the first two.
  const spare = /^(Famous|DrawPoint|\w+Min5|\w+Min10|TwentyFourHour\w+|OneHourBattery)$/;
  expect(
    left(({ id }) => given.has(id)).filter((name) => !spare.test(name)),
    'neither rows nor the server give these',
  ).toEqual([]);
  // The rules find pieces of camps and chests by their numbers; points are counted, not spent.
  const counted = ['CommonPiece', 'CampPiece2', 'CampPiece3', 'LoginPoints', 'EventPoint', 'Chest2', 'Chest3', 'Chest4', 'Chest5'];
  // What the player can use from his bag has its use in that, even if no price names it.
  const useless = left(({ id, canUse }) => canUse || asked.has(id)).filter((name) => !counted.includes(name) && !spare.test(name));
  expect(useless, 'neither rows nor the server take these').toEqual([]);
});

test('each way to have an action is open', () => {
  loadTables();
  // Cuts the server before each "serve(" at the start of a line and keeps the word itself, so that
  // each part holds one handler with what follows it.
  const handlers = server.split(/^(?=serve\()/m);
  const closed = excel.CDExpendNum.dataMap.getValues().flatMap(({ id, freeMax, adMax, shareMax, resNum }) => {
    // How often each way may be taken; for the price it is the number of prices. A 0 closes that
    // way and asks for no handler.
    const ways = { Free: freeMax, AD: adMax, Share: shareMax, OtherRes: resNum.length };
    // Whoever takes the next way takes it for nothing or for the price.
    const own = handlers
      .filter((text) => new RegExp(`\\b${E_BuyItemType[id]}\\b`).test(text))
      .join('\n')
      .replaceAll('useNextItem(', 'E_ResBuyMethod.Free E_ResBuyMethod.OtherRes ');
    // A handler that deals with buyMethod in general takes all ways; otherwise the way must be
    // named. If no handler names the item, each of its ways is reported.
    return Object.entries(ways).flatMap(([way, count]) =>
      count && !new RegExp(`\\bbuyMethod\\b|E_ResBuyMethod\\.${way}\\b`).test(own) ? `${E_BuyItemType[id]} ${way}` : [],
    );
  });
  expect(closed).toEqual([
    'TemporalReset AD', // no screen offers a video for these
    'SpecificTrainingRefreshCount AD',
    'SpeedUpJob OtherRes',
    'ADGetRes AD',
    'EnergyChallengeSkillRefresh AD',
  ]);
});

test('each window is opened by somebody', () => {
  // Imports do not open anything, nor does an export, so these lines go first.
  const uses = client.replaceAll(/^(?:import|export) .*$/gm, '');
  const classes = [...client.matchAll(/^export class (Wnd\w+) extends/gm)].map(([, name]) => name);
  expect(classes).toContain('WndMansion');
  // A window is opened by its own open, or handed by class to bring, push or something that ends
  // in Poster.
  const isOpened = (name: string): boolean => new RegExp(`\\b${name}\\.open\\b|\\b(?:bring|push|\\w+Poster)\\(${name}\\b`).test(uses);
  // Ready for who needs them: other forms of windows that do open, and pages of the developers.
  const spare = [
    'WndAddEnergy',
    'WndBattleReborn',
    'WndCustomerUnlockCard',
    'WndItemFreeSelect',
    'WndRecruitHeroMain',
    'WndRegisterCreateName',
    'WndWebView',
  ];
  const single = ['WndLimitGiftChapter', 'WndLimitGiftHero', 'WndLimitGiftPlayer', 'WndLimitGiftWeapon'];
  const tools = ['WndPFTest', 'WndTestShader'];
  expect(classes.filter((name) => !isOpened(name)).sort()).toEqual([...spare, ...single, ...tools].sort());
});

test('what changes something at the game server is delivered: a bare call may be lost, or done twice', () => {
  const names = [...client.matchAll(/callApi\('([\w/]+)'/g)].map(([, name]) => name).filter((name) => name in serviceProto.declared);
  // Only calls that read may go out bare: asking twice changes nothing. Known by the last part of
  // the name, so "other/GetStorage" passes; a new call that changes something must not go through
  // callApi here.
  const reads = /\/(?:\w*(?:Get|Search)\w+|OrderStatus|LoginGame|RecoverCount|ScheduledUpdate)$/;
  expect(names).toContain('other/GetStorage');
  expect(names.filter((name) => !reads.test(name))).toEqual([]);
});
