// What a remote call costs: the bytes of a large reply, and a whole call through both sides.
import { flag, list, optional, real, text, uint } from '../src/api/net/kinds';
import { record } from '../src/api/net/record';
import { decode, encode } from '../src/api/net/services';
import { bench } from './bench';

const summary = record({ playerId: text, nickname: text, avatar: real, level: uint, power: optional(real), isOnline: optional(flag) });
const ranks = record({ rankList: list(record({ rank: uint, score: real, player: summary })) });
const reply = {
  rankList: Array.from({ length: 20_000 }, (_, i) => ({
    rank: i + 1,
    score: 1e6 - i,
    player: { playerId: `player_${i}`, nickname: `馆长${i}`, avatar: i % 90, level: i % 120, isOnline: i % 3 === 0 },
  })),
};
const bytes = encode(ranks, reply);
const time = (name: string, fn: () => void): void => {
  bench(`${name} a reply of ${(bytes.length / 1e6).toFixed(1)} MB`, fn, { limitMs: bytes.length / 50e3 });
};
time('encoding', () => encode(ranks, reply));
time('decoding', () => decode(ranks, bytes));
