// The steps of a frame that modules above this folder own. Each module fills its steps when it is loaded; `App` runs
// them in the order given here, so it need not know who does the work.

const idle = (_dt: number): void => {};

export const frameSteps = {
  /** Delivers the answers of the asset store, in order of completion. */
  answers: idle,
  motions: idle,
  clips: idle,
  frames: idle,
  bones: idle,
  /** Scroll views that run on or return. */
  scrolls: idle,
  physics: idle,
  /** Measures changed texts. Runs, like `layout` and `align`, a second time for what these resized. */
  text: idle,
  /** Containers place their children, inner ones first. */
  layout: idle,
  /** Nodes align to their parents, outer ones first. */
  align: idle,
  /** `scrollTo` calls of this frame, now that all rows stand. */
  scrollRequests: idle,
  draw: idle,
};
