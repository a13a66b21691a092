/*
 * While switched on, sums up frames and their seconds, and after each period writes captions into
 * the left label and averages into the right one. The panels are looked up anew each time, so
 * either may be missing.
 */
import { app } from './App';
import type { SceneNode } from './core/SceneNode';
import { drawnCounts } from './render/screen';
import { TextLabel } from './ui/TextLabel';

// Figures of the running program, in the two labels that a scene may have beside its stage.

const PERIOD = 0.5;
let remove: (() => void) | null = null;
let frames = 0;
let seconds = 0;

const panels = (): (SceneNode | null | undefined)[] => ['LEFT-PANEL', 'RIGHT-PANEL'].map((name) => app.scene?.root.child(name));

export function showStatistics(on: boolean): void {
  for (const panel of panels()) if (panel) panel.active = on;
  // Without this, a second call with true would count each frame twice.
  remove?.();
  remove = on ? app.frameEnd.add(count) : null;
}

function count(dt: number): void {
  frames++;
  seconds += dt;
  // Divides by the time really passed: 30 frames in 0.5 s show 60 and 16.7 ms.
  if (seconds < PERIOD) return;
  const { calls, triangles } = drawnCounts();
  const texts = [
    `frames a second\nframe time\nnodes\ndraw calls\ntriangles`,
    `${Math.round(frames / seconds)}\n${((seconds / frames) * 1000).toFixed(1)} ms\n${app.scene?.root.depthChildrenCount ?? 0}\n${calls}\n${triangles}`,
  ];
  panels().forEach((panel, i) => {
    const label = panel?.get(TextLabel);
    if (label) label.text = texts[i];
  });
  frames = seconds = 0;
}
