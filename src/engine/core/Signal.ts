import { report } from './errors';

/** A list of listeners, called in the order in which they were added. */
export class Signal<Args extends unknown[] = []> {
  private listeners: ((...args: Args) => void)[] = [];

  /** Gives the function that removes the listener again. */
  add(listener: (...args: Args) => void): () => void {
    this.listeners = [...this.listeners, listener];
    return () => {
      this.listeners = this.listeners.filter((one) => one !== listener);
    };
  }

  emit(...args: Args): void {
    for (const listener of this.listeners) {
      try {
        listener(...args);
      } catch (error) {
        report(error);
      }
    }
  }
}
