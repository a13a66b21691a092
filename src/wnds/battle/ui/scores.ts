// Who has done how much damage in a battle, for the screens at its end.
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDBattleSkill, CDHeroBase } from '../../../data/excel';
import type { Player } from '../../../data/struct';
import type { SBDWorld } from '../../../data/struct_battle';
import type { SceneNode } from '../../../engine';
import { E_BattleSkillEffectType, E_NumDepth } from '../../../shared/enums';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { BDHero } from '../data/actors/BDHero';
import { BDWorld } from '../data/BDWorld';

/** The active skills of weapons are families from here on. */
const WEAPONS = 1_100_000;
/** More skills than fit are listed small behind the best ones. */
const MOST_ROWS = 5;
/**
 * One less than MOST_ROWS: five skills are all big, but seven become four big rows and three small
 * cells.
 */
const FIRST_ROWS = 4;
/**
 * The table gets this much shorter for each row it lacks of five. With three fighters and two
 * skills the longer side has three, so it loses 2 * 84 = 168. Empty lists count as one row.
 */
const ROW_HEIGHT = 84;

export interface Score {
  /** Of the hero, 0 for the player; or the family of the skill. */
  readonly id: number;
  /**
   * Damage, not rounded; amount and percent make the texts.
   */
  readonly value: number;
}

/**
 * Sorts the given array in place, so it must be handed one that nobody else relies on. Both
 * callers build theirs afresh.
 */
const best = (scores: Score[]): Score[] => scores.sort((a, b) => b.value - a.value);

/** Active skills, the strongest first. What weapons do by their skill is the player's own damage. */
function skillScores({ calculatePower: { selectSkill, player } }: SBDWorld): Score[] {
  // Keys and values are read by the same index, so this relies on both lists having the same
  // order.
  const scores = selectSkill.getKeys().flatMap((id, i) => {
    // The id names a family, and id + 1 is its entry for level 1. Families that are not active, or
    // have no entry, are left out.
    if (CDBattleSkill.getData(id + 1)?.effectType !== E_BattleSkillEffectType.Active) return [];
    return { id, value: selectSkill.getValues()[i] + (id >= WEAPONS ? player.skill : 0) };
  });
  return best(scores);
}

/** The player and his heroes. The damage of the common skills is shared out by attack power. */
export function fighterScores(world: SBDWorld): Score[] {
  const { calculatePower, ctrlPlayer } = world;
  // Families from WEAPONS on are left out here. Their scores include player.skill, which the
  // player gets directly below and which would otherwise count twice.
  const shared = skillScores(world).reduce((sum, { id, value }) => sum + (id < WEAPONS ? value : 0), 0);
  const { hero } = calculatePower;
  const powers = hero.getKeys().map((id) => {
    const actor = ctrlPlayer && BDHero.getHeroByConfigId(ctrlPlayer, id);
    // A hero who is not found has power 0 and gets no part of the shared damage, but keeps his
    // own.
    return actor?.attackPower.getV(E_NumDepth.Config) ?? 0;
  });
  const own = ctrlPlayer?.attackPower.getV(E_NumDepth.Config) ?? 0;
  // The player's power is the starting value of the sum. If nobody has any power the divisor is 1
  // and all parts are 0.
  const all = powers.reduce((sum, power) => sum + power, own) || 1;
  const { player } = calculatePower;
  const scores = [{ id: 0, value: player.normal + player.skill + (shared * own) / all }];
  for (const [i, { normal, skill }] of hero.getValues().entries()) {
    // Example: 1000 shared, with powers of 300 for the player and 500 and 200 for two heroes, adds
    // 300, 500 and 200 to what they did themselves.
    scores.push({ id: hero.getKeys()[i], value: normal + skill + (shared * powers[i]) / all });
  }
  // Heroes who took part but have no damage recorded are listed with 0, so callers get the whole
  // team. initScoreInfo filters them out afterwards.
  for (const id of BDWorld.getSelfHeroIdList(world)) if (!hero.get(id)) scores.push({ id, value: 0 });
  return best(scores);
}

/**
 * A sum of 0 becomes 1, so that percentages and bars can divide by it.
 */
