import { Loader } from '../../../../api/io/Loader';
import { Component, type SceneNode } from '../../../../engine';
import { GameIconUtils } from '../../../utils/GameIconUtils';

/** A chip on the board. */
export class G2048Block extends Component {
  row = 0;
  col = 0;
  level = 0;
  /** Shows the picture. */
  block: SceneNode | null = null;

  init(block: SceneNode, level: number): void {
    this.block = block;
    this.level = level;
  }

  /** The number on it; anything but a power of 2 up to 2048 hides it. */
  set n(value: number) {
    const level = Math.log2(value);
    this.level = Number.isInteger(level) && level >= 1 && level <= 11 ? level : 0;
    if (!this.block) return;
    this.block.active = this.level > 0;
    if (this.level) Loader.loadDynamicSprite(this.block, GameIconUtils.get2048GameResIcon(this.level));
  }

  get n(): number {
    return this.level && 2 ** this.level;
  }
}
