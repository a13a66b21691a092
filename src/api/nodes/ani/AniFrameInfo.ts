import type { Atlas, SpriteFrame } from '../../../engine';
import { ApiUtils } from '../../utils/ApiUtils';
import { atlases } from './atlases';

/** The frames of one action, shared by all animations that play it. */
export interface AniFrameInfo {
  readonly atlas: Atlas;
  /** The path of the atlas. */
  readonly group: string;
  readonly action: string;
  readonly frames: readonly SpriteFrame[];
  /** The number in the name of the first frame: 0 or 1. */
  readonly startIndex: number;
  /** Of the largest frame. */
  readonly width: number;
  readonly height: number;
}

/** Frames are named like their action, with a number in one of these forms. */
const FORMS: readonly ((action: string, number: string) => string)[] = [
  (action, number) => action + number,
  (action, number) => `${action} (${number})`,
  (action, number) => `${action}_${number}`,
];
const infos = new WeakMap<Atlas, Map<string, AniFrameInfo>>();

export function getAniInfo(path: string, action: string): AniFrameInfo | null {
  const atlas = atlases.get(path);
  if (!atlas) {
    ApiUtils.logError(`ani try to use un load res: ${path}; loaded = false.`);
    return null;
  }
  const known = infos.get(atlas) ?? new Map<string, AniFrameInfo>();
  infos.set(atlas, known);
  let info = known.get(action);
  if (!info) {
    const { frames, startIndex } = findFrames(atlas, action);
    if (!frames.length && !atlas.frame(action)) ApiUtils.logError(`unknown error in ani:, ${path}, ${action}`);
    const largest = (side: 'fullWidth' | 'fullHeight'): number => Math.max(0, ...frames.map((frame) => frame[side]));
    info = { atlas, group: path, action, frames, startIndex, width: largest('fullWidth'), height: largest('fullHeight') };
    known.set(action, info);
  }
  return info;
}

/** They count from 0 or 1, with or without a leading zero, until a number is missing. */
function findFrames(atlas: Atlas, action: string): Pick<AniFrameInfo, 'frames' | 'startIndex'> {
  for (const first of [0, 1])
    for (const digits of [1, 2])
      for (const form of FORMS) {
        const frames: SpriteFrame[] = [];
        const next = (): SpriteFrame | null => atlas.frame(form(action, `${first + frames.length}`.padStart(digits, '0')));
        for (let frame = next(); frame; frame = next()) frames.push(frame);
        if (frames.length) return { frames, startIndex: first };
      }
  return { frames: [], startIndex: 0 };
}
