// Who speaks in a plot: the player at the left, everybody else at the right, turned towards him.
import { Loader } from '../../api/io/Loader';
import type { CDMainPlot } from '../../data/excel';
import type { SceneNode } from '../../engine';
import { GameIconUtils } from '../utils/GameIconUtils';
import { heroPicture } from '../utils/heroCards';

const { PLAYER_PICTURE_DESIGN_WIDTH: WIDTH, PLAYER_PICTURE_DESIGN_HEIGHT: HEIGHT } = GameIconUtils;

export const wisherPicture = ({ customer, hero }: CDMainPlot): string =>
  customer ? GameIconUtils.getCustomerImgUrl(customer) : heroPicture(hero);

/** Pictures have sizes of their own. */
export function showSpeaker(icon: SceneNode, picture: string, isPlayer: boolean): void {
  icon.opacity = 0;
  Loader.loadDynamicSprite(icon, picture, () => {
    const scale = Math.max(WIDTH / icon.width, HEIGHT / icon.height);
    icon.scaleX = isPlayer ? scale : -scale;
    icon.scaleY = scale;
    icon.opacity = 255;
    standAt(icon, isPlayer, ((icon.parent?.width ?? 0) - icon.width * scale) / 2);
  });
}

/** So far from the parent's middle, as the layout has it or as it is told. */
export function standAt(node: SceneNode, isLeft: boolean, distance = Math.abs(node.x)): void {
  node.x = isLeft ? -distance : distance;
}
