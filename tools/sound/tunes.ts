// The music of the screens. All of it keeps to the scale of D or its neighbours, to which the bells of the effects are tuned.
import type { MusicName } from '../../src/api/audio/sounds';
import { bow, flute, type Part, pipe, plucked, shaker, skin, space, star, type Track, wood, zither } from './music';

/**
 * The pitch in hertz of the D above middle C, in equal temperament with A at 440: seven semitones
 * lower gives 440 × 2^(-7/12) = 293.66. Tracks take it as their key, while their lines hold only
 * numbers with marks and no pitch. That makes this the one place where the pitch of login, home,
 * battle and the halls' board is set, and a change here reaches all four at once. The effects are
 * tuned elsewhere and would not follow it.
 */
const D = 293.66;
/**
 * Five semitones above D, a perfect fourth: 293.66 × 2^(5/12) is 391.99, rounded here. The major
 * scales on the two notes differ in a single one, C sharp in D and C in G, which keeps this key a
 * close neighbour. The number is written out and not derived, so whoever moves D to another pitch
 * has to move this one by the same ratio, or the two keys drift apart. The street's tune and its
 * board use it.
 */
const G = 392;

/** Before the journey: a wide sky, and somebody far away who plays to it. */
const login: Track = {
  beatsPerMinute: 72,
  bars: 6,
  key: D,
  echo: 3,
  parts: [
    {
      line: `0 0 5 - - - 6 - | 3 - - - - - 0 0 | 0 0 6 - 1' - 2' - | 3' - - - - - 1' - | 2' - - - 6 - - - | 5 - - - - - 0 0`,
      level: 0.26,
      play: flute,
    },
    {
      line: `1,+5,+3 - - - - - - - | 6,,+3,+1 - - - - - - - | 4,,+1,+6, - - - - - - -
             1,+5,+2 - - - - - - - | 2,+6,+4 - - - - - - - | 5,,+2,+1 - - - - - - -`,
      level: 0.09,
      play: space,
    },
    {
      line: `1, - 5, - 1 - 3 - | 6,, - 3, - 1 - 3 - | 4,, - 1, - 6, - 1 - | 1, - 5, - 2 - 5 - | 2, - 6, - 4 - 6 - | 5,, - 2, - 5, - 2 -`,
      level: 0.26,
      play: zither,
    },
    {
      line: `0 0 0 0 0 0 0 0 | 0 0 0 0 5' 0 3' 6' | 0 0 0 0 0 0 0 0 | 0 0 0 0 0 5' 0 0 | 0 0 0 0 0 0 1' 2' | 0 0 0 0 2' 0 5' 0`,
      level: 0.17,
      play: star,
    },
  ],
};

