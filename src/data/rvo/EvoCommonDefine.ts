// Both are classes, since objects written down in place share their storage with all that name their fields alike: each
// number put there would be a new object.

/** A neighbour and its squared distance. */
export class RvoKeyValuePair<T> {
  constructor(
    public Key: number,
    public Value: T,
  ) {}
}

/** A value that the called function may change: a search range that shrinks while neighbours are found. */
export class RvoObserverObj {
  constructor(public value = 0) {}
}
