interface Ring {
  checkHitIdx: number;
}

/** Which of so many parts of a skill looks for targets in this step: one after another, to spare the searches. */
export const inTurn = (ring: Ring, count: number): number => (count > 1 ? ring.checkHitIdx++ % count : 0);
