// In the idle battle what monsters leave flies into the chest.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { MathUtils } from '../../../api/math/MathUtils';
import { MyImage } from '../../../api/nodes/MyImage';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { SortUtils } from '../../../api/utils/SortUtils';
import { animate, random, type SceneNode } from '../../../engine';
import { E_BattleZIndex, E_BDWorldEvent, E_ResId, E_RewardType } from '../../../shared/enums';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { battleWindows } from '../data/slots';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';

const { Book, DeviceProjectLevelUp } = E_ResId;
const REST_MS = 3000;
const MORE_REST_MS = 600;
const APART_S = 0.088;
const SWELL_S = 0.2;

/**
 * Reacts to a kill at most once in 3 to 3.6 seconds and sends eight icons at a time. The pause,
 * the chest and the list of rewards live in this closure, one set for each call.
 */
export function initBgHangupKillMonster(layer: BattleLogicLayer): void {
  const { world } = layer;
  // Shuffled in place before each flight: the order changes, but it stays five of one kind and
  // three of the other.
  const reward = [Book, Book, Book, Book, Book, DeviceProjectLevelUp, DeviceProjectLevelUp, DeviceProjectLevelUp];
  let nextTime = 0;
  let chest: SceneNode | null = null;
  world.on(E_BDWorldEvent.BgHangupKillMonster, layer, (monster) => {
    if (!layer.activeInHierarchy || world.gameTime < nextTime) return;
    // The window may have been closed and opened again, so a chest that is no longer valid is
    // looked up anew.
    if (!chest?.isValid) chest = findChest();
    if (!chest) return;
    // Set only once a chest is found, so that kills without one do not use up the pause. A kill at
    // 10000 bars the next until 13000 to 13600.
    nextTime = world.gameTime + REST_MS + MathUtils.random(0, MORE_REST_MS);
    AudioMgr.playEffect('collect');
    animate(chest, [{ to: { scale: 1.2 }, in: SWELL_S }]);
    const from = NodeUtils.coverNodePos(layer.layers[E_BattleZIndex.ActorCover], chest, monster);
    SortUtils.shuffle(reward);
    for (const [i, id] of reward.entries()) fly(chest, id, from, i, i === reward.length - 1);
  });
}

function findChest(): SceneNode | null {
  const { WndBgHangupBattle: idle } = battleWindows;
  const wnd = idle && WndMgr.getWindowsByClass(idle);
  return wnd ? NodeUtils.getChildByName(wnd, 'hangup_reward') : null;
}

function fly(chest: SceneNode, id: E_ResId, { x, y }: { x: number; y: number }, order: number, isLast: boolean): void {
  const icon = new MyImage(GameIconUtils.getResIcon(E_RewardType.Res, id)).pos(x, y);
  // Nearly invisible while it waits its turn; the set step then raises the opacity to 255.
  icon.opacity = 1;
  chest.addChild(icon, 999);
  const side = random() < 0.5 ? -1 : 1;
  // The side is drawn once for each icon, so both bends lie on the same side. With x at 100 and
  // side -1 they fall between 70 and 80.
  const off = (): number => x + (20 + random() * 10) * side;
  animate(icon, [
    order * APART_S,
    { set: { opacity: 255, scale: 0.5 } },
    {
      all: [
        [
          {
            curve: [
              { x: off(), y },
              { x: off(), y: y + 168 },
              { x: 0, y: 0 },
            ],
            in: 0.45,
          },
        ],
        [{ to: { scale: 0.8 }, in: 0.45 }],
      ],
    },
    { to: { opacity: 0 }, in: 0.1 },
    () => {
      // All icons fly equally long, so the last in order lands last: it starts after 7 * 0.088 =
      // 0.616 s and ends near 1.17 s. Only then does the chest shrink back.
      if (isLast) animate(chest, [{ to: { scale: 1 }, in: SWELL_S }]);
      icon.destroy();
    },
  ]);
}
