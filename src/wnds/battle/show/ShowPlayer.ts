// What shows on players: their health, where they run, a shield, and the props that act on them.

import { MyImage } from '../../../api/nodes/MyImage';
import { HashMap } from '../../../api/struct/HashMap';
import type { PlayerActor, SBDActor } from '../../../data/struct_battle';
import { Layout, SceneNode } from '../../../engine';
import { E_ActorDeadType, E_BattleType, E_BattleZIndex, E_BDActorEvent, E_BDWorldEvent, E_MapPropType } from '../../../shared/enums';
import { lessonHooks } from '../../new_guide/lessonHooks';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { BDAudioUtils } from '../data/utils/BDAudioUtils';
import { BDScreen } from '../data/utils/BDScreen';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { ShowActorUtils } from '../layers/ShowActorUtils';
import { hear } from './effects';
import { addBar, colourFor, hpShare, initStandCircle, pin } from './pins';

const { BgHangup, Quick, Arena, MonopolyBattle, BattleKing } = E_BattleType;
/** Where every blow can be heard. */
const LOUD: readonly number[] = [Arena, MonopolyBattle, BattleKing, Quick];
/**
 * Added to halfHeight, both for the row of icons over the player and for the circle on which the
 * arrow runs.
 */
const ABOVE = 50;
/** Room for a name. */
const NAME_HEIGHT = 23;
const ICON_GAP = 10;
/**
 * This is 30 percent of the full 255, so the icons grow faint but do not vanish.
 */
const ICONS_FADE = 76.5;
const ICONS_S = 0.5;

export const ShowPlayer = {
  /** Once for each player. */
  initListener(layer: BattleLogicLayer, actor: SBDActor | null): void {
    if (!actor?.player || actor.player.showListenerInitComplete) return;
    // Set on the player before anything is attached, so a later call for the same player returns
    // above and adds no second bar or listener.
    actor.player.showListenerInitComplete = true;
    const player = actor as PlayerActor;
    initMapPropListener(layer, player);
    initHp(layer, player);
    initBattleDirArrow(layer, player);
    initTalentSkillShield(layer, player);
    initStandCircle(layer, player);
    if (player === layer.world.ctrlPlayer && layer.world.bossBattle?.param.playType !== BgHangup) {
      // The hook is a question and not a value: it looks up the show each time it is asked, as the
      // node may come later than this call.
      lessonHooks.isFighterShown = () => !!layer.getActorShow(player)?.sysNode;
    }
  },
};

/** The same sounds for all players of a battle. */
export function initHitAudio(layer: BattleLogicLayer): void {
  const { world } = layer;
  if (!LOUD.includes(world.bossBattle?.param.playType ?? 0)) return;
  world.on(E_BDWorldEvent.PlayerLossHP, layer, () => BDAudioUtils.playInBattle(world, 'player_hit'));
  // Only the death of a player from a camp above 0 is heard as a defeat.
  world.on(E_BDWorldEvent.PlayerDead, layer, ({ campIndex }) => {
    if (campIndex > 0) BDAudioUtils.playInBattle(world, 'defeat');
  });
}

