// The players of a match, who stand about with their heroes until it begins.

import { MathUtils } from '../../../api/math/MathUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { MyServer } from '../../../data/MyServer';
import { random, SceneNode } from '../../../engine';
import { E_BattleConfig } from '../../../shared/enums';
import { showFigure } from '../../kit/figure';
import { fill } from '../../kit/fill';
import { nameOf } from '../../kit/person';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';
import type { OtherPlayer } from '../../utils/pages';

const COLUMNS = 6;
const ROWS = 5;
/** How far a figure may stand from the middle of its cell, as a share of the cell. */
const SCATTER = 0.4;
const FRONT = 1618;
const PLACES = Array.from({ length: COLUMNS * ROWS }, (_, i) => i);
/** The black squares of a chessboard: names and titles over these places do not touch. */
const PLAYER_PLACES = PLACES.filter((place) => (place + Math.floor(place / COLUMNS)) % 2 === 0);
export const FIGURE_ZOOM = 1.618;
const PLATE_Y = 98 * FIGURE_ZOOM;
const TITLE_Y = 125 * FIGURE_ZOOM;

/** A player and his heroes; his own place comes first. */
interface Group {
  readonly nodes: SceneNode[];
  readonly places: number[];
}

export class WaitingRoom {
  private readonly zone: SceneNode;
  private readonly groups = new Map<string, Group>();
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
    this.groups.clear();
    this.free = [];
    for (const player of players.toReversed()) this.show(player);
  }

  show(player: OtherPlayer): void {
    const { playerId, playerSkin, heroArr = [] } = player;
    this.remove(playerId);
    const taken = [...this.groups.values()].map(({ places }) => places[0]);
    const own = this.take(PLAYER_PLACES.filter((place) => !taken.includes(place)));
    const figure = this.stand(own, 0, GameIconUtils.getPlayerSkeletonUrl(playerSkin || 1), 'Idle');
    const group: Group = { nodes: [figure, this.label(figure, player)], places: [own] };
    this.groups.set(playerId, group);
    for (const { heroId } of heroArr.slice(0, this.mostHeroes)) {
      const place = this.take(PLACES);
      group.places.push(place);
      group.nodes.push(this.stand(place, SCATTER, GameIconUtils.getHeroSkeletonUrl(heroId), 'Stand'));
    }
  }

  remove(playerId: string): void {
    const { nodes = [], places = [] } = this.groups.get(playerId) ?? {};
    for (const node of nodes) node.destroy();
    this.free.push(...places);
    this.groups.delete(playerId);
  }

  /** One of these places, a free one if there is any: in a room with more figures than places they share them. */
  private take(places: readonly number[]): number {
    if (!this.free.length) this.free = [...PLACES];
    const choice = [places.filter((place) => this.free.includes(place)), places].find(({ length }) => length) ?? PLACES;
    const place = choice[MathUtils.random(0, choice.length - 1)];
    this.free = this.free.filter((one) => one !== place);
    return place;
  }

  private stand(place: number, scatter: number, url: string | null, action: string): SceneNode {
    const { zone } = this;
    const node = new SceneNode('figure');
    placeInGrid(node, zone, place, COLUMNS, ROWS, scatter);
    zone.addChild(node, FRONT - node.y);
    const body = new SceneNode('body');
    node.addChild(body);
    showFigure(body, url, { action, scale: FIGURE_ZOOM * E_BattleConfig.HeroSkeletonScale });
    return node;
  }

  /** In front of all figures. */
  private label({ x, y }: SceneNode, player: OtherPlayer): SceneNode {
    const node = Object.assign(new SceneNode('label'), { x, y });
    this.zone.addChild(node, 2 * FRONT);
    const copy = (name: string, height: number): SceneNode => {
      const made = Object.assign(NodeUtils.instantiate(NodeUtils.need(this.layer, `templates/${name}`)), { x: 0, y: height });
      node.addChild(made, 1);
      return made;
    };
    const isOwn = player.playerId === MyServer.sdPlayer.playerId;
    fill(copy('plate_name_bg', PLATE_Y), { myself: [isOwn, nameOf(player)], enemy: [!isOwn, nameOf(player)] });
    GameItemUtils.showPlayerTitleByInfo(copy('player_title', TITLE_Y), player);
    return node;
  }
}

/** Places count from the lower left of the zone. */
export function placeInGrid(node: SceneNode, zone: SceneNode, place: number, columns: number, rows: number, scatter: number): void {
  const along = (cell: number, cells: number): number => (cell + 0.5 + (2 * random() - 1) * scatter) / cells - 0.5;
  node.x = zone.width * along(place % columns, columns);
  node.y = zone.height * along(Math.floor(place / columns), rows);
}
