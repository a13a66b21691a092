// States that last until a time of their own for each sender: the actor is in the state as long as one of them has not run out.
import type { SBDActor } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BDWorldEvent, E_MonsterType } from '../../../../../shared/enums';

/** How a second call by the same sender counts. */
export enum E_TimedMode {
  Replace,
  Longest,
}

interface TimedState {
  /** Until this world time. Players, elites and bosses only suffer it from themselves. */
  add(sender: SBDActor, target: SBDActor, endTime: number, mode?: E_TimedMode): void;
  /** Each step: ends what has run out. */
  update(actor: SBDActor): void;
}

function timedState(field: 'frost' | 'sleep' | 'vertigo', begins: StateEvent, ends: StateEvent): TimedState {
  return {
    add(sender, target, endTime, mode = E_TimedMode.Longest) {
      if (sender !== target && isImmune(target)) return;
      const state = target[field];
      const until = mode === E_TimedMode.Longest ? Math.max(endTime, state.getEndTime(sender.uniqId)) : endTime;
      state.putEndTime(sender.uniqId, until);
      if (state.endTime.size() === 1) target.world.dispatch(begins, target);
    },

    update(actor) {
      const { endTime } = actor[field];
      if (endTime.size() === 0) return;
      const times = endTime.getValues();
      for (let i = times.length - 1; i >= 0; i--) if (times[i] <= actor.world.gameTime) endTime.removeAtIndex(i);
      if (times.length === 0) actor.world.dispatch(ends, actor);
    },
  };
}

function isImmune({ player, monster, hero }: SBDActor): boolean {
  if (monster) return monster.config.type !== E_MonsterType.Normal;
  return !!player || (!!hero && !!E_BattleConfig.DebugHeroAllStar);
}

type StateEvent =
  | E_BDWorldEvent.FrostExist
  | E_BDWorldEvent.FrostDisappear
  | E_BDWorldEvent.SleepExist
  | E_BDWorldEvent.SleepDisappear
  | E_BDWorldEvent.VertigoExist
  | E_BDWorldEvent.VertigoDisappear;

export const BDFrost = timedState('frost', E_BDWorldEvent.FrostExist, E_BDWorldEvent.FrostDisappear);
export const BDSleep = timedState('sleep', E_BDWorldEvent.SleepExist, E_BDWorldEvent.SleepDisappear);
export const BDVertigo = timedState('vertigo', E_BDWorldEvent.VertigoExist, E_BDWorldEvent.VertigoDisappear);
