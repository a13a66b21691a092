// The track of rewards for complete lines. Its rewards stand at equal distances, the last one with its middle at the top.

/** Lines of a full board. */
const ALL_LINES = 12;

const gapOf = (count: number, height: number, item: number): number => (height - item * (count - 0.5)) / count;

/** Middle of a reward above the foot of the track. */
export const placeOf = (index: number, count: number, height: number, item: number): number =>
  item * (0.5 + index) + gapOf(count, height, item) * (index + 1);

/** How high the bar reaches: to the middle of a reward that was just earned, else in equal steps up the gap to the next one. */
export function fillHeight(steps: readonly number[], lines: number, height: number, item: number): number {
  if (!lines) return 0;
  const next = steps.findIndex((step) => step > lines);
  if (lines >= ALL_LINES || next < 0) return height;
  const gap = gapOf(steps.length, height, item);
  const foot = placeOf(next, steps.length, height, item) - item / 2;
  const before = steps[next - 1] ?? 0;
  const missing = (steps[next] - lines) / (steps[next] - before);
  return lines === before ? foot - gap - item / 2 : foot - gap * missing;
}
