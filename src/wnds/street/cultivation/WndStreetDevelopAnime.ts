// A stroll: what it brings flies up from the owner, more of it for each state that the shop prefers. Then the server says what follows.

import { ISync } from '../../../api/event/ISync';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { CDBlockBuilding } from '../../../data/excel';
import { animate, type SceneNode } from '../../../engine';
import { E_BIZPlayerCultivationExtraTaskType, E_BIZStreetBuilding, E_SyncEvent } from '../../../shared/enums';
import { showStates, worldStates } from '../../env/worldStates';
import { showFigure } from '../../kit/figure';
import { fill } from '../../kit/fill';
import { ask } from '../../kit/requests';
import { GuideMain } from '../../new_guide/GuideMain';
import { NEW_GUIDE_CONTENT_EVENT } from '../../new_guide/guideEvents';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { WndBarbecue } from '../small_game/barbecue/WndBarbecue';
import { WndBasketball } from '../small_game/basketball/WndBasketball';
import { WndLibrary } from '../small_game/library/WndLibrary';
import { WndStickPin } from '../small_game/stick_pin/WndStickPin';
import { WndSmallGameResult } from '../small_game/WndSmallGameResult';
import { attributeName, attributeOf, lastStroll, matchesOf, parkLevels } from './strolls';
import { WndExerciseResult } from './WndExerciseResult';
import { WndStreetBuildingInteraction } from './WndStreetBuildingInteraction';

const { NoSpecified, None, Dialogue } = E_BIZPlayerCultivationExtraTaskType;
const { Barbecue, BasketballPark, BookStore, EquipmentStore } = E_BIZStreetBuilding;
/**
 * Keyed by the building's id. A shop without an entry has no game, and goOn ends the stroll with a
 * tip instead.
 */
const GAMES: Readonly<Record<number, () => PrefabUIWnd>> = {
  [Barbecue]: () => WndBarbecue.open(),
  [BasketballPark]: () => WndBasketball.open(),
  [BookStore]: () => WndLibrary.open(),
  [EquipmentStore]: () => WndStickPin.open(),
};
const BASE_STEP = 5;
const BONUS_STEP = 2;
const PAUSE_MS = 500;
const BLINK_MS = 2000;

/** Amounts of the single flights; the last one carries what is left. */
export function flightsOf(amount: number, step: number): number[] {
  // The count is rounded down and the rest goes into the last flight: 12 in steps of 5 gives 5 and
  // 7. An amount below the step makes one flight, 3 gives [3], and 0 or less gives none.
  const count = Math.max(Math.floor(amount / step), 1);
  return amount > 0 ? Array.from({ length: count }, (_, i) => (i < count - 1 ? step : amount - step * (count - 1))) : [];
}

export class WndStreetDevelopAnime extends PrefabUIWnd {
  private buildingId = 0;
  /**
   * Sum of what has landed so far, base and bonus together. It feeds the label, the stored gain
   * and the game's result.
   */
  private total = 0;

  override init(buildingId: number): void {
    this.buildingId = buildingId;
    this.loadUIPrefab('ui/street/build_inside/street_develop_anime');
  }

  override initPrefabUI(): void {
    const { buildingId } = this;
    const { develop5dNum = 0, experience5dNum = 0 } = CDBlockBuilding.getData(buildingId) ?? {};
    // What counts is how the world was when he came.
    const states = worldStates();
    // Taken once, before the flights: the bonus, the pulses and the number sent to the server all
    // rest on this list, even if the world changes meanwhile.
    const matches = matchesOf(buildingId, states);
    showStates(this.need('current_status'), states);
    showFigure(this.need('player_skeleton'), GameIconUtils.getPlayerSkeletonUrl(), { action: 'Idle' });
    const icon = GameIconUtils.getPlayerAttrUrl(attributeOf(buildingId));
    fill(this, {
      shop: GameIconUtils.getBuildingBackground(buildingId),
      attr_icon: icon,
      'fly_node/icon': icon,
      attr_add: '+0',
      icon_chufa: false,
    });
    // The stored stroll is set to this shop with 0 at once, so that the gain of an earlier one
    // doesn't linger until the first landing.
    lastStroll.keep(buildingId, 0);
    const request = (): void => void this.send(matches.length);
    // The order is base flights, then bonus flights, then the request. Without a matching state
    // the request follows the base directly.
    this.fly(flightsOf(develop5dNum, BASE_STEP), [], () => {
      if (!matches.length) {
        request();
        return;
      }
      // The names of the states are also the names of their nodes under current_status, which is
      // how the right ones are found.
      for (const [name, id] of Object.entries(states)) if (matches.includes(id)) pulse(this.need(`current_status/${name}`));
      // Each matching state brings the full bonus: with 4 points and two states there are four
      // flights of 2, so 8 in all. The pairs keep each amount beside the state whose icon it
      // shows.
      const bonus = matches.flatMap((id) => flightsOf(experience5dNum, BONUS_STEP).map((amount) => [amount, id] as const));
      this.fly(
        bonus.map(([amount]) => amount),
        bonus.map(([, id]) => id),
        request,
      );
    });
  }

