/*
 * Turns the parsed lines of a prefab into plain plans: nested records of settings, components and
 * children from which nodes can be built later. Each word of a line is tried first as the start of
 * a component, then as a setting of the component named last, then as a setting of the node. Plans
 * are filled in place, because assets and the roots of used prefabs come through callbacks that
 * may run after read has returned. Wrong input is reported through complain, and reading goes on
 * with the next word or line.
 */
import { Color } from '../core/Color';
import type { ComponentType, SettingKind, ShortForm } from '../core/settings';
import { componentNamed, componentWord, settingsOf } from '../core/settings';
import { Vector2 } from '../core/Vector2';
import type { Asset } from './Asset';
import type { Kind } from './FileIndex';
import type { Complain, NodeText, Word } from './prefabText';

export interface ComponentPlan {
  type: ComponentType;
  form: ShortForm;
  settings: Record<string, unknown>;
  /** Settings that name nodes of the finished tree, by path from the component's node. */
  nodes: Record<string, string>;
  /**
   * By setting, the targets to call; each path starts at the component's node, as in nodes.
   */
  links: Record<string, { path: string; component: string; method: string }[]>;
}

/** What is to be built for one line of a prefab, with all values read. */
export interface NodePlan {
  name: string;
  settings: Record<string, unknown>;
  components: ComponentPlan[];
  children: NodePlan[];
}

/** Asks for an asset that a line names; the answer may come later. */
export type Need = (path: string, kind: Kind, take: (asset: Asset | null) => void) => void;

const NODE_SETTINGS: Record<string, SettingKind> = {
  x: 'number',
  y: 'number',
  width: 'number',
  height: 'number',
  opacity: 'number',
  angle: 'number',
  skewX: 'number',
  skewY: 'number',
  scaleX: 'number',
  scaleY: 'number',
  anchorX: 'number',
  anchorY: 'number',
  zIndex: 'number',
  groupIndex: 'number',
  active: 'flag',
  gray: 'flag',
  flashingWhite: 'flag',
  keepUnGray: 'flag',
  lockGroupIndex: 'flag',
  passTouches: 'flag',
  color: 'color',
};
/** Short forms and the settings that they stand for; a single value counts for both of a pair. */
const PAIRS: Record<string, [string, string]> = {
  '@': ['x', 'y'],
  size: ['width', 'height'],
  scale: ['scaleX', 'scaleY'],
  anchor: ['anchorX', 'anchorY'],
};
/**
 * Other names for one node setting: z=3 sets zIndex to 3.
 */
const SHORT: Record<string, string> = { z: 'zIndex', group: 'groupIndex' };
const ASSETS: Partial<Record<string, Kind>> = {
  frame: 'frame',
  atlas: 'atlas',
  prefab: 'prefab',
  font: 'font',
  skeleton: 'skeleton',
  material: 'material',
  asset: 'any',
};

/** Turns the words of prefab lines into plans. */
export class PlanReader {
  constructor(
    private readonly need: Need,
    private readonly complain: Complain,
    /** Gives the plan of another prefab's root, once it is loaded. */
    private readonly use: (path: string, take: (root: NodePlan | null) => void) => void,
  ) {}

  /**
   * The plan returned may still be empty when the line uses another prefab. Callers must keep this
   * very object, since the callback fills it later.
   */
  read(text: NodeText): NodePlan {
    const plan: NodePlan = { name: text.name, settings: {}, components: [], children: [] };
    const used = text.words.find((word) => word.key === 'use');
    if (!used) {
      this.change(plan, text);
      return plan;
    }
    // The copy goes in first and the line's own name over it. The other words follow, so they win
    // over the values of the used prefab. If that prefab is missing, they are applied to the empty
    // plan.
    this.use(used.value, (root) => {
      if (root) Object.assign(plan, copyPlan(root), { name: text.name });
      else this.complain(text.at, `no prefab ${used.value}`);
      this.change(plan, { ...text, words: text.words.filter((word) => word !== used) });
    });
    return plan;
  }

