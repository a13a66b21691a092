// Dice that tumble over the board and stay on their faces until they are taken away.
import { Loader } from '../../../api/io/Loader';
import { MathUtils } from '../../../api/math/MathUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { ClipPlayer, Prefab, random, type SceneNode } from '../../../engine';
import { fill } from '../../kit/fill';

const Z = 999;
const RANGE = 100;
/** Somebody waits for them: they count as thrown after this time. */
const PATIENCE_MS = 6000;

/** Calls back once, when the dice lie still, with a function that removes them. */
export function playDiceAni(hud: SceneNode, values: readonly number[], isInJail: boolean, done: (clear: () => void) => void): void {
  const dice: SceneNode[] = [];
  const clear = (): void => {
    for (const one of dice) one.destroy();
  };
  let isOver = false;
  const finish = (): void => {
    if (isOver) clear();
    else done(clear);
    isOver = true;
  };
  Loader.loadRes(`clip_ani/dice${isInJail ? 2 : 1}`, 'prefab', (_error, prefab) => {
    if (!hud.isValid) return;
    ITimer.once(PATIENCE_MS, hud, finish, null, undefined, false);
    if (!(prefab instanceof Prefab)) return;
    for (const [i, value] of [...values.entries()].reverse()) {
      const die = NodeUtils.instantiate(prefab);
      dice.push(die);
      // The first one lies on the left, the others on the right.
      const side = i ? 1 : -1;
      die.x = values.length > 1 ? side * (50 + 50 * random()) : MathUtils.random(-RANGE, RANGE);
      die.y = MathUtils.random(-RANGE, RANGE);
      if (random() < 0.5) die.scaleX = -1;
      hud.addChild(die, Z);
      const face = NodeUtils.need(die, 'end');
      face.opacity = 0;
      fill(face, { '': `move_animation/dice/${isInJail ? 'dice2_' : ''}${value}` });
      const player = die.get(ClipPlayer);
      player?.finished.add(() => {
        NodeUtils.need(die, 'ani').opacity = 0;
        face.opacity = 255;
        if (!i) finish();
      });
      player?.play();
    }
  });
}
