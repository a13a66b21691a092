// The player's heroes as cards from which a formation is made: a tap seats a hero or lets him go, a long press shows him.

import { ISync } from '../../../api/event/ISync';
import type { ItemCells } from '../../../api/nodes/list/ItemCells';
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { MyServer } from '../../../data/MyServer';
import type { Hero } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { SystemUtils } from '../../../sdk/SystemUtils';
import { E_TaskType } from '../../../shared/enums';
import { campTabs } from '../../hero/campTabs';
import { byStrength } from '../../hero/heroOrder';
import { WndHeroUpgradeMain } from '../../hero/WndHeroUpgradeMain';
import { fill } from '../../kit/fill';
import { onPress } from '../../kit/hold';
import { revealForQuest } from '../../kit/reveal';
import { rows } from '../../kit/rows';
import { notTwice } from '../../kit/unhurried';
import { GuideMain } from '../../new_guide/GuideMain';
import { NEW_GUIDE_FIND_NODE_EVENT } from '../../new_guide/guideEvents';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { GameItemUtils } from '../../utils/GameItemUtils';

interface Options {
  readonly isSeated: (heroId: number) => boolean;
  readonly tap: (heroId: number) => unknown;
  /** Whether the hand of a quest may ask for one more hero. */
  readonly hasRoom: () => boolean;
}

export interface HeroChoice {
  redraw(): void;
  sort(): void;
}

const LESSON = 'move_hero_to_team';

export const HERO_GRID = { cellDx: 14, cellDy: 12, paddingTop: 6, paddingDown: 20, autoInMiddle: true };

/** The list sorts by itself when it is built, and for another camp. */
export function heroChoice(root: SceneNode, { isSeated, tap, hasRoom }: Options): HeroChoice {
  const heroOf = new WeakMap<SceneNode, number>();
  const clicked = new WeakMap<SceneNode, (heroId: number) => unknown>();
  const isMeant = notTwice();
  let shown: number[] = [];
  const order = (a: Hero, b: Hero): number =>
    Number(isSeated(b.configId)) - Number(isSeated(a.configId)) || byStrength(a, b) || a.configId - b.configId;
  const list = (): number[] => {
    const heroes = MyServer.sdPlayer.heroMgr.getHeroValues().filter(({ basicConfig }) => !camps.key || basicConfig?.camp === camps.key);
    shown = heroes.toSorted(order).map(({ configId }) => configId);
    return shown;
  };
  /** Heroes without a seat come last. */
  const firstFree = (): number => shown.findIndex((heroId) => !isSeated(heroId));
  const guide = (cell: SceneNode): void => {
    const told = guideNode(LESSON, cell, undefined, () => heroOf.get(cell));
    clicked.set(cell, told);
    weakNode(cell, [E_TaskType.OnBattleTeamHeroCount], { angle: 90, test: () => hasRoom() && heroOf.get(cell) === shown[firstFree()] });
  };
  const introduce = (heroId: number): void => {
    SystemUtils.vibrateShort();
    WndHeroUpgradeMain.open(heroId, [...shown], shown.indexOf(heroId));
  };
  const draw = (cell: SceneNode, heroId: number): void => {
    heroOf.set(cell, heroId);
    if (!clicked.has(cell)) guide(cell);
    GameItemUtils.showHero(cell, heroId);
    fill(cell, { battle_in: isSeated(heroId) });
    onPress(cell, {
      click() {
        // By the place: where the list sorts itself another hero has come under the finger.
        if (!isMeant(cell)) return;
        tap(heroId);
        clicked.get(cell)?.(heroId);
      },
      // A lesson would wait for him here while he looks at the hero.
      held: () => !GuideMain.guideState.inGuide && introduce(heroId),
    });
  };
  let cells: ItemCells<number> | null = null;
  const refresh = (): void => void cells?.show(list());
  const camps = campTabs(root, refresh);
  cells = rows(root, 'scroll_view_root', 'hero_item', list, draw, { ...HERO_GRID, panel: 'main_box' });
  revealAskedCard(root, () => shown);
  revealForQuest(NodeUtils.need(root, 'scroll_view_root'), [E_TaskType.OnBattleTeamHeroCount], firstFree());
  return { redraw: () => void cells?.show(), sort: refresh };
}

/** The card that a lesson asks for may not have a cell yet. */
function revealAskedCard(root: SceneNode, shown: () => readonly number[]): void {
  let revealed: unknown;
  ISync.on(NEW_GUIDE_FIND_NODE_EVENT, root, (name, _tell, heroId) => {
    const index = shown().indexOf(Number(heroId));
    if (name !== LESSON || index < 0 || heroId === revealed) return;
    revealed = heroId;
    ScrollViewUtils.scrollItemInVisible(NodeUtils.need(root, 'scroll_view_root'), index);
  });
}
