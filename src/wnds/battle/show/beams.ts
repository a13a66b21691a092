// Strips between two places of the battle: chains of lightning and lasers.
import { LightningNode } from '../../../api/nodes/other/LightningNode';
import { ITimer } from '../../../api/timer/ITimer';
import type { SBDWarnZone } from '../../../data/struct_battle';
import { E_BattleZIndex, E_BDWorldEvent, E_ImageExtendType } from '../../../shared/enums';
import { BDAudioUtils } from '../data/utils/BDAudioUtils';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { effect, hasEvolved, hear, picture, together, type View } from './effects';

const CHAIN_MS = 500;
const SKILL = 'images/battle/skill/';

/** Its pictures lie in a folder with their name. */
class Strip extends LightningNode {
  constructor(
    private readonly layer: BattleLogicLayer,
    protected override readonly lifeTime: number,
    protected override readonly minImageIndex: number,
    protected override readonly maxImgIndex: number,
    private readonly family: number,
    private readonly names: readonly [usual: string, evolved: string],
  ) {
    super(layer.worldTimer);
  }

  protected override getImgUrl(index: number): string {
    const name = this.names[hasEvolved(this.layer, this.family) ? 1 : 0];
    return `${SKILL}${name}/${name} (${index})`;
  }

  /** `lay` puts it into its place in each frame. */
  begin(on: E_BattleZIndex, thickness: number, lay: () => void): void {
    this.scaleY = thickness;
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

/** The newest link of a chain. */
export const ShowSelectSkill_70000: View = (layer) =>
  hear(layer, E_BDWorldEvent.Skill_70000_Bullet, undefined, ({ linkPos }) => {
    BDAudioUtils.playInBattle(layer.world, 'liansuoshandian');
    const [from, to] = linkPos.getValues().slice(-2);
    if (!to) return;
    const ids = [from.uniqId, to.uniqId];
    const bolt = new Strip(layer, CHAIN_MS, 1, 4, 70000, ['lightning', 'lightning_big']);
    bolt.begin(E_BattleZIndex.LightningEtc, 0.2, () => {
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
    const ms = (createNum - point.size()) * createDuration + continueTime;
    const beam = new Strip(layer, ms, 3, 6, 270000, ['laser', 'laser_top']);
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