/** An evening in the hall: unhurried, warm, with a wide sky above. */
const home: Track = {
  beatsPerMinute: 96,
  bars: 12,
  key: D,
  echo: 2,
  parts: [
    {
      line: `5 - 3 5 6 - 5 - | 3 - 2 3 1 - - 0 | 2 - 3 5 6 - 1' - | 5 - - - - 0 3 5
             6 - 5 6 1' - 6 - | 5 - 3 5 2 - - 0 | 1 - 2 3 5 - 3 - | 2 - - - - 0 1 2
             3 - 5 - 6 - 1' - | 2' - 1' 6 5 - - 0 | 3 - 5 6 3 - 2 - | 1 - - - - 0 0 0`,
      level: 0.5,
      play: zither,
    },
    {
      line: `1, 5, 1 5, 3 5, 1 5, | 6,, 3, 6, 3, 1 3, 6, 3, | 2, 6, 2 6, 3 6, 2 6, | 5,, 2, 5, 2, 6, 2, 5, 2,
             6,, 3, 6, 3, 1 3, 6, 3, | 2, 6, 2 6, 3 6, 2 6, | 1, 5, 1 5, 3 5, 1 5, | 5,, 2, 5, 2, 6, 2, 5, 2,
             1, 5, 1 5, 3 5, 1 5, | 5,, 2, 5, 2, 6, 2, 5, 2, | 6,, 3, 6, 3, 1 3, 6, 3, | 1, 5, 1 5, 2 5, 1 5,`,
      level: 0.28,
      play: zither,
    },
    {
      line: `0 0 0 0 0 0 0 0 | 0 0 0 0 0 0 0 0 | 0 0 0 0 0 0 0 0 | 0 0 5' - 6' - 5' -
             0 0 0 0 0 0 0 0 | 0 0 0 0 0 0 0 0 | 0 0 0 0 0 0 0 0 | 0 0 2' - 3' - 5' -
             5' - - - 3' - - - | 5' - - - 2' - - - | 1' - - - 6 - - - | 5 - - - 0 0 0 0`,
      level: 0.15,
      play: flute,
    },
    {
      line: `1, - - - - - - - | 6,, - - - - - - - | 2, - - - - - - - | 5,, - - - - - - -
             6,, - - - - - - - | 2, - - - - - - - | 1, - - - - - - - | 5,, - - - - - - -
             1, - - - - - - - | 5,, - - - - - - - | 6,, - - - - - - - | 1, - - - - - - -`,
      level: 0.07,
      play: space,
    },
    { line: `0 0 0 0 0 0 0 0 | 0 0 0 0 0 5' 3' 6' | 0 0 0 0 0 0 0 0 | 0 0 0 2' 0 0 0 0`, level: 0.1, play: star },
    { line: `1 0 0 0 0 0 0 0 | 1 0 0 0 0 0 1 0`, level: 0.9, play: skin },
    { line: `0 0 0 0 1 0 0 0 | 0 0 0 0 1 0 3 0`, level: 0.35, play: wood },
  ],
};

/** Everybody is out, and everybody has something to sell. */
const street: Track = {
  beatsPerMinute: 108,
  bars: 12,
  key: G,
  echo: 1,
  parts: [
    {
      line: `5 5 6 5 3 - 5 - | 6 6 1' 6 5 - - 0 | 3 3 5 3 2 - 1 - | 2 - - 3 2 - 0 0
             5 5 6 5 3 - 5 - | 6 1' 2' 1' 6 - 5 - | 3 - 5 6 5 3 2 - | 1 - - - 0 5 6 1'
             3' - 2' 1' 6 - 1' - | 2' - 1' 6 5 - 6 - | 5 3 5 6 1' 6 5 3 | 2 - - 3 5 - 0 0`,
      level: 0.3,
      play: pipe,
    },
    {
      line: `1, 0 3+5 0 5,, 0 3+5 0 | 4,, 0 1+4 0 1, 0 1+4 0 | 1, 0 3+5 0 5,, 0 3+5 0 | 5,, 0 2+5 0 2, 0 2+5 0
             1, 0 3+5 0 5,, 0 3+5 0 | 4,, 0 1+4 0 1, 0 1+4 0 | 5,, 0 2+5 0 2, 0 2+5 0 | 1, 0 3+5 0 5,, 0 3+5 0
             6,, 0 1+3 0 3, 0 1+3 0 | 4,, 0 1+4 0 1, 0 1+4 0 | 1, 0 3+5 0 3, 0 3+5 0 | 5,, 0 2+5 0 5,, 0 6,, 7,,`,
      level: 0.31,
      play: plucked,
    },
    {
      line: `0 0 0 0 0 0 0 0 | 0 0 0 0 0 3' 5' 0 | 0 0 0 0 0 0 0 0 | 0 0 0 0 0 5 6 1'
             0 0 0 0 0 0 0 0 | 0 0 0 0 0 0 0 0 | 0 0 0 0 0 0 0 0 | 0 0 3' 5' 0 0 0 0
             6 - - - 3 - - - | 6 - - - 1' - - - | 0 0 0 0 0 0 0 0 | 0 0 0 0 0 2' 3' 5'`,
      level: 0.12,
      play: star,
    },
    {
      line: `1 0 0 1 3 0 1 0 0 0 1 0 3 0 0 0 | 1 0 0 1 3 0 1 0 0 0 1 0 3 0 5 3`,
      steps: 4,
      level: 0.36,
      play: wood,
    },
    { line: `1 0 0 0 0 1 0 0`, level: 0.8, play: skin },
    { line: `1 0 2 0 1 0 2 2`, level: 0.6, play: shaker },
  ],
};

