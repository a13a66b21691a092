// Whoever follows a red mark of the mansion is led on by others to something that he can do; or a look puts it out.
import { expect, test, vi } from 'vitest';
import { Button } from '../src/api/nodes/button/Button';
import { NodeUtils } from '../src/api/nodes/utils/NodeUtils';
import type { Wnd } from '../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../src/api/nodes/wnd/WndMgr';
import { WndNetLoading } from '../src/api/nodes/wnd/WndNetLoading';
import { CDHeadFrameUnlock, CDShopGoods } from '../src/data/excel';
import { MyServer } from '../src/data/MyServer';
import type { Player } from '../src/data/struct';
import { type SceneNode, Vector2 } from '../src/engine';
import { isReached } from '../src/engine/input/targets';
import { GameMain } from '../src/game/GameMain';
import { E_RedPointType, E_ResId } from '../src/shared/enums';
import { BusinessScreen } from '../src/wnds/business/layers/BusinessScreen';
import { MansionEffect } from '../src/wnds/business/mansion_effect/MansionEffect';
import { WndTrans } from '../src/wnds/com/WndTrans';
import { GuideMain } from '../src/wnds/new_guide/GuideMain';
import { WndGuideLight } from '../src/wnds/new_guide/WndGuideLight';
import { pages } from '../src/wnds/utils/pages';
import { isFighting, RedPointUtils } from '../src/wnds/utils/RedPointUtils';
import type { RedPointCondition } from '../src/wnds/utils/red_point/rules';
import { WndUtils } from '../src/wnds/utils/WndUtils';
import { arrive, passLogin } from './support/arrive';
import { compiled } from './support/compiled';
import { type Target, targetsBelow } from './support/Roamer';

interface Mark {
  readonly host: SceneNode;
  readonly reason: RedPointCondition;
}

/** What the game does without being asked, what windows ask for when they open, and what is no answer to a mark. */
const NO_DEED = /CreateEvent|UpdateFeeling|PassAutoLevel|Lineup$|GetMailDetail|UpdateTenant|SetStorage|^settings/;
/** Buttons that lead elsewhere, or tell about something. */
const ASIDE = /close|back|help|tip|toggle|tab|btn_more|btn_top|jump|switch|button_fighter|button_roster/;
const GIFT = /receive|take|free|collect/;
/** What is pressed when all is chosen. */
const SURE = /sure|confirm/;
const TAPS = 40;

const days = await compiled<typeof import('./support/playedDays')>('test/support/playedDays.ts', 'playedDays', [
  'server',
  'src',
  'test/support',
  'tools/playtest',
]);
let morning = await days.playTo(1);

/** He also has coupons for what does not run, and a picture frame that has run out. */
function prepare(role: Player): void {
  role.parse({ ...morning.player, playerId: role.playerId }, false);
  for (const coupon of [E_ResId.HeroEquipCoupon, E_ResId.LuckyWheelCoupon]) role.putRes(coupon, 1);
  const frame = CDHeadFrameUnlock.dataMap.getValues().find(({ continueTime }) => continueTime > 0);
  role.settingsMgt.putAvatarFrameUnlock(frame?.id ?? 0, 1);
}
GuideMain.isWanted = false;
const { t, server } = await arrive(prepare);

/** What the last tap has come to. */
let hasDone = false;
type Request = { readonly goodsId?: number };
const deliver = MyServer.deliver.bind(MyServer) as (
  name: string,
  asked: Request,
  ...args: unknown[]
) => Promise<{ readonly isSucc: boolean }>;
vi.spyOn(MyServer, 'deliver').mockImplementation((async (name: string, asked: Request, ...args: unknown[]) => {
  const reply = await deliver(name, asked, ...args);
  // No mark calls him to pay.
  const isPaid = !!CDShopGoods.getData(asked.goodsId)?.buyPrice[0];
  hasDone ||= reply.isSucc && !isPaid && !NO_DEED.test(name);
  return reply;
}) as never);

async function pass(ms: number): Promise<void> {
  for (let left = ms; left > 0; left -= 50) {
    t.step(49);
    await t.run(1);
  }
}

function topWindow(): Wnd | null {
  let top: Wnd | null = null;
  WndMgr.foreachWindows((wnd) => {
    if (wnd.activeInHierarchy && !WndMgr.isWndIgnore(wnd, [WndGuideLight, WndNetLoading])) top = wnd;
    return !!top;
  });
  return top;
}

async function stroke(from: Vector2, dy = 0): Promise<void> {
  hasDone = false;
  t.touch('start', from.x, from.y);
  for (let part = 0.25; dy && part <= 1; part += 0.25) {
    await pass(50);
    t.touch('move', from.x, from.y + dy * part);
  }
  t.touch('end', from.x, from.y + dy);
  await pass(700);
  for (let i = 0; i < 20 && topWindow() instanceof WndTrans; i++) await pass(200);
}

async function tap(node: SceneNode): Promise<void> {
  const middle = (): Vector2 => node.toWorld(new Vector2((0.5 - node.anchorX) * node.width, (0.5 - node.anchorY) * node.height));
  if (NodeUtils.isChildOf(node, (WndMgr.getNodeWnd(node) as BusinessScreen).scene)) {
    MansionEffect.gotoTargetNode(node);
    await pass(400);
  } else if (!isReached(node, middle())) {
    // Further down in a list.
    let button: SceneNode | null = node;
    while (button && !Button.hasClick(button)) button = button.parent;
    if (button) {
      hasDone = false;
      Button.click(button);
      await pass(700);
      return;
    }
    // A mark may hang before what takes the taps.
  }
  await stroke(middle());
}

