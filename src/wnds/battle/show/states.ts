// Marks of what keeps an actor from fighting: above his head, on his body or at his feet. Of two marks for one place the later one shows.
// Bosses carry theirs beside their health.
import { MyImage } from '../../../api/nodes/MyImage';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import type { SBDActor } from '../../../data/struct_battle';
import type { SceneNode } from '../../../engine';
import { E_ActorShowType, E_BattleZIndex, E_BDWorldEvent } from '../../../shared/enums';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { ShowActorUtils } from '../layers/ShowActorUtils';
import { addBossBuffState } from './bossBar';
import { animation, createTemplate, enlarged, ONCE } from './effects';
import { looping } from './pins';

const FRAME_MS = 200;
const STUNNED = 'monster_debuff/vertigo';
const FOOT_X = 10;
/** Ice is a little larger than who is in it. */
const ICE = 15;

const topStateName = '___top_show_state_name___';
const bodyStateName = '___body_show_state_name___';
const footStateName = '___foot_show_state_name___';

interface State {
  /** The name of its place. */
  readonly at: string;
  /** A picture, or a frame animation. */
  readonly art: { readonly picture: string } | { readonly group: string };
  /** Above the edge of the actor. */
  readonly above?: number;
  readonly scale?: number;
  readonly inBossRow?: boolean;
}

type ShowState = (layer: BattleLogicLayer, actor: SBDActor) => void;
const event = E_BDWorldEvent;

/** Whatever else the event carries, it begins with its actor. */
function onActor({ world }: BattleLogicLayer, id: number, caller: object, act: (actor: SBDActor) => unknown): void {
  world.on(id, caller, act as (...args: never[]) => unknown, null);
}

const until =
  (off: E_BDWorldEvent, state: State): ShowState =>
  (layer, actor) => {
    const { uniqId } = actor;
    const isInRow = !!state.inBossRow && !!actor.monster?.isBoss;
    const mark = isInRow ? putInRow(layer, actor, state) : put(layer, actor, state);
    if (!mark?.isValid) return;
    onActor(layer, off, mark, (other) => {
      if (other.uniqId !== uniqId) return;
      mark.destroy();
      if (isInRow) addBossBuffState(actor, null);
    });
  };

const showBleedingState = until(event.BloodDisappear, {
  at: topStateName,
  art: { picture: 'images/battle/buff/bleeding' },
  above: 10,
  inBossRow: true,
});
const showFrostState = until(event.FrostDisappear, { at: bodyStateName, art: { picture: 'images/battle/buff/frost' } });
const showSlowDownState = until(event.SlowDownDisappear, { at: footStateName, art: { group: 'monster_debuff/jian_su' } });
const showVertigoState = until(event.VertigoDisappear, {
  at: topStateName,
  art: { group: STUNNED },
  above: 20,
  scale: 1.5,
  inBossRow: true,
});
const showSleepState = until(event.SleepDisappear, { at: topStateName, art: { group: STUNNED }, above: 10 });
export const showExecuteState = until(event.ExecuteDisappear, {
  at: topStateName,
  art: { picture: 'images/battle/buff/execute' },
  above: 10,
});

const STATES: readonly (readonly [on: E_BDWorldEvent, show: ShowState])[] = [
  [event.BloodExist, showBleedingState],
  [event.FrostExist, showFrostState],
  [event.SlowDownExist, showSlowDownState],
  [event.VertigoExist, showVertigoState],
  [event.SleepExist, showSleepState],
];

export function showStates(layer: BattleLogicLayer): void {
  for (const [on, show] of STATES) onActor(layer, on, layer, (actor) => void (layer.activeInHierarchy && show(layer, actor)));
}

function createMark(layer: BattleLogicLayer, { art, scale = 1 }: State): SceneNode {
  const mark = 'picture' in art ? new MyImage(art.picture) : looping(layer, art.group, FRAME_MS);
  mark.scale = scale;
  return mark;
}

/** A state that is renewed takes the place of its own mark. */
function putInRow(layer: BattleLogicLayer, boss: SBDActor, state: State): SceneNode {
  const mark = createMark(layer, state);
  mark.name = 'picture' in state.art ? state.art.picture : state.art.group;
  addBossBuffState(boss, mark);
  mark.parent?.children.find((other) => other !== mark && other.isValid && other.name === mark.name)?.destroy();
  return mark;
}

function put(layer: BattleLogicLayer, actor: SBDActor, state: State): SceneNode | null {
  const show = layer.getActorShow(actor);
  if (!show) return null;
  const { halfHeight, width, height } = actor;
  // Figures on bones begin at their feet.
  const middle = show.showConfig.type === E_ActorShowType.Skeleton ? halfHeight : 0;
  const mark = createMark(layer, state);
  mark.name = state.at;
  show.showNode.child(mark.name)?.destroy();
  // What lies at the feet lies under them.
  show.showNode.addChild(mark, state.at === footStateName ? 0 : 5);
  if (state.at === topStateName) mark.y = middle + halfHeight + (state.above ?? 0);
  else if (state.at === bodyStateName) assign(mark, { y: middle, width: width + ICE, height: height + ICE });
  else {
    assign(mark, { x: FOOT_X, y: middle - halfHeight, angle: actor.move.angle });
    ITimer.frameLoop(1, mark, () => void (mark.angle = actor.move.angle), null, layer.worldTimer);
  }
  return mark;
}

/** Sparks on whoever is healed. */
export function showHealing(layer: BattleLogicLayer): void {
  const sparks = createTemplate(
    layer,
    animation('hero/ya_dian_na/zhi_liao', E_BattleZIndex.None, { ...ONCE, ...enlarged(0.5), timeScale: 0.75, dy: -40 }),
  );
  layer.world.on(E_BDWorldEvent.ActorReceiveHealing, layer, (actor) => {
    if (layer.activeInHierarchy) ShowActorUtils.stickOnActor(layer, actor, sparks);
  });
}
