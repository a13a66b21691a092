// Which avatar frames, titles and avatars the player has seen since they were unlocked. The device remembers it.
import { Loader } from '../../api/io/Loader';
import { HashMap } from '../../api/struct/HashMap';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { MyServer } from '../../data/MyServer';
import { type SceneNode, TextLabel } from '../../engine';
import { GameDescUtils } from './GameDescUtils';

/**
 * These names are the static fields below and also the keys in the stored JSON, so renaming one
 * would orphan the marks already saved under it.
 */
const MAPS = ['frameSaveMap', 'titleSaveMap', 'avatarSaveMap'] as const;
const storageKey = (): string => GameDescUtils.getLocalStorageKey('frame_title_seen_');

export class FrameTitleUtils {
  /** Server time at which each was seen as new, here and below. */
  static readonly frameSaveMap = new HashMap<number, number>();
  static readonly titleSaveMap = new HashMap<number, number>();
  static readonly avatarSaveMap = new HashMap<number, number>();

  static init(): void {
    FrameTitleUtils.destroy();
    // The maps were emptied first, so marks from an earlier call don't mix with the stored ones.
    // JSON keys are strings and become numbers again; an entry whose time isn't above 0 is left
    // out.
    const saved = parse(Loader.getLocalStorage(storageKey()));
    for (const name of MAPS)
      for (const [id, time] of Object.entries(saved[name] ?? {})) if (Number(time) > 0) FrameTitleUtils[name].put(Number(id), Number(time));
  }

  static destroy(): void {
    for (const name of MAPS) FrameTitleUtils[name].clear();
  }

  static setFrameSaveMap(frameId: number, time: number): void {
    save('frameSaveMap', frameId, time);
  }

  static setTitleSaveMap(titleId: number, time: number): void {
    save('titleSaveMap', titleId, time);
  }

  static setAvatarSaveMap(avatarId: number, time: number): void {
    save('avatarSaveMap', avatarId, time);
  }

  /** Tells how long the player keeps something that was unlocked for so many minutes. */
  static leftTimeShow(label: SceneNode, id: number, minutes: number, isTitle: boolean): void {
    const { settingsMgt } = MyServer.sdPlayer;
    const unlocked = (isTitle ? settingsMgt.getTitleUnlock(id) : settingsMgt.getAvatarFrameUnlock(id)) ?? 0;
    // Something kept for 90 minutes and unlocked 30 minutes ago has 60 left. Without an unlock
    // time the sum starts from 0 and the label says expired; 0 minutes means for good, whatever is
    // left.
    const left = unlocked + minutes * E_Timer.Minute - ITimer.getServerTime();
    const text = label.get(TextLabel);
    if (text) text.text = !minutes ? '永久' : left > 0 ? `剩余${TimerUtils.getTimeDesc(left, 6)}` : '已过期';
  }
}

/**
 * Writes the three maps together under one key, replacing what was there. `init` must have run
 * before, or the marks stored earlier are overwritten by nearly empty maps.
 */
function save(name: (typeof MAPS)[number], id: number, time: number): void {
  FrameTitleUtils[name].put(id, time);
  const seen = Object.fromEntries(
    MAPS.map((map) => [map, Object.fromEntries(FrameTitleUtils[map].getKeys().map((key) => [key, FrameTitleUtils[map].get(key)]))]),
  );
  Loader.setLocalStorage(storageKey(), JSON.stringify(seen));
}

/** Damaged notes count as none. */
function parse(text: string | null): Partial<Record<string, Record<string, unknown>>> {
  // Null becomes an empty object. An empty text makes the parser throw and ends in the same
  // result, while a bare number or `null` is caught by the type check.
  try {
    const saved: unknown = JSON.parse(text ?? '{}');
    return saved && typeof saved === 'object' ? (saved as Record<string, Record<string, unknown>>) : {};
  } catch {
    return {};
  }
}
