import { warn } from '../core/errors';
import { platform } from '../platform/platform';
import type { Asset } from './Asset';
import type { AssetStore, LoadProgress } from './AssetStore';
import type { Kind } from './FileIndex';
import type { Reading } from './readers';
import { readerOf } from './readers';

/** A picture that can't be read is asked for again after so long. */
export const AGAIN_MS = 5000;

/** One path and kind in the store: first its load, shared by all who ask, then the asset. */
export class AssetEntry implements Reading {
  asset: Asset | null = null;
  error: Error | null = null;
  isDone = false;
  /** So many files that layouts name, this one or others in it, could not be read. */
  lacks = 0;
  /** Reads it anew for that reason. The next one may begin when this is null again. */
  renewal: AssetEntry | null = null;
  readonly progress: LoadProgress[] = [];
  private readonly waiting: (() => void)[] = [];
  private readonly needs = new Set<AssetEntry>();
  private readonly pieces: Asset[] = [];
  private steps = 0;
  private stepsDone = 0;

  constructor(
    private readonly store: AssetStore,
    readonly path: string,
    readonly kind: Kind,
    private readonly isRenewal = false,
  ) {}

  start(): void {
    const ready = this.wait();
    const reader = readerOf(this.kind);
    if (!reader) this.fail(`nothing reads the kind of ${this.path} (${this.kind})`);
    else this.guard(() => (this.asset = reader(this)));
    ready();
  }

  whenDone(run: () => void): void {
    if (this.isDone) run();
    else this.waiting.push(run);
  }

  bytes(take: (bytes: Uint8Array<ArrayBuffer>) => void): void {
    const ready = this.wait();
    this.store.source.read(this.path, this.kind, (bytes) => {
      if (bytes) this.guard(() => take(bytes));
      else this.fail();
      ready();
    });
  }

  text(take: (text: string) => void): void {
    this.bytes((bytes) => take(new TextDecoder().decode(bytes)));
  }

  need(path: string, kind: Kind, take: (asset: Asset | null) => void, isOwn = false): void {
    const other = isOwn ? this.store.own(path, kind) : this.store.entry(path, kind);
    if (other === this || other.waitsFor(this)) {
      this.fail(`${this.path} (${this.kind}) needs itself through ${path}`);
      return;
    }
    this.needs.add(other);
    const ready = this.wait();
    // What is read anew waits for those of its parts that are, too.
    const awaited = (this.isRenewal && other.renewal) || other;
    awaited.whenDone(() => {
      if (other.asset) {
        this.lacks += other.lacks;
        other.asset.retain();
        this.pieces.push(other.asset);
      } else {
        if (path !== this.path) warn(`${other.error?.message}, named by ${this.path}`);
        // Layouts and figures serve without some of their parts.
        if (this.kind === 'prefab') this.lacks++;
        else if (this.kind === 'skeleton') this.needLater(path, kind, take);
        else this.fail();
      }
      this.guard(() => take(other.asset));
      ready();
    });
  }

  /** Figures stay longer than layouts, so that what came without a picture gets it as soon as it can be read. */
  private needLater(path: string, kind: Kind, take: (asset: Asset | null) => void): void {
    platform.after(AGAIN_MS, () => {
      const { asset } = this;
      if (!asset?.isValid) return;
      this.store.load(path, kind, (_error, found) => {
        if (found) {
          asset.hold(found);
          take(found);
        } else this.needLater(path, kind, take);
      });
    });
  }

  wait(): () => void {
    this.steps++;
    return () => {
      this.stepsDone++;
      const { steps, stepsDone } = this;
      for (const tell of this.progress) this.store.answer(() => tell(stepsDone, steps, this.path));
      if (stepsDone === steps) this.finish();
    };
  }

  fail(reason = `missing asset: ${this.path} (${this.kind})`): void {
    this.error ??= new Error(reason);
  }

  private guard(work: () => void): void {
    try {
      work();
    } catch (error) {
      this.fail(`${this.path} (${this.kind}): ${error instanceof Error ? error.message : error}`);
    }
  }

  private waitsFor(entry: AssetEntry): boolean {
    return !this.isDone && [...this.needs].some((one) => one === entry || one.waitsFor(entry));
  }

  private finish(): void {
    if (this.error) this.asset = null;
    this.isDone = true;
    for (const piece of this.pieces) this.asset?.hold(piece);
    // In a later frame, since others who wait for the same pieces may be told after this.
    this.store.answer(() => {
      for (const piece of this.pieces) piece.drop();
    });
    this.needs.clear();
    this.store.settle(this);
    for (const run of this.waiting.splice(0)) run();
  }
}
