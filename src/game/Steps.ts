import { report } from '../engine';

/** Things to do in an order that stands in one place, while each feature brings its own. */
export class Steps<Name extends string> {
  private readonly filled = new Map<Name, () => unknown>();
  private isStopped = false;

  constructor(private readonly names: readonly Name[]) {}

  /** Features call this when the program loads. */
  fill(name: Name, run: () => unknown): void {
    if (this.filled.has(name)) throw new Error(`two features fill the step ${name}`);
    this.filled.set(name, run);
  }

  /** A step that fails holds nobody back. */
  run(): void {
    this.isStopped = false;
    for (const name of this.names) {
      try {
        this.filled.get(name)?.();
      } catch (error) {
        report(error);
      }
      if (this.isStopped) return;
    }
  }

  /** Called by a step: leaves out those behind it. */
  stop(): void {
    this.isStopped = true;
  }

  /** Steps that no feature has brought yet. */
  get empty(): Name[] {
    return this.names.filter((name) => !this.filled.has(name));
  }
}

export const steps = <const Name extends string>(...names: Name[]): Steps<Name> => new Steps(names);
