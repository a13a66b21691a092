/** A class of pooled records, as the frames of the skills take it. */
export interface StateClass<S> {
  new (): S;
  create<T>(this: new () => T): T;
}
