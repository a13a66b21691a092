// Cards of heroes that the player owns, and their stars.
import { Loader } from '../../api/io/Loader';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { CDBlockBuilding } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { Player } from '../../data/struct';
import { type SceneNode, TextLabel } from '../../engine';
import { E_BIZBlockAttribute } from '../../shared/enums';
import { SDHero } from '../../shared/server_data/SDHero';
import { GameIconUtils } from './GameIconUtils';

/** The whole figure that speaks in lessons and plots. */
export const heroPicture = (heroId: number | string): string => `images/new_guide/guide_hero_${heroId}`;

/** Numbers of the attributes for work among those of heroes. */
const FIRST_HERO_ATTRIBUTE = 100;

const { Sensibility, Wise, Power, Enthusiasm, Affinity } = E_BIZBlockAttribute;

/** What the hero brings to the work in the street, with his skills, one after the other from the first attribute on. */
export function calculateHeroWorkAttr(player: Player, heroId: number): number[] {
  return [Sensibility, Wise, Power, Enthusiasm, Affinity].map(
    (attribute) => SDHero.getHeroAttribute(player, heroId, attribute) + SDHero.getJobSkillAddAttribute(player, heroId, attribute),
  );
}

/** With a shop of the street, the card tells what it asks of its workers in place of the stars. */
export function showHero(card: SceneNode, heroId: number, buildingId = 0): void {
  const player = MyServer.sdPlayer;
  NodeUtils.need(card, 'level', TextLabel).text = `Lv.${player.heroMgr.getHero(heroId)?.level ?? 1}`;
  Loader.loadDynamicSprite(NodeUtils.need(card, 'hero'), GameIconUtils.getHeroIcon(heroId));
  Loader.loadDynamicSprite(NodeUtils.need(card, 'quality_bg'), GameIconUtils.getHeroQuality(player, heroId, 1));
  showOrHide(NodeUtils.need(card, 'camp'), GameIconUtils.getHeroCamp(heroId));
  showOrHide(NodeUtils.getChildByName(card, 'score'), GameIconUtils.getHeroScoreSpr(heroId));

  const stars = NodeUtils.need(card, 'star_layout');
  stars.active = !buildingId;
  if (!buildingId) {
    NodeUtils.need(card, 'star_show').active = true;
    updateStarLayout(stars, heroId, NodeUtils.need(card, 'sub_star'));
  }
  const values = buildingId ? calculateHeroWorkAttr(player, heroId) : [];
  const asked = CDBlockBuilding.getData(buildingId)?.jobRequirement ?? [];
  for (const [i, name] of ['attr_own_box1', 'attr_own_box2'].entries()) {
    const box = NodeUtils.need(card, name);
    box.active = buildingId > 0;
    if (!box.active) continue;
    NodeUtils.need(box, 'text_attr', TextLabel).text = `${values[asked[i] - 1] ?? 0}`;
    Loader.loadDynamicSprite(NodeUtils.need(box, 'icon_attr'), GameIconUtils.getHeroJobAttr(asked[i] + FIRST_HERO_ATTRIBUTE, 'icon'));
  }
}

/**
 * Shows as many of the row's slots as the hero has stars; beyond their number it begins anew with stars of the next colour. Without
 * stars and steps, those of the player's hero are taken.
 */
export function updateStarLayout(row: SceneNode, heroId: number, added?: SceneNode | null, star = -1, steps = -1): void {
  const hero = MyServer.sdPlayer.heroMgr.getHero(heroId);
  const stars = star < 0 ? (hero?.starLevel ?? 0) : star;
  const slots = row.children.filter((slot) => slot.isValid);
  const shown = stars > slots.length ? stars - slots.length : stars;
  for (const [i, slot] of slots.entries()) {
    slot.active = i < shown;
    Loader.loadDynamicSprite(slot, GameIconUtils.getHeroStarSpr(stars));
  }
  const label = added?.get(TextLabel);
  if (!label) return;
  const extra = steps < 0 ? (hero?.subStarLevel ?? 0) : steps;
  label.text = `+${extra}`;
  label.node.active = extra > 0;
}

function showOrHide(node: SceneNode | null, path: string | null): void {
  if (node) node.active = !!path;
  if (path) Loader.loadDynamicSprite(node, path);
}
