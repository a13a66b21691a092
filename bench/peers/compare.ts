const ROUNDS = 200;
/** Of the rounds: until both are warm. */
const WARM = 60;

/** Runs both in turns, so that whatever else the machine does slows both. Gives the median of each in milliseconds. */
export function timeInTurns(ours: () => unknown, theirs: () => unknown): [ours: number, theirs: number] {
  const times: [number[], number[]] = [[], []];
  for (let round = 0; round < ROUNDS; round++)
    for (const [i, run] of [ours, theirs].entries()) {
      const start = performance.now();
      run();
      if (round >= WARM) times[i].push(performance.now() - start);
    }
  return times.map((list) => list.sort((a, b) => a - b)[list.length >> 1]) as [number, number];
}

/** `goal`: how many times as long as the other ours may take. Two runs on a shared machine differ by some tenths, too. */
export function printRatio(name: string, [ours, theirs]: [ours: number, theirs: number], goal = 1.2): void {
  const ratio = ours / theirs;
  const figures = `${ours.toFixed(3)} ms, ${theirs.toFixed(3)} ms: ${ratio.toFixed(2)} times`;
  console.log(`  ${name.padEnd(44)} ${figures.padStart(34)}  ${ratio <= goal ? 'within' : 'OVER'} ${goal}`);
}
