// Strips between two places of the battle: chains of lightning and lasers.
import { LightningNode } from '../../../api/nodes/other/LightningNode';
import { ITimer } from '../../../api/timer/ITimer';
import type { SBDWarnZone } from '../../../data/struct_battle';
import { E_BattleZIndex, E_BDWorldEvent, E_ImageExtendType } from '../../../shared/enums';
import { BDAudioUtils } from '../data/utils/BDAudioUtils';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { effect, hasEvolved, hear, picture, together, type View } from './effects';

/**
 * Two battle events each lay an animated strip between places of the battle: the newest link of a
 * chain, or the newest line of a laser. The shared base picks the pictures by the level of the
 * skill, while the view hands it a callback that computes place, angle and length. That callback
 * runs once before the strip joins its layer and then in each frame, so the strip moves with its
 * zones. The views note the ids of those zones at the start and leave the strip as it lies once an
 * id no longer fits.
 */
const CHAIN_MS = 500;
const SKILL = 'images/battle/skill/';

abstract class Strip extends LightningNode {
  protected abstract readonly family: number;
  /** Its pictures lie in a folder with their name. */
  protected abstract readonly names: readonly [usual: string, evolved: string];

  constructor(
    private readonly layer: BattleLogicLayer,
    protected override readonly lifeTime: number,
  ) {
    super(layer.worldTimer);
  }

  protected override getImgUrl(index: number): string {
    // Asked anew for each picture, so a skill that evolves meanwhile changes the strip too. Index
    // 2 of the usual lightning gives `images/battle/skill/lightning/lightning (2)`.
    const name = this.names[hasEvolved(this.layer, this.family) ? 1 : 0];
    return `${SKILL}${name}/${name} (${index})`;
  }

  /** `lay` puts it into its place in each frame. */
  begin(on: E_BattleZIndex, thickness: number, lay: () => void): void {
    this.scaleY = thickness;
    // Gives it place and length before it is added; the loop below only keeps them up to date.
    lay();
    this.initComplete();
    this.layer.layers[on].addChild(this);
    ITimer.frameLoop(1, this, lay, null, this.layer.worldTimer);
  }

  lie({ x, y }: SBDWarnZone, radian: number, length: number): void {
    this.x = x;
    this.y = y;
    this.setLengthRadian(radian, length);
  }
}

class MyLightningNode extends Strip {
  protected readonly family = 70000;
  protected readonly names = ['lightning', 'lightning_big'] as const;
  protected override readonly minImageIndex = 1;
  protected override readonly maxImgIndex = 4;
}

class LaserNode extends Strip {
  protected readonly family = 270000;
  protected readonly names = ['laser', 'laser_top'] as const;
  protected override readonly minImageIndex = 3;
  protected override readonly maxImgIndex = 6;
}

/** The newest link of a chain. */
export const ShowSelectSkill_70000: View = (layer) =>
  hear(layer, E_BDWorldEvent.Skill_70000_Bullet, undefined, ({ linkPos }) => {
    BDAudioUtils.playInBattle(layer.world, 'liansuoshandian');
    // With a single link `to` is undefined, so the sound has played but no bolt is drawn.
    const [from, to] = linkPos.getValues().slice(-2);
    if (!to) return;
    const ids = [from.uniqId, to.uniqId];
    const bolt = new MyLightningNode(layer, CHAIN_MS);
    bolt.begin(E_BattleZIndex.LightningEtc, 0.2, () => {
      // If either end has changed its id, the bolt keeps its last place and length.
      if (!from.isSame(ids[0]) || !to.isSame(ids[1])) return;
      bolt.lie(from, Math.atan2(to.y - from.y, to.x - from.x), Math.hypot(to.x - from.x, to.y - from.y));
    });
  });

/** All lines of a laser end together. */
const showLaser: View = (layer) =>
  hear(layer, E_BDWorldEvent.Skill_270000_AddZone, undefined, ({ createNum, createDuration, continueTime }, { point, line, complete }) => {
    BDAudioUtils.playInBattle(layer.world, 'jiguang');
    const zone = complete ? null : line.getValues().at(-1)?.zone;
    if (!zone) return;
    const { uniqId } = zone;
    // Points still to come plus the time that follows them. With 5 to create, 2 there, 100 ms each
    // and 300 ms after, this line gets 3 * 100 + 300 = 600 ms; the next one gets 100 less.
    const ms = (createNum - point.size()) * createDuration + continueTime;
    const beam = new LaserNode(layer, ms);
    beam.begin(E_BattleZIndex.ActorCover, 0.5, () => {
      if (zone.isSame(uniqId)) beam.lie(zone, zone.radian, zone.rect?.w ?? 0);
    });
  });

export const ShowSelectSkill_270000 = together(
  showLaser,
  effect(E_BDWorldEvent.Skill_270000_AddPoint, picture(`${SKILL}270000_point`, E_BattleZIndex.ActorCover), {
    fit: E_ImageExtendType.None,
  }),
);
