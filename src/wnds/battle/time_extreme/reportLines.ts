// News of the room at the edge of the battle: who is out, and who has used what. Names come from other players.
import { IAsync } from '../../../api/event/IAsync';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { assign } from '../../../api/utils/assign';
import { CDMapProp } from '../../../data/excel';
import { Color, escapeText, RichText, type SceneNode } from '../../../engine';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { ShowActorUtils } from '../layers/ShowActorUtils';
import { withPrefab } from '../show/pins';
import { Event_MyTimeExtreme_PlayerInfoUpdate, Event_MyTimeExtreme_ReceiveUseItem } from './roomEvents';
import { ShowTimeExtremeUtils } from './ShowTimeExtremeUtils';

const INK = new Color(0xff, 0xff, 0xea);
const FONT = 24;
const SHOWN_S = 2;
const HURRIED_S = 0.8;
const GONE_S = 0.618;
const PADDING = 12;

/**
 * Escaped, since a name with tags in it would otherwise change the markup of the line. An unknown
 * player is shown by id.
 */
const who = (playerId: string): string =>
  `<color=#fec753>${escapeText(ShowTimeExtremeUtils.getPlayerById(playerId)?.nickname || playerId)}</c>`;

/**
 * Reports queue in waiting, and next shows them one after another: each line calls next when it
 * has gone.
 */
export function showReports(layer: BattleLogicLayer, box: SceneNode): void {
  const { playerInfo } = ShowTimeExtremeUtils;
  const waiting: string[] = [];
  let isBusy = false;
  const next = (): void => {
    const text = waiting.shift();
    // Set before the prefab is there, so a report that comes meanwhile only joins the queue and
    // doesn't start a second line.
    isBusy = text !== undefined;
    if (text !== undefined) withPrefab(layer, 'battle/pop_record', null, (line) => show(layer, box, line, text, waiting.length > 0, next));
  };
  const report = (text: string): void => {
    waiting.push(text);
    if (!isBusy) next();
  };
  // News of a player may come again after the defeat; each is announced once.
  const announced = new Set<string>();
  IAsync.on(Event_MyTimeExtreme_PlayerInfoUpdate, box, (playerId) => {
    if (!playerInfo.get(playerId)?.isDie || announced.has(playerId)) return;
    announced.add(playerId);
    // Counted after the defeat is noted: of 10 players with 3 out, 7 are left.
    const left = playerInfo.getValues().filter(({ isDie }) => !isDie).length;
    report(`${who(playerId)}已被淘汰，目前剩余<color=#e9653c>${left}</c>人`);
  });
  IAsync.on(Event_MyTimeExtreme_ReceiveUseItem, box, (itemId, userId) => {
    report(`${who(userId)}使用道具<color=#577bd0>${CDMapProp.getData(itemId)?.name || itemId}</c>`);
  });
}

/** One at a time; the shorter, the more there is to tell. */
function show(layer: BattleLogicLayer, box: SceneNode, line: SceneNode, text: string, isHurried: boolean, next: () => void): void {
  const tips = NodeUtils.need(line, 'tips', RichText);
  assign(line, { width: box.width, height: 2 * FONT });
  // Padding on both sides: a box 300 wide leaves 276 for the text.
  assign(tips.node, { color: INK, width: box.width - 2 * PADDING });
  assign(tips, { size: FONT, lineHeight: FONT, text });
  box.addChild(line);
  const end = (): void => {
    line.destroy();
    next();
  };
  // Whether to hurry is settled when the line appears. With others waiting it stays 0.8 seconds
  // and vanishes at once; otherwise it stays 2 and shrinks away in 0.618.
  const goes = { to: { opacity: 0, height: 0, scaleY: 0 }, in: isHurried ? 0 : GONE_S };
  ShowActorUtils.animate(layer, line, [isHurried ? HURRIED_S : SHOWN_S, goes, end]);
}
