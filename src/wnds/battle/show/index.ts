import type { HeroActor, PlayerActor, SBDActor } from '../../../data/struct_battle';
import { E_BDWorldEvent } from '../../../shared/enums';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { announceBosses, showAttackUp, showFence } from './arena';
import { soundBattle } from './battleSounds';
import { showBossHp } from './bossBar';
import type { View } from './effects';
import { showHero } from './heroCommon';
import { heroViews } from './heros';
import { showIdleReward } from './idleReward';
import { mapEffectViews } from './mapEffects';
import { monsterSkillViews } from './monsterSkills';
import { showNumbers } from './numbers';
import { playTypeViews } from './playTypes';
import { propViews } from './props';
import { showAnger, showBursts, showChargeLane, showEntrances, showImmunity, showSlashes, showSmoke } from './ShowMonster';
import { ShowPlayer, soundBlows } from './ShowPlayer';
import { skillViews } from './selectSkills';
import { showHealing, showStates } from './states';
import { showSummoned } from './summoned';
import { showWeapon, weaponViews } from './weapons';

/** Whoever enters brings his own views. */
function showFighters(layer: BattleLogicLayer): void {
  const enter = (actor: SBDActor): void => {
    if (actor.player && !actor.player.showListenerInitComplete) showWeapon(layer, actor as PlayerActor);
    ShowPlayer.initListener(layer, actor);
    const { hero } = actor;
    // Heroes who change their figure enter again.
    if (!hero || hero.showListenerInitComplete) return;
    hero.showListenerInitComplete = true;
    showHero(layer, actor as HeroActor);
    for (const view of heroViews[hero.config.id] ?? []) view(layer, actor as HeroActor);
  };
  layer.world.on(E_BDWorldEvent.ActorCreate, layer, enter);
}

/** What each scene of a battle sets up, in this order. */
export const views: readonly View[] = [
  showFighters,
  showSummoned,
  showNumbers,
  showHealing,
  showStates,
  showAttackUp,
  showBossHp,
  showEntrances,
  showBursts,
  showAnger,
  showImmunity,
  showChargeLane,
  showSmoke,
  showSlashes,
  showFence,
  showIdleReward,
  announceBosses,
  soundBattle,
  soundBlows,
  ...mapEffectViews,
  ...monsterSkillViews,
  ...skillViews,
  ...weaponViews,
  ...propViews,
  ...playTypeViews,
];
