/** Talents of the player. */
import { i32, list, string, table, u16, u32 } from '../table';

/** Levels of the talents; ids rise with the level. */
export class CDTalentLevel extends table('TalentLevel', {
  id: u32,
  level: u16,
  expendId: u32, // what the step up to this level costs
  expendNum: u32,
  propertyType: u32, // the talent itself
  propertyNum: u32,
  name: string,
  text: string,
}) {}

/** Steps that are activated one after the other, by id. */
export class CDTalentSkill extends table('TalentSkill', {
  id: u32,
  level: u16, // talent level that the step needs
  smallType: u16, // E_TalentSkill
  skillLevel: u16,
  param: list(i32), // values by kind
  itemId: list(u32),
  itemNum: list(u32),
  unlockSkill: string, // title
  effectShow: string,
}) {}
