/** Heroes and the starting team. */
import { list, table, u8, u16, u32 } from '../table';

/** Levels of the starting team. A row holds what the step up to its level costs; the top level has no next row. */
export class CDChiefPower extends table('ChiefPower', {
  leavel: u8,
  expendId: list(u32),
  consumeNum: list(u32),
  shareLeavelMax: u16, // cap of the level that the team's heroes share
  att: u32,
  blood: u32,
  crit: u32,
  critDamage: u32,
  propertyType: list(u32),
  propertyNum: list(u32),
}) {}
