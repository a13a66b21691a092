// The markup of texts that code puts together: `<color>"16711680"text</color>`. Tags of different kinds may overlap, an end tag
// closes the last open one of its own kind, and anything else is text.

/** Ends a row: a backslash and an n, as tables and code write it. Real line feeds do the same. */
export const NEW_ROW_FLAG = '\\n';

export const TAGS = [
  'color',
  'fontSize',
  'stroke',
  'bold',
  'italic',
  'underline',
  'click',
  'image',
  'animation',
  'align',
  'valign',
  'font',
] as const;
const MARK = new RegExp(`\\\\n|<(/?)(${TAGS.join('|')})>`, 'g');

export type MarkupTag = (typeof TAGS)[number];

export type MarkupPiece =
  | { readonly kind: 'text'; readonly text: string }
  | { readonly kind: 'row' }
  /** Without a parameter it is empty. */
  | { readonly kind: 'start'; readonly tag: MarkupTag; readonly parameter: string }
  | { readonly kind: 'end'; readonly tag: MarkupTag };

export const wrapped = (tag: MarkupTag, parameter: unknown, text = ''): string => `<${tag}>"${parameter}"${text}</${tag}>`;

export function readMarkup(markup: string): MarkupPiece[] {
  const text = markup.replace(/[\r\n]/g, NEW_ROW_FLAG);
  const pieces: MarkupPiece[] = [];
  let from = 0;
  while (from < text.length) {
    MARK.lastIndex = from;
    const found = MARK.exec(text);
    const end = found?.index ?? text.length;
    if (end > from) pieces.push({ kind: 'text', text: text.slice(from, end) });
    if (!found) break;
    from = MARK.lastIndex;
    const tag = found[2] as MarkupTag | undefined;
    if (!tag) pieces.push({ kind: 'row' });
    else if (found[1]) pieces.push({ kind: 'end', tag });
    else {
      const [parameter, next] = getParam(text, from, `</${tag}>`);
      pieces.push({ kind: 'start', tag, parameter });
      from = next;
    }
  }
  return pieces;
}

/** The text between the next two quotes, and where reading goes on. What stands before the first quote is lost. */
function getParam(text: string, from: number, endTag: string): [parameter: string, next: number] {
  const open = text.indexOf('"', from);
  if (open < 0) return ['', from];
  const close = text.indexOf('"', open + 1);
  if (close < 0) return ['', open + 1];
  const end = text.indexOf(endTag, open);
  return end >= 0 && end < close ? ['', end] : [text.slice(open + 1, close).trim(), close + 1];
}

/** `key=value, key=value`, as images and animations have them. */
export function readAttributes(parameter: string): Map<string, string> {
  const pairs = parameter.split(',').map((entry) => entry.split('='));
  return new Map(pairs.filter((pair) => pair.length > 1).map(([key, value]) => [key.trim(), value.trim()]));
}