/** An icon for each kind that acts on the player, in the order in which they came. */
function initMapPropListener(layer: BattleLogicLayer, player: PlayerActor): void {
  const { world } = player;
  const icons = new Map<E_MapPropType, SceneNode>();
  // Counts the kinds whose events carry a change. Kinds whose number can be read from the world or
  // the player do not need it.
  const counts = new HashMap<number, number>();
  let row: SceneNode | null = null;
  let arrived = 0;
  // Made when the first icon comes and then kept, even when it is empty, so the blinking starts
  // once.
  const createRow = (): SceneNode => {
    const made = new SceneNode('props');
    made.add(Layout, { direction: 'row', gapX: ICON_GAP, resize: 'container' });
    // With a name shown the row sits 50 + 23 = 73 over the top of the player, otherwise 50.
    const above = ABOVE + (world.bossBattle?.param.fms.playerShowNickname ? NAME_HEIGHT : 0);
    pin(layer, player, made, { dy: ({ halfHeight }) => halfHeight + above, isHidden: () => world.stopRunLogic });
    const blink = [
      { to: { opacity: ICONS_FADE }, in: ICONS_S },
      { to: { opacity: 255 }, in: ICONS_S },
    ];
    ShowActorUtils.animate(layer, made, blink, Infinity);
    return made;
  };
  // Takes the full number and not a change. A kind that already has an icon gets no second one,
  // and its icon goes when the number falls to 0.
  const show = (type: E_MapPropType, count: number): void => {
    if (count <= 0) {
      icons.get(type)?.destroy();
      icons.delete(type);
      // The numbering may start again as soon as the row is empty, because no older icon is left
      // to be sorted against.
      if (!icons.size) arrived = 0;
    } else if (!icons.has(type)) {
      const icon = new MyImage(GameIconUtils.getMapDropIcon(type));
      row ??= createRow();
      // The growing number is the order in the row. If the first of two icons goes and a third
      // comes, it gets 3 and still stands behind the second.
      row.addChild(icon, ++arrived);
      icons.set(type, icon);
    }
  };
  /** Props of one kind may overlap. */
  const add = (type: E_MapPropType, change: number): void => {
    // Two props of a kind give 2. When one ends, 1 is left and the icon stays. An end too many is
    // held at 0, so it does not swallow the next beginning.
    counts.put(type, Math.max(0, (counts.get(type) ?? 0) + change));
    show(type, counts.get(type) ?? 0);
  };
  const { ShadowMist, ImprisoningShackles, Disorientation } = E_MapPropType;
  // The size is read afresh here and for Disorientation, while the other two events hand over a
  // change that add sums up.
  hear(layer, E_BDWorldEvent.Prop_10001_Update, undefined, () => show(ShadowMist, world.propMgr.prop10001.size()));
  hear(layer, E_BDWorldEvent.Prop_11001_Update, undefined, (change) => add(ImprisoningShackles, change));
  hear(layer, E_BDWorldEvent.Prop_15001_Update, undefined, () => show(Disorientation, player.player?.disorientation.size() ?? 0));
  hear(layer, E_BDActorEvent.UpdateBuffStatus, player, ({ skillType }, change) => add(skillType, change));
}

function initHp(layer: BattleLogicLayer, player: PlayerActor): void {
  const { world, campIndex } = player;
  const playType = world.bossBattle?.param.playType ?? 0;
  if (playType === BgHangup) return;
  // The bar of a dead player is hidden and not removed, so it is there again if he comes back to
  // life.
  const isHidden = ({ dead }: SBDActor): boolean => world.stopRunLogic || dead.type !== E_ActorDeadType.UnDead;
  addBar(layer, player, hpShare, { isHidden, ready: colourFor(player) });
  // The bar is for players of all camps, but the shaking below is for camp 0, and not in Quick or
  // Arena.
  if (campIndex > 0 || playType === Quick || playType === Arena) return;
  hear(layer, E_BDWorldEvent.PlayerLossHP, undefined, (_hp, _before, { sender }, hurt) => {
    // Harm that a player takes from a hero of his own camp does not shake the device.
    const isByOwnHero = !!sender?.hero && sender.campIndex === campIndex;
    if (hurt === player && layer.activeInHierarchy && !isByOwnHero) BDScreen.vibrate();
  });
}

/** Points where the player steers, as long as he does. */
function initBattleDirArrow(layer: BattleLogicLayer, player: PlayerActor): void {
  const { world, campIndex } = player;
  if (campIndex > 0 || !world.bossBattle?.param.fms.showBattleDirArrow) return;
  // The arrow runs on a circle around the player. At radian 0 it stands reach to the side with dy
  // 0, and at a quarter turn it has dy equal to reach and x at the player.
  const reach = (): number => player.halfHeight + ABOVE;
  pin(layer, player, new MyImage('images/battle/player/battle_dir_arrow'), {
    dy: () => reach() * Math.sin(player.move.radian),
    // activeTime falls behind gameTime once the steering stops. Moves made by the AI do not show
    // the arrow either.
    isHidden: () => player.move.activeTime < world.gameTime || player.player.inAiMove,
    each(arrow) {
      arrow.x = player.x + reach() * Math.cos(player.move.radian);
      arrow.angle = player.move.angle;
    },
  });
}

/** Until the player dies for the first time. */
function initTalentSkillShield(layer: BattleLogicLayer, player: PlayerActor): void {
  const state = player.world.bossBattle?.getTalentSkill(player.campIndex);
  // Without the talent there is no state, and with no configured time the shield cannot open, so
  // no picture is made.
  if (!state || state.shieldConfigTime <= 0) return;
  pin(layer, player, new MyImage('images/battle/player/talent_skill_shield'), {
    on: E_BattleZIndex.ActorCover,
    depth: 1,
    dy: () => 0,
    // A closed shield is merely hidden and shows again when it opens. Death, in isOver, ends it
    // for good.
    isHidden: () => !state.shieldOpen,
    isOver: ({ dead }) => dead.type !== E_ActorDeadType.UnDead,
  });
}
