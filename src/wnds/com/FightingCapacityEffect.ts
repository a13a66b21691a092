// Shows how the player's power and his earnings rise and fall, whatever has caused it.
import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { Label } from '../../api/nodes/label/Label';
import { MyNode } from '../../api/nodes/MyNode';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { Business, E_Business, E_PlayerInfo, PlayerInfo } from '../../data/struct';
import { animate, Layout, Prefab, type SceneNode, TextLabel } from '../../engine';
import { E_AsyncEvent, E_ResId } from '../../shared/enums';
import { GuideTip } from '../new_guide/GuideTip';
import { dialogTitle, openDialog } from './dialogTitle';
import { Passing } from './Passing';

const POWER_TIP = 'prefabs/ui/com/fp_tip';
const EARNINGS_TIP = 'prefabs/ui/com/cp_tip';
const ICONS = 'images/common/embellish/icon_shouyi';
const TIPS_Y = 500;
/** Above the large words of a celebration. */
const CELEBRATION_Y = 660;
/** Of power and earnings together; in a dialog they are lower. */
const HEIGHT = 390;
const DIALOG_HEIGHT = 150;
const GAP = 20;
/** Beside the row on its plate. */
const MARGINS = 80;
const COUNT_SECONDS = 0.7;
/** Between the end of the count and the fading. */
const REST_MS = 200;
const GAIN = [0x7acf4e, 0x1d3a1e] as const;
const LOSS = [0xee4f4f, 0x341517] as const;

const earnings = (resId: E_ResId): number => Math.floor(MyServer.sdPlayer.business.getEarnSpeed(resId));

export class FightingCapacityEffect {
  /** What was seen last: power, then coins, books and batteries a minute. */
  private static oldV = 0;
  private static cpOldV = 0;
  private static bpOldV = 0;
  private static epOldV = 0;
  private static showingNode: MyNode | null = null;
  /** How many of its tips are still to come or to go. */
  private static left = 0;
  /** The event comes at the end of the frame: all that one answer of the server changes goes with it. */
  private static isDispatch = false;
  /** Tips stand in the order in which they were asked for, whichever layout comes first. */
  private static asked = 0;

  /** Begins to watch for this login. */
  static init(): void {
    const self = FightingCapacityEffect;
    self.isDispatch = false;
    self.readAll();
    const owner = WndMgr.gameRunNode;
    const watch = (event: string, property: number): void =>
      IAsync.on(event, owner, (_id: unknown, number: number) => {
        if (number !== property || self.isDispatch) return;
        self.isDispatch = true;
        ITimer.callLater(owner, () => IAsync.dispatch(E_AsyncEvent.AllUpdateShowNode));
      });
    watch(PlayerInfo.EVENT_ID, E_PlayerInfo.POWER);
    watch(Business.EVENT_ID, E_Business.EARN_SPEED);
    IAsync.on(E_AsyncEvent.AllUpdateShowNode, owner, self.showChanges);
  }

  /** Gives what has changed since the last time. */
  private static readAll(): readonly (readonly [change: number, now: number])[] {
    const self = FightingCapacityEffect;
    const before = [self.oldV, self.cpOldV, self.bpOldV, self.epOldV];
    self.oldV = MyServer.sdPlayer.playerInfo.power;
    self.cpOldV = earnings(E_ResId.Coin);
    self.bpOldV = earnings(E_ResId.Book);
    self.epOldV = earnings(E_ResId.EnergyShards);
    return [self.oldV, self.cpOldV, self.bpOldV, self.epOldV].map((now, i) => [now - before[i], now]);
  }

  private static showChanges(): void {
    const self = FightingCapacityEffect;
    self.isDispatch = false;
    if (self.showingNode && Passing.isAlone(self.showingNode)) self.showingNode.destroy();
    Passing.ask(self);
  }

  /** Also in dialogs, where most of it is won, but never over the words of a lesson. */
  static hasRoom(): boolean {
    return !GuideTip.reaches(upperEdge() - (dialogTitle() ? DIALOG_HEIGHT : HEIGHT));
  }

