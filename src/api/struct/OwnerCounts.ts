/** How many bindings each owner has, so that releasing an owner without any, as nearly every node is, costs one look-up. */
export class OwnerCounts {
  private readonly counts = new Map<object, number>();

  has(owner: object): boolean {
    return this.counts.has(owner);
  }

  add(owner: object): void {
    this.counts.set(owner, (this.counts.get(owner) ?? 0) + 1);
  }

  remove(owner: object): void {
    const left = (this.counts.get(owner) ?? 0) - 1;
    if (left > 0) this.counts.set(owner, left);
    else this.counts.delete(owner);
  }

  clear(): void {
    this.counts.clear();
  }
}
