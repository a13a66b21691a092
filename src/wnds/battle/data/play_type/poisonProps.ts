// Props of the battle king. They act on whoever picks them up, and only where there is a circle.
import type { DPNum } from '../../../../api/struct/DPNum';
import { type PlayerActor, type PropActor, SBDPtPoisonTimeProp, type SBDPtPoisonZone } from '../../../../data/struct_battle';
import { E_BDActorEvent, E_MapPropType, E_NumDepth } from '../../../../shared/enums';
import { BDActor } from '../actors/BDActor';
import { BDMapProp } from '../map/BDMapProp';
import type { PropEffect } from '../slots';
import { forWhile } from '../utils/effects';
import { rate } from '../utils/params';
import { Bonus } from '../utils/stats';

const { SkatingShoes, BoxingGlove, ProtectionCover, MedicalPackage } = E_MapPropType;
const { UpdateBuffStatus, ProcessHit } = E_BDActorEvent;

/**
 * The zone comes as an argument of its own, so an act never has to look for it or ask whether it
 * is there.
 */
type Effect = (player: PlayerActor, prop: PropActor, param: readonly number[], zone: SBDPtPoisonZone) => void;

/**
 * Reads the zone anew at each pickup. In a battle without one the prop does nothing: no boost, no
 * shield, no healing.
 */
const inCircle =
  (act: Effect): PropEffect =>
  (player, prop, param) => {
    const zone = player.world.playType.poisonZone;
    if (zone) act(player, prop, param, zone);
  };

/**
 * The parameters are the duration and then the share; a missing one counts as 0. The status with
 * count 1 is sent at the start and the one with -1 at the end, so the two must stay paired.
 */
const boost = (numberOf: (player: PlayerActor) => DPNum): PropEffect =>
  inCircle((player, { prop: { config } }, [ms = 0, share = 0], zone) => {
    const stop = processRatioDp(zone, player, numberOf(player), config.skillType, rate(share));
    const end = (): void => {
      stop();
      player.dispatch(UpdateBuffStatus, config, -1);
    };
    forWhile(player, ms, () => player.dispatch(UpdateBuffStatus, config, 1, ms), end);
  });

export const poisonProps: Readonly<Record<number, PropEffect>> = {
  [SkatingShoes]: boost(({ move }) => move.speed),
  [BoxingGlove]: boost(({ attackPower }) => attackPower),
  [ProtectionCover]: inCircle(cover),
  [MedicalPackage]: inCircle((player, prop, [share = 0]) => BDMapProp.healMaxHpRate(player, prop, rate(share))),
};

/** Starts a boost, and gives what ends it. Of several of one kind only the strongest counts. */
function processRatioDp(zone: SBDPtPoisonZone, { uniqId }: PlayerActor, number: DPNum, skillType: number, share: number): () => void {
  const key = `${uniqId}_${skillType}`;
  const state = zone.getTimeProp(key) ?? SBDPtPoisonTimeProp.create();
  // The state is kept in the zone under player and skill type, so the bonus is made only once.
  // Later pickups of the same kind only add their share to it.
  if (!state.update) {
    const bonus = Bonus.share(number, E_NumDepth.TimeSkillBuff, 0);
    state.skillType = skillType;
    // With shares of 0.2 and 0.5 running the bonus is 0.5; when the larger ends it falls to 0.2,
    // and then to 0. The leading 0 matters: Math.max of an empty list would give -Infinity.
    state.update = () => bonus.set(Math.max(0, ...state.getParamValues()));
    zone.putTimeProp(key, state);
  }
  // The number only grows, so two pickups of the same prop have separate entries and each end
  // removes just its own.
  const grant = ++state.index;
  state.putParam(grant, share);
  state.update();
  return () => {
    state.removeParam(grant);
    state.update?.();
  };
}

/** Takes so many hits, for so long. */
function cover(player: PlayerActor, { prop: { config } }: PropActor, [ms = 0, hits = 0]: readonly number[]): void {
  if (hits <= 0) return;
  let left = hits;
  // Reached when the time is up as well as when the hits are used up. Whichever comes second finds
  // left at 0 and sends no second -1.
  const end = (): void => {
    if (left > 0) player.dispatch(UpdateBuffStatus, config, -1);
    left = 0;
  };
  player.on(ProcessHit, player, (hit) => {
    if (left > 0 && !hit.skip && BDActor.isCanInjury(player)) {
      hit.skip = hit.showDelZero = true;
      // The last hit must not be counted down first, or end would find 0 and leave the status
      // standing. With 2 hits the first block leaves 1, and the second calls end.
      if (left > 1) left--;
      else end();
    }
    return left === 0;
  });
  forWhile(player, ms, () => player.dispatch(UpdateBuffStatus, config, 1, ms), end);
}
