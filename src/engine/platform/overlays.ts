// Elements of the page that lie over the canvas.

import type { Overlay, TextField, TextInputOptions } from './types';

/** The `keyCode` of keys that the keyboard itself has handled. */
const COMPOSING = 229;

/** Lays the element over a box given in canvas pixels; its letters are such a part of the box's height. */
function overlay(canvas: HTMLCanvasElement, element: HTMLElement, letters = 0): Overlay {
  Object.assign(element.style, { position: 'fixed', border: 'none', padding: '0', boxSizing: 'border-box' });
  document.body.append(element);
  return {
    place(left, top, width, height) {
      const box = canvas.getBoundingClientRect();
      const ratio = box.width / canvas.width;
      element.style.left = `${box.left + left * ratio}px`;
      element.style.top = `${box.top + top * ratio}px`;
      element.style.width = `${width * ratio}px`;
      element.style.height = `${height * ratio}px`;
      if (letters) element.style.fontSize = `${height * ratio * letters}px`;
    },
    close: () => element.remove(),
  };
}

export function openTextInput(canvas: HTMLCanvasElement, options: TextInputOptions): TextField & { leave(): void } {
  const field = document.createElement(options.multiLine ? 'textarea' : 'input');
  if (field instanceof HTMLInputElement) field.type = options.password ? 'password' : 'text';
  if (options.maxLength > 0) field.maxLength = options.maxLength;
  field.value = options.text;
  field.inputMode = options.inputMode;
  field.autocapitalize = options.capitals;
  if (options.sensitive) Object.assign(field, { autocomplete: 'off', spellcheck: false });
  if (options.kept) Object.assign(field, { autocomplete: options.kept, name: options.kept });
  field.tabIndex = options.tabIndex;
  Object.assign(field.style, {
    background: 'transparent',
    outline: 'none',
    resize: 'none',
    color: options.color,
    textAlign: options.align,
    font: options.font,
  });
  if (options.multiLine) field.style.lineHeight = `${options.lineHeight}`;
  let isOpen = true;
  /** The word that is being composed. It would break off if the field changed. */
  let word: string | null = null;
  /** What the game has written meanwhile. The field gets it, with the word behind it, when that is complete. */
  let given: string | null = null;
  const tell = (): void => {
    if (isOpen) options.onChange(given === null ? field.value : given + word);
  };
  /** Whoever goes on has picked the word that he was composing. */
  const leave = (key?: 'Enter' | 'Tab'): void => {
    tell();
    if (isOpen) options.onEnd(key);
  };
  const complete = ({ data }: { data: string | null }): void => {
    if (given !== null) field.value = given + (data ?? '');
    word = given = null;
    tell();
  };
  field.addEventListener('compositionupdate', (event) => (word = (event as CompositionEvent).data));
  field.addEventListener('compositionend', (event) => complete(event as CompositionEvent));
  field.addEventListener('input', (event) => {
    const input = event as InputEvent;
    // Until then its letters are not the player's text. iPhones before 2023 say that only in the type. What is cut, pasted or taken
    // back meanwhile ends the word without another sign.
    const isComposed = input.isComposing || !input.inputType || input.inputType.includes('Composition');
    if (word === null || !isComposed) complete(input);
  });
  field.addEventListener('blur', () => leave());
  field.addEventListener('keydown', (event) => {
    const { key, isComposing, keyCode } = event as KeyboardEvent;
    // Enter and Tab also pick a word while one is being composed, which this code tells where the composition has ended by then.
    if (isComposing || keyCode === COMPOSING || !(key === 'Tab' || (key === 'Enter' && !options.multiLine))) return;
    // The page has no other place for the keyboard, the game may have one.
    event.preventDefault();
    leave(key);
  });
  const { place, close } = overlay(canvas, field, options.fontSize);
  field.focus();
  if (options.selected) field.select();
  return {
    place,
    leave: () => leave(),
    close() {
      isOpen = false;
      close();
    },
    isOverBox: true,
    get text() {
      return field.value;
    },
    set text(text) {
      if (word === null) field.value = text;
      else given = text;
    },
  };
}

/** The shown page gets no hold on the game: it runs as one of another origin. */
export function openWebFrame(canvas: HTMLCanvasElement, url: string, onLoad: () => void): Overlay {
  const frame = document.createElement('iframe');
  frame.setAttribute('sandbox', 'allow-scripts allow-forms allow-popups');
  frame.referrerPolicy = 'no-referrer';
  frame.addEventListener('load', onLoad);
  frame.src = url;
  return overlay(canvas, frame);
}
