/** What can be loaded. 'any' takes what lies at the path; a picture then gives its sprite frame. */
export type Kind = 'frame' | 'texture' | 'atlas' | 'json' | 'bytes' | 'audio' | 'prefab' | 'material' | 'skeleton' | 'font' | 'any';

const PICTURE = /\.(?:svg|png|jpe?g|webp)$/i;

/** Endings in the order in which 'any' prefers them. ".json" comes after the longer endings that contain it. */
const ENDINGS: [Kind, RegExp][] = [
  ['frame', PICTURE],
  ['texture', PICTURE],
  ['atlas', /\.atlas\.json$/],
  ['skeleton', /\.skel\.json$/],
  ['prefab', /\.ui$/],
  ['audio', /\.(?:mp3|ogg|wav)$/],
  ['font', /\.(?:woff2|ttf)$/],
  ['json', /\.json$/],
  ['bytes', /\.[^./]*$/],
];

/** Code writes pictures with and without their ending. */
export function withoutPictureEnding(path: string): string {
  return path.replace(PICTURE, '');
}

export function kindOfFile(file: string): Kind {
  return ENDINGS.find(([, ending]) => ending.test(file))?.[0] ?? 'bytes';
}

export function pathOfFile(file: string): string {
  // Without expressions: the program does this for thousands of files before it shows anything.
  const dot = file.lastIndexOf('.');
  if (dot < 0 || dot < file.lastIndexOf('/')) return file;
  if (file.endsWith('.atlas.json')) return file.slice(0, -'.atlas.json'.length);
  if (file.endsWith('.skel.json')) return file.slice(0, -'.skel.json'.length);
  return file.slice(0, dot);
}

/** Finds the file behind a path without ending and a kind. */
export class FileIndex {
  private readonly byPath = new Map<string, string[]>();

  constructor(files: Iterable<string> = []) {
    for (const file of files) this.add(file);
  }

  add(file: string): void {
    const path = pathOfFile(file);
    const files = this.byPath.get(path);
    if (!files) this.byPath.set(path, [file]);
    else if (!files.includes(file)) files.push(file);
  }

  remove(file: string): void {
    const path = pathOfFile(file);
    const left = this.byPath.get(path)?.filter((one) => one !== file);
    if (left?.length) this.byPath.set(path, left);
    else this.byPath.delete(path);
  }

  /** The file that tells size and lengths: an atlas rather than the picture of all its frames. */
  findMeasured(path: string): string | null {
    return this.find(path, 'atlas') ?? this.find(path, 'any');
  }

  find(path: string, kind: Kind): string | null {
    const files = this.byPath.get(withoutPictureEnding(path)) ?? this.byPath.get(pathOfFile(path))?.filter((file) => file === path);
    if (!files) return null;
    if (kind === 'bytes') return files.find((file) => kindOfFile(file) === 'bytes') ?? (files[0] as string);
    for (const [one, ending] of ENDINGS) {
      const file = (kind === 'any' || kind === one) && files.find((name) => ending.test(name));
      if (file && (kind !== 'json' || kindOfFile(file) === 'json')) return file;
    }
    return null;
  }
}
