import { ITimer } from '../timer/ITimer';

type Key = number | string;

/** A setting with a default and exceptions by key. Its owner hears of changes at the end of the frame. */
export class ComConfig<V> {
  private readonly specialVMap = new Map<Key, V | null>();
  private getValueCallBack: ((key: Key | null, value: V) => V) | null = null;
  private valueUpdateCallBack: (() => void) | null = null;

  constructor(private defaultV: V) {}

  getV(key: Key | null = null): V {
    const special = key === null ? null : this.specialVMap.get(key);
    const value = special ?? this.defaultV;
    return this.getValueCallBack ? this.getValueCallBack(key, value) : value;
  }

  /** With a key, null takes the exception back. */
  setV(value: V): void;
  setV(value: V | null, key: Key | null): void;
  setV(value: V | null, key: Key | null = null): void {
    if (key === null) this.defaultV = value as V;
    else this.specialVMap.set(key, value);
    if (this.valueUpdateCallBack) ITimer.callLater(this, this.valueUpdateCallBack);
  }

  setValueUpdateCallback(callback: (() => void) | null): void {
    this.valueUpdateCallBack = callback;
  }

  /** The callback may replace each value that is read. */
  setGetVCallback(callback: ((key: Key | null, value: V) => V) | null): void {
    this.getValueCallBack = callback;
  }

  destroy(): void {
    this.getValueCallBack = null;
    this.specialVMap.clear();
  }
}
