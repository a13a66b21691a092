// Activities that pay by mail when they are over.
import type { Activity } from '../src/data/struct';
import type { E_ServerActivityType } from '../src/shared/enums';
import { takeDown } from './finals';
import type { LocalServer } from './LocalServer';
import type { Role } from './Roles';
import { logged } from './serve';

export const endings: Partial<Record<E_ServerActivityType, (role: Role, season: Activity, server: LocalServer) => void>> = {};

/** Pays what has ended since the player was last here. To be called before `beginDay`: new seasons wipe out what he did in the old ones. */
export function endActivities(role: Role, server: LocalServer, now: number): void {
  takeDown(server, now);
  const { activityMgr, playerInfo } = role.player;
  for (const season of activityMgr.getActivityInfoValues())
    if (playerInfo.loginTime < season.endTime && season.endTime <= now)
      // Clients ask until the day has begun: a fault in one must not let the others pay again.
      logged(`the end of activity ${season.type}`, () => endings[season.type as E_ServerActivityType]?.(role, season, server));
}
