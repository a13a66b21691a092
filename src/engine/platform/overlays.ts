// Elements of the page that lie over the canvas.

import type { Overlay, TextField, TextInputOptions } from './types';

/** Lays the element over a box given in canvas pixels. */
function overlay(canvas: HTMLCanvasElement, element: HTMLElement): Overlay {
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
    },
    close: () => element.remove(),
  };
}

export function openTextInput(canvas: HTMLCanvasElement, options: TextInputOptions): TextField {
  const field = document.createElement(options.multiLine ? 'textarea' : 'input');
  if (field instanceof HTMLInputElement) field.type = options.password ? 'password' : 'text';
  if (options.maxLength > 0) field.maxLength = options.maxLength;
  field.value = options.text;
  field.inputMode = options.inputMode;
  field.autocapitalize = options.capitals;
  if (options.sensitive) Object.assign(field, { autocomplete: 'off', spellcheck: false });
  field.tabIndex = options.tabIndex;
  const { width } = canvas.getBoundingClientRect();
  Object.assign(field.style, {
    background: 'transparent',
    outline: 'none',
    resize: 'none',
    color: options.color,
    textAlign: options.align,
    fontSize: `${(options.fontSize * width) / canvas.width}px`,
  });
  // While a word is being composed, its letters are not the player's text yet.
  const tell = (event: Event): void => {
    if (!(event as InputEvent).isComposing) options.onChange(field.value);
  };
  field.addEventListener('input', tell);
  field.addEventListener('compositionend', tell);
  field.addEventListener('blur', () => options.onEnd());
  field.addEventListener('keydown', (event) => {
    // Enter also picks a word while one is being composed.
    if ((event as KeyboardEvent).key === 'Enter' && !options.multiLine && !(event as KeyboardEvent).isComposing) field.blur();
  });
  const { place, close } = overlay(canvas, field);
  field.focus();
  return {
    place,
    close,
    isOverBox: true,
    get text() {
      return field.value;
    },
    set text(text) {
      field.value = text;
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
