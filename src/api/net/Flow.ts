type Step<T> = ((value: T) => T | null | undefined) | ((value: T) => void);

/** Steps that a value passes in order, each with what the one before gave. Where a step gives nothing or fails, it ends. */
export class Flow<T> {
  private readonly steps: Step<T>[] = [];

  push(step: Step<T>): void {
    this.steps.push(step);
  }

  run(value: T): T | null {
    let passed: T | null = value;
    for (const step of this.steps) {
      try {
        passed = step(passed) ?? null;
      } catch (error) {
        console.error(error);
        return null;
      }
      if (passed === null) return null;
    }
    return passed;
  }
}
