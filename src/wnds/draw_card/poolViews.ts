// What the recruiting screen shows of each pool: panels that slide in from the side.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDHeroBase } from '../../data/excel';
import { animate, type SceneNode } from '../../engine';
import { E_CardPoolType } from '../../shared/enums';
import { countDown } from '../kit/countDown';
import { fill, orHide } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';
import { pages } from '../utils/pages';
import { drawInfo, featuredOf, isLimited } from './pools';
import { WndWeaponPreviewMain } from './WndWeaponPreviewMain';

/** The edges of the screen. */
const LEFT = -375;
/**
 * Together with LEFT a width of 750, with 0 in the middle.
 */
const RIGHT = 375;

/** Layouts that are copied whenever their pool is chosen. */
export const viewOf = (pool: E_CardPoolType): string =>
  isLimited(pool) ? 'view_limited' : pool === E_CardPoolType.NormalWeapon ? 'view_weapon' : 'view_normal';

/**
 * The view has to be a copy of the layout that viewOf names for the same pool, since the nodes
 * looked up here differ between layouts. A normal hero pool gets the sliding panels and nothing
 * else.
 */
export function showView(view: SceneNode, pool: E_CardPoolType): void {
  const [first, second] = ['panel_1', 'panel_2'].map((name) => NodeUtils.need(view, name));
  const edge = pool === E_CardPoolType.NormalWeapon ? RIGHT : LEFT;
  slide(first, edge, 0);
  // The second panel follows the first. In a limited pool it starts after 0.4 seconds and arrives
  // at 0.7, elsewhere it arrives at 0.4.
  slide(second, edge, isLimited(pool) ? 0.4 : 0.1);
  if (isLimited(pool)) showFeatured(view, pool);
  else if (pool === E_CardPoolType.NormalWeapon) fill(view, { btn_skill: () => WndWeaponPreviewMain.open() });
}

/**
 * Sets no starting place: the panel comes from wherever the layout has put it, so a view that has
 * already slid in would not move again.
 */
const slide = (panel: SceneNode, x: number, delay: number): unknown => animate(panel, [delay, { to: { x }, in: 0.3, ease: 'expoOut' }]);

function showFeatured(view: SceneNode, pool: E_CardPoolType): void {
  // Without a featured entry the id is 0 and the name stays empty.
  const heroId = featuredOf(pool)[0]?.rewardId ?? 0;
  const name = CDHeroBase.getData(heroId)?.name ?? '';
  // Shared by the name plate and the picture, so both lead to the same page.
  const look = (): void => pages.hero.open(heroId, [], 0, true);
  fill(view, {
    name_plate: look,
    hero_name: name,
    hero_pic: [GameIconUtils.getHeroDrawingSpr(heroId), look],
    camp: GameIconUtils.getHeroCamp(heroId, 'big'),
    score: orHide(GameIconUtils.getHeroScoreSpr(heroId)),
    rate_name: name,
    // Here the weapon is given by its hero, with 0 as the weapon id. The weapon preview does the
    // reverse: an id, and 0 for the hero.
    btn_skill: () => pages.weapon.open(0, heroId),
  });
  countDown(NodeUtils.need(view, 'left_time'), drawInfo(pool).endTime, {
    text: (ms) => `剩余时间：${TimerUtils.getTimeDesc(ms)}`,
    over: '已结束',
  });
}
