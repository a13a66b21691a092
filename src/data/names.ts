/**
 * Names that follow from a declared field: its number's name (`lastConfirmRewardTime` → `LAST_CONFIRM_REWARD_TIME`) and
 * the stem of its accessors (`res` → `putRes`). The types say the same as the functions.
 */
type Word<C extends string> = C extends Lowercase<C> ? Uppercase<C> : `_${C}`;
export type UpperSnake<S extends string, Out extends string = ''> = S extends `${infer C}${infer Rest}`
  ? UpperSnake<Rest, `${Out}${Word<C>}`>
  : Out;

type Digit = '0' | '1' | '2' | '3' | '4' | '5' | '6' | '7' | '8' | '9';
/** Battle records start a word before a run of digits, too: `ms128Copy` → `MS_128_COPY`. */
export type UpperSnakeDigits<S extends string, Out extends string = '', InRun = false> = S extends `${infer C}${infer Rest}`
  ? C extends Digit
    ? UpperSnakeDigits<Rest, `${Out}${InRun extends true ? '' : '_'}${C}`, true>
    : UpperSnakeDigits<Rest, `${Out}${Word<C>}`>
  : Out;

export const upperSnake = (name: string): string => name.replace(/(?!^)[A-Z]/g, '_$&').toUpperCase();
export const upperSnakeDigits = (name: string): string => name.replace(/(?!^)(?:[A-Z]|\d+)/g, '_$&').toUpperCase();
export const capital = (name: string): string => name[0].toUpperCase() + name.slice(1);

/** Defines a plain data field. Fields set through a computed name would put the object into the engine's slow form. */
export function defineField(target: object, name: string, value: unknown): void {
  Reflect.defineProperty(target, name, { value, writable: true, enumerable: true, configurable: true });
}
