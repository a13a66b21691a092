import { ITimer } from '../timer/ITimer';
import { CyclicLink } from './CyclicLink';
import { CyclicLinkTime } from './CyclicLinkTime';
import { HashMap } from './HashMap';

/** Values by key in the order in which they were last touched, for work that waits until something has come to rest. */
export class CyclicLinkMgr<K extends number | string, V> {
  /** Behind it stands what has rested longest, before it what was touched last. */
  private readonly head = new CyclicLink();
  private readonly map = new HashMap<K, CyclicLinkTime<K, V>>();
  private readonly pool: CyclicLinkTime<K, V>[] = [];

  /** The item of this key, made when missing. Callers set its value. */
  getItem(key: K, touch = false): CyclicLinkTime<K, V> {
    let item = this.map.get(key);
    if (!item) {
      item = this.pool.pop() ?? new CyclicLinkTime();
      item.key = key;
      this.map.put(key, item);
    }
    if (touch) {
      item.remove().addToPrev(this.head);
      item.updateTime = ITimer.getServerTime();
    }
    return item;
  }

  /** Gives the item's value. */
  removeItem(item: CyclicLinkTime<K, V> | null): V | null {
    if (!item || item.key === null) return null;
    const { key, value } = item;
    this.map.remove(key);
    item.key = item.value = null;
    item.updateTime = 0;
    this.pool.push(item.remove());
    return value;
  }

  removeItemByKey(key: K): V | null {
    return this.removeItem(this.map.get(key));
  }

  /** Takes out the value that has rested longest, if it has for at least so many milliseconds. */
  popFirst(minAgeMs = 0): V | null {
    if (this.head.next === this.head) return null;
    const first = this.head.next as CyclicLinkTime<K, V>;
    if (minAgeMs > 0 && first.updateTime + minAgeMs > ITimer.getServerTime()) return null;
    return this.removeItem(first);
  }

  clean(): void {
    const items = this.map.getValues();
    while (items.length > 0) this.removeItem(items[items.length - 1]);
  }

  destroy(): void {
    this.clean();
    this.pool.length = 0;
  }
}
