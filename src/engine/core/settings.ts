import type { Component } from './Component';
import { warn } from './errors';

/**
 * What a prefab may write for a setting. `node` is a path from the component's node, `links` are event links; `frame` to
 * `asset` name what is to be loaded. `data` is for code alone; copies share it. A list holds the only texts that make sense.
 */
export type SettingKind =
  | 'number'
  | 'flag'
  | 'text'
  | 'color'
  | 'point'
  | 'numbers'
  | 'texts'
  | 'node'
  | 'frame'
  | 'atlas'
  | 'prefab'
  | 'font'
  | 'skeleton'
  | 'material'
  | 'asset'
  | 'links'
  | 'data'
  | readonly string[];

export type ComponentType<T extends Component = Component> = new () => T;

/** How prefabs write a component in short. */
export interface ShortForm {
  /** The word that stands for it, as in `sprite`. */
  word?: string;
  /** The setting behind the word, as in `sprite:path`; or what several settings take from that text. */
  main?: string | ((text: string) => Record<string, string>);
  /** Further words that bring settings along: `{ row: { direction: 'row' } }`. */
  presets?: Record<string, Record<string, unknown>>;
  /** Settings that are written in a form of their own: `{ outline: (text) => … }`. Null for a text that makes no sense. */
  read?: Record<string, (text: string) => unknown>;
  /** Called when a prefab has built the component, with its node and settings in place. */
  built?: (component: never) => void;
}

const types = new Map<string, ComponentType>();
const names = new Map<unknown, string>();
const words = new Map<string, { name: string; form: ShortForm; preset: Record<string, unknown> }>();
const settings = new Map<unknown, Readonly<Record<string, SettingKind>>>();

/** Prefabs and event links find the class by this name; a release build shortens the one in the code. */
export function registerComponent(name: string, type: ComponentType, form: ShortForm = {}): void {
  if (types.has(name) && types.get(name) !== type) warn(`two components are named ${name}`);
  types.set(name, type);
  names.set(type, name);
  for (const word of [name, form.word ?? name]) words.set(word, { name, form, preset: {} });
  for (const [word, preset] of Object.entries(form.presets ?? {})) words.set(word, { name, form, preset });
}

/** What a prefab means by a word: a short one or a registered name. */
export function componentWord(word: string): { name: string; form: ShortForm; preset: Record<string, unknown> } | null {
  return words.get(word) ?? null;
}

export function componentNamed(name: string): ComponentType | null {
  return types.get(name) ?? null;
}

/** The registered name of a component, or of the nearest class above it that has one. */
export function componentName(component: Component): string {
  for (let type = component.constructor; type; type = Object.getPrototypeOf(type)) {
    const name = names.get(type);
    if (name) return name;
  }
  return 'Component';
}

/** All settings of a component class, those of the classes above it first. */
export function settingsOf(type: unknown): Readonly<Record<string, SettingKind>> {
  const known = settings.get(type);
  if (known) return known;
  const above = Object.getPrototypeOf(type);
  const own = Object.hasOwn(type as object, 'settings') ? (type as typeof Component).settings : {};
  const all = 'settings' in above ? { ...settingsOf(above), ...own } : own;
  settings.set(type, all);
  return all;
}
