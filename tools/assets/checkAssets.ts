// Everything that layouts may name.
import '../../src/engine';
import '../../src/features';
import '../../src/game/GameInterface';
import '../../src/wnds/editor/devTools';
import { type Art, art } from '../../src/engine/assets/Art';
import { readClip } from '../../src/engine/assets/clips';
import { kindOfFile, pathOfFile } from '../../src/engine/assets/FileIndex';
import type { FolderFiles } from '../../src/engine/assets/FolderFiles';
import { type NodePlan, PlanReader } from '../../src/engine/assets/PrefabPlan';
import { type NodeText, parsePrefab } from '../../src/engine/assets/prefabText';

/** Mistakes in prefabs with file and line, and art whose size or lengths are not those that the game's rules were told. */
export function checkAssets(files: FolderFiles): string[] {
  const { files: found } = files.open().list();
  const problems = [...files.problems];
  const complain = (at: string, problem: string): number => problems.push(`${at}: ${problem}`);
  const plans = new Map<string, NodePlan | null>();
  const slices = new Map<string, { slice: string; at: string }>();

  /** All nodes share the slice of a picture: the layout that is loaded last would change the others. */
  const checkSlices = ({ at, words, children }: NodeText): void => {
    const picture = words.find(({ key, mark }) => key === 'sprite' && mark === ':')?.value;
    const slice = words.find(({ key }) => key === 'slice')?.value;
    if (picture && slice) {
      const first = slices.get(picture) ?? { slice, at };
      slices.set(picture, first);
      if (slice !== first.slice) complain(at, `${picture} has the slice ${slice} here and ${first.slice} in ${first.at}`);
    }
    children.forEach(checkSlices);
  };

  /** A bar along an edge of a window goes on where the display is wider than the layout. */
  const checkBars = ({ children }: NodeText): void => {
    for (const { at, words } of children) {
      const value = (name: string): string | undefined => words.find(({ key }) => key === name)?.value;
      const isAtEdge = ['0,', ',0'].includes([value('top'), value('bottom')].join());
      if (isAtEdge && value('slice') && value('centerX') === '0' && value('size')?.startsWith('750,'))
        complain(at, 'the bar ends before the edges of wide displays: left=0 right=0');
    }
  };

  const readPrefab = (file: string): NodePlan | null => {
    const known = plans.get(file);
    if (known !== undefined || !(file in found)) return known ?? null;
    plans.set(file, null);
    const { root, clips } = parsePrefab(new TextDecoder().decode(files.bytes(file)), `assets/${file}`, complain);
    const reader = new PlanReader(
      () => {},
      complain,
      (path, take) => take(readPrefab(`prefabs/${path}.ui`)),
    );
    if (root) {
      checkSlices(root);
      checkBars(root);
    }
    const plan = root && reader.read(root);
    for (const clip of clips) readClip(clip, complain);
    plans.set(file, plan);
    return plan;
  };

  for (const [file, measured] of Object.entries(found)) {
    if (kindOfFile(file) === 'prefab') readPrefab(file);
    const declared = art.declaredFor(pathOfFile(file));
    // "heros/*" tells of the skeletons, not of the pictures of their parts that lie below.
    if (!measured || !declared || 'actionsMs' in declared !== 'actionsMs' in measured || 'frames' in declared !== 'frames' in measured)
      continue;
    const is = facts(measured, file);
    for (const [key, told] of facts(declared, file))
      if (is.get(key) !== told) complain(`assets/${file}`, `${key} is ${is.get(key) ?? 'missing'}, declared is ${told}`);
  }
  return problems;
}

function facts({ size, actionsMs = {}, frames = {}, lengthMs }: Art, file: string): Map<string, string> {
  const list = new Map<string, string>();
  const name = pathOfFile(file).replace(/.*\//, '');
  if (size) list.set('size', size.join('x'));
  if (lengthMs) list.set('length', `${lengthMs} ms`);
  for (const [action, ms] of Object.entries(actionsMs)) list.set(`action ${action}`, `${ms} ms`);
  for (const [run, count] of Object.entries(frames)) list.set(`run ${run === '*' ? name : run}`, `${count} frames`);
  return list;
}