  /** Applies a line to a plan that may have settings, components and children already. */
  private change(plan: NodePlan, text: NodeText): void {
    // Order on the line matters: words before the first component can only be settings of the
    // node, and later ones fall to the node when the component doesn't take them.
    let component: ComponentPlan | null = null;
    for (const word of text.words) {
      const next = this.component(plan, word, text.at);
      if (next) component = next;
      else if (!(component && this.setComponent(component, word, text.at)) && !this.setNode(plan, word, text.at))
        this.complain(text.at, word.mark === '=' ? `unknown setting ${word.key}` : `unknown word ${word.key}`);
    }
    // Children are pushed at once, even while their own prefab is loading, which keeps their
    // order. A name with a leading slash adds nothing but changes a node that is there already:
    // "/a/b" is child b of child a, so it must come after the line that adds it.
    for (const child of text.children) {
      if (!child.name.startsWith('/')) {
        plan.children.push(this.read(child));
        continue;
      }
      const target = findPlan(plan, child.name.slice(1));
      if (target) this.change(target, child);
      else this.complain(child.at, `no node ${child.name}`);
    }
  }

  /** The component that a word without "=" starts, or, in a changed prefab, goes on with. */
  private component(plan: NodePlan, word: Word, at: string): ComponentPlan | null {
    const known = word.mark === '' || word.mark === ':' ? componentWord(word.key) : null;
    const type = known && componentNamed(known.name);
    if (!type) return null;
    // A plan holds one component of each type. Naming the type again goes on with the first one
    // and its form, and the new word's preset overwrites what was set under the same keys.
    let component = plan.components.find((one) => one.type === type);
    if (!component) {
      component = { type, form: known.form, settings: {}, nodes: {}, links: {} };
      plan.components.push(component);
    }
    Object.assign(component.settings, known.preset);
    if (word.mark === ':') this.setMain(component, word, at);
    return component;
  }

  /**
   * Sends the value after the colon through setComponent as if it had been written with "=", so it
   * is converted and checked in the same way.
   */
  private setMain(component: ComponentPlan, word: Word, at: string): void {
    const { main } = component.form;
    const settings = typeof main === 'function' ? main(word.value) : main ? { [main]: word.value } : {};
    for (const [key, value] of Object.entries(settings)) this.setComponent(component, { key, mark: '=', value }, at);
    if (!main) this.complain(at, `${word.key} takes no value after the colon`);
  }

  /** False when the component has no such setting. */
  private setComponent(component: ComponentPlan, { key, mark, value }: Word, at: string): boolean {
    // A key may be known to the type, to the short form's own reader, or to both. With a reader
    // alone the kind counts as text, which keeps it away from the asset branch of set.
    const kind = settingsOf(component.type)[key];
    const read = component.form.read?.[key];
    if (mark === '') {
      if (kind !== 'flag') return false;
      component.settings[key] = true;
      return true;
    }
    if (mark !== '=' || !(kind || read)) return false;
    // Paths are stored unread, since the nodes they name don't exist while plans are made.
    if (kind === 'node') component.nodes[key] = value;
    else if (kind === 'links') component.links[key] = value.split(',').map((link) => this.link(link, at));
    else this.set(component.settings, key, value, kind ?? 'text', at, read);
    return true;
  }

