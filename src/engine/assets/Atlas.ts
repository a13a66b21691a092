import { Rect } from '../core/Rect';
import { Asset } from './Asset';
import { packPictures } from './packPictures';
import { SpriteFrame } from './SpriteFrame';
import type { Texture } from './Texture';

type Box = [x: number, y: number, width: number, height: number];

/** The content of `name.atlas.json`. Boxes are measured from the upper left corner of the picture, which lies beside the file. */
export interface AtlasData {
  picture?: string;
  /** Frame animations: `count` frames, left to right, then down. */
  runs?: Record<string, { at: [number, number]; size: [number, number]; count: number }>;
  frames?: Record<string, Box | { rect: Box; full?: [number, number]; offset?: [number, number]; rotated?: boolean; insets?: Box }>;
  /** Instead of a picture: single files by frame name. */
  pictures?: Record<string, string>;
  /** Of a sheet that stands in for missing art: it has numbered cells and answers to almost any name. */
  stand?: { cell: [number, number]; columns: number; runs: Record<string, number> };
}

/** Many sprite frames under short names, most often cut from one picture. */
export class Atlas extends Asset {
  texture: Texture | null = null;
  /** Names of the frame animations; the frames of "walk" are "walk0", "walk1" and so on. */
  runs: readonly string[] = [];
  private readonly frames = new Map<string, SpriteFrame>();
  private stand: AtlasData['stand'];

  get names(): readonly string[] {
    return [...this.frames.keys()];
  }

  frame(name: string): SpriteFrame | null {
    return this.frames.get(name) ?? this.standIn(name);
  }

  add(name: string, frame: SpriteFrame): void {
    this.frames.set(name, frame);
    this.texture ??= frame.texture;
  }

  /** Brings single pictures together, or leaves them as they are when they are too large for that. */
  pack(pictures: ReadonlyMap<string, Texture>, path = ''): void {
    const packed = packPictures([...new Set(pictures.values())]);
    if (packed) {
      packed.sheet.path = path;
      this.hold(packed.sheet);
    }
    for (const [name, picture] of pictures) {
      const frame = new SpriteFrame(packed?.sheet ?? picture);
      frame.path = name;
      [frame.fullWidth, frame.fullHeight] = [picture.width, picture.height];
      frame.rect = packed?.places.get(picture) ?? frame.rect;
      this.add(name, frame);
    }
  }

  /** Cuts the frames out of the picture. */
  cut(texture: Texture, { runs = {}, frames = {}, stand }: AtlasData): void {
    this.texture = texture;
    this.stand = stand;
    this.runs = Object.keys(stand?.runs ?? runs);
    for (const [name, { at, size, count }] of Object.entries(runs)) {
      const columns = Math.max(1, Math.floor((texture.width - at[0]) / size[0]));
      for (let i = 0; i < count; i++)
        this.cell(`${name}${i}`, at[0] + (i % columns) * size[0], at[1] + Math.floor(i / columns) * size[1], ...size);
    }
    for (const [name, entry] of Object.entries(frames)) {
      if (Array.isArray(entry)) {
        this.cell(name, ...entry);
        continue;
      }
      const frame = this.cell(name, ...entry.rect);
      frame.rotated = entry.rotated ?? false;
      [frame.fullWidth, frame.fullHeight] = entry.full ?? [frame.fullWidth, frame.fullHeight];
      [frame.offsetX, frame.offsetY] = entry.offset ?? [0, 0];
      [frame.insetTop, frame.insetBottom, frame.insetLeft, frame.insetRight] = entry.insets ?? [0, 0, 0, 0];
    }
    for (const [run, count] of Object.entries(stand?.runs ?? {})) for (let i = 0; i < count; i++) this.numbered(`${run}${i}`, i % 9);
  }

  /**
   * Frames are looked for by counting up until a name is missing. A name that ends in 9 is therefore never there, a closing
   * bracket not counted, nor is one beyond the end of a declared run.
   */
  private standIn(name: string): SpriteFrame | null {
    if (!this.stand || !this.texture || /9\)?$/.test(name)) return null;
    const digits = /\d+$/.exec(name);
    if (digits && this.runs.some((run) => name.startsWith(run) && /^\d+$/.test(name.slice(run.length)))) return null;
    const digit = /(\d)\)?$/.exec(name)?.[1];
    return this.numbered(name, digit ? Number(digit) : 9);
  }

  private numbered(name: string, cell: number): SpriteFrame {
    const { cell: size, columns } = this.stand as NonNullable<AtlasData['stand']>;
    return this.cell(name, (cell % columns) * size[0], Math.floor(cell / columns) * size[1], ...size);
  }

  private cell(name: string, x: number, y: number, width: number, height: number): SpriteFrame {
    const frame = new SpriteFrame();
    frame.path = name;
    [frame.fullWidth, frame.fullHeight] = [width, height];
    frame.texture = this.texture;
    frame.rect = new Rect(x, y, width, height);
    this.frames.set(name, frame);
    return frame;
  }
}
