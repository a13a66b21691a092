// What the arena tells: that a boss or a crowd is coming, its fence, and who fights better to music.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { CDMapTerrain } from '../../../data/excel';
import type { SceneNode } from '../../../engine';
import { E_BattleZIndex, E_BDWorldEvent, E_ImageExtendType } from '../../../shared/enums';
import { BDWorld } from '../data/BDWorld';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { ShowActorUtils } from '../layers/ShowActorUtils';
import { effect, picture } from './effects';
import { pin, withPrefab } from './pins';

const { BigBossComing, BossPaling, AtkUpgradeExist, AtkUpgradeDisappear } = E_BDWorldEvent;
/**
 * As long as the way of a piece: 0.5 seconds in, 1 second of rest and 0.5 seconds out.
 */
const WARNING_MS = 2000;
/** Half a piece of a warning. */
const BEYOND = 300;
/** From which side the pieces come. */
const PIECES = { warning_boss1: -1, warning_boss2: 1, warning_boss3: 1, warning_wave1: -1, warning_wave2: 1 };
const ABOVE = 20;

export function announceBosses(layer: BattleLogicLayer): void {
  const { world } = layer;
  if (!world.bossBattle?.param.fms.playBossComing) return;
  world.on(BigBossComing, layer, (isBoss) => {
    withPrefab(layer, isBoss ? 'ui/battle/warning/warn_boss' : 'ui/battle/warning/warn_monster', null, (warning) =>
      playBigBossComing(layer, warning),
    );
  });
}

function playBigBossComing(layer: BattleLogicLayer, warning: SceneNode): void {
  // Gives null for a name that the prefab lacks. The two warnings share this function, so each
  // part is checked before it is moved.
  const find = (name: string): SceneNode | null => NodeUtils.getChildByName(warning, name);
  layer.layers[E_BattleZIndex.Warn].addChild(warning);
  // Has to come before the loop, which takes the aligned x of each piece as its place of rest.
  NodeUtils.updateAlignment(warning);
  for (const [name, side] of Object.entries(PIECES)) {
    const piece = find(name);
    if (!piece) continue;
    const { x } = piece;
    // Half the screen and half a piece, so that nothing of it shows. With a screen 720 wide, side
    // -1 starts at -660 and side 1 at 660.
    const away = side * (WndMgr.sw / 2 + BEYOND);
    piece.x = away;
    ShowActorUtils.animate(layer, piece, [{ to: { x }, in: 0.5, ease: 'expoOut' }, 1, { to: { x: away }, in: 0.5, ease: 'expoOut' }]);
  }
  const band = find('warning_1');
  if (band) {
    // The band starts faint, stays for a second and has faded after 1.8 seconds, a little before
    // the pieces are out.
    band.opacity = 32;
    ShowActorUtils.animate(layer, band, [{ to: { opacity: 255 }, in: 0.5, ease: 'expoOut' }, 1, { to: { opacity: 0 }, in: 0.3 }]);
  }
  const edge = find('outside');
  if (edge) {
    edge.opacity = 0;
    const blink = [
      { to: { opacity: 255 }, in: 0.3 },
      { to: { opacity: 0 }, in: 0.3 },
    ];
    // Blinks without an end of its own and goes with the warning when the timer below destroys it.
    ShowActorUtils.animate(layer, edge, blink, Infinity);
  }
  // The method is passed unbound, so it depends on the timer calling it with the warning, its
  // owner, as this.
  ITimer.once(WARNING_MS, warning, warning.destroy, null, layer.worldTimer);
}

/** Onlookers stand around some arenas instead. */
export function initCreatePaling(layer: BattleLogicLayer): void {
  // A map without a row in the table borrows the first row. If the table is empty as well, the
  // question marks below lead to the plain fence.
  const map = CDMapTerrain.getData(BDWorld.getMapId(layer.world)) ?? CDMapTerrain.dataMap.getValues()[0];
  if (map?.onlookers) return;
  // A surface of 0 counts as not set, just like a missing one, and gives picture 101.
  const post = picture(`images/battle/paling/${map?.mapSurfaceType || 101}`, E_BattleZIndex.ActorCover, { anchorSet: 2, anchorY: 0 });
  effect(BossPaling, post, { fit: E_ImageExtendType.None })(layer);
}

export function showAddBuffState(layer: BattleLogicLayer): void {
  const { world } = layer;
  // No entry means no mark, null means that its prefab is still loading, and a node is the mark on
  // show.
  const marks = new Map<number, SceneNode | null>();
  const drop = (id: number): void => {
    marks.get(id)?.destroy();
    marks.delete(id);
  };
  world.on(AtkUpgradeExist, layer, (actor) => {
    const { uniqId } = actor;
    // An actor that has an entry, even one still loading, is not given a second mark.
    if (!layer.activeInHierarchy || marks.has(uniqId) || !layer.getActorShow(actor)) return;
    // Holds the place while the prefab loads. If the music ends meanwhile, drop removes the entry,
    // and the late mark finds undefined instead of null and is destroyed.
    marks.set(uniqId, null);
    withPrefab(layer, 'battle/add_buff_list', actor, (mark) => {
      mark.name = `buff_list_${uniqId}`;
      // Meanwhile the music may have ended, or ended and begun again.
      if (marks.get(uniqId) !== null) mark.destroy();
      else marks.set(uniqId, pin(layer, actor, mark, { on: E_BattleZIndex.ActorCover, dy: ({ halfHeight }) => halfHeight + ABOVE }));
    });
  });
  world.on(AtkUpgradeDisappear, layer, ({ uniqId }) => drop(uniqId));
  // An actor can go while his music still plays, so his entry is cleared here too.
  world.on(E_BDWorldEvent.ActorDestroy, layer, ({ uniqId }) => drop(uniqId));
}
