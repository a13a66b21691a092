// Who knows whom. Invented players agree to everything; some of them are there from the beginning.
import { ITimer } from '../src/api/timer/ITimer';
import type { Player } from '../src/data/struct';
import type { LocalServer } from './LocalServer';
import { others } from './others';
import type { Role } from './Roles';

/** Times of the last gifts between the player and a friend. */
export interface Bond {
  sendGiftTime?: number;
  getGiftTime?: number;
  recvGiftTime?: number;
}

export interface Circle {
  friends: Record<string, Bond>;
  /** Of friends who have parted: when they meet again, today's gifts are still sent and taken. */
  former?: Record<string, Bond>;
  invites: string[];
  blocks: string[];
  /** Of the last gifts that he took, with the day's number of them. */
  taken?: { readonly time: number; readonly gifts: number };
}

const KEY = 'friends';
const [FRIENDS, INVITES, BLOCKED] = [4, 2, 1];

/** Of a new player: friends with a waiting gift, people who ask, and somebody whom he would rather not know. */
function firstCircle(): Circle {
  const ids = others().map(({ playerId }) => playerId);
  const getGiftTime = ITimer.getServerTime();
  return {
    friends: Object.fromEntries(ids.splice(0, FRIENDS).map((id, i) => [id, i % 2 ? {} : { getGiftTime }])),
    invites: ids.splice(0, INVITES),
    blocks: ids.splice(0, BLOCKED),
  };
}

export const circleOf = ({ storage }: Role): Circle => (storage[KEY] ? (JSON.parse(storage[KEY]) as Circle) : firstCircle());

/** Changes the circle and keeps it. */
export function inCircle(role: Role, change: (circle: Circle) => unknown): void {
  const circle = circleOf(role);
  change(circle);
  role.storage[KEY] = JSON.stringify(circle);
  role.player.friendMgr.friendCount = Object.keys(circle.friends).length;
}

export const bondsOf = (role: Role): Bond[] => {
  const { friends, former } = circleOf(role);
  return Object.values({ ...former, ...friends });
};

export const meet = (role: Role, playerId: string): void =>
  inCircle(role, (circle) => {
    circle.friends[playerId] ??= circle.former?.[playerId] ?? {};
    circle.invites = circle.invites.filter((id) => id !== playerId);
  });

export const part = (role: Role, playerId: string): void =>
  inCircle(role, (circle) => {
    const { [playerId]: bond, ...friends } = circle.friends;
    if (bond) Object.assign(circle, { friends, former: { ...circle.former, [playerId]: bond } });
  });

export const findPlayer = ({ roles }: LocalServer, playerId: string): Player | null =>
  [...others(), ...roles.all.map((role) => role.player)].find((player) => player.playerId === playerId) ?? null;

/** Null for invented players, who have no circle of their own. */
export const roleOf = ({ roles }: LocalServer, playerId: string): Role | null =>
  roles.all.find(({ player }) => player.playerId === playerId) ?? null;
