// Splits a text into whole characters and breaks them into lines; labels, rich texts and edit boxes wrap alike.

/** One character, or a picture in its place, with the room that it takes. */
export interface Letter {
  char: string;
  width: number;
}

/** Stands for a picture among letters. */
export const PICTURE = '\ufffc';

/** Letters with their accents, flags and joined emoji stay in one piece. */
const WHOLE_CHARACTER = /\r\n|\p{Regional_Indicator}{2}|.(?:\p{M}|\p{Emoji_Modifier}|\u200d.)*/gsu;
const CLOSING = new Set('，。、；：！？）】》」』”’…—%),.!?:;]}');
const OPENING = new Set('（【《「『“‘([{');
const CHINESE = /^\p{Script=Han}+$/u;

/** Words in Hebrew, Arabic and the like, whose letters run from right to left and join. What is longer than any is cut. */
const BACKWARD_WORD = /[\u0590-\u08ff\u200c]{1,20}/;
const DRAWN_AS_ONE = new RegExp(`${BACKWARD_WORD.source}|${WHOLE_CHARACTER.source}`, WHOLE_CHARACTER.flags);

export const characters = (text: string): string[] => split(text, WHOLE_CHARACTER);

/** What texts are drawn and broken into: characters, and whole words where the letters depend on each other. */
export const pieces = (text: string): string[] => split(text, DRAWN_AS_ONE);

function split(text: string, pattern: RegExp): string[] {
  const found = text.match(pattern) ?? [];
  for (let i = 0; i < found.length; i++) if (found[i] === '\r\n' || found[i] === '\r') found[i] = '\n';
  return found;
}

const inWord = (char: string): boolean => char !== ' ' && char < '\u2e80';

function mayBreak(before: string, after: string): boolean {
  if (after === ' ') return false;
  if (before === ' ') return true;
  return !(inWord(before) && inWord(after)) && !CLOSING.has(after) && !OPENING.has(before);
}

/**
 * Breaks at line feeds and where the room ends. A word wider than a line is cut; each line takes at least one letter. Letters that are
 * not the whole text, because others will follow or are cut off, fill their lines.
 */
export function breakLines<T extends Letter>(letters: readonly T[], room = Infinity, isWhole = true): T[][] {
  const lines = breakInOrder(letters, room, isWhole);
  if (letters.some(isBackward)) for (const line of lines) turnBackward(line);
  return lines;
}

const isBackward = ({ char }: Letter): boolean => char >= '\u0590' && char < '\u0900';

/** Digits, what may stand within a number, and what else lies between words. Wide marks are the game's own: what follows begins anew. */
function kindOf(letter: Letter): string {
  const { char } = letter;
  if (isBackward(letter)) return 'b';
  return /\d/.test(char) ? 'd' : /[.,:/]/.test(char) ? '.' : char < '\u2e80' && /[\p{P}\p{Z}]/u.test(char) ? ' ' : '-';
}

/** Words that run from right to left follow each other that way, too, and so do the numbers behind them. */
function turnBackward(line: Letter[]): void {
  const kinds = line.map(kindOf).join('');
  for (const { 0: run, index } of kinds.matchAll(/b[bd. ]*[bd]/g)) {
    const parts = [...run.matchAll(/d+(\.d+)*|./g)].map((part) => line.slice(index + part.index, index + part.index + part[0].length));
    line.splice(index, run.length, ...parts.reverse().flat());
  }
}

function breakInOrder<T extends Letter>(letters: readonly T[], room: number, isWhole: boolean): T[][] {
  const lines: T[][] = [];
  let start = 0;
  let lastBreak = 0;
  let width = 0;
  for (let i = 0; i < letters.length; i++) {
    const { char, width: own } = letters[i];
    if (char === '\n') {
      lines.push(letters.slice(start, i));
      start = lastBreak = i + 1;
      width = 0;
      continue;
    }
    if (i > start && mayBreak(letters[i - 1].char, char)) lastBreak = i;
    // Blanks hang over the edge instead of opening the next line.
    if (char !== ' ' && i > start && width + own > room + 0.01) {
      let end = lastBreak > start ? lastBreak : i;
      if (isWhole && end - start > 2 && leavesOne(letters, end, room)) end--;
      lines.push(withoutEndBlanks(letters.slice(start, end)));
      start = lastBreak = end;
      width = 0;
      i = end - 1;
      continue;
    }
    width += own;
  }
  lines.push(letters.slice(start));
  return lines;
}

/** Of a paragraph only one Chinese character is left here, perhaps with marks behind it, and there is room for the one before it. */
function leavesOne(letters: readonly Letter[], at: number, room: number): boolean {
  let end = at + 1;
  while (end < letters.length && CLOSING.has(letters[end].char)) end++;
  if (end < letters.length && letters[end].char !== '\n') return false;
  const [first, second, last] = letters.slice(at - 2, at + 1).map(({ char }) => char);
  return CHINESE.test(second + last) && mayBreak(first, second) && lineWidth(letters.slice(at - 1, end)) <= room;
}

function withoutEndBlanks<T extends Letter>(line: T[]): T[] {
  while (line.length > 1 && line[line.length - 1].char === ' ') line.pop();
  return line;
}

export function lineWidth(line: readonly Letter[]): number {
  let width = 0;
  for (const letter of line) width += letter.width;
  return width;
}
