// The orbs of experience: they lie on the map and fly to the player. Only those near the view are drawn.
import { MyImage } from '../../../api/nodes/MyImage';
import { ITimer } from '../../../api/timer/ITimer';
import type { SBDLevelupRes, SBDLevelupResZone } from '../../../data/struct_battle';
import { SceneNode } from '../../../engine';
import { E_BDWorldEvent } from '../../../shared/enums';
import { BDLevelupRes } from '../data/levelup/BDLevelupRes';
import type { BattleLogicLayer } from './BattleLogicLayer';

export class LevelupResLayer extends SceneNode {
  private readonly lying = new Map<number, MyImage>();
  private readonly flying = new Map<SBDLevelupRes, MyImage>();

  constructor({ world, worldTimer }: BattleLogicLayer) {
    super('level_up_res');
    world.on(E_BDWorldEvent.LevelUpResAdd, this, (orb) => {
      const image = new MyImage(`images/battle/energy/res_${orb.config.type}`).pos(orb.x, orb.y);
      image.opacity = world.bossBattle?.levelupRes?.getCurVisibleZone(orb.zoneKey) ? 255 : 0;
      this.addChild(image, 1);
      this.lying.set(orb.uniqId, image);
    });
    world.on(E_BDWorldEvent.LevelUpResFly, this, (orb) => {
      const image = this.lying.get(orb.uniqId);
      if (!image) return;
      this.lying.delete(orb.uniqId);
      this.flying.set(orb, image);
      image.opacity = 255;
      image.zIndex = 2;
    });
    world.on(E_BDWorldEvent.LevelUpResRemove, this, (orb) => {
      (this.flying.get(orb) ?? this.lying.get(orb.uniqId))?.destroy();
      this.flying.delete(orb);
      this.lying.delete(orb.uniqId);
    });
    const update = (): void => {
      BDLevelupRes.updateZoneVisible(world, this, this.show);
      for (const [{ x, y }, image] of this.flying) image.pos(x, y);
    };
    ITimer.frameLoop(1, this, update, null, worldTimer);
  }

  private show(area: SBDLevelupResZone, isVisible: boolean): void {
    for (const { uniqId } of area.getResValues()) {
      const image = this.lying.get(uniqId);
      if (image) image.opacity = isVisible ? 255 : 0;
    }
  }
}
