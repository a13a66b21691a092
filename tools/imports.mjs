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
  { name: 'framework', holds: ['api/', 'shared/enums/', 'samples.ts'] },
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
  { name: 'features', holds: ['wnds/'] },
  { name: 'start-up and lessons', holds: ['', 'wnds/login/', 'wnds/new_guide/scripts/', 'wnds/editor/'] },
];
const PLACES = LAYERS.flatMap(({ holds }, level) => holds.map((place) => ({ place, level }))).sort(
  (a, b) => b.place.length - a.place.length,
);
/** Samples may show anything, so they stand above all of it. */
const SAMPLES = /\/samples\w*\.ts$|^sample[A-Z]\w*\.ts$/;
const levelOf = (name) => (SAMPLES.test(name) ? LAYERS.length - 1 : PLACES.find(({ place }) => name.startsWith(place)).level);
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

// Tarjan: which modules lie in one circle.
let next = 0;
const stack = [];
const circle = new Map();
function visit(file) {
  const module = modules.get(file);
  module.index = module.low = next++;
  stack.push(file);
  module.open = true;
  for (const to of module.to) {
    const other = modules.get(to);
    if (other.index === undefined) {
      visit(to);
      module.low = Math.min(module.low, other.low);
    } else if (other.open) module.low = Math.min(module.low, other.index);
  }
  if (module.low !== module.index) return;
  for (let one; one !== file; ) {
    one = stack.pop();
    modules.get(one).open = false;
    circle.set(one, file);
  }
}
for (const [file, module] of modules) if (module.index === undefined) visit(file);

for (const [file, module] of modules)
  for (const use of module.uses)
    if (use.target !== file && circle.get(use.target) === circle.get(file))
      problems.push(`${module.name}:${use.line} needs ${use.name} while loading, but they import each other in a circle`);

console.log([...problems, `${files.length} modules, ${problems.length} broken import rules`].join('\n'));
process.exitCode = problems.length ? 1 : 0;
