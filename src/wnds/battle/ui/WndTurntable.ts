/*
 * Draws prizes for a battle and lets a light run round a square wheel to them. The number of
 * prizes, the wheel and the winning slots are settled before the light moves, so the motion only
 * shows a result. The slots become a chain of waits and jumps, after which the result window opens
 * with the winning prizes. Closing that window closes this one, which owns the prizes and destroys
 * them.
 */
import type { SBDBattleSelectSkill, SBDWorld } from '../../../data/struct_battle';
import { animate, type MotionStep } from '../../../engine';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { getTurntableList } from '../data/skill/skillOffers';
import { BDAudioUtils } from '../data/utils/BDAudioUtils';
import { HeldWorld } from './HeldWorld';
import { HoldingWindow } from './HoldingWindow';
import { prizeIcon, WndTurntableResult } from './WndTurntableResult';

/** How many prizes a turn brings, with their weights. */
const PRIZES = [1, 3, 5];
/**
 * Matched to PRIZES by index: out of 100, one prize has 70, three have 25 and five have 5.
 */
const WEIGHTS = [70, 25, 5];
/** The slots lie along the edges of a square. */
const SIDE = 4;
const CELL = 124;
const FAST_S = 0.045;
/** The last cells before a prize. */
const SLOW_S = [0.09, 0.14, 0.2, 0.28];
const REST_S = 0.35;

/** From the upper left corner on, clockwise. */
function placeOf(slot: number): { x: number; y: number } {
  // Slot 6 is 2 along the second edge: column 4, row 2, so x 248 and y 0. Four edges of 4 make 16
  // slots, 0 to 15; a higher one has no edge and would throw.
  const along = slot % SIDE;
  const [column, row] = [
    [along, 0],
    [SIDE, along],
    [SIDE - along, SIDE],
    [0, SIDE - along],
  ][Math.floor(slot / SIDE)];
  return { x: (column - SIDE / 2) * CELL, y: (SIDE / 2 - row) * CELL };
}

export class WndTurntable extends HoldingWindow {
  private wheel: SBDBattleSelectSkill[] = [];

  override init(world: SBDWorld): void {
    this.held = new HeldWorld(world, 'battle_turntable_wnd');
    this.closeAtEnd();
    this.loadUIPrefab('ui/battle/turntable/wnd_turntable');
  }

  override initPrefabUI(): void {
    const { world, isSame } = this.held;
    if (!isSame) {
      this.close();
      return;
    }
    const slots: number[] = [];
    // The empty slots list is handed in to receive the winning places, as indexes into the wheel.
    this.wheel = getTurntableList(world, slots, PRIZES[world.dice.weighted(WEIGHTS)]);
    copies(this.need('wheel'), this.need('slot'), this.wheel, (cell, prize, i) => {
      Object.assign(cell, placeOf(i));
      fill(cell, { icon: prizeIcon(prize) });
    });
    BDAudioUtils.playInBattle(world, 'three_sel_1');
    const light = this.need('light');
    light.active = true;
    const prizes = slots.map((slot) => this.wheel[slot]);
    animate(light, [...this.way(slots), REST_S, () => WndTurntableResult.open(world, prizes, () => this.close())]);
  }

  /** Once around, and then from prize to prize. */
  private way(slots: readonly number[]): MotionStep[] {
    const count = this.wheel.length;
    const light = this.need('light');
    // The light is itself looked for among the wheel's children and left out, so that a slot
    // number finds its own cell.
    const cells = this.need('wheel').children.filter((one) => one !== light);
    const steps: MotionStep[] = [];
    let at = 0;
    for (const [i, slot] of slots.entries()) {
      // With 16 slots and prizes at 5 and then 2, the light goes 21 cells, a full round and 5, and
      // then 13. Adding count before the remainder keeps a way back from turning negative.
      const distance = ((slot - at + count) % count) + (i === 0 ? count : 0);
      for (let passed = 1; passed <= distance; passed++) {
        const place = placeOf((at + passed) % count);
        // The wait comes before the jump. The last four waits are 0.09, 0.14, 0.2 and 0.28;
        // further from the prize the index is negative, nothing is found and FAST_S applies.
        steps.push(SLOW_S[SLOW_S.length - 1 - (distance - passed)] ?? FAST_S, () => Object.assign(light, place));
      }
      at = slot;
      steps.push(() => fill(cells[slot], { won: true }), REST_S);
    }
    return steps;
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    // The result window holds these same objects, not copies, so they may go only after it has
    // handed them out.
    for (const one of this.wheel) one.destroy();
    return super.destroy();
  }
}