const isTrue = (reason: RedPointCondition): boolean => RedPointUtils.isShow([reason]);
const isSeen = (node: SceneNode): boolean => node.isValid && node.activeInHierarchy && node.globalOpacity > 0 && !node.globalGray;

/** Each reason of each mark that can be seen. */
function litMarks(): Mark[] {
  const all = RedPointUtils.needLoopList.filter(({ host }) => isSeen(host));
  return all.flatMap(({ host, conditions, feature }) => {
    // It is looked at now, not in its turn.
    RedPointUtils.setRedPoint(host, conditions, feature);
    return RedPointUtils.getBadge(host)?.active ? conditions.filter(isTrue).map((reason) => ({ host, reason })) : [];
  });
}

const resOf = (param: unknown): unknown => (param as { resId?: number } | null)?.resId;
const isAlike = ([kind, param]: RedPointCondition, [other, about]: RedPointCondition): boolean =>
  kind === other && resOf(param) === resOf(about);

/** Tries what the window offers without a mark of its own. */
async function canDo({ host, reason }: Mark): Promise<boolean> {
  const wnd = topWindow();
  // A whole scene offers too much.
  if (!wnd || wnd instanceof BusinessScreen) return false;
  const done = new Set(RedPointUtils.needLoopList.map((one) => one.host));
  done.delete(host);
  const find = (where: Wnd, ...tests: ((key: string) => boolean)[]): Target | undefined => {
    const targets = [...targetsBelow(where)].filter(({ node }) => !done.has(node));
    return tests.map((isWanted) => targets.find(({ key }) => isWanted(key.slice(key.indexOf(':'))))).find(Boolean);
  };
  const isGift = (key: string): boolean => GIFT.test(key);
  const isSure = (key: string): boolean => SURE.test(key);
  const isPlain = (key: string): boolean => !ASIDE.test(key) && !SURE.test(key);
  const isButton = (key: string): boolean => isPlain(key) && key.includes('btn_');
  for (let [i, scrolls] = [0, 0]; i < TAPS && scrolls < 4 && wnd.isValid; i++) {
    const top: Wnd = topWindow() ?? wnd;
    const target = top === wnd ? find(wnd, isGift, isButton, isPlain, isSure) : find(top, isGift, isSure);
    if (target) {
      done.add(target.node);
      await stroke(target.place);
    } else if (top !== wnd) top.close();
    // On a board whose chips all lie at that end already, the last one goes back.
    else await stroke(new Vector2(WndMgr.sw / 2, WndMgr.sh / 2), ++scrolls < 4 ? -400 : 400);
    if (hasDone || isFighting() || !isTrue(reason)) return true;
  }
  return false;
}

/** The way to where nothing is left to do; empty when all is well. `known`: what marks of the mansion are about. */
async function follow(first: Mark, known: ReadonlySet<unknown>): Promise<string> {
  const { reason } = first;
  const tapped: SceneNode[] = [];
  // The menu may be unfolded by now.
  for (let mark = litMarks().findLast((one) => isAlike(one.reason, reason)) ?? first; ; ) {
    tapped.push(mark.host);
    const before = litMarks().map(({ host }) => host);
    await tap(mark.host);
    if (hasDone || isFighting() || !isTrue(reason)) return '';
    const marks = litMarks().filter(({ host }) => !tapped.includes(host) && WndMgr.getNodeWnd(host) === topWindow());
    // Deeper down others may tell more of the same.
    const isPart = (one: Mark): boolean => tapped.length > 1 && !before.includes(one.host) && !known.has(one.reason[0]);
    const next = marks.find((one) => isAlike(one.reason, reason)) ?? marks.find(isPart);
    if (!next) return (await canDo(mark)) ? '' : [...tapped.map(({ name }) => name), topWindow()?.constructor.name].join(' > ');
    mark = next;
  }
}

const nameOf = ([kind]: RedPointCondition): string => (typeof kind === 'function' ? kind.name : E_RedPointType[kind]);

test.each([1, 3, 8])('after %i days each mark of the mansion leads to its end', { timeout: 600_000 }, async (day) => {
  if (day > 1) {
    GameMain.reLogin();
    morning = await days.playTo(day);
    t.clock.advance(morning.now - t.clock.now);
    await passLogin(t, `tester${day}`);
  }
  // Nothing opens by itself.
  vi.spyOn(WndUtils, 'isHaveWndOrNodeInStack').mockReturnValue(true);
  await pass(3000);
  const { player } = server.roles.all.at(-1) ?? expect.fail();
  const state = player.stringify(false);
  async function comeHome(): Promise<void> {
    pages.mansion.returnTo();
    WndMgr.foreachWindows((wnd) => void (wnd.constructor === pages.mansion.wnd || wnd.close()));
    if (!pages.mansion.isOpen) pages.mansion.open();
    player.parse(structuredClone(state), false);
    server.sessionOf(player.playerId)?.pushPlayer();
    // Folds what was unfolded.
    await stroke(new Vector2(300, 300), 50);
  }
  await comeHome();
  const marks = litMarks();
  const known = new Set(marks.map(({ reason: [kind] }) => kind));
  const found: string[] = [];
  for (const mark of marks) {
    await comeHome();
    // A look at another may have put it out.
    const end = isTrue(mark.reason) && (await follow(mark, known));
    if (end) found.push(`${nameOf(mark.reason)}: ${end}`);
  }
  expect(marks.length).toBeGreaterThan(20);
  expect(found).toEqual([]);
});
