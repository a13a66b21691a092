// What a card or a rank grants, each with its picture, in two columns.
import { MathUtils } from '../../api/math/MathUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../engine';
import type { E_VipPrivilegeType } from '../../shared/enums';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { copies } from './copies';
import { fill } from './fill';

interface Privilege {
  readonly privilegeType: E_VipPrivilegeType;
  readonly privilegeText: string;
  readonly param: readonly number[];
  readonly isNew?: number;
}

const GAP = 8;
const MOST_LINE = 80;
/** What a large one has beside its picture. */
const TEXT_HEIGHT = 62;

/**
 * Fills a "ui/kit/privileges" and gives the height that they take of this room, or need above it. The first one is large; of one or two,
 * each. It is two or three lines high, so that no place beside the others stays empty.
 */
export function showPrivileges(list: SceneNode, privileges: readonly Privilege[], room: number): number {
  const [bestList, restList, content] = ['best_list', 'rest_list', 'content'].map((name) => NodeUtils.need(list, name));
  const [large, small] = ['privilege_best', 'privilege_item'].map((name) => NodeUtils.need(list, name));
  const best = privileges.length > 2 ? 1 : privileges.length;
  const rest = privileges.length - best;
  const lines = rest && rest % 2 === 0 ? 2 : 3;
  const allLines = lines + Math.max(0, rest - lines) / 2;
  const lineHeight = MathUtils.clamp((room + GAP) / allLines - GAP, small.height, MOST_LINE);
  const heightOf = (count: number): number => count * (lineHeight + GAP) - GAP;
  const columnX = (column: number): number => (column - 0.5) * (small.width + GAP);

  copies(bestList, large, privileges.slice(0, best), (cell, privilege, i) => {
    showPrivilege(cell, privilege);
    cell.height = heightOf(lines);
    cell.width = privileges.length === 1 ? content.width : small.width;
    cell.x = privileges.length === 1 ? 0 : columnX(i);
    cell.y = -cell.height / 2;
    const picture = NodeUtils.need(cell, 'privilege_pic');
    picture.scale = (cell.height - TEXT_HEIGHT) / picture.height;
  });
  copies(restList, small, privileges.slice(best), (cell, privilege, i) => {
    showPrivilege(cell, privilege);
    // Beside the large one first, then from left to right below it.
    const [column, line] = i < lines ? [1, i] : [(i - lines) % 2, lines + Math.floor((i - lines) / 2)];
    cell.x = columnX(column);
    cell.height = lineHeight;
    cell.y = lineHeight / 2 - heightOf(line + 1);
    NodeUtils.need(cell, 'privilege_pic').scale = lineHeight / small.height;
  });
  content.height = privileges.length ? heightOf(allLines) : 0;
  return content.height;
}

/** One of them, also in lists of other kinds. */
export function showPrivilege(cell: SceneNode, { privilegeType, privilegeText, param, isNew = 0 }: Privilege): void {
  fill(cell, {
    privilege_pic: GameIconUtils.getPrivilegeIcon(privilegeType),
    privilege_text: GameDescUtils.getPrivilegeDesc(privilegeText, param),
    mark_new: isNew > 0,
  });
}
