// The players of the battle king: a name on each, and a line with his kills and the last bonus that they brought him.
import { ISync } from '../../../api/event/ISync';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { CDBattleKingKillBuff } from '../../../data/excel';
import type { PlayerActor, SBDPtPoisonZone } from '../../../data/struct_battle';
import { escapeText, type SceneNode } from '../../../engine';
import { E_ActorDeadType, E_BDWorldEvent, E_SyncEvent } from '../../../shared/enums';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { pin } from '../show/pins';

/**
 * By number of kills: one kill takes the first colour, and five or more share the last.
 */
const COLOURS = ['#FFFFEA', '#FFE92D', '#FF22FC', '#FE0C0C', '#FE0C0C'];
/**
 * The index is the number of kills, so the first word is an empty place for none. Beyond twelve
 * the plain number is used.
 */
const WORDS = ['', '单', '双', '三', '四', '五', '六', '七', '八', '九', '十', '十一', '十二'];
const FALLEN_OPACITY = 120;
/** Under the bar of his health: over his head his weapon shows its state. */
const NAME_BELOW = 50;

const killWord = (kills: number): string =>
  kills ? `<color=${COLOURS[Math.min(kills, COLOURS.length) - 1]}>${WORDS[kills] ?? kills}杀</c>` : '';
/**
 * Names are put into rich text, so they are escaped: a bracket in a name would otherwise be read
 * as markup.
 */
const nameIn = (colour: string, { aAName }: PlayerActor): string => `<color=${colour}>${escapeText(aAName)}</c>`;
/**
 * Camp 0, the player's own, is green; the others are pale.
 */
const nameBySide = (player: PlayerActor): string => nameIn(player.campIndex ? '#FFFFEA' : '#8fe06a', player);
const isAlive = ({ dead }: PlayerActor): boolean => dead.type === E_ActorDeadType.UnDead;

/**
 * Draws the list once, redraws it whenever kills or bonuses change, and pins a name to each
 * player.
 */
export function showPlayerStatus(layer: BattleLogicLayer, hud: SceneNode): void {
  const { world } = layer;
  const zone = world.playType.poisonZone;
  const list = NodeUtils.need(hud, 'top_left_info_layer/info_layer');
  const template = NodeUtils.need(list, 'player_status_prefab');
  // Read once and kept: the fallen stay in the list, where their lines are dimmed and only the
  // count goes down.
  const players = world.getCampPlayerValues();
  const draw = (): void => {
    fill(hud, { alive_word: `剩余${players.filter(isAlive).length}人` });
    // Without a poison zone there are no kills or bonuses to tell, and only the number of the
    // living is updated.
    if (zone) copies(list, template, players, (line, player) => showLine(line, player, zone));
  };
  world.on(E_BDWorldEvent.PoisonZoneBuffUpdate, list, draw);
  world.on(E_BDWorldEvent.PoisonZoneKillUpdate, list, (id, fallen) => {
    const player = players.find(({ uniqId }) => uniqId === id);
    // With a fallen player the event tells of a kill by the one with this id; without, that he
    // himself is out.
    const deed = fallen ? `击败了${nameIn('#e9653c', fallen)}` : '已被淘汰';
    if (player) ISync.dispatch(E_SyncEvent.BattleUIInfoAdd, nameIn('#fec753', player) + deed);
    draw();
  });
  // The first state is drawn at once, without waiting for an event.
  draw();
  for (const player of players) {
    const name = NodeUtils.instantiate(NodeUtils.need(hud, 'nickname'));
    fill(name, { '': `<outline color=#291405 width=3>${nameBySide(player)}</outline>` });
    // The offset follows the actor's size: a half height of 60 puts the name at -110. It is hidden
    // as soon as he is no longer alive.
    pin(layer, player, name, { dy: ({ halfHeight }) => -halfHeight - NAME_BELOW, isHidden: () => !isAlive(player) });
  }
}

function showLine(line: SceneNode, player: PlayerActor, zone: SBDPtPoisonZone): void {
  const last = zone.getBuff(player.uniqId)?.getInfoValues().at(-1);
  // Only the latest bonus is named; a player without any, or one whose row has no text, gets an
  // empty word.
  const buff = (last && CDBattleKingKillBuff.getData(last.buffId)?.text) ?? '';
  const words = [nameBySide(player), killWord(zone.getKillCount(player.uniqId)), buff];
  // Empty words drop out before joining, so a player without kills or bonus shows just his name,
  // with no spaces trailing.
  fill(line, { status_word: words.filter(Boolean).join(' ') });
  line.opacity = isAlive(player) ? 255 : FALLEN_OPACITY;
}
