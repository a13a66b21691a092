// Marks of what keeps an actor from fighting: above his head, on his body or at his feet. Of two marks for one place the later one shows.
// Bosses carry theirs beside their health.
import { Ani } from '../../../api/nodes/ani/Ani';
import { E_AniPlayType } from '../../../api/nodes/ani/E_AniPlayType';
import { MyImage } from '../../../api/nodes/MyImage';
import { ITimer } from '../../../api/timer/ITimer';
import type { SBDActor } from '../../../data/struct_battle';
import { SceneNode } from '../../../engine';
import { E_BDWorldEvent } from '../../../shared/enums';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { ShowActorUtils } from '../layers/ShowActorUtils';
import { addBossBuffState } from './bossBar';
import { animation, createTemplate, enlarged, ONCE } from './effects';

const FRAME_MS = 200;
const BUFF = 'images/battle/buff/';
const STUNNED = 'monster_debuff/vertigo';

type Place = 'top' | 'body' | 'foot';
interface State {
  readonly on: E_BDWorldEvent;
  readonly off: E_BDWorldEvent;
  /** A picture, or a frame animation. */
  readonly picture?: string;
  readonly animation?: string;
  readonly at: Place;
  /** Above the edge of the actor. */
  readonly above?: number;
  readonly scale?: number;
  /** Where bosses show it. */
  readonly inBossRow?: boolean;
}

const STATES: readonly State[] = [
  { on: E_BDWorldEvent.BloodExist, off: E_BDWorldEvent.BloodDisappear, picture: `${BUFF}bleeding`, at: 'top', above: 10, inBossRow: true },
  { on: E_BDWorldEvent.FrostExist, off: E_BDWorldEvent.FrostDisappear, picture: `${BUFF}frost`, at: 'body' },
  { on: E_BDWorldEvent.SlowDownExist, off: E_BDWorldEvent.SlowDownDisappear, animation: 'monster_debuff/jian_su', at: 'foot' },
  {
    on: E_BDWorldEvent.VertigoExist,
    off: E_BDWorldEvent.VertigoDisappear,
    animation: STUNNED,
    at: 'top',
    above: 20,
    scale: 1.5,
    inBossRow: true,
  },
  { on: E_BDWorldEvent.SleepExist, off: E_BDWorldEvent.SleepDisappear, animation: STUNNED, at: 'top', above: 10 },
];
const FOOT_X = 10;
/** Ice is a little larger than who is in it. */
const ICE = 15;

type OnActor = (event: number, caller: object, act: (actor: SBDActor) => unknown) => void;

export function showStates(layer: BattleLogicLayer): void {
  const { world } = layer;
  const on: OnActor = (event, caller, act) => world.on(event as number, caller, act as (...args: never[]) => unknown, null);
  for (const state of STATES) {
    on(state.on, layer, (actor) => {
      const mark = layer.activeInHierarchy ? put(layer, actor, state) : null;
      if (!mark) return;
      const { uniqId } = actor;
      on(state.off, mark, (other) => {
        if (other.uniqId !== uniqId) return false;
        mark.destroy();
        if (state.inBossRow) addBossBuffState(actor, null);
        return true;
      });
    });
  }
}

function put(layer: BattleLogicLayer, actor: SBDActor, state: State): SceneNode | null {
  const mark = createMark(state);
  if (state.inBossRow && actor.monster?.isBoss) {
    addBossBuffState(actor, mark);
    return mark;
  }
  const show = layer.getActorShow(actor);
  if (!show) {
    mark.destroy();
    return null;
  }
  const { halfHeight, width, height } = actor;
  // Figures on bones begin at their feet.
  const middle = show.skeleton ? halfHeight : 0;
  mark.name = `state_${state.at}`;
  show.showNode.child(mark.name)?.destroy();
  show.showNode.addChild(mark, 5);
  if (state.at === 'top') mark.y = middle + halfHeight + (state.above ?? 0);
  else if (state.at === 'body') Object.assign(mark, { y: middle, width: width + ICE, height: height + ICE });
  else {
    Object.assign(mark, { x: FOOT_X, y: middle - halfHeight });
    ITimer.frameLoop(1, mark, () => void (mark.angle = actor.move.angle), null, layer.worldTimer);
  }
  return mark;
}

function createMark({ picture, animation: group, scale = 1 }: State): SceneNode {
  if (picture) return new MyImage(picture);
  const mark = new SceneNode();
  mark.scale = scale;
  const name = group?.slice(group.indexOf('/') + 1) ?? '';
  if (group) Ani.createAsync(group, name, (ani) => ani && mark.addChild(ani), mark, E_AniPlayType.Loop, FRAME_MS);
  return mark;
}

/** Sparks on whoever is healed. */
export function showHealing(layer: BattleLogicLayer): void {
  const sparks = createTemplate(layer, animation('hero/ya_dian_na/zhi_liao', 0, { ...ONCE, ...enlarged(0.5), timeScale: 0.75, dy: -40 }));
  layer.world.on(E_BDWorldEvent.ActorReceiveHealing, layer, (actor) => {
    if (layer.activeInHierarchy) ShowActorUtils.stickOnActor(layer, actor, sparks);
  });
}
