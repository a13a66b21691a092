// What the next level of a shop asks for and brings.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { CDBlockBuilding, type CDBlockBuildingLevel, CDCustomerLabel } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Building, CustomerType } from '../../data/struct';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { E_AsyncEvent, E_ResId } from '../../shared/enums';
import { CEStreetBuilding } from '../../shared/excel_extend/street';
import type { GameReply } from '../../shared/protocols/serviceProto_gameServer';
import { SDRes } from '../../shared/server_data/SDRes';
import { SDTask } from '../../shared/server_data/SDTask';
import { SuspendTip } from '../com/SuspendTip';
import { showNeed } from '../kit/amounts';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask } from '../kit/requests';
import { GameIconUtils } from '../utils/GameIconUtils';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import { levelGains } from './levelGains';

export class WndStreetBuildingUpgrade extends PrefabUIWnd {
  private buildingId = 0;

  override init(buildingId: number): void {
    this.buildingId = buildingId;
    this.loadUIPrefab('ui/street/build_inside/street_building_upgrade');
  }

  override initPrefabUI(): void {
    closable(this);
    fill(this, {
      building_spr: GameIconUtils.getBuildingSpr(this.buildingId),
      title_name: CDBlockBuilding.getData(this.buildingId)?.name ?? '',
    });
    this.click('btn_upgrade', () => this.levelUp());
    follow(this.need('condition_box'), () => this.draw(), Building, CustomerType, E_AsyncEvent.PlayerResUpdate);
  }

  private get building(): Building | null {
    return MyServer.sdPlayer.business.streetMgr.getBuilding(this.buildingId);
  }

  /** The top level has nothing behind it: there both are the same. */
  private get levels(): [now: CDBlockBuildingLevel | null, next: CDBlockBuildingLevel | null] {
    const levels = CEStreetBuilding.streetBuilding.get(this.buildingId);
    const now = levels?.get(this.building?.level ?? 0) ?? null;
    return [now, levels?.get((now?.level ?? 0) + 1) ?? now];
  }

  private draw(): void {
    const [now, next] = this.levels;
    if (!now || !next) return;
    const { sdPlayer } = MyServer;
    const { needCoin, needVisitorNum, needCustomerLevel, needCustomerCount } = next;
    const label = CDCustomerLabel.getData(now.needCustomerLabel)?.text ?? '';
    const conditions: [text: string, held: number, needed: number][] = [
      ['金币', SDRes.getResNum(sdPlayer, E_ResId.Coin), needCoin],
      ['累计顾客', this.building?.visitorCount ?? 0, needVisitorNum],
      [
        `${needCustomerLevel}级好感度的${label}顾客`,
        SDTask.getCustomerTagLevelCount(sdPlayer, now.needCustomerLabel, needCustomerLevel),
        needCustomerCount,
      ],
    ];
    copies(
      this.need('condition_list'),
      this.need('condition'),
      conditions.filter(([, , needed]) => needed > 0),
      (row, [text, held, needed]) => {
        fill(row, { text });
        showNeed(row.child('num') ?? row, held, needed);
      },
    );
    const isBusy = (this.building?.levelUpTime ?? 0) > 0;
    const isTop = now === next;
    copies(this.need('attr_layout'), this.need('attr'), levelGains(now, next), (row, { name, pre, next: after }) =>
      fill(row, { attr_name: name, pre, next: after, jihao: true }),
    );
    fill(this, { btn_upgrade: !isTop && !isBusy, state: isTop ? ['已达到最大等级', true] : isBusy ? ['升级中...', true] : null });
  }

  private async levelUp(): Promise<void> {
    if (await ask('business/building/BuildingLevelUp', { buildingId: this.buildingId })) {
      SuspendTip.add('开始升级');
      this.close();
    }
  }

  /** When the time for the next level is over. */
  static async reqBuildingLevelUpComplete(
    buildingId: number,
    done: (reply: GameReply<'business/building/BuildingLevelUpComplete'>) => unknown,
  ): Promise<void> {
    const reply = await ask('business/building/BuildingLevelUpComplete', { buildingId });
    if (!reply) return;
    AudioMgr.playEffect('build_complete');
    done(reply);
    if (!SDK_Brisal.inUse) return;
    SDK_Brisal.track('StreetBuilding', {
      streetbuilding_id: buildingId,
      streetbuilding_name: CDBlockBuilding.getData(buildingId)?.name ?? `街区建筑${buildingId}`,
      streetbuilding_level: MyServer.sdPlayer.business.streetMgr.getBuilding(buildingId)?.level ?? 2,
    });
  }
}

WndMgr.register(WndStreetBuildingUpgrade, E_WndPriority.Normal);
