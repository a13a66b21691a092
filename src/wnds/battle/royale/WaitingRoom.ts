// The players of a match, who stand about until it begins, each before his heroes.

import { MathUtils } from '../../../api/math/MathUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { assign } from '../../../api/utils/assign';
import { MyServer } from '../../../data/MyServer';
import { type Point, SceneNode } from '../../../engine';
import { E_BattleConfig } from '../../../shared/enums';
import { showFigure } from '../../kit/figure';
import { fill } from '../../kit/fill';
import { nameOf } from '../../kit/person';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';
import type { OtherPlayer } from '../../utils/pages';

const COLUMNS = 6;
const ROWS = 5;
/**
 * Depth is FRONT - y, so a figure lower on the screen covers one further up. Labels lie at 2 *
 * FRONT, which stays above the figures as long as y is greater than -FRONT.
 */
const FRONT = 1618;
const PLACES = Array.from({ length: COLUMNS * ROWS }, (_, i) => i);
/** The black squares of a chessboard: names and titles over these places do not touch. */
const PLAYER_PLACES = PLACES.filter((place) => (place + Math.floor(place / COLUMNS)) % 2 === 0);
/**
 * Shared with the main window, so that figures have the same zoom in the line-up and in the
 * waiting room.
 */
export const FIGURE_ZOOM = 1.618;
/**
 * Measured from the label node, which sits where the player's figure stands.
 */
const PLATE_Y = 92 * FIGURE_ZOOM;
const TITLE_Y = 115 * FIGURE_ZOOM;
const OWN_PLATE = 'images/common/bg/tooltip';
/** Heroes stand smaller, in a row behind their player. */
const HERO_SIZE = 0.6;
const HERO_GAP = 46;
const HERO_BEHIND = 34;

/**
 * What show() made for one player, kept together so that remove() can destroy it and give the
 * place back.
 */
interface Group {
  readonly nodes: SceneNode[];
  readonly place: number;
}

export class WaitingRoom {
  private readonly zone: SceneNode;
  private readonly groups = new Map<string, Group>();
  /**
   * Empty both at the start and when the places have run out; take() refills it in either case.
   */
  private free: number[] = [];

  constructor(
    private readonly layer: SceneNode,
    private readonly mostHeroes: number,
  ) {
    this.zone = NodeUtils.need(layer, 'player_zone');
  }

  /** These, and nobody else. */
  showAll(players: readonly OtherPlayer[]): void {
    this.zone.clearChildren();
    // The nodes are gone with the zone's children, so the groups must go too, or a later remove()
    // would destroy them again.
    this.groups.clear();
    this.free = [];
    // The first of the list is placed last. If an id occurs twice, its first entry therefore
    // stays, since show() removes the one before.
    for (const player of players.toReversed()) this.show(player);
  }

  show(player: OtherPlayer): void {
    const { playerId, playerSkin, heroArr = [] } = player;
    // Showing a player again replaces him. His old place is free before the new one is drawn, so
    // he may get it back.
    this.remove(playerId);
    const place = this.take();
    // A skin that is missing or 0 falls back to 1.
    const figure = this.stand(place, GameIconUtils.getPlayerSkeletonUrl(playerSkin || 1), 'Idle');
    // `length` is that of the shortened list, so the row is centred on the heroes really shown.
    const heroes = heroArr.slice(0, this.mostHeroes).map(({ heroId }, i, { length }) => {
      const hero = this.stand(place, GameIconUtils.getHeroSkeletonUrl(heroId), 'Stand', HERO_SIZE);
      // Three heroes stand at -46, 0 and 46 around their player, two at -23 and 23.
      hero.x += HERO_GAP * (i - (length - 1) / 2);
      hero.y += HERO_BEHIND;
      // stand() set the depth before the shift. With y raised by 34 the depth falls by 34, which
      // puts the hero behind his player.
      hero.zIndex = FRONT - hero.y;
      return hero;
    });
    const nodes = [figure, this.label(figure, player), ...heroes];
    // Depth -1 lays the light beneath the figures.
    if (isOwn(player)) nodes.push(this.copy('spotlight', figure, -1));
    this.groups.set(playerId, { nodes, place });
  }

  remove(playerId: string): void {
    const group = this.groups.get(playerId);
    // An unknown id is no error; show() relies on this for a new player.
    if (!group) return;
    for (const node of group.nodes) node.destroy();
    this.free.push(group.place);
    this.groups.delete(playerId);
  }

  /** A free one where names do not touch, else any free one. In a room with more players than places they share them. */
  private take(): number {
    if (!this.free.length) this.free = [...PLACES];
    // Of the 30 places 15 are black, so up to 15 players in a fresh room stay apart.
    const apart = this.free.filter((place) => PLAYER_PLACES.includes(place));
    const choice = apart.length ? apart : this.free;
    const place = choice[MathUtils.random(0, choice.length - 1)];
    // Drops every copy of the number, as a shared place can have been given back twice.
    this.free = this.free.filter((one) => one !== place);
    return place;
  }

  private stand(place: number, url: string | null, action: string, size = 1): SceneNode {
    const { zone } = this;
    const node = new SceneNode('figure');
    // Must come before addChild, whose depth is read from the node's y.
    placeInGrid(node, zone, place, COLUMNS, ROWS);
    zone.addChild(node, FRONT - node.y);
    const body = new SceneNode('body');
    // Position and depth belong to the outer node, while the figure and its scale go to the body.
    node.addChild(body);
    showFigure(body, url, { action, scale: size * FIGURE_ZOOM * E_BattleConfig.HeroSkeletonScale });
    return node;
  }

  /** In front of all figures. */
  private label({ x, y }: SceneNode, player: OtherPlayer): SceneNode {
    const node = assign(new SceneNode('label'), { x, y });
    this.zone.addChild(node, 2 * FRONT);
    fill(this.copy('plate_name_bg', { x: 0, y: PLATE_Y }, 1, node), {
      '': isOwn(player) ? OWN_PLATE : undefined,
      myself: [isOwn(player), nameOf(player)],
      enemy: [!isOwn(player), nameOf(player)],
    });
    GameItemUtils.showPlayerTitleByInfo(this.copy('player_title', { x: 0, y: TITLE_Y }, 1, node), player);
    return node;
  }

  private copy(name: string, { x, y }: Point, depth: number, parent = this.zone): SceneNode {
    const made = assign(NodeUtils.instantiate(NodeUtils.need(this.layer, `templates/${name}`)), { x, y });
    parent.addChild(made, depth);
    return made;
  }
}

const isOwn = ({ playerId }: OtherPlayer): boolean => playerId === MyServer.sdPlayer.playerId;

/** Places count from the lower left of the zone. */
export function placeInGrid(node: SceneNode, zone: SceneNode, place: number, columns: number, rows: number): void {
  // Centres of cells, measured from the middle of the zone. In a zone of 600 by 500 with 6 columns
  // and 5 rows, place 7 is column 1, row 1: x = 600 * (1.5 / 6 - 0.5) = -150 and y = 500 * (1.5 /
  // 5 - 0.5) = -100.
  node.x = zone.width * (((place % columns) + 0.5) / columns - 0.5);
  node.y = zone.height * ((Math.floor(place / columns) + 0.5) / rows - 0.5);
}
