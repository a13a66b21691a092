// Filters what players type: each text that holds a word of the list is replaced by one "*". Until the list is loaded
// everything passes.
import { Loader } from '../io/Loader';
import { Byte } from '../struct/Byte';

export enum E_SensitiveWordMatch {
  /** A match ends at the first end of a word. */
  Min = 0,
  /** A match runs as far as the words allow. */
  Max = 1,
}

/** One character of the listed words; words with the same beginning share their nodes. */
class WordNode {
  isEnd = false;
  readonly next = new Map<string, WordNode>();
}

export class SensitiveWord {
  static dfaWordMap: WordNode | null = null;

  /** `done` is called after the attempt, whether the list could be loaded or not. */
  static init(done?: (() => void) | null, file = 'sensitive_word.bin'): void {
    Loader.load(file, (data: ArrayBuffer | null) => {
      try {
        if (data) SensitiveWord.loadWords(data);
      } catch (error) {
        console.error(error);
      }
      done?.();
    });
  }

  static loadWords(data: ArrayBuffer): void {
    const bytes = new Byte(data);
    const words: string[] = [];
    for (let left = bytes.readInt16(); left > 0; left--) words.push(bytes.readString());
    SensitiveWord.addSensitiveWordToHashMap(words);
  }

  /** Replaces the list. Words are expected in lower case. */
  static addSensitiveWordToHashMap(words: readonly string[]): void {
    const root = new WordNode();
    for (const word of words) {
      let node = root;
      for (let i = 0; i < word.length; i++) {
        let next = node.next.get(word[i]);
        if (!next) node.next.set(word[i], (next = new WordNode()));
        node = next;
      }
      if (node !== root) node.isEnd = true;
    }
    SensitiveWord.dfaWordMap = root;
  }

  static filterText(text: string): string {
    let filtered = text;
    for (const found of SensitiveWord.getSensitiveWord(text) ?? []) filtered = filtered.replaceAll(found, '*');
    return filtered;
  }

  /** The different sensitive texts in order of appearance, null when there are none. */
  static getSensitiveWord(text: string, matchType = E_SensitiveWordMatch.Max): string[] | null {
    const found = new Set<string>();
    for (let i = 0; i < text.length; ) {
      const length = SensitiveWord.checkSensitiveWord(text, i, matchType);
      if (length > 0) found.add(text.slice(i, i + length));
      i += length || 1;
    }
    return found.size > 0 ? [...found] : null;
  }

  /** Length of the match that begins at `start`, 0 for none. Blanks count but do not interrupt a word. */
  static checkSensitiveWord(text: string, start: number, matchType = E_SensitiveWordMatch.Max): number {
    let node = SensitiveWord.dfaWordMap;
    if (!node) return 0;
    let length = 0;
    let hasEnd = false;
    for (let i = start; i < text.length; i++) {
      if (text[i] !== ' ') {
        const next: WordNode | undefined = node.next.get(text[i].toLowerCase());
        if (!next) break;
        node = next;
        hasEnd ||= node.isEnd;
      }
      length++;
      if (hasEnd && matchType === E_SensitiveWordMatch.Min) break;
    }
    return hasEnd && length >= 2 ? length : 0;
  }
}
