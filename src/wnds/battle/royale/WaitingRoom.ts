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
export const FIGURE_ZOOM = 1.618;
const PLATE_Y = 98 * FIGURE_ZOOM;
const TITLE_Y = 125 * FIGURE_ZOOM;

export class WaitingRoom {
  private readonly zone: SceneNode;
  /** By player: his figures, each with its place. */
  private readonly groups = new Map<string, Map<SceneNode, number>>();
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
    const group = new Map<SceneNode, number>();
    this.groups.set(playerId, group);
    this.label(this.stand(group, GameIconUtils.getPlayerSkeletonUrl(playerSkin || 1), 'Idle'), player);
    for (const { heroId } of heroArr.slice(0, this.mostHeroes)) this.stand(group, GameIconUtils.getHeroSkeletonUrl(heroId), 'Stand');
  }

  remove(playerId: string): void {
    for (const [node, place] of this.groups.get(playerId) ?? []) {
      node.destroy();
      this.free.push(place);
    }
    this.groups.delete(playerId);
  }

  /** In a room with more figures than places they share them. */
  private stand(group: Map<SceneNode, number>, url: string | null, action: string): SceneNode {
    const { zone } = this;
    if (!this.free.length) this.free = Array.from({ length: COLUMNS * ROWS }, (_, i) => i);
    const [place] = this.free.splice(MathUtils.random(0, this.free.length - 1), 1);
    const node = new SceneNode('figure');
    placeInGrid(node, zone, place, COLUMNS, ROWS, SCATTER);
    zone.addChild(node, FRONT - node.y);
    group.set(node, place);
    const body = new SceneNode('body');
    node.addChild(body);
    showFigure(body, url, { action, scale: FIGURE_ZOOM * E_BattleConfig.HeroSkeletonScale });
    return node;
  }

  private label(node: SceneNode, player: OtherPlayer): void {
    const copy = (name: string, y: number): SceneNode => {
      const made = Object.assign(NodeUtils.instantiate(NodeUtils.need(this.layer, `templates/${name}`)), { x: 0, y });
      node.addChild(made, 1);
      return made;
    };
    const isOwn = player.playerId === MyServer.sdPlayer.playerId;
    fill(copy('plate_name_bg', PLATE_Y), { myself: [isOwn, nameOf(player)], enemy: [!isOwn, nameOf(player)] });
    GameItemUtils.showPlayerTitleByInfo(copy('player_title', TITLE_Y), player);
  }
}

/** Places count from the lower left of the zone. */
export function placeInGrid(node: SceneNode, zone: SceneNode, place: number, columns: number, rows: number, scatter: number): void {
  const along = (cell: number, cells: number): number => (cell + 0.5 + (2 * random() - 1) * scatter) / cells - 0.5;
  node.x = zone.width * along(place % columns, columns);
  node.y = zone.height * along(Math.floor(place / columns), rows);
}
