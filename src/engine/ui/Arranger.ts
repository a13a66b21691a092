import { Component } from '../core/Component';
import { call } from '../core/errors';

/** The components that wait to place nodes, by the depth of their own. */
export class ArrangeOrder {
  private readonly levels: Arranger[][] = [];

  constructor(private readonly innerFirst: boolean) {}

  add(arranger: Arranger): void {
    let depth = 0;
    for (let { parent } = arranger.node; parent; parent = parent.parent) depth++;
    (this.levels[depth] ??= []).push(arranger);
  }

  /** Each one that waits runs once. What they change further on in this order runs too, the rest stays for the next call. */
  run(): void {
    const { levels, innerFirst } = this;
    for (let i = 0; i < levels.length; i++) {
      const depth = innerFirst ? levels.length - 1 - i : i;
      const level = levels[depth];
      if (!level?.length) continue;
      levels[depth] = [];
      for (const arranger of level) arranger.catchUp();
    }
  }
}

/** A component that places nodes at the end of a frame in which something that it depends on has changed. */
export abstract class Arranger extends Component {
  protected abstract readonly order: ArrangeOrder;
  private isStale = true;
  private isQueued = false;
  private isRunning = false;

  protected abstract arrange(): void;

  /** Places the nodes now. */
  apply(): void {
    this.rearrange();
  }

  private rearrange(): void {
    // What this changes is its own work and no reason to run again.
    if (this.isRunning || !this.isValid) return;
    this.isRunning = true;
    call(this, this.arrange);
    this.isRunning = false;
    this.isStale = false;
  }

  change(): void {
    if (this.isRunning) return;
    this.isStale = true;
    if (this.isShown) this.queue();
  }

  override onShow(): void {
    if (this.isStale) this.queue();
  }

  private queue(): void {
    if (this.isQueued) return;
    this.isQueued = true;
    this.order.add(this);
  }

  /** For the frame. What was hidden meanwhile waits until it shows. */
  catchUp(): void {
    this.isQueued = false;
    if (this.isStale && this.isShown) this.rearrange();
  }
}
