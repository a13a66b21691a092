import { Loader } from '../../api/io/Loader';
import { GameDescUtils } from '../utils/GameDescUtils';

const storageKey = (): string => GameDescUtils.getLocalStorageKey('Message_Count_Section_');

/** Talks that were counted for the player, as this device remembers them. */
export class MessageUtils {
  static saveIdArr: number[] = [];

  static init(): void {
    MessageUtils.loadCountMessage();
  }

  /** What cannot be read counts as none. */
  private static loadCountMessage(): void {
    try {
      const stored: unknown = JSON.parse(Loader.getLocalStorage(storageKey()) || '{}')?.[0];
      if (Array.isArray(stored) && stored.length) MessageUtils.saveIdArr = stored.map(Number);
    } catch {
      console.warn('the counted talks cannot be read');
    }
  }

  static saveCountMessage(sectionId: number): void {
    MessageUtils.saveIdArr.push(sectionId);
    Loader.setLocalStorage(storageKey(), JSON.stringify({ 0: MessageUtils.saveIdArr }));
  }

  static destroy(): void {
    MessageUtils.saveIdArr = [];
  }
}
