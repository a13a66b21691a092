// Reads the tags of rich texts: colour, size, outline, bold, italic, underline, pictures and line breaks.

/** What the tags around a piece of text ask for; what is missing comes from the component. */
export interface RichStyle {
  color?: string;
  size?: number;
  outlineColor?: string;
  outlineWidth?: number;
  bold?: boolean;
  italic?: boolean;
  underline?: boolean;
}

export interface RichPiece {
  text: string;
  style: RichStyle;
  /** Name of the picture that stands here instead of a text. */
  image?: string;
}

const TAG = /<\s*(\/?)\s*([a-z]+)\s*((?:=\s*|\s)[^<>]*?)?\s*(\/?)>/gi;
const ATTRIBUTE = /([a-z]+)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s"']+))/gi;
const ENTITY = /&(lt|gt|amp);/g;
const ENTITIES: Record<string, string> = { lt: '<', gt: '>', amp: '&' };

/** Makes a text from players, a name or a chat line, safe to put into a rich text. */
export function escapeText(text: string): string {
  return text.replace(/[&<>]/g, (c) => (c === '&' ? '&amp;' : c === '<' ? '&lt;' : '&gt;'));
}

/** "#rrggbb" or "#rrggbbaa", also without "#"; null for anything else. */
function readColor(text: string | undefined): string | undefined {
  return text?.match(/^#?([\da-f]{6}(?:[\da-f]{2})?)$/i)?.[1];
}

function readStyle(tag: string, own: string, attributes: Record<string, string>): RichStyle | null {
  switch (tag) {
    case 'color': {
      const color = readColor(own);
      return color ? { color } : {};
    }
    case 'size':
      return Number(own) > 0 ? { size: Number(own) } : {};
    case 'outline':
      return { outlineColor: readColor(attributes.color) ?? '000000', outlineWidth: Math.max(0, Number(attributes.width ?? 1) || 0) };
    case 'b':
      return { bold: true };
    case 'i':
      return { italic: true };
    case 'u':
      return { underline: true };
    default:
      return null;
  }
}

/** Unknown tags are text; any closing tag closes the innermost open one, and what is still open ends with the text. */
export function parseRichText(source: string): RichPiece[] {
  const pieces: RichPiece[] = [];
  const open: RichStyle[] = [{}];
  let from = 0;
  const addText = (to: number): void => {
    if (to > from) pieces.push({ text: source.slice(from, to).replace(ENTITY, (_, name) => ENTITIES[name]), style: open[open.length - 1] });
  };
  for (const match of source.matchAll(TAG)) {
    const [whole, closing, name, rest = '', single] = match;
    const tag = name.toLowerCase();
    const attributes = Object.fromEntries([...`${tag}${rest}`.matchAll(ATTRIBUTE)].map((a) => [a[1].toLowerCase(), a[2] ?? a[3] ?? a[4]]));
    const style = closing ? null : readStyle(tag, attributes[tag] ?? '', attributes);
    if (!closing && !style && tag !== 'br' && !(tag === 'img' && attributes.src)) continue;
    addText(match.index);
    from = match.index + whole.length;
    const outer = open[open.length - 1];
    if (closing) open.length > 1 && open.pop();
    else if (style) single || open.push({ ...outer, ...style });
    else pieces.push(tag === 'br' ? { text: '\n', style: outer } : { text: '', style: outer, image: attributes.src });
  }
  addText(source.length);
  return pieces;
}
