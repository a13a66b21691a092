/**
 * Supplies one fixed profession name, the same for every caller.
 */
export class DataUtils {
  static getProfessionName(): string {
    return '神秘';
  }
}
