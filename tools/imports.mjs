// Who may import whom, and what may stand where. Modules may import each other in circles, but none may need another
// one of its circle while it loads: that works or fails by which module is loaded first.
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, resolve } from 'node:path';
import { parseSync } from 'rolldown/utils';

const root = resolve('src');
const LATER = new Set(['FunctionDeclaration', 'FunctionExpression', 'ArrowFunctionExpression']);
/**
 * The layers, from the ground up: each may import itself and what stands above it here. Of the places that hold a
 * module the longest counts. What a window only names as a type may come from anywhere above the rules.
 */
const LAYERS = [
  { name: 'engine', holds: ['engine/'] },
  { name: 'framework', holds: ['api/', 'shared/enums/', 'samples/index.ts'] },
  { name: 'state and rules', holds: ['shared/', 'data/', 'proto/'] },
  {
    name: 'common',
    holds: [
      'sdk/',
      'wnds/kit/',
      'wnds/com/',
      'wnds/utils/',
      'wnds/new_guide/',
      'game/loginSteps.ts',
      'game/Steps.ts',
      'game/gameHooks.ts',
      'game/Reconnect.ts',
    ],
  },
  { name: 'simulations', holds: ['wnds/battle/data/', 'wnds/business/data/', 'wnds/monopoly/data/'] },
  { name: 'features', holds: ['wnds/'] },
  { name: 'start-up and lessons', holds: ['', 'wnds/login/', 'wnds/new_guide/scripts/', 'wnds/editor/'] },
];
const PLACES = LAYERS.flatMap(({ holds }, level) => holds.map((place) => ({ place, level }))).sort(
  (a, b) => b.place.length - a.place.length,
);
/** Samples may show anything, so they stand above all of it. */
const SAMPLES = /\/samples\w*\.ts$|^samples\/(?!index)/;
const levelOf = (name) => (SAMPLES.test(name) ? LAYERS.length - 1 : PLACES.find(({ place }) => name.startsWith(place)).level);
const FEATURES = LAYERS.findIndex((one) => one.name === 'features');
const SIMULATIONS = LAYERS.findIndex((one) => one.name === 'simulations');
/** Simulations know no screen: what the player is to see they leave to events and hooks. */
const SCREENS = /^wnds\/(?:com\/|utils\/pages\.ts$)/;
/** Below this layer not even a type comes from above. */
const COMMON = LAYERS.findIndex((one) => one.name === 'common');

