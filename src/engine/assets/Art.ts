import { withoutPictureEnding } from './FileIndex';

/** What the program's logic may know about a piece of art without loading it. */
export interface Art {
  /** Width and height in design units; of one frame for an atlas. */
  size?: [width: number, height: number];
  /** Lengths of a skeleton's actions. */
  actionsMs?: Record<string, number>;
  /** Frames of each run of an atlas; "*" stands for the run named like the atlas. */
  frames?: Record<string, number>;
  lengthMs?: number;
}

/**
 * Sizes and lengths of art, declared in `assets/art/*.json` and measured in the files for all that is not declared. The rules
 * of the game read them here, so a battle runs alike whatever happens to be loaded.
 */
export class ArtBook {
  private declared: Record<string, Art> = {};
  private readonly known = new Map<string, Art | null>();
  private measure: (path: string) => Art | null = () => null;

  /** Keys are paths, a "*" at the end stands for any rest. */
  open(declared: Record<string, Art>, measure: (path: string) => Art | null): void {
    this.declared = declared;
    this.measure = measure;
    this.known.clear();
  }

  /** Null for a path that is neither declared nor a file. */
  get(path: string): Art | null {
    const name = withoutPictureEnding(path);
    let art = this.known.get(name);
    if (art === undefined) this.known.set(name, (art = this.find(name)));
    return art;
  }

  /** What is declared alone; of several matching keys the longest wins, field by field. */
  declaredFor(path: string): Art | null {
    let art: Art | null = null;
    for (let end = 0; end <= path.length; end++) art = merge(art, this.declared[`${path.slice(0, end)}*`]);
    return merge(art, this.declared[path]);
  }

  private find(path: string): Art | null {
    return merge(this.measure(path), this.declaredFor(path) ?? undefined);
  }
}

function merge(base: Art | null, more: Art | undefined): Art | null {
  if (!base || !more) return more ?? base;
  return { ...base, ...more };
}

export const art = new ArtBook();
