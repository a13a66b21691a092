import type { Component } from './Component';
import { call, report } from './errors';

// The components that want `start` or `update`, in order of showing. A hidden one leaves a hole until the end of the frame.
const running: (Component | null)[] = [];
/** From here on they have not been started. */
let fresh = 0;
let holes = 0;

export function schedule(component: Component): void {
  if (component.update || (component.start && !component.isStarted)) component.updateSlot = running.push(component) - 1;
}

export function unschedule(component: Component): void {
  if (component.updateSlot < 0) return;
  running[component.updateSlot] = null;
  component.updateSlot = -1;
  holes++;
}

/** Starts what was shown since the last frame, also by another `start`, then updates everything. */
export function runUpdates(dt: number): void {
  for (; fresh < running.length; fresh++) {
    const component = running[fresh];
    if (!component) continue;
    if (!component.isStarted) {
      component.isStarted = true;
      call(component, component.start);
    }
    if (!component.update) unschedule(component);
  }
  // What an update shows waits for the next frame.
  const count = fresh;
  for (let i = 0; i < count; i++) {
    try {
      running[i]?.update?.(dt);
    } catch (error) {
      report(error);
    }
  }
  if (holes) closeHoles();
}

function closeHoles(): void {
  let kept = 0;
  let keptOld = 0;
  for (let i = 0; i < running.length; i++) {
    const component = running[i];
    if (component) {
      component.updateSlot = kept;
      running[kept++] = component;
    }
    if (i < fresh) keptOld = kept;
  }
  running.length = kept;
  fresh = keptOld;
  holes = 0;
}