/** Clock, chance and network belong to the platform, so that tests can drive them. A typed method of such a name is no call. */
const PLATFORM_ONLY = /(?<![\w.])(?:Math\.random|Date\.now|performance\.now|setTimeout|setInterval|fetch)(?=\((?!\w+: ))|new Date\(\)/g;

/** Identifiers that are read when the module loads: everything outside functions, methods and fields of instances. */
function usedOnLoad(node, found) {
  if (!node || typeof node !== 'object' || LATER.has(node.type)) return;
  if (
    node.type?.startsWith('TS') &&
    !['TSEnumDeclaration', 'TSAsExpression', 'TSNonNullExpression', 'TSSatisfiesExpression'].includes(node.type)
  )
    return;
  if (Array.isArray(node)) {
    for (const one of node) usedOnLoad(one, found);
    return;
  }
  if (node.type === 'ImportDeclaration' || node.type === 'ExportSpecifier') return;
  if (node.type === 'PropertyDefinition' && !node.static) {
    if (node.computed) usedOnLoad(node.key, found);
    return;
  }
  if (node.type === 'Identifier') {
    found.push(node);
    return;
  }
  for (const [key, value] of Object.entries(node)) {
    if (typeof value !== 'object' || (!node.computed && (key === 'property' || (key === 'key' && !node.shorthand)))) continue;
    usedOnLoad(value, found);
  }
}

const problems = [];
const files = readdirSync(root, { recursive: true, encoding: 'utf8' }).filter((f) => f.endsWith('.ts') && !f.endsWith('.d.ts'));
const modules = new Map(files.map((name) => [join(root, name), { name, to: new Set(), uses: [] }]));
const find = (from, id) => [`${resolve(dirname(from), id)}.ts`, join(resolve(dirname(from), id), 'index.ts')].find((f) => modules.has(f));

for (const [file, module] of modules) {
  const text = readFileSync(file, 'utf8');
  const lineOf = (at) => text.slice(0, at).split('\n').length;
  const { program, comments } = parseSync(file, text);
  const names = new Map();
  const level = levelOf(module.name);
  for (const s of program.body) {
    if (!s.source) continue;
    const target = find(file, s.source.value);
    if (!target) {
      problems.push(`${module.name}:${lineOf(s.start)} imports ${s.source.value}, which is not a module of src`);
      continue;
    }
    const { name: to } = modules.get(target);
    const isType =
      s.importKind === 'type' ||
      s.exportKind === 'type' ||
      (s.specifiers?.length && s.specifiers.every((one) => one.importKind === 'type'));
    if (levelOf(to) > level && (!isType || level < COMMON))
      problems.push(`${module.name}:${lineOf(s.start)} may not import ${to}: ${LAYERS[level].name} lies below ${LAYERS[levelOf(to)].name}`);
    if (isType) continue;
    if (level === SIMULATIONS && SCREENS.test(to))
      problems.push(`${module.name}:${lineOf(s.start)} may not import ${to}: simulations open no window`);
    module.to.add(target);
    for (const one of s.specifiers ?? []) if (one.local && one.importKind !== 'type') names.set(one.local.name, target);
  }
  if (!module.name.startsWith('engine/platform/'))
    for (const use of text.matchAll(PLATFORM_ONLY))
      if (!comments.some((c) => c.start <= use.index && use.index < c.end))
        problems.push(`${module.name}:${lineOf(use.index)} uses ${use[0]}, which belongs to engine/platform`);
  const found = [];
  usedOnLoad(program.body, found);
  for (const { name, start } of found) if (names.has(name)) module.uses.push({ name, target: names.get(name), line: lineOf(start) });
}

/** Tarjan: the members of one circle get the same mark. Each node names those that it leads `to`. */
function circlesOf(nodes) {
  let next = 0;
  const stack = [];
  const marks = new Map();
  function visit(key) {
    const node = nodes.get(key);
    node.index = node.low = next++;
    stack.push(key);
    node.open = true;
    for (const to of node.to) {
      const other = nodes.get(to);
      if (other.index === undefined) {
        visit(to);
        node.low = Math.min(node.low, other.low);
      } else if (other.open) node.low = Math.min(node.low, other.index);
    }
    if (node.low !== node.index) return;
    for (let one; one !== key; ) {
      one = stack.pop();
      nodes.get(one).open = false;
      marks.set(one, key);
    }
  }
  for (const [key, node] of nodes) if (node.index === undefined) visit(key);
  return marks;
}
const circle = circlesOf(modules);

// Features may use each other, but not in a circle: what the lower one needs of the higher one is a page or a hook.
const features = new Map();
const featureOf = ({ name }) => (levelOf(name) === FEATURES ? name.split('/')[1] : null);
for (const module of modules.values()) {
  const feature = featureOf(module);
  if (!feature) continue;
  if (!features.has(feature)) features.set(feature, { to: new Set(), ways: new Map() });
  const { to, ways } = features.get(feature);
  for (const file of module.to) {
    const other = featureOf(modules.get(file));
    if (!other || other === feature) continue;
    to.add(other);
    ways.set(other, `${module.name} imports ${modules.get(file).name}`);
  }
}
const ring = circlesOf(features);
for (const [feature, { to, ways }] of features)
  for (const other of to)
    if (ring.get(other) === ring.get(feature)) problems.push(`${feature} and ${other} lie in a circle: ${ways.get(other)}`);

for (const [file, module] of modules)
  for (const use of module.uses)
    if (use.target !== file && circle.get(use.target) === circle.get(file))
      problems.push(`${module.name}:${use.line} needs ${use.name} while loading, but they import each other in a circle`);

console.log([...problems, `${files.length} modules, ${problems.length} broken import rules`].join('\n'));
process.exitCode = problems.length ? 1 : 0;
