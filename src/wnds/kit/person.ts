// Other players: head, title and name.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../engine';
import { GameItemUtils } from '../utils/GameItemUtils';
import type { OtherPlayer } from '../utils/pages';
import { fill } from './fill';

/** Some have not given themselves a name yet. */
export const nameOf = ({ nickname }: Pick<OtherPlayer, 'nickname'>, nameless = '馆长'): string => nickname || nameless;

/** Fills "head", "title", "name" and "level" as far as they are there. A tap on the head opens what is known of the player. */
export function showPerson(cell: SceneNode, player: OtherPlayer, nameless?: string, canOpen = true): void {
  const [head, title] = ['head', 'title'].map((name) => NodeUtils.getChildByName(cell, name));
  if (head) GameItemUtils.showPlayerHeadByInfo(head, player, false, canOpen);
  if (title) GameItemUtils.showPlayerTitleByInfo(title, player);
  fill(cell, { 'name?': nameOf(player, nameless) });
}
