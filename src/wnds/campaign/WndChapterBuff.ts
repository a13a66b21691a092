// The bonuses of a level, shown while its battle waits. They count from the moment the player has seen them.
import { ISync } from '../../api/event/ISync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDChapterBuff } from '../../data/excel';
import type { SBDWorld } from '../../data/struct_battle';
import { animate } from '../../engine';
import { E_SyncEvent } from '../../shared/enums';
import { SHOW_CHAPTER_BUFF } from '../battle/data/bossSetUp';
import { BDChapterBuff } from '../battle/data/buff/BDChapterBuff';
import { HeldWorld } from '../battle/ui/HeldWorld';
import { tapAnywhere } from '../kit/closable';
import { fill } from '../kit/fill';
import { fitPanel } from '../kit/fitPanel';
import { GameIconUtils } from '../utils/GameIconUtils';

/**
 * Holds a battle, lists its bonuses and puts them into effect on closing. init takes hold of the
 * world before loading, initPrefabUI makes a row for each known bonus, and a tap anywhere closes
 * the window. The real work is in destroy: it activates the bonuses, and only then lets the battle
 * go on.
 */
const DIM = 178.5;
/** Under the last row. */
const BELOW = 50;

export class WndChapterBuff extends PrefabUIWnd {
  private held: HeldWorld | null = null;

  override init(world: SBDWorld): void {
    this.held = new HeldWorld(world, SHOW_CHAPTER_BUFF);
    this.loadUIPrefab('ui/dungeon/wnd_chapter_buff');
    ISync.dispatch(E_SyncEvent.ChapterBuffShowStart, this);
  }

  override initPrefabUI(): void {
    const template = this.need('item_prefab');
    // Without a boss battle the list is empty and the window still opens, so the player can close
    // it and the battle is released.
    const buffs = this.held?.world.bossBattle?.param.getChapterBuffValues() ?? [];
    for (const { buffType, param } of buffs) {
      const row = CDChapterBuff.getData(buffType);
      // A bonus the table does not know gets no row.
      if (!row) continue;
      const item = NodeUtils.instantiate(template);
      item.active = true;
      template.parent?.addChild(item);
      fill(item, { icon: GameIconUtils.getChapterBuffUrl(buffType, param), desc: StringUtils.replaceAllSpecialWithFlag(row.buff, param) });
    }
    // Comes after the rows, since the panel is fitted to the list they fill.
    fitPanel(this.need('bg'), this.need('list'), BELOW);
    const pulse = [
      { to: { opacity: 0 }, in: 0.6 },
      { to: { opacity: DIM }, in: 0.6 },
    ];
    animate(this.need('tip'), [{ set: { opacity: DIM } }, { steps: pulse, times: Infinity }]);
    tapAnywhere(this, this.need('bg'), () => this.close());
  }

  override destroy(): boolean {
    // A second call ends here, so the bonuses are not activated twice.
    if (this.destroyed) return false;
    const { held } = this;
    // The order counts: the bonuses are active before the world is released, so the battle does
    // not run a step without them. If the hold no longer reports isSame, the world is left
    // untouched.
    if (held?.isSame) {
      BDChapterBuff.active(held.world);
      held.release();
      if (held.world.bossBattle) held.world.bossBattle.showChapterBuffDone = true;
    }
    // Sent in either case, so that each ChapterBuffShowStart from init is matched by an end.
    ISync.dispatch(E_SyncEvent.ChapterBuffShowComplete, this);
    return super.destroy();
  }
}