/** Heard longest: the first half hunts, the second one sings. */
const battle: Track = {
  beatsPerMinute: 128,
  bars: 16,
  key: D,
  echo: 0.8,
  parts: [
    {
      line: `0 0 0 0 0 0 0 0 | 0 0 6 1' 3' - 2' - | 0 0 0 0 0 0 0 0 | 0 0 5 6 2' - 1' -
             0 0 0 0 0 0 0 0 | 0 0 6 1' 3' - 5' - | 6' - 5' 3' 2' - 3' - | 2' - - 1' 2' - - 0
             1' - - 6 1' - 2' - | 2' - - 1' 2' - 3' - | 3' - 5' 3' 2' 3' - - | 6 - 1' 2' 3' - - 0
             1' - - 6 1' - 2' - | 3' - - 2' 3' - 5' - | 6' - - 5' 3' - 2' - | 3' 2' 1' 6 5 - 0 0`,
      level: 0.26,
      play: pipe,
    },
    {
      line: `6,, 6,, 6, 6,, 6,, 6, 5, 6, | 6,, 6,, 6, 6,, 6,, 6, 1 6, | 4,, 4,, 4, 4,, 4,, 4, 1 4, | 5,, 5,, 5, 5,, 5,, 5, 2 5,
             6,, 6,, 6, 6,, 6,, 6, 5, 6, | 6,, 6,, 6, 6,, 6,, 6, 1 6, | 4,, 4,, 4, 4,, 4,, 4, 1 4, | 5,, 5,, 5, 5,, 5, 5, 6, 7,
             4,, 1, 4, 1, 4,, 1, 4, 1, | 5,, 2, 5, 2, 5,, 2, 5, 2, | 3,, 7,, 3, 7,, 3,, 7,, 3, 7,, | 6,, 3, 6, 3, 6,, 3, 6, 3,
             4,, 1, 4, 1, 4,, 1, 4, 1, | 5,, 2, 5, 2, 5,, 2, 5, 2, | 6,, 3, 6, 3, 6,, 3, 6, 3, | 5,, 5,, 5, 5,, 5, 5, 5,, 5,`,
      level: 0.26,
      play: bow,
    },
    {
      line: `6 0 0 6 0 0 6 0 | 0 0 0 0 0 0 0 0 | 6 0 0 6 0 0 6 0 | 0 0 0 0 0 0 0 0
             6 0 0 6 0 0 6 0 | 0 0 0 0 0 0 0 0 | 1 0 0 1 0 0 1 0 | 2 0 0 2 0 2 3 5
             6, 1 4 6 1' 6 4 1 | 5, 2 5 6 2' 6 5 2 | 5, 3 5 7 3' 7 5 3 | 6, 1 3 6 1' 6 3 1
             6, 1 4 6 1' 6 4 1 | 5, 2 5 6 2' 6 5 2 | 6, 1 3 6 1' 6 3 1 | 5 5 6 5 2 2 3 5`,
      level: 0.34,
      play: plucked,
    },
    {
      line: `1 0 0 1 0 0 1 0 1 0 0 1 0 0 1 0 | 1 0 0 1 0 0 1 0 1 0 1 1 0 1 1 1`,
      steps: 4,
      level: 1.2,
      play: skin,
    },
    {
      line: `0 0 0 0 5' 0 0 0 0 0 0 0 5' 0 0 0 | 0 0 0 0 5' 0 0 0 0 0 0 0 5' 0 3' 5'`,
      steps: 4,
      level: 0.5,
      play: skin,
    },
    { line: `1 0 1 1`, steps: 4, level: 0.6, play: shaker },
  ],
};

