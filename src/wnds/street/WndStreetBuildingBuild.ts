// A shop that the player can have built.
import { IAsync } from '../../api/event/IAsync';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { CDBlockBuilding, CDPlayerProperty } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_AsyncEvent, E_LevelLessType, E_ResId, E_TaskType } from '../../shared/enums';
import { CEStreetBuilding } from '../../shared/excel_extend/street';
import { SDStreet } from '../../shared/server_data/SDStreet';
import { WndPlayerLevelLess } from '../com/WndPlayerLevelLess';
import { showNeed } from '../kit/amounts';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask } from '../kit/requests';
import { GuideWeak } from '../new_guide/GuideWeak';
import { guideNode, weakNode } from '../new_guide/guideNodes';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';

/**
 * Serves both as the event's name at run time and as the computed key in the typing below, so the
 * two can't drift apart.
 */
export const EVENT_Build_Building_Success = 'EVENT_Build_Building_Success';

declare module '../../api/event/events' {
  interface GameEvents {
    /** The construction of a shop has begun. */
    [EVENT_Build_Building_Success]: [buildingId: number];
  }
}

/**
 * Shows what a shop needs and earns, and asks the server to build it. Level and attribute are
 * checked here first; the server has the last word.
 */
export class WndStreetBuildingBuild extends PrefabUIWnd {
  private buildingId = 0;

  override init(buildingId: number): void {
    // Stored before loading, because initPrefabUI reads it and takes no arguments.
    this.buildingId = buildingId;
    this.loadUIPrefab('ui/street/build_inside/street_building_build');
  }

  override initPrefabUI(): void {
    closable(this);
    const { buildingId } = this;
    const row = CDBlockBuilding.getData(buildingId);
    // Shops listed in `gameShops` get the mini game as a third entry; the others go straight from
    // the second to the fourth.
    const functions = ['闲逛', '对话事件', ...(SDStreet.gameShops.includes(buildingId) ? ['小游戏'] : []), '派驻', '打工', '格斗家任务'];
    fill(this, { building_spr: GameIconUtils.getBuildingSpr(buildingId), title_name: row?.name ?? '' });
    copies(this.need('unlock_function'), this.need('function'), functions, (cell, text) => fill(cell, { text }));
    // The income shown is that of level 1, or +0 when the building has no such row.
    const first = CEStreetBuilding.streetBuilding.get(buildingId)?.get(1);
    fill(this.need('add_res'), { icon: resIcon(E_ResId.Coin), num: `+${first?.coin ?? 0}/分` });
    const told = guideNode('street_build_start', this.need('btn_build'));
    // Without a task parameter the fallback compares the building with itself and is true. With a
    // parameter of 7, just building 7 gets the hint.
    const isWanted = (): boolean => (GuideWeak.taskConfig?.param[0] ?? buildingId) === buildingId;
    weakNode(this.need('btn_build'), [E_TaskType.UnlockBuilding], { test: isWanted });
    // The guide step is told the result, true when construction began and false when it was
    // refused, so it can tell the two apart.
    this.click('btn_build', async () => told(await this.build()));
    // Resource updates redraw the needs, which keeps the coins held up to date while the window is
    // open.
    follow(this.need('condition_box'), () => this.draw(), E_AsyncEvent.PlayerResUpdate);
  }

  private draw(): void {
    const needs = SDStreet.getBuildNeeds(MyServer.sdPlayer, this.buildingId);
    if (!needs) return;
    const { level, attribute, coins } = needs;
    const name = CDPlayerProperty.getData(attribute.id)?.type ?? '';
    showNeed(this.need('player_level_box/num'), level.held, level.needed, `馆长等级Lv.${level.needed}`);
    showNeed(this.need('player_attr_box/num'), attribute.held, attribute.needed, `${name}Lv.${attribute.needed}`);
    showNeed(this.need('player_gold_box/num'), coins.held, coins.needed);
    fill(this.need('player_attr_box'), { icon: GameIconUtils.getPlayerAttrUrl(attribute.id) });
  }

  /**
   * Tests the level before the attribute and stops at the first shortage, so a player short of
   * both is told about the level alone. When no needs are known, both tests are skipped and the
   * request goes straight to the server.
   */
  private async build(): Promise<boolean> {
    const needs = SDStreet.getBuildNeeds(MyServer.sdPlayer, this.buildingId);
    if (needs && needs.level.held < needs.level.needed) {
      // A static field, so it has to be set before the window opens.
      WndPlayerLevelLess.openType = E_LevelLessType.BuildBuilding;
      WndPlayerLevelLess.open();
      return false;
    }
    if (needs && needs.attribute.held < needs.attribute.needed) {
      SuspendTip.add('馆长属性不足，多去街区闲逛吧');
      IAsync.dispatch(E_AsyncEvent.ServerResNotEnough, 0, needs.attribute.id);
      return false;
    }
    // What coins are missing the server says, with a way to get them.
    const { buildingId } = this;
    // On refusal the window stays open and no event goes out, so listeners hear of constructions
    // that have really begun.
    if (!(await ask('business/building/BuildingUnlock', { buildingId }))) return false;
    IAsync.dispatch(EVENT_Build_Building_Success, buildingId);
    this.close();
    return true;
  }
}
