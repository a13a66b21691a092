// Carries a hero's card up to a seat of the starting team. One hero travels at a time, until the server has answered.
import { IAsync } from '../../api/event/IAsync';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { MyServer } from '../../data/MyServer';
import { type NodeTouch, type Point, type SceneNode, Vector2 } from '../../engine';
import { carry } from '../kit/carry';
import { ask } from '../kit/requests';
import { seenMarks } from '../utils/seenMarks';
import { WndHeroConfirmDialog } from './WndHeroConfirmDialog';

/** A card was placed, or has fallen back. */
export const EVENT_Move_Hero_Node = 'EVENT_Move_Hero_Node';
declare module '../../api/event/events' {
  interface GameEvents {
    [EVENT_Move_Hero_Node]: [];
  }
}

/** Half of the box in which a seat takes a card. */
const REACH = { x: 53, y: 110.5 };
const place = new Vector2();

export class HeroDrag {
  /** 0 while nobody travels. */
  moveHeroId = 0;
  /** Where the last journey began. */
  moveHeroCell: SceneNode | null = null;

  /** `list`: the scroll view from which cards come; it stands still meanwhile. */
  constructor(
    private readonly root: SceneNode,
    private readonly seats: readonly SceneNode[],
    private readonly list: SceneNode,
  ) {}

  begin(cell: SceneNode, heroId: number, start: NodeTouch): void {
    if (this.moveHeroId) return;
    this.moveHeroId = heroId;
    this.moveHeroCell = cell;
    const view = ScrollViewUtils.find(this.list);
    if (view) view.vertical = false;
    carry(this.root, cell, start, (card) => {
      if (view) view.vertical = true;
      this.compareMovingPos(this.root, card);
    });
  }

  /** The card is let go; what lies below it decides. Its place counts in the root's space. */
  compareMovingPos(root: SceneNode, { x, y }: Point): void {
    const site = this.seats.findIndex((seat) => {
      const middle = NodeUtils.coverNodePos(seat, root, undefined, place);
      return Math.abs(x - middle.x) < REACH.x && Math.abs(y - middle.y) < REACH.y;
    });
    if (site < 0) this.end();
    else if (MyServer.sdPlayer.heroMgr.startingHero.getHero(site) <= 0 || seenMarks.replaceHero.isResting) this.put(site);
    else WndHeroConfirmDialog.open((answer) => (answer ? this.put(site) : this.end()));
  }

  private async put(siteNum: number): Promise<void> {
    try {
      await ask('hero/InStartingTeam', { heroId: this.moveHeroId, siteNum });
    } finally {
      this.end();
    }
  }

  private end(): void {
    this.moveHeroId = 0;
    IAsync.dispatch(EVENT_Move_Hero_Node);
  }
}
