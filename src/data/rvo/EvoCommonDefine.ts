// Numbers stand in fields that begin as numbers: in any other field, each new value would be a new object.

/** A neighbour and its squared distance. */
export class RvoKeyValuePair<T> {
  Key = 0;
  constructor(public Value: T) {}
}

/** A value that the called function may change: a search range that shrinks while neighbours are found. */
export class RvoObserverObj {
  value = 0;
}
