/**
 * Anything loaded by path. It counts its users, game code and other assets alike, and is freed when the last one lets go.
 * Assets made at run time have neither id nor path.
 */
export class Asset {
  id = '';
  path = '';
  refs = 0;
  isValid = true;
  /** Called once when the asset is freed: the store forgets it, the renderer drops its copy. */
  readonly onFree: (() => void)[] = [];
  private readonly held: Asset[] = [];

  get name(): string {
    return this.path.slice(this.path.lastIndexOf('/') + 1);
  }

  retain(): void {
    this.refs++;
  }

  /** Lets go of one reference; at none the asset is freed, unless `free` is false. */
  drop(free = true): void {
    if (this.refs > 0) this.refs--;
    if (free && this.refs === 0) this.free();
  }

  /** Keeps another asset for as long as this one lives. */
  hold(other: Asset): void {
    if (!this.isValid || other === this || this.holds(other)) return;
    other.retain();
    this.held.push(other);
  }

  holds(other: Asset): boolean {
    return this.held.includes(other);
  }

  /**
   * Becomes what was read anew: a picture that the graphics card has lost, a layout whose missing pictures have come, or, in development,
   * a file that has changed. False when the change is too large for that.
   */
  takeOver(_fresh: Asset): boolean {
    return false;
  }

  /** Frees the asset at once, whoever still refers to it. */
  free(): void {
    if (!this.isValid) return;
    this.isValid = false;
    for (const tell of this.onFree.splice(0)) tell();
    for (const other of this.held.splice(0)) other.drop();
  }
}
