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

export function characters(text: string): string[] {
  const found = text.match(WHOLE_CHARACTER) ?? [];
  for (let i = 0; i < found.length; i++) if (found[i] === '\r\n' || found[i] === '\r') found[i] = '\n';
  return found;
}

const inWord = (char: string): boolean => char !== ' ' && char < '\u2e80';

function mayBreak(before: string, after: string): boolean {
  if (after === ' ') return false;
  if (before === ' ') return true;
  return !(inWord(before) && inWord(after)) && !CLOSING.has(after) && !OPENING.has(before);
}

/** Breaks at line feeds and where the room ends. A word wider than a line is cut; each line takes at least one letter. */
export function breakLines<T extends Letter>(letters: readonly T[], room = Infinity): T[][] {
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
      const end = lastBreak > start ? lastBreak : i;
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

function withoutEndBlanks<T extends Letter>(line: T[]): T[] {
  while (line.length > 1 && line[line.length - 1].char === ' ') line.pop();
  return line;
}

export function lineWidth(line: readonly Letter[]): number {
  let width = 0;
  for (const letter of line) width += letter.width;
  return width;
}
