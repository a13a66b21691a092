import { CyclicLink } from './CyclicLink';

/** A link that carries a value and knows when it was last touched. */
export class CyclicLinkTime<K, V> extends CyclicLink {
  key: K | null = null;
  value: V | null = null;
  /** Server time in milliseconds; 0 before the first touch. */
  updateTime = 0;
}