const sumOf = (scores: readonly Score[]): number => scores.reduce((sum, { value }) => sum + value, 0) || 1;
const percent = (value: number, all: number): string => `${((100 * value) / all).toFixed(2)}%`;
/**
 * Compared as text, so the rounding decides: 1 of 30000 reads 0.00% and is dropped, while 2 of
 * 30000 reads 0.01% and stays.
 */
const NOTHING = percent(0, 1);
/** Who has done nothing worth a line has none. */
const seen = (scores: readonly Score[], all: number): Score[] => scores.filter(({ value }) => percent(value, all) !== NOTHING);
const amount = (value: number): string => StringUtils.getBigNumberShow(Math.floor(value));

export function initScoreInfo(world: SBDWorld, table: SceneNode): void {
  const owner = BDWorld.getSDPlayer(world.ctrlPlayer);
  const everybody = fighterScores(world);
  // Summed before the weakest are filtered out, so the percentages refer to the damage of all.
  const allFighters = sumOf(everybody);
  const fighters = seen(everybody, allFighters);
  ScrollViewUtils.showItems(
    NodeUtils.need(table, 'scroll_view_hero'),
    NodeUtils.need(table, 'big_item'),
    fighters,
    (row, { id, value }, i) => {
      showRow(row, value, allFighters);
      // The scores come sorted, so the first row is the strongest fighter.
      fill(row, { head_mvp: i === 0 });
      // Id 0 is the player, who has a nickname and a head picture instead of a hero's name and
      // stars.
      if (id) showHeroHead(row, owner, id);
      else
        fill(row, {
          name: owner.playerInfo.nickname || '馆长',
          icon: GameIconUtils.getPlayerHead(owner.playerInfo.headIcon || 1),
          star_bg: false,
        });
    },
    { cellDy: 8 },
  );

  const known = skillScores(world);
  const allSkills = sumOf(known);
  const skills = seen(known, allSkills);
  // Decides where the lists split; the small cells below take up exactly where this one ends.
  const big = skills.length > MOST_ROWS ? skills.slice(0, FIRST_ROWS) : skills;
  const draw = (row: SceneNode, { id }: Score): void => {
    // The entry of a skill is its family plus its level. A level that is unknown or 0 counts as 1,
    // so name and icon can still be found.
    const skill = CDBattleSkill.getData(id + (world.battleSkill?.getLevel(id) || 1));
    fill(row, { name: skill?.skillName ?? '', icon: GameIconUtils.getSkillIcon(id), quality_bg: GameIconUtils.getSkillBg(id + 1) });
  };
  copies(NodeUtils.need(table, 'skills'), NodeUtils.need(table, 'big_item'), big, (row, score) => {
    draw(row, score);
    showRow(row, score.value, allSkills);
    // These rows are made from the same template as the fighters, so the marks that mean nothing
    // for a skill are switched off.
    fill(row, { head_mvp: false, star_bg: false });
  });
  const strip = NodeUtils.need(table, 'small_skills');
  // With five skills or fewer big holds them all, and this slice is empty.
  copies(strip, NodeUtils.need(table, 'small_item'), skills.slice(big.length), (cell, score) => {
    draw(cell, score);
    fill(cell, { score: `${amount(score.value)}(${percent(score.value, allSkills)})` });
  });
  fill(table, { hero_empty_flag: !fighters.length, skill_empty_flag: !skills.length, small_skills: skills.length > MOST_ROWS });
  // No higher than its longer side.
  table.height -= ROW_HEIGHT * Math.max(0, MOST_ROWS - Math.max(fighters.length, skills.length, 1));
}

/**
 * Shared by fighters and skills. The total comes from sumOf and so is not 0; bar takes the plain
 * share, not the percentage.
 */
function showRow(row: SceneNode, value: number, all: number): void {
  fill(row, { score: amount(value), score_percent: percent(value, all), bar: value / all });
}

/**
 * A hero whom the player's data does not hold is drawn with no stars.
 */
function showHeroHead(row: SceneNode, { heroMgr }: Player, id: number): void {
  const { starLevel = 0, subStarLevel = 0 } = heroMgr.getHero(id) ?? {};
  fill(row, { name: CDHeroBase.getData(id)?.name ?? '' });
  GameIconUtils.initHeroIconAndStarShow(row, id, starLevel, subStarLevel);
}