  /**
   * The states run parallel to the amounts, or are empty for the base, whose flights then show no
   * state icon and follow each other faster.
   */
  private fly(amounts: readonly number[], states: readonly number[], done: () => unknown): void {
    const pause = states.length ? 0.2 : 0.15;
    const template = this.need('fly_node');
    const landed = (amount: number, isLast: boolean): void => {
      this.total += amount;
      fill(this, { attr_add: `+${this.total}` });
      lastStroll.keep(this.buildingId, this.total);
      // All flights take equally long and start one after the other, so the last in the list also
      // lands last. Only that one leads on, after a short pause.
      if (isLast) ITimer.once(PAUSE_MS, this, done);
    };
    for (const [i, amount] of amounts.entries()) {
      const node = NodeUtils.instantiate(template);
      node.active = true;
      template.parent?.addChild(node);
      fill(node, { text: `+${amount}`, state: states.length ? [GameIconUtils.getStateSprUrl(states[i]), true] : null });
      // Every copy is made at once but waits for its turn: the third base flight starts after 0.3
      // seconds. Until then it must not be seen.
      node.opacity = 0;
      animate(node, [
        i * pause,
        { set: { opacity: 255 }, by: { y: 20 }, in: 0.01 },
        { by: { y: 60 }, in: pause },
        { by: { y: 60 }, in: pause },
        () => {
          node.destroy();
          landed(amount, i === amounts.length - 1);
        },
      ]);
    }
    // Nothing will land to call done, so it is called here; otherwise a shop with no base amount
    // would never reach its request.
    if (!amounts.length) done();
  }

  private async send(rightEnvCond: number): Promise<void> {
    const { buildingId } = this;
    const reply = await ask('business/building/PlayerCultivation', { buildingId, rightEnvCond, extraTaskType: NoSpecified });
    // Without a reply the task falls back to None. That is why the missing reply is tested before
    // None further down.
    const { extraTaskType = None, sectionId = 0, addLevel = 0 } = reply ?? {};
    // The guide hears of the outcome even when this window is gone: the event hangs on another
    // node and is set up before the check for destruction.
    if (GuideMain.GUIDE_ENABLE)
      ITimer.frameOnce(1, WndMgr.gameRunNode, () =>
        ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, 'player_cultivation_result', extraTaskType, !!reply),
      );
    if (this.destroyed) return;
    // The visit lies beneath: there he can try again.
    if (!reply) this.close();
    else if (extraTaskType === None) WndExerciseResult.open(1, addLevel).openSuccessCloseCb = this;
    else {
      // The level pop-up must wait while the talk or game goes on. The levels are stored, and the
      // visit shows them once it is on top again.
      if (addLevel > 0) parkLevels(attributeOf(buildingId), addLevel);
      const tip = this.need('icon_chufa');
      tip.active = true;
      tip.opacity = 0;
      const blink = [
        { to: { opacity: 255 }, in: 0.5 },
        { to: { opacity: 0 }, in: 0.5 },
      ] as const;
      // Two blinks of one second each fill BLINK_MS exactly, so the next window opens as the sign
      // fades out.
      animate(tip, [...blink, ...blink]);
      ITimer.once(BLINK_MS, this, () => this.goOn(extraTaskType, sectionId));
    }
  }

  private goOn(task: number, sectionId: number): void {
    const { buildingId } = this;
    // The talk needs the section from the reply; a game is chosen by the shop alone.
    const next = task === Dialogue ? WndStreetBuildingInteraction.open(buildingId, sectionId) : GAMES[buildingId]?.();
    if (!next) {
      SuspendTip.add('游戏结束，获得奖励');
      this.close();
      return;
    }
    next.openSuccessCloseCb = this;
    if (task === Dialogue) return;
    // The game's result window can read what the stroll brought from here. It is cleared when the
    // game's window is destroyed, so that a game started elsewhere doesn't show it.
    WndSmallGameResult.stroll = { attribute: attributeName(attributeOf(buildingId)), gain: this.total };
    next.once(E_SyncEvent.NodeDestroy, () => (WndSmallGameResult.stroll = null));
  }
}

/**
 * Three beats of 0.2 seconds, ending at the normal scale.
 */
function pulse(node: SceneNode): void {
  const beat = [
    { to: { scale: 1.4 }, in: 0.1 },
    { to: { scale: 1 }, in: 0.1 },
  ] as const;
  animate(node, [...beat, ...beat, ...beat]);
}
