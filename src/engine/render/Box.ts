/**
 * A rectangle that drawing fills again and again. A class, because plain objects that begin with the same field share how it is
 * stored: one `left: null` anywhere, and each fraction written here would become an object.
 */
export class Box {
  left = 0;
  bottom = 0;
  right = 0;
  top = 0;
}