/** Dice, luck and neighbours: one tune for both boards, each with players of its own. */
const board = (key: number, lead: Pick<Part, 'play' | 'level'>, ...others: Part[]): Track => ({
  beatsPerMinute: 120,
  bars: 12,
  key,
  echo: 1,
  parts: [
    {
      line: `1 0 3 5 0 5 6 5 | 6 0 5 3 0 3 2 3 | 2 0 1 2 0 2 3 5 | 6 0 5 3 2 0 0 0
             1 0 3 5 0 5 6 5 | 1' 0 6 5 0 6 5 3 | 2 0 3 5 6 0 5 3 | 1 0 0 5 1' 0 0 0
             6 0 1' 6 0 1' 2' 0 | 5 0 6 5 0 3 5 0 | 6 0 1' 6 0 5 3 2 | 5 0 2 3 5 0 6 0`,
      ...lead,
    },
    {
      line: `1, 3+5 0 3+5 5,, 3+5 0 3+5 | 6,, 1+3 0 1+3 3, 1+3 0 1+3 | 2, 4+6 0 4+6 6,, 4+6 0 4+6 | 5,, 2+5 0 2+5 2, 2+5 0 2+5
             1, 3+5 0 3+5 5,, 3+5 0 3+5 | 6,, 1+3 0 1+3 3, 1+3 0 1+3 | 5,, 2+5 0 2+5 2, 2+5 0 2+5 | 1, 3+5 0 3+5 5,, 3+5 0 0
             4,, 1+4 0 1+4 1, 1+4 0 1+4 | 3,, 1+5 0 1+5 1, 1+5 0 1+5 | 2, 4+6 0 4+6 6,, 4+6 0 4+6 | 5,, 2+5 0 2+5 5,, 2+5 6,, 7,,`,
      level: 0.28,
      play: plucked,
    },
    {
      line: `0 0 0 0 0 0 0 0 | 0 0 0 0 0 0 0 0 | 0 0 0 0 0 0 0 0 | 0 0 0 0 0 5 6 1'
             1' 0 0 0 3' 0 0 0 | 3' 0 0 0 1' 0 0 0 | 2' 0 0 0 2' 0 0 0 | 0 0 0 0 0 3' 5' 1''
             0 0 0 0 0 0 0 6' | 0 0 0 0 0 0 0 5' | 0 0 0 0 0 0 0 0 | 0 0 0 0 0 2' 0 5'`,
      level: 0.13,
      play: star,
    },
    { line: `1 0 0 0 1 0 0 0 | 1 0 0 0 1 0 0 1`, level: 0.8, play: skin },
    ...others,
  ],
});
/**
 * The call has to stand below the arrow function, since a const cannot be used before its line has
 * run. The lead is spread behind the shared melody line and adds instrument and level to it; its
 * Pick type leaves out the line, because one given there would replace the melody. What follows
 * the lead goes behind the four shared parts, so this track has five. The wood pattern is two bars
 * long against the twelve of the melody, and twelve is a multiple of two, as it should stay when
 * the pattern is changed.
 */
const hallsBoard = board(D, { play: zither, level: 0.4 }, { line: `0 0 1 0 0 0 1 0 | 0 0 1 0 0 0 3 1`, level: 0.38, play: wood });
/**
 * The same melody, chords, stars and drum as in the halls, with G as the key and two parts added,
 * which makes six. Lead and chords are both plucked here, so the level has to keep the melody in
 * front: 0.5 against the 0.28 of the chords. The wood has sixteen entries to a bar and therefore
 * needs steps: 4, where the shared lines have eight and name no steps; whoever rewrites the
 * pattern has to change both together. Each call builds a new track with its own list of parts, so
 * adding a part here leaves the halls' board as it is.
 */
const streetBoard = board(
  G,
  { play: plucked, level: 0.5 },
  { line: `1 0 3 0 1 1 3 0 1 0 3 0 0 1 3 0 | 1 0 3 0 1 1 3 0 1 0 3 0 5 3 1 0`, steps: 4, level: 0.32, play: wood },
  { line: `1 2 1 2`, level: 0.45, play: shaker },
);

/**
 * The Record type asks for a track under each MusicName: a name added to that type does not
 * compile until it has an entry here, and a key that the type lacks is refused too. The keys are
 * what a lookup goes by, not the names of the constants. Only login is written in short form, so
 * renaming that constant would change its key as well, while the others can be renamed freely.
 * Both boards are finished tracks, built once when the module loads. Readonly keeps entries from
 * being replaced through this type, and only while compiling.
 */
export const tunes: Readonly<Record<MusicName, Track>> = {
  login,
  BGM_home: home,
  BGM_street: street,
  BGM_battle: battle,
  monopoly_main: hallsBoard,
  monopoly_street: streetBoard,
};
