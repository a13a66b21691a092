// What a running game has brought so far. It lies on the device, for each player: a page that closes in the middle takes nothing along.
import { Loader } from '../../../api/io/Loader';
import { HashMap } from '../../../api/struct/HashMap';
import { GameDescUtils } from '../../utils/GameDescUtils';

const keyOf = (game: string): string => GameDescUtils.getLocalStorageKey(`${game}_receive_map_`);

export function keepTake(game: string, take: HashMap<number, number>): void {
  const values = take.getValues();
  Loader.setLocalStorage(keyOf(game), JSON.stringify(take.getKeys().map((key, i) => ({ key, value: values[i] }))));
}

/** Adds what was kept. */
export function restoreTake(game: string, take: HashMap<number, number>): void {
  try {
    const kept = JSON.parse(Loader.getLocalStorage(keyOf(game)) ?? '[]') as { key: number; value: number }[];
    for (const { key, value } of kept) if (Number(key) && Number(value)) HashMap.addV(take, Number(key), Number(value));
  } catch {
    take.clear();
  }
}

export function forgetTake(game: string): void {
  Loader.clearLocalStorage(keyOf(game));
}
