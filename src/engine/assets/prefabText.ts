/** One word of a line: `button`, `label:text`, `size=36`, `@0,30` (key "@") or `640x420` (key "size" with the mark "x"). */
export interface Word {
  /**
   * For a word without a mark this is the whole word, unquoted.
   */
  key: string;
  mark: '' | ':' | '=' | 'x' | '@';
  value: string;
}

export interface NodeText {
  /** File and line, for messages. */
  at: string;
  name: string;
  words: Word[];
  children: NodeText[];
}

export interface PrefabText {
  /**
   * Null when the text has no line besides blanks and comments.
   */
  root: NodeText | null;
  clips: NodeText[];
}

/**
 * Takes a problem and lets the reading go on, so one pass can tell of several.
 */
export type Complain = (at: string, problem: string) => void;

interface Line {
  at: string;
  text: string;
  children: Line[];
}

/**
 * Splits at blanks outside quotes, so `label:"a b"` is one token. A quote left open runs to the
 * end of the line and is complained about in `unquote`.
 */
const TOKEN = /(?:"(?:[^"\\]|\\.)*(?:"|$)|[^\s"])+/g;
const RANGE = /\{(\d+)-(\d+)\}/;
const NUMBER = String.raw`-?\d+(?:\.\d+)?`;
const SIZE = new RegExp(`^(${NUMBER})x(${NUMBER})$`);

/** Reads the text form of a prefab: one node a line, two blanks of indentation for each level, then its clips. */
export function parsePrefab(text: string, file: string, complain: Complain): PrefabText {
  // Repeats are expanded before the root is picked: of a repeated root the first copy counts and
  // the others are complained about.
  const [root, ...more] = outline(text, file, complain).flatMap((line) => repeat(line));
  const clips: NodeText[] = [];
  for (const line of more) {
    if (/^clip\s/.test(line.text)) clips.push(readLine(line, complain));
    else complain(line.at, 'a prefab has one root; indent this line');
  }
  if (!root) complain(file, 'no node');
  return { root: root ? readLine(root, complain) : null, clips };
}

function outline(text: string, file: string, complain: Complain): Line[] {
  const top: Line[] = [];
  // `open[n]` is the list that takes a line of level n; the last one belongs to the line just
  // read.
  const open = [top];
  for (const [i, raw] of text.split(/\r?\n/).entries()) {
    const body = raw.trim();
    // Skipped lines still count in `i`, so messages show the line of the file.
    if (!body || body.startsWith('//')) continue;
    const line: Line = { at: `${file}:${i + 1}`, text: body, children: [] };
    const blanks = raw.length - raw.trimStart().length;
    // A line indented too far becomes a child of the line before it: 6 blanks below a top line
    // give level 1, with a complaint.
    const level = Math.min(Math.floor(blanks / 2), open.length - 1);
    if (blanks !== level * 2 || raw.slice(0, blanks).includes('\t')) complain(line.at, 'wrong indentation: two blanks for each level');
    // Closes the deeper lists first, so that the new line's children end up at the index level +
    // 1.
    open.length = level + 1;
    open[level]?.push(line);
    open.push(line.children);
  }
  return top;
}

/** `star_{1-5}` stands for five lines with all below them; `{n}` is the number. */
function repeat(line: Line): Line[] {
  const [range, first, last] = RANGE.exec(line.text) ?? [];
  if (!range) return [{ ...line, children: line.children.flatMap(repeat) }];
  const copies: Line[] = [];
  // A range that runs backwards gives no copies, and the line goes away with all below it.
  for (let n = Number(first); n <= Number(last); n++) {
    const text = line.text.replace(range, String(n)).replaceAll('{n}', String(n));
    // The number is filled in before inner repeats are expanded; afterwards their copies would
    // already have used `{n}` for their own.
    const children = line.children.map((child) => numbered(child, n)).flatMap(repeat);
    copies.push({ at: line.at, text: moveBySteps(text, n - Number(first)), children });
  }
  return copies;
}

/** Inside another repeat, `{n}` is that one's number. */
function numbered(line: Line, n: number): Line {
  if (RANGE.test(line.text)) return line;
  return { ...line, text: line.text.replaceAll('{n}', String(n)), children: line.children.map((child) => numbered(child, n)) };
}

function moveBySteps(text: string, steps: number): string {
  const step = new RegExp(`\\sstep=(${NUMBER}),(${NUMBER})(?=\\s|$)`).exec(text);
  if (!step) return text;
  const place = new RegExp(`\\s@(${NUMBER}),(${NUMBER})(?=\\s|$)`);
  const [, x = 0, y = 0] = place.exec(text) ?? [];
  const moved = ` @${Number(x) + steps * Number(step[1])},${Number(y) + steps * Number(step[2])}`;
  return text.replace(step[0], '').replace(place, '') + moved;
}

function readLine(line: Line, complain: Complain): NodeText {
  const [name = '', ...tokens] = line.text.match(TOKEN) ?? [];
  const value = (text: string): string => unquote(text, line.at, complain);
  return {
    at: line.at,
    name: value(name),
    words: tokens.map((token) => readWord(token, value)),
    children: line.children.map((child) => readLine(child, complain)),
  };
}

/**
 * The order decides: `@` first, then a size, then the first `:` or `=`. So `a=b:c` has the key "a"
 * and the value "b:c", while a token that starts with a quote is never split.
 */
function readWord(token: string, value: (text: string) => string): Word {
  if (token.startsWith('@')) return { key: '@', mark: '@', value: token.slice(1) };
  const size = SIZE.exec(token);
  if (size) return { key: 'size', mark: 'x', value: `${size[1]},${size[2]}` };
  const [, key, mark, rest = ''] = /^([^\s":=]+)([:=])(.*)$/s.exec(token) ?? [];
  return key ? { key, mark: mark as ':' | '=', value: value(rest) } : { key: value(token), mark: '', value: '' };
}

/**
 * A quoted text is read as a JSON string, with its escapes. If that fails, as for `"ab"cd`, it is
 * kept without its quotes.
 */
function unquote(text: string, at: string, complain: Complain): string {
  if (!text.startsWith('"')) return text;
  try {
    return JSON.parse(text);
  } catch {
    complain(at, `wrong quotes: ${text}`);
    return text.replaceAll('"', '');
  }
}
