// The battle of the online royale: the player fights monsters by himself, and meets the others only through their items.

import { IAsync } from '../../../api/event/IAsync';
import { isDev } from '../../../api/net/settings';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { E_AsyncEvent, E_BattleConfig, E_BDWorldEvent, E_MapPropType } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { insist } from '../../kit/retry';
import { BDActor } from '../data/actors/BDActor';
import { BDMapProp } from '../data/map/BDMapProp';
import { type BattleLook, RoyaleBattleWindow } from '../royale/RoyaleBattleWindow';
import { BattleFightBossResult } from '../ui/BattleFightBossResult';
import { BattleSelectSkillUtils } from '../ui/BattleSelectSkillUtils';
import { BattleUIUtils } from '../ui/BattleUIUtils';
import { FLIGHT_MS, PortraitRing } from './PortraitRing';
import { showReports } from './reportLines';
import {
  Event_MyTimeExtreme_BattleFail,
  Event_MyTimeExtreme_GameOver,
  Event_MyTimeExtreme_ReceiveUseItem,
  Event_MyTimeExtreme_StartBattle,
} from './roomEvents';
import { ShowTimeExtremeUtils, TIME_EXTREME_WORLD_PAUSE_KEY } from './ShowTimeExtremeUtils';
import { uploadHeroes, uploadLife, useItem } from './uploads';
import { WndTimeExtremeResult } from './WndTimeExtremeResult';

/**
 * Ties the player's own battle to the room: it starts the uploads of his life and heroes, passes
 * items both ways, and ends the battle when the room's game is over or the boss result can't be
 * uploaded. An item that he picks up flies to his portrait and then goes to useItem. One that
 * comes from the room goes to the ring first and, if he is among the targets, takes effect through
 * touchItem. Readiness is reported one frame after the HUD has loaded, and the start event takes
 * the waiting tip away.
 */
const READY_TRIES = 4;

export class WndTimeExtremeBattle extends RoyaleBattleWindow {
  protected readonly look: BattleLook = {
    mode: ShowTimeExtremeUtils,
    hud: 'ui/time_extreme/time_extreme_battle_ui',
    pauseKey: TIME_EXTREME_WORLD_PAUSE_KEY,
    startEvent: Event_MyTimeExtreme_StartBattle,
  };

  protected listen(): void {
    const { battleLayer } = this;
    const { world } = battleLayer;
    const { uniqId } = world;
    BattleUIUtils.listenPlayerDead(battleLayer);
    uploadLife(battleLayer);
    uploadHeroes(battleLayer);
    IAsync.on(Event_MyTimeExtreme_GameOver, this, () => this.end());
    // This event is not bound to one world, so the id is compared: a failed upload of another
    // battle must not end this one.
    IAsync.on(E_AsyncEvent.BossBattleUpLoadResult, this, (ok, _reply, _skipped, _won, worldId) => {
      if (!ok && worldId === uniqId) this.end();
    });
    world.on(E_BDWorldEvent.BossFightComplete, this, (won) => {
      // A loss is announced at once, while the result is asked for later and only if the game is
      // not over by then.
      if (!won) IAsync.dispatch(Event_MyTimeExtreme_BattleFail);
      // The room must have heard of a loss by then, also of one that comes in the middle of another event.
      ITimer.callLater(this, () => this.gameOver || BattleFightBossResult.reqFightBossResult(world, null, won, false));
      return true;
    });
  }

  protected override hudLoaded(hud: SceneNode): void {
    super.hudLoaded(hud);
    const { battleLayer } = this;
    const ring = new PortraitRing(battleLayer, hud);
    BattleSelectSkillUtils.initListener(battleLayer, NodeUtils.need(hud, 'time_extreme_select_skill/layer'));
    showReports(battleLayer, NodeUtils.need(hud, 'hero_kill_enemy_num_bg'));
    // The item is sent only when its icon has arrived. Without an own portrait the ring calls back
    // at once, so the item is not lost.
    battleLayer.world.on(E_BDWorldEvent.PickUpMapProp, this, ({ prop: { config } }) => ring.collect(config, () => void useItem(config.id)));
    IAsync.on(Event_MyTimeExtreme_ReceiveUseItem, this, (itemId, userId, targetIds) => {
      ring.throwItem(itemId, userId, targetIds);
      // The throw is shown whoever is struck, but only a target feels the item.
      if (!targetIds.includes(MyServer.sdPlayer.playerId)) return;
      // The wait is as long as the icon's flight from the user's portrait to the figure, so the
      // effect comes with its arrival. A user without a portrait has no flight to wait for.
      if (ring.has(userId)) ITimer.once(FLIGHT_MS, this, () => this.touchItem(itemId, true), null, battleLayer.worldTimer);
      else this.touchItem(itemId, true);
    });
    IAsync.on(Event_MyTimeExtreme_StartBattle, hud, () => fill(hud, { wait_tip: false }));
    const { DebugTimeExtremeMapPropId: trial } = E_BattleConfig;
    if (trial && isDev()) fill(hud, { player_info_zone: () => this.touchItem(trial, false) });
    ITimer.frameOnce(1, this, () => void this.reportReady());
  }

  private async reportReady(): Promise<void> {
    // Read once, so that each try goes to the same connection, even if it is replaced meanwhile.
    // Without one a try has no reply.
    const { wsClient } = ShowTimeExtremeUtils;
    const reply = await insist(READY_TRIES, () => wsClient?.callApi('GameReady', {}));
    // The battle may have ended or the window may be gone while the tries went on; then the tip
    // would come too late.
    if (!reply && !this.gameOver && !this.destroyed) SuspendTip.add('游戏开启失败，请检测网络是否正常！');
  }

  /** As if the player had walked over it. Its id may come from another client, so only the royale's own items count. */
  private touchItem(itemId: number, strikes: boolean): void {
    const { world } = this.battleLayer;
    // Both ends of the range count.
    const isKnown = itemId >= E_MapPropType.TimeExtremeStart && itemId <= E_MapPropType.TimeExtremeEnd;
    // A prop is created only for a known id and while the battle is not complete. Whether one of
    // these checks fails or create gives nothing, the next line stops.
    const prop = isKnown && !world.battleCompleteState && BDMapProp.create(world, itemId);
    if (!prop) return;
    if (world.ctrlPlayer) BDMapProp.pickUp(world.ctrlPlayer, prop, strikes);
    // The prop exists only to be picked up here, so it is ended right away, also when there is no
    // player to take it.
    BDActor.dead(prop);
  }

  protected openResult(leave: () => void): void {
    // The line may break while the player has a pick, or before there are any.
    fill(this, { 'time_extreme_select_skill?': false });
    WndTimeExtremeResult.open(this.battleLayer.world, leave);
  }
}
