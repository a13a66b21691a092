// A recast has drawn new attributes: the player keeps them or the old ones, or draws once more.
import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { CDRecastExpend } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { HeroEquipMgr } from '../../../data/struct';
import { E_AsyncEvent } from '../../../shared/enums';
import { showCost } from '../../kit/amounts';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { ask } from '../../kit/requests';
import { PrefabUIWnd } from '../../utils/PrefabUIWnd';
import { showAttributeRows } from './attributeRows';
import { HeroEquipUtils } from './HeroEquipUtils';

export class WndHeroEquipRecastConfirm extends PrefabUIWnd {
  private isNew = true;

  /** `locks`: keys of the attributes that stay. */
  override init(locks: ReadonlySet<number>): void {
    this.loadUIPrefab('ui/hero/equip/wnd_hero_equip_recast_confirm', () => {
      const choose = (isNew: boolean) => () => {
        this.isNew = isNew;
        this.draw(locks);
      };
      this.click('old_attribute', choose(false), 'none');
      this.click('new_attribute', choose(true), 'none');
      this.click('btn_retry', () => ask('hero/equip/HeroEquipRecast', { equipId: this.equipId, lockArr: [...locks] }));
      this.click('btn_confirm', async () => {
        if (await ask('hero/equip/HeroEquipRecastConfirm', { isNew: this.isNew })) this.close();
      });
      follow(this, () => this.draw(locks), HeroEquipMgr, E_AsyncEvent.PlayerResUpdate);
    });
  }

  private get equipId(): number {
    return MyServer.sdPlayer.heroMgr.heroEquipMgr.noConfirmEquipId;
  }

  private draw(locks: ReadonlySet<number>): void {
    const { noConfirmRandomAttr: drawn } = MyServer.sdPlayer.heroMgr.heroEquipMgr;
    const equip = HeroEquipUtils.getEquip(this.equipId);
    if (!equip) {
      this.close();
      return;
    }
    const isNew = (key: number): boolean => {
      const [before, after] = [equip.getRandomAttr(key), drawn.get(key)];
      return before?.attrId !== after?.attrId || before?.attrValue !== after?.attrValue;
    };
    showAttributeRows(this.need('old_attribute/list'), equip, equip.getRandomAttrKeys(), equip.getRandomAttrValues(), { locks });
    showAttributeRows(this.need('new_attribute/list'), equip, drawn.getKeys(), drawn.getValues(), { locks, isNew });
    fill(this.need('old_attribute'), { select_flag: !this.isNew });
    fill(this.need('new_attribute'), { select_flag: this.isNew });
    const { expendItem = [], expendNum = [] } = CDRecastExpend.getData(locks.size) ?? {};
    showCost(this.need('consume_res'), expendItem[0], expendNum[0]);
  }
}

WndMgr.register(WndHeroEquipRecastConfirm, E_WndPriority.Normal);
