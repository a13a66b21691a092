/*
 * Collects the functions that set up the pictures of a battle into one ordered list, each of which
 * receives the layer of the battle. The first of them listens for actors that enter the world and
 * gives them their weapon, player and hero views. As the same actor can enter more than once,
 * flags on the player and the hero tell whether their part has been set up already.
 */
import type { HeroActor, PlayerActor, SBDActor } from '../../../data/struct_battle';
import { E_BDWorldEvent } from '../../../shared/enums';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { announceBosses, initCreatePaling, showAddBuffState } from './arena';
import type { View } from './effects';
import { ShowHero } from './heros';
import { ShowMapEffect } from './mapEffects';
import { ShowMonsterSkill } from './monsterSkills';
import { ShowBDActor } from './numbers';
import { ShowPlayType_Chapter, ShowPlayType_LightFormation } from './playTypes';
import { ShowPlayType_PoisonZone } from './poison';
import { ShowProp } from './props';
import { ShowMonster } from './ShowMonster';
import { initHitAudio, ShowPlayer } from './ShowPlayer';
import { ShowSelectSkill } from './selectSkills';
import { ShowSummoned } from './summoned';
import { ShowPlayerWeapon } from './weapons';

/** Whoever enters brings his own views. */
function initPlayerHeroEventListener(layer: BattleLogicLayer): void {
  const enter = (actor: SBDActor): void => {
    // Only the weapon view depends on the player's flag; initListener below runs at every entry.
    if (actor.player && !actor.player.showListenerInitComplete) ShowPlayerWeapon(layer, actor as PlayerActor);
    ShowPlayer.initListener(layer, actor);
    const { hero } = actor;
    // Heroes who change their figure enter again.
    if (!hero || hero.showListenerInitComplete) return;
    // Set before ShowHero runs, so that the hero's views are not registered a second time if he
    // enters again.
    hero.showListenerInitComplete = true;
    ShowHero(layer, actor as HeroActor);
  };
  layer.world.on(E_BDWorldEvent.ActorCreate, layer, enter);
}

/** What each scene of a battle sets up, in this order. */
export const views: readonly View[] = [
  initPlayerHeroEventListener,
  ShowSummoned,
  ShowBDActor.init,
  showAddBuffState,
  ShowMonster.initListener,
  initCreatePaling,
  announceBosses,
  initHitAudio,
  ShowMapEffect,
  ShowMonsterSkill,
  ShowSelectSkill,
  ShowProp,
  ShowPlayType_LightFormation,
  ShowPlayType_Chapter,
  ShowPlayType_PoisonZone,
];
