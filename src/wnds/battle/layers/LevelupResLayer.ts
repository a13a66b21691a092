// The orbs of experience: they lie on the map and fly to the player. Only those near the view are drawn.
import { ITimer } from '../../../api/timer/ITimer';
import type { SBDLevelupRes, SBDLevelupResZone, SBDWorld } from '../../../data/struct_battle';
import { SceneNode, Sprite } from '../../../engine';
import { E_BDWorldEvent } from '../../../shared/enums';
import { BDLevelupRes } from '../data/levelup/BDLevelupRes';
import { withPrefab } from '../show/pins';
import type { BattleLogicLayer } from './BattleLogicLayer';

/**
 * Shows the orbs of the world as nodes, driven by its events: a slot pairs an orb with its node,
 * waits in the static map while the orb lies, moves to the fly map when it takes off, and leaves
 * with its removal. The world owns the positions; the frame loop copies them for flying orbs and
 * switches lying ones by zone. Pictures come from a template that may arrive after the first orbs.
 */
interface LevelupResSlot {
  readonly res: SBDLevelupRes;
  readonly img: SceneNode;
}

export class LevelupResLayer extends SceneNode {
  /** Both by the `uniqId` of the orb. */
  private readonly staticResNodeMap = new Map<number, LevelupResSlot>();
  /**
   * A slot is in one of the two maps at a time; `lift` moves it over.
   */
  private readonly flyResNodeMap = new Map<number, LevelupResSlot>();
  /** Has a child for each type of orbs. */
  private template: SceneNode | null = null;
  private readonly world: SBDWorld;

  constructor(layer: BattleLogicLayer) {
    super('level_up_res');
    const { world, worldTimer } = layer;
    this.world = world;
    world.on(E_BDWorldEvent.LevelUpResAdd, this, this.lay);
    world.on(E_BDWorldEvent.LevelUpResFly, this, this.lift);
    world.on(E_BDWorldEvent.LevelUpResRemove, this, this.drop);
    ITimer.frameLoop(1, this, this.frameLoop, null, worldTimer);
    withPrefab(layer, 'battle/battle_level_up_res', null, (template) => {
      // Never shown itself, it only lends its frames.
      template.active = false;
      this.addChild(template);
      this.template = template;
      // Orbs laid before the template came have an empty node until now.
      for (const slot of [...this.staticResNodeMap.values(), ...this.flyResNodeMap.values()]) this.skin(slot);
    });
  }

  private lay(res: SBDLevelupRes): void {
    const img = new SceneNode('orb');
    img.x = res.x;
    img.y = res.y;
    // A new orb takes the present state of its zone; without a boss battle or its orbs it starts
    // hidden.
    img.opacity = this.world.bossBattle?.levelupRes?.getCurVisibleZone(res.zoneKey) ? 255 : 0;
    this.addChild(img, 1);
    const slot = { res, img };
    this.staticResNodeMap.set(res.uniqId, slot);
    this.skin(slot);
  }

  private skin({ res, img }: LevelupResSlot): void {
    // Without a template, or a child for this type, the node simply stays without a picture.
    const frame = this.template?.child(`res_${res.config.type}`)?.get(Sprite)?.frame;
    if (frame) img.add(Sprite, { frame });
  }

  private lift({ uniqId }: SBDLevelupRes): void {
    const slot = this.staticResNodeMap.get(uniqId);
    if (!slot) return;
    this.staticResNodeMap.delete(uniqId);
    this.flyResNodeMap.set(uniqId, slot);
    // Seen in flight whatever its zone says: `updateVisible` looks only among the lying ones, so
    // it cannot hide this orb again. The higher `zIndex` puts it above them.
    slot.img.opacity = 255;
    slot.img.zIndex = 2;
  }

  private drop({ uniqId }: SBDLevelupRes): void {
    // An orb may be removed lying or flying, so both maps are asked, and the node is destroyed
    // before its slot is forgotten.
    (this.flyResNodeMap.get(uniqId) ?? this.staticResNodeMap.get(uniqId))?.img.destroy();
    this.flyResNodeMap.delete(uniqId);
    this.staticResNodeMap.delete(uniqId);
  }

  private frameLoop(): void {
    BDLevelupRes.updateZoneVisible(this.world, this, this.updateVisible);
    // Only flying orbs are followed; lying ones keep the place they got in `lay`.
    for (const { res, img } of this.flyResNodeMap.values()) {
      img.x = res.x;
      img.y = res.y;
    }
  }

  private updateVisible(area: SBDLevelupResZone, isVisible: boolean): void {
    for (const { uniqId } of area.getResValues()) {
      const slot = this.staticResNodeMap.get(uniqId);
      // Hidden by opacity alone: the node stays in the map, ready to be shown or lifted.
      if (slot) slot.img.opacity = isVisible ? 255 : 0;
    }
  }
}
