/** A link of a ring. One that is alone is a ring of its own. */
export class CyclicLink {
  prev: CyclicLink = this;
  next: CyclicLink = this;

  /** Stands right behind `link` from now on. */
  addToNext(link: CyclicLink): this {
    return this.join(link, link.next);
  }

  addToPrev(link: CyclicLink): this {
    return this.join(link.prev, link);
  }

  remove(): this {
    this.prev.next = this.next;
    this.next.prev = this.prev;
    this.prev = this.next = this;
    return this;
  }

  private join(prev: CyclicLink, next: CyclicLink): this {
    this.prev = prev;
    this.next = next;
    prev.next = next.prev = this;
    return this;
  }
}
