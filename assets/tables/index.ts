/*
 * Joins the tables of all theme modules into one flat list. Each module exports an array, even for
 * a single table, and the spread removes that one level. A new theme needs both an import and a
 * spread here, or its tables stay out of the data. Modules such as heroes and goods are missing on
 * purpose: they export data or functions that the themes use, not a list of tables.
 */
import type { TableData } from '../../tools/tables/rows';
import activity from './activity';
import activityGame from './activityGame';
import arena from './arena';
import battleField from './battleField';
import battleMode from './battleMode';
import battleSkill from './battleSkill';
import board from './board';
import chapter from './chapter';
import common from './common';
import cosmetic from './cosmetic';
import customer from './customer';
import customerEvent from './customerEvent';
import device from './device';
import draw from './draw';
import economy from './economy';
import environment from './environment';
import equipment from './equipment';
import guide from './guide';
import guild from './guild';
import hero from './hero';
import heroSkill from './heroSkill';
import items from './items';
import limitRank from './limitRank';
import pass from './pass';
import player from './player';
import plot from './plot';
import shop from './shop';
import smallGame from './smallGame';
import street from './street';
import talent from './talent';
import talk from './talk';
import task from './task';
import text from './text';
import venue from './venue';
import vip from './vip';
import weapon from './weapon';

/** All configuration data, a module a theme. */
const data: TableData[] = [
  ...activity,
  ...activityGame,
  ...arena,
  ...battleField,
  ...battleMode,
  ...battleSkill,
  ...board,
  ...chapter,
  ...common,
  ...cosmetic,
  ...customer,
  ...customerEvent,
  ...device,
  ...draw,
  ...economy,
  ...environment,
  ...equipment,
  ...guide,
  ...guild,
  ...hero,
  ...heroSkill,
  ...items,
  ...limitRank,
  ...pass,
  ...player,
  ...plot,
  ...shop,
  ...smallGame,
  ...street,
  ...talent,
  ...talk,
  ...task,
  ...text,
  ...venue,
  ...vip,
  ...weapon,
];
/**
 * Tables refer to each other across modules, as CDHeroBase from hero does to CDHeroSkill from
 * heroSkill, so the list belongs together as a whole.
 */
export default data;
