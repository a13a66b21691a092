/** A neighbour and its squared distance. */
export interface RvoKeyValuePair<T> {
  Key: number;
  Value: T;
}

/** A value that the called function may change: a search range that shrinks while neighbours are found. */
export interface RvoObserverObj<T> {
  value: T;
}