  /**
   * False means that the node doesn't know the word, and change then complains. A known pair with
   * a wrong value gives true, as its complaint has been made here.
   */
  private setNode(plan: NodePlan, { key, mark, value }: Word, at: string): boolean {
    if (mark === '') {
      if (key === 'off') plan.settings['active'] = false;
      return key === 'off';
    }
    const pair = PAIRS[key];
    if (pair) {
      const numbers = value.split(',').map(readNumber);
      // With scale=2 the second number is missing and takes the first, so scaleX and scaleY are
      // both 2. In "2," the second is null, not missing, and is refused below.
      const [first, second = first] = numbers;
      // Letters have a `size=`; that of a node is written 640x420.
      const isOfLetters = key === 'size' && mark === '=';
      if (isOfLetters || numbers.includes(null) || numbers.length > 2)
        this.complain(at, `wrong value: ${key === '@' ? key : `${key}=`}${value}`);
      else Object.assign(plan.settings, { [pair[0]]: first, [pair[1]]: second });
      return true;
    }
    const name = SHORT[key] ?? key;
    const kind = NODE_SETTINGS[name];
    if (kind) this.set(plan.settings, name, value, kind, at);
    return !!kind;
  }

  private set(
    settings: Record<string, unknown>,
    key: string,
    text: string,
    kind: SettingKind,
    at: string,
    read = (value: string): unknown => readValue(value, kind),
  ): void {
    const assetKind = typeof kind === 'string' && ASSETS[kind];
    if (assetKind) {
      // The key is absent until the answer comes, and a null answer is stored as null.
      this.need(text, assetKind, (asset) => {
        settings[key] = asset;
      });
      return;
    }
    // Null alone means failure, so 0 and false are stored. After a failure the earlier value
    // stays.
    const value = read(text);
    if (value === null) this.complain(at, `wrong value: ${key}=${text}`);
    else settings[key] = value;
  }

  /** `path/of/node:Component.method`; without a path it is the component's own node. */
  private link(text: string, at: string): { path: string; component: string; method: string } {
    // "door/lock:Sound.play" gives the path door/lock, the component Sound and the method play.
    // Text that doesn't match gives three empty strings.
    const [, path = '', component = '', method = ''] = /^(?:(.*):)?(\w+)\.(\w+)$/.exec(text) ?? [];
    if (!method) this.complain(at, `wrong event link: ${text}`);
    return { path, component, method };
  }
}

/** A setting's value from its text; null when it makes no sense. */
export function readValue(text: string, kind: SettingKind): unknown {
  // A kind that isn't a string is the list of words allowed.
  if (typeof kind !== 'string') return kind.includes(text) ? text : null;
  switch (kind) {
    case 'number':
      return readNumber(text);
    case 'flag':
      return { true: true, on: true, false: false, off: false }[text] ?? null;
    case 'color':
      return Color.parse(text);
    case 'texts':
      return text ? text.split(',') : [];
    case 'numbers': {
      // Empty text is refused here, while for texts it is an empty list.
      const numbers = text.split(',').map(readNumber);
      return numbers.includes(null) ? null : numbers;
    }
    case 'point': {
      // "3,4" is a point; "3" and "3,4,5" are not.
      const [x, y, more] = text.split(',').map(readNumber);
      return typeof x === 'number' && typeof y === 'number' && more === undefined ? new Vector2(x, y) : null;
    }
    default:
      return text;
  }
}

/**
 * Number('') would be 0, so blank text is turned into NaN first: "0" gives 0, but "" and "12px"
 * give null.
 */
function readNumber(text: string): number | null {
  const number = text.trim() ? Number(text) : Number.NaN;
  return Number.isNaN(number) ? null : number;
}

/**
 * Goes down by child names only, without "." or ".."; among equal names the first child wins, and
 * one missing step makes the result null.
 */
export function findPlan(plan: NodePlan, path: string): NodePlan | null {
  return path.split('/').reduce<NodePlan | null>((at, name) => at?.children.find((child) => child.name === name) ?? null, plan);
}

/**
 * Records and lists of children are new, so changing a copy leaves the used prefab alone. The
 * values in them are shared, which works because change replaces values and doesn't alter them.
 */
function copyPlan(plan: NodePlan): NodePlan {
  return {
    name: plan.name,
    settings: { ...plan.settings },
    components: plan.components.map((one) => ({ ...one, settings: { ...one.settings }, nodes: { ...one.nodes }, links: { ...one.links } })),
    children: plan.children.map(copyPlan),
  };
}
