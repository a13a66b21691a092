// States worth seeing of every screen. The page opens one with `?sample=name` and comes back to it after each reload; `npm run
// shots` takes their pictures; a test opens and closes them all.

/** By name: the folder of the feature, a stroke, and what there is to see. */
export const samples = new Map<string, () => unknown>();

export function sample(name: string, open: () => unknown): void {
  if (samples.has(name)) throw new Error(`two samples are named ${name}`);
  samples.set(name, open);
}
