/*
 * Runs event links in list order with the same arguments, reporting what one throws so that the
 * next still runs. Named methods are looked up at each call.
 */
import type { Listener } from './Emitter';
import { report, warn } from './errors';
import type { SceneNode } from './SceneNode';
import { componentNamed } from './settings';

/** What a control calls: a function, or a method of a component that is named by its registered name. */
export type EventLink = Listener | { target: SceneNode | null; component: string; method: string };

export function runLinks(links: readonly EventLink[], ...args: unknown[]): void {
  // Iterates over a copy, so a link that adds or removes links does not change this run.
  for (const link of [...links]) {
    try {
      if (typeof link === 'function') link(...(args as never[]));
      else runMethod(link, args);
    } catch (error) {
      report(error);
    }
  }
}

function runMethod({ target, component, method }: Exclude<EventLink, Listener>, args: unknown[]): void {
  const type = componentNamed(component);
  const found = type && target?.get(type);
  const fn = found && (found as unknown as Record<string, unknown>)[method];
  // `apply` keeps the component as `this`; an unknown name or null target ends in the warning.
  if (typeof fn === 'function') fn.apply(found, args);
  else warn(`event link without a method: ${component}.${method}`);
}