  static show(): SceneNode | null {
    const self = FightingCapacityEffect;
    const changes = self.readAll();
    self.left = changes.filter(([change]) => change).length;
    if (!self.left) return null;
    const list = new MyNode();
    list.anchorY = 1;
    const place = (): void => void list.pos(0, upperEdge());
    ITimer.frameLoop(1, list, place);
    place();
    list.add(Layout, { direction: 'column', resize: 'container', gapY: 10 });
    WndMgr.topLayer.addChildAtOrder(list, 2);
    self.showingNode = list;
    for (const [i, [change, now]] of changes.entries())
      if (change) self.showFightingCapacity(change, now, i ? EARNINGS_TIP : POWER_TIP, i ? `${ICONS}${i > 1 ? i : ''}` : null);
    return list;
  }

  static showFightingCapacity(change: number, now: number, prefabPath: string, icon: string | null = null): void {
    const list = FightingCapacityEffect.showingNode;
    const place = FightingCapacityEffect.asked++;
    const leave = (tip?: SceneNode): void => {
      tip?.destroy();
      if (!--FightingCapacityEffect.left) list?.destroy();
    };
    Loader.loadRes(prefabPath, 'prefab', (_error, prefab) => {
      if (!list?.isValid) return;
      if (!(prefab instanceof Prefab)) {
        leave();
        return;
      }
      const tip = NodeUtils.instantiate(prefab);
      list.addChild(tip, place);
      tip.x = 0;
      const number = NodeUtils.need(tip, 'fp', TextLabel);
      number.text = `${now - change}`;
      if (icon) Loader.loadDynamicSprite(NodeUtils.need(tip, 'icon'), icon);
      addChange(tip, number.node, change);
      count(tip, number, now - change, now, () => leave(tip));
    });
  }
}

/** Clear of the title of an open dialog: above it, or below where the dialog reaches too high for that. */
function upperEdge(): number {
  const title = dialogTitle();
  if (!title) return openDialog() ? CELEBRATION_Y : TIPS_Y;
  const below = NodeUtils.coverNodePos(title, WndMgr.topLayer, { x: 0, y: -title.anchorY * title.height }).y;
  return below + title.height + DIALOG_HEIGHT > TIPS_Y ? below : TIPS_Y;
}

/** What was won stands above the number, what was lost below it; in a dialog, which has more to show, both stand beside it. */
function addChange(tip: SceneNode, number: SceneNode, change: number): void {
  const isGain = change > 0;
  const [color, outline] = isGain ? GAIN : LOSS;
  const label = new Label(`${isGain ? '+' : '-'}${Math.abs(change)}`, color, 48, 3, outline);
  label.sysLabel.layout();
  const row = NodeUtils.need(tip, 'list');
  if (dialogTitle()) {
    row.addChild(label);
    NodeUtils.updateLayout(row);
    const plate = NodeUtils.need(tip, 'bg');
    plate.width = Math.max(plate.width, row.width + MARGINS);
    tip.height = plate.height = row.height;
    return;
  }
  NodeUtils.updateLayout(row);
  const { x, y } = NodeUtils.coverNodePos(number, tip);
  const distance = number.height / 2 + label.height / 2 + GAP;
  tip.addChild(label.pos(x, isGain ? y + distance : y - distance));
}

function count(tip: SceneNode, label: TextLabel, from: number, to: number, done: () => void): void {
  const shown = { value: from };
  const refresh = (): void => {
    label.text = `${Math.floor(shown.value)}`;
  };
  animate(tip, [
    { to: { scale: 1.2 }, in: 0.1 },
    { to: { scale: 1 }, in: 0.1 },
    0.1,
    () => {
      ITimer.frameLoop(1, tip, refresh);
      animate(shown, [{ to: { value: to }, in: COUNT_SECONDS }]);
    },
    COUNT_SECONDS,
    () => {
      ITimer.clear(tip, refresh);
      label.text = `${to}`;
      ITimer.once(REST_MS, tip, () => animate(tip, [{ to: { opacity: 0 }, in: 0.2 }, done]));
    },
  ]);
}
